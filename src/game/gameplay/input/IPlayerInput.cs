namespace Kestro.Runtime.Gameplay;

/// <summary>What the player wants, whatever it is said with. Axes run from -1 to 1: right and up.</summary>
public interface IPlayerInput
{
    void SetRodAxis(float axisX, float axisY);
    void SetCameraAxis(float axisX, float axisY);
    void SetReeling(bool value);

    /// <summary>False while the reel is locked.</summary>
    bool IsReeling { get; }
    float GetRodAxisX { get; }
    float GetRodAxisY { get; }
    float GetCameraAxisX { get; }
    float GetCameraAxisY { get; }
    bool IsMovingRodInput { get; }

    Action<float, float>? OnUpdateRodAxes { get; set; }
    Action<float, float>? OnUpdateCameraAxes { get; set; }
    Action<bool>? OnUpdateReelingStatus { get; set; }

    void LockReel(bool value);
    void LockRod(bool value);
}
