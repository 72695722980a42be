/*
 * Checks which analytics lines come of the news on the event bus, and under which conditions they
 * may pass. A Sink takes the place of the real one in the container and keeps each line as text,
 * which the tests compare with what they expect. A large table pairs news with their lines; other
 * tests deal with consent, the feature switch, a failing sink, the privacy question and changes of
 * the player's data. Since starting the game writes lines too, tests clear the sink before they
 * look at lines of their own.
 */
using System.Globalization;
using Autofac;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Ui;
using Xunit;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Tests.App;

/// <summary>What the game counts when the bus tells something.</summary>
public sealed class CountingTests : AppTest
{
    /// <summary>
    /// Must be set by an initializer: those of a derived class run before the base constructor,
    /// which already starts the game with Replace. A constructor body here would come too late.
    /// </summary>
    readonly Sink sink = new();

    /// <summary>
    /// Keeps what it is given in memory, and can be told to fail or to pose as one that sends its
    /// lines elsewhere.
    /// </summary>
    sealed class Sink : IEventSink
    {
        public List<string> Lines { get; } = [];
        /// <summary>
        /// Makes Take throw like a full disk, before anything is kept.
        /// </summary>
        public bool Fails { get; set; }

        /// <summary>
        /// False stands for a sink whose data leaves the computer; the privacy question looks at it
        /// to set its switch beforehand.
        /// </summary>
        public bool StaysHere { get; set; } = true;

        public void Take(AnalyticsEventData news)
        {
            if (Fails) throw new IOException("The disk is full.");
            string line = EventFile.LineOf(news, default);
            // Keeps the name and the JSON of the values only: the 9 skips the length of "values":
            // with its quotes and colon, and ^1 drops the closing brace of the whole line. So
            // {"values":{"a":1}} gives {"a":1} after the name. The values must therefore be the
            // last entry of the line.
            Lines.Add($"{news.Name} {line[(line.IndexOf("\"values\":", StringComparison.Ordinal) + 9)..^1]}");
        }

        /// <summary>
        /// Apart from the tests themselves, only this empties the list, so an empty list after
        /// consent is withdrawn shows that it was called.
        /// </summary>
        public void Forget() => Lines.Clear();
    }

    protected override void Replace(ContainerBuilder builder) => builder.RegisterInstance(sink).As<IEventSink>();

    /// <summary>
    /// Longer than the texts that are let through. The table expects a section name cut to 250
    /// letters, an error name of 99 kept whole, and a stack trace of 100 cut to 98.
    /// </summary>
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
        (EventType.OnQuestRefreshSuccess, ["null", "null", "null", "Q1", 2, 50, 0, "DailyQuest", 4, false],
        [
            """questRefreshSuccessful {"quest_journal_id":"null","quest_line_id":"null","quest_list_id":"null","quest_id":"Q1","refresh_attempt":2,"quest_type":"DailyQuest","quest_streak_number":4,"level_player":1,"soft_spent":50,"hard_spent":0,"rewarded_ads":false}""",
            """transaction {"transactionName":"QuestRefresh","soft_spent":50,"soft_earned":0,"hard_spent":0,"hard_earned":0,"tickets_spent":0,"tickets_earned":0,"rewarded_ads":false,"item_source":"QuestRefresh","item_source_details":"Q1","ff_event_id":"","level_player":1}""",
            """virtualCurrencyPayment {"purchase_id":"Q1","purchase_type":"QuestRefresh","purchase_amount":1,"Soft":50}""",
        ]),
        (EventType.OnQuestRefreshSuccess, ["null", "null", "null", "Q1", 2, 50, 0, "DailyQuest", 4, true], ["""questRefreshSuccessful *"soft_spent":0,"hard_spent":0,"rewarded_ads":true}"""]),
        (EventType.OnFinishTransaction, [.. new TransactionEventData("Gift", "Q1") { SoftSpent = 100, TicketsEarned = 5, WithRewardedAd = true }.ToObjectArray()],
            ["""transaction *"rewarded_ads":true*""", """currencyAccrual {"currency_name":"BookingTickets","currency_amount":5,"source":"rewardedAds","is_bought":false}"""]),
        (EventType.OnPlayerLevelUp, [2, 1, 100, 0],
        [
            """playerLevelUp {"gameplay_time":*,"tickets_earned":1,"soft_earned":100,"hard_earned":0,"level_player":2}""", """levelUp {"level":2,"Soft":*,"Hard":*,"BookingTickets":*}""",
            "transaction *LevelUp*", "currencyAccrual *Soft*100*", "currencyAccrual *BookingTickets*1*",
        ]),
        (EventType.OnDailyLoginRewardClaimed,
            [0, new List<DailyLonginRewards> { new(DailyLoginRewardType.Soft, 100), new(DailyLoginRewardType.Soft, 50), new(DailyLoginRewardType.Lure, 2) }, "ID_Lure_BlueDart"],
        [
            """dailyLogin {"day_reward_Claimed":0,"day_reward_Type":"Soft","day_reward_qty":100,"level_player":1}""", "dailyLogin *", "dailyLogin *Lure*",
            """transaction *"soft_earned":50*""", "currencyAccrual *", """inventoryUpdate *"item_type":"Lure"*"item_qty":2*"item_source":"DailyLogin"*""",
        ]),
        (EventType.OnLootBoxOpen,
            [.. new LootBoxOpenEventData("ID_Gearbox_27", new() { SC = 20, RewardList = ["ID_Rod_DragonKoi", "ID_Soft_10", "ID_Rod_DragonKoi", "ID_Consumable_CorkGuard"] })
                .ToObjectArray()],
        [
            """lootboxOpened *"items_earned":"ID_Rod_DragonKoi|ID_Soft_10|ID_Rod_DragonKoi|ID_Consumable_CorkGuard"*""", "transaction *Lootbox*", "currencyAccrual *",
            """inventoryUpdate {"item_id":"ID_Rod_DragonKoi","item_type":"Rod","item_rarity":"Legendary","item_level":1,"inventory_action":"Earned","item_qty":2,"item_tag":"Non-Tagged","item_amount":2,"is_favorited":false,"item_source":"Lootbox","item_source_details":"ID_Gearbox_27","level_player":1}""",
            """inventoryUpdate {"item_id":"ID_Consumable_CorkGuard","item_type":"Consumable",*""",
        ]),
        (EventType.OnTagApply, [Koi(), Koi(isLocked: true)],
            ["""inventoryUpdate *"Tagged","item_qty":-1,"item_tag":"Non-Tagged"*""", """inventoryUpdate *"Tagged","item_qty":1,"item_tag":"Blocked"*"""]),
        (EventType.OnGearUpgrade, [10, Koi(), 300, 2, new List<BaseItemViewData> { Koi(), Koi() }],
        [
            """transaction {"transactionName":"ItemEnhance","soft_spent":300*""", "virtualCurrencyPayment *", "inventoryUpdate *Consumed*", "inventoryUpdate *Consumed*",
            """inventoryUpdate *"item_level":3,"inventory_action":"Level-Up","item_qty":2*""",
            """itemUpgrade {"merge_point":10,"item_id":"ID_Rod_DragonKoi","item_type":"Rod","soft_spent":300,"levels_added":2,"items_used":"ID_Rod_DragonKoi|ID_Rod_DragonKoi","level_player":1}""",
        ]),
        (EventType.Inbox_Event, ["inbox_claim_all"], ["""gameInbox {"inbox_claim_all":1,"level_player":1}"""]),
        (EventType.Inbox_Event, ["inbox_shaken"], []),
        (EventType.Inbox_Reward_Claim, ["1", new RewardDto { SC = 10 }, InboxMessageType.General], ["transaction *Inbox*General*", "currencyAccrual *"]),
        (EventType.LiveEvent_Event, [7L, 2, 1, 0], ["""eventRelated {"ff_event_id":7,"level_player":1,"event_opened":1}"""]),
        (EventType.LiveEvent_Event, [7L, 2, 0, 30L, 5L, 40L],
            ["""eventRelated {"ff_event_id":7,"milestone_completed":2,"level_player":1,"ff_score":30,"seasonal_id":5,"seasonal_score":40,"destination_id":"0","spot_id":"000"}"""]),
        (EventType.IAP_Transaction_Second, ["order", 4.99, "basket", "EUR"], ["""realCurrencyPayment *"price":"4.99"*"""]),
        (EventType.RateUs_Close, ["No"], ["""popupDetails {"popup_type":"RateUs","popup_conversion":"No"}"""]),
        (EventType.FtueRecordPlayerSteps, ["LureBuyTutorial", "17", "Picky", "1", 5, false],
            ["""tutorialStep {"step":17}""", """contextualTutorial {"section_name":"LureBuyTutorial","section_id":"17","step_id":"1","step_name":"Picky","time_in_seconds":5}"""]),
        (EventType.FtueRecordPlayerSteps, ["LureBuyTutorial", "17", "Lure", "2", 1, false], ["contextualTutorial *"]),
        (EventType.TutorialSectionFinished, ["FinishFTUE"], ["""af_tutorial_completion {"af_param_2":"FinishFTUE","af_success":"True"}""", """fb_mobile_tutorial_completion {"fb_content_id":"FinishFTUE","fb_success":1}"""]),
        (EventType.IAP_PopUpShownHomeScreen, ["A basket", "listings.ID_bundle_picnic", 55, "Bundle", "HomeScreen"],
            ["""offerPopupShownScreen {"transactionName":"A basket","product_id":"listings.ID_bundle_picnic","price":55,"pack_type":"Bundle","current_screen":"HomeScreen","level_player":1}"""]),
        (EventType.Gameplay_StartGame, ["trip", 0L], ["""fishingStart {"destination_id":"0","spot_shoal_info":"000|Center"*,"trip_uuid":"trip","ff_event_id":0,"level_player":1}"""]),
    ];

    /// <summary>
    /// A legendary rod at level 1, new at each call, for the cases about tagging and upgrading. A
    /// locked one is expected to be told as "Blocked", an open one as "Non-Tagged".
    /// </summary>
    static GearViewData Koi(bool isLocked = false) => new(new Rod { Id = "ID_Rod_DragonKoi", Level = 1, Rarity = Rarity.Legendary }) { IsLocked = isLocked };

    /// <summary>
    /// Runs through the whole table in one game, as starting the game for each case would take
    /// long. The cases share the player and the trip, so their order can matter. After the table
    /// come matches that end: one that is told of twice, and two that have no id.
    /// </summary>
    [Fact]
    public void Each_news_makes_its_lines_and_a_match_ends_once()
    {
        // Consent is stored before the game begins, so that lines pass from the start.
        Game.Store.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, 1);
        Begin();
        Assert.Equal("", Get<LiveOpsStatsUtility>().StatsDict[StatsKeys.ABTestGroup]); // in no test, and the server knows it
        var events = Get<IEventSystem>();
        // A decimal comma would turn the price 4.99 into "4,99" and break the JSON numbers, if a
        // line were written in the language of the player.
        CultureInfo.CurrentCulture = new("") { NumberFormat = { NumberDecimalSeparator = "," } }; // whoever reads the lines knows no language
        foreach (var (news, entries, lines) in Cases)
        {
            // Each case looks only at its own lines.
            sink.Lines.Clear();
            events.Dispatch(news, entries);
            // The count is compared first because Zip stops at the shorter list and would pass
            // over missing or surplus lines.
            Assert.Equal(lines.Length, sink.Lines.Count);
            // A star in the wanted line stands for any run of characters, even none, and upper and
            // lower case count as equal. So "transaction *LevelUp*" asks for the kind of line and
            // one word in it, while a line without a star must match from end to end. The order of
            // the lines counts, too. On failure both are shown, one below the other.
            foreach (var (wanted, found) in lines.Zip(sink.Lines)) Assert.True(System.IO.Enumeration.FileSystemName.MatchesSimpleExpression(wanted, found), $"{wanted}\n{found}");
        }

        // A lost lure is told at once, and again with the report.
        sink.Lines.Clear();
        // Both events tell of the same lost match, but just one pair of lines may come of them.
        events.Dispatch(EventType.Gameplay_OnLureLoseAllEndurance, null, 0, 0, "trip");
        events.Dispatch(EventType.Gameplay_FishingEnd, new MatchResult());
        Assert.Equal(["fishingEndMain", "fishingEndExtraInfo"], sink.Lines.Select(line => line.Split(' ')[0]));

        // The captain casts for a beginner, so those matches have no beginning and no id. Their trip has one.
        sink.Lines.Clear();
        // Two matches with two lines each make 4. Both have the id "FTUE", so the rule that a
        // match ends once must not take the second for a repetition of the first.
        for (int i = 0; i < 2; i++) events.Dispatch(EventType.Gameplay_FishingEnd, new MatchResult { TripId = "trip", Match = FishingData.Past(EndGameStatus.Win, null, new()) });
        Assert.Equal(4, sink.Lines.Count(line => line.Contains("\"fishing_uuid\":\"FTUE\"") && line.Contains("\"trip_uuid\":\"trip\"")));
    }

    /// <summary>
    /// Goes through the gate's states in turn: no consent, consent, feature off, consent withdrawn,
    /// and at last a sink that throws. Each step builds on the lines left by the one before.
    /// </summary>
    [Fact]
    public void Nothing_passes_without_consent_or_the_feature_and_a_broken_sink_troubles_nobody()
    {
        Begin();
        var events = Get<IEventSystem>();
        void Visit() => events.Dispatch(EventType.OnJournalSectionVisit, "Quest");
        // The game has begun, yet nothing has reached the sink without consent.
        Assert.Empty(sink.Lines);

        var gate = Get<EventGate>();
        gate.HasConsent = true;
        Visit();
        // The first two lines belong to the start of the game and come only now, ahead of the
        // visit, once consent is given.
        Assert.Equal(["clientDevice", "gameStarted", "journalSectionVisited"], sink.Lines.Select(line => line.Split(' ')[0]));
        Get<ToggleableSystem>().SetFeature(FeatureType.Analytics, enabled: false);
        Visit();
        // Still the three lines from before: the visit is dropped while the feature is off, though
        // consent stands.
        Assert.Equal(3, sink.Lines.Count);
        gate.HasConsent = false;
        // Withdrawing consent also removes what has been kept so far.
        Assert.Empty(sink.Lines);

        // Assigned from left to right, so consent is back before the sink begins to fail.
        Get<ToggleableSystem>().SetFeature(FeatureType.Analytics, enabled: true);
        (gate.HasConsent, sink.Fails) = (true, true);
        // The exception from the sink must not come out of the dispatch; it ends up as a line in
        // the log.
        Visit();
        Assert.Contains(Logged, line => line.Contains("isn't counted"));
    }

    /// <summary>The game logs in and registers before it asks: what it says then waits for the answer.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_said_before_the_question_waits_for_the_answer(bool agrees)
    {
        // Begin isn't called here, since the test plays the steps of the start itself, in the
        // order in which they matter: first the news, then the answer, then the services that pass
        // it on.
        var milestones = Get<PlayerMilestones>();
        milestones.LoggedIn();
        milestones.Registered("Guest");
        // Neither yes nor no has been said, so nothing may have passed yet.
        Assert.Empty(sink.Lines);
        Game.Store.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, agrees ? 1 : 0);
        Get<SessionData>().UpdatePlayerData(new(1, default, new()));
        Get<KestroAttribution>().Initialize(new(true, agrees, false));
        Finish(Get<SocialEventsManager>().Initialize);
        // After a yes, the held news come out in this order with the consent among them, and a
        // registration is told under two names. After a no they are gone for good.
        Assert.Equal(agrees ? ["af_login", "af_complete_registration", "consent", "fb_mobile_complete_registration"] : [], sink.Lines.Select(line => line.Split(' ')[0]));
    }

    /// <summary>Whoever collects elsewhere needs a yes of the player's own.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_answer_stands_there_beforehand_only_if_nothing_leaves_the_computer(bool staysHere)
    {
        // Has to be set before the question is asked, as the view takes its first state from it.
        sink.StaysHere = staysHere;
        // Run and not Finish, because the question stays open until somebody answers and the test
        // only looks at it.
        Game.App.Run(Get<GDPRComplianceViewController>().AskGDPRCompliance);
        StepUntil(() => Game.Stage.Find("GDPRComplianceView/accept") is { IsEnabled: true }, seconds: 0.02);
        Assert.Equal(staysHere, ((Toggle)Game.Stage.Find("GDPRComplianceView/statistics")!).IsOn);
    }

    /// <summary>By keys, as by a finger.</summary>
    [Fact]
    public void What_is_agreed_to_can_be_read_before()
    {
        const string page = "https://kestro.example/privacy?of=2026";
        // The parameter replaces the settings for this one controller, so the address of the page
        // needn't be known when the game is started.
        var question = Services.Resolve<GDPRComplianceViewController>(TypedParameter.From(new AppSettings { PrivacyPage = page, TermsPage = "" }));
        Game.App.Run(question.AskGDPRCompliance);
        StepUntil(() => Game.Stage.Find("GDPRComplianceView/accept") is { IsEnabled: true }, seconds: 0.02);
        // One step of the choice must already reach the link to the privacy page, and pressing it
        // has to open the page while the question is still open.
        Game.Stage.ChooseNext();
        Game.Stage.PressChosen();
        // The whole address is compared, with its query, and it must have been opened just once.
        Assert.Equal([page], Game.Platform.Opened.Select(address => address.AbsoluteUri));
    }

    [Fact]
    public void What_an_advertisement_earns_is_counted()
    {
        Game.Store.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, 1);
        Begin();
        sink.Lines.Clear();
        // The names change on the way: adNetwork becomes mediation_network, instanceId becomes
        // ad_unit, and adUnit becomes ad_type. The currency isn't in the JSON and is expected as
        // USD.
        Get<KestroAttribution>().LogMediatedAdRevenue(AdsImpressionData.FromJson("""{"adUnit":"rewarded_video","adNetwork":"worms","revenue":0.02,"instanceId":"7"}"""));
        Assert.Equal(["""ad_revenue {"mediation_network":"worms","currency":"USD","revenue":0.02,"country":"","ad_unit":"7","ad_type":"rewarded_video","placement":""}"""], sink.Lines);
    }

    /// <summary>Only what has changed is told again.</summary>
    [Fact]
    public void A_player_is_described_once()
    {
        Game.Store.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, 1);
        Begin();
        var (events, session) = (Get<IEventSystem>(), Get<SessionData>());
        // The start itself describes the player once; the test goes on from that description.
        Assert.Single(sink.Lines, line => line.StartsWith("userProperties", StringComparison.Ordinal));
        sink.Lines.Clear();
        // Sends the same player data again, so any line that follows must come from a difference
        // in its values.
        void Change() => events.Dispatch(EventType.Player_UpdateData, new PlayerUpdateDataEventData(session.PlayerData));
        Change();
        Assert.Empty(sink.Lines);
        session.PlayerData.Inventory.ChangeVirtualCurrency(KestroCurrency.Soft, 7);
        Change();
        // The properties hold only the entry that has changed, whereas the balance names all three
        // currencies again.
        Assert.Equal(["""userProperties {"soft_balance":7}""", """balance {"Soft":7,"Hard":20,"BookingTickets":5}"""], sink.Lines);
    }

    /// <summary>
    /// The spot takes the last two digits behind the destination: "3" and 2 give "302", "12" and 0
    /// give "1200". A destination that isn't a number gives "000", whatever the spot.
    /// </summary>
    [Theory]
    [InlineData("3", 2, "302")]
    [InlineData("12", 0, "1200")]
    [InlineData("harbour", 1, "000")]
    public void A_spot_has_one_number(string destination, int spot, string number) => Assert.Equal(number, Moment.SpotOf(destination, spot));

    /// <summary>
    /// The first of several shoals is left and the last is right, so with two there is no center. A
    /// single one is the center, and an index past the end, such as 2 of 2, still counts as right.
    /// </summary>
    [Theory]
    [InlineData(3, 0, "Left")]
    [InlineData(3, 1, "Center")]
    [InlineData(3, 2, "Right")]
    [InlineData(2, 1, "Right")]
    [InlineData(2, 2, "Right")]
    [InlineData(1, 0, "Center")]
    public void A_shoal_lies_left_or_right(int count, int chosen, string side) => Assert.Equal(side, Moment.ShoalOf(count, chosen));

    /// <summary>
    /// The path before a file name is cut off for both kinds of slashes, because it can hold the
    /// name of the user. The last case shows that a slash in plain words or between numbers isn't
    /// taken for a path.
    /// </summary>
    [Theory]
    [InlineData("/home/anna/games/Boot.cs:line 3", "Boot.cs:line 3")]
    [InlineData("""C:\Users\Anna\device.json can't be read""", "device.json can't be read")]
    [InlineData("either/or, 3 / 4", "either/or, 3 / 4")]
    public void An_error_says_nothing_of_folders(string text, string told) => Assert.Equal(told, ErrorRecorder.WithoutFolders(text));
}
