namespace Kestro.Core;

/// <summary>The lessons, who speaks in them, and what their tasks pay.</summary>
public sealed record TutorialScript(TutorialData Data, IReadOnlyList<Actor> Actors, IReadOnlyList<FtueRewardDto> Rewards)
{
    /// <summary>The sections by which the game knows how far a player is. Each is one of the script's.</summary>
    public const string
        Started = "Started FTUE V5", FirstFish = "Trip1_FirstFishingRound", FirstResult = "Trip1_FirstFishingRoundResult", SecondResult = "Trip1_SecondFishingRoundResult",
        LevelUp = "LevelUp",
        BoxGiven = "GearBoxTutorialStart", BoxOpened = "GearBoxTutorialOpen", Travelling = "TravellingTutorial",
        TravellingForcePlay = "TravellingForcePlayButton", TravellingPlay = "TravellingPlayButton", FirstFreePlay = "Trip2_FirstFishingRound",
        SecondFreePlay = "Trip2_SecondFishingRound", SecondFish = "Trip2_SecondFishingReelPhase", LiveWell = "Trip2_LiveWell",
        ThirdFish = "Trip2_ThirdFishingReelPhase", FourthFish = "Trip2_FourthFishingReelPhase",
        EquipLure = "EquipLureTutorial", EquipLureHome = "EquipLureTutorialPointHome", UpgradeLine = "UpgradeLineTutorial", UpgradeHome = "UpgradeToHomeButton",
        Finish = "FinishFTUE", Consumables = "InventoryConsumables", LureBuy = "LureBuyTutorial", ChangeName = "ChangeName",
        Quests = "Contextual_QuestTutorial", Fishpedia = "Contextual_FishpediaTutorial", Shop = "Contextual_ShopTutorial", AdvancedMode = "Contextual_AdvancedModeTutorial",
        TourDoor = "Door_Tour", JournalDoor = "Door_Journal", InboxDoor = "Door_Inbox", EventDoor = "Door_Event", SeasonDoor = "Door_Season";

    /// <summary>The films that the game can show, and what its screen for lessons can.</summary>
    public static readonly IReadOnlyList<string> Films = ["LurePhase", "ReelPhase"], Screens = ["finger_right", "finger_drag", "hold", "gift_lure"];

    public static IReadOnlyList<string> KnownSections { get; } =
        [.. typeof(TutorialScript).GetFields().Where(field => field.IsLiteral).Select(field => (string)field.GetRawConstantValue()!)];
}
