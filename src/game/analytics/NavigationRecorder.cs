using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>Measures how long the player stays on each screen, and how smoothly it runs.</summary>
public sealed class NavigationRecorder(GameLoop game, IEventSystem eventSystem, FPSMeasurerUtility frames)
{
    string screen = "";
    double since;

    /// <summary>The player is on another screen now.</summary>
    public void Record(string name)
    {
        if (screen != "")
        {
            var rate = frames.EndProfile(screen);
            eventSystem.Dispatch(EventType.RecordNavigation, new RecordNavigationData
            {
                CameFrom = screen, WentTo = name, TimeInSeconds = (float)(game.Clock.Seconds - since), AverageFPS = rate?.AverageFPS ?? 0, MedianFPS = rate?.Median ?? 0,
            });
        }
        (screen, since) = (name, game.Clock.Seconds);
        frames.StartProfile(name);
    }
}
