namespace Kestro.Core;

/// <summary>What an item's id says about it: "ID_" + its type + "_" + the rest.</summary>
public static class StoreUtility
{
    /// <summary>Anything but a reel, line or lure counts as a rod.</summary>
    public static GearType GetGearType(string itemId) => TypeWord(itemId) switch
    {
        "Reel" => GearType.Reel,
        "Line" => GearType.Line,
        "Lure" => GearType.Lure,
        _ => GearType.Rod,
    };

    public static StoreProductType FindProductType(string itemId) => TypeWord(itemId) switch
    {
        "Rod" => StoreProductType.Rod,
        "Line" => StoreProductType.Line,
        "Lure" => StoreProductType.Lure,
        "Reel" => StoreProductType.Reel,
        "Gearbox" => StoreProductType.GearBox,
        "Consumable" => StoreProductType.Consumable,
        "sc" => StoreProductType.SoftCurrency,
        "hc" => StoreProductType.HardCurrency,
        "ticket" => StoreProductType.BookingTickets,
        "HeadSkin" => StoreProductType.HeadSkin,
        "OutfitSkin" => StoreProductType.OutfitSkin,
        "bundle" => StoreProductType.Bundle,
        _ => StoreProductType.None,
    };

    /// <summary>The product's id without its "-SC" or "-HC".</summary>
    public static string HandleScHcSufix(string productId) => productId.Split('-')[0];

    /// <summary>The currency of "currency.Hard"; soft currency if it is none.</summary>
    public static KestroCurrency ConvertStringSymbolToCurrency(string contentId) =>
        Enum.TryParse(contentId.Split('.').ElementAtOrDefault(1), out KestroCurrency currency) ? currency : KestroCurrency.Soft;

    static string? TypeWord(string itemId) => itemId.Split('_').ElementAtOrDefault(1);
}
