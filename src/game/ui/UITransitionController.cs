using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>Plays the timelines of views and waits for them. They run on real time: a paused match doesn't hold up its menu.</summary>
public static class UITransitionController
{
    /// <summary>Plays a timeline and waits until it has played the given share; the rest plays on.</summary>
    public static async Task PlayTransition(Timeline timeline, float percent = 1)
    {
        timeline.Play(GameLoop.Current.App, real: true);
        await Wait.Until(() => !timeline.IsPlaying || timeline.Time >= timeline.Seconds * percent);
        await Wait.Frame();
    }

    public static async Task WaitTransitionAnimation(Timeline timeline)
    {
        await Wait.Until(() => !timeline.IsPlaying);
        await Wait.Frame();
    }

    /// <summary>For a view that somebody else has opened: ends when it has come in.</summary>
    public static Task WaitOpenViewTransition(IView view) => WaitTransitionAnimation(view.ShowPlayable);
    /// <summary>Likewise, when it has left.</summary>
    public static Task WaitCloseViewTransition(IView view) => WaitTransitionAnimation(view.HidePlayable);

    public static Task OpenViewTransition(IView view, float percent = 1) => PlayTransition(view.ShowPlayable, percent);
    public static Task CloseViewTransition(IView view, float percent = 1) => PlayTransition(view.HidePlayable, percent);

    /// <summary>One view comes in, then another leaves from behind it.</summary>
    public static async Task TransitionViewRoutine(IView source, IView target, float percentChange = 1)
    {
        await OpenViewTransition(source, percentChange);
        await CloseViewTransition(target, percentChange);
    }

    /// <summary>The same for who doesn't wait for it.</summary>
    public static void TransitionView(IView source, IView target, float percentChange = 1) =>
        GameLoop.Current.App.Run(() => TransitionViewRoutine(source, target, percentChange));
}
