using Kestro.LiveOpsContents;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Shop;

/// <summary>A product as every screen shows it: grids, tiles, popups and the purchase take it.</summary>
public class StoreBaseModel(StoreProduct product, string title) : INewItem
{
    string INewItem.Type => $"{StoreProduct.ProductType}";
    string INewItem.Id => StoreProduct.InventoryContent?.Id ?? "";

    public StoreProduct StoreProduct { get; } = product;
    /// <summary>In the player's language.</summary>
    public string Title { get; } = title;
    /// <summary>Null for offers, which bring pictures of their own.</summary>
    public SKImage? ProductImg { get; init; }
    /// <summary>How many things it gives; 0 for boxes, money and offers.</summary>
    public int Amount { get; init; }
    /// <summary>Null for what has none: money and offers.</summary>
    public Rarity? Rarity { get; init; }
    public bool IsSelected { get; set; }
}

/// <summary>Gear or a helper.</summary>
/// <param name="gearData">as the tackle box would show it: gear at level 1</param>
public sealed class GearModel(StoreProduct product, string title, BaseItemViewData gearData) : StoreBaseModel(product, title)
{
    public BaseItemViewData GearData { get; } = gearData;
}

/// <summary>Money or an offer.</summary>
public sealed class CurrencyModel(StoreProduct product, string title) : StoreBaseModel(product, title)
{
    /// <summary>Set by the grid that shows it.</summary>
    public Action<CurrencyModel>? OnBuyCurrencyPack { get; set; }
}
