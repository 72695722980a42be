using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish that swims from point to point on its ring around the lure, with the others of its kind and clear of everyone.</summary>
public abstract class FlockFishBase(FishBehaviour fish, Shoal shoal) : PhaseFish(fish), IMover
{
    /// <summary>Height for each unit ahead: fish that have time don't stand on their heads.</summary>
    const float SteepestWay = 0.4f;

    Vector3 currentVelocity, company;

    protected Shoal Shoal => shoal;
    protected FlockConfigurationData Flock => shoal.Setup.FlockConfigurationData;
    protected LurePhaseConfig Setup => shoal.Setup.LurePhaseConfig;

    public int CurrentOrbit { get => Fish.OrbitIndex; protected set => Fish.OrbitIndex = value; }
    public int CurrentOrbitDirection { get => Fish.OrbitDirection; protected set => Fish.OrbitDirection = value; }
    public Vector3 Destination { get; protected set; } = fish.WorldPosition;
    public float DistanceFromTarget => Vector3.Distance(Destination, Mouth);

    /// <summary>Direction and speed of this frame.</summary>
    protected Vector3 MoveVector { get; set; }

    protected virtual Vector2 FishMovementAngleRange => Setup.OrbitDefaultRange;
    protected virtual bool IsInHaste => false;

    public virtual void UpdateDirection(float seconds)
    {
        var wanted = CalculateDirectionVector() * Flock.DirectionWeight + LookAround();
        if (Vector3.Dot(Forward, wanted) < 0) // it has to turn round, and needs a side to do that
            wanted += Vector3.Cross(Vector3.UnitY, Forward) * (Vector3.Cross(Forward, wanted).Y >= 0 ? 1 : -1);
        float steepest = IsInHaste ? float.PositiveInfinity : SteepestWay * new Vector2(wanted.X, wanted.Z).Length();
        wanted.Y = Math.Clamp(wanted.Y, -steepest, steepest);
        var smooth = Swimming.SmoothDamp(Forward, wanted, ref currentVelocity, Flock.SmoothDamp, seconds);
        MoveVector = Swimming.Unit(smooth) * GetFishSpeed(seconds);
        if (MoveVector.LengthSquared() < 1e-10f) MoveVector = Forward * 0.01f;
    }

    public virtual void UpdateMovement(float seconds)
    {
        float speed = MoveVector.Length();
        var next = MoveVector / speed;
        FishAnimatorController.FishSpeed = speed;
        Forward = next;
        Position += MoveVector * seconds;
    }

    protected virtual Vector3 CalculateDirectionVector()
    {
        if (!IsDestinationInsideOrbit || HasReachedTarget) GetNewTarget();
        return Swimming.Unit(Destination - Position);
    }

    /// <summary>A near place that is no longer ahead counts, too: otherwise the fish would turn around it for ever.</summary>
    bool HasReachedTarget
    {
        get
        {
            float distance = DistanceFromTarget;
            return distance <= Setup.FishReachTargetDistanceThreshold || distance < 1 && Vector3.Dot(Forward, Destination - Mouth) < 0.5f * distance;
        }
    }

    /// <summary>Away from whoever is too close, and along with those that swim near on the same ring.</summary>
    Vector3 LookAround()
    {
        Vector3 away = default, along = default, place = Position, ahead = Forward;
        float seen = MathF.Cos(Flock.FOVAngle * MathF.PI / 180), close = Flock.AvoidanceDistance, near = Flock.CompanyDistance;
        foreach (var other in shoal.Fish)
        {
            if (other == Fish) continue;
            var gap = place - other.WorldPosition;
            float distance = gap.Length();
            if (distance > near || Vector3.Dot(ahead, gap) > -seen * distance) continue;
            if (distance <= close) away += gap;
            else if (other.OrbitIndex == CurrentOrbit) along += other.FishModel.Forward;
        }
        company = IsInHaste ? default : Swimming.Unit(along);
        return Swimming.Unit(away) * Flock.AvoidanceWeight + company * Flock.CompanyWeight;
    }

    /// <summary>A little more than the orbit: the lure has moved on since the place was chosen.</summary>
    bool IsDestinationInsideOrbit => shoal.Orbits.TryGetOrbitInformation(CurrentOrbit, out var orbit)
        && MathF.Abs(Swimming.Flat(shoal.LurePosition, Destination) - orbit.Radius) <= orbit.Width / 2 + 0.6f;

    /// <summary>The next point further round. At the end of its stretch the fish turns back.</summary>
    protected virtual void GetNewTarget()
    {
        FishAnimatorController.SetTrigger(FishAnimationHashes.Patrol);
        shoal.Orbits.TryGetOrbitInformation(CurrentOrbit, out var orbit);
        var centre = shoal.LurePosition + orbit.OrbitOffset;
        var range = FishMovementAngleRange;
        if (company != default) CurrentOrbitDirection = Vector3.Cross(company, Position - centre).Y >= 0 ? 1 : -1; // the way of the others
        int mod = OrbitController.GetNextDirectionMod(range, Position, centre);
        if (mod != 0) CurrentOrbitDirection = mod;
        float step = shoal.Random.Between(Setup.NextAngleRange.X, Setup.NextAngleRange.Y) * CurrentOrbitDirection;
        float angle = Math.Clamp(Swimming.AngleAround(centre, Destination) + step, range.X, range.Y);
        if (angle == range.X || angle == range.Y) CurrentOrbitDirection = -CurrentOrbitDirection;
        var flat = shoal.Random.GeneratePositionInside2DRing(angle, orbit.Radius - orbit.Width / 2, orbit.Radius + orbit.Width / 2);
        Destination = centre + new Vector3(flat.X, shoal.Random.Between(-0.5f, 0.5f) * orbit.Height, flat.Y);
    }

    protected virtual float GetFishSpeed(float seconds)
    {
        if (!shoal.Orbits.TryGetOrbitInformation(CurrentOrbit, out var orbit)) return FishData.Speed;
        bool isInsideOrbit = MathF.Abs(Swimming.Flat(shoal.LurePosition, Position) - orbit.Radius) <= orbit.Width;
        return orbit.FishSpeed * (isInsideOrbit ? Math.Clamp(DistanceFromTarget, 0.25f, 1) : Flock.FishSpeedModifierOutsideOrbit);
    }
}
