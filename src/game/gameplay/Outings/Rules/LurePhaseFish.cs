using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>
/// A fish around the lure. It swims from point to point on its orbit and keeps clear of the others. Waves raise its attention; with that it comes to
/// inner orbits, and at last it goes for the lure.
/// </summary>
public sealed class LurePhaseFish
{
    readonly LurePhase phase;
    Vector3 currentVelocity, destination;
    float timeWithoutReceivingAttention, attentionDecayCounter;
    int orbitDirection;
    bool swimsPast;

    public LurePhaseFish(FishData data, ZoneInfoDto zone, LurePhase phase)
    {
        (Data, this.phase, CurrentOrbit) = (data, phase, zone.OrbitIndex);
        Power = phase.Lure.GetPowerByFishFamily(data.DisplayName);
        orbitDirection = phase.Random.Next(2) * 2 - 1;
        Length = 0.9f * MathF.Pow(data.Weight / 400f, 0.22f);
        Position = destination = OnOrbit(phase.Random.Between(zone.MinRangeAngle, zone.MaxRangeAngle));
        Forward = new(orbitDirection, 0, 0);
    }

    public FishData Data { get; }
    /// <summary>What the lure can do to it. One without power leaves it cold.</summary>
    public LurePower Power { get; }
    public bool IsAffected => Power.Radial > 0 || Power.Directed > 0;
    /// <summary>In units of the water: ten times the weight makes a fish two thirds longer.</summary>
    public float Length { get; }
    public int CurrentOrbit { get; private set; }
    public Vector3 Position { get; private set; }
    public Vector3 Forward { get; private set; }
    public Vector3 Mouth => Position + Forward * Length * 0.47f;
    public float Attention { get; private set; }
    public float AttentionPart => Math.Clamp(Attention / Setup.FishMaxAttention, 0, 1);
    public AttentionLevelType AttentionLevel { get; private set; }
    public bool IsMaxAttention => Attention >= Setup.FishMaxAttention;
    /// <summary>It has the lure before its mouth, and will bite in a moment.</summary>
    public bool ShouldOpenMouth => IsMaxAttention && !swimsPast && Vector3.Dot(Forward, Swimming.Unit(phase.LurePosition - Position)) > 0.9f
        && Vector3.Distance(Mouth, phase.LurePosition) / Setup.FishSpeedMaxAttention <= Setup.TimeToOpenMouth;

    LurePhaseConfig Setup => phase.Rules.Setup.LurePhaseConfig;
    FlockConfigurationData Flock => phase.Rules.Setup.FlockConfigurationData;
    OrbitData Orbit => phase.Orbits[CurrentOrbit];
    Vector2 MovementAngleRange => Attention >= Setup.AttentionLevels[0].From ? Orbit.CuriousFishRange : Setup.OrbitDefaultRange;

    // ---- attention

    /// <summary>A wave has reached it. True if it can't resist any more.</summary>
    public bool IncreaseAttention(float value)
    {
        timeWithoutReceivingAttention = 0;
        Attention = Math.Clamp(Attention + value, 0, Setup.FishMaxAttention);
        UpdateAttentionLevel();
        return IsMaxAttention;
    }

    public void UpdateAttentionDecay(float seconds)
    {
        if (IsMaxAttention) return;
        var system = phase.Rules.LurePhase.AttentionSystem;
        timeWithoutReceivingAttention += seconds;
        attentionDecayCounter += seconds;
        if (timeWithoutReceivingAttention < system.TimerStartDecreasing || attentionDecayCounter < system.AttentionDecreaseRate) return;
        attentionDecayCounter = 0;
        Attention -= system.AttentionDecreaseAmount;
        UpdateAttentionLevel();
    }

    /// <summary>The lure phase is over for now: who had the lure in its mouth has had enough for a while, the others remember most of it.</summary>
    public void Dispatch()
    {
        Attention -= Data.IsHooked ? Setup.FishMaxAttention : 0.3f * Attention;
        UpdateAttentionLevel();
    }

    void UpdateAttentionLevel()
    {
        var (level, orbit) = (AttentionLevelType.Unaware, CurrentOrbit);
        foreach (var entry in Setup.AttentionLevels)
            if (Attention / Setup.FishMaxAttention >= entry.From) (level, orbit) = (entry.Level, entry.Orbit);
        if (level == AttentionLevel) return;
        AttentionLevel = level;
        if (orbit >= CurrentOrbit) return; // it comes nearer, but never leaves again
        (CurrentOrbit, orbitDirection) = (orbit, phase.Random.Next(2) * 2 - 1);
        GetNewTarget();
    }

    // ---- swimming

    public void UpdateDirection(float seconds)
    {
        if (Data.IsHooked) return;
        if (!IsMaxAttention && (!IsDestinationInsideOrbit || Vector3.Distance(destination, Mouth) <= Setup.FishReachTargetDistanceThreshold)) GetNewTarget();
        var direction = IsMaxAttention ? Strike() : Swimming.Unit(destination - Position);
        var wanted = direction * Flock.DirectionWeight + CalculateAvoidanceVector() * Flock.AvoidanceWeight;
        if (Vector3.Dot(Forward, wanted) < 0) // it has to turn round, and needs a side to do that
            wanted += Vector3.Cross(Vector3.UnitY, Forward) * (Vector3.Cross(Forward, wanted).Y >= 0 ? 1 : -1);
        var smooth = Swimming.SmoothDamp(Forward, wanted, ref currentVelocity, IsMaxAttention ? 0.08f : Flock.SmoothDamp, seconds);
        MoveVector = Swimming.Unit(smooth) * GetFishSpeed(seconds);
        if (MoveVector.LengthSquared() < 1e-10f) MoveVector = Forward * 0.01f;
    }

    /// <summary>Straight at the lure. A fish that has it beside its body instead of before its mouth swims past, and turns when it has room to aim.</summary>
    Vector3 Strike()
    {
        var way = phase.LurePosition - Position;
        float mouth = Vector3.Distance(Mouth, Position);
        swimsPast = way.Length() < (swimsPast ? 2 * mouth + 0.5f : mouth);
        return swimsPast ? Forward : Swimming.Unit(way);
    }

    Vector3 MoveVector { get; set; }

    public void UpdateMovement(float seconds)
    {
        if (Data.IsHooked) return;
        Forward = Swimming.Unit(MoveVector);
        Position += MoveVector * seconds;
        if (!IsMaxAttention || Vector3.Distance(Mouth, phase.LurePosition) > Setup.FishReachLureDistanceThreshold) return;
        Attention -= 3 * Setup.FishMaxAttention;
        UpdateAttentionLevel();
        phase.OnFishReachLure(this);
    }

    /// <summary>A little more than the orbit: the lure has moved on since the place was chosen.</summary>
    bool IsDestinationInsideOrbit => MathF.Abs(Swimming.Flat(phase.LurePosition, destination) - Orbit.Radius) <= Orbit.Width / 2 + 0.6f;

    void GetNewTarget()
    {
        var centre = phase.LurePosition + Orbit.OrbitOffset;
        var range = MovementAngleRange;
        float at = Swimming.AngleAround(centre, Position);
        if (at < range.X || at > range.Y) orbitDirection = at > ((range.X + range.Y) / 2 + 180) % 360 ? 1 : -1;
        float step = phase.Random.Between(Setup.NextAngleRange.X, Setup.NextAngleRange.Y) * orbitDirection;
        float angle = Math.Clamp(Swimming.AngleAround(centre, destination) + step, range.X, range.Y);
        if (angle == range.X || angle == range.Y) orbitDirection = -orbitDirection; // the end of its sector: back again
        destination = OnOrbit(angle);
    }

    Vector3 OnOrbit(float degrees)
    {
        var orbit = Orbit;
        var flat = phase.Random.GeneratePositionInside2DRing(degrees, orbit.Radius - orbit.Width / 2, orbit.Radius + orbit.Width / 2);
        return phase.LurePosition + orbit.OrbitOffset + new Vector3(flat.X, phase.Random.Between(-0.5f, 0.5f) * orbit.Height, flat.Y);
    }

    Vector3 CalculateAvoidanceVector()
    {
        Vector3 sum = default;
        int seen = 0;
        foreach (var other in phase.Fish)
        {
            var gap = Position - other.Position;
            if (other == this || gap.Length() > Flock.AvoidanceDistance) continue;
            if (Vector3.Dot(Forward, -Swimming.Unit(gap)) < MathF.Cos(Flock.FOVAngle * MathF.PI / 180)) continue;
            sum += gap;
            seen++;
        }
        return seen == 0 ? default : Swimming.Unit(sum / seen);
    }

    float GetFishSpeed(float seconds)
    {
        float toLure = Vector3.Distance(Mouth, phase.LurePosition), strike = Setup.FishSpeedMaxAttention;
        if (IsMaxAttention) return toLure < strike * seconds ? MathF.Max(toLure, strike * 0.1f) : strike;
        bool isInsideOrbit = MathF.Abs(Swimming.Flat(phase.LurePosition, Position) - Orbit.Radius) <= Orbit.Width;
        return Orbit.FishSpeed * (isInsideOrbit ? Math.Clamp(Vector3.Distance(destination, Mouth), 0.25f, 1) : Flock.FishSpeedModifierOutsideOrbit);
    }
}
