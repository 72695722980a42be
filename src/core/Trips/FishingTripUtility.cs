namespace Kestro.Core;

/// <summary>The rules of a fishing trip that the game and the server share.</summary>
public static class FishingTripUtility
{
    /// <summary>The feature that gives a trip one more slot for its catches.</summary>
    public const string FISHING_SLOT_FEATURE = nameof(UnlockableFeatureType.FishingSlot);

    public static readonly IReadOnlyList<TimeOfDay> TimeOfDayAvailable = [TimeOfDay.Dawn, TimeOfDay.Day, TimeOfDay.Dusk, TimeOfDay.Dark];

    public static TimeOfDay GenerateTimeOfDay(Random random) => TimeOfDayAvailable.GetRandomElement(random);

    /// <summary>How long a sky stands over a spot.</summary>
    public static readonly TimeSpan SkyLasts = TimeSpan.FromHours(2);

    /// <summary>When a spot's time of day changes next, in ticks. It has nothing to do with a destination's rest, which is counted in Unix seconds.</summary>
    public static long GenerateNextUpdate(DateTime now) => (now + SkyLasts).Ticks;

    /// <summary>The destinations in the order in which they open: so lists show them.</summary>
    public static readonly IReadOnlyList<string> DestinationOrder = [LessonPlace.Mere, "3", "4", "0", "1"];

    public static string GetDestinationIdentifier(string destinationId, int spot) => $"{destinationId}.{spot}";

    public static bool TryGetFishingSpot(List<FishingSpot> spots, int index, out FishingSpot? spot) => (spot = spots.ElementAtOrDefault(index)) is not null;

    /// <summary>The families that bite at a time of day; false if the spot says nothing of it.</summary>
    public static bool TryGetFishFamilyFromSpot(List<FishingSpotTimeOfDayChance> chances, TimeOfDay timeOfDay, out List<FishFamilyType> families)
    {
        var chance = chances.Find(chance => chance.TimeOfDay == timeOfDay);
        families = [.. (chance?.FishFrequency ?? []).Select(fish => fish.FishFamilyId)];
        return chance is not null;
    }

    public static int FindFishIndex(string fishId, List<FishSpawnDataDto> fishes) =>
        fishes.FindIndex(fish => fish.FishId == fishId) is var index and >= 0 ? index : throw new InvalidOperationException("No fish found");

    /// <summary>A destination opens with the first of its spots.</summary>
    public static bool IsLockedDestination(IEnumerable<string> unlockedFeatures, string destinationContentId) =>
        !unlockedFeatures.Any(feature => feature.Split('_')[0] == destinationContentId);

    public static string GetUnlockedSpotId(string spotId) => "_Spot." + spotId;

    public static bool IsLockedSpot(IEnumerable<string> unlockedFeatures, string destinationId, string spotId) =>
        !unlockedFeatures.Contains(ContentIdFinder.FishingDestination(destinationId) + GetUnlockedSpotId(spotId));

    /// <summary>How many catches a trip can keep.</summary>
    public static int FishingSlotsUnlocked(IReadOnlyDictionary<string, int> unlockedFeaturesAmount) =>
        unlockedFeaturesAmount.GetValueOrDefault(FISHING_SLOT_FEATURE);

    /// <summary>What a catch scores: its weight, more of it the faster it was landed, and points for its rarity.</summary>
    public static int CalculateFishScore(FishSpawnDataDto fish, int timeSpent, GlobalConfigsDto configs, bool isExpertModeActive)
    {
        // The tutorial's fish scores the same for everyone, so that its texts can promise it.
        if (fish.FishFamily == FishFamilyType.FTUE2) return 500;
        var (points, factor, range) = (configs.ScoreSystem.FishRarityFactor, configs.ScoreSystem.TimeFactor, configs.ScoreSystem.SpeedRange);
        int rarity = fish.FishRarity switch
        {
            FishRarityType.Common => points.Common,
            FishRarityType.Rare => points.Rare,
            FishRarityType.Epic => points.Epic,
            FishRarityType.Legendary => points.Legendary,
            _ => 0,
        };
        float time = timeSpent <= range.Fast ? factor.Fast
            : timeSpent <= range.Standard ? factor.Standard
            : timeSpent <= range.Slow ? factor.Slow
            : factor.TooSlow;
        float mode = isExpertModeActive ? 1 : configs.ExperienceSystem.BasicModeScoreMultiplier;
        return (int)MathF.Round(mode * (time * fish.Weight + rarity));
    }

    /// <summary>
    /// The experience of a catch. The family says what it is worth and its rarity multiplies that; a score of 1000 doubles it, so that landing the same fish
    /// better pays.
    /// </summary>
    public static int CalculateCatchXp(int familyBaseXp, FishRarityType rarity, int score, ExperienceSystem configs, bool isExpertModeActive, int consumableFactor = 1)
    {
        float multiplier = rarity switch
        {
            FishRarityType.Common => configs.CommonFishXPMultiplier,
            FishRarityType.Rare => configs.RareFishXPMultiplier,
            FishRarityType.Epic => configs.EpicFishXPMultiplier,
            FishRarityType.Legendary => configs.LegendaryFishXPMultiplier,
            _ => 1,
        };
        if (!isExpertModeActive) multiplier *= configs.BasicModeXPMultiplier;
        return (int)MathF.Round(familyBaseXp * multiplier * consumableFactor * (1 + score / 1000f));
    }

    /// <summary>
    /// The slot that a catch goes to: a new one while there is room, then that of the lowest score, if the catch beats it. -1 if it isn't kept. So a trip's
    /// score never falls.
    /// </summary>
    public static int FindSlotForCatch(IReadOnlyList<FishingSlotDto> slots, int slotsUnlocked, int score)
    {
        if (slots.Count < slotsUnlocked) return slots.Count;
        int lowest = -1;
        for (int i = 0; i < slots.Count; i++)
            if (slots[i].Score < (lowest < 0 ? score : slots[lowest].Score)) lowest = i;
        return lowest;
    }

    /// <summary>
    /// The soft currency that a trip's reward tier pays. Where the tier gives a timed gear box, the money only makes up for one that finds no slot.
    /// </summary>
    public static int SoftCurrencyOfTier(DestinationScoreRewardItem tier, bool hasFreeGearBoxSlot) =>
        tier.TimedGearBoxId.Length > 0 && hasFreeGearBoxSlot ? 0 : tier.SoftCurrency;
}
