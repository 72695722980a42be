using Kestro.Runtime.Gameplay;

namespace Kestro.Runtime.Tutorial;

/// <summary>The hands of the lessons in a match. Each match brings its own.</summary>
public sealed class FtueGameplayController : IMatchDisplay, IDisposable
{
    readonly LurePhaseController lurePhase;
    readonly FtueGeneralSteps lessons;

    public FtueGameplayController(LurePhaseController lurePhase, FtueGeneralSteps lessons)
    {
        (this.lurePhase, this.lessons) = (lurePhase, lessons);
        lessons.Match = this;
    }

    /// <summary>Calls all fish, wherever they are, without any reeling.</summary>
    public void ForceAttentionWave(bool isRadial) => lurePhase.ForceWave(isRadial, forceAttention: true);

    public void Dispose()
    {
        if (lessons.Match == this) lessons.Match = null;
    }
}
