using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish while one of the shoal has the lure in its mouth: the others go on circling, that one holds still.</summary>
public sealed class CatchPhaseFish(FishBehaviour fish, Shoal shoal) : FlockFishBase(fish, shoal)
{
    /// <summary>It has torn off the lure, and is off with it.</summary>
    public bool BrokeTheLure { get; set; }

    public override void UpdateDirection(float seconds)
    {
        if (FishData.IsHooked) return;
        base.UpdateDirection(seconds);
        if (BrokeTheLure) FishAnimatorController.SetTrigger(FishAnimationHashes.Patrol);
    }

    protected override Vector3 CalculateDirectionVector() =>
        BrokeTheLure ? Vector3.Normalize(Forward with { Z = MathF.Abs(Forward.Z) + 0.3f }) : base.CalculateDirectionVector();

    protected override bool IsInHaste => BrokeTheLure;

    protected override float GetFishSpeed(float seconds) => BrokeTheLure ? Setup.FishSpeedMaxAttention : base.GetFishSpeed(seconds);

    /// <summary>The picture belongs to the fish with the lure: others in front of it or beside it draw back, whatever the speed of time.</summary>
    public void MakeRoom(Vector3 middle, float realSeconds)
    {
        const float room = 2.6f;
        var gap = Position - middle;
        float missing = room - gap.Length();
        if (FishData.IsHooked || BrokeTheLure || missing <= 0) return;
        var back = Vector3.Normalize(new(gap.X, gap.Y * 0.3f, MathF.Abs(gap.Z) + 0.4f));
        Position += back * missing * (1 - MathF.Exp(-5 * realSeconds));
    }

    public override void UpdateMovement(float seconds)
    {
        if (!FishData.IsHooked) base.UpdateMovement(seconds);
    }
}
