using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>The tables that the tool prints.</summary>
static class Reports
{
    // ---- places

    public static void Places(GameWorld world, Options options)
    {
        Console.WriteLine($"{"spot",-38}{"level",6}{"player",11}{"won",6}{"broke",7}{"gone",6}{"no bite",9}{"lure",6}{"fight",10}{"trip",9}{"score",8}{"tier",6}{"coins/h",9}{"levels/h",10}");
        var rows = from place in world.Places where world.Say(place).Contains(options.Only, StringComparison.OrdinalIgnoreCase)
            from habits in options.Players select (place, habits);
        PrintInOrder(rows, options, row => Place(world, row.place, row.habits, options));
    }

    static string Place(GameWorld world, Place place, Habits habits, Options options)
    {
        var angler = Angler.At(world, place.OpensAt);
        angler.Equip(place);
        var random = new Random(options.Seed * 1000 + place.OpensAt);
        var trips = Enumerable.Range(0, options.Trips ?? 200).Select(_ => TripLog.Play(world, angler, habits, place, random)).ToList();
        var casts = trips.SelectMany(trip => trip.Casts).ToList();
        float hours = trips.Sum(trip => trip.Minutes) / 60;
        string Share(Func<CastLog, bool> isSo) => $"{100.0 * casts.Count(isSo) / casts.Count:0}%";
        return $"{world.Say(place),-38}{place.OpensAt,6}{habits.Name,11}{Share(cast => cast.Status == EndGameStatus.Win),6}{Share(cast => cast.Status == EndGameStatus.LineBreaks),7}" +
            $"{Share(cast => cast.Status == EndGameStatus.FishEscapes),6}{Share(cast => cast.Status is EndGameStatus.PlayerSurrender or EndGameStatus.None),9}" +
            $"{casts.Average(cast => cast.Lure),6:0}{MiddleHalf(casts.Where(cast => cast.Status == EndGameStatus.Win).Select(cast => cast.Fight)),10}" +
            $"{trips.Average(trip => trip.Minutes),5:0} min{trips.Average(trip => trip.Score),8:0}{trips.Average(trip => trip.Tier),6:0.0}" +
            $"{trips.Sum(trip => trip.Coins) / hours,9:0}{trips.Sum(trip => trip.Xp) / hours / world.Levels.RequiredXpForLevel(angler.Player.Level),10:0.0}";
    }

    static string MiddleHalf(IEnumerable<float> seconds)
    {
        float[] sorted = [.. seconds.Order()];
        return sorted.Length == 0 ? "-" : $"{sorted[sorted.Length / 4]:0} to {sorted[sorted.Length * 3 / 4]:0}";
    }

    // ---- fish

    public static void Fish(GameWorld world, Options options)
    {
        Console.WriteLine($"{"fish",-25}{"level",6}{"player",11}{"common",14}{"rare",14}{"epic",14}{"legendary",14}");
        var rows = from family in world.Catalogue.All<FishFamilyContent>()
            let home = world.Places.MaxBy(place => place.ShareOf(family.FishFamilyType))!
            where home.ShareOf(family.FishFamilyType) > 0 && family.Name.Contains(options.Only, StringComparison.OrdinalIgnoreCase)
            from habits in options.Players select (family, home, habits);
        PrintInOrder(rows, options, row => $"{row.family.Name,-25}{row.home.OpensAt,6}{row.habits.Name,11}" +
            string.Concat(row.family.RarityBalancing.Select(rarity => $"{Fights(world, row.family, rarity.FishRarity, row.home, row.habits, options),14}")));
    }

    /// <summary>The share won, and the seconds that it takes.</summary>
    static string Fights(GameWorld world, FishFamilyContent family, FishRarityType rarity, Place home, Habits habits, Options options)
    {
        int fights = options.Trips ?? 200;
        var gear = EquippedGear.Of(Angler.At(world, home.OpensAt).Player).Stats;
        var families = new FishFamilies(world.Catalogue);
        var random = new Random(options.Seed);
        var won = new List<float>();
        for (int i = 0; i < fights; i++)
        {
            var fish = new FishData(FishSpawnUtility.CreateFish(family.FishFamilyType, rarity, 1, world.Catalogue, random), families.Find(family.FishFamilyType), gear, world.Rules, random);
            var fight = new ReelPhase(world.Rules, fish, gear, random, GreenAreaDistanceMeter.GetInitialDistance(world.Rules, random));
            var bot = new Bot(habits, random);
            bot.Fight(fight, world.Rules.HookPhase.GetBonusConfig(bot.Hook(world.Rules.HookPhase, new(10)).Grade)?.DistanceBonus ?? 0);
            if (fight.Status == EndGameStatus.Win) won.Add(fight.Seconds);
        }
        return won.Count == 0 ? "0%" : $"{100 * won.Count / fights}%, {won.Average():0} s";
    }

    // ---- career

    public static void Career(GameWorld world, Options options)
    {
        int players = options.Trips ?? 20;
        var careers = new Career[players];
        Parallel.For(0, players, new() { MaxDegreeOfParallelism = options.Threads }, i => careers[i] = Simulate.Career.Live(world, options, new Random(options.Seed * 1000 + i)));

        Console.WriteLine($"{players} players, {options.Minutes} minutes a day. Half of them are sooner there, half later.\n");
        Console.WriteLine($"{"opens",-38}{"level",6}{"hours",8}{"day",6}{"gear",9}{"wants",9}{"won in its first 3 trips",26}");
        foreach (var place in world.Places)
        {
            var there = careers.Select(career => career.Openings.GetValueOrDefault(place)).OfType<Opening>().ToList();
            if (there.Count <= players / 2)
            {
                Console.WriteLine($"{world.Say(place),-38}{place.OpensAt,6}   not within {Simulate.Career.Days} days");
                continue;
            }
            var casts = careers.SelectMany(career => career.Trips.Where(trip => trip.Place == place).Take(3)).SelectMany(trip => trip.Casts).ToList();
            string won = casts.Count == 0 ? "-" : $"{100.0 * casts.Count(cast => cast.Status == EndGameStatus.Win) / casts.Count:0}%";
            Console.WriteLine($"{world.Say(place),-38}{place.OpensAt,6}{Median(there.Select(one => one.Hours)),8:0.0}{Median(there.Select(one => (float)one.Day)),6:0}" +
                $"{Median(there.Select(one => (float)one.GearScore)),9:0}{place.Destination.RecommendedGearScore,9}{won,26}");
        }

        Console.WriteLine("\nThe first of them:");
        foreach (string line in careers[0].Diary) Console.WriteLine(line);
    }

    static float Median(IEnumerable<float> values) => values.Order().ElementAt(values.Count() / 2);

    /// <summary>Works on several rows at once, and prints each as soon as those before it are out.</summary>
    static void PrintInOrder<T>(IEnumerable<T> rows, Options options, Func<T, string> write)
    {
        foreach (string line in rows.AsParallel().AsOrdered().WithDegreeOfParallelism(options.Threads).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(write)) Console.WriteLine(line);
    }
}
