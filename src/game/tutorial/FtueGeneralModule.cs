namespace Kestro.Runtime.Tutorial;

/// <summary>How far the player is in the first lessons. The game has none yet, so everybody is through them.</summary>
public sealed class FtueGeneralModule
{
    public bool FtueFinished { get; } = true;
    public bool FirstResultSectionComplete { get; } = true;
    public bool SecondResultSectionComplete { get; } = true;
}
