namespace Kestro.Runtime.Gameplay;

/// <summary>What a fish can be told to play. A stage that brings it closer moves its body by itself.</summary>
public enum FishAnimationHashes
{
    Patrol,
    Lured,
    Catch,
}

/// <summary>How a fish swims, as its phase asks for it. Its body reads it in every frame.</summary>
public sealed class FishAnimatorController
{
    /// <summary>Units a second.</summary>
    public float FishSpeed { get; set; }
    public FishAnimationHashes LastTrigger { get; private set; }

    public void SetTrigger(FishAnimationHashes trigger) => LastTrigger = trigger;

    public void Reset() => (FishSpeed, LastTrigger) = (0, FishAnimationHashes.Patrol);
}
