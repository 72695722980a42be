using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Home;

/// <summary>
/// The main menu: shows how the player stands, and opens the doors that other subsystems have bound. It stays up to date by itself while it is open.
/// </summary>
public sealed class MainMenuViewController(
    UIManager uiManager, GameLoop game, SessionData session, FishingTripManager trip, IGameRemoteData numbers, ILocalizationService texts,
    ISoundController sounds, ZKServerTime time, GenericPopupViewController popups, Wallet wallet, ToggleableSystem features, FtueGeneralModule tutorial,
    IEventSystem events, LaunchSequence launch, TripSpot spot, LureEquippedWarningViewController lureWarning, Character character,
    Lazy<IReadOnlyList<IMainMenuDoor>> doors, GearboxSlotsViewController boxes, FishingSlotsReceiveRewardsViewController tripEnd,
    FishingSlotScaleViewController tripScore, Lazy<IShop>? shop = null) : ScreenController<MainMenuView, MainMenuViewData>(uiManager), IBegins
{
    /// <summary>What can be switched off as a whole, with its door.</summary>
    static readonly Dictionary<MainMenuButton, FeatureType> Switches = new()
    {
        [MainMenuButton.Inventory] = FeatureType.Inventory, [MainMenuButton.Store] = FeatureType.Store, [MainMenuButton.Event] = FeatureType.Event,
    };

    /// <summary>Where the first lures are bought, with a lesson about it.</summary>
    const string LureLessonPlace = "3";

    /// <summary>What can change the menu while it stands, its doors included.</summary>
    static readonly EventType[] News =
    [
        EventType.OnFishingTripEnd, EventType.NewEntities_OnChange, EventType.Player_UpdateData, EventType.LiveEvent_Fetched, EventType.LESeason_Fetched,
        EventType.TutorialSectionSavedOnServer, EventType.Ftue_UpdateMainmenuUI, EventType.FishSlot_RewardPopupClose,
    ];

    IHomeState? state;
    bool isCastForced;

    void IBegins.Begin()
    {
        trip.OnFishingTripChange += isOnTrip => events.Dispatch(EventType.SetActiveHomeCharacter, isOnTrip);
        texts.OnUpdateLocalization += Refresh;
        foreach (var news in News) events.AddListener(news, _ => Refresh());
    }

    /// <summary>The shore gives its state for the main menu once it stands.</summary>
    public void SetDependencies(IHomeState mainMenuState) => state = mainMenuState;

    // ---- coming and going

    public void OpenView()
    {
        if (!IsViewOpen()) Open(GetData, view => view.Run(Greet));
    }

    /// <summary>When the player comes, and again when a new day begins while he is here: then a moment later, and when nothing stands over the menu.</summary>
    async Task Greet()
    {
        while (true)
        {
            var today = time.LocalTime.Date;
            await launch.CheckLaunchPopups(this);
            await Wait.Until(() => time.LocalTime.Date != today);
            await Wait.RealSeconds(2); // he may be about to press something
            await Wait.Until(() => UIManager.GetUIViewData(ViewType.PopUp).Count == 0);
            Refresh();
        }
    }

    /// <summary>The shore shows the main menu, and the menu opens with it.</summary>
    public void EnterState() => state?.EnterState();

    public void ExitState() => state?.ExitState();

    // ---- what it shows

    public override void Refresh()
    {
        if (View is not { } view || !session.HasFinishedLogin) return;
        if (!trip.IsOnTrip) events.Dispatch(EventType.OnMainMenuWithoutTrip);
        else if (CastsLeft == 1) events.Dispatch(EventType.Ftue_EnterOnMainMenuWithLastCast);
        base.Refresh();
        boxes.PlaceNewGearBox(view, Refresh);
    }

    MainMenuViewData GetData()
    {
        var player = session.PlayerData;
        return new(player.Name, player.Level, player.PlayerIsOnMaxLevel ? 1 : player.GetNormalizedXp(), character.Portrait)
        {
            Money = wallet.Money, IsInFtue = !tutorial.FtueFinished,
            Trip = trip.IsOnTrip ? Trip : null,
            Boxes = boxes.GetData(Refresh),
            Doors = [.. OpenDoors.Select(door => new MainMenuDoorData(door.Button, door.Badge, SecondsLeft(door), door.UntilText, door.OpensAt))],
            OnPlayButton = Play, OnQuitTripButton = OnQuitTripButton, OnTripScore = tripScore.OpenView, OnBackKey = ShowGameQuitPopup, OnDoor = OpenDoor,
        };
    }

    /// <summary>The map has a button of its own only during a trip: without one, the play button leads there.</summary>
    IEnumerable<IMainMenuDoor> OpenDoors => doors.Value.Where(door =>
        IsOpen(door) && door.Button != MainMenuButton.Cast && (door.Button != MainMenuButton.WorldMap || trip.IsOnTrip && tutorial.FtueFinished));

    /// <summary>In the lessons the menu grows with what the player knows.</summary>
    bool IsKnown(MainMenuButton button) => tutorial.FtueFinished
        || button is MainMenuButton.Cast or MainMenuButton.WorldMap or MainMenuButton.Settings || button == MainMenuButton.Inventory && tutorial.RaceSectionComplete;

    bool IsOpen(IMainMenuDoor door) => door.IsOpen && IsKnown(door.Button) && (!Switches.TryGetValue(door.Button, out var feature) || features.GetFeature(feature))
        && (door.Button != MainMenuButton.Offer || Offer is { IsActive: true });

    double SecondsLeft(IMainMenuDoor door) => door switch
    {
        { Button: MainMenuButton.Offer } => Offer!.GetRemainingTime(time.ServerTimeInSeconds),
        { Until: { } moment } => Math.Max(0, (moment - time.ServerTimeNow).TotalSeconds),
        _ => 0,
    };

    /// <summary>What the offer button leads to; null while there is no offer, and no button.</summary>
    public OfferStateDto? Offer { get; private set; }

    /// <summary>Another offer, or the same after a purchase.</summary>
    public void UpdateOfferButton(OfferStateDto? offer)
    {
        Offer = offer;
        Refresh();
    }

    int CastsLeft => numbers.GlobalConfigsDto.DestinationSystem.PlayerCastAmount - trip.CurrentSpotStatusDto.PlayerCasts;

    TripPanelData Trip
    {
        get
        {
            var status = trip.CurrentSpotStatusDto;
            return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(status.DestinationId)),
                texts.GetTranslation(LocalizationTexts.GetSpotName(status.DestinationId, $"{status.CurrentSpotIndex}")),
                new Term("UI_AVAILABLE_CAST", $"{CastsLeft:00}").In(texts.GetTranslation), spot.IsUselessLureToSpot) { SpotInfo = spot.Current, Score = tripScore.Summary };
        }
    }

    // ---- doors

    /// <summary>Who has a lure on that nobody at the spot wants is asked first, if there is a better one to be had.</summary>
    void Play()
    {
        var anyway = new LureOption(Button_Type.Play_anyway, () => OpenDoor(MainMenuButton.Cast));
        if (!trip.IsOnTrip) OpenDoor(MainMenuButton.WorldMap);
        else if (!tutorial.FtueFinished || !spot.IsUselessLureToSpot) OpenDoor(MainMenuButton.Cast);
        else if (spot.IsLureToSpotAvailable) lureWarning.OpenView(new(Button_Type.To_Gear, () => OpenDoor(MainMenuButton.Inventory)), anyway);
        else if (!wallet.CanShop) OpenDoor(MainMenuButton.Cast);
        else if (spot.CanAffordLure && trip.CurrentSpotStatusDto.DestinationId == LureLessonPlace && !tutorial.LureBuySectionComplete) events.Dispatch(EventType.LureBuyTutorial);
        else lureWarning.OpenView(new(Button_Type.To_Shop, () => OpenStore(StoreProductType.Lure)), anyway);
    }

    /// <summary>Null while nothing is behind the button.</summary>
    public IMainMenuDoor? FindDoor(MainMenuButton button) => doors.Value.FirstOrDefault(door => door.Button == button && IsOpen(door));

    void OpenDoor(MainMenuButton button)
    {
        if (FindDoor(button) is not { } found) return;
        if (button == MainMenuButton.Cast) sounds.PlayAudioClip(UISfxType.SND_BTN_PLAY);
        found.Open(this);
    }

    /// <summary>The store takes the place of the screen that is open, whichever that is; back leads there again. Does nothing while there is no store.</summary>
    public void OpenStore(StoreProductType tab = StoreProductType.None)
    {
        if (shop == null) return;
        if (tutorial.LureBuySectionStarted && spot.IsUselessLureToSpot) shop.Value.Open(StoreProductType.Lure); // the lesson is about nothing else
        else
        {
            shop.Value.Open(tab);
            if (tab == StoreProductType.Lure) events.Dispatch(EventType.Store_LureFilter, false);
        }
    }

    /// <summary>To where money is sold.</summary>
    public void OpenCurrenies() => shop?.Value.Open(StoreProductType.Currencies);

    // ---- for the first lessons

    /// <summary>The lessons have ended a trip: the menu shows it, and what points at it looks again.</summary>
    public void FtueOnFishingTripEnd(EventData _) => events.Dispatch(EventType.Ftue_UpdateMainmenuUI);

    public void SetPlayButtonAnimActive(bool active) => View?.SetPlayButtonAnimActive(active);

    /// <summary>From now on the play button leads to a cast that the lessons aim.</summary>
    public void ForceCast() => isCastForced = true;

    /// <summary>The next cast is aimed by the lessons, not by the player.</summary>
    public bool IsCastForced => isCastForced || !tutorial.FirstFreePlaySectionComplete;

    // ---- questions

    void OnQuitTripButton() => UIManager.Run(AskToFinishTrip, key: "finish trip");

    async Task AskToFinishTrip()
    {
        if (await tripScore.GetPrize() is not { } prize) return;
        string rest = TimeUtility.GetRest(numbers.GlobalConfigsDto.DestinationSystem.DestinationCooldown);
        string outcome = prize == "" ? "WMV_FINISH_TRIP_EMPTY_DESC" : "WMV_FINISH_TRIP_DESC";
        popups.OpenView(new(GenericPopupType.ConfirmWarning, "WMV_FINISH_TRIP_TITLE", new(outcome, rest, CastsLeft, prize))
        {
            PopupSprite = "sailboat", MainButtonText = "WMV_FINISH_TRIP_BUTTON", MainButtonAction = _ => UIManager.Run(FinishTrip, key: "finish trip"),
        }, autoClose: true);
    }

    async Task FinishTrip()
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_LOADING_SPOT);
        await tripEnd.FinishTrip(Refresh);
    }

    void ShowGameQuitPopup() => popups.OpenView(new(GenericPopupType.ConfirmWarning, "UI_GAME_QUIT_TITLE", "UI_GAME_QUIT_DESC")
    {
        PopupSprite = "crescent-moon", MainButtonText = "UI_QUIT", MainButtonAction = _ => game.Quit(),
    }, autoClose: true);
}
