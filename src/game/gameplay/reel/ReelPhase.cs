using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>The fight with the hooked fish by its rules alone: one step a frame, and everything to look at. What happens is told on the bus.</summary>
public sealed class ReelPhase : IDisposable
{
    const float TimeToGetReady = 2.5f;

    readonly IEventSystem events;

    /// <param name="player">the gear that is worn now</param>
    /// <param name="initialDistance">where the fish begins, again after each lost fight</param>
    public ReelPhase(IEventSystem events, GameSetupData setup, HookPhaseConfigsDto hookPhaseConfigs, FishData fish, EquipmentStats player, Random random,
        float initialDistance, bool isExpertModeActive = false)
    {
        (this.events, Fish) = (events, fish);
        fish.Setup(player);
        Grid = new(events, fish, setup.ReelPhaseCfg.Grid2dCfg, random);
        GreenArea = new(events, fish, player, setup.ReelPhaseCfg, random, isExpertModeActive);
        LineTension = new(events, fish, player, GreenArea, setup.ReelPhaseCfg.TensionStatesCfg);
        DistanceMeter = new(events, fish, setup, hookPhaseConfigs, initialDistance);
    }

    public FishData Fish { get; }
    /// <summary>Another one takes over at once, with a fish in its middle.</summary>
    public GridController Grid { get; set; }
    public GreenArea GreenArea { get; }
    public LineTensionHandler LineTension { get; }
    public GreenAreaDistanceMeter DistanceMeter { get; }
    /// <summary>None while the fight goes on.</summary>
    public EndGameStatus Status { get; private set; }
    /// <summary>Before that the hook's bonus draws the fish nearer, and it does nothing yet.</summary>
    public bool HasBegun { get; set; }
    /// <summary>Otherwise the fish stays in the middle.</summary>
    public bool UsesGrid { get; init; } = true;
    /// <summary>So many seconds a fish of somebody who is new to it hangs on before it makes off; the first pull ends them.</summary>
    public float WaitsForFirstPull { get; set; }
    /// <summary>The line can't break and the fish can't escape.</summary>
    public bool InfinityMode { get; set; }

    /// <summary>The same fish once more, after it was lost: as tired as it was. It hangs on until the first pull.</summary>
    public void TryAgain()
    {
        WaitsForFirstPull = TimeToGetReady;
        LineTension.Initialize();
        DistanceMeter.Initialize();
        GreenArea.Initialize();
        Status = EndGameStatus.None;
    }

    /// <param name="rod">-1 to 1 each, right and down: only experts steer</param>
    public void Step(float seconds, float realSeconds, bool isReeling, Vector2 rod = default)
    {
        if (Status != EndGameStatus.None) return;
        if (HasBegun && UsesGrid) Grid.Update(seconds);
        GreenArea.Tick(seconds, isReeling, rod, Grid.Place);
        if (HasBegun) Fish.Update(seconds, isReeling);
        WaitsForFirstPull = isReeling ? 0 : HasBegun ? WaitsForFirstPull - seconds : WaitsForFirstPull;
        if (WaitsForFirstPull > 0) Fish.Speed = 0;
        LineTension.Tick(seconds, isReeling);
        DistanceMeter.Tick(seconds, realSeconds);
        if (!InfinityMode && LineTension.PercentageTension >= 1) End(EndGameStatus.LineBreaks, EventType.Gameplay_OnBreakLine);
        else if (!InfinityMode && DistanceMeter.CanEscape) End(EndGameStatus.FishEscapes, EventType.Gameplay_OnFishEscape);
        else if (DistanceMeter.CanCatch) End(EndGameStatus.Win, EventType.Gameplay_OnCatchFish);
    }

    public void Dispose()
    {
        Grid.Dispose();
        GreenArea.Dispose();
        LineTension.Dispose();
        DistanceMeter.Dispose();
    }

    void End(EndGameStatus status, EventType news)
    {
        Status = status;
        events.Dispatch(news);
    }
}
