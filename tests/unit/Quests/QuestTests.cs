/*
 * Checks how quests, lists of quests and a line of lists move from state to state. Each quest made
 * by Make wants one journey, so a single Travel completes all that are running. Its reward waits
 * for a TaskCompletionSource in claims, through which the test plays the server and grants or
 * refuses. A list goes on only when a reward has been claimed, which is why the tests take turns
 * between Travel and Claim. What the quests report is gathered in told.
 */
using Kestro.Core;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Quests;

/// <summary>Quests and the lists they stand in. Here a quest is done by counting journeys.</summary>
public sealed class QuestTests : GameTest
{
    readonly EventSystem events = new();
    readonly List<string> told = [];
    /// <summary>
    /// One entry for each request that has reached the server. The task stays open until the test
    /// sets its result.
    /// </summary>
    readonly Queue<TaskCompletionSource<bool>> claims = new();
    readonly ZKServerTime time;

    public QuestTests()
    {
        ZKServerTime? made = null;
        // The time is made inside the app's own loop. A lambda can't assign a readonly field,
        // hence the detour through a local variable.
        Game.App.Run(() =>
        {
            made = new(Game, null!, null!);
            return Task.CompletedTask;
        });
        time = made!;
    }

    Quest Make(string id = "quest", int timeRange = -1, string stored = "")
    {
        var reward = new QuestReward_Claim<RewardData>(new(null, null, null, id, new() { SC = 5 }));
        reward.OnQuestReward += _ =>
        {
            claims.Enqueue(new());
            // The task that was added just now, not the oldest one that waits.
            return claims.Last().Task;
        };
        var objective = new SpendTicketQuestObjective(events, 1);
        // Set before the quest gets the objective, as when a saved game is loaded.
        objective.ForceSetState(stored);
        var quest = new Quest(id, id, [objective], [reward], time, timeRange);
        quest.OnChangeState += (changed, state) => told.Add($"{changed.ID} {state}");
        return quest;
    }

    void Travel() => events.Dispatch(EventType.OnFishingTripStart, true);

    /// <summary>The server grants it at once.</summary>
    void Claim(IQuest quest)
    {
        var claim = quest.ClaimReward();
        // ClaimReward must have asked by now, or the queue would be empty and this would throw.
        claims.Dequeue().SetResult(true);
        Assert.True(claim.IsCompletedSuccessfully);
    }

    /// <summary>
    /// Only quests in the state Ongoing, so one that is completed but not yet claimed is missing
    /// here. An empty text means that none is running.
    /// </summary>
    static string Running(IQuestList list) => string.Concat(list.Quests.Where(quest => quest.CurrentState == QuestState.Ongoing).Select(quest => quest.ID));

    [Fact]
    public void A_power_cut_between_the_last_objective_and_its_quest_costs_nothing()
    {
        // The stored objective has its one journey, while the stored quest still says Ongoing.
        // Starting has to notice that and complete the quest without another journey.
        var quest = Make(stored: """{"progressionAmount":1}""");
        quest.ForceSetState(QuestState.Ongoing);
        quest.Start();
        Assert.Equal(["quest Completed"], told);
    }

    [Fact]
    public void A_reward_is_asked_for_once_at_a_time_and_a_refused_one_can_be_claimed_again()
    {
        var quest = Make();
        quest.Start();
        Travel();
        var (first, second) = (quest.ClaimReward(), quest.ClaimReward());
        // The second claim ends at once and asks nothing, since the first is still open. That is
        // why there is a single entry below.
        Assert.True(second.IsCompleted);
        Assert.Single(claims).SetResult(false);
        Assert.Equal((true, QuestState.Completed), (first.IsCompleted, quest.CurrentState));
        // Assert.Single only looks at the entry. It has to be removed, or Claim would answer the
        // old request again.
        claims.Clear();
        Claim(quest);
        Assert.Equal(["quest Ongoing", "quest Completed", "quest Done"], told);
    }

    [Fact]
    public void A_random_list_keeps_its_slots_full_until_all_quests_are_done()
    {
        // The seed makes each run the same, but the checks hold for any order.
        var list = new RandomQuestList([.. "abcde".Select(id => Make($"{id}"))], [], repetitions: 1, slots: 2, new Random(1));
        list.StartQuestList();
        var seen = new HashSet<string>();
        for (int left = 5; left > 0; left--)
        {
            // A journey completes both slots at once, so the one that isn't claimed yet counts as
            // filled too. With one quest left, only one slot can be filled.
            Assert.Equal(Math.Min(2, left), Running(list).Length + list.Quests.Count(quest => quest.CurrentState == QuestState.Completed));
            var next = list.Quests.First(quest => quest.CurrentState is QuestState.Ongoing or QuestState.Completed);
            if (next.CurrentState == QuestState.Ongoing) Travel();
            Claim(next);
            // Add returns false for a quest that was there before, so none may come twice.
            Assert.True(seen.Add(next.ID));
        }
        Assert.Equal(QuestListState.Completed, list.CurrentState);
    }

    [Fact]
    public void An_ordered_list_runs_one_quest_after_the_other_as_often_as_it_says()
    {
        var list = new OrderedQuestList([Make("a"), Make("b")], [], repetitions: 2, timeRange: -1);
        list.StartQuestList();
        Assert.Equal("a", Running(list));
        Travel();
        Claim(list.Quests[0]);
        Assert.Equal("b", Running(list));
        Travel();
        Claim(list.Quests[1]);
        Assert.Equal(QuestListState.Ongoing, list.CurrentState); // what was counted stays: the second time all is there already
        Claim(list.Quests[0]);
        Claim(list.Quests[1]);
        Assert.Equal(QuestListState.Completed, list.CurrentState);
    }

    [Theory]
    [InlineData(60, QuestListState.Failed, "")]
    [InlineData(30, QuestListState.Ongoing, "b")]
    public void A_quest_that_fails_takes_the_list_along_only_if_both_have_the_same_time(int timeOfQuest, QuestListState state, string running)
    {
        var list = new OrderedQuestList([Make("a", timeOfQuest), Make("b", 60)], [], repetitions: 1, timeRange: 60);
        list.StartQuestList();
        // Failing by hand, so no time has to pass. Quest a with 60 takes down the list, which has
        // 60 too. With 30 only a fails, and b follows.
        list.Quests[0].Fail();
        Assert.Equal((state, running), (list.CurrentState, Running(list)));
    }

    [Fact]
    public async Task A_line_begins_with_its_first_list_and_is_completed_with_the_last()
    {
        var lists = (IQuestList[])[.. "ab".Select(id => new RandomQuestList([Make($"{id}")], [], 1, 1, new Random(1)))];
        var line = new QuestLine(lists, []);
        line.StartQuestLine();
        Assert.Equal((QuestLineState.Ongoing, "a", ""), (line.CurrentState, Running(lists[0]), Running(lists[1])));
        // The line has started only its first list. The second is started by hand, so that one
        // journey serves both.
        lists[1].StartQuestList();
        Travel();
        foreach (var list in lists)
        {
            Assert.Equal(QuestLineState.Ongoing, line.CurrentState);
            Claim(list.Quests[0]);
            // The reward of the list is claimed after that of its quest. The line stays ongoing
            // after the first list and is completed only after the second.
            await list.ClaimReward();
        }
        Assert.Equal(QuestLineState.Completed, line.CurrentState);
    }
}
