/*
 * Reads the active consumables of the store into one list, each as the item that the bag shows
 * together with the store's model behind it. Load fills that list; before it has ended Items is
 * empty, Buy does nothing and WithPrice hands its item back as it came. Both of these find the
 * product by the item's id, so the screens deal only in items and needn't know the store's models.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The helpers that the store has for the bag, shown as if they were owned.</summary>
public sealed class HelpersForSale(
    StoreLoadDataService products, IStoreService store, PurchaseItemHandler purchases, IIconMapProxy icons, UniversalLoaderViewController loader,
    SessionData session)
{
    List<(ConsumableViewData Item, StoreBaseModel Model)> goods = [];

    public IEnumerable<ConsumableViewData> Items => goods.Select(product => product.Item);

    /// <summary>
    /// The list is replaced as a whole once the reading has ended. Until then the goods of an
    /// earlier Load stay in place.
    /// </summary>
    public async Task Load() => goods = await loader.Behind(Read);

    /// <summary>Without the store the player still has what he owns.</summary>
    async Task<List<(ConsumableViewData, StoreBaseModel)>> Read()
    {
        // A store that isn't ready counts as an empty one, and no request is made.
        if (!store.IsShopReady) return [];
        try
        {
            // The pattern also drops a model without a product, and it lets through only the
            // content that the cast in the select can take.
            return
            [
                .. from model in await products.LoadProducts(StoreType.ConsumableStore, StoreProductType.Consumable)
                   where model.StoreProduct is { IsActive: true, InventoryContent: ConsumableContent }
                   select (ForSale((ConsumableContent)model.StoreProduct.InventoryContent!), model),
            ];
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            // Only a failed request ends here as an empty list. Another exception goes on to
            // whoever awaits Load.
            Util.DebugLogError($"The bag opens without the store: {failure.Message}");
            return [];
        }
    }

    static ConsumableViewData ForSale(ConsumableContent content)
    {
        var item = new ConsumableViewData(LiveOpsInventoryUtility.ConvertConsumable(content));
        item.ResetCount();
        return item;
    }

    /// <summary>
    /// Without a match Find returns the default pair, whose Model is null. That is what Buy and
    /// WithPrice test for.
    /// </summary>
    StoreBaseModel? ProductOf(string id) => goods.Find(product => product.Item.Id == id).Model;

    public void Buy(string id)
    {
        if (ProductOf(id) is { } model) purchases.PurchaseStoreItem(model);
    }

    /// <summary>In place of its name, which the stage says.</summary>
    public ItemData WithPrice(ItemData item) => ProductOf(item.Id) is not { } model ? item : item with
    {
        Name = string.Join("  ", model.StoreProduct.Prices.Values.Where(price => price.Amount > 0)
            .Select(price => $"<sprite name={icons.GetCurrencyIcon(price.Symbol)}> {Coloured(price)}")),
        Count = model.Amount,
    };

    /// <summary>What the player can't pay is red, as in the store.</summary>
    string Coloured(ProductPrice price) =>
        session.PlayerData.Inventory.Currencies[price.Symbol] >= price.Amount ? $"{price.Amount:N0}" : $"<color={Theme.Ember.Top}>{price.Amount:N0}</color>";
}
