using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>The player's levels: the row at position i is level i + 1.</summary>
public sealed class PlayerLevelProgressionContent : Content
{
    public PlayerLevelProgression.ProgressionData[] Progression = [];
}
