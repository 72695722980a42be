using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>How far out the fish is, in the same units as its speed. At 0 it is caught, at the other end it is gone.</summary>
public sealed class GreenAreaDistanceMeter(FishData fish, FishingRules rules, float initialDistance)
{
    public float FishDistance { get; private set; } = initialDistance;
    public int FleeDistance => rules.ReelPhase.DistanceSystem.FleeDistance;
    public bool CanEscape => FishDistance >= FleeDistance;
    public bool CanCatch => FishDistance <= 0;

    /// <summary>0 landed, 1 gone.</summary>
    public float GetNormalizedFishDistance() => Math.Clamp(FishDistance / FleeDistance, 0, 1);

    public DistanceState State
    {
        get
        {
            foreach (var (state, range) in rules.Setup.ReelPhaseCfg.DistanceStates)
                if (range.IsInsideRange(GetNormalizedFishDistance())) return state;
            return DistanceState.Critical;
        }
    }

    /// <summary>Where a fish begins. It is drawn once for a fish: a new try begins at the same place.</summary>
    public static float GetInitialDistance(FishingRules rules, Random random)
    {
        var system = rules.ReelPhase.DistanceSystem;
        return random.Between(system.StartFishDistanceMin, system.StartFishDistanceMax) * system.FleeDistance;
    }

    public void Update(float seconds) => FishDistance = Math.Clamp(FishDistance + fish.Speed * seconds, 0, FleeDistance);

    /// <summary>Brings the fish nearer by a share of the flee distance: a good hook does, and so does a consumable.</summary>
    public void Shorten(float share) => FishDistance = MathF.Max(FishDistance - Math.Clamp(share, 0, 1) * FleeDistance, 0);
}
