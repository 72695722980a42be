using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>Reeling charges a wave; every wave that reaches a fish which likes the lure makes it more curious, until one goes for it.</summary>
public sealed class AttentionController(LurePhase phase)
{
    float charge;

    /// <summary>0 to 1: then the wave goes out.</summary>
    public float Charge => charge / phase.Lure.WaveFrequency;
    public bool HasFishLured { get; private set; }
    public int WaveCount { get; private set; }

    /// <summary>Only what the player sees can be called.</summary>
    public Func<Vector3, bool> IsInsideScreen { get; set; } = _ => true;
    public Action<AttentionWave>? OnWave { get; set; }
    public Action<LurePhaseFish>? OnWaveFelt { get; set; }

    /// <param name="rodAxis">right and away from the angler, as seen from above; or nothing</param>
    public void Update(float seconds, bool isReeling, Vector2 rodAxis)
    {
        charge = isReeling ? charge + seconds : 0;
        if (HasFishLured) return;
        if (charge >= phase.Lure.WaveFrequency)
        {
            charge = 0;
            Emit(rodAxis == default ? default : Vector2.Normalize(rodAxis));
        }
        foreach (var fish in phase.Fish) fish.UpdateAttentionDecay(seconds);
    }

    void Emit(Vector2 direction)
    {
        var config = phase.Rules.LurePhase.WaveSystem;
        float range = phase.Lure.Range.Radial * (direction == default ? 1 : 1 + config.DirectedRangeWavePercentage);
        var wave = new AttentionWave(phase.LurePosition, direction, range);
        WaveCount++;
        OnWave?.Invoke(wave);
        foreach (var fish in phase.Fish)
        {
            if (!IsInsideScreen(fish.Position) || !Reaches(wave, config.DirectedWaveAngle, fish.Position)) continue;
            float power = wave.IsDirected ? fish.Power.Directed : fish.Power.Radial;
            if (power <= 0) continue;
            float spread = phase.Rules.Setup.LurePhaseConfig.AttentionRandomRange;
            bool lured = fish.IncreaseAttention(power * (1 + phase.Random.Between(-spread, spread)));
            if (lured) HasFishLured = true;
            OnWaveFelt?.Invoke(fish);
            if (lured) return; // one is enough: the others have to wait
        }
    }

    static bool Reaches(AttentionWave wave, float angle, Vector3 fish) => wave.IsDirected
        ? VectorMathUtility.IsInAngleRangeFromTopView(fish, wave.From, 0, wave.Range, wave.Direction, angle)
        : VectorMathUtility.IsInRange(fish, wave.From, 0, wave.Range);

    /// <summary>Makes a fish go for the lure without any wave.</summary>
    public void Tempt(LurePhaseFish fish) => HasFishLured = fish.IncreaseAttention(float.MaxValue);

    public void Reset() => (HasFishLured, charge) = (false, 0);
}
