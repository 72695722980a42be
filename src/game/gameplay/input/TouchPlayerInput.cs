/*
 * Holds the latest rod, camera and reel input and calls a listener only when a value changes, so
 * input sources may repeat the same value in every frame. The locks on reel and rod drop what
 * arrives meanwhile instead of storing it.
 */
namespace Kestro.Runtime.Gameplay;

/// <summary>Keeps what pads, keys and buttons on the screen say.</summary>
public class TouchPlayerInput : IPlayerInput
{
    bool isReeling, reelIsLocked, rodIsLocked;

    public float GetRodAxisX { get; private set; }
    public float GetRodAxisY { get; private set; }
    public float GetCameraAxisX { get; private set; }
    public float GetCameraAxisY { get; private set; }
    public bool IsReeling => isReeling && !reelIsLocked;
    public bool IsMovingRodInput => GetRodAxisX != 0 || GetRodAxisY != 0;

    public Action<float, float>? OnUpdateRodAxes { get; set; }
    public Action<float, float>? OnUpdateCameraAxes { get; set; }
    public Action<bool>? OnUpdateReelingStatus { get; set; }

    public void SetRodAxis(float axisX, float axisY)
    {
        if (rodIsLocked || (axisX, axisY) == (GetRodAxisX, GetRodAxisY)) return;
        (GetRodAxisX, GetRodAxisY) = (axisX, axisY);
        OnUpdateRodAxes?.Invoke(axisX, axisY);
    }

    public void SetCameraAxis(float axisX, float axisY)
    {
        if ((axisX, axisY) == (GetCameraAxisX, GetCameraAxisY)) return;
        (GetCameraAxisX, GetCameraAxisY) = (axisX, axisY);
        OnUpdateCameraAxes?.Invoke(axisX, axisY);
    }

    public void SetReeling(bool value)
    {
        if (reelIsLocked || value == isReeling) return;
        isReeling = value;
        OnUpdateReelingStatus?.Invoke(value);
    }

    /// <summary>Unlocked, the reel turns again as soon as somebody still holds it.</summary>
    public void LockReel(bool value)
    {
        // Let go before locking: once reelIsLocked is set, SetReeling returns early, and the
        // listener would not hear that reeling stopped.
        if (value) SetReeling(false);
        reelIsLocked = value;
    }

    public void LockRod(bool value)
    {
        // Centred first for the same reason; after that SetRodAxis ignores input until unlocked,
        // so the rod stays at 0, 0.
        if (value) SetRodAxis(0, 0);
        rodIsLocked = value;
    }
}
