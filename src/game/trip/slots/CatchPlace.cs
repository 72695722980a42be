using Kestro.Core;

namespace Kestro.Runtime.Trip;

/// <summary>What a catch has done to the trip.</summary>
/// <param name="Index">of the place that the fish got; -1 if it isn't kept</param>
/// <param name="Beaten">the one that had to leave for it; null for a place that was free</param>
public readonly record struct CatchPlace(int Index, FishingSlotDto? Beaten)
{
    /// <param name="before">the trip's catches without it</param>
    public static CatchPlace Of(FishingSlotDto fish, IReadOnlyList<FishingSlotDto> before, IReadOnlyList<FishingSlotDto> after)
    {
        for (int i = 0; i < after.Count; i++)
            if (IsSame(after[i], fish) && before.ElementAtOrDefault(i) is var last && (last == null || !IsSame(last, fish))) return new(i, last);
        return new(-1, null); // also if one like it was there already
    }

    public bool IsKept => Index >= 0;

    static bool IsSame(FishingSlotDto one, FishingSlotDto other) =>
        (one.FishFamilyType, one.FishRarity, one.Weight, one.Time, one.Score) == (other.FishFamilyType, other.FishRarity, other.Weight, other.Time, other.Score);
}
