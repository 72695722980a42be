using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>The ways between water and shore. All go through bubbles, and those out of a match lead home even if the server doesn't answer.</summary>
public sealed class MatchWays(
    GameLoop game, GameManager gameManager, FishingData fishingData, IProgressionSystem progressionSystem, IMatchHome home, BubblesLoadingViewController bubbles,
    ISceneManager scenes, IEventSystem eventSystem, IErrorUtility errors)
{
    bool isLeaving;

    /// <summary>The water is ready: the bubbles that the cast has raised go.</summary>
    public void ShowWater() => bubbles.End();

    /// <summary>The shore appears at once. The water goes in the next frame, when whoever has ended the match has done its own last things.</summary>
    public void ShowShore()
    {
        home.ReturnFromUnderwater();
        game.App.Run(async () =>
        {
            await Wait.Frame();
            scenes.UnloadScene(SceneName.UnderwaterScenario);
        });
    }

    /// <summary>The player goes home from the middle of a phase.</summary>
    public void SurrenderGame(IController phase) => Leave(async () =>
    {
        gameManager.Paused = true;
        Tell(() => gameManager.EndGame(EndGameStatus.PlayerSurrender, "", 0));
        var report = Report();
        await bubbles.StartWaiting(entering: false);
        await report;
        Tell(fishingData.ResetData);
        phase.Dispatch();
        Tell(() => eventSystem.Dispatch(EventType.Gameplay_UnloadUnderwater));
    });

    /// <summary>A fight is over. It counts from now on, but is seen until there is nothing but bubbles.</summary>
    public void EndFight(IController phase, EndGameStatus status, string fishId, int totalTime) => Leave(async () =>
    {
        Tell(() => gameManager.EndGame(status, fishId, totalTime));
        await bubbles.StartWaiting(entering: false);
        Tell(() => eventSystem.Dispatch(EventType.Gameplay_UnloadUnderwater));
        phase.Dispatch();
    });

    /// <summary>The lure is lost: the player casts again, unless that was the trip's last cast.</summary>
    public void ResetToCastPhase(PhaseControllerData match) => Leave(async () =>
    {
        gameManager.Paused = true;
        await bubbles.StartWaiting(entering: false);
        var response = await Report();
        match.Reset();
        Tell(fishingData.ResetData);
        scenes.UnloadScene(SceneName.UnderwaterScenario);
        await Wait.Frame();
        if (response is { TripEnded: false }) home.ReturnToCastPhase();
        else home.Reset();
    });

    /// <summary>On the game's own time: the way home goes on after the water is gone.</summary>
    void Leave(Func<Task> way)
    {
        if (isLeaving) return;
        isLeaving = true;
        game.App.Run(async () =>
        {
            try
            {
                await way();
            }
            finally
            {
                isLeaving = false;
                bubbles.End();
            }
        });
    }

    /// <summary>A listener that fails keeps nobody under water.</summary>
    void Tell(Action news)
    {
        try
        {
            news();
        }
        catch (Exception failure)
        {
            game.Log.Error("Somebody failed when a match ended", failure);
        }
    }

    /// <summary>Null if the server couldn't be told, which the player has then been shown.</summary>
    async Task<FinishFishingResponse?> Report()
    {
        try
        {
            return (await progressionSystem.FinishFishing()).Response;
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure);
        }
        return null;
    }
}
