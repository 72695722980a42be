using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Trip;

/// <summary>What a trip's catches are worth.</summary>
public static class FishingSlotsUtility
{
    public static int GetFishingSlotScore(IEnumerable<FishingSlotDto> slots) => slots.Sum(slot => slot.Score);

    /// <summary>The score that each tier needs, from the first to the last.</summary>
    public static List<int> GetTierScoreThresholds(FishingDestinationContent destination) => [.. destination.ScoreRewardList.Select(tier => tier.NeededScore)];

    /// <summary>The tier that a score belongs to, from 1, and whether it has reached any. The walk ends at the first threshold above the score.</summary>
    public static (int Tier, bool IsReached) GetTierIndexAndAvailability(int score, IReadOnlyList<int> thresholds)
    {
        int reached = thresholds.TakeWhile(threshold => threshold <= score).Count();
        return (Math.Max(1, reached), reached > 0);
    }
}
