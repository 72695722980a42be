using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>Measures how long the player stays on each screen and popup, and how smoothly it runs.</summary>
public sealed class NavigationRecorder(GameLoop game, IEventSystem eventSystem, FPSMeasurerUtility frames) : IBegins
{
    string screen = "", popup = "";
    double since;
    int itemClicks;

    void IBegins.Begin() => eventSystem.AddListener(EventType.Store_Item_Click, _ => itemClicks++);

    /// <summary>The player is on another screen now.</summary>
    public void Record(string name)
    {
        if (screen != "" && screen != name) Tell(screen, name);
        (screen, itemClicks) = (name, 0);
        Measure(name);
    }

    /// <summary>A popup has opened over the screen.</summary>
    public void StartRecordAdditiveView(string name)
    {
        if (screen != "") Tell(screen, name);
        popup = name;
        Measure(name);
    }

    /// <summary>The popup has closed.</summary>
    public void EndRecordAdditiveView()
    {
        Tell(popup, screen);
        popup = "";
        Measure(screen);
    }

    void Measure(string name)
    {
        since = game.Clock.Seconds;
        frames.StartProfile(name);
    }

    /// <summary>Where nothing was measured, there is nothing to tell.</summary>
    void Tell(string from, string to)
    {
        if (frames.EndProfile(from) is not { } rate) return;
        eventSystem.Dispatch(EventType.RecordNavigation, new RecordNavigationData
        {
            CameFrom = from, WentTo = to, TimeInSeconds = (float)(game.Clock.Seconds - since), AverageFPS = rate.AverageFPS, MedianFPS = rate.Median,
            ItemTimesClicked = itemClicks,
        });
    }
}
