using Kestro.Core;
using SkiaSharp;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Services;

/// <summary>What gear does, as screens show it.</summary>
public enum GearAttribute { Endurance, RadialWave, DirectionalWave, Grip, Speed, Strength, Recovery }

/// <summary>The two builds of an angler.</summary>
public enum Gender { Male, Female }

public enum Ethnicity { Caucasian, Afro, Asiatic }

/// <summary>
/// The little pictures of the game: icons by what they stand for, everything else by its address. Every consumer has one of its own.
/// What isn't there is null, because some callers look elsewhere first; who shows it in the end takes <c>?? art.Picture(name)</c>, which stands in for it and logs it.
/// </summary>
public interface IIconMapProxy
{
    /// <summary>Frames, plates and letters of a rarity are drawn by the widgets and the theme: this is what they take.</summary>
    RarityLook GetItemRarity(Rarity type);
    RarityLook GetFishRarity(FishRarityType type);

    string GetCurrencyIcon(KestroCurrency type);

    /// <summary>For a large amount.</summary>
    string GetCurrencyIconBulk(KestroCurrency type);
    string GetGearTypeIcon(GearType type);
    string GetGearAttribute(GearAttribute type);
    string GetXPIcon();

    /// <summary>An angler of this build, and one with this skin.</summary>
    Task<SKImage?> GetGenderTypeIcon(Gender gender);
    Task<SKImage?> GetEthnicityTypeIcon(Ethnicity ethnicity);

    Task<SKImage?> GetFishFamilyIcon(FishFamilyType fishFamilyType);
    Task<SKImage?> GetStoreOfferImage(string storeOfferImage);
    Task<SKImage?> GetStorePromotionalImage(string storePromotionalImage);
    Task<SKImage?> GetInboxMessageImage(string inboxImage);

    /// <summary>A picture of the content server that is shipped with the game.</summary>
    Task<SKImage?> GetDownloadedImage(string imageName, string folderName);
    Task<SKImage?> GetSpriteAddressable(string addressableKey);
}

public sealed class IconMapProxy(IAssetLoader loader) : IIconMapProxy
{
    const string Store = "Assets/Graphics/Thumbnails/Store/", Inbox = "Assets/Graphics/Thumbnails/Inbox/", Downloaded = "Assets/Graphics/Thumbnails/",
        Cosmetics = "Assets/Graphics/Thumbnails/Cosmetics/";

    /// <summary>What has no rarity looks common.</summary>
    public RarityLook GetItemRarity(Rarity type) => (RarityLook)Math.Max(0, (int)type);
    public RarityLook GetFishRarity(FishRarityType type) => (RarityLook)type;

    public string GetCurrencyIcon(KestroCurrency type) => type switch
    {
        KestroCurrency.Soft => "coin", KestroCurrency.Hard => "platinum", KestroCurrency.BookingTickets => "admission-tickets", _ => "perch",
    };

    public string GetCurrencyIconBulk(KestroCurrency type) => type switch
    {
        KestroCurrency.Soft => "coins", KestroCurrency.Hard => "platinum-bars", KestroCurrency.BookingTickets => "tickets", _ => GetCurrencyIcon(type),
    };

    public string GetGearTypeIcon(GearType type) => type switch
    {
        GearType.Rod => "tackle-fishing-pole", GearType.Reel => "tackle-film-spool", GearType.Line => "tackle-rope-coil", GearType.Lure => "tackle-fishing-lure",
        _ => "backpack-fill",
    };

    public string GetGearAttribute(GearAttribute type) => SignOf(type);

    public static string SignOf(GearAttribute type) => type switch
    {
        GearAttribute.Endurance => "heart-fill", GearAttribute.RadialWave => "waves-bold", GearAttribute.DirectionalWave => "crosshair-bold", GearAttribute.Grip => "shield-fill",
        GearAttribute.Speed => "gauge-fill", GearAttribute.Strength => "barbell-fill", _ => "arrows-clockwise-bold",
    };

    public string GetXPIcon() => "star";

    public Task<SKImage?> GetGenderTypeIcon(Gender gender) => GetSpriteAddressable($"{Cosmetics}BodyType/{(int)gender}.png");
    public Task<SKImage?> GetEthnicityTypeIcon(Ethnicity ethnicity) => GetSpriteAddressable($"{Cosmetics}Ethnicity/{(int)ethnicity}.png");

    public Task<SKImage?> GetFishFamilyIcon(FishFamilyType fishFamilyType) =>
        GetSpriteAddressable($"Assets/Graphics/Thumbnails/Fish/{(int)FishLooks.LookOf(fishFamilyType)}.png");

    public Task<SKImage?> GetStoreOfferImage(string storeOfferImage) => GetSpriteAddressable($"{Store}BundleOffer/{storeOfferImage}");
    public Task<SKImage?> GetStorePromotionalImage(string storePromotionalImage) => GetSpriteAddressable($"{Store}Promotional/{storePromotionalImage}");
    public Task<SKImage?> GetInboxMessageImage(string inboxImage) => GetSpriteAddressable(Inbox + inboxImage);
    public Task<SKImage?> GetDownloadedImage(string imageName, string folderName) => GetSpriteAddressable(Downloaded + folderName.Replace("{0}", imageName));
    public Task<SKImage?> GetSpriteAddressable(string addressableKey) => loader.LoadAsset<SKImage>(addressableKey);
}

/// <summary>Where the thumbnails of a kind of item lie.</summary>
public static class ArtFinder
{
    const string Thumbnails = "Assets/Graphics/Thumbnails/";

    static readonly Dictionary<string, string> Folders = new()
    {
        ["Fish"] = "Fish/", ["Rod"] = "Gears/Rods/", ["Reel"] = "Gears/Reels/", ["Line"] = "Gears/Lines/", ["Lure"] = "Gears/Lures/", ["Consumable"] = "Consumables/",
        ["GearBox"] = "GearBoxes/", ["FishingDestination"] = "Destination/", ["SoftCurrency"] = "Store/Currencies/", ["HardCurrency"] = "Store/Currencies/",
        ["BookingTickets"] = "Store/Currencies/", ["Body"] = "Bodies/", ["Ethnicity"] = "Ethnicity/", ["HeadSkin"] = "Cosmetics/HeadSkin/",
        ["OutfitSkin"] = "Cosmetics/OutfitSkin/",
    };

    /// <summary>Null, and a line in the log, for a kind that there isn't.</summary>
    public static string? GetPath(string type)
    {
        if (Folders.TryGetValue(type, out string? folder)) return Thumbnails + folder;
        Util.DebugLogError($"[ArtFinder]: The given key {type} was not present in the dictionary.");
        return null;
    }
}
