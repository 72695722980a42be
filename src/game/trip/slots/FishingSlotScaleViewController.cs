using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Shows what the trip is worth, and ends it when the player takes the reward.</summary>
public sealed class FishingSlotScaleViewController : BaseViewController
{
    /// <summary>The score to which the screen counted last, so that the next catch is seen to add to it.</summary>
    const string LastSavedScore = nameof(LastSavedScore);

    readonly GameLoop game;
    readonly SlotViews slotViews;
    readonly ILiveOpsContentService contents;
    readonly ILocalizationService texts;
    readonly FishingTripManager trip;
    readonly GenericPopupViewController popups;
    readonly IGameRemoteData numbers;
    readonly FishingSlotsReceiveRewardsViewController rewards;
    readonly IErrorUtility errors;
    readonly ISoundController sounds;
    readonly UniversalLoaderViewController loader;
    FishingSlotScaleView? view;
    bool isViewOpen;

    public FishingSlotScaleViewController(
        UIManager uiManager, GameLoop game, SlotViews slotViews, ILiveOpsContentService contents, ILocalizationService texts, FishingTripManager trip,
        GenericPopupViewController popups, IGameRemoteData numbers, FishingSlotsReceiveRewardsViewController rewards,
        IErrorUtility errors, ISoundController sounds, UniversalLoaderViewController loader, IEventSystem eventSystem)
        : base(uiManager)
    {
        (this.game, this.slotViews, this.contents, this.texts, this.trip) = (game, slotViews, contents, texts, trip);
        (this.popups, this.numbers, this.rewards, this.errors, this.sounds, this.loader) = (popups, numbers, rewards, errors, sounds, loader);
        eventSystem.AddListener(EventType.OnFishingTripEnd, _ => game.Store.Delete(LastSavedScore));
    }

    /// <summary>For the button that leads here; null while there is nothing to show.</summary>
    public FishingSlotsViewData? Summary
    {
        get
        {
            if (!slotViews.AreShown || !trip.IsOnTrip || trip.FishingDestination is not { } place) return null;
            int score = FishingSlotsUtility.GetFishingSlotScore(trip.FishingSlotList);
            var thresholds = FishingSlotsUtility.GetTierScoreThresholds(place);
            var (tier, isReached) = FishingSlotsUtility.GetTierIndexAndAvailability(score, thresholds);
            return new(score, tier, isReached, FishingSlotsUtility.GetNextThreshold(score, thresholds));
        }
    }

    /// <summary>Does nothing while the screen is open or on its way.</summary>
    public void OpenView()
    {
        if (isViewOpen) return;
        isViewOpen = true;
        game.App.Run(Open);
    }

    async Task Open()
    {
        try
        {
            int score = FishingSlotsUtility.GetFishingSlotScore(trip.FishingSlotList);
            var data = await loader.Behind(() => GetData(score));
            UIManager.OpenAdditiveView<FishingSlotScaleView>(ViewType.View, ViewPresetType.Default).RegisterOnLoadViewScene(loaded =>
            {
                view = loaded;
                loaded.UpdateData(data);
            }, loaded =>
            {
                loaded.UpdateProgressionBar(score);
                game.Store.Set(LastSavedScore, score);
            }).OnFailed += _ => isViewOpen = false;
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            isViewOpen = false;
            await errors.ShowError(failure);
        }
    }

    async Task<FishingSlotScaleViewData> GetData(int score)
    {
        string place = trip.CurrentSpotStatusDto.DestinationId;
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(place));
        int last = game.Store.Get(LastSavedScore, 0), start = last <= score ? last : 0;
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(place)), FishingSlotsUtility.GetTierScoreThresholds(destination), start)
        {
            FishSlotsData = await slotViews.GetFishSlots(trip.FishingSlotList), TierRewards = await slotViews.GetTierRewards(destination),
            BackButton = OnBackButtonClick, ClaimButton = game.App.Once(OnClaimButtonClick), OnSound = sounds.PlayAudioClip,
        };
    }

    public void CloseView()
    {
        UIManager.CloseView(view);
        (view, isViewOpen) = (null, false);
    }

    void OnBackButtonClick()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        CloseView();
    }

    async Task OnClaimButtonClick()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM_ALL);
        var rules = numbers.GlobalConfigsDto.DestinationSystem;
        string message = string.Format(texts.GetTranslation("FSV_FINISH_TRIP_MESSAGE"),
            rules.PlayerCastAmount - trip.CurrentSpotStatusDto.PlayerCasts, TimeUtility.GetRest(rules.DestinationCooldown));
        bool ends = await popups.Ask(new(GenericPopupType.Confirm, texts.GetTranslation("FSV_FINISH_TRIP_TITLE"), message)
        {
            PopupSprite = "sailboat",
            MainButtonText = texts.GetTranslation("FSV_FINISH_TRIP_MAIN_BUTTON"), SecondaryButtonText = texts.GetTranslation("FSV_FINISH_TRIP_SEC_BUTTON"),
        });
        if (ends) await ConfirmFinishTrip();
    }

    /// <summary>If the server can't be reached, the screen is as it was.</summary>
    async Task ConfirmFinishTrip()
    {
        view?.ChangeClaimButtonEnabled(false);
        if (!await rewards.FinishTrip(CloseView)) view?.ChangeClaimButtonEnabled(true);
    }
}
