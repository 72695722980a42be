using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>Reeling charges a wave; every wave that reaches a fish which likes the lure makes it more curious, until one goes for it.</summary>
public sealed class AttentionController(LurePhase phase)
{
    /// <summary>What a forced wave gives to every fish.</summary>
    const float ForcedPower = 35;

    float activeWaveEmitCounter;
    List<string>? ftueFishToAttract;

    /// <summary>0 to 1: then the wave goes out.</summary>
    public float Charge => activeWaveEmitCounter / phase.Lure.WaveFrequency;
    /// <summary>One of them goes for the lure. The others have to wait.</summary>
    public bool HasFishLured { get; private set; }
    public int RadialWaveCount { get; private set; }
    public int DirectionalWaveCount { get; private set; }
    /// <summary>Seconds in the water before the first wave went out.</summary>
    public float TimeBeforeFirstWave { get; private set; }
    /// <summary>Seconds of reeling.</summary>
    public float TimeEmittingWaves { get; private set; }

    /// <summary>Only what the player sees can be called.</summary>
    public Func<Vector3, bool> IsInsideScreen { get; set; } = _ => true;
    public Action<LurePhaseFish>? OnFishAttracted { get; set; }
    /// <summary>A wave goes out, before anyone feels it.</summary>
    public Action<AttentionWave>? OnWave { get; set; }
    public Action<LurePhaseFish>? OnWaveFelt { get; set; }

    /// <param name="rodAxis">right and away from the angler, as seen from above; or nothing</param>
    public void PerformUpdate(float seconds, bool isReeling, Vector2 rodAxis)
    {
        activeWaveEmitCounter = isReeling ? activeWaveEmitCounter + seconds : 0;
        if (!HasFishLured) UpdateWaveEmit(seconds, rodAxis);
        if (RadialWaveCount + DirectionalWaveCount == 0) TimeBeforeFirstWave += seconds;
        if (isReeling) TimeEmittingWaves += seconds;
    }

    void UpdateWaveEmit(float seconds, Vector2 rodAxis)
    {
        if (activeWaveEmitCounter >= phase.Lure.WaveFrequency)
        {
            activeWaveEmitCounter = 0;
            Emit(rodAxis == default ? default : Vector2.Normalize(rodAxis));
        }
        foreach (var fish in phase.Fish) fish.UpdateAttentionDecay(seconds);
    }

    /// <summary>A wave without any reeling, for lessons. A forced one reaches everyone, wherever they are.</summary>
    public void ForceWave(bool isRadial, Vector2 rodAxis, bool forceAttention)
    {
        if (!isRadial) activeWaveEmitCounter = 0;
        Emit(isRadial ? default : Vector2.Normalize(rodAxis == default ? new(-0.5f, 0.5f) : rodAxis), forceAttention && isRadial);
    }

    void Emit(Vector2 direction, bool isForced = false)
    {
        var config = phase.Config.WaveSystem;
        float range = direction == default ? phase.Lure.Range.Radial : AttentionUtility.GetDirectedRange(phase.Lure.Range.Radial, config.DirectedRangeWavePercentage);
        var wave = new AttentionWave(phase.LurePosition, direction, range);
        if (wave.IsDirected) DirectionalWaveCount++;
        else RadialWaveCount++;
        OnWave?.Invoke(wave);
        if (HasFishLured) return;
        foreach (var fish in phase.Fish)
        {
            if (!isForced && !(IsInsideScreen(fish.Position) && Reaches(wave, config.DirectedWaveAngle, fish.Position))) continue;
            float power = isForced ? ForcedPower : PowerOver(fish, wave.IsDirected);
            if (power <= 0) continue;
            HasFishLured = fish.IncreaseAttention(power);
            OnWaveFelt?.Invoke(fish);
            if (!HasFishLured) continue;
            OnFishAttracted?.Invoke(fish);
            return;
        }
    }

    /// <summary>A wave to that side would get to a fish that can be called.</summary>
    public bool WouldReachFish(Vector2 direction)
    {
        if (direction == default) return false;
        var config = phase.Config.WaveSystem;
        var wave = new AttentionWave(phase.LurePosition, Vector2.Normalize(direction),
            AttentionUtility.GetDirectedRange(phase.Lure.Range.Radial, config.DirectedRangeWavePercentage));
        foreach (var fish in phase.Fish)
            if (fish.Power.Directed > 0 && IsFishAffected(fish.FishData.DisplayName) && IsInsideScreen(fish.Position) && Reaches(wave, config.DirectedWaveAngle, fish.Position))
                return true;
        return false;
    }

    float PowerOver(LurePhaseFish fish, bool directed)
    {
        if (!IsFishAffected(fish.FishData.DisplayName)) return 0;
        float spread = phase.Shoal.Setup.LurePhaseConfig.AttentionRandomRange;
        return (directed ? fish.Power.Directed : fish.Power.Radial) * (1 + phase.Shoal.Random.Between(-spread, spread));
    }

    static bool Reaches(AttentionWave wave, float angle, Vector3 fish) => wave.IsDirected
        ? VectorMathUtility.IsInAngleRangeFromTopView(fish, wave.From, 0, wave.Range, wave.Direction, angle)
        : VectorMathUtility.IsInRange(fish, wave.From, 0, wave.Range);

    /// <summary>For lessons: only fish of these names feel the waves.</summary>
    public void ChangeFtueFishAttention(List<string> fishToAttract, bool useFtueFish) => ftueFishToAttract = useFtueFish ? fishToAttract : null;

    /// <summary>Whether waves can call fish of this name.</summary>
    public bool IsFishAffected(string fishName) =>
        ftueFishToAttract?.Contains(fishName) ?? Array.Exists(phase.Fish, fish => fish.IsAffected && fish.FishData.DisplayName == fishName);

    /// <summary>The next lure phase begins, or a fish is on the hook. The two totals of seconds go on.</summary>
    public void Reset()
    {
        HasFishLured = false;
        activeWaveEmitCounter = 0;
        RadialWaveCount = 0;
        DirectionalWaveCount = 0;
    }
}
