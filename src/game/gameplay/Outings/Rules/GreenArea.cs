using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>
/// Experts keep a mark on the fish with the rod. The fish pushes it about; outside of the green area the reel is weaker and the line suffers. For
/// everybody else the mark is hidden, which counts as inside. Reeling inside without a pause builds a combo.
/// </summary>
public sealed class GreenArea(FishData fish, EquipmentStats player, FishingRules rules, Random random, bool isExpertModeActive)
{
    readonly RodIndicator indicator = rules.ReelPhase.RodIndicator;
    readonly RodReelGainConfig gains = rules.ReelPhase.RodReelGainConfig;
    Vector2 fishForceDirection, noise, targetNoise;
    float newRodTargetCooldown, noiseInterpolation, reelTimer;
    bool canAutoClampRod = true;

    public bool IsExpertModeActive => isExpertModeActive;
    /// <summary>The rod's mark, as <see cref="FishActionController.Place"/>.</summary>
    public Vector2 RodIndicator { get; private set; }
    public Vector2 Size => rules.Setup.ReelPhaseCfg.GreenArea;
    public bool InsideArea { get; private set; } = true;
    /// <summary>Whole seconds of reeling without a pause, begun ones too.</summary>
    public int ComboCount => (int)MathF.Ceiling(reelTimer);
    /// <summary>How fast the fish comes in and the line tightens or recovers at the moment.</summary>
    public InsideOutsideAreaValues Result { get; private set; } = new();

    /// <param name="rod">-1 to 1 each, right and down</param>
    /// <param name="fishPlace">the middle of the green area</param>
    public void Update(float seconds, bool isReeling, Vector2 rod, Vector2 fishPlace)
    {
        if (isExpertModeActive)
        {
            RodIndicator = Vector2.Clamp(GetNewRodIndicatorPosition(seconds, rod * player.PlayerForce, fishPlace),
                -FishActionController.PlayableArea / 2, FishActionController.PlayableArea / 2);
            var gap = Vector2.Abs(RodIndicator - fishPlace);
            InsideArea = gap.X <= Size.X / 2 && gap.Y <= Size.Y / 2;
        }
        reelTimer = isReeling && InsideArea ? reelTimer + seconds : 0;
        fish.RodAndReelGain = Result = (isReeling, InsideArea, isExpertModeActive) switch
        {
            (true, true, true) => gains.ReelInsideArea,
            (true, true, false) => gains.ReelInsideAreaBasicMode,
            (true, false, _) => gains.ReelOutsideArea,
            (false, _, true) => gains.NotReelingInsideAreaBasicMode,
            (false, true, false) => gains.NotReelingInsideArea,
            (false, false, false) => gains.NotReelingOutsideArea,
        };
    }

    Vector2 GetNewRodIndicatorPosition(float seconds, Vector2 playerForce, Vector2 area)
    {
        if (newRodTargetCooldown <= 0)
        {
            newRodTargetCooldown = random.Between(indicator.TargetCooldownMin, indicator.TargetCooldownMax);
            fishForceDirection = Vector2.Distance(area, RodIndicator) <= 0.00001f ? default : Vector2.Normalize(area - RodIndicator);
            targetNoise = new(random.Between(-indicator.Noise, indicator.Noise), random.Between(-indicator.Noise, indicator.Noise));
            noiseInterpolation = 0;
        }
        noiseInterpolation += indicator.NoiseSpeed * seconds;
        noise = Vector2.Lerp(noise, targetNoise, Math.Clamp(noiseInterpolation, 0, 1));
        newRodTargetCooldown -= seconds;
        float pull = fish.Family.PullForce * (1 - player.FishForceReduction);
        var velocity = playerForce * indicator.RodSpeed + fishForceDirection * (new Vector2(pull) + noise);
        return ClampRodArea(RodIndicator + velocity * seconds, area, playerForce);
    }

    /// <summary>A mark that the player steers never gets far from the fish, until the fish acts and nobody steers.</summary>
    Vector2 ClampRodArea(Vector2 candidate, Vector2 area, Vector2 playerForce)
    {
        var gap = candidate - area;
        float radius = indicator.MaxRodRadiusFromGreenArea;
        if (playerForce != default && gap.Length() <= radius) canAutoClampRod = true;
        if (playerForce == default && !fish.IsRunningIdleAction) canAutoClampRod = false;
        return canAutoClampRod && gap.Length() > radius ? area + Vector2.Normalize(gap) * radius : candidate;
    }
}
