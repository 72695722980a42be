namespace Kestro.Runtime.Tutorial;

/// <summary>How far the player is in the first lessons. The game has none yet, so everybody is through them.</summary>
public sealed class FtueGeneralModule
{
    /// <summary>Whether there is anything to be finished: who is through lessons that never were has learnt nothing by them.</summary>
    public bool HasLessons { get; init; }

    public bool FtueFinished { get; init; } = true;
    public bool FirstResultSectionComplete { get; init; } = true;
    public bool SecondResultSectionComplete { get; init; } = true;
    public bool FirstFreePlaySectionComplete { get; init; } = true;
    public bool LureBuySectionComplete { get; init; } = true;
    public bool InventoryUpgradeSectionComplete { get; init; } = true;
    public bool LureBuySectionStarted { get; init; }
}
