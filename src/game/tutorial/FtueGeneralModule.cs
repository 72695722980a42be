using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>How far the player is in the first lessons, for all that must not disturb them.</summary>
public sealed class FtueGeneralModule(Predicate<string> isCompleted, Predicate<string> isStarted)
{
    /// <summary>Through them all.</summary>
    public FtueGeneralModule() : this(_ => true, _ => false) { }

    public bool FtueFinished => isCompleted(TutorialScript.Finish);
    public bool FirstResultSectionComplete => isCompleted(TutorialScript.FirstResult);
    public bool SecondResultSectionComplete => isCompleted(TutorialScript.SecondResult);
    public bool FirstFreePlaySectionComplete => isCompleted(TutorialScript.FirstFreePlay);
    public bool LureBuySectionComplete => isCompleted(TutorialScript.LureBuy);
    /// <summary>Has cast by himself, and needs his gear.</summary>
    public bool RaceSectionComplete => isCompleted(TutorialScript.TravellingPlay);
    public bool InventoryUpgradeSectionComplete => isCompleted(TutorialScript.UpgradeLine);
    public bool ChangeNameSectionComplete => isCompleted(TutorialScript.ChangeName);
    public bool IsAskingForName => isStarted(TutorialScript.ChangeName) && !ChangeNameSectionComplete;
    public bool LureBuySectionStarted => isStarted(TutorialScript.LureBuy);
}
