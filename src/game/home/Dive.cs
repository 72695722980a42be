using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Home;

/// <summary>From the shore into the water: bubbles cover the picture, and behind them the water is made ready, which clears them.</summary>
public sealed class Dive(GameLoop game, BubblesLoadingViewController bubbles, ISceneManager scenes, IEventSystem events)
{
    /// <summary>Whoever ends this before the picture is covered stays ashore.</summary>
    /// <param name="onUnderWater">from then on the shore isn't drawn</param>
    /// <param name="onFailed">the water can't be entered</param>
    public async Task Begin(Action onUnderWater, Action onFailed)
    {
        bool isCovered = false;
        try
        {
            await bubbles.StartWaiting(entering: true, () => isCovered = true);
            game.App.Run(() => Open(onUnderWater, onFailed));
        }
        finally
        {
            if (!isCovered) bubbles.End();
        }
    }

    async Task Open(Action onUnderWater, Action onFailed)
    {
        try
        {
            await scenes.LoadScene(SceneName.UnderwaterScenario);
            events.Dispatch(EventType.SetActiveHomeEnvironment, false);
            events.Dispatch(EventType.SetActiveHomeCharacter, false);
            onUnderWater();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            game.Log.Error("The water can't be entered", failure);
            bubbles.End();
            onFailed();
        }
    }
}
