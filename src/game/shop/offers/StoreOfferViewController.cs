using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>The store's offers: the server says which there are for this player, the store what is in them.</summary>
public sealed class StoreOfferViewController(
    UIManager uiManager, IPlayerService players, IStoreService store, OfferPosters posters, StorePurchaseHandler purchases, Requests requests, Store device,
    IEventSystem events) : IStoreTab
{
    const string SeenOffers = "OffersSeen";

    (StoreBaseModel Bundle, OfferData Card)[] offers = [];
    OfferShop? view;

    /// <summary>Those that have begun since the player last looked.</summary>
    public int News => Running.Except(device.Get(SeenOffers, "").Split(' ')).Count();

    /// <summary>Each with its end: one that comes again is new again.</summary>
    IEnumerable<string> Running => store.GetStoreProducts()
        .Where(product => product is { ProductType: StoreProductType.Bundle, IsActive: true } && product.StoreId == ContentIdFinder.Store(StoreType.BundleStore))
        .Select(product => $"{product.ProductId}@{product.EndTime.Ticks}");

    public async Task Load(StoreProductType wanted, string item = "")
    {
        var bundles = await posters.LoadBundles();
        var answer = await players.GetPlayerStoreOffers() ?? throw new BackendException("The offers can't be had.");
        offers = await Task.WhenAll(from offer in answer.OrderBy(offer => offer.storeOfferState)
                                    let bundle = OfferPosters.Find(bundles, offer.offerId)
                                    where bundle != null
                                    select Make(bundle, offer)); // side by side: their pictures may come from far away
        device.Set(SeenOffers, string.Join(' ', Running));
    }

    public View MakeView()
    {
        events.AddListener(EventType.Player_UpdateData, Refresh);
        return view = new OfferShop { Data = GetData() };
    }

    public void Leave()
    {
        events.RemoveListener(EventType.Player_UpdateData, Refresh);
        view = null;
    }

    void Refresh(EventData news) => view?.Update(GetData());

    /// <summary>Each with what the player can pay now.</summary>
    IReadOnlyList<OfferData> GetData() => [.. offers.Select(offer => offer.Card with { Price = posters.GetPrice(offer.Bundle) })];

    async Task<(StoreBaseModel, OfferData)> Make(StoreBaseModel bundle, OfferResponseDto offer)
    {
        var card = await posters.Make(bundle, offer, offer.StoreImage, offer.PopupImage);
        return (bundle, card with
        {
            State = offer.storeOfferState switch
            {
                StoreOfferState.Active => OfferState.Active, StoreOfferState.Purchased => OfferState.Bought, _ => OfferState.Expired,
            },
            Bought = offer.purchaseAmount, Limit = offer.OfferpurchaseLimit,
            OnBuy = uiManager.Once(() => BuyButtonAction(bundle)), OnEnd = () => uiManager.Run(ReloadData, key: "offers"),
        });
    }

    /// <summary>However it ends, the server says what is left of the offers.</summary>
    async Task BuyButtonAction(StoreBaseModel bundle)
    {
        await purchases.BuyButtonAction(bundle.StoreProduct, OfferPosters.PriceOf(bundle), PurchaseScreenType.StoreScreen);
        await ReloadData();
    }

    async Task ReloadData()
    {
        if (view != null && await requests.Do(() => Load(StoreProductType.Bundle))) view?.Update(GetData());
    }
}
