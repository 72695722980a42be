using System.Numerics;
using Kestro.Backend.Adapters;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>How much a fish cares for the lure.</summary>
public interface IAlert
{
    /// <summary>A wave has reached it. True if it can't resist any more.</summary>
    bool IncreaseAttention(float increaseValue);
    void DecreaseAttention(float decreaseValue);
    void UpdateAttentionDecay(float seconds);
    float Attention { get; }
    float MaxAttention { get; }
    AttentionLevelType AttentionLevel { get; }
}

/// <summary>
/// A fish around the lure. Waves raise its attention; with that it comes to inner orbits, and at last it goes for the lure.
/// </summary>
public sealed class LurePhaseFish(FishBehaviour fish, Shoal shoal, LurePower power, IGameRemoteData gameRemoteData) : FlockFishBase(fish, shoal), IAlert
{
    /// <summary>So long a fish that feels a wave turns its head to the lure.</summary>
    const float GlanceSeconds = 0.45f;
    const float StrikeTurnSeconds = 0.08f;

    float timeWithoutReceivingAttention, attentionDecayCounter, glance;

    /// <summary>Its mouth is at the lure.</summary>
    public Action<LurePhaseFish>? OnReachLure { get; set; }

    /// <summary>What the lure can do to it. One without power leaves it cold.</summary>
    public LurePower Power => power;
    public bool IsAffected => power.Radial > 0 || power.Directed > 0;
    public float Attention { get; private set; }
    public float MaxAttention => Setup.FishMaxAttention;
    public AttentionLevelType AttentionLevel { get; private set; }
    public bool IsMaxAttention => Attention >= MaxAttention;

    /// <summary>It has the lure before its mouth, and will bite in a moment.</summary>
    public bool ShouldOpenMouth => IsMaxAttention && Vector3.Dot(Forward, Swimming.Unit(Shoal.LurePosition - Position)) > 0.97f
        && Vector3.Distance(Mouth, Shoal.LurePosition) / Setup.FishSpeedMaxAttention <= Setup.TimeToOpenMouth;

    /// <summary>A fish that has ever cared stays on the stretch where the player can see it.</summary>
    protected override Vector2 FishMovementAngleRange =>
        Attention >= Setup.AttentionLevels[0].From && Shoal.Orbits.TryGetOrbitInformation(CurrentOrbit, out var orbit) ? orbit.CuriousFishRange : Setup.OrbitDefaultRange;

    // ---- attention

    public bool IncreaseAttention(float increaseValue)
    {
        (timeWithoutReceivingAttention, glance) = (0, GlanceSeconds);
        Attention = Math.Clamp(Attention + increaseValue, 0, MaxAttention);
        UpdateAttentionLevel();
        return IsMaxAttention;
    }

    public void DecreaseAttention(float decreaseValue)
    {
        Attention -= decreaseValue;
        UpdateAttentionLevel();
    }

    public void UpdateAttentionDecay(float seconds)
    {
        if (IsMaxAttention) return;
        var system = gameRemoteData.AttentionSystem;
        timeWithoutReceivingAttention += seconds;
        attentionDecayCounter += seconds;
        if (timeWithoutReceivingAttention < system.TimerStartDecreasing || attentionDecayCounter < system.AttentionDecreaseRate) return;
        attentionDecayCounter = 0;
        if (Attention <= 0) return; // or the first wave after a rest would be wasted
        DecreaseAttention(MathF.Min(Attention, system.AttentionDecreaseAmount));
    }

    /// <summary>The lure phase is over for now: who had the lure in its mouth has had enough for a while, the others remember most of it.</summary>
    public void Dispatch() => DecreaseAttention(FishData.IsHooked ? MaxAttention : 0.3f * Attention);

    void UpdateAttentionLevel()
    {
        var (level, orbit) = (AttentionLevelType.Unaware, CurrentOrbit);
        foreach (var entry in Setup.AttentionLevels)
            if (Attention / MaxAttention >= entry.From) (level, orbit) = (entry.Level, entry.Orbit);
        if (level == AttentionLevel) return;
        AttentionLevel = level;
        if (orbit >= CurrentOrbit) return; // it comes nearer, but never leaves again
        (CurrentOrbit, CurrentOrbitDirection) = (orbit, Shoal.Random.Next(2) * 2 - 1);
        GetNewTarget();
    }

    // ---- swimming

    public override void UpdateDirection(float seconds)
    {
        if (FishData.IsHooked) return;
        glance -= seconds;
        if (IsMaxAttention) Destination = Shoal.LurePosition;
        else base.UpdateDirection(seconds);
    }

    protected override Vector3 CalculateDirectionVector()
    {
        var direction = base.CalculateDirectionVector();
        return glance <= 0 ? direction : Vector3.Lerp(direction, Swimming.Unit(Shoal.LurePosition - Position), 0.8f);
    }

    /// <summary>
    /// It turns to the lure and brings its mouth there by the straight way, whoever swims between: each step ends nearer, so it can't miss. One that has the lure
    /// beside its body draws back for it.
    /// </summary>
    void Strike(float seconds)
    {
        var aim = Swimming.Unit(Destination - Position);
        if (Vector3.Dot(Forward, aim) < -0.9f) aim = Swimming.Unit(aim + Vector3.Cross(Vector3.UnitY, Forward)); // it needs a side to turn round
        if (aim != default) Forward = Swimming.Unit(Vector3.Lerp(Forward, aim, 1 - MathF.Exp(-seconds / StrikeTurnSeconds)));
        float speed = FishAnimatorController.FishSpeed = Setup.FishSpeedMaxAttention;
        Position += Swimming.Unit(Destination - Mouth) * MathF.Min(speed * seconds, DistanceFromTarget);
    }

    /// <summary>Who is tempted stops now and then, and stares.</summary>
    protected override void GetNewTarget()
    {
        base.GetNewTarget();
        if (AttentionLevel == AttentionLevelType.Attentive) glance = Shoal.Random.Between(0, 2 * GlanceSeconds);
    }

    protected override float GetFishSpeed(float seconds) => base.GetFishSpeed(seconds) * (glance > 0 ? 0.4f : 1);

    public override void UpdateMovement(float seconds)
    {
        if (FishData.IsHooked) return;
        if (!IsMaxAttention)
        {
            base.UpdateMovement(seconds);
            return;
        }
        Strike(seconds);
        FishAnimatorController.SetTrigger(ShouldOpenMouth ? FishAnimationHashes.Catch : FishAnimationHashes.Lured);
        if (Vector3.Distance(Mouth, Shoal.LurePosition) > Setup.FishReachLureDistanceThreshold) return;
        DecreaseAttention(3 * MaxAttention);
        OnReachLure?.Invoke(this);
    }
}
