using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>Where the hooked fish is on the screen. It swims from cell to cell of the grid, as its actions or its whims lead it.</summary>
public sealed class GridController : IDisposable
{
    const float Reached = 8, SlowsDownWithin = 45;

    readonly IEventSystem events;
    readonly FishData fish;
    readonly Grid2dCfg config;
    readonly VirtualPlayableGrid grid;
    readonly FishActionController actions;
    Func<GridCell, Vector2> placeOf;
    float smoothSpeed;

    public GridController(IEventSystem events, FishData fish, Grid2dCfg config, Random random)
    {
        (this.events, this.fish, this.config) = (events, fish, config);
        grid = new(config.XSize, config.YSize);
        placeOf = grid.PlaceOf;
        actions = new(fish, grid, random);
        events.AddListener(EventType.Gameplay_ForceMoveFish, ForceMoveFish);
    }

    public VirtualPlayableGrid Cells => grid;
    /// <summary>From the middle of the <see cref="VirtualPlayableGrid.PlayableArea"/>.</summary>
    public Vector2 Place { get; private set; }
    public Vector2 Target => placeOf(actions.CurrentCell);
    /// <summary>Counts the actions, so that the show can tell a new one from the last.</summary>
    public int Played => actions.Played;
    /// <summary>It is about to act: as soon as it arrives where it swims to.</summary>
    public bool GathersItself { get; private set; }

    public void Update(float seconds)
    {
        actions.Rest(seconds);
        if (Vector2.Distance(Place, Target) < Reached) actions.GetNextWaypoint();
        float left = Vector2.Distance(Place, Target);
        smoothSpeed = left > SlowsDownWithin ? smoothSpeed + (1 - smoothSpeed) * Math.Clamp(6.5f * seconds, 0, 1) : 0.15f + 0.85f * left / SlowsDownWithin;
        float step = smoothSpeed * (config.AreaSpeedMin + config.AreaSpeedMultiplier * fish.GetFishAreaSpeed()) * seconds;
        Place = left <= step ? Target : Place + (Target - Place) / left * step;
        GathersItself = fish.IsRunningIdleAction && actions.ActsIn(left / step * seconds);
    }

    /// <summary>For developers: the cells lie elsewhere from now on.</summary>
    public void ChangeSwimmingSystem(Func<GridCell, Vector2> conversion) => placeOf = conversion;

    public void Dispose() => events.RemoveListener(EventType.Gameplay_ForceMoveFish, ForceMoveFish);

    /// <summary>The tutorial shows how to follow a fish: to the right, or to the left.</summary>
    void ForceMoveFish(EventData data) => actions.CurrentCell = new(data.GetParam<bool>(0) ? grid.SizeX - 1 : 1, Math.Max(grid.SizeY / 2 - 1, 0));
}
