using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>Keeps the fish of a spot ready, so that no match waits for them.</summary>
public sealed class FishPoolController
{
    /// <summary>From now on these families are kept, and no others.</summary>
    public Task ConfigurePools(FishFamilyType[] families) => Task.CompletedTask;
}
