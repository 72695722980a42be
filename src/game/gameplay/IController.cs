namespace Kestro.Runtime.Gameplay;

/// <summary>A phase of the match.</summary>
public interface IController
{
    /// <summary>The phase has begun: its display shows itself.</summary>
    Action? OnEnable { get; set; }
    /// <summary>The phase is over: its display goes.</summary>
    Action? OnDispatch { get; set; }

    /// <summary>Once for each match, before any phase begins.</summary>
    /// <param name="onCompletePhase">to be called with the phase that follows</param>
    void Configure(PhaseControllerData phaseControllerData, Action<FishingState> onCompletePhase);
    void Dispatch();
    void Enable();
    /// <summary>Once a frame while the phase is the active one.</summary>
    void PerformUpdate();
}

/// <summary>Something under water that goes on in every frame, whatever the phases do; it decides for itself what a pause means.</summary>
public interface ITickable
{
    void Tick();
}

/// <summary>
/// What shows a match: bound for the water's scene, it is made before the first phase begins and ends with the scene. It hangs itself on the controllers' callbacks.
/// </summary>
public interface IMatchDisplay;
