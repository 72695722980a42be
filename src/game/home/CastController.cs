using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>Between main menu and water: the angler turns, the player aims at a shoal, and the lure flies.</summary>
public sealed class CastController(
    ScreenServices services, FishingSpotSceneryManager scenery, CharacterAnimatorController animator, FishingRod rod, ShoalsController shoals, Dive dive,
    ShoalSelectionViewController aim, MainMenuStateController mainMenu, ICachedPlayerStats records)
    : HomeState(new SpotCamera("Cast", scenery, Shot.Cast) { BlendSeconds = TurnSeconds }), IBegins
{
    const float Release = 1, Flight = .8f; // seconds into the angler's cast, and from there to the water
    const float TurnSeconds = 0.8f; // in which the picture comes to the water, with the angler

    readonly Timeline timeline = new Timeline(Release + Flight).Mark(0, "ApplyCastLineAnimation").Mark(Release, "StartThrowLine").Mark(Release + Flight, "OpenBubblesTransition");
    readonly LureCamera flight = new(Release, Release + Flight);

    IEventSystem Events => services.Events;
    ISoundController Sounds => services.Sounds;

    void IBegins.Begin()
    {
        Add(flight);
        timeline.Marks.On("ApplyCastLineAnimation", ApplyCastLineAnimation);
        timeline.Marks.On("StartThrowLine", StartThrowLine);
        timeline.Marks.On("OpenBubblesTransition", OpenBubblesTransition);
        Events.AddListener(EventType.Ftue_ForceCast, ForceCast);
    }

    public override void EnterState()
    {
        Enter();
        RunWhileActive(async () =>
        {
            await Wait.EndOfFrame();
            await Wait.Until(() => !Game.Cameras.IsBlending);
            OpenUI();
        });
    }

    /// <summary>The tutorial aims by itself: the cast screen stays closed.</summary>
    public void ForceCastEnterstate() => Enter();

    void Enter()
    {
        Game.Log.Info("Enter Cast State");
        services.Navigation.Record(nameof(CastController));
        rod.TakeBack();
        animator.SetTrigger(CharacterAnimatorController.CastTurn);
        flight.Active = false;
        Show();
        Events.Dispatch(EventType.Ftue_EnterInCastPhase);
    }

    public override void ExitState()
    {
        timeline.Stop();
        shoals.PointTo(-1);
        base.ExitState();
    }

    void OpenUI() => aim.OpenView(GoToLurePhase, GoToMainMenu);

    /// <summary>The server knows of the cast: the lure may fly.</summary>
    public void GoToLurePhase()
    {
        records.ForceUpdateFavoriteDestination(); // a cast counts, whatever comes of it
        timeline.Play(this);
    }

    /// <summary>The tutorial casts for the player, with an empty bag. It has told the server itself.</summary>
    void ForceCast(EventData _)
    {
        aim.CloseWithEmptyBag();
        GoToLurePhase();
    }

    void ApplyCastLineAnimation()
    {
        animator.SetTrigger(CharacterAnimatorController.CastLine);
        if (shoals.GetSelectedShoal() is { } shoal && scenery.Place is { } place) flight.Begin(place.Stand, shoal.WorldPosition);
    }

    void StartThrowLine()
    {
        Sounds.PlayAudioClip(GameplaySfxType.SND_FX_THROWLINE);
        if (shoals.GetSelectedShoal() is { } shoal) RunWhileActive(() => rod.Throw(shoal.WorldPosition, Flight));
    }

    /// <summary>Leaving the state meanwhile ends the wait: no water opens behind the main menu.</summary>
    void OpenBubblesTransition()
    {
        if (shoals.GetSelectedShoal() is { } shoal) scenery.Place?.Splashes.Throw(shoal.WorldPosition, 1.1f);
        shoals.PointTo(-1);
        RunWhileActive(() => dive.Begin(onUnderWater: () => Active = false, onFailed: GoToMainMenu));
        Sounds.StopClip(GameplaySfxType.SND_FX_THROWLINE, forceStopLoop: true);
        Sounds.PlayAudioClip(GameplaySfxType.SND_FX_LUREHITWATER);
    }

    /// <summary>The cast is off.</summary>
    public void GoToMainMenu()
    {
        animator.SetTrigger(CharacterAnimatorController.MainMenuTurn);
        ExitState();
        mainMenu.EnterState();
    }
}

/// <summary>The main menu's play button, during a trip.</summary>
public sealed class CastDoor(CastController cast, MainMenuStateController mainMenu, FishingTripManager trip) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Cast;
    public bool IsOpen => trip.IsOnTrip;

    public void Open(MainMenuViewController menu)
    {
        mainMenu.ExitState();
        if (menu.IsCastForced) cast.ForceCastEnterstate();
        else cast.EnterState();
    }
}
