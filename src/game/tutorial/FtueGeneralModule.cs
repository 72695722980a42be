using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>How far the player is in the first lessons, for all that must not disturb them.</summary>
public sealed class FtueGeneralModule(Predicate<string> isCompleted, Predicate<string> isStarted)
{
    /// <summary>Through them all.</summary>
    public FtueGeneralModule() : this(_ => true, _ => false) { }

    public bool FtueFinished => isCompleted(TutorialScript.Finish);
    /// <summary>The game has found its way to the lessons.</summary>
    public bool TutorialSectionsInitiated => isCompleted(TutorialScript.Started);
    /// <summary>Has landed his first fish.</summary>
    public bool FirstUnderwaterSectionCompleted => isCompleted(TutorialScript.FirstFish);
    public bool FirstResultSectionComplete => isCompleted(TutorialScript.FirstResult);
    public bool SecondResultSectionComplete => isCompleted(TutorialScript.SecondResult);
    public bool Time_Gear_BoxSectionComplete => isCompleted(TutorialScript.BoxOpened);
    /// <summary>Knows the way to another place, and may see what tickets are for.</summary>
    public bool FinishChangeDestinationSection => isCompleted(TutorialScript.Travelling);
    /// <summary>Has cast by himself, and needs his gear.</summary>
    public bool RaceSectionComplete => isCompleted(TutorialScript.TravellingPlay);
    public bool FirstFreePlaySectionComplete => isCompleted(TutorialScript.FirstFreePlay);
    public bool InventoryUpgradeSectionComplete => isCompleted(TutorialScript.UpgradeLine);
    public bool ThirdFishCatchSectionComplete => isCompleted(TutorialScript.ThirdFish);
    public bool FourthFishCatchSectionComplete => isCompleted(TutorialScript.FourthFish);
    public bool ChangeNameSectionComplete => isCompleted(TutorialScript.ChangeName);
    public bool IsAskingForName => isStarted(TutorialScript.ChangeName) && !ChangeNameSectionComplete;
    /// <summary>What is behind the button has begun to matter. Nobody gets all buttons of the main menu at once.</summary>
    /// <param name="section">one of the sections that bring a button</param>
    public bool HasBrought(string section) => isCompleted(section);
    public bool LureBuySectionComplete => isCompleted(TutorialScript.LureBuy);
    public bool LureBuySectionStarted => isStarted(TutorialScript.LureBuy);
}
