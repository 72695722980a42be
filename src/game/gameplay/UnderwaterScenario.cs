using Kestro.Backend.Adapters;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The water of one cast: the fixed points that the phases work with. Away from the angler is Z, and the surface lies at 0. The driver joins it when it opens.
/// </summary>
public sealed class UnderwaterScenario : Scene
{
    readonly Lazy<PhaseControllerBehaviour> driver;

    public UnderwaterScenario(Lazy<PhaseControllerBehaviour> driver, GameSetupData setup, IGameRemoteData remoteData)
    {
        this.driver = driver;
        setup.LoadReelPhaseBackendData(remoteData.ReelPhaseConfigsDto);
        LureRoot = Add(new SceneObject("LureRoot") { Position = new(0, -3.5f, 0) });
        CenterRoot = Add(new SceneObject("CenterRoot"));
        LineStart = Add(new SceneObject("LineStart"));
        LureCamera = Add(new VirtualCamera("LureCamera") { FieldOfView = 60, FollowsTurns = true, Lag = 0.35f, Noise = 0.5f, Active = false });
        CatchCamera = Add(new VirtualCamera("CatchCamera") { FieldOfView = 44, Lag = 0.2f, Noise = 0.7f, BlendSeconds = 0.5f, Active = false, Priority = 1 });
        ReelCamera = Add(new VirtualCamera("ReelCamera") { FieldOfView = 54, Lag = 0.1f, Noise = 0.6f, BlendSeconds = 0.9f, Active = false, Priority = 2 });
    }

    /// <summary>Carries the lure; reeling moves it.</summary>
    public SceneObject LureRoot { get; }
    /// <summary>What the camera looks at while the hook is set.</summary>
    public SceneObject CenterRoot { get; }
    /// <summary>The rod's tip.</summary>
    public SceneObject LineStart { get; }
    public VirtualCamera LureCamera { get; }
    public VirtualCamera CatchCamera { get; }
    public VirtualCamera ReelCamera { get; }

    protected override Task Build()
    {
        Add(driver.Value);
        return Task.CompletedTask;
    }
}
