/*
 * Sets up lure and fish, configures the controllers and enables the phase that FishingData names;
 * from then on Update runs that phase, even while the opening dive still plays. Controllers ask
 * for the next phase through ChangePhase, handed to them in Configure. The current phase is kept
 * in FishingData and is the index into controllers. UnloadScene and Ended both undo locks, pause
 * and slow motion and reset the match, so one may follow the other.
 */
using System.Numerics;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Drives a match: sets up the spot, runs the active phase in every frame, changes phases, and leads back to the shore.</summary>
/// <param name="controllers">lure, hook, reel: the order of <see cref="FishingState"/></param>
public sealed class PhaseControllerBehaviour(
    PhaseServices services, UnderwaterScenario scene, WaterShow show, PhaseControllerData match, IEnumerable<IController> controllers,
    IEnumerable<IMatchDisplay> displays, IEnumerable<ITickable> tickables, IErrorUtility errors, NavigationRecorder navigation, MatchHands hands)
    : SceneObject, IBegins
{
    readonly IController[] controllers = [.. controllers];
    readonly IMatchDisplay[] displays = [.. displays];
    readonly ITickable[] tickables = [.. tickables];
    readonly TouchPlayerInput[] inputs = [hands.Gestures, hands.Touches];
    /// <summary>
    /// Keeps Update idle until the first phase is enabled; Free clears it before the match is
    /// reset, so no phase runs on after its lure and fish have gone back.
    /// </summary>
    bool isControllerInitDone;

    void IBegins.Begin()
    {
        foreach (var (type, listener) in Listeners) Events.AddListener(type, listener);
    }

    FishingData FishingData => services.FishingData;
    GameManager GameManager => services.GameManager;
    IEventSystem Events => services.EventSystem;

    (EventType, ListenerHandler)[] Listeners =>
        [(EventType.Gameplay_UnloadUnderwater, UnloadScene), (EventType.Gameplay_Restart, OnGameplayRestart), (EventType.GamePause, ChangeSnapshot)];

    /// <summary>
    /// None has no controller, so it is caught before the cast to an index.
    /// </summary>
    public IController? ActualController => FishingData.FishingState == FishingState.None ? null : controllers[(int)FishingData.FishingState];

    protected override void Start()
    {
        GameManager.Paused = false;
        Run(SetUp);
    }

    /// <summary>Without its lure or one of its fish there is no match: the player is told, and taken home.</summary>
    async Task SetUp()
    {
        try
        {
            await match.Setup(scene.LureRoot);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Game.Log.Warn($"The spot can't be set up: {failure.Message}");
            if (!failure.IsFailedRequest()) await errors.ShowError(ResponseStatusType.Internal_Server_Error);
            // No phase has been enabled yet, so the first controller stands for the match.
            // Returning here leaves Update idle.
            services.Ways.SurrenderGame(controllers[0]);
            return;
        }
        OnFinishConfigure();
    }

    void OnFinishConfigure()
    {
        Game.Log.Info($"Finish Configure, with {displays.Length} displays");
        // All are configured before any is enabled, since a phase may hand over to another.
        foreach (var controller in controllers) controller.Configure(match, ChangePhase);
        Enable(FishingData.FishingState);
        isControllerInitDone = true;
        Events.Dispatch(EventType.Gameplay_EnterUnderwater);
        services.Ways.ShowWater();
        Run(Dive);
    }

    /// <summary>The lure breaks the surface and sinks down to the fish. Until it is there nobody can reel.</summary>
    async Task Dive()
    {
        const float seconds = 1.9f, cameraLeaves = 1.15f;
        var (lure, depth) = (match.ActiveLureObject, -scene.LureRoot.Position.Y);
        foreach (var input in inputs) input.LockReel(true);
        var dive = new Timeline(seconds).Mark(cameraLeaves, "Camera").Move(0, seconds, t =>
        {
            // With the root at Y -4, depth is 4: the lure starts 4.1 above the root and ends
            // exactly on it. The sway is 0 at both ends, because the sine starts at 0 and 1 - t
            // ends there.
            lure.Position = new Vector3(0.5f, depth + 0.1f, 1.2f) * (1 - t) + new Vector3(MathF.Sin(t * 9) * 0.12f * (1 - t), 0, 0);
            if (t < 0.75f) show.Bubble(lure.WorldPosition, t < 0.12f ? 9 : 1);
        }, Ease.OutQuad);
        // The camera is let go at 1.15 of 1.9 seconds, so the lure sinks the last 0.75 without it.
        dive.Marks.On("Camera", () =>
        {
            show.Camera.Active = false;
            Events.Dispatch(EventType.Gameplay_LureFinishCameraAnimation);
        });
        show.Camera.Show("dive", () => lure.WorldPosition);
        services.SoundController.PlayAudioClip(GameplaySfxType.SND_FX_LUREHITWATER);
        await dive.Play(this).Done;
        foreach (var input in inputs) input.LockReel(false);
    }

    protected override void Update(float seconds)
    {
        if (!isControllerInitDone) return;
        if (!GameManager.Paused) ActualController?.PerformUpdate();
        // Tickables go on during a pause, and otherwise come after the phase, so they meet what it
        // did in this frame.
        foreach (var tickable in tickables) tickable.Tick();
    }

    /// <summary>The new phase begins before the old one ends.</summary>
    public void ChangePhase(FishingState next)
    {
        var old = FishingData.FishingState;
        if (next == old) return;
        // Set before Enable, so that ActualController is already the new phase while that one
        // starts. With None it becomes null, and neither Enable nor Dispatch is called.
        FishingData.FishingState = next;
        if (next == FishingState.None) return; // the last phase ends by itself
        Enable(next);
        controllers[(int)old].Dispatch();
    }

    void Enable(FishingState phase)
    {
        var controller = controllers[(int)phase];
        hands.Keys.Release();
        controller.Enable();
        navigation.Record(controller.GetType().Name);
    }

    void UnloadScene(EventData data)
    {
        Free();
        match.Reset();
        services.Ways.ShowShore();
    }

    void OnGameplayRestart(EventData data) => services.Ways.ResetToCastPhase(match);

    void ChangeSnapshot(EventData data) => services.SoundController.ChangeSnapshot(data.GetParam<bool>(0) ? SoundSnapshot.Pause : SoundSnapshot.Default, 0);

    /// <summary>Whatever has held the match up holds up nothing that comes after it.</summary>
    void Free()
    {
        (isControllerInitDone, Game.Clock.Scale, GameManager.Paused) = (false, 1, false);
        // A dive that was cut short never reaches its own unlocking, so it is done here.
        foreach (var input in inputs)
        {
            input.LockReel(false);
            input.LockRod(false);
        }
    }

    protected override void Ended()
    {
        Free();
        match.Reset();
        // Listeners makes new delegates at each call, but they equal the added ones, having the
        // same target and method.
        foreach (var (type, listener) in Listeners) Events.RemoveListener(type, listener);
    }
}
