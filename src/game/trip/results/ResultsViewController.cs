using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Shows on the shore how a match ended, and leads home from there.</summary>
public sealed class ResultsViewController(
    ScreenServices services, CatchReport report, FishingData fishingData, FishingSlotsLiteViewController slots, LevelUpViewController levelUp,
    NoSyncPopupViewController noSync, Lazy<HomeController> home, FishingSlotsReceiveRewardsViewController tripEnd)
    : ScreenController<ResultsView, ResultsViewData>(services)
{
    /// <summary>What the lessons want of the next way out: null for nothing, false for a trip that ends without its reward screen.</summary>
    bool? endsTripWithReward;

    /// <summary>Turns the fish, in degrees.</summary>
    public event Action<float>? OnTurnFish;

    /// <param name="season">what the fish has taught for the season pass, and the level that this has reached; 0 for none</param>
    public void OpenView(FinishFishingResponse response, (int Xp, int NewLevel) season = default)
    {
        Sounds.PlayAudioClip(UISfxType.SND_FX_FISH_CARD_ENTER);
        if (!report.TellsOfSeason) season = default;
        var data = report.GetData(response, slots.AreShown) with
        {
            SeasonXp = season.Xp, NewSeasonLevel = season.NewLevel, HomeButton = UIManager.Once(GoOn),
            OnEnableHomeButton = () => Events.Dispatch(EventType.UI_EndResultScreenAnimation),
            OnDragFish = by => OnTurnFish?.Invoke(by), OnSound = Sounds.PlayAudioClip, OnEffect = Sounds.PlayAudioClip,
        };
        Open(() => data, view => view.Listen(Events, EventType.OnFishingTripEnd, OnFishingTripEnd));
        if (data.HasSlots) slots.OpenView(response, isBrief: !data.IsSpecial);
    }

    /// <summary>A new level is celebrated before the way home.</summary>
    async Task GoOn()
    {
        await levelUp.ShowUnseen();
        GoToMainMenu();
    }

    void OnFishingTripEnd(EventData data) => GoToMainMenu();

    void GoToMainMenu() => CloseAndResetData(openMainMenu: true);

    /// <summary>Closes all that belongs to the result. On the way home the shore shows what a trip has brought that ended with this match.</summary>
    /// <param name="openMainMenu">false: whoever calls shows something else, such as the next cast</param>
    public void CloseAndResetData(bool openMainMenu)
    {
        if (!IsViewOpen()) return;
        CloseView();
        slots.CloseView();
        Sounds.StopClip(GameplaySfxType.SND_FX_SCORECOUNTER, forceStopLoop: true); // an event's player may leave while it still counts
        fishingData.ResetData();
        if (openMainMenu) home.Value.Reset();
        else home.Value.LeaveStates();
        if (openMainMenu) noSync.Offer();
        if (endsTripWithReward is not { } withReward) return;
        endsTripWithReward = null;
        UIManager.Run(() => ForceFinishTrip(ignoreFishSlot: !withReward));
    }

    /// <summary>For the lessons: the next way out of the results ends the trip.</summary>
    /// <param name="ignoreFishSlot">without the screen that shows what it has brought</param>
    public void ChangeForceEndTripOnHomeButton(bool forceEnd, bool ignoreFishSlot) => endsTripWithReward = forceEnd ? !ignoreFishSlot : null;

    /// <summary>Ends the trip, with what it has brought or quietly.</summary>
    public async Task ForceFinishTrip(bool ignoreFishSlot)
    {
        await (ignoreFishSlot ? tripEnd.FinishTripQuietly(ShowHarbour) : tripEnd.FinishTrip(ShowHarbour));

        void ShowHarbour() => Events.Dispatch(EventType.Ftue_UpdateMainmenuUI);
    }
}
