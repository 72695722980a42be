using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>A step on the grid: columns to the right, rows up.</summary>
public readonly record struct FishActionDisplacement(int H, int V);

/// <summary>Something that a hooked fish does: steps that it swims one after the other.</summary>
/// <param name="ActionCooldown">seconds of rest after it</param>
/// <param name="SpeedMultiplier">its speed against that at rest</param>
/// <param name="StaminaCost">a second</param>
/// <param name="Probability">weight among the actions of its temperament</param>
public sealed record GridAction(
    string Id, float ActionCooldown, float SpeedMultiplier, float StaminaCost, int Probability, FishActionDisplacement[] ActionWaypoints);

/// <summary>What a fish of one temperament can do.</summary>
public sealed class FishActions(FishActionProfilesContent profile, ICatalogue catalogue)
{
    public GridAction Idle { get; } = new("Idle", profile.IdleCooldown, 1, 0, 50, []);

    /// <summary>Out of 100: whether a fish that has rested does something.</summary>
    public int BaseActionExecuteChance => (int)profile.BaseActionExecuteChance;

    public GridAction[] All { get; } = [.. profile.Actions.Select(entry =>
    {
        var action = catalogue.Get<FishActionsContent>(ContentIdFinder.FishAction(entry.Id));
        return new GridAction(action.Id, action.ActionCooldown, action.SpeedMultiplier, action.StaminaCost, entry.Chance,
            [.. action.GridPositionSequence.Select(step => new FishActionDisplacement(step.x, step.y))]);
    })];
}
