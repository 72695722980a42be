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

    public override void UpdateMovement(float seconds)
    {
        if (!FishData.IsHooked) base.UpdateMovement(seconds);
    }
}
