using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>What the player can look like: builds and skins, and clothes of one kind with those that he doesn't own.</summary>
public sealed class Closet(Wardrobe wardrobe, SessionData session, IIconMapProxy icons, ILocalizationService texts)
{
    List<CustomizeSlotViewData> clothes = [];

    public List<CustomizeSlotViewData> Builds { get; private set; } = [];
    public List<CustomizeSlotViewData> Skins { get; private set; } = [];

    public async Task LoadBuilds() => (Builds, Skins) = (await CustomizationUtility.GetGendersData(icons), await CustomizationUtility.GetEthnicitiesData(icons));

    public async Task LoadClothes(CosmeticType kind)
    {
        var found = new List<CustomizeSlotViewData>();
        foreach (var cosmetic in wardrobe.Cosmetics.Where(cosmetic => cosmetic.CosmeticType == kind))
            found.Add(await CustomizationUtility.GetCosmeticData(cosmetic, icons, session.PlayerData.Inventory));
        clothes = found;
    }

    /// <summary>What the player wears comes first, then the rest of his own, then what he could have; the best of each before the others.</summary>
    public List<ItemData> GetTiles(string worn, string selected) =>
    [
        .. clothes.OrderByDescending(item => item.ID == worn).ThenBy(item => item.IsLocked).ThenByDescending(item => item.Rarity)
            .Select(item => item.ToTile(icons, texts) with { IsEquipped = item.ID == worn, IsSelected = item.ID == selected }),
    ];
}
