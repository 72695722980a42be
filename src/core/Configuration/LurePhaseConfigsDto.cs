namespace Kestro.Core;

/// <summary>The document "LurePhaseConfigs": how fish circle the lure, hear its waves and are filmed.</summary>
public sealed class LurePhaseConfigsDto
{
    public OrbitSystemConfigDto OrbitSystem = new();
    public WaveSystemDto WaveSystem = new();
    public AttentionSystemDto AttentionSystem = new();
    public CameraSystemDto CameraSystem = new();
}

/// <summary>The orbits around the lure: entry i of every array describes orbit i. There are as many as <see cref="OrbitRadius"/> has entries.</summary>
public sealed class OrbitSystemConfigDto
{
    public float[] OrbitRadius = [];
    public float[] OrbitWidth = [];
    public float[] OrbitHeight = [];
    public float[] FishOrbitSpeed = [];

    /// <summary>Two numbers for each orbit: the range of curious fish.</summary>
    public FloatData[] OrbitCuriousFishRange = [];

    /// <summary>x, y and z for each orbit.</summary>
    public FloatData[] OrbitOffset = [];
}

public sealed class FloatData
{
    public float[] Value = [];
}

/// <summary>The aimed attention wave.</summary>
public sealed class WaveSystemDto
{
    /// <summary>Of its cone, in degrees.</summary>
    public float DirectedWaveAngle;

    /// <summary>It reaches 1 + this times as far as the wave all round.</summary>
    public float DirectedRangeWavePercentage;
}

/// <summary>How a fish loses interest.</summary>
public sealed class AttentionSystemDto
{
    /// <summary>Seconds without a wave before its attention falls.</summary>
    public float TimerStartDecreasing;

    /// <summary>Seconds between two steps down.</summary>
    public float AttentionDecreaseRate;
    public int AttentionDecreaseAmount;
}

/// <summary>The camera behind the lure.</summary>
public sealed class CameraSystemDto
{
    /// <summary>x, y and z of its place behind the lure.</summary>
    public float[] CameraInitialPosition = [];
    public float[] CameraAimOffset = [];
    public float CameraRotation;
    public float RotationSensitivity;
    public float CameraZoomOut;
    public float CameraTimeToMove;
}
