using System.Numerics;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Drives a match: sets up the spot, runs the active phase in every frame, changes phases, and leads back to the shore.</summary>
public sealed class PhaseControllerBehaviour : SceneObject
{
    readonly UnderwaterScenario scene;
    readonly WaterShow show;
    readonly PhaseControllerData match;
    readonly FishingData fishingData;
    readonly GameManager gameManager;
    readonly IController[] controllers;
    readonly IMatchDisplay[] displays;
    readonly ITickable[] tickables;
    readonly MatchEnd matchEnd;
    readonly IMatchHome home;
    readonly IMatchBubbles bubbles;
    readonly ISceneManager scenes;
    readonly IEventSystem events;
    readonly ISoundController sounds;
    readonly IErrorUtility errors;
    readonly TouchPlayerInput[] inputs;
    readonly RodReelInput rodAndReel;
    readonly NavigationRecorder navigation;
    bool isControllerInitDone;

    /// <param name="controllers">lure, hook, reel: the order of <see cref="FishingState"/></param>
    public PhaseControllerBehaviour(UnderwaterScenario scene, WaterShow show, PhaseControllerData match, GameManager gameManager, IEnumerable<IController> controllers, IEnumerable<IMatchDisplay> displays,
        IEnumerable<ITickable> tickables, MatchEnd matchEnd, IMatchHome home, IMatchBubbles bubbles, ISceneManager scenes, IEventSystem events, ISoundController sounds, IErrorUtility errors,
        GesturePlayerInput gestures, TouchPlayerInput touches, RodReelInput rodAndReel, NavigationRecorder navigation)
    {
        (this.scene, this.show, this.match, fishingData, this.gameManager) = (scene, show, match, match.FishingData, gameManager);
        (this.controllers, this.displays, this.tickables, inputs) = ([.. controllers], [.. displays], [.. tickables], [gestures, touches]);
        (this.matchEnd, this.home, this.bubbles, this.scenes) = (matchEnd, home, bubbles, scenes);
        (this.events, this.sounds, this.errors, this.rodAndReel, this.navigation) = (events, sounds, errors, rodAndReel, navigation);
        events.AddListener(EventType.Gameplay_UnloadUnderwater, UnloadScene);
        events.AddListener(EventType.Gameplay_Restart, OnGameplayRestart);
        events.AddListener(EventType.GamePause, ChangeSnapshot);
    }

    public IController? ActualController => fishingData.FishingState == FishingState.None ? null : controllers[(int)fishingData.FishingState];

    protected override void Start()
    {
        gameManager.Paused = false;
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
            if (failure is not (BackendException or HttpRequestException)) await errors.ShowError(ResponseStatusType.Internal_Server_Error);
            matchEnd.SurrenderGame(match, controllers[0]);
            return;
        }
        OnFinishConfigure();
    }

    void OnFinishConfigure()
    {
        Game.Log.Info($"Finish Configure, with {displays.Length} displays");
        foreach (var controller in controllers) controller.Configure(match, ChangePhase);
        Enable(fishingData.FishingState);
        isControllerInitDone = true;
        events.Dispatch(EventType.Gameplay_EnterUnderwater);
        bubbles.End();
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
            lure.Position = new Vector3(0.5f, depth + 0.1f, 1.2f) * (1 - t) + new Vector3(MathF.Sin(t * 9) * 0.12f * (1 - t), 0, 0);
            if (t < 0.75f) show.Bubble(lure.WorldPosition, t < 0.12f ? 9 : 1);
        }, Ease.OutQuad);
        dive.Marks.On("Camera", () =>
        {
            show.Camera.Active = false;
            events.Dispatch(EventType.Gameplay_LureFinishCameraAnimation);
        });
        show.Camera.Show("dive", () => lure.WorldPosition);
        sounds.PlayAudioClip(GameplaySfxType.SND_FX_LUREHITWATER);
        await dive.Play(this).Done;
        foreach (var input in inputs) input.LockReel(false);
    }

    protected override void Update(float seconds)
    {
        if (!isControllerInitDone) return;
        if (!gameManager.Paused) ActualController?.PerformUpdate();
        foreach (var tickable in tickables) tickable.Tick();
    }

    /// <summary>The new phase begins before the old one ends.</summary>
    public void ChangePhase(FishingState next)
    {
        var old = fishingData.FishingState;
        if (next == old) return;
        fishingData.FishingState = next;
        if (next == FishingState.None) return; // the last phase ends by itself
        Enable(next);
        controllers[(int)old].Dispatch();
    }

    void Enable(FishingState phase)
    {
        var controller = controllers[(int)phase];
        controller.Enable();
        navigation.Record(controller.GetType().Name);
    }

    /// <summary>The shore appears at once. The water goes in the next frame, when whoever sent the event has done its own last things.</summary>
    void UnloadScene(EventData data)
    {
        Free();
        match.Reset();
        home.ReturnFromUnderwater();
        Game.App.Run(async () =>
        {
            await Wait.Frame();
            scenes.UnloadScene(SceneName.UnderwaterScenario);
        });
    }

    void OnGameplayRestart(EventData data) => matchEnd.ResetToCastPhase(match);

    void ChangeSnapshot(EventData data) => sounds.ChangeSnapshot(data.GetParam<bool>(0) ? SoundSnapshot.Pause : SoundSnapshot.Default, 0);

    /// <summary>Whatever has held the match up holds up nothing that comes after it.</summary>
    void Free()
    {
        (isControllerInitDone, Game.Clock.Scale, gameManager.Paused) = (false, 1, false);
        foreach (var input in inputs)
        {
            input.LockReel(false);
            input.LockRod(false);
        }
    }

    protected override void Ended()
    {
        rodAndReel.End();
        Free();
        match.Reset();
        events.RemoveListener(EventType.Gameplay_UnloadUnderwater, UnloadScene);
        events.RemoveListener(EventType.Gameplay_Restart, OnGameplayRestart);
        events.RemoveListener(EventType.GamePause, ChangeSnapshot);
    }
}
