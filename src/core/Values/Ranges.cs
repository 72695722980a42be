using System.Text.Json.Serialization;

namespace Kestro.Core;

/// <summary>A range with both its ends.</summary>
public struct MinMaxValue(float min, float max)
{
    public float Min = min;
    public float Max = max;

    public readonly float Size => Max - Min;
    public readonly float Center => Min + Size * 0.5f;

    public readonly float Random(Random random) => Min + Size * random.NextSingle();

    public readonly bool IsInsideRange(float value) => Min <= value && value <= Max;

    /// <summary>The value at a share of the way; beyond the ends it stays there.</summary>
    public readonly float Lerp(float t) => Min + Math.Clamp(t, 0, 1) * Size;
}

/// <summary>A range whose upper end belongs to the next one.</summary>
public struct RangeValue(float from, float to)
{
    [JsonPropertyName("_from")] public float From = from;
    [JsonPropertyName("_to")] public float To = to;

    public readonly bool IsInsideRange(float value) => From <= value && value < To;
}
