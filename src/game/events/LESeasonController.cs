using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Events;

/// <summary>Keeps the session's leaderboard seasons up to date, and reads the board of a spot.</summary>
public sealed class LESeasonController(
    IEventSystem events, SessionData session, IProgressionSystem progression, IGameWorldService world, FtueGeneralModule tutorial, ZKServerTime time,
    IPushNotificationsSystem reminders, LeaderBoardController leaderBoards)
    : CompetitionController(events, session, progression, tutorial, time, reminders, leaderBoards, UnlockableFeatureType.LESeason, EventType.LESeason_Refreshing,
        EventType.LESeason_Fetched)
{
    static readonly TimeSpan LastWeek = TimeSpan.FromDays(7);

    /// <summary>For whoever knows that the seasons have changed before the clock does.</summary>
    public Task FetchSeasonData() => Fetch();

    protected override async Task<IEnumerable<DateTime>?> Load()
    {
        if (await world.GetLESeasons() is not { } answer) return null;
        Session.SetLESeasonResponseData(answer);
        foreach (var upcoming in answer.SeasonListUpcoming) Remind(NotificationType.LESeasonUpcoming, upcoming.StartDate, upcoming.SeasonId, alsoIfPast: true);
        foreach (var running in answer.SeasonList) Remind(NotificationType.LESeasonOneWeekRemaining, running.EndDate - LastWeek, running.SeasonId);
        return answer.SeasonList.Select(running => running.EndDate).Concat(answer.SeasonListUpcoming.Select(upcoming => upcoming.StartDate));
    }

    public static string GetLeaderboardId(LESeasonResponseItem season, int destinationId, int spotIndex) => $"{season.LeaderboardIdPrefix}_{destinationId}_{spotIndex}";

    /// <summary>The running season's board of a spot; null if there is none. It is read anew when the player has scored there.</summary>
    public async Task<List<RankEntry>?> GetRankEntries(int destinationId, int spotIndex, string myName, bool bForceRefresh)
    {
        if (Session.LESeasonResponseDTO?.RunningSeason is not { } season)
        {
            Game.Log.Error("LESeasonController: GetRankEntries: No LE Season Data");
            return null;
        }
        string board = GetLeaderboardId(season, destinationId, spotIndex);
        bool hasScored = Session.LeaderboardsNeedToRefresh.RemoveAll(scored => scored == board) > 0;
        return await LeaderBoards.GetRankEntries(board, LeaderBoardController.AnyScore, myName, bForceRefresh || hasScored);
    }
}
