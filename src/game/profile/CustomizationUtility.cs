using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Runtime.Profile;

/// <summary>Something to wear, or a build or skin to choose, as a tile shows it.</summary>
/// <param name="ID">also the key of its name</param>
/// <param name="ArtId">of a build or skin: its place in the row</param>
/// <param name="SlotIcon">null if there is no picture</param>
/// <param name="IsLocked">the player doesn't own it</param>
public sealed record CustomizeSlotViewData(string ID, int ArtId, Rarity Rarity, SKImage? SlotIcon, bool IsLocked = false)
{
    /// <summary>The tile of the kit: <c>new ItemCard()</c> or <c>ListView</c> show it.</summary>
    public ItemData ToTile(IIconMapProxy icons, ILocalizationService texts) => new(ID, texts.GetTranslation(ID), 0, icons.GetItemRarity(Rarity))
    {
        Picture = SlotIcon, Icon = SlotIcon == null ? "t-shirt" : null, IsLocked = IsLocked,
    };
}

/// <summary>Makes tiles of all that an angler can look like.</summary>
public static class CustomizationUtility
{
    public const string ContentPath = "items.CostumeSkin.{0}";
    public const string UseButtonKey = "PC_USE", UsingButtonKey = "PC_USING", OutfitKey = "PC_OUTFIT", HeadKey = "PC_HEAD";
    public const string StorePopupTitle = "PC_STORE_POPUP_TITLE", StorePopupMessage = "PC_STORE_POPUP_MESSAGE", StorePopupYes = "PC_STORE_POPUP_YES",
        StorePopupCancel = "PC_STORE_POPUP_CANCEL";
    public const string BodyTypeContent = "ID_BodyType_", EthnicityContent = "ID_Race_", OutfitContent = "ID_OutfitSkin_", HeadSkinContent = "ID_HeadSkin_";

    const string Folder = "Assets/Graphics/Thumbnails/Cosmetics/";

    public static readonly IReadOnlyDictionary<CosmeticType, string> ArtPaths =
        Enum.GetValues<CosmeticType>().ToDictionary(type => type, type => $"{Folder}{type}/");

    public static Task<List<CustomizeSlotViewData>> GetGendersData(IIconMapProxy icons) => Choices<Gender>(BodyTypeContent, icons.GetGenderTypeIcon);

    public static Task<List<CustomizeSlotViewData>> GetEthnicitiesData(IIconMapProxy icons) => Choices<Ethnicity>(EthnicityContent, icons.GetEthnicityTypeIcon);

    static async Task<List<CustomizeSlotViewData>> Choices<T>(string content, Func<T, Task<SKImage?>> getIcon) where T : struct, Enum
    {
        var choices = new List<CustomizeSlotViewData>();
        foreach (var value in Enum.GetValues<T>()) choices.Add(new($"{content}{choices.Count}", choices.Count, Rarity.None, await getIcon(value)));
        return choices;
    }

    /// <summary>Something to wear by its id. Without an inventory it is never locked.</summary>
    public static async Task<CustomizeSlotViewData> GetCosmeticData(string id, ILiveOpsContentService contents, IIconMapProxy icons, PlayerInventory? inventory = null) =>
        await GetCosmeticData(await contents.GetContent<CostumeSkinContent>(string.Format(ContentPath, id)), icons, inventory);

    public static async Task<CustomizeSlotViewData> GetCosmeticData(CosmeticContent cosmetic, IIconMapProxy icons, PlayerInventory? inventory = null) =>
        new(cosmetic.Id, cosmetic.ArtId, cosmetic.Rarity, await GetCosmeticSprite(cosmetic.CosmeticType, cosmetic.ArtId, icons),
            inventory != null && inventory.FindCosmetic(cosmetic.Id, PlayerInventory.AnyInstance) == null);

    public static Task<SKImage?> GetCosmeticSprite(CosmeticType type, int artId, IIconMapProxy icons) => icons.GetSpriteAddressable($"{ArtPaths[type]}{artId}.png");
}
