/*
 * Blends a camera's settings to temporary values and back, with one modifier object for each
 * setting. The public methods store the wanted value in its modifier and hand it to Apply or
 * Revert, which first stop the job that still moves that setting and then write at once or start a
 * new job on the camera. Different settings can move at the same time, as jobs are kept by
 * modifier.
 */
using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>
/// Changes a camera for a while: <c>utility.ApplyFovModifier(10, isAdditional: true, time: 0.5f)</c>, and back. It returns to what the camera was like when this
/// was made. Of each kind only the latest change goes on.
/// </summary>
public sealed class CameraModifierUtility(VirtualCamera camera)
{
    readonly CameraModifierFov fov = new(camera);
    readonly CameraModifierFollowTarget followTarget = new(camera);
    readonly CameraModifierFollowOffset followOffset = new(camera);
    readonly CameraModifierAimTarget aimTarget = new(camera);
    readonly CameraModifierAimOffset aimOffset = new(camera);
    readonly CameraModifierNoiseAmplitude noise = new(camera);
    /// <summary>
    /// A finished job stays here until the next Stop, so an entry alone doesn't mean that something
    /// still moves.
    /// </summary>
    readonly Dictionary<ICameraModifier, Job> moving = [];
    /// <summary>
    /// Whatever is in here has its job in moving too: Revert adds both and Stop removes both.
    /// </summary>
    readonly HashSet<ICameraModifier> reverting = [];

    IEnumerable<ICameraModifier> All => [fov, followTarget, followOffset, aimTarget, aimOffset, noise];

    /// <summary>
    /// An additional value counts from the kept one, not from the current one: with 60 kept, adding
    /// 10 twice gives 70, not 80.
    /// </summary>
    public void ApplyFovModifier(float fovValue, bool isAdditional, float time)
    {
        (fov.FieldOfViewValue, fov.IsAdditional) = (fovValue, isAdditional);
        Apply(fov, time);
    }

    /// <summary>
    /// The target switches without a blend even if time is above zero; null leaves the camera with
    /// none to follow.
    /// </summary>
    public void ApplyFollowTargetModifier(SceneObject? newTarget, float time)
    {
        followTarget.Target = newTarget;
        Apply(followTarget, time);
    }

    public void ApplyFollowOffsetModifier(Vector3 newOffset, bool isAdditional, float time)
    {
        (followOffset.Offset, followOffset.IsAdditional) = (newOffset, isAdditional);
        Apply(followOffset, time);
    }

    public void ApplyAimTargetModifier(SceneObject? newTarget, float time)
    {
        aimTarget.Target = newTarget;
        Apply(aimTarget, time);
    }

    public void ApplyAimOffsetModifier(Vector3 newOffset, bool isAdditional, float time)
    {
        (aimOffset.Offset, aimOffset.IsAdditional) = (newOffset, isAdditional);
        Apply(aimOffset, time);
    }

    public void ApplyNoiseAmplModifier(float amplitudeVal, bool isAdditional, float time)
    {
        (noise.AmplitudeGainValue, noise.IsAdditional) = (amplitudeVal, isAdditional);
        Apply(noise, time);
    }

    public void RevertFovModifiers(float time) => Revert(fov, time);
    public void RevertFollowTargetModifiers(float time) => Revert(followTarget, time);
    public void RevertFollowOffsetModifiers(float time) => Revert(followOffset, time);
    public void RevertAimTargetModifiers(float time) => Revert(aimTarget, time);
    public void RevertAimOffsetModifiers(float time) => Revert(aimOffset, time);
    public void RevertNoiseAmplModifiers(float time) => Revert(noise, time);

    /// <summary>Everything back at once.</summary>
    public void InstantDispatch()
    {
        foreach (var modifier in All)
        {
            Stop(modifier);
            modifier.InstantRevert();
        }
    }

    void Apply(ICameraModifier modifier, float time)
    {
        Stop(modifier);
        // With time above zero and an inactive camera nothing is written, though the earlier job
        // has been stopped.
        if (time <= 0) modifier.InstantApply();
        else if (camera.IsActive) moving[modifier] = camera.RunWhileActive(() => modifier.LerpApply(time));
    }

    void Revert(ICameraModifier modifier, float time)
    {
        // A revert under way keeps its own pace: asking again, even with time 0, doesn't restart
        // or shorten it.
        if (reverting.Contains(modifier) && moving[modifier].IsRunning) return;
        Stop(modifier);
        if (time <= 0)
        {
            modifier.InstantRevert();
            return;
        }
        if (!camera.IsActive) return;
        reverting.Add(modifier);
        moving[modifier] = camera.RunWhileActive(() => modifier.LerpRevert(time));
    }

    void Stop(ICameraModifier modifier)
    {
        if (moving.Remove(modifier, out var job)) job.Stop();
        reverting.Remove(modifier);
    }
}
