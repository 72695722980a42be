using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay;

/// <summary>A step on the grid: columns to the right, rows up.</summary>
public readonly record struct FishActionDisplacement(int H, int V);

/// <summary>Something that a hooked fish does: steps that it swims one after the other.</summary>
/// <param name="ActionCooldown">seconds of rest after it</param>
/// <param name="SpeedMultiplier">its speed against that at rest</param>
/// <param name="StaminaCost">a second</param>
/// <param name="Probability">weight among the actions of its temperament</param>
public sealed record GridAction(
    string Id, float ActionCooldown, float SpeedMultiplier, float StaminaCost, int Probability, FishActionDisplacement[] ActionWaypoints)
{
    public GridAction(FishActionsContent content, int chance) : this(content.Id, content.ActionCooldown, content.SpeedMultiplier, content.StaminaCost, chance,
        [.. content.GridPositionSequence.Select(step => new FishActionDisplacement(step.x, step.y))]) { }

    /// <summary>Rest: it swims about and gathers its strength.</summary>
    public static GridAction Idle(float cooldown) => new("Idle", cooldown, 1, 0, 50, []);
}
