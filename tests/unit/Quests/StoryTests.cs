/*
 * Checks how a QuestController carries a journal's progress through a restart and through the
 * renewal at its end. Story feeds the controller a journal and a progress object, Start brings it
 * up, Travel dispatches a trip event, and States flattens the quests into text such as
 * "b:Ongoing1". Both tests share the journal field, which one of them changes while the controller
 * is running.
 */
using Kestro.Core;
using Kestro.Runtime.Quests;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Quests;

/// <summary>A journal with a story, as somebody would bring it who has one: two chapters, the first with three quests about journeys.</summary>
public sealed class StoryTests : AppTest
{
    sealed class Story(QuestSurroundings around, QuestJournalDto journal, QuestJournalQP progress) : QuestController(around)
    {
        public override QuestJournalType JournalType => QuestJournalType.Daily;
        public override QuestJournalDto QuestJournal => journal;
        public override QuestJournalQP QuestProgression => progress;
    }

    static readonly RewardDto Coins = new() { SC = 5 };

    readonly QuestJournalDto journal = new()
    {
        Id = "story", StartDate = "2030-06-01T00:00:00Z", EndDate = "2030-06-01T10:00:00Z", QuestLines =
        [
            new() { Id = "first", Rewards = Coins, QuestLists = [new() { Id = "list", Rewards = Coins, Quests = [Quest("a", 1), Quest("b", 2), Quest("c", 2)] }] },
            new() { Id = "second", QuestLists = [new() { Id = "list", Quests = [Quest("d", 9)] }] },
        ],
    };

    static QuestDto Quest(string id, int journeys) => new()
    {
        Id = id, Title = id, Rewards = Coins, ObjectiveList = [new() { Id = "one", ObjectiveType = ObjectiveType.SpendTicket, ParamsList = [$"{journeys}"] }],
    };

    public StoryTests() => Begin();

    /// <summary>
    /// The caller keeps the progress object, so a test can store what the controller has written
    /// into it and start a second controller from that.
    /// </summary>
    Story Start(QuestJournalQP progress)
    {
        var story = new Story(Get<QuestSurroundings>(), journal, progress);
        Finish(story.InitializeManager);
        return story;
    }

    void Travel() => Get<IEventSystem>().Dispatch(EventType.OnFishingTripStart, true, "Clear", "Day", "trip", "0", 0);

    static string States(QuestController story) =>
        string.Join(' ', story.questLines.SelectMany(line => line.Lists).SelectMany(list => list.Quests)
            .Select(quest => $"{quest.ID}:{quest.CurrentState}{quest.Objectives[0].Progress}"));

    [Fact]
    public void All_quests_of_a_chapter_run_at_once_and_go_on_after_a_restart()
    {
        var progress = new QuestJournalQP { LastUnclaimedRewards = Coins };
        var story = Start(progress);
        Travel();
        Assert.Equal("a:Completed1 b:Ongoing1 c:Ongoing1 d:Ongoing1", States(story));
        Assert.Equal(2, story.GetUncollectedRewardCount());
        // The first controller must stop listening before the second starts, since the next Travel
        // is meant for the later one alone.
        foreach (var line in story.questLines) line.RemoveAllListener();

        // Going through JSON gives a separate object, so what b and c have counted survives only
        // if it was really written out.
        var stored = WireJson.Read<QuestJournalQP>(WireJson.Write(progress));
        var later = Start(stored);
        Travel();
        Assert.Equal("a:Completed1 b:Completed2 c:Completed2 d:Ongoing2", States(later));
        Assert.Equal((QuestLineState.Ongoing, QuestListState.Ongoing), (stored.LineProgress[0].State, stored.LineProgress[0].ListProgress[0].State));
    }

    [Fact]
    public void When_its_time_is_up_the_journal_is_made_anew()
    {
        var story = Start(new());
        bool isAnew = false;
        story.OnTimerEnd += () => isAnew = true;
        Travel();
        // The controller reads this same journal object, so the change has to be in place before
        // the timer ends. Chapter "second" goes, and d with it.
        journal.QuestLines.RemoveAt(1);
        journal.EndDate = "2030-06-02T10:00:00Z";
        StepUntil(() => isAnew, 60);
        Travel();
        // b and c stand at 2: the trip before the renewal still counts, and the one after it is
        // counted once.
        Assert.Equal("a:Completed1 b:Completed2 c:Completed2", States(story));
    }
}
