using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>
/// Where the hooked fish is on the screen. It wanders over a grid of cells; when it has rested it plays one of its actions, a chain of steps from
/// cell to cell. Row 0 is at the top.
/// </summary>
public sealed class FishActionController
{
    /// <summary>The part of the screen where it swims, in units of the interface.</summary>
    public static readonly Vector2 PlayableArea = new(400, 330);

    const float Reached = 8, SlowsDownWithin = 45;

    readonly FishData fish;
    readonly FishActionGrid grid;
    readonly ReelPhaseCfg setup;
    readonly Random random;
    (int X, int Y) cell;
    float rest, haste;
    int waypoint;

    public FishActionController(FishData fish, FishActionGrid grid, ReelPhaseCfg setup, Random random)
    {
        (this.fish, this.grid, this.setup, this.random) = (fish, grid, setup, random);
        (cell, rest) = ((grid.XSize / 2, grid.YSize / 2), fish.Actions.Idle.ActionCooldown);
    }

    /// <summary>From the middle of the area; up is below 0.</summary>
    public Vector2 Place { get; private set; }
    public Vector2 Target => new(((cell.X + 0.5f) / grid.XSize - 0.5f) * PlayableArea.X, ((cell.Y + 0.5f) / grid.YSize - 0.5f) * PlayableArea.Y);
    /// <summary>Counts the actions, so that the show can tell a new one from the last.</summary>
    public int Played { get; private set; }

    public void Update(float seconds)
    {
        rest -= seconds;
        if (Vector2.Distance(Place, Target) < Reached) GetNextWaypoint();
        Swim(seconds);
    }

    void GetNextWaypoint()
    {
        if (fish.IsRunningIdleAction && rest >= 0)
        {
            RandomizePosition();
            return;
        }
        if (fish.IsRunningIdleAction && !PlayNewAction()) return;
        var steps = fish.CurrentFishAction.ActionWaypoints;
        if (waypoint < steps.Length && GetCoordsForDisplacement(cell, steps[waypoint++]) is { } next) cell = next;
        else (rest, fish.CurrentFishAction) = (fish.CurrentFishAction.ActionCooldown, fish.Actions.Idle);
    }

    void RandomizePosition() => cell = (random.Next(grid.XSize), random.Next(grid.YSize));

    /// <summary>Starts an action that stays on the grid. Where none does, the fish swims on and tries again from there.</summary>
    bool PlayNewAction()
    {
        if (random.Next(100) >= fish.Actions.BaseActionExecuteChance) return false;
        var candidates = fish.Actions.All.ToList();
        while (candidates.Count > 0)
        {
            int picked = random.RandomItemByProbability(candidates, action => action.Probability);
            if (StaysOnGrid(candidates[picked]))
            {
                (fish.CurrentFishAction, waypoint) = (candidates[picked], 0);
                Played++;
                return true;
            }
            candidates.RemoveAt(picked);
        }
        RandomizePosition();
        return false;
    }

    bool StaysOnGrid(GridAction action)
    {
        (int, int)? at = cell;
        foreach (var step in action.ActionWaypoints) at = at is { } here ? GetCoordsForDisplacement(here, step) : null;
        return at != null;
    }

    /// <summary>Nothing if the step leaves the grid.</summary>
    (int X, int Y)? GetCoordsForDisplacement((int X, int Y) from, FishActionDisplacement step) =>
        (from.X + step.H, from.Y - step.V) is var (x, y) && x >= 0 && x < grid.XSize && y >= 0 && y < grid.YSize ? (x, y) : null;

    void Swim(float seconds)
    {
        float left = Vector2.Distance(Place, Target);
        haste = left > SlowsDownWithin ? haste + (1 - haste) * Math.Clamp(6.5f * seconds, 0, 1) : 0.15f + 0.85f * left / SlowsDownWithin;
        float step = haste * (setup.AreaSpeedMin + setup.AreaSpeedMultiplier * fish.GetFishAreaSpeed()) * seconds;
        Place = left <= step ? Target : Place + (Target - Place) / left * step;
    }
}
