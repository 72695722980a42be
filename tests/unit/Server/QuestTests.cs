/*
 * Plays daily and weekly quests against a running server and checks the states, streaks and coins
 * that it answers with. Each test joins with OneFishEach, changes the world with CatchOne or Pass,
 * and then asks through Board, Tell or Claim, which all end in Open. The order matters: the server
 * takes a quest as completed when a fish was caught before Tell, and Claim pays after that.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Daily and weekly quests as the server keeps them. Here each one wants a single fish.</summary>
public sealed class QuestTests : TripStory
{
    /// <summary>
    /// The coins of each quest before the streak's share. The tests' 110 is this plus a tenth for a
    /// streak of one day, so those numbers have to change with it.
    /// </summary>
    const int Pay = 100;

    /// <summary>
    /// The tests of this class share this one object, so a test that wants other content must load
    /// its own rather than change it.
    /// </summary>
    static readonly GameContent OneFishEach = MakeContent();

    static GameContent MakeContent()
    {
        // The project's real content is loaded and only objectives and rewards are overwritten, so
        // the choice of quests stays real while one fish finishes any of them.
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        foreach (var objective in content.Catalogue.All<QuestObjectiveContent>()) (objective.ObjectiveType, objective.ParamsList) = (ObjectiveType.CatchFish, ["1"]);
        foreach (var quest in content.Catalogue.All<QuestContent>()) quest.Rewards = new() { SC = Pay, XP = 1 };
        return content;
    }

    Task<T> Quests<T>(string route, QuestJournalType journal, object? more = null) => Open<T>(route, journal, more);

    async Task<T> Open<T>(string route, QuestJournalType journalType, object? more)
    {
        // The type of the extra value picks the shape of the request. The case for Refresh must
        // stand before the plain string, which would otherwise take the id and send it under the
        // wrong name. Null, or any other type, sends the journal alone.
        object arguments = more switch
        {
            QuestsProgress progress => new { journalTypeInt = (int)journalType, questsProgress = WireJson.Write(progress) },
            string id when route.StartsWith("Refresh", StringComparison.Ordinal) => new { journalTypeInt = (int)journalType, questIdToRefresh = id, withAds = false },
            string id => new { journalTypeInt = (int)journalType, questId = id },
            _ => new { journalTypeInt = (int)journalType },
        };
        var answer = await Player.Ask<BackendResponse<T>>("PlayerMicroService", route, arguments);
        // A refusal comes back as an ordinary answer; thrown with its status code, it can be told
        // apart by the tests that expect one.
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    async Task<QuestsProgress> Board(QuestJournalType journal = QuestJournalType.Daily) => (await Quests<QuestsDataResponse>("GetQuestDataForType", journal)).questsProgress;

    /// <summary>What a game tells that has counted one fish for the quest at this place.</summary>
    async Task<QuestsProgress> Tell(int place = 0, QuestState state = QuestState.Completed, QuestJournalType journal = QuestJournalType.Daily)
    {
        // Starts from the board as the server has it now and changes one place, so the other
        // quests go back just as they came. The state is merely what the game claims: the answer
        // shows what the server made of it.
        var progress = await Board(journal);
        (progress.QuestQPList[place].State, progress.QuestQPList[place].ObjProgress[0].ProgressData) = (state, """{"ProgressionCatchamount":1}""");
        return await Quests<QuestsProgress>("SetPlayerQuestsProgressWithStreak", journal, progress);
    }

    Task<ProgressionSystemResponseDto> Claim(string id) => Quests<ProgressionSystemResponseDto>("ClaimQuestRewardNew", QuestJournalType.Daily, id);

    async Task CatchOne() => await Catch(await Travel());

    /// <summary>
    /// Parts of a day work too, as the 3.2 days below.
    /// </summary>
    void Pass(double days) => Server.Running.Clock.Advance(TimeSpan.FromDays(days));

    [Fact]
    public async Task A_quest_is_done_with_a_fish_that_the_server_has_seen_and_pays_once()
    {
        await Join(OneFishEach);
        Assert.Equal(3, (await Board()).QuestQPList.Count);
        // No fish has been caught yet, so the claim of Completed is not believed.
        Assert.Equal(QuestState.Ongoing, (await Tell()).QuestQPList[0].State);
        await CatchOne();
        var told = await Tell();
        Assert.Equal((QuestState.Completed, 1, 0), (told.QuestQPList[0].State, told.StreakCount, told.StreakCountPrev));
        long coins = await Balance(KestroCurrency.Soft);
        Assert.Equal(1, (await Claim(told.QuestQPList[0].Id)).AmountXpEarned);
        Assert.Equal(coins + 110, await Balance(KestroCurrency.Soft)); // a day in a row is worth a tenth
        await Refused(ResponseStatusType.Invalid_Operation, () => Claim(told.QuestQPList[0].Id));
        // The second quest was never reported as completed, so the one fish alone doesn't make it
        // payable.
        await Refused(ResponseStatusType.Invalid_Operation, () => Claim(told.QuestQPList[1].Id));
        // A game that reports an older state can't reopen a quest that has been paid.
        Assert.Equal(QuestState.Done, (await Tell(state: QuestState.Ongoing)).QuestQPList[0].State);
        Server.Restart();
        Assert.Equal(QuestState.Done, (await Board()).QuestQPList[0].State);
    }

    [Fact]
    public async Task Another_quest_costs_more_each_time_and_the_others_go_on()
    {
        await Join(OneFishEach, developer: true);
        await Player.Hosted<IHostedInventory>().Update(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 10_000 }] });
        // Gives the third quest some progress, which has to survive each exchange of its neighbour
        // below.
        await Tell(place: 2, QuestState.Ongoing);
        var seen = new HashSet<string>();
        foreach (int price in (int[])[50, 150, 400])
        {
            var before = await Board();
            long coins = await Balance(KestroCurrency.Soft);
            var after = (await Quests<QuestsDataResponse>("RefreshQuestDataForTypeV2", QuestJournalType.Daily, before.QuestQPList[1].Id)).questsProgress;
            Assert.Equal(coins - price, await Balance(KestroCurrency.Soft));
            Assert.Equal((before.QuestQPList[0].Id, before.QuestQPList[2].Id), (after.QuestQPList[0].Id, after.QuestQPList[2].Id));
            Assert.NotEqual("", after.QuestQPList[2].ObjProgress[0].ProgressData);
            // Add is false for an id that came before, so the three exchanges must bring three
            // different quests.
            Assert.True(seen.Add(after.QuestQPList[1].Id));
        }
        string last = (await Board()).QuestQPList[1].Id;
        // The three exchanges cost 600 of at least 10,000 coins, so it isn't an empty purse that
        // stops the fourth.
        await Refused(ResponseStatusType.Invalid_Operation, () => Quests<QuestsDataResponse>("RefreshQuestDataForTypeV2", QuestJournalType.Daily, last));
    }

    /// <summary>One letter a day: x finishes a quest, - looks only, a blank stays away.</summary>
    [Theory]
    [InlineData("x", 1)]
    [InlineData("xxxxxxxxx", 7)]
    [InlineData("xxx-x", 4)]
    [InlineData("xxx--x", 3)]
    [InlineData("xxx---", 2)]
    [InlineData("xxx--- -", 0)]
    [InlineData("xxx  -", 2)]
    [InlineData("xxx    -x", 1)]
    public async Task A_streak_forgives_one_day_and_then_fades(string days, int streak)
    {
        await Join(OneFishEach);
        int shown = 0;
        // One missed day is free, each further one takes one off, down to 0, and the streak stops
        // growing at 7. With "xxx--x" the streak is 3 after three days; by the sixth day two were
        // missed, which leaves 2, and finishing a quest makes it 3 again.
        foreach (char day in days)
        {
            if (day != ' ') await Board();
            if (day == 'x')
            {
                await CatchOne();
                await Tell();
                await Tell(place: 1); // the second one of a day makes it no longer
            }
            // A blank day keeps the former value, so a row has to end with x or - for its last day
            // to be checked.
            if (day != ' ') shown = (await Board()).StreakCount;
            Pass(1);
        }
        Assert.Equal(streak, shown);
    }

    [Fact]
    public async Task What_was_finished_and_not_claimed_waits_for_the_player()
    {
        await Join(OneFishEach);
        await Board();
        await Board(QuestJournalType.Weekly);
        await CatchOne();
        await Tell();
        await Tell(journal: QuestJournalType.Weekly);
        Pass(3.2);
        var later = await Board();
        // The daily quest's 100 and a tenth for its streak of one day, kept although its board is
        // gone.
        Assert.Equal(110, later.LastUnclaimedRewards!.SC);
        // While the old reward waits, the new quests can't be played.
        Assert.All(later.QuestQPList, quest => Assert.Equal(QuestState.Unavailable, quest.State));
        Assert.InRange(new DateTime(later.LastQuestDateTicks), Server.Running.Clock.Now.AddDays(-1), Server.Running.Clock.Now);
        Assert.Equal(QuestState.Completed, (await Board(QuestJournalType.Weekly)).QuestQPList[0].State); // its week still runs
        long coins = await Balance(KestroCurrency.Soft);
        // The second call is answered without an error but pays nothing, unlike a second Claim,
        // which is refused.
        for (int i = 0; i < 2; i++) await Quests<ProgressionSystemResponseDto>("ClaimQuestsLastUnclaimedRewardNew", QuestJournalType.Daily);
        Assert.Equal(coins + 110, await Balance(KestroCurrency.Soft));
    }

    [Fact]
    public async Task Moving_around_the_world_brings_no_further_quests()
    {
        await Join(OneFishEach);
        var seen = new HashSet<string>();
        for (int move = 0; move < 8; move++)
        {
            // Jumps between two far ends, so that the player's local date may change with each
            // move while the server's clock isn't advanced.
            await Player.Ask<int>("PlayerMicroService", "SetTimeZoneOffest", new { clientTimeOffset = move % 2 == 0 ? 14_000 : -14_000 });
            var board = await Board();
            // The start belongs to the key, so the same quest handed out for another day counts as
            // a new one.
            seen.UnionWith(board.QuestQPList.Select(quest => quest.Id + quest.StartDateTicks));
            Assert.True(board.LastQuestDateTicks <= Server.Running.Clock.Now.Ticks);
        }
        // A board has three quests, so 6 allows for one change of board in eight moves and no
        // more.
        Assert.InRange(seen.Count, 3, 6);
    }
}
