using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Trip;

/// <summary>What a trip's catches are worth.</summary>
public static class FishingSlotsUtility
{
    public static int GetFishingSlotScore(IEnumerable<FishingSlotDto> slots) => slots.Sum(slot => slot.Score);

    /// <summary>The score that each tier needs, from the first to the last.</summary>
    public static List<int> GetTierScoreThresholds(FishingDestinationContent destination) => [.. destination.ScoreRewardList.Select(tier => tier.NeededScore)];

    /// <summary>How many tiers a score has reached. The walk ends at the first threshold above it.</summary>
    public static int CountTiers(int score, IReadOnlyList<int> thresholds) => thresholds.TakeWhile(threshold => threshold <= score).Count();

    /// <summary>The score that the next tier needs; beyond the last one, that of the last.</summary>
    public static int GetNextThreshold(int score, IReadOnlyList<int> thresholds) => thresholds[Math.Min(CountTiers(score, thresholds), thresholds.Count - 1)];

    /// <summary>The tier that a score belongs to, from 1, and whether it has reached any.</summary>
    public static (int Tier, bool IsReached) GetTierIndexAndAvailability(int score, IReadOnlyList<int> thresholds) =>
        CountTiers(score, thresholds) is var reached and > 0 ? (reached, true) : (1, false);
}
