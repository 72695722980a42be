using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Stays behind the lure. The player can look past it to both sides. The view opens while the lure is reeled in, starts at every call, and closes in on a fish that
/// can't resist any more.
/// </summary>
public sealed class LureCameraController(
    UnderwaterScenario scene, WaterShow show, PhaseControllerData match, GesturePlayerInput input, IEventSystem events, ISoundController sounds)
    : IDisposable, IBegins
{
    const float EntrySeconds = 1, ClosesIn = 13, Starts = 2.5f, CalmsDown = 0.4f, Clearing = 1.8f;

    readonly VirtualCamera camera = scene.LureCamera;
    CameraModifierUtility modifiers = new(scene.LureCamera);
    float position, maxDistance, lureAt, sway;
    bool isInitialized, movedLastFrame, isReeling, isLured;

    void IBegins.Begin()
    {
        match.TryAddOnFinishConfigureSpot(() =>
        {
            ApplyInitialValues();
            match.GameRemoteData.OnRefreshData += ApplyInitialValues;
        });
        foreach (var (type, listener) in Listeners) events.AddListener(type, listener);
    }

    /// <summary>Seconds in which the player has looked aside.</summary>
    public float TimeMovingCamera { get; private set; }

    CameraSystemDto Config => match.GameRemoteData.CameraSystem;
    Vector3 Behind => GenericUtility.ArrayToVector3(Config.CameraInitialPosition);
    Vector3 Ahead => GenericUtility.ArrayToVector3(Config.CameraAimOffset);

    (EventType, ListenerHandler)[] Listeners =>
    [
        (EventType.Gameplay_LureFinishCameraAnimation, OnFinishCameraAnimation), (EventType.Gameplay_OnMaxAttentionReached, CloseIn),
        (EventType.Gameplay_OnRadialAttention, Start), (EventType.Gameplay_OnDirectionalAttention, Start),
    ];

    public void SetupCamera()
    {
        (camera.Active, show.Camera.Active) = (true, false);
        (camera.Follow, camera.Aim) = (match.ActiveLureObject, match.ActiveLureObject);
        (position, isReeling, isLured) = (0, false, false);
    }

    public void Dispatch()
    {
        camera.Active = false;
        modifiers.InstantDispatch();
    }

    public void UpdateCamera()
    {
        show.KeepInView(match.ActiveLureObject.WorldPosition, Clearing);
        HoldRod();
        UpdateCameraFov();
        if (isInitialized) UpdateCameraRotation();
    }

    /// <summary>The rod stands behind the camera, above the water, and goes where the player pulls it.</summary>
    void HoldRod()
    {
        const float reach = 1.6f, haste = 5;
        var lure = match.ActiveLureObject.WorldPosition;
        sway += (-input.GetRodAxisX * reach - sway) * Math.Clamp(haste * camera.Game.Clock.Delta, 0, 1);
        scene.LineStart.WorldPosition = new(lure.X - 1.1f + sway, 1.2f, lure.Z - 7.5f);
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
        float seconds = camera.Game.Clock.Delta;
        position = Math.Clamp(position + Config.RotationSensitivity * axis * seconds, -maxDistance, maxDistance);
        TimeMovingCamera += seconds;
        modifiers.ApplyFollowOffsetModifier(new(position, 0, 0), isAdditional: true, time: 0); // the camera's lag makes a glide of it
        events.Dispatch(EventType.Gameplay_LureCameraMove, position, true);
    }

    /// <summary>What the view is wider by at the moment.</summary>
    float Opened => isLured ? -ClosesIn : isReeling ? Config.CameraZoomOut : 0;

    void UpdateCameraFov()
    {
        float lure = match.ActiveLureObject.WorldPosition.Z, seconds = camera.Game.Clock.Delta, speed = seconds > 0 ? (lureAt - lure) / seconds : 0;
        (lureAt, show.Rush.Speed) = (lure, isReeling && speed is > 0 and < 3 ? speed * 1.2f : 0);
        if (isReeling == input.IsReeling) return;
        isReeling = input.IsReeling;
        if (isReeling || isLured) Zoom(Config.CameraTimeToMove);
        else modifiers.RevertFovModifiers(2 * Config.CameraTimeToMove);
    }

    void Zoom(float seconds, float closer = 0) => modifiers.ApplyFovModifier(Opened - closer, isAdditional: true, seconds);

    /// <summary>The configuration may change in the middle of a match.</summary>
    void ApplyInitialValues()
    {
        modifiers.InstantDispatch();
        (camera.FollowOffset, camera.AimOffset) = (Behind, Ahead);
        modifiers = new(camera);
        maxDistance = MathF.Abs(Behind.Z * MathF.Tan(Config.CameraRotation * MathF.PI / 180));
        events.Dispatch(EventType.Gameplay_LureCameraApplyValue, -maxDistance, maxDistance);
    }

    /// <summary>The dive is over. When the camera has come to its place, the player may move it.</summary>
    void OnFinishCameraAnimation(EventData data) => camera.After(EntrySeconds, () => isInitialized = true);

    void CloseIn(EventData data)
    {
        isLured = true;
        Zoom(Config.CameraTimeToMove);
    }

    void Start(EventData data)
    {
        Zoom(0, Starts);
        Zoom(CalmsDown);
    }

    public void Dispose()
    {
        match.GameRemoteData.OnRefreshData -= ApplyInitialValues;
        foreach (var (type, listener) in Listeners) events.RemoveListener(type, listener);
    }
}
