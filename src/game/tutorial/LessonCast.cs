using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The way to the water when a lesson leads there, and not the player.</summary>
public sealed class LessonCast(CastController cast, MainMenuStateController menu, Dive dive, IGameWorldService world, Requests requests, IEventSystem events)
{
    public void Aim()
    {
        menu.ExitState();
        cast.ForceCastEnterstate();
    }

    /// <summary>If the server doesn't answer, the player is back in the main menu, and can press the same button again.</summary>
    public async Task Force()
    {
        if (await requests.Do(world.GetPlayerTripStatus)) events.Dispatch(EventType.Ftue_ForceCast);
        else cast.GoToMainMenu();
    }

    public Task Dive() => dive.Begin(onUnderWater: () => cast.Active = false, onFailed: cast.GoToMainMenu);
}
