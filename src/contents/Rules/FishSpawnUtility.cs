using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>How fish come to a spot: which family and rarity, how heavy, and in which zone of which shoal.</summary>
public static class FishSpawnUtility
{
    /// <summary>
    /// The fish that a spot holds at a time of day and in a weather: both lists together, each family once. A family's share of the summed
    /// <see cref="FishFrequency.BaseFrequency"/> is the chance that a fish is one of it. Null leaves that list out.
    /// </summary>
    public static List<FishFrequency> GetSpotFrequencies(FishingSpot spot, TimeOfDay? timeOfDay, WeatherCondition? weather)
    {
        var byTime = spot.FishChance.Find(chance => chance.TimeOfDay == timeOfDay)?.FishFrequency ?? [];
        var byWeather = spot.WeatherChance.Find(chance => chance.Weather == weather)?.FishFrequency ?? [];
        return [.. byTime.Concat(byWeather).GroupBy(fish => fish.FishFamilyId, (_, entries) => entries.Aggregate(Together))];
    }

    /// <summary>The spot as it is while a family is wanted there: of what bites, it has at least this share, under any sky.</summary>
    public static FishingSpot Attract(FishingSpot spot, TimeOfDay timeOfDay, WeatherCondition weather, FishFamilyType family, float share)
    {
        var now = GetSpotFrequencies(spot, timeOfDay, weather);
        var others = now.FindAll(fish => fish.FishFamilyId != family);
        float rest = others.Sum(fish => fish.BaseFrequency), wanted = share * rest / (1 - share);
        if (now.Find(fish => fish.FishFamilyId == family) is { } here && here.BaseFrequency >= wanted) return spot;
        var known = spot.FishChance.SelectMany(chance => chance.FishFrequency).Concat(spot.WeatherChance.SelectMany(chance => chance.FishFrequency))
            .FirstOrDefault(fish => fish.FishFamilyId == family);
        if (known == null) return spot; // it can't live here
        others.Add(new() { FishFamilyId = family, BaseFrequency = wanted, RarityFrequencies = known.RarityFrequencies });
        return new() { Name = spot.Name, Shoals = spot.Shoals, FishChance = [new() { TimeOfDay = timeOfDay, FishFrequency = others }] };
    }

    /// <summary>All the fish of a spot: one for each zone of each shoal. Within a shoal the rarest fish takes the zone that ranks first.</summary>
    public static List<FishSpawnDataDto> SpawnSpot(FishingSpot spot, TimeOfDay timeOfDay, WeatherCondition weather, ICatalogue catalogue, Random random)
    {
        var frequencies = GetSpotFrequencies(spot, timeOfDay, weather);
        var zoneSystem = catalogue.Get<ZoneSystemContent>(ContentIdFinder.ZoneSystem());
        var fishes = new List<FishSpawnDataDto>();
        for (int shoal = 0; shoal < spot.Shoals.Count; shoal++)
        {
            // Each zone is ranked once, however many fish it holds: equal ones would hide each other's rank.
            var entries = spot.Shoals[shoal].Zones.ToLookup(zone => zone);
            var zones = SortZones(zoneSystem, [.. entries.Select(zone => (shoal, zone.Key))]).SelectMany(zone => entries[zone.ZoneId]).ToList();
            var newcomers = zones.Select(_ => SpawnFish(frequencies, catalogue, random)).OrderByDescending(fish => fish.FishRarity);
            fishes.AddRange(newcomers.Zip(zones, (fish, zone) => ConvertToSpawnData(fish, shoal, zone)));
        }
        return fishes;
    }

    /// <summary>The fish that takes the place of one that is gone.</summary>
    public static FishSpawnDataDto ReplaceFish(
        FishSpawnDataDto gone, FishingSpot spot, TimeOfDay timeOfDay, WeatherCondition weather, ICatalogue catalogue, Random random) =>
        ConvertToSpawnData(SpawnFish(GetSpotFrequencies(spot, timeOfDay, weather), catalogue, random), gone.ShoalIndex, gone.ZoneId);

    /// <summary>A family by its weight in the list, with its share of all.</summary>
    public static (FishFamilyType Family, float Share) PickRandomFishFamily(List<FishFrequency> dynamicFrequencies, Random random) =>
        Draw([.. dynamicFrequencies.Select(fish => (fish.FishFamilyId, fish.BaseFrequency))], random);

    /// <summary>A rarity by the weights that the list gives the family, with its share of the family.</summary>
    public static (FishRarityType Rarity, float Share) PickRandomFishRarity(FishFamilyType family, List<FishFrequency> dynamicFrequencies, Random random) =>
        Draw(RarityWeights(dynamicFrequencies.First(fish => fish.FishFamilyId == family)), random);

    /// <summary>A new fish of a family and rarity, still without a zone.</summary>
    public static FishSpawnDataDto CreateFish(FishFamilyType family, FishRarityType rarity, float realFrequency, ICatalogue catalogue, Random random)
    {
        var content = catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)family}"));
        if (!content.RarityBalancing.Exists(range => range.FishRarity == rarity))
            throw new InvalidOperationException($"Fish rarity not found. Family: {family}, Rarity: {rarity}");
        var id = new byte[16];
        random.NextBytes(id);
        return new()
        {
            FishId = Convert.ToHexStringLower(id),
            Weight = GetRandomWeight(content, rarity, random),
            FishRarity = rarity,
            FishFamily = family,
            RealFrequency = realFrequency,
        };
    }

    /// <summary>A weight within the family's range for the rarity; 0 if it has none.</summary>
    public static int GetRandomWeight(FishFamilyContent fish, FishRarityType rarity, Random random)
    {
        if (fish.RarityBalancing.Find(range => range.FishRarity == rarity) is not { Weight: var weight }) return 0;
        return (int)MathF.Round(weight.Min + (weight.Max - (float)weight.Min) * (float)random.NextDouble());
    }

    /// <summary>The same fish in a zone of a shoal.</summary>
    public static FishSpawnDataDto ConvertToSpawnData(FishSpawnDataDto fish, int shoalIndex, string zoneId) => new()
    {
        FishId = fish.FishId,
        Weight = fish.Weight,
        FishRarity = fish.FishRarity,
        FishFamily = fish.FishFamily,
        RealFrequency = fish.RealFrequency,
        ShoalIndex = shoalIndex,
        ZoneId = zoneId,
    };

    /// <summary>
    /// The order in which zones are filled. Each time the first rank of their priorities decides at which one zone alone has the highest rarity;
    /// where none decides, the first zone left is next.
    /// </summary>
    public static Queue<(int ShoalIndex, string ZoneId)> SortZones(ZoneSystemContent zonePrioritySystem, List<(int ShoalIndex, string ZoneId)> zoneIds)
    {
        var remaining = zoneIds.ConvertAll(entry => (Entry: entry, Priority: PriorityOf(entry.ZoneId)));
        int ranks = remaining.Count == 0 ? 0 : remaining[0].Priority.Length;
        var order = new Queue<(int ShoalIndex, string ZoneId)>();
        while (remaining.Count > 0)
        {
            int next = Enumerable.Range(0, ranks).Select(rank => FindMaxRarity([.. remaining.Select(zone => zone.Priority[rank])]).Index)
                .FirstOrDefault(index => index >= 0);
            order.Enqueue(remaining[next].Entry);
            remaining.RemoveAt(next);
        }
        return order;

        Rarity[] PriorityOf(string zoneId) => zonePrioritySystem.ZoneInfos.First(zone => zone.Id == zoneId).RarityPriority;
    }

    /// <summary>The highest rarity and where it stands; (-1, 0) if several share it, (-1, null) if there is none.</summary>
    public static (int Index, int? Maximum) FindMaxRarity(Rarity[] rarities)
    {
        if (rarities.Length == 0) return (-1, null);
        var highest = rarities.Max();
        return rarities.Count(rarity => rarity == highest) > 1 ? (-1, 0) : (Array.IndexOf(rarities, highest), (int)highest);
    }

    static FishSpawnDataDto SpawnFish(List<FishFrequency> frequencies, ICatalogue catalogue, Random random)
    {
        var (family, familyShare) = PickRandomFishFamily(frequencies, random);
        var (rarity, rarityShare) = PickRandomFishRarity(family, frequencies, random);
        return CreateFish(family, rarity, familyShare * rarityShare, catalogue, random);
    }

    /// <summary>Two entries of one family as one, with the rarities that the two together would give.</summary>
    static FishFrequency Together(FishFrequency first, FishFrequency second) => new()
    {
        FishFamilyId = first.FishFamilyId,
        BaseFrequency = first.BaseFrequency + second.BaseFrequency,
        RarityFrequencies = [.. new[] { first, second }
            .SelectMany(entry => SortUtility.SetRatio(RarityWeights(entry)), (entry, rarity) => (rarity.Item, Weight: rarity.Ratio * entry.BaseFrequency))
            .GroupBy(rarity => rarity.Item, rarity => rarity.Weight)
            .Select(rarity => new FishRarityFrequency { FishRarity = rarity.Key, Frequency = rarity.Sum() })],
    };

    static (FishRarityType, float)[] RarityWeights(FishFrequency fish) => [.. fish.RarityFrequencies.Select(rarity => (rarity.FishRarity, rarity.Frequency))];

    static (T Item, float Ratio) Draw<T>((T, float)[] weights, Random random) =>
        SortUtility.PickRandomItem([.. SortUtility.SetRatio(weights).OrderByDescending(entry => entry.Ratio).Select(entry => (entry, entry.Ratio))], random);
}
