using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>Owns the shore and decides what it shows when the game starts, and whenever the player comes back from under water.</summary>
public sealed class HomeController(
    ISceneManager scenes, IEventSystem events, ISoundController sounds, FishingSpotSceneryManager scenery, Angler angler, MainMenuStateController mainMenu,
    CastController cast, IEnumerable<IHomeState> states, MatchEnds matchEnds) : IMatchHome, IBegins
{
    void IBegins.Begin()
    {
        events.AddListener(EventType.SetActiveHomeEnvironment, news => SetEnvironmentActive(news.GetParam<bool>(0)));
        events.AddListener(EventType.SetActiveHomeCharacter, news => SetCharacterActive(news.GetParam<bool>(0)));
    }

    /// <summary>Opens the shore. It is complete, angler and rod included, when the task ends.</summary>
    public async Task Initialize()
    {
        await angler.Initialize();
        await scenes.LoadScene(SceneName.HomeScenario);
    }

    public void SetEnvironmentActive(bool active) => scenery.Root.Active = active;

    public void SetCharacterActive(bool active) => angler.IsThere = active;

    /// <summary>The first state after the start.</summary>
    public void StartView() => Reset();

    /// <summary>After a match, when the water has been left.</summary>
    public void ReturnFromUnderwater() => Reset();

    /// <summary>Whatever the shore shows goes; the caller shows something else.</summary>
    public void LeaveStates()
    {
        foreach (var state in states) state.ExitState();
    }

    /// <summary>Shows the result of a match that has ended, or else the main menu.</summary>
    public void Reset()
    {
        LeaveStates();
        angler.StandAtEase();
        Surface();
        (matchEnds.Unseen ?? mainMenu).EnterState();
    }

    /// <summary>Shows place and angler. From under water the picture cuts to them, instead of flying up through the ground.</summary>
    void Surface()
    {
        if (!scenery.Root.Active) scenery.Root.Game.Cameras.CutNext();
        SetEnvironmentActive(true);
        SetCharacterActive(true);
    }

    /// <summary>From the water to the next cast, while the trip goes on.</summary>
    public void ReturnToCastPhase()
    {
        angler.TurnBack();
        sounds.PlayAboveWater(true);
        cast.ExitState();
        Surface();
        events.Dispatch(EventType.OnShoalsVisualizationStateChanged, true, -1);
        cast.EnterState();
    }
}
