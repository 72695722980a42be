/*
 * Plays trips through the requests of TripStory and checks what the server answers, stores and
 * pays. Most tests follow one pattern: note a balance or an answer, do a step, perhaps restart the
 * server or move a clock, then compare. Two clocks are in use: Server.Now is the computer's, and
 * Server.Running.Clock is the running server's own, which can be advanced by itself. The number of
 * casts and the cooldown come from Numbers, so the tests follow the content when those values
 * change.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>From the journey to the reward. Every step may be followed by a power cut.</summary>
public sealed class TripTests : TripStory
{
    [Fact]
    public async Task A_trip_survives_a_power_cut_after_every_step_and_pays_once()
    {
        await Join();
        var trip = await Travel();
        int casts = Numbers.DestinationSystem.PlayerCastAmount, score = 0;
        FinishFishingResponse last = null!;
        for (int cast = 1; cast <= casts; cast++)
        {
            // Player outlives the restart with the same token, and its next request goes to the
            // new server. Account, trip and casts so far must therefore have been stored by the
            // step before.
            Server.Restart();
            // Both calls of Cast carry this id, so the second has to give the first one's answer.
            // Counted as a new cast, it would answer with cast + 1.
            Player.RequestId = $"cast {cast}";
            Assert.Equal(cast, (await Cast()).PlayerCasts);
            Assert.Equal(cast, (await Cast()).PlayerCasts); // the answer was lost, so the game sends it again
            Server.Restart();
            var fish = trip.FindSpot(0)!.SpawnedFishes[0];
            // The report is a request of its own and needs another id than the cast, but again one
            // that its repetition shares.
            Player.RequestId = $"catch {cast}";
            last = await Report(fish.FishId, 50, fish.FishId);
            score = Math.Max(score, (await Report(fish.FishId, 50, fish.FishId)).FishingSlotList.Sum(slot => slot.Score));
            // The id goes with every request until it is changed, so it is cleared before the
            // requests that are not repetitions.
            Player.RequestId = null;
            // A caught fish must be gone from the first place of its spot. After the last cast
            // there may be no next fish to compare with, so the empty text stands in for it.
            Assert.NotEqual(fish.FishId, last.TripEnded ? "" : last.DestinationStatus.FindSpot(0)!.SpawnedFishes[0].FishId);
            trip = last.DestinationStatus;
        }

        Assert.True(last.TripEnded);
        Assert.True(last.FishingSlotList.Count >= 2);
        // Coins sets the needed score to 1, so any fish with a score is enough for the reward.
        Assert.True(last.FishingTripScoreRewardWon.CompleteScoreReward.NeededScore <= score);
        long paid = await Balance(KestroCurrency.Soft);
        Server.Restart();
        Assert.True((await Status()).TripEnded);
        Assert.True((await Status()).TripEnded); // the game may have crashed before it showed the reward
        // The reward was paid with the last report. Ending the trip once more must neither show a
        // reward nor, as the next line checks, change the balance.
        Assert.False((await EndTrip()).FishingTripScoreRewardWon.Reward.HasAnyReward());
        Assert.Equal(paid, await Balance(KestroCurrency.Soft));
    }

    /// <summary>The game crashes in the middle of the last fight. Whatever it asks for next, the trip is over, and its catch was paid.</summary>
    [Theory]
    [InlineData("GetPlayerTripStatus")]
    [InlineData("DoPlayerCast")]
    [InlineData("CreateGame")]
    [InlineData("PutDestinationOnCooldown")]
    public async Task A_last_cast_that_is_never_reported_ends_the_trip(string next)
    {
        await Join();
        var trip = await Travel();
        long soft = await Balance(KestroCurrency.Soft);
        await Catch(trip);
        // Catch has used the first cast, so the loop starts at 2. With 5 casts it would make four
        // more, none of them reported, and the last would still be open when the server stops.
        for (int cast = 2; cast <= Numbers.DestinationSystem.PlayerCastAmount; cast++) await Cast();
        Server.Restart();
        await Map(); // looking at the map decides nothing
        Assert.Equal(soft, await Balance(KestroCurrency.Soft));

        // One of these four branches runs per case, and it must be the first request after the
        // map, as that is the one that has to settle the trip. Even a request that is refused does
        // so: the balance below must have grown in all four cases.
        if (next == "DoPlayerCast") await Refused(ResponseStatusType.Trip_Not_Found, () => Cast());
        if (next == "CreateGame") await Refused(ResponseStatusType.Destination_On_Cooldown, () => Travel());
        if (next == "PutDestinationOnCooldown") IsTheEndOf(trip, (await EndTrip()).DestinationStatusDto);
        if (next == "GetPlayerTripStatus") IsTheEndOf(trip, (await Status()).DestinationStatus);
        long paid = await Balance(KestroCurrency.Soft);
        Assert.True(paid > soft);
        // Both requests come after the trip was settled, whichever one settled it, and must not
        // pay a second time.
        await Status();
        await EndTrip();
        Assert.Equal(paid, await Balance(KestroCurrency.Soft));

        static void IsTheEndOf(DestinationStatusDto trip, DestinationStatusDto end)
        {
            Assert.Equal((trip.TripId, Meadow, 0), (end.TripId, end.DestinationId, end.CurrentSpotIndex));
            // The end must come with a time for the place's next change.
            Assert.True(end.NextUpdate > 0);
        }
    }

    /// <summary>The last cast is in the water when the game starts on another computer. An hour later nobody will land that fish.</summary>
    [Theory]
    [InlineData(0, false), InlineData(61, true)]
    public async Task A_second_computer_leaves_the_first_one_its_fish(int minutes, bool isLost)
    {
        await Join();
        var accounts = Player.Hosted<IHostedAccounts>();
        // The account gets an identity, and logging in with the same one gives the second player
        // access to that account. Both then act on one trip, each through a TestPlayer of its own.
        await accounts.AttachIdentity(AuthThirdParty.Google, "secret");
        var (first, second) = (Player, new TestPlayer(Server));
        second.UseAccount(await accounts.LogIn(AuthThirdParty.Google, "secret"));
        string fish = (await Travel()).FindSpot(0)!.SpawnedFishes[0].FishId;
        // No cast is reported, so after the loop all are used up and the last is still waiting for
        // its report.
        for (int cast = 1; cast <= Numbers.DestinationSystem.PlayerCastAmount; cast++) await Cast();

        // With 0 minutes the trip must still run, and another cast is refused because none is
        // left. With 61 minutes the open cast is given up, and the trip is over for both
        // computers.
        Server.Now += TimeSpan.FromMinutes(minutes);
        Player = second;
        // The second computer asks before the first one reports. In the case of 0 minutes this
        // question must not end the trip, or the report below would be refused.
        Assert.Equal(isLost, (await Status()).TripEnded);
        await Refused(isLost ? ResponseStatusType.Trip_Not_Found : ResponseStatusType.No_Cast_Available, () => Cast());
        Player = first;
        if (isLost) await Refused(ResponseStatusType.Trip_Not_Found, () => Report(fish, 50));
        else Assert.Single((await Report(fish, 50)).FishingSlotList);
        // Now the trip is over in both cases: by the first computer's report, or by the time that
        // has passed.
        Player = second;
        await Refused(ResponseStatusType.Trip_Not_Found, () => Cast());
    }

    [Fact]
    public async Task A_game_that_has_shown_the_end_of_a_trip_isnt_told_again()
    {
        await Join();
        await Travel();
        for (int cast = 1; cast <= Numbers.DestinationSystem.PlayerCastAmount; cast++)
        {
            await Cast();
            // A report with no fish uses up the cast without a catch, so this trip ends by its
            // casts alone.
            await Report("", 0);
        }
        await Player.Hosted<IHostedStatistics>().SetStatistics("public", new() { [StatsKeys.CompletedTrips] = "1" }); // what it does when it shows the reward
        Server.Restart();
        // With the statistic at 1 the server takes the one finished trip as shown, and the restart
        // proves that this was stored. The next line checks that the answer has not counted the
        // trip again.
        Assert.False((await Status()).TripEnded);
        Assert.Equal("1", (await Player.Hosted<IHostedStatistics>().GetStatistics("client", "public", "player", Player.Id))[StatsKeys.CompletedTrips]);
    }

    [Fact]
    public async Task A_place_rests_after_a_trip_unless_a_ticket_is_paid_and_the_next_trip_has_all_casts()
    {
        await Join();
        var first = await Travel();
        await Cast();
        // Going to another spot in the same place is no new journey: the trip keeps its id and the
        // one cast already made.
        await Travel(spotIndex: 1);
        Assert.Equal((first.TripId, 1), ((await Status()).DestinationStatus.TripId, (await Status()).DestinationStatus.PlayerCasts)); // another spot, the same trip
        await EndTrip();
        Assert.Equal(DestinationStatusType.Closed, (await Map()).DestinationStatusType);

        long tickets = await Balance(KestroCurrency.BookingTickets);
        await Refused(ResponseStatusType.Destination_On_Cooldown, () => Travel()); // nobody pays without having said so
        // Naming a time of day is what agrees to the price. It opens the resting place for one
        // ticket, whereas the same journey without it was refused.
        var second = await Travel(paidFor: TimeOfDay.Dark);
        Assert.Equal((0, TimeOfDay.Dark, tickets - 1), (second.PlayerCasts, second.TimeOfDay, await Balance(KestroCurrency.BookingTickets)));
        Assert.NotEqual(first.TripId, second.TripId);
        await EndTrip();
        // The second trip was ended without a cast and the place rests all the same. Once the full
        // cooldown has passed, the journey below is free, so the number of tickets stays at one
        // less.
        Server.Running.Clock.Advance(TimeSpan.FromSeconds(Numbers.DestinationSystem.DestinationCooldown));
        Assert.Equal(DestinationStatusType.Open, (await Map()).DestinationStatusType);
        Assert.Equal(0, (await Travel()).PlayerCasts);
        Assert.Equal(tickets - 1, await Balance(KestroCurrency.BookingTickets));
    }

    [Fact]
    public async Task Who_travels_on_is_paid_for_the_trip_so_far_and_a_journey_that_is_refused_leaves_it_running()
    {
        await Join();
        // Perform changes the player inside the server, past the requests. The forest's first spot
        // is unlocked, and all tickets are spent, so that the paid journey below can fail for lack
        // of a ticket and nothing else.
        await Server.Running.Perform(Player.Id, call =>
        {
            call.Player.Get<PlayerDataDto>().UnlockedFeatures.Add($"FishingDestination.{Forest}_Spot.0");
            call.Player.Inventory.Pay(KestroCurrency.BookingTickets, call.Player.Inventory.Balance(KestroCurrency.BookingTickets));
            return true;
        });
        var reward = Coins.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(Meadow)).ScoreRewardList.Single();
        await Catch(await Travel());
        var (before, soft) = (await Status(), await Balance(KestroCurrency.Soft));
        await Refused(ResponseStatusType.No_Currency, () => Travel(Forest, paidFor: TimeOfDay.Dark));
        // Comparing the written JSON compares the whole status by value, so no part of the trip
        // may have changed with the refused journey.
        Assert.Equal(WireJson.Write(before), WireJson.Write(await Status()));
        Assert.Equal(soft, await Balance(KestroCurrency.Soft));

        // The same journey without a wish for the sky needs no ticket. It closes the meadow, pays
        // for the catch there and starts a trip with no casts and no fish.
        var next = await Travel(Forest);
        Server.Restart();
        Assert.Equal((Forest, 0, DestinationStatusType.Closed), (next.DestinationId, next.PlayerCasts, (await Map()).DestinationStatusType));
        Assert.Equal((next.TripId, 0), ((await Status()).DestinationStatus.TripId, (await Status()).FishingSlotList.Count));
        // A new account has its gear box slots free, and the expected sum is worked out for that
        // case from the meadow's single tier.
        Assert.Equal(soft + FishingTripUtility.SoftCurrencyOfTier(reward, hasFreeGearBoxSlot: true), await Balance(KestroCurrency.Soft));
    }

    /// <summary>The first answer was lost with the game, so the player presses the button once more.</summary>
    [Fact]
    public async Task A_sky_is_bought_for_the_whole_trip_and_only_once()
    {
        await Join();
        long tickets = await Balance(KestroCurrency.BookingTickets);
        var trip = await Travel(paidFor: TimeOfDay.Dark);
        Server.Restart();
        // No RequestId is set, so the server can't know the repetition by that. It has to see that
        // this trip already runs under the paid sky, and give the same trip without taking another
        // ticket.
        Assert.Equal(WireJson.Write(trip), WireJson.Write(await Travel(paidFor: TimeOfDay.Dark)));
        await Refused(ResponseStatusType.Invalid_Operation, () => Travel(paidFor: TimeOfDay.Dawn)); // would bring other fish
        Assert.Equal(TimeOfDay.Dark, (await Travel(spotIndex: 1)).TimeOfDay);
        // Going back to the first spot must bring the same fish as before, or a player could
        // change spots to get new ones.
        Assert.Equal(WireJson.Write(trip.Spots[0]), WireJson.Write((await Travel()).FindSpot(0)));
        Assert.Equal(tickets - 1, await Balance(KestroCurrency.BookingTickets));
    }

    [Fact]
    public async Task A_free_trip_has_the_sky_that_the_map_has_shown_however_long_the_player_has_looked_at_it()
    {
        await Join();
        var skies = new HashSet<(TimeOfDay, WeatherCondition)>();
        for (int day = 0; day < 8; day++)
        {
            var shown = await Map();
            // Three hours pass between the look at the map and the journey, and the trip must
            // still have the sky that was shown.
            Server.Running.Clock.Advance(TimeSpan.FromHours(3));
            var trip = await Travel();
            Assert.Equal((shown.TimeOfDay, shown.WeatherCondition), (trip.TimeOfDay, trip.WeatherCondition));
            Assert.Equal((trip.TimeOfDay, trip.WeatherCondition), ((await Travel(spotIndex: 1)).TimeOfDay, (await Map()).WeatherCondition));
            skies.Add((trip.TimeOfDay, trip.WeatherCondition));
            await EndTrip();
            Server.Running.Clock.Advance(TimeSpan.FromHours(3));
        }
        // If the sky never changed, the comparisons above would pass without proving anything, so
        // the eight rounds have to bring at least two different ones.
        Assert.True(skies.Count > 1);
    }

    [Fact]
    public async Task A_won_gear_box_goes_to_a_free_slot_and_when_there_is_none_money_comes_instead()
    {
        await Join(Boxes);
        // The loop runs once more than there are slots. Were MaxSize 4, trips 0 to 3 would fill
        // slots 0 to 3, and trip 4 would get slot -1 and soft currency.
        for (int trip = 0; trip <= GearBoxSlots.MaxSize; trip++)
        {
            await Catch(await Travel());
            var end = await EndTrip();
            var won = end.FishingTripScoreRewardWon;
            bool hasRoom = trip < GearBoxSlots.MaxSize;
            // The box counts as won even when there is no room. SlotIndex -1 is what tells that it
            // was not put anywhere.
            Assert.Equal((true, hasRoom ? trip : -1), (won.HasGearBox, won.GearBoxWon!.SlotIndex));
            Assert.Equal((hasRoom ? 1 : 0, !hasRoom), (won.Reward.GetReceivedGearBoxed().Count, won.Reward.SC > 0));
            Assert.Equal(Math.Min(trip + 1, GearBoxSlots.MaxSize), end.PlayerDataDto.GearBoxSlots!.Slots.Count(box => box.GearBoxId != ""));
            Server.Running.Clock.Advance(TimeSpan.FromSeconds(Numbers.DestinationSystem.DestinationCooldown));
        }
    }

    [Fact]
    public async Task What_a_cheater_asks_for_is_refused_and_changes_nothing()
    {
        await Join();
        await Refused(ResponseStatusType.Trip_Not_Found, () => Cast());
        await Refused(ResponseStatusType.Invalid_Operation, () => Travel(Forest));                       // locked
        await Refused(ResponseStatusType.Invalid_Operation, () => Travel(Lessons));                      // over
        await Refused(ResponseStatusType.Not_Found, () => Travel("99"));
        await Refused(ResponseStatusType.Not_Found, () => Travel(spotIndex: 9));
        var trip = await Travel();
        string fish = trip.FindSpot(0)!.SpawnedFishes[0].FishId;
        await Refused(ResponseStatusType.Invalid_Operation, () => Report(fish, 30));                     // no cast
        await Refused(ResponseStatusType.Consumable_Not_Inventory, () => Cast("ID_Consumable_Nothing"));
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = false }));
        // None of the refused requests may have used up a cast.
        Assert.Equal(0, (await Status()).DestinationStatus.PlayerCasts);

        await Cast();
        // A fish that the spot doesn't have is no error: the answer comes without a catch, but the
        // cast is spent. That is why a real fish is refused on the next line.
        Assert.Empty((await Report("a fish that isn't there", 30)).FishingSlotList);
        await Refused(ResponseStatusType.Invalid_Operation, () => Report(fish, 30));                     // the cast is used up
        await Cast();
        // Server.Receipts is empty in this test, so the try that claims an advertisement is
        // forbidden. The one for money works and costs the first price of the list.
        await Refused(ResponseStatusType.Forbidden, () => Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = true }));
        long soft = await Balance(KestroCurrency.Soft);
        Assert.Equal(2, (await Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = false })).TryCount);
        Assert.Equal(soft - Numbers.TryAgainSystem.Cost[0], await Balance(KestroCurrency.Soft));
        await Refused(ResponseStatusType.Forbidden, () => Player.Ask<GearboxWonDto>(World, "AddGearbox", new { gearBoxId = "ID_Gearbox_27" }));
    }
}
