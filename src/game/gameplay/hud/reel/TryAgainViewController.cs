using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Gameplay;

/// <summary>After a lost fight: the same fish again, for a price, or home without it. The match stands still until the player has decided.</summary>
public sealed class TryAgainViewController(
    UIManager uiManager, IEventSystem events, GameLoop game, ReelPhaseController reelPhase, IGameWorldService world, FishingTripManager trip,
    SessionData sessionData, IGameRemoteData remoteData, GameSetupData setup, MatchCards cards, Requests requests, ISoundController sounds,
    ILocalizationService texts, NavigationRecorder navigation, NotEnoughCurrencyManager notEnough, FtueGeneralModule tutorial, AdsController ads)
    : MatchViewController<TryAgainView>(uiManager, events), IBegins
{
    readonly TryAgainSystem prices = remoteData.GlobalConfigsDto.TryAgainSystem;
    readonly int maxRetries = setup.ReelPhaseCfg.MaxRetries;
    int nextTry = 1;
    EndGameStatus status;

    void IBegins.Begin()
    {
        if (!tutorial.FtueFinished) return; // there the match ends by itself
        Listen(EventType.Gameplay_OnBreakLine, _ => game.App.Run(() => ShowTryAgainWindow(EndGameStatus.LineBreaks)));
        Listen(EventType.Gameplay_OnFishEscape, _ => game.App.Run(() => ShowTryAgainWindow(EndGameStatus.FishEscapes)));
    }

    int RemainingRetries => maxRetries - nextTry + 1;
    int CostValue => RemainingRetries > 0 ? prices.CostPerAttempt(nextTry) : 0;
    int NextCostValue => RemainingRetries > 1 && prices.CostPerAttempt(nextTry + 1) is var next && next > CostValue ? next : 0;
    int Balance => sessionData.PlayerData.Inventory.Currencies[KestroCurrency.Soft];

    TryAgainViewData Data => new()
    {
        LineBreaks = status == EndGameStatus.LineBreaks, FishRarity = (RarityLook)cards.Hooked.FishRarity, FishName = cards.Describe(cards.Hooked),
        Fish = cards.HookedFish.Picture,
        DistanceLeft = reelPhase.DistanceMeter.GetNormalizedFishDistance(), MetresLeft = reelPhase.DistanceMeter.Metres, RemainingRetries = RemainingRetries, CostValue = CostValue,
        NextCostValue = NextCostValue, Balance = Balance,
        HasCurrency = Balance >= CostValue,
        OnClickTryAgain = () => game.App.Run(TryAgain), OnClickLeaveGame = () => game.App.Run(LeaveGame),
        OnClickRewardAds = RemainingRetries > 0 && CostValue > 0 && ads.IsActive(AdsPlacementType.LINE_BREAK_RETRY) ? RewardedTryAgain : null,
    };

    async Task ShowTryAgainWindow(EndGameStatus status)
    {
        this.status = status;
        sounds.StopClip(MusicType.SND_MSC_REELPHASE, forceStopLoop: true);
        if (reelPhase.Ending is { } shown) await shown.Done;
        sounds.PlayAudioClip(JingleType.SND_JGL_DEFEAT);
        navigation.Record(nameof(TryAgainViewController));
        Open(ViewPresetType.Overlay, view => view.UpdateData(Data));
    }

    void RewardedTryAgain() => ads.ShowVideoAd(AdsPlacementType.LINE_BREAK_RETRY, isEarned =>
    {
        if (isEarned) game.App.Run(() => Retry(price: 0, withAds: true));
        else View?.AskAgain();
    });

    /// <summary>The window stays until the server has agreed: after a refusal the player can still decide.</summary>
    async Task TryAgain()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK_V2);
        var view = View!;
        int price = CostValue;
        if (Balance < price)
        {
            await notEnough.Show(KestroCurrency.Soft, price - Balance, PurchaseScreenType.SpotScreen);
            view.UpdateData(Data);
            view.AskAgain();
            return;
        }
        await Retry(price, withAds: false);
    }

    async Task Retry(int price, bool withAds)
    {
        var view = View!;
        if (await requests.Ask(() => world.DoTryAgain(withads: withAds)) is not { } answer)
        {
            view.UpdateData(Data);
            view.AskAgain();
            return;
        }
        nextTry = answer.TryCount;
        if (price > 0 || withAds)
            Events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData("TryAgain",
                texts.GetTranslation(LocalizationTexts.GetDestinationName(trip.CurrentSpotStatusDto.DestinationId))) { SoftSpent = price, WithRewardedAd = withAds });
        sounds.PlayAudioClip(MusicType.SND_MSC_REELPHASE);
        CloseView();
        await Wait.RealSeconds(view.HidePlayable.Seconds);
        navigation.Record(nameof(ReelPhaseController));
        reelPhase.TryAgain();
    }

    async Task LeaveGame()
    {
        if (status == EndGameStatus.LineBreaks) sounds.PlayAudioClip(UISfxType.SND_FX_HITGEAR);
        var view = View!;
        CloseView();
        await Wait.RealSeconds(view.HidePlayable.Seconds);
        reelPhase.LeaveGame();
    }
}
