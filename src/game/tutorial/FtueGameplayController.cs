using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>The hands of the lessons in a match. Each match brings its own.</summary>
public sealed class FtueGameplayController(LurePhaseController lurePhase, TouchPlayerInput fightInput, FtueGeneralSteps lessons) : IMatchDisplay, IBegins, IDisposable
{
    void IBegins.Begin() => lessons.Match = this;

    /// <summary>Calls all fish, wherever they are, without any reeling.</summary>
    public void ForceAttentionWave(bool isRadial) => lurePhase.ForceWave(isRadial, forceAttention: true);

    /// <summary>Only these can be called; all of them again for an empty list.</summary>
    public void ChangeFishAttention(IReadOnlyList<FishFamilyType> families) =>
        lurePhase.ChangeFtueFishAttention([.. families.Select(family => $"{family}")], useFtueFish: families.Count > 0);

    public void LockReel(bool isLocked) => fightInput.LockReel(isLocked);

    public void LockRod(bool isLocked) => fightInput.LockRod(isLocked);

    /// <summary>A fish that cares for the lure: the first that is seen well, or else the one that cares most. Null where there is none.</summary>
    public LurePhaseFish? FindAttractedFish()
    {
        LurePhaseFish? best = null;
        float most = -1;
        foreach (var fish in lurePhase.Phase.Fish)
        {
            float attention = fish.Attention / fish.MaxAttention;
            if (attention <= most) continue;
            (best, most) = (fish, attention);
            bool isSeenWell = fish.Position.X is > -2.5f and < 0;
            if (isSeenWell) break;
        }
        return best;
    }

    public void Dispose()
    {
        if (lessons.Match == this) lessons.Match = null;
    }
}
