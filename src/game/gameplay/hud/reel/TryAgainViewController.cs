/*
 * Turns a broken line or an escaped fish into a choice between fighting the same fish again and
 * leaving. Begin subscribes to both events; either one opens the window with Data, whose callbacks
 * lead back into TryAgain, RewardedTryAgain or LeaveGame. Paid and ad retries meet in Retry, where
 * offer.Take decides whether the fight resumes. The status stored on opening is read again by Data
 * and LeaveGame.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Gameplay;

/// <summary>After a lost fight: the same fish again, for a price, or home without it. The match stands still until the player has decided.</summary>
public sealed class TryAgainViewController(
    ScreenServices services, ReelPhaseController reelPhase, RetryOffer offer, MatchCards cards, NotEnoughCurrencyManager notEnough, FtueGeneralModule tutorial,
    AdsController ads) : MatchViewController<TryAgainView>(services), IBegins
{
    EndGameStatus status;

    void IBegins.Begin()
    {
        if (!tutorial.FtueFinished) return; // there the match ends by itself
        Listen(EventType.Gameplay_OnBreakLine, _ => Match.Run(() => ShowTryAgainWindow(EndGameStatus.LineBreaks)));
        Listen(EventType.Gameplay_OnFishEscape, _ => Match.Run(() => ShowTryAgainWindow(EndGameStatus.FishEscapes)));
    }

    Owner Match => UIManager.Game.App;

    /// <summary>
    /// Built anew on each read, so handing it to UpdateData again shows the current price, balance
    /// and retries. The ad callback is null, which hides its button, unless a retry is left, it
    /// costs something and the placement is active.
    /// </summary>
    TryAgainViewData Data => new()
    {
        LineBreaks = status == EndGameStatus.LineBreaks, FishRarity = (RarityLook)cards.Hooked.FishRarity, FishName = cards.Describe(cards.Hooked),
        Fish = cards.HookedFish.Picture,
        DistanceLeft = reelPhase.DistanceMeter.GetNormalizedFishDistance(), MetresLeft = reelPhase.DistanceMeter.Metres, RemainingRetries = offer.Remaining,
        CostValue = offer.Price,
        NextCostValue = offer.NextPrice, Balance = offer.Balance, HasCurrency = offer.Balance >= offer.Price,
        OnClickTryAgain = () => Match.Run(TryAgain), OnClickLeaveGame = () => Match.Run(LeaveGame),
        OnClickRewardAds = offer.Remaining > 0 && offer.Price > 0 && ads.IsActive(AdsPlacementType.LINE_BREAK_RETRY) ? RewardedTryAgain : null,
    };

    async Task ShowTryAgainWindow(EndGameStatus status)
    {
        this.status = status;
        Sounds.StopClip(MusicType.SND_MSC_REELPHASE, forceStopLoop: true);
        // The jingle and the window wait for an ending that is still being shown; without one they
        // follow at once.
        if (reelPhase.Ending is { } shown) await shown.Done;
        Sounds.PlayAudioClip(JingleType.SND_JGL_DEFEAT);
        Navigation.Record(nameof(TryAgainViewController));
        Open(ViewPresetType.Overlay, view => view.UpdateData(Data));
    }

    void RewardedTryAgain() => ads.ShowVideoAd(AdsPlacementType.LINE_BREAK_RETRY, isEarned =>
    {
        // The ad takes the place of payment, hence price 0. Without the reward the buttons are
        // only released.
        if (isEarned) Match.Run(() => Retry(price: 0, withAds: true));
        else View?.AskAgain();
    });

    /// <summary>The window stays until the server has agreed: after a refusal the player can still decide.</summary>
    async Task TryAgain()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK_V2);
        var view = View!;
        int price = offer.Price;
        if (offer.Balance < price)
        {
            // With a price of 50 and a balance of 30, the shortfall passed on is 20. Whatever
            // comes of it, no retry starts here: the player has to press again.
            await notEnough.Show(KestroCurrency.Soft, price - offer.Balance, PurchaseScreenType.SpotScreen);
            view.UpdateData(Data);
            view.AskAgain();
            return;
        }
        await Retry(price, withAds: false);
    }

    async Task Retry(int price, bool withAds)
    {
        // Kept in a local because its hide time is still needed after CloseView; the fight resumes
        // only when that time has passed.
        var view = View!;
        if (!await offer.Take(price, withAds))
        {
            view.UpdateData(Data);
            view.AskAgain();
            return;
        }
        Sounds.PlayAudioClip(MusicType.SND_MSC_REELPHASE);
        CloseView();
        await Wait.RealSeconds(view.HidePlayable.Seconds);
        Navigation.Record(nameof(ReelPhaseController));
        reelPhase.TryAgain();
    }

    async Task LeaveGame()
    {
        if (status == EndGameStatus.LineBreaks) Sounds.PlayAudioClip(UISfxType.SND_FX_HITGEAR);
        var view = View!;
        CloseView();
        await Wait.RealSeconds(view.HidePlayable.Seconds);
        reelPhase.LeaveGame();
    }
}
