using Autofac;
using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Xunit;

namespace Kestro.Tests.App;

/// <summary>What the game counts when the bus tells something.</summary>
public sealed class CountingTests : AppTest
{
    readonly Sink sink = new();

    sealed class Sink : IEventSink
    {
        public List<string> Lines { get; } = [];
        public bool Fails { get; set; }

        public void Take(string channel, AnalyticsEventData news)
        {
            if (Fails) throw new IOException("The disk is full.");
            string line = EventFile.LineOf(channel, news, default);
            Lines.Add($"{news.Name} {line[(line.IndexOf("\"values\":", StringComparison.Ordinal) + 9)..^1]}");
        }

        public void Forget() => Lines.Clear();
    }

    protected override void Replace(ContainerBuilder builder) => builder.RegisterInstance(sink).As<IEventSink>();

    static readonly string Long = new('a', 300);

    /// <summary>The news, its entries, and the lines that come of it.</summary>
    static readonly (EventType News, object?[] Entries, string[] Lines)[] Cases =
    [
        (EventType.OnJournalSectionVisit, ["Quest"], ["""journalSectionVisited {"journal_section_visited":"Quest"}"""]),
        (EventType.OnJournalSectionVisit, [Long], [$$"""journalSectionVisited {"journal_section_visited":"{{Long[..250]}}"}"""]),
        (EventType.BattlePass_Update, [3, "season-1"], ["""battlePassUpdate {"bp_rank":3,"bp_season_id":"season-1","level_player":1}"""]),
        (EventType.Store_Abandoned_Purchase, [null], ["""abandonedPurchase {"level_player":1}"""]),
        (EventType.OnQuestRefreshClicked, ["null", "null", "null", "Q1", 2, 50, 0, "DailyQuest", 4],
            ["""questRefreshclicked {"quest_journal_id":"null","quest_line_id":"null","quest_list_id":"null","quest_id":"Q1","refresh_attempt":2,"quest_type":"DailyQuest","quest_streak_number":4,"level_player":1}"""]),
        (EventType.OnQuestRefreshAbandoned, ["null", "null", "null", "Q1", 2, true, "DailyQuest", 4],
            ["""questRefreshAbandoned {"quest_journal_id":"null","quest_line_id":"null","quest_list_id":"null","quest_id":"Q1","refresh_attempt":2,"insufficient_fund":true,"quest_type":"DailyQuest","quest_streak_number":4}"""]),
        (EventType.RecordPlayerSteps, ["LoadingSteps", "BOOT_NEWS", "", 2], ["""playerSteps {"step_name":"LoadingSteps","step_id":"BOOT_NEWS","time_in_seconds":2}"""]),
        (EventType.RecordError, [Long[..99], Long[..100]], [$$"""errorDetails {"error_name":"{{Long[..99]}}","error_stack_trace":"{{Long[..98]}}"}"""]),
        (EventType.Gameplay_StartGame, ["trip", 0L], ["""fishingStart {"destination_id":"0","spot_shoal_info":"000|"*,"trip_uuid":"trip","ff_event_id":0,"level_player":1}"""]),
    ];

    [Fact]
    public void Each_news_makes_its_lines_and_a_match_ends_once()
    {
        Game.Store.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, 1);
        Begin();
        var events = Services.Resolve<IEventSystem>();
        foreach (var (news, entries, lines) in Cases)
        {
            sink.Lines.Clear();
            events.Dispatch(news, entries);
            Assert.Equal(lines.Length, sink.Lines.Count);
            foreach (var (wanted, found) in lines.Zip(sink.Lines)) Assert.True(System.IO.Enumeration.FileSystemName.MatchesSimpleExpression(wanted, found), $"{wanted}\n{found}");
        }

        // A lost lure is told at once, and again with the report.
        sink.Lines.Clear();
        events.Dispatch(EventType.Gameplay_OnLureLoseAllEndurance, null, 0, 0, "trip");
        events.Dispatch(EventType.Gameplay_FishingEnd, new MatchResult());
        Assert.Equal(["fishingEndMain", "fishingEndExtraInfo"], sink.Lines.Select(line => line.Split(' ')[0]));
    }

    [Fact]
    public void Nothing_passes_without_consent_or_the_feature_and_a_broken_sink_troubles_nobody()
    {
        Begin();
        var events = Services.Resolve<IEventSystem>();
        void Visit() => events.Dispatch(EventType.OnJournalSectionVisit, "Quest");
        Assert.Empty(sink.Lines);

        var gate = Services.Resolve<EventGate>();
        gate.HasConsent = true;
        Visit();
        Assert.Equal(["clientDevice", "gameStarted", "journalSectionVisited"], sink.Lines.Select(line => line.Split(' ')[0]));
        Services.Resolve<ToggleableSystem>().SetFeature(FeatureType.Analytics, enabled: false);
        Visit();
        Assert.Equal(3, sink.Lines.Count);
        gate.HasConsent = false;
        Assert.Empty(sink.Lines);

        Services.Resolve<ToggleableSystem>().SetFeature(FeatureType.Analytics, enabled: true);
        (gate.HasConsent, sink.Fails) = (true, true);
        Visit();
        Assert.Contains(Logged, line => line.Contains("isn't counted"));
    }

    [Theory]
    [InlineData("3", 2, "302")]
    [InlineData("12", 0, "1200")]
    [InlineData("harbour", 1, "000")]
    public void A_spot_has_one_number(string destination, int spot, string number) => Assert.Equal(number, Moment.SpotOf(destination, spot));

    [Theory]
    [InlineData(3, 0, "Left")]
    [InlineData(3, 1, "Center")]
    [InlineData(3, 2, "Right")]
    [InlineData(2, 1, "Right")]
    [InlineData(2, 2, "Right")]
    [InlineData(1, 0, "Center")]
    public void A_shoal_lies_left_or_right(int count, int chosen, string side) => Assert.Equal(side, Moment.ShoalOf(count, chosen));

    [Theory]
    [InlineData("/home/anna/games/Boot.cs:line 3", "Boot.cs:line 3")]
    [InlineData("""C:\Users\Anna\device.json can't be read""", "device.json can't be read")]
    [InlineData("either/or, 3 / 4", "either/or, 3 / 4")]
    public void An_error_says_nothing_of_folders(string text, string told) => Assert.Equal(told, ErrorRecorder.WithoutFolders(text));
}
