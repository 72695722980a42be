using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>Everything that the phases under water go by: the three documents, the catalogue, and the game's own setup.</summary>
public sealed record FishingRules(LurePhaseConfigsDto LurePhase, HookPhaseConfigsDto HookPhase, ReelPhaseConfigsDto ReelPhase, ICatalogue Catalogue)
{
    public GameSetupData Setup { get; init; } = new();
}
