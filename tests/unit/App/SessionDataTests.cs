/*
 * Checks what the session holds in memory and in the store: the player record, the ranks last seen
 * on event and season boards, the scores of running events and the boards to read anew. The
 * constructor makes the session on a fresh event system and the game's store and begins it, so
 * each test works with a session that already listens. Tests feed it responses or events and then
 * read its members or the stored text.
 */
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public class SessionDataTests : GameTest
{
    const string EventRanks = "LiveEventPlayerdata";

    readonly EventSystem events = new();
    readonly SessionData session;

    public SessionDataTests()
    {
        session = new(events, Game.Store);
        ((IBegins)session).Begin();
    }

    [Fact]
    public void A_new_record_of_the_player_keeps_the_level_table_and_is_there_before_any_screen_hears_of_it()
    {
        var levels = new PlayerLevelProgression();
        var first = new PlayerData(1, DateTimeOffset.UnixEpoch, levels);
        session.UpdatePlayerData(first);
        PlayerData? seen = null;
        events.AddListener(EventType.Player_UpdateData, _ => seen = session.PlayerData);
        var second = new PlayerData(1, DateTimeOffset.UnixEpoch);
        events.Dispatch(EventType.Player_UpdateData, new PlayerUpdateDataEventData(second));
        Assert.Same(second, seen);
        // The second record was made without a level table, so the session must have carried over
        // the one from the first.
        Assert.Same(levels, second.PlayerLevelProgression);
    }

    [Theory]
    [InlineData("""{"_LiveEventBoardViewDataList":[{"_leaderboardId":"A","Rank":7},{"_leaderboardId":"C","Rank":3}]}""", 7)]
    [InlineData("{half of it", 0)]
    public void Ranks_are_remembered_for_the_boards_of_running_events(string stored, long rankOnA)
    {
        // The first row stores 7 for A and 3 for C. A keeps its 7, C is dropped because no running
        // event names it, and B begins at 0 and is written once though two events share it. Text
        // that can't be parsed counts as no ranks, so A begins at 0.
        Game.Store.Set(EventRanks, stored);
        session.SetLiveEventResponseData(new() { EventList = [new() { LeaderboardId = "A" }, new() { LeaderboardId = "B" }, new() { LeaderboardId = "B" }] });
        Assert.Equal($$"""{"_LiveEventBoardViewDataList":[{"_leaderboardId":"A","Rank":{{rankOnA}}},{"_leaderboardId":"B","Rank":0}]}""", Game.Store.Get(EventRanks));
    }

    [Fact]
    public void A_rank_is_compared_with_the_one_that_the_player_saw_last()
    {
        session.SetLiveEventResponseData(new() { EventList = [new() { LeaderboardId = "A" }] });
        session.SetLESeasonResponseData(new() { SeasonList = [new() { SeasonId = 1 }] });
        // The change is the last rank minus the new one: the first look gives 0, then 12 - 9 = 3,
        // 9 - 9 = 0 and 9 - 15 = -6. Events and seasons must remember separately, or the second
        // call of each pair would give 0.
        foreach (var (rank, change) in new[] { (12, 0), (9, 3), (9, 0), (15, -6) })
            Assert.Equal((change, change), (session.CompareEventRank("A", rank), session.CompareSeasonRank(1, "S1_2_0", rank)));
        Assert.Equal(0, session.CompareSeasonRank(1, "S1_2_1", 4));
        Assert.Equal(0, session.CompareSeasonRank(2, "S2_2_0", 4));
    }

    [Fact]
    public void A_catch_moves_the_scores_of_its_event_only()
    {
        var progress = new MilestoneRewardProgress { Index = 1 };
        var scored = new EventResponseItem { EventId = 4, SubEventId = "a", MilestoneResponse = new() { RewardProgressList = [progress] } };
        var other = new EventResponseItem { EventId = 4, SubEventId = "b" };
        session.SetLiveEventResponseData(new() { EventList = [other, scored] });
        // A score must match both ids: (4, "a") reaches one event, the event with "b" keeps 0, and
        // (5, "a") matches nothing and is passed over.
        session.UpdateEventScoreResponse(new() { EventScoreItemList = [new(4, "a") { CurrentScore = 90 }, new(5, "a") { CurrentScore = 10 }] });
        Assert.Equal((90, 0), (scored.CurrentScore, other.CurrentScore));
        Assert.Same(progress, Assert.Single(scored.MilestoneResponse.RewardProgressList));
    }

    [Fact]
    public void A_board_is_marked_once_for_being_read_anew()
    {
        // No season is known yet, so this call leaves no mark. The two calls after the response
        // make a single entry from the prefix, 12 and 3.
        session.SetSeasonLeaderboardNeedToRefresh(12, 3);
        session.SetLESeasonResponseData(new() { SeasonList = [new() { SeasonId = 1, LeaderboardIdPrefix = "S1" }] });
        session.SetSeasonLeaderboardNeedToRefresh(12, 3);
        session.SetSeasonLeaderboardNeedToRefresh(12, 3);
        Assert.Equal(["S1_12_3"], session.LeaderboardsNeedToRefresh);
    }
}
