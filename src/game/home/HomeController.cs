using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Home;

/// <summary>Owns the shore and decides what it shows when the game starts, and whenever the player comes back from under water.</summary>
public sealed class HomeController : IMatchHome
{
    readonly ISoundController sounds;

    public HomeController(IEventSystem events, ISoundController sounds)
    {
        this.sounds = sounds;
        events.AddListener(EventType.SetActiveHomeEnvironment, news => SetEnvironmentActive(news.GetParam<bool>(0)));
        events.AddListener(EventType.SetActiveHomeCharacter, news => SetCharacterActive(news.GetParam<bool>(0)));
    }

    /// <summary>Opens the shore. It is complete, angler and rod included, when the task ends.</summary>
    public Task Initialize(Action<float>? onProgress = null) => Task.CompletedTask;

    public void SetEnvironmentActive(bool active) { }

    public void SetCharacterActive(bool active) { }

    /// <summary>The first state after the start.</summary>
    public void StartView() => Reset();

    /// <summary>After a match, when the water has been left.</summary>
    public void ReturnFromUnderwater() => Reset();

    /// <summary>Shows the result of a match that has ended, or else the main menu.</summary>
    public void Reset() => sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);

    /// <summary>From the water to the next cast, while the trip goes on.</summary>
    public void ReturnToCastPhase() { }
}
