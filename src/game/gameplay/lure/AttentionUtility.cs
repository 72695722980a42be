namespace Kestro.Runtime.Gameplay;

public static class AttentionUtility
{
    /// <summary>A wave to one side reaches further than one all around.</summary>
    public static float GetDirectedRange(float radialRange, float directedRangePercentage) => (directedRangePercentage + 1) * radialRange;
}
