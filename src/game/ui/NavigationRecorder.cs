using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Ui;

/// <summary>Measures how long the player stays on each screen and popup, and how smoothly it runs.</summary>
public sealed class NavigationRecorder(GameLoop game, IEventSystem eventSystem, FPSMeasurerUtility frames) : IBegins
{
    /// <summary>The screen, and where the player is: there, or in a popup over it.</summary>
    string screen = "", here = "";
    double since;
    int itemClicks;

    void IBegins.Begin() => eventSystem.AddListener(EventType.Store_Item_Click, _ => itemClicks++);

    /// <summary>The player is on another screen now. A popup that was open has closed.</summary>
    public void Record(string name)
    {
        Move(name);
        (screen, itemClicks) = (name, 0);
    }

    /// <summary>A popup has opened over the screen.</summary>
    public void StartRecordAdditiveView(string name) => Move(name);

    /// <summary>The popup has closed.</summary>
    public void EndRecordAdditiveView()
    {
        if (here != screen) Move(screen);
    }

    /// <summary>Both at once: the player stays in the popup until it has closed, or he has gone on from there.</summary>
    /// <param name="next">where he is then, if that isn't the screen</param>
    public void Follow(string name, UIOpenResponseView popup, string? next = null)
    {
        StartRecordAdditiveView(name);
        game.App.Run(async () =>
        {
            await popup.HasClosed();
            if (here == name) Move(next ?? screen);
        });
    }

    void Move(string name)
    {
        if (here != "" && here != name) Tell(name);
        (here, since) = (name, game.Clock.Seconds);
        frames.StartProfile(name);
    }

    /// <summary>Where nothing was measured, there is nothing to tell.</summary>
    void Tell(string to)
    {
        if (frames.EndProfile(here) is not { } rate) return;
        eventSystem.Dispatch(EventType.RecordNavigation, new RecordNavigationData
        {
            CameFrom = here, WentTo = to, TimeInSeconds = (float)(game.Clock.Seconds - since), AverageFPS = rate.AverageFPS, MedianFPS = rate.Median,
            ItemTimesClicked = itemClicks,
        });
    }
}
