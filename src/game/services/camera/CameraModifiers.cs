using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>A change of one setting of a camera that can be taken back: the value that the camera had when this was made is kept.</summary>
public interface ICameraModifier
{
    Task LerpApply(float time);
    Task LerpRevert(float time);
    void InstantApply();
    void InstantRevert();
}

/// <summary>A change of a value, at once or little by little.</summary>
public abstract class CameraValueModifier<T>(VirtualCamera camera, Func<T> read, Action<T> write, Func<T, T, float, T> blend, Func<T, T, T> add) : ICameraModifier
{
    readonly T old = read();

    /// <summary>The value is added to the camera's own, instead of taking its place.</summary>
    public bool IsAdditional { get; set; }
    protected T? Value { get; set; }

    T Wanted => IsAdditional ? add(old, Value!) : Value!;

    public void InstantApply() => write(Wanted);
    public void InstantRevert() => write(old);
    public Task LerpApply(float time) => Move(Wanted, time);
    public Task LerpRevert(float time) => Move(old, time);

    async Task Move(T to, float time)
    {
        var from = read();
        for (float passed = camera.Game.Clock.Delta; passed < time; passed += camera.Game.Clock.Delta)
        {
            write(blend(from, to, passed / time));
            await Wait.Frame();
        }
        write(to);
    }
}

public sealed class CameraModifierFov(VirtualCamera camera)
    : CameraValueModifier<float>(camera, () => camera.FieldOfView, value => camera.FieldOfView = value, float.Lerp, (own, more) => own + more)
{
    public float FieldOfViewValue { get => Value; set => Value = value; }
}

public sealed class CameraModifierNoiseAmplitude(VirtualCamera camera)
    : CameraValueModifier<float>(camera, () => camera.Noise, value => camera.Noise = value, float.Lerp, (own, more) => own + more)
{
    public float AmplitudeGainValue { get => Value; set => Value = value; }
}

public sealed class CameraModifierFollowOffset(VirtualCamera camera)
    : CameraValueModifier<Vector3>(camera, () => camera.FollowOffset, value => camera.FollowOffset = value, Vector3.Lerp, Vector3.Add)
{
    public Vector3 Offset { get => Value; set => Value = value; }
}

public sealed class CameraModifierAimOffset(VirtualCamera camera)
    : CameraValueModifier<Vector3>(camera, () => camera.AimOffset, value => camera.AimOffset = value, Vector3.Lerp, Vector3.Add)
{
    public Vector3 Offset { get => Value; set => Value = value; }
}

/// <summary>A change of what the camera follows or looks at: it switches at once, however much time there is.</summary>
public abstract class CameraTargetModifier(SceneObject? old, Action<SceneObject?> write) : ICameraModifier
{
    public SceneObject? Target { get; set; }

    public void InstantApply() => write(Target);
    public void InstantRevert() => write(old);

    public async Task LerpApply(float time)
    {
        InstantApply();
        await Wait.Frame();
    }

    public async Task LerpRevert(float time)
    {
        InstantRevert();
        await Wait.Frame();
    }
}

public sealed class CameraModifierFollowTarget(VirtualCamera camera) : CameraTargetModifier(camera.Follow, target => camera.Follow = target);

public sealed class CameraModifierAimTarget(VirtualCamera camera) : CameraTargetModifier(camera.Aim, target => camera.Aim = target);
