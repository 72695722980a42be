using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Home;

/// <summary>The trip as the main menu tells of it, and the question with which the player ends it.</summary>
public sealed class RunningTrip(
    UIManager uiManager, FishingTripManager trip, TripScore score, ILocalizationService texts, TripSpot spot, FishingSlotScaleViewController scale,
    FishingSlotsReceiveRewardsViewController end, GenericPopupViewController popups, ISoundController sounds)
{
    public bool IsOn => trip.IsOnTrip;

    public int CastsLeft => score.CastsLeft;

    /// <summary>The trip and its casts, as the menu has shown them last.</summary>
    (string Trip, int Casts) shown;

    /// <summary>What the menu is to show now; null while the player is on no trip.</summary>
    public TripPanelData? Show()
    {
        if (!trip.IsOnTrip) return null;
        var status = trip.CurrentSpotStatusDto;
        var before = shown;
        shown = ($"{status.TripId}", CastsLeft);
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(status.DestinationId)),
            texts.GetTranslation(LocalizationTexts.GetSpotName(status.DestinationId, $"{status.CurrentSpotIndex}")),
            new Term("UI_AVAILABLE_CAST", $"{CastsLeft:00}").In(texts.GetTranslation), spot.IsUselessLureToSpot)
        {
            SpotInfo = spot.Current, Score = score.Summary,
            Casts = new(score.Casts, CastsLeft, HasJustCast: before == (shown.Trip, CastsLeft + 1)),
        };
    }

    public void OpenScore() => scale.OpenView();

    /// <param name="onEnd">as soon as the trip is over</param>
    public void AskToFinish(Action onEnd) => uiManager.Run(async () =>
    {
        if (await score.GetPrize() is not { } prize) return;
        string outcome = prize == "" ? "WMV_FINISH_TRIP_EMPTY_DESC" : "WMV_FINISH_TRIP_DESC";
        popups.OpenView(new(GenericPopupType.ConfirmWarning, "WMV_FINISH_TRIP_TITLE", new(outcome, score.Rest, CastsLeft, prize))
        {
            PopupSprite = "sailboat", MainButtonText = "WMV_FINISH_TRIP_BUTTON", MainButtonAction = _ => uiManager.Run(() => Finish(onEnd), key: "finish trip"),
        }, autoClose: true);
    }, key: "finish trip");

    async Task Finish(Action onEnd)
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_LOADING_SPOT);
        await end.FinishTrip(onEnd);
    }
}
