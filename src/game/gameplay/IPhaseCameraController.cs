namespace Kestro.Runtime.Gameplay;

/// <summary>The camera of a phase.</summary>
public interface IPhaseCameraController
{
    /// <summary>Seconds in which the player has moved it.</summary>
    float TimeMovingCamera { get; }
    void UpdateCamera();
    void SetupCamera(IFish? targetFish = null);
    void Enable(IFish? targetFish = null);
    void Dispatch();
}
