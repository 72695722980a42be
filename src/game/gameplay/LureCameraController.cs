using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Stays behind the lure. The player can look past it to both sides, and sees more while the lure is reeled in.</summary>
public sealed class LureCameraController : IPhaseCameraController, IDisposable
{
    const float EntrySeconds = 1;

    readonly WaterShow show;
    readonly PhaseControllerData match;
    readonly IPlayerInput input;
    readonly IEventSystem events;
    readonly ISoundController sounds;
    readonly VirtualCamera camera;
    CameraModifierUtility modifiers;
    float position, maxDistance;
    bool isInitialized, movedLastFrame, zoomedOut;

    public LureCameraController(UnderwaterScenario scene, WaterShow show, PhaseControllerData match, GesturePlayerInput input, IEventSystem events, ISoundController sounds)
    {
        (this.show, this.match, this.input, this.events, this.sounds, camera) = (show, match, input, events, sounds, scene.LureCamera);
        modifiers = new(camera);
        match.TryAddOnFinishConfigureSpot(() =>
        {
            ApplyInitialValues();
            match.GameRemoteData.OnRefreshData += ApplyInitialValues;
        });
        events.AddListener(EventType.Gameplay_LureFinishCameraAnimation, OnFinishCameraAnimation);
    }

    public float TimeMovingCamera { get; private set; }

    CameraSystemDto Config => match.GameRemoteData.CameraSystem;
    Vector3 Behind => GenericUtility.ArrayToVector3(Config.CameraInitialPosition);
    Vector3 Ahead => GenericUtility.ArrayToVector3(Config.CameraAimOffset);

    public void SetupCamera(IFish? targetFish = null)
    {
        Enable();
        (camera.Follow, camera.Aim) = (match.ActiveLureObject, match.ActiveLureObject);
    }

    public void Enable(IFish? targetFish = null) => (camera.Active, show.Camera.Active) = (true, false);

    public void Dispatch()
    {
        camera.Active = false;
        modifiers.InstantDispatch();
        (position, zoomedOut) = (0, false); // the next lure phase begins straight behind the lure
    }

    public void UpdateCamera()
    {
        show.KeepInView(match.ActiveLureObject.WorldPosition, 1.8f);
        if (!isInitialized) return;
        UpdateCameraRotation();
        UpdateCameraFov();
    }

    void UpdateCameraRotation()
    {
        float axis = input.GetCameraAxisX;
        if (axis == 0)
        {
            if (movedLastFrame) events.Dispatch(EventType.Gameplay_LureCameraMove, position, false);
            movedLastFrame = false;
            return;
        }
        if (!movedLastFrame) sounds.PlayAudioClip(GameplaySfxType.SND_FX_CAMERA_MOVE);
        movedLastFrame = true;
        float seconds = camera.Game.Clock.Delta, before = position;
        position = Math.Clamp(position + Config.RotationSensitivity * axis * seconds, -maxDistance, maxDistance);
        TimeMovingCamera += seconds;
        if (position != before) modifiers.ApplyFollowOffsetModifier(new(position, 0, 0), isAdditional: true, Config.CameraTimeToMove);
        events.Dispatch(EventType.Gameplay_LureCameraMove, position, true);
    }

    void UpdateCameraFov()
    {
        if (input.IsReeling == zoomedOut) return;
        zoomedOut = input.IsReeling;
        if (zoomedOut) modifiers.ApplyFovModifier(Config.CameraZoomOut, isAdditional: true, Config.CameraTimeToMove);
        else modifiers.RevertFovModifiers(2 * Config.CameraTimeToMove);
    }

    /// <summary>The configuration may change in the middle of a match.</summary>
    void ApplyInitialValues()
    {
        modifiers.InstantDispatch();
        (camera.FollowOffset, camera.AimOffset) = (Behind, Ahead);
        modifiers = new(camera);
        maxDistance = MathF.Abs(Behind.Z * MathF.Tan(Config.CameraRotation * MathF.PI / 180));
        events.Dispatch(EventType.Gameplay_LureCameraApplyValue, -maxDistance, maxDistance);
    }

    /// <summary>The dive is over: the camera comes to its place, and then the player may move it.</summary>
    void OnFinishCameraAnimation(EventData data)
    {
        var (behind, ahead) = (camera.FollowOffset, camera.AimOffset);
        camera.Tween(EntrySeconds, t =>
        {
            (camera.FollowOffset, camera.AimOffset) = (Vector3.Lerp(behind, Behind, t), Vector3.Lerp(ahead, Ahead, t));
            if (t >= 1) isInitialized = true;
        });
    }

    public void Dispose()
    {
        match.GameRemoteData.OnRefreshData -= ApplyInitialValues;
        events.RemoveListener(EventType.Gameplay_LureFinishCameraAnimation, OnFinishCameraAnimation);
    }
}
