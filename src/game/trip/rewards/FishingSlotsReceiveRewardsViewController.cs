using Kestro.Backend;
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>
/// The one way out of a trip, whoever has ended it: the player with <see cref="FinishTrip"/>, the server with <see cref="ShowUnseenEnd"/>. It shows what the
/// trip has brought, once, and then tells everyone that it is over.
/// </summary>
public sealed class FishingSlotsReceiveRewardsViewController(
    UIManager uiManager, GameLoop game, SlotViews slotViews, ILiveOpsContentService contents, ILocalizationService texts, FishingTripManager trip,
    IEventSystem eventSystem, IGameRemoteData numbers, LiveOpsStatsUtility statistics, IErrorUtility errors,
    ISoundController sounds, AdsController ads, IBackendHost host, UniversalLoaderViewController loader) : BaseViewController(uiManager)
{
    const string RateUsVisited = "RATE_US_VISITED";

    bool isShowing;

    /// <summary>By the player's wish. If the server can't be reached, he has been told and the trip goes on.</summary>
    /// <returns>whether the trip has ended</returns>
    public async Task<bool> FinishTrip()
    {
        try
        {
            OnFishingTripEnd(await loader.Behind(trip.QuitFishingTripCooldown, LoaderType.Animation));
            return true;
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure);
            return false;
        }
    }

    /// <summary>
    /// For every way back to the harbour: the server may have ended the trip, with its last cast or while the game was closed. Does nothing once the player
    /// has seen it.
    /// </summary>
    public void ShowUnseenEnd()
    {
        if (trip.HasUnseenEnd) OnFishingTripEnd(trip.LeaveEndedTrip());
    }

    /// <param name="onClose">called when the player has seen everything</param>
    public void OnFishingTripEnd(Action? onClose)
    {
        if (isShowing || !trip.HasUnseenEnd) onClose?.Invoke();
        else game.App.Run(() => Show(onClose));
    }

    async Task Show(Action? onClose)
    {
        isShowing = true;
        try
        {
            var data = await loader.Behind(GetTripData);
            if (data is { CurrentTier: >= 0 })
            {
                var closed = new TaskCompletionSource();
                UIManager.OpenAdditiveView<FishingSlotsReceiveRewardsView>(ViewType.View, ViewPresetType.Overlay).RegisterOnLoadViewScene(view =>
                {
                    view.UpdateData(data with
                    {
                        OnClickToClose = () =>
                        {
                            CloseView(view);
                            closed.TrySetResult();
                        },
                    });
                    eventSystem.Dispatch(EventType.FishSlot_RewardPopupOpen);
                }).OnFailed += failure => closed.TrySetException(failure);
                await Wait.For(closed.Task);
            }
            else ToastMessage.ShowToastMessage("TRV_NO_TIER", ToastDuration.LENGTH_LONG);
            CountTrip();
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure); // the reward is the player's, and the next start shows it
        }
        finally
        {
            isShowing = false;
            trip.ClearTripStatsCached();
            onClose?.Invoke();
            ads.ShowInterstitialAds();
        }
    }

    void CloseView(FishingSlotsReceiveRewardsView view)
    {
        eventSystem.Dispatch(EventType.FishSlot_RewardPopupClose);
        UIManager.CloseView(view);
    }

    async Task<FishingSlotsReceiveRewardsViewData> GetTripData()
    {
        string place = trip.RewardDestinationId;
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(place));
        var fish = new List<FishSlotViewData>();
        foreach (var slot in trip.FishingSlotList) fish.Add(await slotViews.CreateFishSlotViewData(slot));
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(place)),
            texts.GetTranslation(LocalizationTexts.GetSpotName(place, $"{trip.RewardSpotIndex}")), FishingSlotsUtility.GetTierScoreThresholds(destination))
        {
            Picture = game.Art.Spot(place, trip.RewardSpotIndex), FishSlotViewDataList = fish, Rewards = await slotViews.GetRewards(trip.FishingTripScoreRewardWon?.Reward ?? new()), OnSound = sounds.PlayAudioClip,
        };
    }

    /// <summary>With the count the server knows that the end was shown; until then it tells of it at every start.</summary>
    void CountTrip()
    {
        int trips = statistics.GetStat(StatsKeys.CompletedTrips, 0);
        if (!game.Store.Has(RateUsVisited) && numbers.GlobalConfigsDto.RateUsSystem.isRateUsAvaliable(trips)) eventSystem.Dispatch(EventType.RateUs_Open);
        host.Run(() => Wait.For(statistics.UpdatePlayerStat(new() { [StatsKeys.CompletedTrips] = $"{trips + 1}" })));
    }
}
