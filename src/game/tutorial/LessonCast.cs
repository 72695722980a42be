using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>The way to the water when a lesson leads there, and not the player.</summary>
public sealed class LessonCast(
    CastController cast, MainMenuStateController menu, ISceneManager scenes, BubblesLoadingViewController bubbles, IGameWorldService world, IEventSystem events)
{
    public void Aim()
    {
        menu.ExitState();
        cast.ForceCastEnterstate();
    }

    public async Task Force()
    {
        await world.GetPlayerTripStatus();
        events.Dispatch(EventType.Ftue_ForceCast);
    }

    public async Task Dive()
    {
        await bubbles.StartWaiting(entering: true);
        await scenes.LoadScene(SceneName.UnderwaterScenario);
    }
}
