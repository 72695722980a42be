using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Shows what the trip is worth, and ends it when the player takes the reward.</summary>
public sealed class FishingSlotScaleViewController(
    UIManager uiManager, GameLoop game, SlotViews slotViews, ILiveOpsContentService contents, ILocalizationService texts, FishingTripManager trip,
    GenericPopupViewController popups, IGameRemoteData numbers, FishingSlotsReceiveRewardsViewController rewards, Requests requests, ISoundController sounds,
    IEventSystem eventSystem) : ScreenController<FishingSlotScaleView, FishingSlotScaleViewData>(uiManager), IBegins
{
    /// <summary>The score to which the screen counted last, so that the next catch is seen to add to it.</summary>
    const string LastSavedScore = nameof(LastSavedScore);

    Action ShowOnce => field ??= UIManager.Once(Show);

    void IBegins.Begin() => eventSystem.AddListener(EventType.OnFishingTripEnd, _ => game.Store.Delete(LastSavedScore));

    /// <summary>For the button that leads here; null while there is nothing to show.</summary>
    public FishingSlotsViewData? Summary
    {
        get
        {
            if (!slotViews.AreShown || !trip.IsOnTrip || trip.FishingDestination is not { } place) return null;
            int score = FishingSlotsUtility.GetFishingSlotScore(trip.FishingSlotList);
            var thresholds = FishingSlotsUtility.GetTierScoreThresholds(place);
            var (tier, isReached) = FishingSlotsUtility.GetTierIndexAndAvailability(score, thresholds);
            return new(score, tier, isReached, FishingSlotsUtility.GetNextThreshold(score, thresholds)) { FirstPrize = isReached ? null : slotViews.GetFirstPrize(place) };
        }
    }

    /// <summary>What the trip would pay if it ended now, in a few words. Empty below the first tier; null if the server doesn't say, and the player knows.</summary>
    public Task<string?> GetPrize() => requests.Ask<string?>(async () =>
    {
        if (trip.FishingDestination is not { } place) return "";
        int tiers = FishingSlotsUtility.CountTiers(FishingSlotsUtility.GetFishingSlotScore(trip.FishingSlotList), FishingSlotsUtility.GetTierScoreThresholds(place));
        if (tiers == 0) return "";
        var prize = (await slotViews.GetTierRewards(place))[tiers - 1];
        return string.Join(" + ", prize.Select(reward => reward.Picture == null ? $"<sprite name={reward.Icon}> {reward.Amount:N0}" : reward.Name));
    });

    int CastsLeft => numbers.GlobalConfigsDto.DestinationSystem.PlayerCastAmount - trip.CurrentSpotStatusDto.PlayerCasts;

    /// <summary>Does nothing while the screen is open or on its way.</summary>
    public void OpenView()
    {
        if (!IsViewOpen()) ShowOnce();
    }

    async Task Show()
    {
        int score = FishingSlotsUtility.GetFishingSlotScore(trip.FishingSlotList);
        if (await requests.Ask(() => GetData(score)) is not { } data) return;
        await Open(() => data).HasComeIn();
        if (View == null) return;
        View.UpdateProgressionBar(score);
        game.Store.Set(LastSavedScore, score);
    }

    async Task<FishingSlotScaleViewData> GetData(int score)
    {
        string place = trip.CurrentSpotStatusDto.DestinationId;
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(place));
        int last = game.Store.Get(LastSavedScore, 0), start = last <= score ? last : 0;
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(place)), FishingSlotsUtility.GetTierScoreThresholds(destination), start)
        {
            FishSlotsData = await slotViews.GetFishSlots(trip.FishingSlotList), TierRewards = await slotViews.GetTierRewards(destination),
            BackButton = CloseView, ClaimButton = game.App.Once(OnClaimButtonClick), OnSound = sounds.PlayAudioClip,
        };
    }

    async Task OnClaimButtonClick()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM_ALL);
        if (await GetPrize() is not { } prize) return;
        bool ends = await popups.Ask(new(GenericPopupType.Confirm, "FSV_FINISH_TRIP_TITLE",
            new("FSV_FINISH_TRIP_MESSAGE", CastsLeft, TimeUtility.GetRest(numbers.GlobalConfigsDto.DestinationSystem.DestinationCooldown), prize))
        {
            PopupSprite = "sailboat", MainButtonText = "FSV_FINISH_TRIP_MAIN_BUTTON", SecondaryButtonText = "FSV_FINISH_TRIP_SEC_BUTTON",
        });
        if (ends) await ConfirmFinishTrip();
    }

    /// <summary>If the server can't be reached, the screen is as it was.</summary>
    async Task ConfirmFinishTrip()
    {
        View?.ChangeClaimButtonEnabled(false);
        if (!await rewards.FinishTrip(CloseView)) View?.ChangeClaimButtonEnabled(true);
    }
}
