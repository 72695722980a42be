using Kestro.Core;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Gameplay;

/// <summary>The three switches of a match, and the place where its end is reported.</summary>
public sealed class GameManager(IEventSystem eventSystem, FishingData fishingData, IProgressionSystem progressionSystem, ConsumablesManager consumablesManager)
{
    /// <summary>The phases stand still. A change is told to everyone.</summary>
    public bool Paused { get; set => Switch(ref field, value, EventType.GamePause); }

    /// <summary>The line can't break and the fish can't escape. A change is told to everyone.</summary>
    public bool InfinityMode { get; set => Switch(ref field, value, EventType.Gameplay_InfinityMode); }

    /// <summary>Waves neither go out nor wear off.</summary>
    public bool StopInput { get; set; }

    /// <param name="fishId">the fish that was fought; empty if the player gave up</param>
    /// <param name="totalTime">seconds of the match; 0 if nothing was landed</param>
    public void EndGame(EndGameStatus status, string fishId, int totalTime)
    {
        Decide(status, fishId, totalTime);
        fishingData.EndGameStatus = status;
        eventSystem.Dispatch(EventType.Gameplay_EndGame, status, fishingData);
    }

    /// <summary>The match counts from now on, even if the game is closed before its end has been seen.</summary>
    public void Decide(EndGameStatus status, string fishId, int totalTime) =>
        progressionSystem.SetupFinishFishingData(status, fishId, totalTime, [.. consumablesManager.SelectedConsumables], fishingData.KnownFishList);

    void Switch(ref bool flag, bool value, EventType news)
    {
        if (flag == value) return;
        flag = value;
        eventSystem.Dispatch(news, value);
    }
}
