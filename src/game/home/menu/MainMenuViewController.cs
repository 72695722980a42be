using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>
/// The main menu: shows how the player stands, and opens the doors that other subsystems have bound. It stays up to date by itself while it is open.
/// </summary>
public sealed class MainMenuViewController(
    HomeScreenServices services, SessionData session, FtueGeneralModule tutorial, LaunchSequence launch, Character character, MainMenuDoors doors,
    RunningTrip trip, Outfitter outfitter, GearboxSlotsViewController boxes, GenericPopupViewController popups)
    : ScreenController<MainMenuView, MainMenuViewData>(services.Screen), IBegins
{
    /// <summary>What can change the menu while it stands, its doors included.</summary>
    static readonly EventType[] News =
    [
        EventType.OnFishingTripEnd, EventType.NewEntities_OnChange, EventType.Player_UpdateData, EventType.LiveEvent_Fetched, EventType.LESeason_Fetched,
        EventType.TutorialSectionSavedOnServer, EventType.Ftue_UpdateMainmenuUI, EventType.FishSlot_RewardPopupClose,
        EventType.UI_ChangeSpotAnimation,
    ];

    bool isCastForced;

    void IBegins.Begin()
    {
        Texts.OnUpdateLocalization += Refresh;
        foreach (var news in News) Events.AddListener(news, _ => Refresh());
    }

    // ---- coming and going

    public void OpenView()
    {
        if (!IsViewOpen()) Open(GetData, view => view.Run(Greet));
    }

    /// <summary>When the player comes, and again when a new day or a new level begins while he is here: then a moment later, and when nothing stands over the menu.</summary>
    async Task Greet()
    {
        while (true)
        {
            var today = launch.Today;
            await launch.CheckLaunchPopups(this);
            while (launch.Today == today)
            {
                await Wait.Until(() => launch.Today != today || launch.HasNews);
                await Wait.RealSeconds(2); // he may be about to press something
                await Wait.Until(() => IsCalm);
                await launch.ShowNews(this);
            }
            Refresh();
        }
    }

    /// <summary>Nothing stands over the menu, and nobody speaks.</summary>
    public bool IsCalm => UIManager.GetUIViewData(ViewType.PopUp).Count == 0 && UIManager.Find<DialogueView>() == null;

    // ---- what it shows

    public override void Refresh()
    {
        if (View is not { } view || !session.HasFinishedLogin) return;
        if (!trip.IsOn) Events.Dispatch(EventType.OnMainMenuWithoutTrip);
        else if (trip.CastsLeft == 1) Events.Dispatch(EventType.Ftue_EnterOnMainMenuWithLastCast);
        base.Refresh();
        boxes.PlaceNewGearBox(view, Refresh);
    }

    MainMenuViewData GetData()
    {
        var player = session.PlayerData;
        return new(player.Name, player.Level, player.Xp, player.GetRequiredXpForCurrentLevel(), character.Portrait)
        {
            Money = services.Wallet.Money, IsInFtue = !tutorial.FtueFinished,
            Trip = trip.Show(), Boxes = boxes.GetData(Refresh), Doors = doors.Show(),
            OnPlayButton = Play, OnQuitTripButton = () => trip.AskToFinish(Refresh), OnTripScore = trip.OpenScore, OnBackKey = ShowGameQuitPopup, OnDoor = OpenDoor,
        };
    }

    /// <summary>What the offer button leads to; null while there is no offer, and no button.</summary>
    public OfferStateDto? Offer => doors.Offer;

    /// <summary>Another offer, or the same after a purchase.</summary>
    public void UpdateOfferButton(OfferStateDto? offer)
    {
        doors.Offer = offer;
        Refresh();
    }

    // ---- doors

    void Play()
    {
        if (!trip.IsOn) OpenDoor(MainMenuButton.WorldMap);
        else outfitter.Ask(cast: () => OpenDoor(MainMenuButton.Cast), toGear: () => OpenDoor(MainMenuButton.Inventory));
    }

    /// <summary>Null while nothing is behind the button.</summary>
    public IMainMenuDoor? FindDoor(MainMenuButton button) => doors.Find(button);

    void OpenDoor(MainMenuButton button)
    {
        if (FindDoor(button) is not { } found) return;
        if (button == MainMenuButton.Cast) Sounds.PlayAudioClip(UISfxType.SND_BTN_PLAY);
        found.Open(this);
    }

    /// <summary>The store takes the place of the screen that is open, whichever that is; back leads there again.</summary>
    public void OpenStore(StoreProductType tab = StoreProductType.None) => outfitter.OpenStore(tab);

    /// <summary>To where money is sold.</summary>
    public void OpenCurrenies() => outfitter.OpenStore(StoreProductType.Currencies);

    // ---- for the first lessons

    /// <summary>The lessons have ended a trip: the menu shows it, and what points at it looks again.</summary>
    public void FtueOnFishingTripEnd(EventData _) => Events.Dispatch(EventType.Ftue_UpdateMainmenuUI);

    public void SetPlayButtonAnimActive(bool active) => View?.SetPlayButtonAnimActive(active);

    /// <summary>From now on the play button leads to a cast that the lessons aim.</summary>
    public void ForceCast() => isCastForced = true;

    /// <summary>The next cast is aimed by the lessons, not by the player.</summary>
    public bool IsCastForced => isCastForced || !tutorial.FirstFreePlaySectionComplete;

    // ---- questions

    void ShowGameQuitPopup() => popups.OpenView(new(GenericPopupType.ConfirmWarning, "UI_GAME_QUIT_TITLE", "UI_GAME_QUIT_DESC")
    {
        PopupSprite = "crescent-moon", MainButtonText = "UI_QUIT", MainButtonAction = _ => UIManager.Game.Quit(),
    }, autoClose: true);
}
