/*
 * Works out and prints the tables, with one entry method for each report word. Places, Fish,
 * Fights and Lengths share a pattern: print the heading, describe the rows in a query, and let
 * PrintInOrder compute them on several threads. Career first plays whole lives in parallel, then
 * sums them up place by place on the calling thread. Each Random is seeded by row, fight or player
 * and stays within that piece of work; new code must keep to this, as Random is not made for
 * sharing between threads.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>The tables that the tool prints.</summary>
static class Reports
{
    /// <summary>Cells under their headings: names to the left, everything else to the right.</summary>
    sealed class Table(int nameWidth, params string[] headings)
    {
        /// <summary>
        /// Goes through Row, so headings and cells get the same widths.
        /// </summary>
        public string Heading => Row(headings);

        /// <summary>
        /// A column is as wide as its heading plus two, but at least 6: "won" gets 6, "minutes" 9.
        /// Blanks in front of a heading widen its column. Longer cells are not cut and push the
        /// rest along. A row may have fewer cells than headings, as in Career, but not more, since
        /// each later cell looks up its heading.
        /// </summary>
        public string Row(params IEnumerable<object> cells) =>
            string.Concat(cells.Select((cell, i) => i == 0 ? $"{cell}".PadRight(nameWidth) : $"{cell}".PadLeft(Math.Max(headings[i].Length + 2, 6))));
    }

    // ---- places

    static readonly Table PlaceTable = new(38,
        "spot", "level", "   player", "won", "broke", "gone", "no bite", "lure", "   fight", "minutes", " score", "tier", "coins/h", "levels/h");

    public static void Places(GameWorld world, Options options)
    {
        Console.WriteLine(PlaceTable.Heading);
        var rows = from place in world.Places where Contains(world.Say(place), options.Only) from habits in options.Players select (place, habits);
        PrintInOrder(rows, options, row => Place(world, row.place, row.habits, options));
    }

    static string Place(GameWorld world, Place place, Habits habits, Options options)
    {
        // Learn, Receive and Shop are not called between these trips, unlike in a career: the row
        // measures one fixed stage of the game.
        var angler = Angler.At(world, options.Level ?? place.OpensAt);
        angler.Equip(place);
        // Seed 2 and level 7 give 2007. The habits are not part of it, so different players at one
        // spot start from the same sequence.
        var random = new Random(options.Seed * 1000 + place.OpensAt);
        // ToList plays the trips once. Left lazy, every sum below would play new ones.
        var trips = Enumerable.Range(0, options.Trips ?? 200).Select(_ => TripLog.Play(world, angler, habits, place, random)).ToList();
        var casts = trips.SelectMany(trip => trip.Casts).ToList();
        // Levels are counted in parts of the angler's present level: 500 xp where 2000 are needed
        // is 0.25, and in half an hour that makes 0.50 an hour. The cast comes before the division
        // to keep the fraction.
        float hours = trips.Sum(trip => trip.Minutes) / 60, levels = (float)trips.Sum(trip => trip.Xp) / world.Levels.RequiredXpForLevel(angler.Player.Level);
        return PlaceTable.Row(world.Say(place), options.Level ?? place.OpensAt, habits.Name,
            Share(casts, EndGameStatus.Win), Share(casts, EndGameStatus.LineBreaks), Share(casts, EndGameStatus.FishEscapes),
            Share(casts, EndGameStatus.PlayerSurrender),
            $"{casts.Average(cast => cast.Lure):0}", MiddleHalf(casts.Where(cast => cast.Status == EndGameStatus.Win).Select(cast => cast.Fight)),
            $"{trips.Average(trip => trip.Minutes):0}", $"{trips.Average(trip => trip.Score):0}", $"{trips.Average(trip => trip.Tier):0.0}",
            $"{trips.Sum(trip => trip.Coins) / hours:0}", $"{levels / hours:0.00}");
    }

    /// <summary>
    /// No casts give "-" instead of a division by zero. The old gear column relies on this where
    /// nobody comes from an earlier destination.
    /// </summary>
    static string Share(IReadOnlyCollection<CastLog> casts, EndGameStatus status) =>
        casts.Count == 0 ? "-" : $"{100.0 * casts.Count(cast => cast.Status == status) / casts.Count:0}%";

    static string MiddleHalf(IEnumerable<float> seconds)
    {
        // Whole-number division picks the quarter points: of 8 sorted values, those at index 2 and
        // 6. A single value serves as both ends.
        float[] sorted = [.. seconds.Order()];
        return sorted.Length == 0 ? "-" : $"{sorted[sorted.Length / 4]:0} to {sorted[sorted.Length * 3 / 4]:0}";
    }

    // ---- fish

    static readonly Table FishTable = new(24, "fish", "level", "   player", "          common", "            rare", "            epic", "       legendary");

    public static void Fish(GameWorld world, Options options)
    {
        Console.WriteLine(FishTable.Heading);
        // A family is tried at the spot where it has its largest share; on a tie, the one that
        // opens first. Families with no share in any listed place get no row.
        var rows = from family in world.Catalogue.All<FishFamilyContent>()
            let home = world.Places.MaxBy(place => place.ShareOf(family.FishFamilyType))!
            where home.ShareOf(family.FishFamilyType) > 0 && Contains(world.Say(family.Name), options.Only)
            from habits in options.Players select (family, home, habits);
        PrintInOrder(rows, options, row =>
        {
            // One cell per rarity, in the order of the enum's values. The headings of FishTable
            // are fixed, so a new rarity needs a heading as well.
            var fights = Enum.GetValues<FishRarityType>().Select(rarity => Fights(world, row.family, rarity, row.home, row.habits, options));
            return FishTable.Row([world.Say(row.family.Name), options.Level ?? row.home.OpensAt, row.habits.Name, .. fights]);
        });
    }

    /// <summary>The share won; of a hundred lines so many that break, and so many fish that get away; the seconds of a fight that is won.</summary>
    static string Fights(GameWorld world, FishFamilyContent family, FishRarityType rarity, Place home, Habits habits, Options options)
    {
        int fights = options.Trips ?? 200;
        var angler = Angler.At(world, options.Level ?? home.OpensAt);
        // Every rarity and player starts again from the same seed, so the cells of a row do not
        // depend on each other.
        var random = new Random(options.Seed);
        var casts = new List<CastLog>();
        for (int i = 0; i < fights; i++)
        {
            var fish = FishSpawnUtility.CreateFish(family.FishFamilyType, rarity, 1, world.Catalogue, random);
            casts.Add(TripLog.PlayFight(world, angler, habits, fish, random));
        }
        // Whole-number division cuts off the rest: 2 of 3 is 66, 1 of 3 is 33, so the shares need
        // not add up to 100.
        int Of(EndGameStatus status) => 100 * casts.Count(cast => cast.Status == status) / fights;
        // DefaultIfEmpty supplies a 0 when no fight is won, as Average throws on nothing. "0 s"
        // then means no win.
        float seconds = casts.Where(cast => cast.Status == EndGameStatus.Win).Select(cast => cast.Fight).DefaultIfEmpty().Average();
        return $"{Of(EndGameStatus.Win)}% {Of(EndGameStatus.LineBreaks)}/{Of(EndGameStatus.FishEscapes)} {seconds:0} s";
    }

    // ---- fights

    static readonly Table FightTable = new(38, "spot", "level", "   beat", "blind", "watcher", "reader", "master", "steerer", "old gear", "  common", "legend", "  so long");

    /// <summary>What looking is worth: the best that closed eyes can do against eyes on the line, on the fish, and quick ones.</summary>
    public static void Fights(GameWorld world, Options options)
    {
        Console.WriteLine(FightTable.Heading);
        PrintInOrder(world.Places.Where(place => Contains(world.Say(place), options.Only)), options, place => Fights(world, place, options));
    }

    static string Fights(GameWorld world, Place place, Options options)
    {
        var angler = Angler.At(world, place.OpensAt);
        // One list of fish for the whole row: beats, lookers and old gear all meet the same ones,
        // so the columns can be compared.
        var fish = Bites(world, place, options.Trips ?? 400, new Random(options.Seed));
        var (beat, blind) = BestBeat(world, angler, fish);
        var lookers = Habits.Lookers.Select(habits => Fight(world, angler, habits, fish)).ToList();
        // The same families again, but as legendary fish. The seed is the weight of the fish that
        // is replaced, so a repeated run draws the same ones.
        var legends = Fight(world, angler, Habits.Lookers[1],
            [.. fish.Select(one => FishSpawnUtility.CreateFish(one.FishFamily, FishRarityType.Legendary, 1, world.Catalogue, new Random(one.Weight)))]);
        // Fought with the habits of the "reader" column, so the two differ only in gear. At a spot
        // with no earlier destination the list stays empty.
        var old = Newcomer(world, place) is { } newcomer ? Fight(world, newcomer, Habits.Lookers[1], fish) : [];
        // Each of the Lookers fills one cell, and FightTable has four headings for them; adding
        // one means adding a heading in the same position.
        return FightTable.Row([world.Say(place), place.OpensAt, beat, $"{blind:0%}", .. lookers.Select(casts => Share(casts, EndGameStatus.Win)), Share(old, EndGameStatus.Win),
            MiddleHalf(Won(lookers[1].Where(cast => cast.Fish!.FishRarity == FishRarityType.Common))), Share(legends, EndGameStatus.Win), MiddleHalf(Won(legends))]);
    }

    /// <summary>Who comes with the gear that did at the last spot of the destination before.</summary>
    public static Angler? Newcomer(GameWorld world, Place place) =>
        world.Places.LastOrDefault(other => other.OpensAt < place.OpensAt && other.Destination != place.Destination) is { } before ? Angler.At(world, before.OpensAt) : null;

    static IEnumerable<float> Won(IEnumerable<CastLog> casts) => casts.Where(cast => cast.Status == EndGameStatus.Win).Select(cast => cast.Fight);

    /// <summary>What swims there, at all times of the day.</summary>
    public static List<FishSpawnDataDto> Bites(GameWorld world, Place place, int amount, Random random)
    {
        var fish = new List<FishSpawnDataDto>();
        // Each round draws a new time of day, while the weather is the first one listed for the
        // destination. The loop ends only if SpawnSpot keeps giving fish.
        while (fish.Count < amount)
            fish.AddRange(FishSpawnUtility.SpawnSpot(place.Spot, FishingTripUtility.GenerateTimeOfDay(random), place.Destination.WeatherChances[0].Weather, world.Catalogue,
                random));
        // A round can give more than is needed: with 18 of 20 there and 5 more coming, the last 3
        // are dropped.
        return fish[..amount];
    }

    /// <summary>
    /// The position in the list is the seed, so fish 5 gets the same starting luck whoever fights
    /// it. The --seed option reaches these fights only through the choice of fish.
    /// </summary>
    public static List<CastLog> Fight(GameWorld world, Angler angler, Habits habits, IReadOnlyList<FishSpawnDataDto> fish) =>
        [.. fish.Select((one, i) => Fight(world, angler, one, i, random => new Bot(habits, random).Fight, habits.Steers))];

    /// <summary>
    /// Takes a maker of hands instead of finished hands, so each fight can have a new Bot that
    /// draws from the fight's own Random. The hook is set as Great for all, which leaves the reel
    /// to decide the outcome.
    /// </summary>
    static CastLog Fight(GameWorld world, Angler angler, FishSpawnDataDto fish, int seed, Func<Random, Func<ReelPhase, float>> hands, bool isExpert = false)
    {
        var random = new Random(seed);
        return TripLog.PlayReel(world, angler, hands(random), HookPrecision.Great, fish, random, isExpert);
    }

    /// <summary>Which of all beats lands the most. First a few fish for all, then all fish for the best few.</summary>
    public static (Beat Beat, float Won) BestBeat(GameWorld world, Angler angler, IReadOnlyList<FishSpawnDataDto> fish)
    {
        // The share of wins among the first fish, as an average of ones and zeros. If there are
        // fewer than asked for, it uses those there are, but an empty list makes Average throw.
        float Landed(Beat beat, int amount) => fish.Take(amount).Select((one, i) =>
            Fight(world, angler, one, i, _ => beat.Fight).Status == EndGameStatus.Win ? 1f : 0).Average();
        // Trying every beat on every fish would cost far more: 100 beats and 400 fish would be
        // 40000 fights, against 6000 plus 3200 this way. The price is that a beat outside the best
        // eight after 60 fish is out for good. On a tie, the one that did better in the first
        // round wins.
        return Beat.All.OrderByDescending(beat => Landed(beat, 60)).Take(8).Select(beat => (beat, Landed(beat, fish.Count))).MaxBy(result => result.Item2);
    }

    // ---- lengths

    static readonly Table LengthTable = new(38, ["spot", "   gear", .. Habits.Steady.Select(habits => $"{habits.Name,15}")]);

    /// <summary>How long fights last, won or lost, with gear from too weak to strong.</summary>
    public static void Lengths(GameWorld world, Options options)
    {
        Console.WriteLine(LengthTable.Heading);
        var rows = from place in world.Places where Contains(world.Say(place), options.Only) from gear in Gear(world, place) select (place, gear.Name, gear.Angler);
        PrintInOrder(rows, options, row =>
        {
            // Drawn from the same seed for each gear, so all rows of a spot face the same fish.
            var fish = Bites(world, row.place, options.Trips ?? 400, new Random(options.Seed));
            // Length takes its three times by position in the sorted fights, rounded down: of 400,
            // those at index 199, 379 and 399. Lost fights count too.
            return LengthTable.Row([world.Say(row.place), row.Name, .. Habits.Steady.Select(habits => Length(Fight(world, row.Angler, habits, fish)))]);
        });
    }

    /// <summary>The first of all, that of the destination before, what fits, and what does eight levels later.</summary>
    public static IEnumerable<(string Name, Angler Angler)> Gear(GameWorld world, Place place)
    {
        yield return ("first", Angler.At(world, 1));
        // Spots with no earlier destination have no such row, so they get three instead of four.
        if (Newcomer(world, place) is { } newcomer) yield return ("old", newcomer);
        yield return ("fitting", Angler.At(world, place.OpensAt));
        yield return ("strong", Angler.At(world, place.OpensAt + 8));
    }

    /// <summary>The share won; then the seconds of the middle one of all fights, of the one in twenty that takes longest, and of the longest.</summary>
    static string Length(List<CastLog> casts) => $"{Share(casts, EndGameStatus.Win)} {Seconds(casts, 0.5f):0}/{Seconds(casts, 0.95f):0}/{Seconds(casts, 1):0}";

    /// <summary>When that part of them is over.</summary>
    public static float Seconds(List<CastLog> casts, float part) => casts.Select(cast => cast.Fight).Order().ElementAt((int)((casts.Count - 1) * part));

    // ---- career

    static readonly Table CareerTable = new(38, "opens", "level", " hours", "day", "trips", "  gear", " wants", "ready after", "won in the first 3 trips");

    public static void Career(GameWorld world, Options options)
    {
        // The array is made at full size first; each worker then writes only its own slot, so no
        // lock is needed.
        var careers = new Career[options.Trips ?? 20];
        Parallel.For(0, careers.Length, new() { MaxDegreeOfParallelism = options.Threads },
            i => careers[i] = Simulate.Career.Live(world, options, new Random(options.Seed * 1000 + i)));

        Console.WriteLine($"{careers.Length} players, {options.Minutes} minutes a day. Half of them are sooner there, half later.\n\n{CareerTable.Heading}");
        foreach (var place in world.Places)
        {
            // Players who never got there give null, which OfType drops. The medians below are
            // thus taken only over those who arrived.
            var there = careers.Select(career => career.Openings.GetValueOrDefault(place)).OfType<Opening>().ToList();
            // Take stands inside the query for each career, so each player adds up to three trips
            // of his own.
            var casts = careers.SelectMany(career => career.Trips.Where(trip => trip.Place == place).Take(3)).SelectMany(trip => trip.Casts).ToList();
            // More than half must have arrived: of 20 players, 10 are too few and 11 are enough.
            if (there.Count <= careers.Length / 2) Console.WriteLine(CareerTable.Row(world.Say(place), place.OpensAt, $"not in {Simulate.Career.Days} days"));
            else
                Console.WriteLine(CareerTable.Row(world.Say(place), place.OpensAt, $"{Median(there.Select(one => one.Hours)):0.0}",
                    Median(there.Select(one => (float)one.Day)), Median(there.Select(one => (float)one.Trips)), Median(there.Select(one => (float)one.GearScore)),
                    place.Destination.RecommendedGearScore, Ready(careers, place), Share(casts, EndGameStatus.Win)));
        }

        Console.WriteLine("\nThe first of them:");
        foreach (string line in careers[0].Diary) Console.WriteLine(line);
    }

    /// <summary>Trips, for the middle one of all players.</summary>
    static string Ready(Career[] careers, Place place)
    {
        // Those who were never ready count as infinity and sort last. Unlike the other medians
        // this one covers all players, so of 20 at least 11 must be ready for a number to appear.
        float trips = Median(careers.Select(career => career.Ready.TryGetValue(place, out int after) ? after : float.PositiveInfinity));
        return float.IsFinite(trips) ? $"{trips}" : "never";
    }

    /// <summary>
    /// For an even count this is the upper of the two middle values: of 4, the third. It needs at
    /// least one value, and it goes through the sequence twice.
    /// </summary>
    static float Median(IEnumerable<float> values) => values.Order().ElementAt(values.Count() / 2);

    static bool Contains(string name, string wanted) => name.Contains(wanted, StringComparison.OrdinalIgnoreCase);

    /// <summary>Works on several rows at once, and prints each as soon as those before it are out.</summary>
    static void PrintInOrder<T>(IEnumerable<T> rows, Options options, Func<T, string> write)
    {
        // AsOrdered keeps the order of the rows, and NotBuffered hands each line over once its
        // turn has come instead of collecting them. The write function runs on worker threads, so
        // it should return its text and leave the printing to the loop below.
        var lines = rows.AsParallel().AsOrdered().WithDegreeOfParallelism(options.Threads).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(write);
        foreach (string line in lines) Console.WriteLine(line);
    }
}
