namespace Kestro.Core;

/// <summary>
/// What the bus can tell. The numbers are fixed: timelines and stored settings name events by them. Each summary gives the event's entries in their order;
/// listeners read them with exactly these types. Without one an event has none, or what its sender says.
/// </summary>
public enum EventType
{
    None = 0,

    // Screens
    UI = 100,

    /// <summary>A screen has opened. UINavigationEventData: the view, its component, the component's name.</summary>
    UI_Navigation = 101,
    UI_EndResultScreenAnimation = 102,
    UI_ButtonHooke = 103,
    UI_ChangeSpotAnimation = 104,
    UI_FinishBubblesExit = 105,
    UI_ButtonMainMenuSpot = 106,
    UI_SpotSelect = 107,
    UI_ButtonChangeSpot = 108,
    UI_WorldMapSideButton = 109,
    UI_OpenHomeView = 110,
    UI_SpotTimeChangeButton = 111,
    UI_SpotWeatherChangeButton = 112,

    // The match
    Gameplay = 200,

    /// <summary>A match begins. string trip id, long live-event id (0 for none).</summary>
    Gameplay_StartGame = 201,

    /// <summary>A match is over. EndGameStatus, FishingData.</summary>
    Gameplay_EndGame = 202,

    /// <summary>The lost fish gets another chance. string trip id, long live-event id.</summary>
    Gameplay_TryAgain = 203,

    /// <summary>DistanceState of the distance meter.</summary>
    Gameplay_DistanceMeterStateChanged = 204,

    /// <summary>TensionState of the line, bool whether it is a higher one than before.</summary>
    Gameplay_LineTensionStateChanged = 205,

    /// <summary>byte, the combo as it is now.</summary>
    Gameplay_OnComboIncrease = 206,
    Gameplay_OnEnterGreenArea = 207,
    Gameplay_OnExitGreenArea = 208,
    Gameplay_OnBreakLine = 209,
    Gameplay_OnFishEscape = 210,
    Gameplay_OnCatchFish = 211,

    /// <summary>bool, whether the match can be neither won nor lost.</summary>
    Gameplay_InfinityMode = 212,

    /// <summary>FishData of the fish at the lure.</summary>
    Gameplay_OnHookFish = 213,

    /// <summary><see cref="Vector2EventData"/>: where the rod indicator goes.</summary>
    GameplaySetRodIndicatorPosition = 214,
    Gameplay_Restart = 215,

    /// <summary>FishData of the released fish, string trip id, long live-event id.</summary>
    Gameplay_OnReleaseHookedFish = 216,

    /// <summary>FishData of the hooked fish, int 0, int 0, string trip id.</summary>
    Gameplay_OnLureLoseAllEndurance = 217,

    /// <summary>bool, whether the fish can't be landed.</summary>
    Gameplay_ForceNeverWin = 218,

    /// <summary>bool, the direction in which the fish is forced.</summary>
    Gameplay_ForceMoveFish = 219,

    /// <summary>int, the lure's endurance that is left.</summary>
    Gameplay_OnLureLoseEndurance = 220,

    /// <summary>RodIndicatorState of the green area.</summary>
    Gameplay_OnComboStateChanged = 221,
    Gameplay_OnPassiveAttention = 222,
    Gameplay_OnDirectionalAttention = 223,
    Gameplay_OnRadialAttention = 224,

    /// <summary>bool, whether the rod has been out of the green area for too long.</summary>
    Gameplay_OnRodIdleStateChange = 225,

    /// <summary>FishingState that begins.</summary>
    Gameplay_OnPhaseChange = 226,

    /// <summary>int, shields that are left.</summary>
    Gameplay_OnHitShield = 227,
    Gameplay_OnMaxAttentionReached = 228,

    /// <summary>float, float: how far the lure camera may go to the left and to the right.</summary>
    Gameplay_LureCameraApplyValue = 229,

    /// <summary>float, where the lure camera is; bool, whether it still moves.</summary>
    Gameplay_LureCameraMove = 230,
    Gameplay_LureFinishCameraAnimation = 231,

    /// <summary>The result, as the server has answered: a MatchResult.</summary>
    Gameplay_FishingEnd = 232,
    Gameplay_UnloadUnderwater = 234,

    /// <summary><see cref="GearboxWonDto"/>; bool, whether it came with a trip's reward (may be missing).</summary>
    Gameplay_OnReceiveGearbox = 235,
    Gameplay_EnterUnderwater = 236,

    /// <summary>List of <see cref="FishingSlotDto"/>, <see cref="FishingTripScoreRewardWonDto"/>, string destination id.</summary>
    Gameplay_ReceiveFishingTripRewards = 237,

    /// <summary>int, 1 in expert mode.</summary>
    GameplayMode = 238,

    // Conversations
    /// <summary>All of these: <see cref="ConversationEventData"/>.</summary>
    Conversation_Started = 300,
    Conversation_Skipped = 301,
    Conversation_Ended = 302,
    Conversation_Phrase_Written = 303,
    Conversation_Phrase_Next = 304,

    // Loading and the home scene
    /// <summary><see cref="GameLoadData"/>: "All" and the seconds.</summary>
    GameLoadComplete = 400,
    GameLoadFail = 401,

    /// <summary><see cref="GameLoadData"/>: the step that is done.</summary>
    GameLoadStep = 402,

    /// <summary>bool, whether the match is paused.</summary>
    GamePause = 403,

    /// <summary>Entries of <see cref="LoadingStepData"/>: the step that begins.</summary>
    GameLoadingStepChange = 404,

    /// <summary>bool, whether to show it.</summary>
    SetActiveHomeEnvironment = 405,

    /// <summary>bool, whether to show it.</summary>
    SetActiveHomeCharacter = 406,

    /// <summary>string "GameFullLoadComplete".</summary>
    GameFullLoadComplete = 407,

    // The player
    Player = 500,

    /// <summary><see cref="PlayerUpdateDataEventData"/>: the player as it is now.</summary>
    Player_UpdateData = 501,
    LiveOps_LoginFinished = 502,

    /// <summary><see cref="NotificationListDto"/> of what the player has got.</summary>
    Player_UpdateNewEntities = 503,

    // Quests
    Quest = 600,
    Quest_ProgressChanged = 601,
    Quest_Completed = 602,
    Quest_Started = 603,
    Quest_ClaimClick = 604,
    Quest_ReadyToClaim = 605,

    // The tutorial
    TutorialInitialized = 900,

    /// <summary>All of these: <see cref="TutorialEventData"/>.</summary>
    TutorialSectionStarted = 901,
    TutorialSectionFailed = 902,
    TutorialSectionFinished = 903,
    TutorialStepStarted = 904,
    TutorialStepFinished = 905,

    /// <summary>List of string: the finished sections.</summary>
    TutorialSectionSavedOnServer = 906,
    TutorialFinishedRewardCollect = 907,
    LureBuyTutorial = 908,
    TutorialChangeName = 909,

    // Records for analytics
    /// <summary>Entries of <see cref="RecordPlayerStepData"/>.</summary>
    RecordPlayerSteps = 1000,

    /// <summary><see cref="RecordNavigationData"/>.</summary>
    RecordNavigation = 1001,

    /// <summary><see cref="Core.RecordError"/>.</summary>
    RecordError = 1002,

    /// <summary>Entries of <see cref="FtuePlayerStepData"/>.</summary>
    FtueRecordPlayerSteps = 1003,

    // The trip and what it gives
    /// <summary>int, how well the fish was hooked.</summary>
    OnStartPrecisionFeedback = 1100,
    OnDistanceMeterInitialized = 1101,

    /// <summary>int, how well the fish was hooked.</summary>
    OnReceiveDistanceBonus = 1102,
    OnFinishApplyDistanceBonus = 1103,

    /// <summary><see cref="TransactionEventData"/></summary>
    OnFinishTransaction = 1104,

    /// <summary>
    /// int score, string trip id, int reward tier, <see cref="FishingTripScoreRewardWonDto"/>; <see cref="DestinationStatusDto"/> of the trip if another one
    /// has begun.
    /// </summary>
    OnFishingTripEnd = 1105,

    /// <summary>bool whether time or weather was chosen, string weather, string time of day, string trip id, long live-event id.</summary>
    OnFishingTripStart = 1106,
    OnQuestComplete = 1107,

    /// <summary><see cref="LootBoxOpenEventData"/></summary>
    OnLootBoxOpen = 1108,

    /// <summary>int, the new level; int tickets, int soft currency, int hard currency that it gives.</summary>
    OnPlayerLevelUp = 1109,
    /// <summary><see cref="InventoryUpdateEventData"/></summary>
    OnInventoryUpdate = 1110,
    /// <summary>TagApplyEventData.</summary>
    OnTagApply = 1112,
    OnMainMenuWithoutTrip = 1113,
    OnQuestStartedV2 = 1114,
    OnQuestCompletedV2 = 1115,
    OnQuestRewardCollectedV2 = 1116,
    OnJournalSectionVisit = 1117,
    OnFishpediaDestinationChange = 1118,
    OnDailyLoginRewardClaimed = 1119,
    OnQuestRefreshClicked = 1120,
    OnQuestRefreshSuccess = 1121,
    OnQuestRefreshAbandoned = 1122,
    OnQuestObjectiveCompleted = 1123,
    OnLootBoxReceived = 1124,
    /// <summary>string product, ItemContent: something that was in it, one after the other.</summary>
    OnFinishTransactionContent = 1125,

    // Shoals
    /// <summary>bool whether shoals are shown, int shoal.</summary>
    OnShoalsVisualizationStateChanged = 1200,
    OnShoalsDataSet = 1201,

    // The inventory
    /// <summary>InventoryDataLoadedEventData.</summary>
    Inventory_DataLoaded = 1300,
    Inventory_OnDashboardTabClick = 1301,
    /// <summary>GearListTabEventData.</summary>
    Inventory_OnGearListTabClick = 1302,
    /// <summary>GearViewData, what is made stronger.</summary>
    Inventory_OnUpgradeTabClick = 1303,
    /// <summary>EquipGearEventData.</summary>
    Inventory_OnEquipGear = 1304,
    Inventory_OnHomeButtonClick = 1305,
    /// <summary>The data of the upgrade screen.</summary>
    Inventory_OnEnhanceButtonClick = 1306,
    Inventory_OnConfirmEnhance = 1307,
    Inventory_OnConsumablesTabClick = 1308,
    Inventory_OnBackButtonClick = 1309,
    /// <summary>bool, the filters are to be open.</summary>
    Inventory_ChangeFilterView = 1310,
    /// <summary>The filters; nothing after a change of the gear type.</summary>
    Inventory_OnChangeFilterData = 1311,
    /// <summary>GearInfoEventData.</summary>
    Inventory_OpenGearInfoView = 1312,
    Inventory_CloseGearInfoView = 1313,
    /// <summary>bool, explain a lure.</summary>
    Inventory_OnInfoButtonClick = 1314,
    /// <summary>SelectedGearEventData.</summary>
    Inventory_OnChangeSelectedGear = 1315,
    /// <summary>ChangeSetEventData.</summary>
    Inventory_OnChangeSet = 1316,
    /// <summary>MarkGearEventData.</summary>
    Inventory_FavoriteButtonClick = 1317,
    /// <summary>MarkGearEventData.</summary>
    Inventory_LockButtonClick = 1318,
    /// <summary>ExpandChangeEventData.</summary>
    Inventory_OnExpandChange = 1319,
    /// <summary>bool, hide the model.</summary>
    Inventory_ChangeModelVisibility = 1320,
    /// <summary>GearListOpenedEventData.</summary>
    Inventory_OnGearListTabOpened = 1321,
    /// <summary>ConsumableViewData, or null.</summary>
    Inventory_OnChangeSelectedConsumable = 1322,
    Inventory_OnEquipConsumable = 1323,
    /// <summary>GearUpgradeEventData.</summary>
    OnGearUpgrade = 1324,
    Inventory_OnOpeningView = 1325,
    Inventory_OnCloseViews = 1326,
    Inventory_OnOpenView = 1327,

    // Consumables
    /// <summary>bool, whether it is active.</summary>
    OnBufferActivated = 1400,

    /// <summary>List of ConsumableViewData: what was chosen for the match.</summary>
    OnConsumablesSet = 1401,
    OnConsumablesClear = 1402,

    /// <summary><see cref="ConsumableUsage"/> whose consumables apply now.</summary>
    OnConsumablesUse = 1403,

    /// <summary>int, shields to add.</summary>
    OnShieldConsumableUsed = 1404,

    /// <summary>int, the consumable's value.</summary>
    OnDoubleXPConsumableUsed = 1405,

    /// <summary>int, percent of the flee distance to take away.</summary>
    OnFishingDistanceConsumableUsed = 1406,

    // New items, and what the tutorial forces
    /// <summary>The new items, as the game keeps them.</summary>
    NewEntities_OnChange = 1500,
    Ftue_ForceTensionHigh = 1501,
    Ftue_ForceCast = 1502,
    Ftue_EnterInCastWithConsumables = 1503,
    Ftue_EnterOnMainMenuWithLastCast = 1504,
    Ftue_OnUpgradeSelectLastAvailableOrNecessarySlotMaterial = 1505,
    Ftue_OnUpgradeSelectMaterial = 1506,
    Ftue_OnUpgradeSelectSlot = 1507,
    Ftue_ReceivedReward = 1508,
    Ftue_InitializeTutorialSections = 1509,
    Ftue_EnterInCastPhase = 1510,
    Ftue_OnTapGearSlot = 1511,
    Ftue_OnCloseGearBoxInfo = 1512,
    Ftue_OnOpenGearBoxInfo = 1513,
    Ftue_EntrUndWtrWthtAtrbleFish = 1514,

    /// <summary>int, the weight.</summary>
    Ftue_ChangeFishWeight = 1515,
    Ftue_UpdateMainmenuUI = 1516,

    /// <summary>int, the speed.</summary>
    Ftue_ChangeFishSpeed = 1517,
    Ftue_HookPerfect = 1518,
    Ftue_InfinityEndurance = 1519,
    Ftue_SetZone = 1520,

    // Gear boxes
    GearBox_Opening = 1600,
    GearBox_Closing = 1601,

    // Tutorial rewards
    FtueRewardView_Opening = 1700,
    FtueRewardView_Closing = 1701,

    // Level up and change of name
    LevelUpView_Opening = 1800,
    LevelUpView_Closing = 1801,
    ChangeNameView_Opening = 1802,
    ChangeNameView_Closing = 1803,

    // The store
    Store_ChangeTab = 1900,
    Store_Item_Click = 1901,
    Store_Abandoned_Purchase = 1902,
    Store_OpenView = 1903,
    Store_FreeItemClaimed = 1904,
    Store_CloseView = 1905,
    Store_OpenPopupBuyView = 1906,
    Store_CloseRewardView = 1907,
    Store_LureFilter = 1908,

    // The season pass
    BattlePass_ClaimItem = 2000,
    BattlePass_ClaimAllItems = 2001,
    BattlePass_Update = 2002,

    // The avatar
    Customization_Back = 2100,
    Customization_Home = 2101,

    // Fishing slots
    FishSlot_RewardPopupClose = 2200,
    FishSlot_RewardPopupOpen = 2201,

    // Purchases
    /// <summary>string title, string product id, price, string product type, string screen, the reward's item ids.</summary>
    IAP_Transaction = 3000,

    /// <summary>string title, string product id, price, string product type, string screen.</summary>
    IAP_Abandoned = 3001,
    /// <summary>string title, string product id, int price, string product type, string screen: an offer that the player hasn't asked for.</summary>
    IAP_PopUpShownHomeScreen = 3002,
    IAP_Transaction_Second = 3003,

    // Input
    /// <summary>bool, whether the player reels. Every frame of a fight.</summary>
    Input_Reeling = 3100,
    Input_EmitWave = 3101,

    // Videos, rating, inbox, live events and seasons
    Video_Tutorial_Open = 3200,
    Video_Tutorial_Close = 3201,
    RateUs_Open = 3202,
    /// <summary>string, "Yes" or "No".</summary>
    RateUs_Close = 3203,
    Inbox_Event = 3204,
    Inbox_Reward_Claim = 3205,
    LiveEvent_Event = 3210,
    LiveEvent_Refreshing = 3211,
    LiveEvent_Fetched = 3212,
    LESeason_Event = 3220,
    LESeason_Refreshing = 3221,
    LESeason_Fetched = 3222,

    // Engine
    SendSortingOrder = 4000,
    TutorialEventButton = 4001,
}
