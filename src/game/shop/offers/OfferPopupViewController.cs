/*
 * Puts the starter pack's poster over the main menu, either unasked through Show or from the
 * menu's button through Open. Both load the pack first, because LoadPoster takes the offer's times
 * from its state, then update the button and hand over to ShowPoster. That waits until the popup
 * has closed and loads the pack again, so the button follows a purchase or an end.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// The starter pack: three days from the first look at the main menu, to be bought once. It greets the player at the start, once a day, and not before he has
/// fished; the menu's button leads to it at any time.
/// </summary>
public sealed class OfferPopupViewController(
    ScreenServices services, StarterPack pack, OfferPosters posters, StorePurchaseHandler purchases, Store device, ZKServerTime time, SessionData session,
    FtueGeneralModule tutorial) : ScreenController<OfferPopupView, PosterViewData>(services, ViewType.PopUp), ILaunchPopup, IMainMenuDoor
{
    const string SeenOn = "StarterPackSeenOn";
    const int FirstLevel = 2;

    /// <summary>At this start the pack has greeted him, or had no reason to.</summary>
    bool hasGreeted;

    public LaunchPopup Turn => LaunchPopup.StarterPack;
    public MainMenuButton Button => MainMenuButton.Offer;

    /// <summary>
    /// Counts whole days by the server's clock, so 23:59 and 00:01 are two days though minutes
    /// apart.
    /// </summary>
    int Today => DateOnly.FromDateTime(time.ServerTimeNow).DayNumber;

    public async Task Show(MainMenuViewController menu)
    {
        // Leaves hasGreeted alone, so a later Show at the same start can still greet.
        if (!tutorial.FtueFinished) return;
        await pack.Load();
        menu.UpdateOfferButton(pack.State);
        // A pack begun at this start stays new until the next one, so it doesn't greet yet.
        // Without a stored day the 0 differs from today.
        bool hasReason = pack is { IsNew: false, State.IsActive: true } && session.PlayerData.Level >= FirstLevel && device.Get(SeenOn, 0) != Today;
        hasGreeted |= !hasReason;
        // If no bundle is found, onSeen doesn't run: neither the flag nor the day is set, and the
        // next Show tries again.
        if (!hasGreeted) await ShowPoster(menu, await LoadPoster(), onSeen: () =>
        {
            hasGreeted = true;
            device.Set(SeenOn, Today);
        });
    }

    public void Open(MainMenuViewController menu) => UIManager.Run(async () =>
    {
        (StoreBaseModel, OfferData)? poster = null;
        bool isKnown = await Requests.Do(async () =>
        {
            await pack.Load();
            poster = await LoadPoster();
        });
        if (!isKnown) return;
        menu.UpdateOfferButton(pack.State);
        if (pack.State is { IsActive: true }) await ShowPoster(menu, poster);
    }, key: "starter pack");

    async Task ShowPoster(MainMenuViewController menu, (StoreBaseModel Bundle, OfferData Poster)? offer, Action? onSeen = null)
    {
        if (offer is not { } shown) return;
        var poster = shown.Poster with { OnBuy = UIManager.Once(() => BuyButtonAction(shown.Bundle)), OnEnd = CloseView };
        // The price is asked for inside the lambda, so a refresh after a change of the player's
        // data can show a new one; the rest of the poster is kept.
        var popup = Open(() => new(poster with { Price = posters.GetPrice(shown.Bundle) }) { OnClose = CloseView }, view =>
        {
            view.Listen(Events, EventType.Player_UpdateData, Refresh);
            view.Run(() => purchases.AfterLast(shown.Bundle.StoreProduct, CloseView));
            onSeen?.Invoke();
        });
        Navigation.Follow("OfferPopup", popup);
        posters.TellOf(shown.Bundle, PurchaseScreenType.HomeScreen);
        await popup.HasClosed();
        await pack.Load(); // it may be bought now, or over
        menu.UpdateOfferButton(pack.State);
    }

    async Task<(StoreBaseModel, OfferData)?> LoadPoster()
    {
        if (OfferPosters.Find(await posters.LoadBundles(), StarterPack.Id) is not { } bundle) return null;
        // The state counts in seconds, the offer in ticks and whole hours: 259200 seconds become
        // 72.
        var offer = new OfferResponseDto
        {
            offerId = StarterPack.Id, startTime = DateTimeOffset.FromUnixTimeSeconds(pack.State!.StartTime).Ticks, duration = (int)(pack.State.Duration / 3600),
        };
        return (bundle, await posters.Make(bundle, offer));
    }

    async Task BuyButtonAction(StoreBaseModel bundle)
    {
        // Any other outcome leaves the poster open. Closing it lets ShowPoster go on to load the
        // pack again.
        if (await purchases.BuyButtonAction(bundle.StoreProduct, OfferPosters.PriceOf(bundle), PurchaseScreenType.HomeScreen) == PurchaseOutcome.Bought) CloseView();
    }
}
