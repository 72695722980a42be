using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Home;

/// <summary>The shore as the main menu shows it. The angler is there only during a trip.</summary>
public sealed class MainMenuStateController(
    FishingSpotSceneryManager scenery, IEventSystem events, ISoundController sounds, CharacterRotator characterRotator)
    : HomeState(new SpotCamera("MainMenu", scenery, Shot.Menu))
{
    public override void EnterState()
    {
        sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        characterRotator.Rotate(default, 1);
        events.Dispatch(EventType.OnShoalsVisualizationStateChanged, true, -1);
        events.Dispatch(EventType.SetActiveHomeCharacter, true);
        events.Dispatch(EventType.UI_OpenHomeView);
        Show();
    }
}
