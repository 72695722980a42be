/*
 * Picks up to two platinum packs that fit a shortfall and shows them in a popup. Show chooses the
 * configured range for the amount, loads the packs, turns the range's two product ids into cards
 * with GetCard and waits until the popup has closed. OpenView wraps Show for callers that want a
 * callback instead of a task. A successful purchase closes the popup, which lets Show end.
 */
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Offers packs of platinum that fit what is missing.</summary>
public sealed class ContextualOfferViewController(
    ScreenServices services, IGameRemoteData numbers, IStoreService store, StoreLoadDataService catalogue, StoreProductCards cards,
    StorePurchaseHandler purchases, IIconMapProxy icons) : ScreenController<ContextualOfferView, ContextualOfferViewData>(services, ViewType.PopUp)
{
    const string AssetPath = "Assets/Graphics/Thumbnails/Store/Conextualoffer/";

    PurchaseScreenType screen;

    /// <param name="currency">platinum: nothing else is sold here</param>
    /// <param name="closeCallBack">whenever the packs close, with platinum or without</param>
    public void OpenView(KestroCurrency currency, int shortAmount, PurchaseScreenType purchaseScreenType, Action? closeCallBack = null) => UIManager.Run(async () =>
    {
        await Show(shortAmount, purchaseScreenType);
        closeCallBack?.Invoke();
    });

    /// <summary>Ends when the packs have closed.</summary>
    public async Task Show(int shortAmount, PurchaseScreenType purchaseScreenType)
    {
        // Kept in a field because BuyButtonAction needs it later, when a card is clicked. The
        // controller has one such field, so the next Show replaces it.
        screen = purchaseScreenType;
        var cards = new List<ContextualCard>();
        // Choose takes the range at the smallest distance, which is 0 inside a range. With ranges
        // 100 to 200 and 300 to 400, a shortfall of 230 is 30 from the first and 70 from the
        // second, so the first wins. Without ranges, or with a shop that is not ready, the list
        // stays empty and the popup opens with its empty state.
        if (Choose(numbers.ContextualConfigsDto.ContextualMetaDtos, shortAmount) is { } range && store.IsShopReady)
        {
            var packs = await catalogue.LoadProducts(StoreType.ContextualStore, StoreProductType.Bundle);
            // Each pack is looked up on its own, so a missing product costs its own card and
            // leaves the other.
            if (await GetCard(packs, range.JustEnoughID, range.JustEnoughtImage) is { } enough) cards.Add(enough);
            if (await GetCard(packs, range.BiggerSavingID, range.BiggerSavingsImage) is { } more) cards.Add(more with { IsBest = true });
        }
        await Open(() => new(cards) { CloseEvent = CloseView }).HasClosed();
    }

    /// <summary>The first range that holds the amount, or else the nearest.</summary>
    public static ContextualMetaDto? Choose(IEnumerable<ContextualMetaDto> ranges, int shortAmount) =>
        ranges.MinBy(range => Math.Max(0, Math.Max(range.CurrencyDiffMin - shortAmount, shortAmount - range.CurrencyDiffMax)));

    async Task<ContextualCard?> GetCard(StoreBaseModel[] packs, string id, string image)
    {
        if (Array.Find(packs, pack => pack.StoreProduct.ProductId == ContentIdFinder.ListingProducts(id)) is not { } found)
        {
            Util.DebugLogError($"Packet is not there{id}");
            return null;
        }
        var product = found.StoreProduct;
        // This price is charged, while the card shows the last entry of its own Prices: both must
        // end with the same price. Last throws if the product has none.
        var price = product.Prices.Values.Last();
        string picture = $"{AssetPath}{image}.png";
        // A pack without platinum among its rewards gets a quantity of 0.
        return new(found.Title, product.CurrenciesReward.FindLast(given => given.Symbol == KestroCurrency.Hard)?.Amount ?? 0,
            cards.Get(found).Prices[^1], () => BuyButtonAction(product, price))
        {
            Picture = await icons.GetSpriteAddressable(picture) ?? Art.Picture(picture), Bonus = product.Bonus,
        };
    }

    async Task BuyButtonAction(StoreProduct product, ProductPrice price)
    {
        // Any outcome but Bought leaves the popup open, so the player can try again or take the
        // other pack.
        if (await purchases.BuyButtonAction(product, price, screen, LoaderType.None) == PurchaseOutcome.Bought) CloseView();
    }
}
