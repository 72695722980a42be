using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>What a hooked fish does next. It wanders from cell to cell; once it has rested it may play one of its actions, step by step.</summary>
public sealed class FishActionController(FishData fish, VirtualPlayableGrid grid, Random random)
{
    /// <summary>Seconds before an action in which one can see it coming.</summary>
    const float Gathering = 0.8f;

    readonly List<GridAction> candidates = [];
    float rest = fish.IdleAction.ActionCooldown;
    int waypoint;

    public GridCell CurrentCell { get; set; } = grid.Centre;
    /// <summary>Counts the actions, so that the show can tell a new one from the last.</summary>
    public int Played { get; private set; }

    public void Rest(float seconds) => rest -= seconds;

    /// <param name="arrival">seconds until it is in its cell</param>
    public bool ActsIn(float arrival) => arrival < Gathering && rest < arrival && fish.FishActions.Length > 0 && fish.FishActionsProfile.BaseActionExecuteChance >= 1;

    /// <summary>It has arrived in its cell: where to?</summary>
    public void GetNextWaypoint()
    {
        if (fish.IsRunningIdleAction && rest >= 0)
        {
            CurrentCell = grid.RandomizePosition(random);
            return;
        }
        if (fish.IsRunningIdleAction && !PlayNewAction()) return;
        var (action, steps) = (fish.CurrentFishAction, fish.CurrentFishAction.ActionWaypoints);
        if (waypoint < steps.Length && grid.GetCoordsForDisplacement(CurrentCell, steps[waypoint++]) is { } next)
        {
            CurrentCell = next;
            return;
        }
        fish.SelectIdleAction();
        rest = action.ActionCooldown;
    }

    /// <summary>Starts an action that stays on the grid. Where none does, the fish swims on and tries again from there.</summary>
    bool PlayNewAction()
    {
        if (random.Next(100) >= (int)fish.FishActionsProfile.BaseActionExecuteChance) return false;
        candidates.Clear();
        candidates.AddRange(fish.FishActions);
        while (candidates.Count > 0)
        {
            int picked = random.RandomItemByProbability(candidates, static action => action.Probability);
            if (StaysOnGrid(candidates[picked]))
            {
                (fish.CurrentFishAction, waypoint) = (candidates[picked], 0);
                Played++;
                return true;
            }
            candidates.RemoveAt(picked);
        }
        CurrentCell = grid.RandomizePosition(random);
        return false;
    }

    bool StaysOnGrid(GridAction action)
    {
        GridCell? at = CurrentCell;
        foreach (var step in action.ActionWaypoints) at = at is { } here ? grid.GetCoordsForDisplacement(here, step) : null;
        return at != null;
    }
}
