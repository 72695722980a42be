using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>How the fishing phases are set up, as far as no configuration document says it. A unit under water is about three lures long.</summary>
public sealed record GameSetupData
{
    public FlockConfigurationData FlockConfigurationData { get; init; } = new();
    public LurePhaseConfig LurePhaseConfig { get; init; } = new();
    public ReelPhaseCfg ReelPhaseCfg { get; init; } = new();
}

/// <summary>How fish of a shoal swim among each other.</summary>
public sealed record FlockConfigurationData
{
    /// <summary>A fish would rather get where it wants to than avoid the others: higher values make a nervous shoal.</summary>
    public float AvoidanceWeight { get; init; } = 0.8f;
    public float DirectionWeight { get; init; } = 1;
    /// <summary>Closer than a body length is too close.</summary>
    public float AvoidanceDistance { get; init; } = 0.9f;
    /// <summary>Degrees to each side.</summary>
    public float FOVAngle { get; init; } = 120;
    /// <summary>Seconds: turns are arcs, not corners.</summary>
    public float SmoothDamp { get; init; } = 0.45f;
    /// <summary>So much faster when its orbit has moved on. It must beat the lure.</summary>
    public float FishSpeedModifierOutsideOrbit { get; init; } = 2.2f;
}

/// <summary>The lure, and the fish around it.</summary>
public sealed record LurePhaseConfig
{
    /// <summary>Units a second with which a fish goes for the lure: seen, but not to be stopped.</summary>
    public float FishSpeedMaxAttention { get; init; } = 5;
    public float FishReachTargetDistanceThreshold { get; init; } = 0.35f;
    public float FishReachLureDistanceThreshold { get; init; } = 0.16f;
    /// <summary>Degrees of its orbit on which a fish stays that wants nothing: the far half, and out of the camera. 90 is away from the angler.</summary>
    public Vector2 OrbitDefaultRange { get; init; } = new(20, 160);
    /// <summary>Degrees to its next place.</summary>
    public Vector2 NextAngleRange { get; init; } = new(18, 55);
    public float FishMaxAttention { get; init; } = 100;
    /// <summary>From which share of the highest attention a level holds, and the orbit to which it draws a fish.</summary>
    public (float From, AttentionLevelType Level, int Orbit)[] AttentionLevels { get; init; } =
        [(0.25f, AttentionLevelType.Curious, 2), (0.5f, AttentionLevelType.Attentive, 1), (1, AttentionLevelType.Attracted, 0)];
    /// <summary>Four or five waves for a bite, never the same.</summary>
    public float AttentionRandomRange { get; init; } = 0.25f;
    /// <summary>Seconds before the bite; then time slows down.</summary>
    public float TimeToOpenMouth { get; init; } = 0.22f;
    /// <summary>Units a second: fast enough to feel the pull, slow enough that the fish keep up.</summary>
    public float LureMaxSpeed { get; init; } = 1.1f;
    /// <summary>At full speed after a quarter of a second: the hand is answered at once.</summary>
    public float LureAcceleration { get; init; } = 5;
    /// <summary>Let go, it glides on for a second.</summary>
    public float LureDeceleration { get; init; } = 1.3f;
}

/// <summary>The fight, as the screen shows it. Places on the screen are in units of the interface.</summary>
public sealed record ReelPhaseCfg
{
    /// <summary>Shares of the tension at which the line breaks.</summary>
    public (TensionState State, RangeValue Range)[] TensionStates { get; init; } =
    [
        (TensionState.Low, new(0, 0.3f)), (TensionState.Optimal, new(0.3f, 0.6f)), (TensionState.High, new(0.6f, 0.8f)), (TensionState.Dangerous, new(0.8f, 1)),
    ];

    /// <summary>Shares of the distance at which the fish is gone. It begins at two thirds, so the warning needs room.</summary>
    public (DistanceState State, RangeValue Range)[] DistanceStates { get; init; } =
    [
        (DistanceState.Great, new(0, 0.2f)), (DistanceState.Neutral, new(0.2f, 0.78f)),
        (DistanceState.Bad, new(0.78f, 0.9f)), (DistanceState.Critical, new(0.9f, 1)),
    ];

    /// <summary>How fast a fish crosses the screen at least ...</summary>
    public float AreaSpeedMin { get; init; } = 90;
    /// <summary>... and for each unit a second of its own speed.</summary>
    public float AreaSpeedMultiplier { get; init; } = 12;
    /// <summary>Of the rectangle over the fish in which an expert keeps the rod's mark.</summary>
    public Vector2 GreenArea { get; init; } = new(176, 132);
}
