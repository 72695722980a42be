using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Simulate;

namespace Kestro.Economy;

/// <summary>What a player of a level is given beside fishing, held against an hour at the newest spot that is open to him. All is worth what the shop asks for it.</summary>
/// <param name="Coins">from the smallest to the largest gift of a day</param>
/// <param name="Day">an average day's gift</param>
/// <param name="Event">an event's first prize</param>
/// <param name="Season">the first prize on a season's board</param>
sealed record Gifts(int Level, float Hour, (int Least, int Most) Coins, float Day, float Event, float Season)
{
    const int PriceOfPlatinum = 50;

    /// <summary>The first and the last level of all waters, and those between that say most.</summary>
    static readonly int[] Levels = [1, 4, 5, 10, 11, 18, 20, 27, 28, 30, 40];

    /// <summary>
    /// A day's gift is worth some minutes of fishing, whatever level somebody has reached, and a first place half an hour or so. Less isn't worth coming back for,
    /// and with more nobody needs to fish.
    /// </summary>
    public static IEnumerable<string> Print(GameWorld world)
    {
        Console.WriteLine($"{"level",5}{"coins an hour",15}{"coins a day",14}{"a day's gift",14}{"event's first",15}{"season's first",16}  in coins, and in minutes of fishing");
        foreach (var gifts in Levels.AsParallel().AsOrdered().Select(level => At(world, level)))
        {
            Console.WriteLine($"{gifts.Level,5}{gifts.Hour,15:0}{$"{gifts.Coins.Least}-{gifts.Coins.Most}",14}{Say(gifts.Day),14}{Say(gifts.Event),15}{Say(gifts.Season),16}");
            foreach (var (name, worth, least, most) in new[] { ("a day's gift", gifts.Day, 10, 40), ("an event's first prize", gifts.Event, 20, 80), ("a season's", gifts.Season, 15, 60) })
                if (Minutes(worth) is var minutes && (minutes < least || minutes > most))
                    yield return $"at level {gifts.Level} {name} is worth {minutes:0} minutes of fishing, not {least} to {most}";

            string Say(float worth) => $"{worth:0} {Minutes(worth),3:0}'";
            float Minutes(float worth) => worth / gifts.Hour * 60;
        }
        Console.WriteLine();
    }

    static Gifts At(GameWorld world, int level)
    {
        var days = world.Content.WeeksAt(level).SelectMany(week =>
            world.Catalogue.Get<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(week.Id)).Rewards.Select(day => (week.Weight, Gift: day))).ToList();
        int[] coins = [.. days.Select(day => day.Gift.SoftCurrency).Where(amount => amount > 0)];
        return new(level, CoinsAnHour(world, Angler.At(world, level), world.Places.Last(place => place.OpensAt <= level)), (coins.Min(), coins.Max()),
            days.Sum(day => day.Weight * Worth(day.Gift)) / days.Sum(day => day.Weight), FirstOf("Event"), FirstOf("Season"));

        float Worth(DailyLoginDayRewardsDto day) =>
            day.SoftCurrency + day.HardCurrency * PriceOfPlatinum + new[] { day.LureId, day.GearBoxId }.Where(id => id.Length > 0).Sum(id => world.Prices[id]);

        float FirstOf(string board) => world.Content.PrizesAt(level, board)[0].Rewards.HC * PriceOfPlatinum;
    }

    public static float CoinsAnHour(GameWorld world, Angler angler, Place place)
    {
        const int trips = 60;
        angler.Equip(place);
        var random = new Random(1);
        var fished = Enumerable.Range(0, trips).Select(_ => TripLog.Play(world, angler, Habits.All[1], place, random)).ToList();
        return fished.Sum(trip => trip.Coins) / fished.Sum(trip => trip.Minutes) * 60;
    }
}
