using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Shows what the trip is worth, and ends it when the player takes the reward.</summary>
public sealed class FishingSlotScaleViewController(
    ScreenServices services, TripScore score, FishingSlotsReceiveRewardsViewController rewards, GenericPopupViewController popups, Store device)
    : ScreenController<FishingSlotScaleView, FishingSlotScaleViewData>(services), IBegins
{
    /// <summary>The score to which the screen counted last, so that the next catch is seen to add to it.</summary>
    const string LastSavedScore = nameof(LastSavedScore);

    Action ShowOnce => field ??= UIManager.Once(Show);

    void IBegins.Begin() => Events.AddListener(EventType.OnFishingTripEnd, _ => device.Delete(LastSavedScore));

    /// <summary>Does nothing while the screen is open or on its way.</summary>
    public void OpenView()
    {
        if (!IsViewOpen()) ShowOnce();
    }

    async Task Show()
    {
        int now = score.Points;
        if (await Requests.Ask(() => GetData(now)) is not { } data) return;
        await Open(() => data).HasComeIn();
        if (View == null) return;
        View.UpdateProgressionBar(now);
        device.Set(LastSavedScore, now);
    }

    async Task<FishingSlotScaleViewData> GetData(int now)
    {
        int last = device.Get(LastSavedScore, 0);
        return await score.GetData(from: last <= now ? last : 0) with
        {
            BackButton = CloseView, ClaimButton = UIManager.Once(OnClaimButtonClick), OnSound = Sounds.PlayAudioClip,
        };
    }

    async Task OnClaimButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM_ALL);
        if (score.HasEnded || await AskToEnd()) await ConfirmFinishTrip();
    }

    async Task<bool> AskToEnd() =>
        await score.GetPrize() is { } prize
        && await popups.Ask(new(GenericPopupType.Confirm, "FSV_FINISH_TRIP_TITLE", new("FSV_FINISH_TRIP_MESSAGE", score.CastsLeft, score.Rest, prize))
        {
            PopupSprite = "sailboat", MainButtonText = "FSV_FINISH_TRIP_MAIN_BUTTON", SecondaryButtonText = "FSV_FINISH_TRIP_SEC_BUTTON",
        });

    /// <summary>If the server can't be reached, the screen is as it was.</summary>
    async Task ConfirmFinishTrip()
    {
        View?.ChangeClaimButtonEnabled(false);
        if (!await rewards.FinishTrip(CloseView)) View?.ChangeClaimButtonEnabled(true);
    }
}
