using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>Destinations with their spots, who bites there and when, and what a trip's score pays.</summary>
static class PlaceTables
{
    public static void Read(Draft draft)
    {
        foreach (var row in draft.Rows("places/destinations.csv"))
        {
            string id = row.Need("Id");
            draft.Say(row, "DESTINATION_" + id);
            draft.Add(row, ContentIdFinder.FishingDestination(id), new FishingDestinationContent
            {
                Name = "DESTINATION_" + id, ArtId = row.Whole("Art"), RecommendedGearScore = row.Whole("GearScore"),
                WorldMapPosition = new Float2Custom { X = row.Number("MapX"), Y = row.Number("MapY") }, WorldMapAlignment = row.One<Alignment>("Label"),
                WeatherChances = [.. Enum.GetValues<WeatherCondition>().Select(w => new WeatherConditionChance { Weather = w, Chance = row.Number(w.ToString()) })],
            });
        }
        ReadSpots(draft, ReadZones(draft));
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
            if (!zones.TryAdd(id, new ZoneInfoDto
            {
                Id = id, MinRangeAngle = from, MaxRangeAngle = to, OrbitIndex = row.Whole("Orbit"),
                RarityPriority = [.. row.Words("Rarities").Select(name => row.One<Rarity>("Rarities", name))],
            })) row.Wrong($"there are two zones '{id}'");
        }
        draft.Add(ContentIdFinder.ZoneSystem(), new ZoneSystemContent { ZoneInfos = [.. zones.Values] });
        return [.. zones.Keys];
    }

    static void ReadSpots(Draft draft, HashSet<string> zones)
    {
        var odds = new Dictionary<FishingSpot, FishRarityFrequency[]>();
        foreach (var row in draft.Rows("places/spots.csv"))
        {
            if (Destination(draft, row) is not { } destination) continue;
            string key = $"{destination.Name}_{destination.Spots.Count}";
            if (row.Whole("Spot") != destination.Spots.Count) row.Wrong("a destination's spots are numbered from 0 in their order");
            var spot = new FishingSpot
            {
                Name = key, LockTextBase = "SPOT_OPENS_AT_LEVEL",
                Shoals = [.. row.Need("Shoals").Split('|').Select(shoal => new SpotShoals { Zones = [.. shoal.Split(' ', StringSplitOptions.RemoveEmptyEntries)] })],
            };
            draft.Say(row, key);
            if (spot.Shoals.Count > 4) row.Wrong("a spot has one to four shoals");
            foreach (string zone in spot.Shoals.SelectMany(shoal => shoal.Zones).Distinct())
                if (!zones.Contains(zone)) row.Wrong($"there is no zone '{zone}'");
            odds[spot] = [.. Enum.GetValues<FishRarityType>().Select(r => new FishRarityFrequency { FishRarity = r, Frequency = row.Number(r.ToString()) })];
            destination.Spots.Add(spot);
        }

        foreach (var row in draft.Rows("places/fish.csv"))
        {
            if (Destination(draft, row) is not { } destination) continue;
            if (destination.Spots.ElementAtOrDefault(row.Whole("Spot")) is not { } spot) row.Wrong($"{destination.Name} has no spot {row.Text("Spot")}");
            else AddFish(draft, row, spot, odds[spot]);
        }
    }

    /// <summary>A family bites as often as 'Bites' says, times what the hour or the weather makes of it. Its rarities are those that it has weights for.</summary>
    static void AddFish(Draft draft, Table.Row row, FishingSpot spot, FishRarityFrequency[] odds)
    {
        var type = row.One<FishFamilyType>("Family");
        string id = ContentIdFinder.FishFamily(((int)type).ToString());
        draft.Refer(row, id);
        if (draft.Catalogue.Find<FishFamilyContent>(id) is not { } family) return;
        List<FishRarityFrequency> rarities = [.. odds.Where(o => o.Frequency > 0 && family.RarityBalancing.Exists(r => r.FishRarity == o.FishRarity))];
        if (rarities.Count == 0) row.Wrong($"{type} has no weight for any rarity that bites here");

        foreach (var time in Enum.GetValues<TimeOfDay>())
            Add(spot.FishChance, c => c.TimeOfDay == time, () => new FishingSpotTimeOfDayChance { TimeOfDay = time }, c => c.FishFrequency, time.ToString());
        foreach (var weather in Enum.GetValues<WeatherCondition>())
            Add(spot.WeatherChance, c => c.Weather == weather, () => new FishingSpotWeatherChance { Weather = weather }, c => c.FishFrequency, weather.ToString());

        void Add<T>(List<T> chances, Predicate<T> same, Func<T> make, Func<T, List<FishFrequency>> fish, string column)
        {
            if (!chances.Exists(same)) chances.Add(make());
            float frequency = row.Number("Bites") * row.Number(column);
            if (frequency > 0) fish(chances.Find(same)!).Add(new FishFrequency { FishFamilyId = type, BaseFrequency = frequency, RarityFrequencies = rarities });
        }
    }

    static void ReadTiers(Draft draft)
    {
        foreach (var row in draft.Rows("places/tiers.csv"))
        {
            if (Destination(draft, row) is not { } destination) continue;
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
                if (parts.Length != 3 || !int.TryParse(parts[2], out _)) row.Wrong("'Gear' reads like Lure:Common:1");
                else (_, _) = (row.One<GearType>("Gear", parts[0]), row.One<Rarity>("Gear", parts[1]));
            }
            destination.ScoreRewardList.Add(tier);
        }
    }

    static FishingDestinationContent? Destination(Draft draft, Table.Row row)
    {
        string id = ContentIdFinder.FishingDestination(row.Need("Destination"));
        draft.Refer(row, id);
        return draft.Catalogue.Find<FishingDestinationContent>(id);
    }
}
