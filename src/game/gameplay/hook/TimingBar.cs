using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>A cursor runs to and fro; the nearer to the middle the fish is hooked, the better. Each end it touches costs the lure.</summary>
public sealed class TimingBar(HookPhaseConfigsDto config)
{
    const float MiddlePoint = 0.5f;

    readonly RangeValue greatAreaRange = AreaOf(config, HookPrecision.Great), perfectAreaRange = AreaOf(config, HookPrecision.Perfect);
    bool isIndicatorIncreasing = true;

    /// <summary>0 to 1 along the bar.</summary>
    public float IndicatorPosition { get; private set; } = 0.25f;

    public HookPrecision GetGrade() => !greatAreaRange.IsInsideRange(IndicatorPosition) ? HookPrecision.Normal
        : perfectAreaRange.IsInsideRange(IndicatorPosition) ? HookPrecision.Perfect : HookPrecision.Great;

    /// <summary>Real seconds: slow motion doesn't help. True if the cursor has hit an end.</summary>
    public bool Update(float realSeconds)
    {
        IndicatorPosition = Math.Clamp(IndicatorPosition + (isIndicatorIncreasing ? 1 : -1) * config.CursorVelocity * realSeconds, 0, 1);
        bool hit = IndicatorPosition is <= 0 or >= 1;
        if (hit) isIndicatorIncreasing = IndicatorPosition <= 0;
        return hit;
    }

    /// <summary>The part of the bar that counts as this or better. One that the configuration leaves out is never hit.</summary>
    static RangeValue AreaOf(HookPhaseConfigsDto config, HookPrecision precision)
    {
        float half = (config.GetPrecisionBarConfig(precision)?.LevelThicknessBonus ?? 0) / 2;
        return new(MiddlePoint - half, MiddlePoint + half);
    }
}
