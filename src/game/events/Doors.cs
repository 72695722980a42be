/*
 * Connects two main menu buttons, for the live event and for the season's boards, to the screens
 * behind them. Both doors work everything out from the session and the controllers on each read
 * and keep nothing, so newly fetched data shows at the next read. A running competition goes
 * before an upcoming one. Open asks OpensAt first, and with a lock in place the screen explains it
 * instead of opening.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <summary>From the main menu to the live event.</summary>
sealed class EventDoor(LiveEventViewController screen, LiveEventController liveEvents, SessionData session, IEventSystem events) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Event;
    public bool IsOpen => session.EventResponseDTO is { } known && (known.RunningEvent ?? known.UpcomingEvent) != null;
    /// <summary>
    /// Zero stands for no lock, and that is what Open tests.
    /// </summary>
    public int OpensAt => liveEvents.IsUnlocked ? 0 : liveEvents.UnlockLevel;
    /// <summary>
    /// Must pick the same event as UntilText, or the label would belong to the wrong moment.
    /// </summary>
    public DateTime? Until => session.EventResponseDTO?.RunningEvent?.EndDate ?? session.EventResponseDTO?.UpcomingEvent?.StartDate;
    public Term UntilText => session.EventResponseDTO?.RunningEvent != null ? "LE_ENDS_IN" : "LE_STARTS_IN";

    public void Open(MainMenuViewController menu)
    {
        if (OpensAt > 0)
        {
            screen.ExplainLock();
            return;
        }
        // Sent only once the lock is passed, so a press on a locked door doesn't reach the
        // listeners.
        events.Dispatch(EventType.TutorialEventButton);
        screen.OpenView();
    }
}

/// <summary>From the main menu to the season's boards.</summary>
sealed class SeasonDoor(LESeasonLeaderboardViewController screen, LESeasonController seasons, SessionData session) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.SeasonLeaderboard;
    public bool IsOpen => session.LESeasonResponseDTO is { } known && (known.RunningSeason ?? known.UpcomingSeason) != null;
    public int OpensAt => seasons.IsUnlocked ? 0 : seasons.UnlockLevel;
    public DateTime? Until => session.LESeasonResponseDTO?.RunningSeason?.EndDate ?? session.LESeasonResponseDTO?.UpcomingSeason?.StartDate;
    public Term UntilText => session.LESeasonResponseDTO?.RunningSeason != null ? "LE_ENDS_IN" : "LE_STARTS_IN";

    public void Open(MainMenuViewController menu)
    {
        if (OpensAt > 0) screen.ExplainLock();
        else screen.OpenView();
    }
}
