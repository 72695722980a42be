namespace Kestro.Core;

/// <summary>What the tutorial and the scripts can point at. The numbers stand in the tutorial's data and never change.</summary>
public enum UIElementIdentity
{
    None = 0,
    LureRoot = 1, HomeButton, Gears, RodIndicator, GreenArea, TensionBar, DistanceMeter, AlertGroup, ReleaseBtn, PrecisionBar, HookButton, RodJoy, ReelJoy,
    ReelJoyFx, ReelJoyFxFake, LureInfo, PlayButton, FishSlot, SpotButton, RodJoyFxFake, PlayerInfo, CatchHud, ReelPhaseView, FishSpot, GameplayHud,
    QuestPanel, YellowBtn, GreenBtn, ThanksText, LureHud, CatchHudLurePanel, CatchHudFishPanel, HomeInventoryButton, InventoryTabButtonLure,
    InventoryTabButtonLine, InventoryTabButtonReel, InventoryTabButtonRod, InventoryTabButtonConsumables, InventoryGearInfoView, InventoryHomeButton,
    InventoryGearsEquipButton, InventoryGearsEnhanceButton, InventoryBlackBackground, InventorySlotFirst, InventorySlotSecond, InventoryConsumablesGrid,
    InventoryUpgradeSlotsPanel, InventoryUpgradeConfirmButton, InventoryUpgradeConfirmationConfirmButton, InventoryHomeButtonIcon,
    WorldMapSideButton = 500,
    SpotViewFirstSpot = 600, SpotViewSecondSpot, SpotViewFirstSpotFirstItem, SpotViewSecondSpotFirstItem, SpotViewChangeButton, SpotViewHomeButton,
    SpotViewBackButton, SpotViewTimePanel, SpotViewWeatherPanel, SpotViewSunnyButton, SpotViewDayButton,
    CastViewShoalDirectionBar = 700, CastViewConsumablesArea, CastViewShoalLeft, CastViewShoalCenter, CastViewShoalRight, CastViewConsumablesFirstSlotWithItem,
    MainMenuCastCountView = 800, MainMenuTourButton, MainMenuStoreButton, MainMenuOfferButton, MainMenuJournalButton,
    ResultsViewFishSlotPanel = 900,
    StoreHomeButton = 1000, StoreFreeCoins, StoreFreeTicket, StoreButtonCollect,
    GearBoxLocked = 1100, GearBoxAvailable, GearBoxOpening, GearBoxReady, GearBoxInfoStartUnlockButton, GearBoxInfoOpenNowButton,
    LureSlotPanel = 1200, LureBuyButton, LureSoftCurrencyButton,
    EventButton = 1300,
}

/// <summary>What the dark layer over the screen leaves free.</summary>
public enum HoleType
{
    /// <summary>No dark layer.</summary>
    None = -2,
    /// <summary>All is dark but the lit elements.</summary>
    Empty = -1,
    Circle = 0,
    Square = 1,
}

/// <summary>Where the arrow points, in degrees from the right, clockwise.</summary>
public enum ArrowDirection { Right = 0, Down = 90, Left = 180, Up = 270 }
