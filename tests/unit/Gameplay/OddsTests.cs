/*
 * Lets simulated anglers fish the places of the content folder and holds their share of wins,
 * their times and their scores to bands. A test picks a place and an angler, draws fish from a
 * seeded Random, has them fought through TripLog or Reports and compares the averages. The fixed
 * seeds make the draws the same on each run, so a band that is suddenly missed points to changed
 * content or rules rather than to luck.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Simulate;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Gameplay;

/// <summary>What the numbers in the content folder come to, for simulated players. The bands are wide: they catch a slip, not a matter of taste.</summary>
public class OddsTests
{
    static readonly GameWorld Game = new(Path.Combine(ContentTests.Project(), "content"));
    /// <summary>
    /// Taken by position, so a new order in Habits.All changes who is tested.
    /// </summary>
    static readonly Habits Beginner = Habits.All[0], Practised = Habits.All[1];

    static List<TripLog> Trips(Place place, Habits habits, int trips = 15)
    {
        // One angler and one Random serve all the trips in turn, so a trip that draws more numbers
        // shifts the luck of those after it.
        var angler = Angler.At(Game, place.OpensAt);
        angler.Equip(place);
        var random = new Random(7);
        return [.. Enumerable.Range(0, trips).Select(_ => TripLog.Play(Game, angler, habits, place, random))];
    }

    /// <summary>
    /// Averages over casts, not trips, so a trip with many casts weighs more: 9 wins in 10 casts
    /// give 0.9, however they are spread. Any other end counts as 0, and trips without a single
    /// cast would make Average throw.
    /// </summary>
    static float Won(IEnumerable<TripLog> trips) => (float)trips.SelectMany(trip => trip.Casts).Average(cast => cast.Status == EndGameStatus.Win ? 1 : 0);

    [Fact]
    public void New_players_win_most_of_their_first_fights_in_a_quarter_of_a_minute_or_a_little_more()
    {
        var trips = Trips(Game.Places[0], Beginner);
        Assert.InRange(Won(trips), 0.8f, 0.98f);
        // Lost fights are left out. The check above has already shown that there are wins to
        // average.
        Assert.InRange(trips.SelectMany(trip => trip.Casts).Where(cast => cast.Status == EndGameStatus.Win).Average(cast => cast.Fight), 14, 26);
        Assert.All(trips, trip => Assert.True(trip.Tier >= 1, "no first trip ends without a reward"));
    }

    [Fact]
    public void Every_place_can_be_fished_when_it_opens()
    {
        foreach (var place in Game.Places)
        {
            var trips = Trips(place, Practised, trips: 5);
            Assert.InRange(Won(trips), 0.75f, 1);
            Assert.InRange(trips.Average(trip => trip.Minutes), 8, 18);
        }
    }

    [Fact]
    public void Closed_eyes_win_the_first_fights_only_and_eyes_on_the_fish_win_nearly_all()
    {
        // Each place gets its own angler and its own Random, so the order in which threads run
        // cannot change the draws. AsOrdered keeps the places in their order, and the assertions
        // wait until the query is done, so a failure is not wrapped in an AggregateException.
        var results = Game.Places.AsParallel().AsOrdered().Select(place =>
        {
            var angler = Angler.At(Game, place.OpensAt);
            var fish = Reports.Bites(Game, place, 120, new Random(7));
            float reader = Reports.Fight(Game, angler, Habits.Lookers[1], fish).Average(cast => cast.Status == EndGameStatus.Win ? 1f : 0);
            return (place, Reports.BestBeat(Game, angler, fish).Won, reader);
        }).ToList();
        foreach (var (place, blind, reader) in results)
        {
            Assert.InRange(reader, 0.8f, 1);
            // Places that share the first one's destination may be won blind; at the others more
            // than 0.55 is too much.
            if (place.Destination == Game.Places[0].Destination) Assert.InRange(blind, 0.85f, 1);
            else Assert.InRange(blind, 0, 0.55f);
        }
    }

    [Fact]
    public void Nobody_in_the_lessons_outshines_the_Duchess()
    {
        var random = new Random(7);
        foreach (var spot in Game.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(LessonPlace.Id)).Spots)
            foreach (var fish in Enumerable.Range(0, 30).SelectMany(_ => FishSpawnUtility.SpawnSpot(spot, TimeOfDay.Day, WeatherCondition.Clear, Game.Catalogue, random)))
                Assert.InRange(FishingTripUtility.CalculateFishScore(fish, 1, Game.Globals, isExpertModeActive: false), 1, 500);
    }

    [Fact]
    public void Whoever_reads_the_fish_can_land_each_kind_wherever_it_bites()
    {
        foreach (var place in Game.Places)
        {
            var angler = Angler.At(Game, place.OpensAt);
            foreach (var family in place.Spot.FishChance.SelectMany(chance => chance.FishFrequency).Select(one => one.FishFamilyId).Distinct())
            {
                // Begun anew for each family, so a family added to a spot leaves the fish of the
                // others as they were.
                var random = new Random(7);
                var fish = Enumerable.Range(0, 40).Select(_ => FishSpawnUtility.CreateFish(family, FishRarityType.Common, 1, Game.Catalogue, random)).ToList();
                int landed = Reports.Fight(Game, angler, Habits.Lookers[1], fish).Count(cast => cast.Status == EndGameStatus.Win);
                Assert.True(landed >= 20, $"{family} at {place.Feature}: {landed} of 40");
            }
        }
    }

    [Fact]
    public void Gear_of_the_last_destination_still_wins_every_second_fight()
    {
        foreach (var place in Game.Places)
        {
            // A place for which Reports has no newcomer is left out.
            if (Reports.Newcomer(Game, place) is not { } newcomer) continue;
            var casts = Reports.Fight(Game, newcomer, Habits.Lookers[1], Reports.Bites(Game, place, 200, new Random(7)));
            // Bounded on both sides: old gear must not be hopeless, nor do as well as if nothing
            // better were needed.
            Assert.InRange(casts.Average(cast => cast.Status == EndGameStatus.Win ? 1f : 0), 0.3f, 0.75f);
        }
    }

    [Fact]
    public void Every_fight_ends_before_it_bores()
    {
        foreach (var place in Game.Places)
        {
            var fish = Reports.Bites(Game, place, 80, new Random(7));
            foreach (var (gear, angler) in Reports.Gear(Game, place))
                foreach (var habits in Habits.Steady)
                {
                    var casts = Reports.Fight(Game, angler, habits, fish);
                    var (most, all) = (Reports.Seconds(casts, 0.95f), Reports.Seconds(casts, 1));
                    // No fight may reach 100 s, and the 0.95 mark must stay below 60 s unless the
                    // gear is "first" or "old". With 70 s and 90 s, old gear passes and other gear
                    // fails.
                    Assert.True(all < 100 && (most < 60 || gear is "first" or "old"), $"{habits.Name} at {place.Feature} with {gear} gear: {most:0} s, at worst {all:0} s");
                }
        }
    }

    [Fact]
    public void Rare_fish_forgive_less()
    {
        float common = Share(FishRarityType.Common), legendary = Share(FishRarityType.Legendary);
        // The gap must be more than 15 points: 80 % against 60 % passes, 70 % against 60 % does
        // not.
        Assert.True(common > legendary + 0.15f, $"{common:P0} against {legendary:P0}");

        float Share(FishRarityType rarity)
        {
            // Both rarities start from the same seed and an angler of the same level, so that the
            // rarity is what differs.
            var (random, angler) = (new Random(7), Angler.At(Game, 1));
            return (float)Enumerable.Range(0, 200).Average(_ =>
            {
                var fish = FishSpawnUtility.CreateFish(FishFamilyType.YellowPerch, rarity, 1, Game.Catalogue, random);
                return TripLog.PlayFight(Game, angler, Beginner, fish, random).Status == EndGameStatus.Win ? 1 : 0;
            });
        }
    }
}
