using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Home;

/// <summary>
/// The main menu: shows how the player stands, and opens the doors that other subsystems have bound. It stays up to date by itself while it is open.
/// </summary>
public sealed class MainMenuViewController : ScreenController<MainMenuView, MainMenuViewData>
{
    static readonly KestroCurrency[] Money = [KestroCurrency.Soft, KestroCurrency.Hard, KestroCurrency.BookingTickets];

    readonly GameLoop game;
    readonly SessionData session;
    readonly FishingTripManager trip;
    readonly IGameRemoteData numbers;
    readonly ILocalizationService texts;
    readonly ISoundController sounds;
    readonly IIconMapProxy icons;
    readonly ZKServerTime time;
    readonly GenericPopupViewController popups;
    readonly TooltipViewController tooltips;
    readonly IEventSystem events;
    readonly LaunchSequence launch;
    readonly TripSpot spot;
    readonly Character character;
    readonly LureEquippedWarningViewController lureWarning;
    readonly FishingSlotsReceiveRewardsViewController tripEnd;
    readonly FishingSlotScaleViewController tripScore;
    readonly GearboxSlotsViewController boxes;
    readonly Lazy<IReadOnlyList<IMainMenuDoor>> doors;

    IHomeState? state;

    public MainMenuViewController(
        UIManager uiManager, GameLoop game, SessionData session, FishingTripManager trip, IGameRemoteData numbers,
        ILocalizationService texts, ISoundController sounds, IIconMapProxy icons, ZKServerTime time, GenericPopupViewController popups,
        TooltipViewController tooltips, IEventSystem events, LaunchSequence launch, TripSpot spot, LureEquippedWarningViewController lureWarning,
        Character character, Lazy<IReadOnlyList<IMainMenuDoor>> doors, GearboxSlotsViewController boxes,
        FishingSlotsReceiveRewardsViewController tripEnd, FishingSlotScaleViewController tripScore) : base(uiManager)
    {
        (this.game, this.session, this.trip, this.numbers, this.texts, this.sounds) = (game, session, trip, numbers, texts, sounds);
        (this.icons, this.time, this.popups, this.tooltips, this.events) = (icons, time, popups, tooltips, events);
        (this.character, this.launch, this.spot, this.lureWarning) = (character, launch, spot, lureWarning);
        (this.tripEnd, this.tripScore, this.doors, this.boxes) = (tripEnd, tripScore, doors, boxes);
        trip.OnFishingTripChange += isOnTrip => events.Dispatch(EventType.SetActiveHomeCharacter, isOnTrip);
        foreach (var news in (EventType[])[EventType.OnFishingTripEnd, EventType.NewEntities_OnChange, EventType.Player_UpdateData, EventType.LiveEvent_Fetched, EventType.LESeason_Fetched])
            events.AddListener(news, _ => Refresh());
    }

    /// <summary>The shore gives its state for the main menu once it stands.</summary>
    public void SetDependencies(IHomeState mainMenuState) => state = mainMenuState;

    // ---- coming and going

    public void OpenView()
    {
        if (!IsViewOpen()) Open(GetData, view => view.Run(() => launch.CheckLaunchPopups(this)));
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
        return new(player.Name, player.Level, player.GetNormalizedXp(), character.Portrait)
        {
            Currencies = [.. Money.Select(currency => (icons.GetCurrencyIcon(currency), player.Inventory.Currencies.GetValueOrDefault(currency)))],
            Trip = trip.IsOnTrip ? Trip : null,
            Boxes = boxes.GetData(Refresh),
            Doors = [.. OpenDoors.Select(door => new MainMenuDoorData(door.Button, door.Badge, SecondsUntil(door.Until), door.UntilText, door.IsLocked))],
            OnPlayButton = Play, OnQuitTripButton = OnQuitTripButton, OnTripScore = tripScore.OpenView, OnBackKey = ShowGameQuitPopup, OnDoor = OpenDoor,
            OnCurrency = ExplainCurrency,
        };
    }

    /// <summary>The map has a button of its own only during a trip: without one, the play button leads there.</summary>
    IEnumerable<IMainMenuDoor> OpenDoors => doors.Value.Where(door => door.IsOpen && door.Button != MainMenuButton.Cast && (door.Button != MainMenuButton.WorldMap || trip.IsOnTrip));

    double SecondsUntil(DateTime? moment) => moment is { } known ? Math.Max(0, (known - time.ServerTimeNow).TotalSeconds) : 0;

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
        var wanted = trip.IsOnTrip ? MainMenuButton.Cast : MainMenuButton.WorldMap;
        if (!trip.IsOnTrip || !spot.IsUselessLureToSpot || !spot.IsLureToSpotAvailable) OpenDoor(wanted);
        else lureWarning.OpenView(new(Button_Type.To_Gear, () => OpenDoor(MainMenuButton.Inventory)), new(Button_Type.Play_anyway, () => OpenDoor(wanted)));
    }

    void OpenDoor(MainMenuButton button)
    {
        if (doors.Value.FirstOrDefault(door => door.Button == button && door.IsOpen) is not { } found) return;
        sounds.PlayAudioClip(button == MainMenuButton.Cast ? UISfxType.SND_BTN_PLAY : UISfxType.SND_BTN_CLICK);
        found.Open(this);
    }

    void ExplainCurrency(string icon, Element at)
    {
        string key = "TT_" + LocalizationTexts.CurrencyKey(Money.First(currency => icons.GetCurrencyIcon(currency) == icon));
        tooltips.OpenView(new(at, key + "_TITLE", key));
    }

    // ---- questions

    void OnQuitTripButton()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        string rest = TimeUtility.GetRest(numbers.GlobalConfigsDto.DestinationSystem.DestinationCooldown);
        popups.OpenView(new(GenericPopupType.ConfirmWarning, "WMV_FINISH_TRIP_TITLE", new("WMV_FINISH_TRIP_DESC", rest))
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
