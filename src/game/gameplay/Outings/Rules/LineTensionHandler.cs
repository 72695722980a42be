/*
 * Adds up the line's tension step by step from the gains in GreenArea.Result, so GreenArea.Update
 * has to run first or the gains are a step old.
 */
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>Reeling tightens the line, the more the heavier the fish; letting go relaxes it. At the end it breaks.</summary>
public sealed class LineTensionHandler(FishData fish, EquipmentStats player, GreenArea greenArea, FishingRules rules)
{
    readonly float maxTension = rules.ReelPhase.TensionSystem.MaxTension;
    float tension;

    /// <summary>0 to 1: there it breaks.</summary>
    public float PercentageTension => tension / maxTension;
    /// <summary>
    /// The highest tension reached so far, in raw units; the limit is maxTension.
    /// </summary>
    public float MaxTension { get; private set; }
    public float ReelingTime { get; private set; }
    public bool CanBreakLine => PercentageTension >= 1;

    public TensionState State
    {
        get
        {
            // The first matching range wins; a share that none holds counts as Dangerous.
            foreach (var (state, range) in rules.Setup.ReelPhaseCfg.TensionStates)
                if (range.IsInsideRange(PercentageTension)) return state;
            return TensionState.Dangerous;
        }
    }

    public void Update(float seconds, bool isReeling)
    {
        var gain = greenArea.Result;
        if (isReeling) ReelingTime += seconds;
        float change = isReeling ? fish.Weight / player.Strength * gain.TensionGain : -player.Recovery * gain.TensionRecovery;
        // Capped at the limit, the share is exactly 1; letting go can lower it again, so read
        // CanBreakLine after each Update.
        tension = Math.Clamp(tension + change * seconds, 0, maxTension);
        MaxTension = MathF.Max(MaxTension, tension);
    }
}
