/*
 * Plays one player's life day by day and keeps what the career report later compares across many
 * players. Live owns the loop: each day starts with the login gift, then rounds of noting,
 * choosing, equipping, playing, learning, receiving and shopping follow until the minutes are used
 * up or no good place is near. The order counts, because the level, coins and gear from one trip
 * decide where the next may go. Choose can spend a ticket and move the clock, so it runs once per
 * round.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>The moment at which a place has opened.</summary>
sealed record Opening(int Trips, float Hours, int Day, int GearScore);

/// <summary>A player's life with the game, from the first day on.</summary>
sealed class Career
{
    public const int Days = 60;
    const int TripsOfABeginner = 25;

    /// <summary>
    /// Keyed by Place, a record, so lookups compare its values. TryAdd in Note keeps the first
    /// sighting and ignores later ones.
    /// </summary>
    public Dictionary<Place, Opening> Openings { get; } = [];
    /// <summary>The trips after which a place was open and the gear as good as it recommends.</summary>
    public Dictionary<Place, int> Ready { get; } = [];
    public List<TripLog> Trips { get; } = [];
    public List<string> Diary { get; } = [];

    public static Career Live(GameWorld world, Options options, Random random)
    {
        var career = new Career();
        var angler = new Angler(world);
        var rested = new Dictionary<string, float>(); // minutes of the day from which a destination is open again
        float hours = 0;
        for (int day = 1; day <= Days; day++)
        {
            Login(world, angler, day);
            rested.Clear();
            // The clock moves only by trips and by the waits in Choose. The last trip may run past
            // the limit.
            for (float minute = 0; minute < options.Minutes;)
            {
                career.Note(world, angler, hours, day);
                if (Choose(world, angler, rested, ref minute) is not { } place) break; // everything rests, and the player does something else
                // A single chosen player keeps his habits for life. Otherwise trips 1 to 25 use
                // the first habits and later ones the second.
                var habits = options.Players.Length == 1 ? options.Players[0] : Habits.All[career.Trips.Count < TripsOfABeginner ? 0 : 1];
                angler.Equip(place);
                var trip = TripLog.Play(world, angler, habits, place, random);
                career.Trips.Add(trip);
                minute += trip.Minutes;
                hours += trip.Minutes / 60;
                // The clock already includes the trip, so the cooldown counts from its end: minute
                // 12 and 600 seconds give 22.
                rested[place.DestinationId] = minute + world.Globals.DestinationSystem.DestinationCooldown / 60f;
                // Taken before the rewards, so the diary shows the level the trip was played at.
                // Coins are compared before Shop, or purchases would lower the earnings.
                int level = angler.Player.Level, coins = angler.Coins;
                angler.Learn(trip.Xp);
                // Tiers count from 1 and the list from 0; tier 0 earns nothing.
                if (trip.Tier > 0) angler.Receive(place.Destination.ScoreRewardList[trip.Tier - 1], random);
                int earned = angler.Coins - coins, seen = angler.Diary.Count;
                angler.Shop(Favourite(world, angler));
                int landed = trip.Casts.Count(cast => cast.Status == EndGameStatus.Win);
                string bought = angler.Diary.Count > seen ? $"  -> {string.Join(", ", angler.Diary.Skip(seen))}" : "";
                career.Diary.Add($"day {day,-3}{hours,5:0.0} h  level {level,-3}{world.Say(place),-38}" +
                    $"{landed,3} of {trip.Casts.Count} landed, tier {trip.Tier}, {earned,6} coins{bought}");
            }
        }
        return career;
    }

    void Note(GameWorld world, Angler angler, float hours, int day)
    {
        foreach (var place in world.Places.Where(angler.HasOpened))
        {
            Openings.TryAdd(place, new(Trips.Count, hours, day, angler.GearScore));
            if (angler.GearScore >= place.Destination.RecommendedGearScore) Ready.TryAdd(place, Trips.Count);
        }
    }

    static void Login(GameWorld world, Angler angler, int day)
    {
        // Day 1 takes gift 0, day 7 gift 6, and day 8 starts over.
        var gift = world.Catalogue.Get<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(world.Content.WeeksAt(angler.Player.Level)[0].Id)).Rewards[(day - 1) % 7];
        angler.Receive(new RewardDto { SC = gift.SoftCurrency, Tickets = gift.BookingTickets, RewardList = gift.LureId.Length > 0 ? [gift.LureId] : [] });
    }

    /// <summary>The newest place for which the gear is good enough, as the map says.</summary>
    public static Place Favourite(GameWorld world, Angler angler) =>
        world.Places.LastOrDefault(place => angler.HasOpened(place) && place.Destination.RecommendedGearScore <= angler.GearScore * 1.1f) ?? world.Places[0];

    /// <summary>The best place that is open; a ticket for the favourite one, while there are enough; otherwise a short wait.</summary>
    public static Place? Choose(GameWorld world, Angler angler, Dictionary<string, float> rested, ref float minute)
    {
        const float patience = 5;
        float now = minute;
        var favourite = Favourite(world, angler);
        if (RestedAt(favourite) <= now) return favourite;
        // The last ticket is kept: with two, one is spent; with one, the search goes on.
        if (angler.Tickets > 1)
        {
            angler.Pay(KestroCurrency.BookingTickets, -1);
            return favourite;
        }
        var good = world.Places.Where(place => angler.HasOpened(place) && place.Destination.RecommendedGearScore <= angler.GearScore * 1.1f).ToList();
        if (good.FindLast(place => RestedAt(place) <= now) is { } other) return other;
        // The count is tested first because Min throws on an empty list. At minute 30, an opening
        // at 34 is waited for, one at 36 ends the day.
        if (good.Count == 0 || good.Min(RestedAt) > now + patience) return null;
        minute = good.Min(RestedAt);
        return good.MinBy(RestedAt);

        float RestedAt(Place place) => rested.GetValueOrDefault(place.DestinationId);
    }
}
