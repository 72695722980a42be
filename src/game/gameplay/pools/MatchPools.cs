namespace Kestro.Runtime.Gameplay;

/// <summary>What comes into the water for a cast and goes back after it.</summary>
public sealed record MatchPools(FishPoolController Fish, LurePoolController Lures);
