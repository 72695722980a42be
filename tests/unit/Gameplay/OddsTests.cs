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
    static readonly Habits Beginner = Habits.All[0], Practised = Habits.All[1];

    static List<TripLog> Trips(Place place, Habits habits, int trips = 15)
    {
        var angler = Angler.At(Game, place.OpensAt);
        angler.Equip(place);
        var random = new Random(7);
        return [.. Enumerable.Range(0, trips).Select(_ => TripLog.Play(Game, angler, habits, place, random))];
    }

    static float Won(IEnumerable<TripLog> trips) => (float)trips.SelectMany(trip => trip.Casts).Average(cast => cast.Status == EndGameStatus.Win ? 1 : 0);

    [Fact]
    public void New_players_win_most_of_their_first_fights_in_a_quarter_of_a_minute_or_a_little_more()
    {
        var trips = Trips(Game.Places[0], Beginner);
        Assert.InRange(Won(trips), 0.8f, 0.98f);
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
    public void Rare_fish_forgive_less()
    {
        float common = Share(FishRarityType.Common), legendary = Share(FishRarityType.Legendary);
        Assert.True(common > legendary + 0.15f, $"{common:P0} against {legendary:P0}");

        float Share(FishRarityType rarity)
        {
            var (random, angler) = (new Random(7), Angler.At(Game, 1));
            return (float)Enumerable.Range(0, 200).Average(_ =>
            {
                var fish = FishSpawnUtility.CreateFish(FishFamilyType.YellowPerch, rarity, 1, Game.Catalogue, random);
                return TripLog.PlayFight(Game, angler, Beginner, fish, random).Status == EndGameStatus.Win ? 1 : 0;
            });
        }
    }
}
