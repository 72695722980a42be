using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// The starter pack: three days from the first look at the main menu, to be bought once. It greets the player at the start, once a day, and not before he has
/// fished; the menu's button leads to it at any time. The state here is what the menu shows: whether the pack is sold is decided by the server.
/// </summary>
public sealed class OfferPopupViewController(
    UIManager uiManager, OfferPosters posters, IStoreService store, StorePurchaseHandler purchases, LiveOpsStatsUtility statistics, Store device, ZKServerTime time,
    SessionData session, FtueGeneralModule tutorial, Requests requests, NavigationRecorder navigation)
    : ScreenController<OfferPopupView, PosterViewData>(uiManager, ViewType.PopUp), ILaunchPopup, IMainMenuDoor
{
    const string PackId = OfferStateDto.StarterPackId, OfferName = OfferStateDto.StarterPack, SeenOn = "StarterPackSeenOn";
    const int Duration = 3 * 24 * 3600, FirstLevel = 2;

    OffersDataDto data = new();
    OfferStateDto? state;
    bool hasGreeted;

    public LaunchPopup Turn => LaunchPopup.StarterPack;
    public MainMenuButton Button => MainMenuButton.Offer;

    int Today => DateOnly.FromDateTime(time.ServerTimeNow).DayNumber;

    public async Task Show(MainMenuViewController menu)
    {
        if (!tutorial.FtueFinished) return;
        await LoadData();
        menu.UpdateOfferButton(state);
        bool isStart = !hasGreeted;
        hasGreeted = true;
        if (!isStart || state is not { IsActive: true } || session.PlayerData.Level < FirstLevel || device.Get(SeenOn, 0) == Today) return;
        device.Set(SeenOn, Today);
        await Show(menu, await LoadPoster());
    }

    public void Open(MainMenuViewController menu) => UIManager.Run(async () =>
    {
        (StoreBaseModel, OfferData)? pack = null;
        if (!await requests.Do(async () =>
        {
            await LoadData();
            pack = await LoadPoster();
        })) return;
        menu.UpdateOfferButton(state);
        if (state is { IsActive: true }) await Show(menu, pack);
    }, key: "starter pack");

    async Task Show(MainMenuViewController menu, (StoreBaseModel Bundle, OfferData Poster)? pack)
    {
        if (pack is not { } shown) return;
        var poster = shown.Poster with { OnBuy = UIManager.Once(() => BuyButtonAction(menu, shown.Bundle)), OnEnd = CloseView };
        var popup = Open(() => new(poster) { OnClose = CloseView });
        navigation.Follow("OfferPopup", popup);
        posters.TellOf(shown.Bundle, PurchaseScreenType.HomeScreen);
        await popup.HasClosed();
    }

    async Task<(StoreBaseModel, OfferData)?> LoadPoster()
    {
        if (OfferPosters.Find(await posters.LoadBundles(), PackId) is not { } bundle) return null;
        var offer = new OfferResponseDto
        {
            offerId = PackId, startTime = DateTimeOffset.FromUnixTimeSeconds(state!.StartTime).Ticks, duration = (int)(state.Duration / 3600),
        };
        return (bundle, await posters.Make(bundle, offer));
    }

    async Task BuyButtonAction(MainMenuViewController menu, StoreBaseModel bundle)
    {
        if (!await purchases.BuyButtonAction(bundle.StoreProduct, OfferPosters.PriceOf(bundle), null, PackType.StarterPack, PurchaseScreenType.HomeScreen)) return;
        CloseView();
        state!.PurchaseLimit--;
        await End();
        menu.UpdateOfferButton(state);
    }

    // ---- the state

    /// <summary>Reads it, begins it at the first time, and ends it when its time is up or the pack was bought elsewhere.</summary>
    async Task LoadData()
    {
        if (statistics.GetStatObject<OffersDataDto?>(StatsKeys.OffersInfo, null) is { } stored) data = stored;
        else if (statistics.HasStatKey(StatsKeys.OffersInfo))
        {
            state = null; // what can't be read isn't written over: there may be other offers in it
            return;
        }
        state = data.m_OfferList.Find(offer => offer.OfferName == OfferName);
        if (state == null)
        {
            hasGreeted = true; // he finds it in the menu, and fishes first: it greets him at the next start
            state = new() { OfferName = OfferName, StartTime = (long)time.ServerTimeInSeconds, Duration = Duration, PurchaseLimit = 1 };
            data.m_OfferList.Add(state);
            await Write();
            await store.RefreshStoreData(); // from now on it is on sale
        }
        bool isSold = store.GetStoreProducts().Exists(product => product.ProductId == ContentIdFinder.ListingProducts(PackId) && product.IsActive);
        if (state.IsActive && (!isSold || state.GetRemainingTime(time.ServerTimeInSeconds) == 0)) await End();
    }

    Task End()
    {
        state!.IsActive = false;
        return Write();
    }

    Task Write() => statistics.UpdatePlayerStat(new() { [StatsKeys.OffersInfo] = WireJson.Write(data) });
}
