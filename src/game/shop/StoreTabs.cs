using Kestro.Core;

namespace Kestro.Runtime.Shop;

/// <param name="Goods">all that it sells</param>
public sealed record StoreTab(string Id, StoreProductType Goods, IStoreTab Content);

/// <summary>The tabs of the store, in their order.</summary>
public sealed class StoreTabs(
    StoreLureViewController lures, StoreEquipmentViewController equipment, StoreGearBoxesViewController boxes, StoreConsumablesViewController consumables,
    StoreCurrenciesViewController currencies, StorePlayerLooksViewController looks, StoreOfferViewController offers)
{
    public IReadOnlyList<StoreTab> All { get; } =
    [
        new("offers", StoreProductType.Bundle, offers),
        new("lures", StoreProductType.Lure, lures),
        new("gear", StoreProductType.Equipments, equipment),
        new("boxes", StoreProductType.GearBox, boxes),
        new("boosts", StoreProductType.Consumable, consumables),
        new("money", StoreProductType.Currencies, currencies),
        new("looks", StoreProductType.Skins, looks),
    ];

    /// <param name="goods">some of what it sells; the first tab is for <see cref="StoreProductType.None"/></param>
    public StoreTab Selling(StoreProductType goods) => All.FirstOrDefault(tab => (tab.Goods & goods) != 0, All[0]);
}
