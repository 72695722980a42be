using System.Numerics;

namespace Kestro.Core;

/// <summary>What one part of the game has to do when a step begins.</summary>
public interface ITutorialModuleData;

public interface ITutorialDataModules
{
    /// <summary>In the order in which they are to be done.</summary>
    ITutorialModuleData[] AllModules { get; }
}

public sealed class TutorialDataModules : ITutorialDataModules
{
    public TutorialGeneralModuleData GeneralModule = new();
    public TutorialOverlayModuleData OverlayModule = new();
    public TutorialDialogueModuleData DialogueModule = new();
    public TutorialQuestModuleData QuestModule = new();
    public TutorialFishControlModuleData FishControlModule = new();
    public TutorialSpotModuleData SpotModule = new();
    public TutorialViewsModuleData ViewsModule = new();
    public TutorialVideoModuleData VideoModule = new();

    public ITutorialModuleData[] AllModules => [GeneralModule, OverlayModule, DialogueModule, QuestModule, FishControlModule, SpotModule, ViewsModule, VideoModule];
}

/// <summary>Casts, matches and presents. Colours are red, green, blue and how solid.</summary>
public sealed class TutorialGeneralModuleData : ITutorialModuleData
{
    /// <summary>What the lessons' own screen shows, such as a hand that reels. Several are parted by ";".</summary>
    public string ScreenName = "";
    /// <summary>The whole screen is one button.</summary>
    public bool BlockerFullscreenButton;
    /// <summary>A present that the server hands over.</summary>
    public string Reward = "";
    public bool EnterUnderwater;
    public bool ForceCast;
    public bool PauseGameplay;
    /// <summary>The fish can't be landed yet.</summary>
    public bool NeverWin;
    /// <summary>The fish can't be lost.</summary>
    public bool InfinityMode;
    public bool ForceRadialWave;
    public bool ForceDirectionalWave;
    /// <summary>The angler turns to the water.</summary>
    public bool EnterCastPash;
    public bool AddTimeGearBox;
    /// <summary>The lure can't be lost in this bite.</summary>
    public bool SetInfinityEndurance;
    /// <summary>No hints meanwhile.</summary>
    public bool StopReinforcement;
    public bool StopLureInput;
    public bool LockRod;
    public bool LockReel;
    /// <summary>Only <see cref="FishToAttract"/> can be called in this match.</summary>
    public bool ChangeFishAttention;
    public List<FishFamilyType> FishToAttract = [];
    public List<UIElementIdentity> HideElements = [];
    public List<UIElementIdentity> ShowElements = [];
    public Vector4 ShowGroupColor;
}

/// <summary>What is lit, and what the hand points at.</summary>
public sealed class TutorialOverlayModuleData : ITutorialModuleData
{
    public List<UIElementIdentity> OverlayHighlightElements = [];
    public List<UIElementIdentity> OverlayHoleElements = [];
    /// <summary>A hole also for the fish that cares most for the lure.</summary>
    public bool FindFish;
    public HoleType HoleType = HoleType.None;
    public Vector2 OverlayHoleOffsetPos;
    public Vector2 OverlayHoleExtraSize;
    public UIElementIdentity OverlayArrowElement;
    public Vector2 ArrowOffsetPos;
    public float ArrowAngle;
    public Vector4 OverlayArrowColor = new(0, 1, 0, 1);
    public ArrowDirection ArrowDirection;

    /// <summary>Explains itself: the words wait for it, and nothing points at it.</summary>
    public UIElementIdentity Awaited { get; set; }

    /// <summary>What has to be on the screen for the step to be seen: what is pointed at or awaited, or else lit. None for nothing.</summary>
    public UIElementIdentity Target =>
        OverlayArrowElement != UIElementIdentity.None ? OverlayArrowElement : Awaited != UIElementIdentity.None ? Awaited : OverlayHoleElements.FirstOrDefault();
}

/// <summary>Who says what.</summary>
public sealed class TutorialDialogueModuleData : ITutorialModuleData
{
    public bool ShowFx;
    public bool CloseFx;
    public bool Close;
    public bool NextPhrase;
    public ConversationData ConversationData = new();
}

/// <summary>A task with an end of its own.</summary>
public sealed class TutorialQuestModuleData : ITutorialModuleData
{
    /// <summary>Empty for none.</summary>
    public string QuestId = "";
    public string Description = "";
    public QuestType QuestType;
    public int Value;
    public string Spot = "";
    public string Destination = "";
    public List<FishFamilyType> FishFamilies = [];
}

public enum QuestType { CatchFishCount, CatchFishSize, PlayOnSpecificSpot, AllFishOnDestination, OrderedFishList, LurePhaseQuest, ReelPhaseQuest }

/// <summary>How the hooked fish behaves.</summary>
public sealed class TutorialFishControlModuleData : ITutorialModuleData
{
    /// <summary>-1 to 1 each, from the middle of the screen; (0, 0) leaves the mark where it is.</summary>
    public Vector2 RodPosition;
    public FishDirection FishDir;
    public bool ForceHighLineTension;
    public bool LowerTheFishWeight;
    public int FishWeight;
    public bool ChangeFishSpeed;
    public int FishSpeed;
}

public enum FishDirection { None = 0, Left = -1, Right = 1 }

/// <summary>Where the trip goes.</summary>
public sealed class TutorialSpotModuleData : ITutorialModuleData
{
    public bool ChangeSpot;
    /// <summary>Empty for the place of the lessons.</summary>
    public string Destination = "";
    public int SpotIndex;
    public bool ChangeShoal;
    public int ShoalIndex;
}

/// <summary>Which screens come and go.</summary>
public sealed class TutorialViewsModuleData : ITutorialModuleData
{
    public bool OpenCustomizationView;
    public bool OpenProfileView;
    public bool ForceEditName;
    public bool OverrideCustomizationHomeButtonWithBack;
    public bool CloseResultsView;
    public bool CloseResultsIgnoringMainMenu;
    public bool ForceEndTripOnHomeButtonAtResults;
    public bool CancelForceEndTripOnHomeButtonAtResults;
    public bool ForceEndTripOnHomeButtonAtResultsIgnoringFishSlots;
    public bool ChangeStoreScrollLock;
    public bool LockScroll;
    public bool ChangeUpgradeScrollLock;
    public bool LockUpgradeScroll;
    public bool RefreshMainMenu;
    public bool PlayButtonAnim;
    public bool ShowFTUEFinishedReward;
    public bool CloseStoreFilter;
    public bool OpenChangeNamePop;
}

/// <summary>A short film, with its title and text.</summary>
public sealed class TutorialVideoModuleData : ITutorialModuleData
{
    public bool useVideoClip;
    public string VideoClipName = "";
    public string Title = "";
    public string Description = "";
}
