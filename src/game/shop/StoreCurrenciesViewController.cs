/*
 * Runs the store tab that sells currency packs and hands out the free ones. Load fills the list of
 * packs, and MakeView shows it, so Load has to finish first or the tab starts empty. From then on
 * each change goes through Refresh, which builds the view's data anew from the packs, the gifts'
 * state and the scroll lock. A press leads to a purchase or, for a gift already taken, to a video;
 * success loads the packs again. Leave ends the listening that MakeView began.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Packs of coins, platinum and tickets. Those that cost nothing can be had once a day.</summary>
public sealed class StoreCurrenciesViewController(
    GameLoop game, IStoreService store, StoreLoadDataService goods, StoreProductCards cards, PurchaseItemHandler purchases, StoreGifts gifts, IIconMapProxy icons,
    ISoundController sounds, IEventSystem events) : IStoreTab
{
    /// <summary>
    /// The order here is the order on the screen. None stands for the gifts, as SectionOf puts free
    /// packs there whatever they give.
    /// </summary>
    static readonly (StoreProductType Type, Term Name)[] Sections =
    [
        (StoreProductType.None, "SV_GIFTS"), (StoreProductType.SoftCurrency, "CURRENCY_SOFT"), (StoreProductType.HardCurrency, "CURRENCY_HARD"),
        (StoreProductType.BookingTickets, "CURRENCY_BOOKINGTICKETS"),
    ];

    StoreBaseModel[] packs = [];
    PackShop? view;
    /// <summary>
    /// Made at the first need and then kept, so that all presses go through the same Once wrapper.
    /// </summary>
    Action<StoreBaseModel>? watch;
    bool isScrollLocked;

    /// <summary>Gifts that wait.</summary>
    public int News => store.GetStoreProducts().Count(product => product is { IsFree: true, IsActive: true } && (product.ProductType & StoreProductType.Currencies) != 0);

    public async Task Load(StoreProductType wanted, string item = "") => packs = await goods.LoadProducts(StoreType.CurrencyStore, StoreProductType.Currencies);

    /// <summary>For a lesson that points at one of the packs.</summary>
    public void LockScroll(bool isLocked)
    {
        // Kept in a field, so it outlasts later refreshes and may be set before there is a view.
        isScrollLocked = isLocked;
        Refresh();
    }

    public View MakeView()
    {
        events.AddListener(EventType.Player_UpdateData, Refresh);
        view = new() { OnBuy = PurchaseStoreItem, OnGiftBack = BeginDay };
        view.Update(GetData());
        return view;
    }

    public void Leave()
    {
        events.RemoveListener(EventType.Player_UpdateData, Refresh);
        // Also turns Refresh into a no-op and ends the loop in BeginDay.
        view = null;
    }

    void PurchaseStoreItem(PackData pack)
    {
        var model = packs.First(model => StoreProductCards.IdOf(model.StoreProduct) == pack.Id);
        sounds.PlayAudioClip(model.StoreProduct.ProductType switch
        {
            StoreProductType.HardCurrency => UISfxType.SND_BTN_KPLATINUM,
            StoreProductType.BookingTickets => UISfxType.SND_BTN_TICKET,
            _ => UISfxType.SND_BTN_COIN,
        });
        // A gift that isn't due never reaches the purchase; its press offers a video instead.
        if (model.StoreProduct.IsFree && !gifts.IsDue(model.StoreProduct))
        {
            (watch ??= game.App.Once<StoreBaseModel>(Watch))(model);
            return;
        }
        purchases.PurchaseStoreItem(model, price =>
        {
            if (price.IsFree) gifts.Remind(model.StoreProduct);
            Reload();
        });
    }

    async Task Watch(StoreBaseModel model)
    {
        if (await gifts.Watch(model.StoreProduct)) Reload();
    }

    void Reload() => game.App.Run(async () =>
    {
        await Load(StoreProductType.Currencies);
        Refresh();
    }, key: "store packs");

    /// <summary>By the server's midnight, which can come a moment later.</summary>
    void BeginDay() => game.App.Run(async () =>
    {
        // Asks at least once, then every two seconds while the view is open and some gift is still
        // inactive with no time left. It stops once the server has made the gift active or its
        // time counts anew.
        do
        {
            await store.RefreshStoreData();
            await Load(StoreProductType.Currencies);
            Refresh();
            await Wait.RealSeconds(2);
        }
        while (view != null && Array.Exists(packs, model => model.StoreProduct is { IsFree: true, IsActive: false } && cards.EndsIn(model.StoreProduct) == 0));
    }, key: "store packs");

    void Refresh(EventData news) => Refresh();

    void Refresh() => view?.Update(GetData());

    PackShopData GetData() => new([.. from section in Sections
                                      let found = packs.Where(model => SectionOf(model.StoreProduct) == section.Type).Select(GetPack).ToList()
                                      where found.Count > 0
                                      select (section.Name, (IReadOnlyList<PackData>)found)]) { LockScroll = isScrollLocked };

    /// <summary>
    /// A free pack of coins thus appears under the gifts only, not among the coins as well.
    /// </summary>
    static StoreProductType SectionOf(StoreProduct product) => product.IsFree ? StoreProductType.None : product.ProductType;

    PackData GetPack(StoreBaseModel model)
    {
        var (product, card) = (model.StoreProduct, cards.Get(model));
        // Only the first currency is shown, and a pack without any would throw here.
        var given = product.CurrenciesReward[0];
        bool isTaken = product.IsFree && !gifts.IsDue(product);
        return new(card.Id, new(icons.GetCurrencyIcon(given.Symbol), given.Amount), card.Prices[0])
        {
            // A taken gift counts at least 1, since 0 means that it isn't taken: 0.3 left gives 1,
            // 42.2 gives 43.
            Picture = card.Picture, Bonus = product.Bonus, BackIn = isTaken ? Math.Ceiling(Math.Max(1, cards.EndsIn(product))) : 0,
            Videos = isTaken ? gifts.VideosFor(product) : "",
        };
    }
}
