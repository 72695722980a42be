using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>
/// The one way out of a trip, whoever has ended it: the player with <see cref="FinishTrip"/>, the server with <see cref="ShowUnseenEnd"/>. It shows what the
/// trip has brought, once, and then tells everyone that it is over.
/// </summary>
public sealed class FishingSlotsReceiveRewardsViewController(
    ScreenServices services, FishingTripManager trip, TripCount count, TripReward reward, UniversalLoaderViewController loader, AdsController ads)
    : ScreenController<FishingSlotsReceiveRewardsView, FishingSlotsReceiveRewardsViewData>(services, ViewType.View, ViewPresetType.Overlay)
{
    /// <summary>By the player's wish. If the server can't be reached, he has been told and the trip goes on.</summary>
    /// <param name="onHome">called when the harbour stands, still covered: time to show there what belongs there</param>
    /// <returns>whether the trip has ended, and the player has seen everything</returns>
    public async Task<bool> FinishTrip(Action onHome)
    {
        if (await Requests.Ask(trip.QuitFishingTripCooldown) is not { } tellEveryone) return false;
        await Show(tellEveryone, onHome);
        return true;
    }

    /// <summary>The trip ends without a word about what it has brought: a lesson tells of that.</summary>
    public async Task<bool> FinishTripQuietly(Action onHome)
    {
        if (await Requests.Ask(trip.QuitFishingTripCooldown) is not { } tellEveryone) return false;
        await loader.HideChange(async covered =>
        {
            await trip.QuitFishingTrip(covered);
            onHome();
        });
        count.Add();
        trip.ClearTripStatsCached();
        tellEveryone();
        return true;
    }

    /// <summary>For every way back to the shore: the server may have ended the trip, with its last cast or while the game was closed.</summary>
    public void ShowUnseenEnd(Action onHome) => UIManager.Run(() => Show(trip.FinishedTripBehaviour, onHome));

    /// <summary>From the water to the harbour in one movement: what covers the shore comes first, and goes when all behind it has changed.</summary>
    /// <param name="tellEveryone">called when the player has seen everything</param>
    async Task Show(Action tellEveryone, Action onHome)
    {
        var data = await Requests.Ask(reward.GetData);
        bool isSeen = data != null; // if not, the reward is the player's all the same, and the next start shows it
        if (data is { CurrentTier: >= 0 }) isSeen = await ShowReward(data, GoHome);
        else if (trip.IsOnTrip) await loader.HideChange(GoHome);
        else onHome();
        if (data is { CurrentTier: < 0 }) ToastMessage.ShowToastMessage("TRV_NO_TIER", ToastDuration.LENGTH_LONG);
        if (isSeen) count.Add();
        trip.ClearTripStatsCached();
        tellEveryone();
        ads.ShowInterstitialAds();

        async Task GoHome(Task covered)
        {
            await trip.QuitFishingTrip(covered);
            onHome();
        }
    }

    /// <summary>True when the player has taken it.</summary>
    async Task<bool> ShowReward(FishingSlotsReceiveRewardsViewData data, Func<Task, Task> goHome)
    {
        bool isTaken = false;
        var screen = Open(() => data with { OnClickToClose = Take, OnSound = Sounds.PlayAudioClip }, _ => Events.Dispatch(EventType.FishSlot_RewardPopupOpen));
        await goHome(screen.HasComeIn());
        await screen.HasClosed();
        Events.Dispatch(EventType.FishSlot_RewardPopupClose);
        return isTaken;

        void Take()
        {
            isTaken = true;
            CloseView();
        }
    }
}
