/*
 * Plays live events and seasons against a running server and compares the answers, the boards and
 * the inbox with each other. Most of the stories begin with JoinEvent, which lets the player join,
 * raises his level and returns the running event; its spot, dates and prizes then supply the
 * expected values. CatchAt and Travel bring in scores, and moving the server's clock ends a
 * competition. After that a request for events, seasons or letters must show what the end brought,
 * so the catches have to come before the clock is moved. The calendar, the rivals and the prize
 * table are also tested directly, on the same content.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Competitions;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Live events and seasons from the first fish to the message in the inbox.</summary>
public sealed class CompetitionTests : TripStory
{
    /// <summary>
    /// Loaded once for the class from the project's own content folder, so expected values such as
    /// event lengths and prizes follow the files and not numbers written here.
    /// </summary>
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    /// <summary>
    /// Level 6 is enough to compete, while the test that passes 3 gets no scores. The player has to
    /// join first, because Rise changes the data stored under his id.
    /// </summary>
    async Task<EventResponseItem> JoinEvent(int level = 6)
    {
        await Join();
        await Rise(level);
        return (await Ask<EventResponse>("GetLiveEvents")).RunningEvent!;
    }

    /// <summary>A level, with all that it and those before it open.</summary>
    Task Rise(int level) => Server.Running.Perform(Player.Id, call =>
    {
        // The level and the features it opens are set separately: changing the level alone
        // wouldn't add the features. Progression[..level] takes the first entries, so level 6
        // collects the unlock lists of entries 0 to 5; an entry without a list adds nothing.
        var player = new PlayerData(call.Player.Get<PlayerDataDto>());
        player.ChangeLevel(level);
        foreach (var reached in call.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression[..level])
            foreach (string feature in reached.Rewards.UnlockList ?? []) player.AddUnlockedFeature(feature);
        return true;
    });

    async Task<FinishFishingResponse> CatchAt(EventResponseItem item)
    {
        // The event names its spot by a single id, which is split here because Travel wants the
        // destination as text and the spot as a number.
        var (destination, spot) = RewardDto.GetDestinationAndSpotIds(item.SpotId);
        return await Catch(await Travel($"{destination}", spot));
    }

    /// <summary>
    /// Keeps only the kinds of message from FF_LB upwards in the enum, so other post can't disturb
    /// the counts. Sorting by kind lets tests refer to letters by index, whatever order the server
    /// sends them in.
    /// </summary>
    async Task<InboxMessage[]> Letters() =>
        [.. (await Player.Ask<BackendResponse<InboxMessagesResponse>>("PlayerMicroService", "GetAllPlayerMessage")).Result!.MessageList
            .Where(letter => letter.MessageType >= InboxMessageType.FF_LB).OrderBy(letter => letter.MessageType)];

    [Fact]
    public void One_event_and_one_season_are_always_on_and_each_spot_is_open_to_whom_it_is_for()
    {
        var plan = Content.Plan;
        foreach (var days in new[] { plan.EventDays(), plan.SeasonDays() })
        {
            // Starts one second before midnight on a day near the end of February, so the twelve
            // steps also cross a change of month.
            var turn = Calendar.At(days, new(2026, 2, 27, 23, 59, 59, DateTimeKind.Utc));
            for (int i = 0; i < 12; i++)
            {
                var next = Calendar.At(days, turn.End);
                // A turn ends at the very moment the next one starts, without gap or overlap. The
                // place in the plan wraps around: with 4 lengths, place 3 is followed by place 0.
                Assert.Equal((turn.End, (turn.Place + 1) % days.Count), (next.Start, next.Place));
                // The start belongs to the turn and the end doesn't: one tick (100 ns) before the
                // end is still this turn, while the end itself already gave the next one above.
                Assert.Equal((turn, turn), (Calendar.At(days, turn.Start), Calendar.At(days, turn.End.AddTicks(-1))));
                Assert.Equal(turn, Calendar.Find(days, turn.Id));
                turn = next;
            }
            // A number right after a real turn's id finds nothing, so ids can't be counted up to
            // reach the next turn.
            Assert.Null(Calendar.Find(days, turn.Id + 1));
        }
        // An event at a spot without fish could not be scored in, so the spot of each planned
        // event must have at least one chance of a fish.
        foreach (var part in plan.Events) Assert.True(Board.Spot(Content, part.SpotId)!.FishChance.Count > 0);
    }

    [Fact]
    public async Task Each_fish_at_the_events_spot_counts_for_the_event_its_board_and_the_season()
    {
        var item = await JoinEvent();
        var (destination, spot) = RewardDto.GetDestinationAndSpotIds(item.SpotId);
        long sum = 0;
        for (int i = 0; i < 3; i++)
        {
            Player.RequestId = null;
            var answer = await CatchAt(item);
            // The total is added up on this side, and the server restarts after each catch. An
            // event or season score kept only in memory would fall short of the sum in the second
            // round.
            sum += answer.ResultFishingSlot.Score;
            var scored = Assert.Single(answer.EventScore.EventScoreItemList);
            Assert.Equal((item.EventId, item.SubEventId, sum), (scored.EventId, scored.SubEventId, scored.CurrentScore));
            Assert.Equal(sum, Assert.Single(answer.LESeasonScore.LESeasonScoreItemList).CurrentScore);
            Server.Restart();
        }
        var season = (await Ask<LESeasonResponse>("GetLESeasons")).RunningSeason!;
        // The same sum must stand on two boards: the event's own, and the season's board for this
        // spot, whose id is the prefix followed by destination and spot.
        foreach (string board in new[] { item.LeaderboardId, $"{season.LeaderboardIdPrefix}_{destination}_{spot}" })
        {
            var boards = Player.Hosted<IHostedLeaderboards>();
            var own = await boards.GetEntry(board, Player.Id);
            Assert.Equal(sum, own.Score);
            // The rank from GetEntry serves as the offset of a page with one entry, and that entry
            // must be the player himself. This ties the two ways of reading a board together.
            Assert.Equal(Player.Id, (await boards.GetPage(board, (int)own.Rank, 1)).Single().PlayerId);
        }

        // Elsewhere it's only the season's.
        var other = await Catch(await Travel(Meadow, 0));
        Assert.Empty(other.EventScore.EventScoreItemList);
        // The season's score is kept for each spot: here it equals this one fish, not this fish
        // added to the three caught before.
        Assert.Equal(other.ResultFishingSlot.Score, Assert.Single(other.LESeasonScore.LESeasonScoreItemList).CurrentScore);
    }

    [Fact]
    public async Task The_fish_of_the_hour_comes_under_any_sky_and_counts_double()
    {
        var item = await JoinEvent();
        // The last of the event's fish windows closes together with the event, which the next line
        // makes sure of. The clock then goes to one minute after it opens, before the trip starts,
        // so that the fish is looked for among those spawned inside the window.
        var window = item.EventFishDatas[^1];
        Assert.Equal(item.EndDateTicks, window.FishSchedule.EndDateTicks);
        Server.Running.Clock.Set(new DateTime(window.FishSchedule.StartDateTicks, DateTimeKind.Utc).AddMinutes(1));
        var (destination, spot) = RewardDto.GetDestinationAndSpotIds(item.SpotId);
        var trip = await Travel($"{destination}", spot);
        var fish = trip.FindSpot(spot)!.SpawnedFishes.Find(fish => fish.FishFamily == window.FishFamily);
        Assert.NotNull(fish);
        await Cast();
        var answer = await Report(fish.FishId, 50, fish.FishId);
        // Works out the score without the event, from the same 50 that was reported. If that gives
        // 300, the slot must show 600 with a multiplier of 2; the event's total is 600 too, as
        // this is the first catch.
        int single = FishingTripUtility.CalculateFishScore(fish, 50, Numbers, isExpertModeActive: false);
        Assert.Equal((single * 2, 2f), (answer.ResultFishingSlot.Score, answer.EventScore.EventScoreItemList[0].ScoreMultiplier));
        Assert.Equal(single * 2, answer.EventScore.EventScoreItemList[0].CurrentScore);
    }

    [Fact]
    public async Task An_event_that_comes_again_pays_something_else()
    {
        var item = await JoinEvent();
        string[] Prizes(EventResponseItem told) => [.. told.MilestoneResponse.Milestones.SelectMany(milestone => milestone.BasicReward.RewardList ?? [])];
        // The sum of all event lengths is one full round of the plan, so the same place comes up
        // again: lengths of 3 and 4 days would mean 7 days ahead. Title and number of prizes stay
        // the same, but no single prize may return.
        Server.Running.Clock.Advance(TimeSpan.FromDays(Content.Plan.EventDays().Sum()));
        var again = (await Ask<EventResponse>("GetLiveEvents")).RunningEvent!;
        Assert.Equal((item.Title, Prizes(item).Length), (again.Title, Prizes(again).Length));
        Assert.Empty(Prizes(item).Intersect(Prizes(again)));
    }

    [Fact]
    public async Task A_milestone_pays_once_and_what_nobody_claimed_comes_by_post()
    {
        var item = await JoinEvent();
        await Server.Running.SetDeveloper(Player.Id, true);
        var goals = item.MilestoneResponse.Milestones;
        // Without any score the first milestone isn't reached, so the claim is refused.
        await Refused(ResponseStatusType.Invalid_Operation, () => Claim(0));
        // Exactly the second goal's score: milestones 0 and 1 are reached and 2 is not. Claiming 0
        // therefore leaves the states Claimed, Unlock and Lock, in that order.
        await Ask<EventScoreResponseItem>("SetLiveEventScoreCheat", new { score = goals[1].Score });
        // Read before the claim, so that the later comparisons show what was paid and what wasn't.
        long soft = await Balance(KestroCurrency.Soft), tickets = await Balance(KestroCurrency.BookingTickets);
        var claimed = await Claim(0);
        Assert.Equal([MilestoneRewardState.Claimed, MilestoneRewardState.Unlock, MilestoneRewardState.Lock],
            claimed.RewardProgressList.Take(3).Select(state => state.BasicRewardStats));
        // The claim has to outlast a restart, or the same milestone could be paid twice. The soft
        // currency below must have grown by one reward only.
        Server.Restart();
        await Refused(ResponseStatusType.Invalid_Operation, () => Claim(0));
        // Index 2 is still locked and -1 is no milestone at all; a request that holds both is
        // refused.
        await Refused(ResponseStatusType.Invalid_Operation, () => Claim(2, -1));
        Assert.Equal(soft + goals[0].BasicReward.SC, await Balance(KestroCurrency.Soft));

        // The end tick itself no longer belongs to the event. The unclaimed milestone 1 now gives
        // Not_Found, not Invalid_Operation, because the event isn't running any more.
        Server.Running.Clock.Set(new DateTime(item.EndDateTicks, DateTimeKind.Utc));
        await Refused(ResponseStatusType.Not_Found, () => Claim(1));
        var after = await Ask<EventResponse>("GetLiveEvents");
        Assert.Equal((item.EventId, LiveEventState.Expired), (Assert.Single(after.EventListExpired).EventId, after.EventListExpired[0].EventState));
        Assert.NotEqual(item.EventId, after.RunningEvent!.EventId);
        // Asked a second time on purpose: the expired event must not send its letters again, so
        // there is still one for the board and one for the unclaimed milestone.
        await Ask<EventResponse>("GetLiveEvents");
        var letters = await Letters();
        Assert.Equal([InboxMessageType.FF_LB, InboxMessageType.FF_MS_Unclaimed], letters.Select(letter => letter.MessageType));
        Assert.Equal(($"{item.EventId}_L", goals[1].BasicReward.Tickets), (letters[0].Id, letters[1].Rewards.Tickets));
        // The tickets are only attached to the letter. The balance stays as it was, because nobody
        // has claimed them.
        Assert.Equal(tickets, await Balance(KestroCurrency.BookingTickets));

        // Acknowledging changes the state of the expired event but doesn't take it off the list.
        await Ask<object>("SetLiveEventPostExipryState", new { eventIdList = new[] { item.EventId } });
        Assert.Equal(LiveEventState.ExpiryAcknowledged, (await Ask<EventResponse>("GetLiveEvents")).EventListExpired[0].EventState);

        Task<MilestoneRewardClaimResponse> Claim(params int[] indexes) =>
            Ask<MilestoneRewardClaimResponse>("ClaimMilestoneReward", new { eventId = item.EventId, milestoneIndexList = indexes });
    }

    [Fact]
    public async Task A_season_pays_all_its_boards_with_one_message()
    {
        await JoinEvent();
        var season = (await Ask<LESeasonResponse>("GetLESeasons")).RunningSeason!;
        // Two catches at different spots put the player on two boards of the season, which must
        // come back as two lines in one letter.
        await Catch(await Travel(Meadow, 0));
        await Catch(await Travel(Forest, 1));
        Server.Running.Clock.Set(new DateTime(season.EndDateTicks, DateTimeKind.Utc).AddDays(40));
        // The season's end is asked for twice, and there must still be just one expired season and
        // one letter.
        await Ask<LESeasonResponse>("GetLESeasons");
        Assert.Equal(LiveEventState.Expired, Assert.Single((await Ask<LESeasonResponse>("GetLESeasons")).SeasonListExpired).SeasonState);
        var letter = Assert.Single(await Letters(), letter => letter.MessageType == InboxMessageType.Seasonal_LB);
        // The first parameter of the letter is JSON with a line for each board, the second the
        // season's title. The attached reward is the sum of the lines: 10 and 25 platinum would
        // make 35.
        var lines = WireJson.Read<LESeasonRankRewardResponse>(letter.MessageParams[0]).ItemList;
        Assert.Equal(($"{season.SeasonId}_S_L", season.Title), (letter.Id, letter.MessageParams[1]));
        Assert.Equal([(Meadow, 0), (Forest, 1)], lines.Select(line => (line.DestId, line.SpotId)).OrderBy(place => place.DestId));
        Assert.Equal((lines.Sum(line => line.Rewards.HC), lines.Sum(line => line.Rewards.Tickets)), (letter.Rewards.HC, letter.Rewards.Tickets));
    }

    /// <summary>Whoever has told his game of new waters has larger prizes; nobody gets anything else than what he has seen.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public async Task A_season_pays_what_the_player_was_shown_last(bool looksAgain)
    {
        await JoinEvent();
        var shown = (await Ask<LESeasonResponse>("GetLESeasons")).RunningSeason!;
        await Catch(await Travel(Meadow, 0));
        await Server.Running.Perform(Player.Id, call =>
        {
            // Written straight onto the board, with a score high enough for first place, so that
            // the prize to compare is the first in the list.
            call.Boards.SetScore(Board.OfSeason(shown.SeasonId, Meadow, 0), Player.Id, 5_000_000, []);
            return true;
        });
        // The higher level makes the prizes larger, but only asking for the seasons again shows
        // them to the player. In the run without that, the prize from the first answer must be
        // paid although his level has risen since.
        await Rise(40);
        if (looksAgain)
        {
            var later = (await Ask<LESeasonResponse>("GetLESeasons")).RunningSeason!;
            Assert.True(later.RankRewardList[0].Rewards.HC > shown.RankRewardList[0].Rewards.HC);
            shown = later;
        }
        Server.Running.Clock.Set(new DateTime(shown.EndDateTicks, DateTimeKind.Utc).AddDays(1));
        var letter = Assert.Single(await Letters(), letter => letter.MessageType == InboxMessageType.Seasonal_LB);
        var place = Assert.Single(WireJson.Read<LESeasonRankRewardResponse>(letter.MessageParams[0]).ItemList);
        int prize = shown.RankRewardList[0].Rewards.HC;
        Assert.Equal((1, prize, prize), (place.Rank, place.Rewards.HC, letter.Rewards.HC));
    }

    /// <summary>The prize of the false end counts, whatever has become of its letter, and is made up to the real one.</summary>
    [Theory]
    [InlineData(0, 0), InlineData(5_000_000, 0), InlineData(0, 5_000_000), InlineData(5_000_000, 5_000_000)]
    public async Task After_a_clock_stood_ahead_the_real_end_pays_what_is_missing(int before, int after)
    {
        var item = await JoinEvent();
        var running = (await Ask<LESeasonResponse>("GetLESeasons")).RunningSeason!;
        long season = running.SeasonId;
        var start = Server.Now;
        // Adds up the platinum claimed from the letters of all three rounds. It has to come to the
        // first prizes once, however often the end was reached.
        int platinum = 0;
        var words = new List<string>();
        // One fish first, so the player has scored even in the cases where no score is set.
        await CatchAt(item);
        // Each round goes to the end, collects the letters and returns to the start. The third
        // repeats the second's score and must bring nothing more.
        foreach (int score in new[] { before, after, after })
        {
            await Server.Running.Perform(Player.Id, call =>
            {
                if (score > 0) new LiveEvents(call).SetScore(score);
                if (score > 0) call.Boards.SetScore(Board.OfSeason(season, Meadow, 0), Player.Id, score, []);
                return true;
            });
            // Far enough ahead for both the event and the season to end, so the letters read next
            // come from this false or real end.
            Server.Now += TimeSpan.FromDays(40);
            var letters = Array.FindAll(await Letters(), letter => letter.MessageType != InboxMessageType.FF_MS_Unclaimed);
            // Sorted within the round, which puts the event's message before the season's whatever
            // order they arrived in.
            words.AddRange(letters.Select(letter => letter.Message).Order());
            string[] ids = [.. letters.Select(letter => letter.Id)];
            platinum += (await Inbox("UpdateMessagesState", new { messageIdListToRead = (string[]?)null, messageIdListToClaim = ids })).Rewards.HC;
            // With the letters claimed and deleted, the next round can't learn from the inbox what
            // has been paid already.
            await Inbox("DeleteMessagesState", new { messageIdListToDelete = ids });
            Server.Now = start;
            await CatchAt((await Ask<EventResponse>("GetLiveEvents")).RunningEvent!);
        }
        // The most there is to win: first prize of the event plus first prize of the season.
        int best = new[] { item.RankRewardList, running.RankRewardList }.Sum(prizes => RankRewardDto.Find(prizes, 1).HC);
        // With 0 and 0 no platinum is won. With 5,000,000 in both it is still paid once, and if
        // only the first round had it, the lower score afterwards takes nothing back.
        Assert.Equal(before + after > 0 ? best : 0, platinum);
        string[] later = before == 0 && after > 0 ? ["INB_EVENT_REST", "INB_SEASON_REST"] : []; // only what brings a rest says so
        Assert.Equal(["INB_EVENT_MESSAGE", "INB_SEASON_MESSAGE", .. later], words);

        async Task<InboxMessagesUpdateResponse> Inbox(string route, object ids) =>
            (await Player.Ask<BackendResponse<InboxMessagesUpdateResponse>>("PlayerMicroService", route, ids)).Result!;
    }

    [Fact]
    public async Task Who_has_no_events_yet_competes_nowhere()
    {
        var item = await JoinEvent(level: 3);
        var answer = await CatchAt(item);
        Assert.Empty(answer.EventScore.EventScoreItemList);
        // Whole-number division: a score from once to just under twice the plain one gives 1,
        // while a doubled one gives 2. So the fish counts at its plain value for a player without
        // events.
        Assert.Equal(1, answer.ResultFishingSlot.Score / FishingTripUtility.CalculateFishScore(
            new()
            {
                FishFamily = answer.ResultFishingSlot.FishFamilyType, FishRarity = answer.ResultFishingSlot.FishRarity, Weight = answer.ResultFishingSlot.Weight,
            }, 50, Numbers, false));
        Assert.Empty(answer.LESeasonScore.LESeasonScoreItemList);
    }

    [Fact]
    public async Task Rivals_fish_on_by_themselves_until_the_end_and_one_trip_a_day_leaves_two_thirds_behind()
    {
        var item = await JoinEvent();
        var rivals = new Rivals(Content, Numbers);
        int changes = 0, ahead = 0, all = 0;
        string order = "";
        // Goes through one event after another until at least 1000 rivals have been counted, so
        // the share at the end doesn't hang on a single board.
        for (var turn = Calendar.At(Content.Plan.EventDays(), new DateTime(item.StartDateTicks, DateTimeKind.Utc)); all < 1000;
            turn = Calendar.At(Content.Plan.EventDays(), turn.End))
        {
            var part = Content.Plan.Parts(turn)[1];
            var board = Board.Find(Content, Board.OfEvent(turn.Id, $"{part.Level}"))!;
            var scores = new Dictionary<long, double>();
            // Looks at the board every six hours, the end included. No rival's score may fall, and
            // one who wasn't there before is compared with 0.
            for (var hour = turn.Start; hour <= turn.End; hour = hour.AddHours(6))
            {
                var now = rivals.On(board, hour);
                foreach (var entry in now) Assert.True(entry.Score >= scores.GetValueOrDefault(entry.PlayerId));
                scores = now.ToDictionary(entry => entry.PlayerId, entry => entry.Score);
                string next = string.Join(' ', now.Select(entry => entry.PlayerId));
                // Counts how often the order of the players differs from the look before. The
                // first look at a new event counts as well, since the text is carried over.
                if (next != order) (order, changes) = (next, changes + 1);
            }
            var end = rivals.On(board, turn.End);
            Assert.InRange(end.Count, 20, 50);
            // Rivals stop at the end: a year later the scores are the same.
            Assert.Equal(end.Select(entry => entry.Score), rivals.On(board, turn.End.AddYears(1)).Select(entry => entry.Score));
            // What a player with one average trip a day would have: at 1000 a trip, an event of 3
            // days gives 3000. Rivals above that count as ahead, and they must be between 15 % and
            // a third of all.
            double own = rivals.TripScore(board.SpotId) * (turn.End - turn.Start).TotalDays;
            (ahead, all) = (ahead + end.Count(entry => entry.Score > own), all + end.Count);
        }
        Assert.InRange(ahead / (double)all, 0.15, 1 / 3.0);
        Assert.True(changes > 100);

        Server.Running.Clock.Set(new DateTime(item.EndDateTicks, DateTimeKind.Utc).AddDays(-1));
        var best = (await Player.Hosted<IHostedLeaderboards>().GetPage(item.LeaderboardId, 0, 10))[0];
        Assert.Equal(1, best.Rank);
        // A rival can be looked up like a player: the name agrees with the one on the board, and
        // each needed slot of the outfit is filled.
        var profile = await Ask<PlayerProfileResponse>("GetPlayerProfile", new { playerId = best.PlayerId });
        Assert.Equal(best.Stats.Find(stat => stat.Name == "Name")!.Value, profile.Name);
        Assert.All(CustomSetSlots.Needed, type => Assert.NotEqual("", profile.CustomSetSlots.CurrentSet.CustomSet[type].Id));
        Assert.Equal(4, profile.AvatarCustomization.Count);
    }

    [Theory]
    [InlineData(1, 40)]
    [InlineData(3, 25)]
    [InlineData(4, 15)]
    [InlineData(10, 15)]
    [InlineData(11, 10)]
    [InlineData(20, 10)]
    [InlineData(21, 0)]
    [InlineData(900, 0)]
    public void A_prize_is_for_a_rank_for_all_up_to_one_or_for_taking_part(long rank, int platinum)
    {
        // The ranks chosen are the edges of the steps: 4 and 10 both give 15, 11 and 20 both give
        // 10. From 21 on there is no platinum but one ticket, however low the rank.
        var prize = RankRewardDto.Find(Content.Catalogue.Get<RankRewardContent>(ContentIdFinder.RankRewards("Event")).RankRewardList, rank);
        Assert.Equal((platinum, platinum == 0 ? 1 : 0), (prize.HC, prize.Tickets));
    }
}
