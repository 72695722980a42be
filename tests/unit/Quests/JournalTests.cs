/*
 * Runs the daily quests of a whole game while the test decides what the server says. Wire stands
 * in the HttpClient: it answers daily requests from the answers of the test and passes all others
 * to the embedded game server. Uploads are put into saved, and road can hold the answers back. A
 * test begins with a Board of quests, tells the game of improved gear with Improve, waits with
 * Settle and compares the records that were sent. The server works beside the game, so results are
 * waited for and not read at once.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Text.Json;
using Autofac;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Account;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Tests.App;
using Kestro.Tests.Backend;
using Xunit;

namespace Kestro.Tests.Quests;

/// <summary>The daily quests of a running game, with a server whose answers the test gives. Each quest wants gear to be improved.</summary>
public sealed class JournalTests : AppTest
{
    /// <summary>
    /// The last part of the address of a request, which is also its key in answers.
    /// </summary>
    const string Load = "GetQuestDataForType", Save = "SetPlayerQuestsProgressWithStreak", Swap = "RefreshQuestDataForTypeV2", Pay = "ClaimQuestRewardNew";

    sealed class Wire(JournalTests test, GameServer server) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            string route = request.RequestUri!.Segments[^1], body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation);
            // Only requests for journal type 0 with a prepared answer are caught here.
            if (!body.Contains("\"journalTypeInt\":0", StringComparison.Ordinal) || !test.answers.TryGetValue(route, out var answer))
                return await new HttpMessageInvoker(server.Embedded!.Handler()).SendAsync(request, cancellation);
            // Noted before the road is awaited, so a test can see that an upload is under way
            // while its answer is still held back.
            if (route == Save) test.saved.Enqueue(WireJson.Read<QuestsProgress>(JsonDocument.Parse(body).RootElement.GetProperty("questsProgress").GetString()!));
            await test.road;
            // The answer is made only now, so a function that throws looks like a broken line. The
            // HTTP status is OK even for refusals, because the game's own status stands in the
            // body.
            return new(HttpStatusCode.OK) { Content = new StringContent(answer()) };
        }
    }

    /// <summary>
    /// Functions and not texts, so that an answer can count its calls, throw, or be exchanged in
    /// the middle of a test.
    /// </summary>
    readonly Dictionary<string, Func<string>> answers = [];
    readonly ConcurrentQueue<QuestsProgress> saved = [];
    readonly TestDialog dialog = new();
    readonly ReminderTests.Desk desk = new();
    /// <summary>
    /// Finished from the start, so answers come without delay unless a test puts an open task here.
    /// </summary>
    Task road = Task.CompletedTask;

    protected override void Replace(ContainerBuilder builder)
    {
        builder.Register(parts => new HttpClient(new Wire(this, parts.Resolve<GameServer>()))).SingleInstance();
        builder.RegisterInstance<IErrorUtility>(dialog);
        builder.RegisterInstance<INotificationScheduler>(desk);
    }

    DailyQuestController Journal => Get<DailyQuestController>();

    static string Answer(object result) => $$"""{"Result":{{WireJson.Write(result)}},"StatusCode":200}""";

    /// <summary>
    /// Wanted below zero writes "many" where a number belongs, which makes a quest that can't be
    /// read. Day is the day in January 2030 on which the quest started. The progress refers to the
    /// objective by the id "one".
    /// </summary>
    static QuestsDataResponse Board(params (string Id, int Wanted, int Day)[] quests) => new()
    {
        questDtoList = [.. quests.Select(quest => new QuestDto
        {
            Id = quest.Id, Title = quest.Id, Rewards = new() { SC = 5 },
            ObjectiveList = [new() { Id = "one", ObjectiveType = ObjectiveType.UpgradeAmountGear, ParamsList = [quest.Wanted < 0 ? "many" : $"{quest.Wanted}"] }],
        })],
        questsProgress = new()
        {
            LastQuestDateTicks = new DateTime(2030, 6, 1, 7, 0, 0).Ticks,
            QuestQPList = [.. quests.Select(quest => new QuestQP { Id = quest.Id, StartDateTicks = new DateTime(2030, 1, quest.Day).Ticks, ObjProgress = [new() { Id = "one" }] })],
        },
    };

    void Begin(QuestsDataResponse board)
    {
        // The answers have to be there before the game begins, because it asks for its quests
        // while starting.
        answers[Load] = () => Answer(board);
        answers[Save] = () => Answer(new QuestsProgress { StreakCount = 1 });
        Begin();
        StepUntil(() => Journal.Quests.Count > 0, 0.02);
        Settle();
        // Forgets the uploads of the start, so that tests count only their own.
        saved.Clear();
    }

    void Settle() => Finish(() => Get<QuestProgressionLoadSave>().Uploaded(QuestJournalType.Daily));

    void Improve() => Get<IEventSystem>().Dispatch(EventType.OnGearUpgrade, new GearUpgradeEventData { Gear = new(new Lure()) });

    /// <summary>
    /// One word for each quest, as in a:Completed:{"UpgradeAmount":1}, in the order of the record.
    /// </summary>
    static string Shown(QuestsProgress progress) => string.Join(' ', progress.QuestQPList.Select(quest => $"{quest.Id}:{quest.State}:{quest.ObjProgress[0].ProgressData}"));

    [Fact]
    public void The_latest_quests_come_first_and_one_that_makes_no_sense_costs_no_other()
    {
        Begin(Board(("old", 3, 1), ("broken", -1, 2), ("new", 3, 3), ("as new", 3, 3)));
        // The latest day comes first, and two quests of the same day keep the order in which the
        // server sent them. The unreadable one is left out.
        Assert.Equal(["new", "as new", "old"], Journal.Quests.Select(quest => quest.ID));
    }

    [Fact]
    public void An_objective_and_its_quest_go_out_together_and_what_comes_meanwhile_follows_in_one_upload()
    {
        Begin(Board(("a", 1, 1), ("b", 4, 1)));
        var arrival = new TaskCompletionSource();
        // From here on no answer arrives, so the first upload stays under way.
        road = arrival.Task;
        Improve();
        StepUntil(() => !saved.IsEmpty, 0.02);
        Improve();
        Improve();
        Step(20);
        // One improvement completes a and counts for b, and both are in the same upload. The two
        // that followed have caused no second one yet.
        Assert.Equal("""a:Completed:{"UpgradeAmount":1} b:Ongoing:{"UpgradeAmount":1}""", Shown(Assert.Single(saved)));
        arrival.SetResult();
        Settle();
        // Both waiting improvements go out together: b jumps from 1 to 3, and there are two
        // uploads, not three.
        Assert.Equal((2, """a:Completed:{"UpgradeAmount":1} b:Ongoing:{"UpgradeAmount":3}"""), (saved.Count, Shown(saved.Last())));
        Assert.Equal(1, Journal.GetStreakCount());
    }

    [Fact]
    public void After_a_swap_the_others_go_on_counting_in_the_new_record()
    {
        Begin(Board(("a", 3, 1), ("b", 3, 1)));
        // The answer is a whole new board, in which b has a record of its own without any count.
        // The running quest has to write into that one, or its progress would be missing in the
        // upload.
        answers[Swap] = () => Answer(Board(("c", 3, 2), ("b", 3, 1)));
        Finish(() => Journal.RefreshQuestById(Journal.Quests[0], withads: false));
        Improve();
        Settle();
        Assert.Equal("""c:Ongoing:{"UpgradeAmount":1} b:Ongoing:{"UpgradeAmount":1}""", Shown(saved.Last()));
        Assert.Equal("""c:Ongoing:{"UpgradeAmount":1} b:Ongoing:{"UpgradeAmount":1}""", Shown(Journal.QuestProgression));
    }

    [Fact]
    public void A_refused_claim_says_so_and_the_reward_stays()
    {
        Begin(Board(("a", 1, 1)));
        Improve();
        answers[Pay] = () => $$"""{"StatusCode":{{(int)ResponseStatusType.Invalid_Operation}},"ExceptionMsg":"no"}""";
        Finish(Journal.Quests[0].ClaimReward);
        // A refused claim leaves the quest completed and its reward uncollected, so the same quest
        // can be claimed again below.
        Assert.Equal((QuestState.Completed, 1), (Journal.Quests[0].CurrentState, Journal.GetUncollectedRewardCount()));
        Assert.Equal([ResponseStatusType.Invalid_Operation], dialog.Shown);
        answers[Pay] = () => Answer(new ProgressionSystemResponseDto());
        Finish(Journal.Quests[0].ClaimReward);
        Assert.Equal((QuestState.Done, 0), (Journal.Quests[0].CurrentState, Journal.GetUncollectedRewardCount()));
    }

    [Fact]
    public void Nobody_is_reminded_of_his_streak_on_the_day_of_a_quest_nor_told_too_early_that_it_ends()
    {
        Begin(Board(("a", 1, 1)));
        var now = Get<ZKServerTime>().ServerTimeNow;
        answers[Save] = () => Answer(new QuestsProgress { StreakCount = 2, StreakChangedDateTicks = now.Ticks });
        Improve();
        Settle();
        // Losing the focus is what makes the game schedule its reminders.
        Game.SetFocus(false);
        // Single demands exactly one reminder of each type. Rounding to hours swallows the little
        // time that passes during the test.
        int[] hours = [.. new[] { "Reduced1", "Reduced2", "Reset" }
            .Select(type => (int)Math.Round((desk.Scheduled.Single(reminder => reminder.Key.StartsWith($"QuestStreak{type}")).Value.Due - Game.Platform.LocalTime).TotalHours))];
        Assert.Equal([28, 47, 71], hours);
        // A key that is left in the text would mean that a translation is missing.
        Assert.All(desk.Scheduled.Values, reminder => Assert.DoesNotContain("NOTIFICATIONS_", reminder.Title + reminder.Text));
    }

    [Fact]
    public void Progress_and_new_quests_wait_without_a_question_until_the_line_is_back()
    {
        Begin(Board(("a", 4, 1)));
        var board = answers[Load];
        answers[Load] = answers[Save] = () => throw new HttpRequestException("The line is dead.");
        Improve();
        // A day later new quests are due, so both the loading and the saving run into the dead
        // line.
        Game.Clock.Now += TimeSpan.FromDays(1);
        for (int i = 0; i < 300; i++)
        {
            Step(seconds: 1);
            Thread.Sleep(1); // the server works beside the game
        }
        Assert.Empty(dialog.Shown);
        answers[Load] = board;
        answers[Save] = () => Answer(new QuestsProgress());
        // The improvement from before the break must arrive with its count of 1, although the
        // board has been loaded again.
        StepUntil(() => !saved.IsEmpty && Shown(saved.Last()).Contains(":1}"), 0.5);
    }

    [Fact]
    public void New_quests_that_cannot_be_had_come_later()
    {
        Begin(Board(("a", 1, 1)));
        int asked = 0;
        answers[Load] = () => ++asked == 1 ? """{"StatusCode":500,"ExceptionMsg":"busy"}""" : Answer(Board(("b", 1, 1)));
        // Moves the clock to the very moment at which new quests are due. The time is taken as
        // UTC.
        Game.Clock.Now = new DateTimeOffset(Journal.NextSpawn, TimeSpan.Zero);
        StepUntil(() => Journal.Quests[0].ID == "b", 0.5);
        // One refusal and one success: the game has asked again, but not more often than needed.
        Assert.Equal(2, asked);
    }
}
