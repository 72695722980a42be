/*
 * Builds the destinations, then completes them from the tables that refer to them. Read adds each
 * destination to the draft first; ReadSpots and ReadTiers find it again through Destination and
 * append to its lists, so the order of rows numbers the spots and tiers. ReadZones runs before
 * ReadSpots because Shoal checks its names against the zones. For each hour and each weather Fish
 * works out who bites at a spot, and ShareOut turns that into shares. The fish families must be in
 * the draft's catalogue before Read runs, or Fish leaves them out.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>Destinations with their spots, who bites there and when, and what a trip's score pays.</summary>
static class PlaceTables
{
    /// <summary>
    /// The habits need an entry for each family that a spot names and the catalogue holds, since
    /// they are indexed without a check.
    /// </summary>
    public static void Read(Draft draft, IReadOnlyDictionary<FishFamilyType, Habits> habits)
    {
        foreach (var row in draft.Rows("places/destinations.csv"))
        {
            string id = row.Need("Id");
            draft.Say(row, "DESTINATION_" + id);
            draft.Show(row, $"places/cards/{row.Whole("Art")}.jpg");
            draft.Add(row, ContentIdFinder.FishingDestination(id), new FishingDestinationContent
            {
                Name = "DESTINATION_" + id, ArtId = row.Whole("Art"), RecommendedGearScore = row.Whole("GearScore"),
                WorldMapPosition = new Float2Custom { X = row.Number("MapX"), Y = row.Number("MapY") }, WorldMapAlignment = row.One<Alignment>("Label"),
                WeatherChances =
                [
                    .. Enum.GetValues<WeatherCondition>().Select(w => new WeatherConditionChance { Weather = w, Chance = row.Number(w.ToString()) }),
                ],
            });
        }
        ReadSpots(draft, habits, ReadZones(draft));
        ReadTiers(draft);
    }

    /// <summary>The zones around the lure, and the names by which shoals know them.</summary>
    static HashSet<string> ReadZones(Draft draft)
    {
        var zones = new Dictionary<string, ZoneInfoDto>();
        foreach (var row in draft.Rows("places/zones.csv"))
        {
            string id = row.Need("Id");
            var (from, to) = row.Range("Angles");
            if (row.Words("Rarities").Distinct().Count() != 4) row.Wrong("'Rarities' names all four, the one that comes here first at the front");
            // TryAdd keeps the first zone of an id. A second one is still read to its end, so its
            // bad cells are reported too.
            if (!zones.TryAdd(id, new ZoneInfoDto
            {
                Id = id, MinRangeAngle = from, MaxRangeAngle = to, OrbitIndex = row.Whole("Orbit"),
                RarityPriority = [.. row.Words("Rarities").Select(name => row.One<Rarity>("Rarities", name))],
            })) row.Wrong($"there are two zones '{id}'");
        }
        draft.Add(ContentIdFinder.ZoneSystem(), new ZoneSystemContent { ZoneInfos = [.. zones.Values] });
        return [.. zones.Keys];
    }

    /// <summary>A spot has a card, and a large picture for each hour in each weather.</summary>
    static void ShowSpot(Draft draft, Table.Row row, string spot)
    {
        draft.Show(row, $"places/cards/{spot}.jpg");
        foreach (var time in Enum.GetValues<TimeOfDay>())
            foreach (var weather in Enum.GetValues<WeatherCondition>())
                draft.Show(row, $"places/hours/{spot}-{time}-{weather}.webp");
    }

    static void ReadSpots(Draft draft, IReadOnlyDictionary<FishFamilyType, Habits> habits, HashSet<string> zones)
    {
        foreach (var row in draft.Rows("places/spots.csv"))
        {
            if (Destination(draft, row) is not { } destination) continue;
            // The count before adding is the spot's number: the first spot of destination 2 gets
            // the key DESTINATION_2_0. A 'Spot' that differs is reported, but key and pictures
            // still follow the count.
            string key = $"{destination.Name}_{destination.Spots.Count}";
            if (row.Whole("Spot") != destination.Spots.Count) row.Wrong("a destination's spots are numbered from 0 in their order");
            draft.Say(row, key);
            if (row.Text("Destination") != LessonPlace.Id) ShowSpot(draft, row, $"{destination.ArtId}-{destination.Spots.Count}");
            var spot = new FishingSpot
            {
                Name = key, LockTextBase = "SPOT_OPENS_AT_LEVEL", Shoals = [.. row.Need("Shoals").Split('|').Select(shoal => Shoal(row, shoal, zones))],
            };
            // Split yields at least one part even for an empty cell, which Need has reported by
            // then, so only the upper end is checked here.
            if (spot.Shoals.Count > 4) row.Wrong("a spot has one to four shoals");
            // Fish reads the same cells for each hour and again for each weather. Mistakes counts
            // a repeated report once, so a bad cell is still named a single time.
            foreach (var time in Enum.GetValues<TimeOfDay>())
                spot.FishChance.Add(new() { TimeOfDay = time, FishFrequency = Fish(draft, row, type => habits[type].Times[time]) });
            foreach (var weather in Enum.GetValues<WeatherCondition>())
                spot.WeatherChance.Add(new() { Weather = weather, FishFrequency = Fish(draft, row, type => habits[type].Weathers[weather]) });
            destination.Spots.Add(spot);
        }
    }

    /// <summary>"Near 2 Far 1": a fish for each place in each zone.</summary>
    static SpotShoals Shoal(Table.Row row, string text, HashSet<string> zones)
    {
        var places = row.Pairs("Shoals", text);
        foreach (var (zone, _) in places)
            if (!zones.Contains(zone)) row.Wrong($"there is no zone '{zone}'");
        // "Near 2 Far 1" becomes Near, Near, Far. The cast cuts off a fraction, so "Near 2.5" also
        // gives two.
        return new SpotShoals { Zones = [.. places.SelectMany(place => Enumerable.Repeat(place.Name, (int)place.Number))] };
    }

    /// <summary>
    /// Who bites: as often as the spot says, times what the family makes of the hour or the weather. Its rarities are those that it has weights for.
    /// </summary>
    static List<FishFrequency> Fish(Draft draft, Table.Row row, Func<FishFamilyType, float> likes)
    {
        var fish = new List<FishFrequency>();
        foreach (var (name, bites) in row.Pairs("Fish"))
        {
            var type = row.One<FishFamilyType>("Fish", name);
            if (draft.Catalogue.Find<FishFamilyContent>(ContentIdFinder.FishFamily(((int)type).ToString())) is not { } family) continue;
            // The family says which rarities it has, and the spot's columns of the same names give
            // their weights. A weight of 0 or a missing column keeps a rarity out.
            var rarities = family.RarityBalancing.Select(range => range.FishRarity)
                .Select(rarity => new FishRarityFrequency { FishRarity = rarity, Frequency = row.Number(rarity.ToString()) })
                .Where(rarity => rarity.Frequency > 0).ToList();
            if (rarities.Count == 0) row.Wrong($"{type} has no weight for any rarity that bites here");
            float frequency = bites * likes(type);
            // A habit of 0 keeps the family away at that hour or in that weather, and ShareOut
            // divides the half among the others. Dropping zeros here also means that the sum it
            // divides by is above 0 whenever there are fish.
            if (frequency > 0) fish.Add(new FishFrequency { FishFamilyId = type, BaseFrequency = frequency, RarityFrequencies = rarities });
        }
        ShareOut(fish);
        return fish;
    }

    /// <summary>The hour gives half of all bites and the weather the other half, in whole hundredths: so what players see of a spot adds up to 100 %.</summary>
    static void ShareOut(List<FishFrequency> fish)
    {
        const int half = 50;
        float all = fish.Sum(one => one.BaseFrequency);
        // The exact shares are noted before the next line overwrites the frequencies that they
        // come from.
        var exact = fish.ToDictionary(one => one, one => half * one.BaseFrequency / all);
        // Rounds down, but leaves each fish at least 1. Weights of 5, 3 and 1 have exact shares of
        // about 27.8, 16.7 and 5.6 and start with 27, 16 and 5.
        foreach (var one in fish) one.BaseFrequency = MathF.Max(1, MathF.Floor(exact[one]));
        // Brings the sum to 50 in steps of 1, each at the fish furthest from its exact share in
        // that direction. The example lacks 2 and ends at 28, 17 and 5. Weights of 98, 1 and 1
        // start at 49, 1 and 1, which is one too many; a fish at 1 can't give any, so the first
        // drops to 48. Without fish there is nobody to take the 50, hence the check of Count.
        for (float left = half - fish.Sum(one => one.BaseFrequency); left != 0 && fish.Count > 0; left -= MathF.Sign(left))
            fish.Where(one => left > 0 || one.BaseFrequency > 1).MaxBy(one => (exact[one] - one.BaseFrequency) * MathF.Sign(left))!.BaseFrequency += MathF.Sign(left);
    }

    static void ReadTiers(Draft draft)
    {
        foreach (var row in draft.Rows("places/tiers.csv"))
        {
            if (Destination(draft, row) is not { } destination) continue;
            // Milestones count from 1 in the order of the rows, separately for each destination.
            var tier = new DestinationScoreRewardItem
            {
                NeededScore = row.Whole("Score"), Milestone = destination.ScoreRewardList.Count + 1, SoftCurrency = row.Whole("Coins"),
                TimedGearBoxId = row.Text("Box"), GearBoxRewards = row.Text("Gear"),
            };
            if (destination.ScoreRewardList is [.., var last] && last.NeededScore >= tier.NeededScore) row.Wrong("a tier needs more than the one before it");
            if (tier.TimedGearBoxId.Length > 0) draft.Refer(row, ContentIdFinder.GearBox(tier.TimedGearBoxId));
            if (tier.GearBoxRewards.Length > 0)
            {
                string[] parts = tier.GearBoxRewards.Split(':');
                // The cell is stored as plain text. Its parts are read here only to report a bad
                // one, and the two names only once the form is right.
                if (parts.Length != 3 || !int.TryParse(parts[2], out _)) row.Wrong("'Gear' reads like Lure:Common:1");
                else (_, _) = (row.One<GearType>("Gear", parts[0]), row.One<Rarity>("Gear", parts[1]));
            }
            destination.ScoreRewardList.Add(tier);
        }
    }

    /// <summary>
    /// Null means that the catalogue has no such destination; the callers then skip the row.
    /// </summary>
    static FishingDestinationContent? Destination(Draft draft, Table.Row row)
    {
        string id = ContentIdFinder.FishingDestination(row.Need("Destination"));
        draft.Refer(row, id);
        return draft.Catalogue.Find<FishingDestinationContent>(id);
    }
}
