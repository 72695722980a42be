using System.Numerics;
using Kestro.Core;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>How the phases are set up, as far as no configuration document says it. A unit under water is about three lures long.</summary>
public sealed class GameSetupData
{
    public CastPhaseConfig CastPhaseConfig { get; init; } = new();
    public FlockConfigurationData FlockConfigurationData { get; init; } = new();
    public FishRarityEffectCfg FishRarityEffectCfg { get; init; } = new();
    public LurePhaseConfig LurePhaseConfig { get; init; } = new();
    public HookPhaseConfig HookPhaseConfig { get; init; } = new();
    public ReelPhaseCfg ReelPhaseCfg { get; init; } = new();

    /// <summary>Takes over what the server says of the fight. The rest stays as it is set here.</summary>
    public void LoadReelPhaseBackendData(ReelPhaseConfigsDto server)
    {
        var reel = ReelPhaseCfg;
        (reel.Grid2dCfg.XSize, reel.Grid2dCfg.YSize) = (server.FishActionGrid.XSize, server.FishActionGrid.YSize);
        reel.ComboSystem = server.ComboSystem;
        reel.RodAndReelGainCfg = server.RodReelGainConfig;
        reel.TensionStatesCfg.MaxTension = server.TensionSystem.MaxTension;
        reel.DistanceMeterStateCfg.FleeDistance = server.DistanceSystem.FleeDistance;
        reel.DistanceMeterStateCfg.StartFishDistance = new(server.DistanceSystem.StartFishDistanceMin, server.DistanceSystem.StartFishDistanceMax);
        var (rod, sent) = (reel.RodIndicatorCfg, server.RodIndicator);
        rod.NewTargetCooldown = new(sent.TargetCooldownMin, sent.TargetCooldownMax);
        rod.RodSpeed = sent.RodSpeed;
        rod.Noise = sent.Noise;
        rod.NoiseSpeed = sent.NoiseSpeed;
        rod.MaxRodRadiusFromGreenArea = sent.MaxRodRadiusFromGreenArea;
    }
}

/// <summary>The aim at a shoal.</summary>
public sealed class CastPhaseConfig
{
    /// <summary>Degrees a second of the needle.</summary>
    public float ShoalsIndicatorSpeed { get; init; } = 95;
    /// <summary>Seconds in which the angler turns to the shoal.</summary>
    public float ShoalRotationDuration { get; init; } = 1;
}

/// <summary>How fish of a shoal swim among each other.</summary>
public sealed class FlockConfigurationData
{
    /// <summary>A fish would rather get where it wants to than avoid the others: higher values make a nervous shoal.</summary>
    public float AvoidanceWeight { get; init; } = 0.8f;
    public float DirectionWeight { get; init; } = 1;
    /// <summary>Closer than a body length is too close.</summary>
    public float AvoidanceDistance { get; init; } = 0.9f;
    /// <summary>So near swims the company that a fish follows ...</summary>
    public float CompanyDistance { get; init; } = 2.2f;
    /// <summary>... and so much it cares: enough for a shoal, too little for a parade.</summary>
    public float CompanyWeight { get; init; } = 0.45f;
    /// <summary>Degrees to each side.</summary>
    public float FOVAngle { get; init; } = 120;
    /// <summary>Seconds: turns are arcs, not corners.</summary>
    public float SmoothDamp { get; init; } = 0.45f;
    /// <summary>So much faster when its orbit has moved on. It must beat the lure.</summary>
    public float FishSpeedModifierOutsideOrbit { get; init; } = 2.2f;
}

public enum AttentionLevelType : byte
{
    Unaware = 0,
    Curious = 1,
    Attentive = 2,
    Attracted = 3,
}

/// <summary>The lure, and the fish around it.</summary>
public sealed class LurePhaseConfig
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
    /// <summary>Shares of the lure's hook bonus that a great hook gives; a perfect one gives all.</summary>
    public float DistanceGreatHookBonusPercentage { get; init; } = 0.5f;
    public float StaminaGreatHookBonusPercentage { get; init; } = 0.5f;
    /// <summary>Seconds before the bite; then time slows down. A tenth of the speed makes one second of suspense of it.</summary>
    public float TimeToOpenMouth { get; init; } = 0.13f;
    public LurePhaseBulletTimeCfg LurePhaseBulletTimeCfg { get; init; } = new();
    /// <summary>Units a second: slow enough that the fish keep up.</summary>
    public float LureMaxSpeed { get; init; } = 0.5f;
    /// <summary>At full speed after two thirds of a second.</summary>
    public float LureAcceleration { get; init; } = 0.75f;
    /// <summary>Let go, it glides on for a second and a half.</summary>
    public float LureDeceleration { get; init; } = 0.33f;
}

/// <summary>The slow motion of the bite, in real seconds.</summary>
public sealed class LurePhaseBulletTimeCfg
{
    /// <summary>A tenth: the fish hangs in the water, but it lives.</summary>
    public float TimeScale { get; init; } = 0.1f;
    /// <summary>A blow, not a fade.</summary>
    public float EnterTransitionTime { get; init; } = 0.12f;
    public float ExitTransitionTime { get; init; } = 0.4f;
}

/// <summary>What a good hook is worth.</summary>
public sealed class HookPhaseConfig
{
    public StaticPrecisionBarConfig[] BonusConfigs { get; init; } =
        [new(HookPrecision.Normal, 0), new(HookPrecision.Great, 0.5f), new(HookPrecision.Perfect, 0.5f)];

    public StaticPrecisionBarConfig? GetPrecisionConfig(HookPrecision precision) => Array.Find(BonusConfigs, config => config.Precision == precision);
}

/// <param name="AttributionDuration">real seconds in which the bonus draws the fish nearer</param>
public sealed record StaticPrecisionBarConfig(HookPrecision Precision, float AttributionDuration);

/// <summary>How a rare fish is told from a common one.</summary>
public sealed class FishRarityEffectCfg
{
    public FishRarityEffect[] FishRarityEffects { get; init; } =
    [
        new(FishRarityType.Rare, new(96, 190, 255), 0.35f), new(FishRarityType.Epic, new(205, 130, 255), 0.45f), new(FishRarityType.Legendary, new(255, 205, 84), 0.6f),
    ];

    /// <summary>Null for a fish without one.</summary>
    public FishRarityEffect? GetFishRarityEffect(FishRarityType rarityType) => Array.Find(FishRarityEffects, effect => effect.RarityType == rarityType);
}

/// <summary>Light along the outline, and as much of it.</summary>
public sealed record FishRarityEffect(FishRarityType RarityType, SKColor Color, float Strength);

public enum TensionState
{
    Low = 0,
    Optimal = 1,
    High = 2,
    Dangerous = 3,
}

public enum DistanceState
{
    Great = 1,
    Neutral = 2,
    Bad = 3,
    Critical = 4,
}

/// <summary>The fight. Places on the screen are in units of the interface.</summary>
public sealed class ReelPhaseCfg
{
    public Grid2dCfg Grid2dCfg { get; init; } = new();
    /// <summary>Seconds outside of the green area without a hand on the rod: then it counts as idle.</summary>
    public float MaxTimeOutOfArea { get; init; } = 3;
    public float DistToShowTargetIndicator { get; init; } = 100;
    public RodReelGainConfig RodAndReelGainCfg { get; set; } = new();
    public RodIndicatorCfg RodIndicatorCfg { get; init; } = new();
    public ComboSystem ComboSystem { get; set; } = new();
    public DistanceMeterStateCfg DistanceMeterStateCfg { get; init; } = new();
    public TensionStateCfg TensionStatesCfg { get; init; } = new();
    public byte MaxRetries { get; init; } = 10;
}

/// <summary>The cells of the screen on which a hooked fish moves.</summary>
public sealed record Grid2dCfg
{
    public int XSize { get; set; } = 7;
    public int YSize { get; set; } = 7;
    /// <summary>How fast a fish crosses the screen at least ...</summary>
    public float AreaSpeedMin { get; init; } = 90;
    /// <summary>... and for each unit a second of its own speed.</summary>
    public float AreaSpeedMultiplier { get; init; } = 3;
}

/// <summary>How the rod's mark wanders.</summary>
public sealed class RodIndicatorCfg
{
    public MinMaxValue NewTargetCooldown { get; set; } = new(1.5f, 2.5f);
    public float RodSpeed { get; set; } = 100;
    public float Noise { get; set; } = 500;
    public float NoiseSpeed { get; set; } = 5;
    public float MaxRodRadiusFromGreenArea { get; set; } = 250;
}

/// <summary>Where a tight line becomes a tighter one: shares of the tension at which it breaks.</summary>
public sealed class TensionStateCfg
{
    public float MaxTension { get; set; } = 1;
    public (TensionState Key, RangeValue Value)[] States { get; init; } =
    [
        (TensionState.Low, new(0, 0.3f)), (TensionState.Optimal, new(0.3f, 0.6f)), (TensionState.High, new(0.6f, 0.8f)), (TensionState.Dangerous, new(0.8f, 1)),
    ];
}

/// <summary>Where far becomes too far: shares of the distance at which the fish is gone. It begins at nine tenths, in calm water.</summary>
public sealed class DistanceMeterStateCfg
{
    public MinMaxValue StartFishDistance { get; set; } = new(0.65f, 0.7f);
    public int FleeDistance { get; set; } = 300;
    public (DistanceState Key, RangeValue Value)[] States { get; init; } =
    [
        (DistanceState.Great, new(0, 0.2f)), (DistanceState.Neutral, new(0.2f, 0.92f)),
        (DistanceState.Bad, new(0.92f, 0.95f)), (DistanceState.Critical, new(0.95f, 1)),
    ];
}
