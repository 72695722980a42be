using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>The shore as the main menu shows it, and the menu with it. The angler is there only during a trip.</summary>
public sealed class MainMenuStateController(
    FishingSpotSceneryManager scenery, IEventSystem events, ISoundController sounds, NavigationRecorder navigation, FishingTripManager trip,
    CharacterRotator characterRotator, MainMenuViewController menu, FishingSlotsReceiveRewardsViewController tripEnd)
    : HomeState(new SpotCamera("MainMenu", scenery, Shot.Menu) { WideShot = Shot.WideMenu }), IBegins
{
    public bool IsMenuOpen => menu.IsViewOpen();

    void IBegins.Begin() => trip.OnFishingTripChange += isOnTrip => events.Dispatch(EventType.SetActiveHomeCharacter, isOnTrip);

    /// <summary>Every way home ends here, so here the player sees what a trip has brought that is over. The menu opens behind it.</summary>
    public override void EnterState()
    {
        navigation.Record(nameof(MainMenuStateController));
        characterRotator.Rotate(default, 1);
        Show();
        if (trip.HasUnseenEnd) tripEnd.ShowUnseenEnd(OpenMenu);
        else OpenMenu();
    }

    void OpenMenu()
    {
        sounds.PlayAboveWater(trip.IsOnTrip);
        if (trip.IsOnTrip) events.Dispatch(EventType.OnShoalsVisualizationStateChanged, true, -1);
        events.Dispatch(EventType.SetActiveHomeCharacter, trip.IsOnTrip);
        events.Dispatch(EventType.UI_OpenHomeView);
        menu.OpenView();
    }

    public override void ExitState()
    {
        menu.CloseView();
        base.ExitState();
    }
}
