using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Home;

/// <summary>The shore as the main menu shows it. The angler is there only during a trip.</summary>
public sealed class MainMenuStateController(
    FishingSpotSceneryManager scenery, IEventSystem events, ISoundController sounds, FishingTripManager trip, CharacterRotator characterRotator)
    : HomeState(new SpotCamera("MainMenu", scenery, Shot.Menu))
{
    public override void EnterState()
    {
        sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        if (trip.IsOnTrip) sounds.PlayAudioClip(sounds.EnvironmentAmbience);
        else sounds.StopClip(sounds.EnvironmentAmbience, forceStopLoop: true);
        sounds.StopClip(AmbienceType.SND_AMB_UNDERWATER, forceStopLoop: true);
        characterRotator.Rotate(default, 1);
        if (trip.IsOnTrip) events.Dispatch(EventType.OnShoalsVisualizationStateChanged, true, -1);
        events.Dispatch(EventType.SetActiveHomeCharacter, trip.IsOnTrip);
        events.Dispatch(EventType.UI_OpenHomeView);
        Show();
    }
}
