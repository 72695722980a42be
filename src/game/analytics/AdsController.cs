using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Analytics;

/// <summary>
/// Advertisements that a player may watch for a reward. Ask before you offer one, then watch and ask the server for the reward, which knows of it by then:
/// <code>OnWatch = ads.IsActive(placement) ? Watch : null; ... if (await ads.WatchVideoAd(placement)) await players.ReduceGearBoxTime(slot);</code>
/// </summary>
public sealed class AdsController(
    AdsDay day, IPlayerService players, SessionData session, FtueGeneralModule tutorial, IBackendHost host, Requests requests, GenericPopupViewController popups,
    ISoundController sounds, IEventSystem events, AppSettings settings) : IBegins
{
    const string TRIP_END = "Trip_End";

    readonly IAdvertiser? service = settings.Advertiser;

    void IBegins.Begin()
    {
        events.AddListener(EventType.OnFishingTripStart, _ =>
        {
            if (!day.HasSpentEnough) service?.LoadInterstitial(TRIP_END);
        });
    }

    /// <summary>A new day has begun: there is more to watch.</summary>
    public Action? OnTimerEnd { get => day.OnTimerEnd; set => day.OnTimerEnd = value; }

    /// <summary>Trips since the last interstitial.</summary>
    public int CurrentInterstitialCounter { get; private set; }

    public Task Initialize() => service?.Initialize() ?? Task.CompletedTask;

    // ---- what is offered

    /// <summary>There is one to be watched for a reward. Never without an advertisement service.</summary>
    public bool IsActive(AdsPlacementType placement) =>
        service != null && tutorial.FtueFinished && GetAdsStateDto(placement) is { IsActive: true } ad && !service.IsCapped(ad.PlacementId);

    /// <summary>" (2/3)": how many are left today. Empty if the placement isn't used.</summary>
    public string GetAdsRemainingText(AdsPlacementType placement) =>
        GetAdsStateDto(placement) is { } ad ? $" ({ad.MetaData.DailyLimit - ad.WatchCount}/{ad.MetaData.DailyLimit})" : "";

    /// <summary>Minutes that one takes off a gear box's timer.</summary>
    public int GetLootboxSpeedUpTime() => GetAdsStateDto(AdsPlacementType.LOOTBOX_SPEEDUP)?.MetaData.SpeedUpMinutes ?? AdsPlacement.UsualSpeedUp;

    /// <summary>The day's first gift of the store needs none.</summary>
    public bool IsStoreFirstFreeEnabled(AdsPlacementType placement) => GetAdsStateDto(placement)?.MetaData.ParamObject is not AdsCurrencyParam { IsFreeAvailable: false };

    public string GetPlacementId(AdsPlacementType placement) => GetAdsStateDto(placement)?.PlacementId ?? "";

    /// <inheritdoc cref="AdsDay.Of"/>
    public AdsStateDto? GetAdsStateDto(AdsPlacementType type) => day.Of(type);

    // ---- watching

    /// <param name="onEnd">true: it was watched, and has earned the reward</param>
    public void ShowVideoAd(AdsPlacementType placement, Action<bool> onEnd) => host.Run(async () => onEnd(await WatchVideoAd(placement)));

    /// <summary>False if it wasn't watched to its end. Whoever wants to may try again.</summary>
    public async Task<bool> WatchVideoAd(AdsPlacementType placement)
    {
        do
        {
            if (!host.HasNetwork)
            {
                var (title, message) =
                    (LocalizationTexts.ErrorTitle(ResponseStatusType.Generic_NoConnection), LocalizationTexts.ErrorMessage(ResponseStatusType.Generic_NoConnection));
                popups.OpenView(new(GenericPopupType.Info, title, message), autoClose: true);
                return false;
            }
            if (await Show(GetPlacementId(placement)) is not { } receipt) continue;
            if (!await requests.Do(() => players.HandInAdReceipt(receipt))) return false;
            day.IncrementWatchCount(placement);
            return true;
        }
        while (await popups.Ask(new(GenericPopupType.Confirm, LocalizationTexts.AD_NO_ADS_AVAILABLE_TITLE, LocalizationTexts.AD_NO_ADS_AVAILABLE_DESC)));
        return false;
    }

    /// <summary>The game is silent meanwhile.</summary>
    async Task<string?> Show(string placementId)
    {
        if (service?.HasVideo(placementId) != true) return null;
        Mute(true);
        try
        {
            return await service.ShowVideo(placementId, session.PlayerData.Id);
        }
        finally
        {
            Mute(false);
        }
    }

    /// <summary>What the player has switched off stays so.</summary>
    void Mute(bool isMuted)
    {
        if (!sounds.IsMusicMuted) sounds.MuteMusicWithoutSave(isMuted);
        if (!sounds.IsSoundMuted) sounds.MuteSoundsWithoutSave(isMuted, excludeUISfx: false);
    }

    /// <summary>Between two trips, now and then. Answers at once.</summary>
    public void ShowInterstitialAds()
    {
        if (!day.MayInterrupt(session.PlayerData.Level) || ++CurrentInterstitialCounter < day.Limits.TripLimit) return;
        service?.ShowInterstitial(TRIP_END);
        CurrentInterstitialCounter = 0;
    }

    public AdsStateDto? IncrementWatchCount(AdsPlacementType placement) => day.IncrementWatchCount(placement);

    /// <inheritdoc cref="AdsDay.Reset"/>
    public Task ResetAdsStates() => day.Reset();
}
