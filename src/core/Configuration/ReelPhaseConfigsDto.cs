using System.Text.Json.Serialization;

namespace Kestro.Core;

/// <summary>The document "ReelPhaseConfigs": the fight on the line.</summary>
public sealed class ReelPhaseConfigsDto
{
    public FishActionGrid FishActionGrid = new();
    public RodReelGainConfig RodReelGainConfig = new();
    public RodIndicator RodIndicator = new();
    public ComboSystem ComboSystem = new();
    public DistanceSystem DistanceSystem = new();
    public TensionSystem TensionSystem = new();
    public FishStaminaMultipliers FishStaminaMultipliers = new();
    public HighTensionBuffs HighTensionBuffs = new();
}

/// <summary>Columns and rows of the grid on which a hooked fish acts.</summary>
public sealed class FishActionGrid
{
    public int XSize;
    public int YSize;
}

/// <summary>
/// How fast the fish comes in and the line tightens or recovers, by what the player does. "Area" is the green one.
/// What a document leaves out keeps the gain that stands here.
/// </summary>
[JsonObjectCreationHandling(JsonObjectCreationHandling.Populate)]
public sealed class RodReelGainConfig
{
    public InsideOutsideAreaValues ReelInsideArea = new(1, 0.75f, 0);
    public InsideOutsideAreaValues ReelInsideAreaBasicMode = new(0.75f, 1.25f, 0);
    public InsideOutsideAreaValues ReelOutsideArea = new(0.5f, 1.5f, 0);
    public InsideOutsideAreaValues NotReelingInsideArea = new(0.25f, 0, 1);
    public InsideOutsideAreaValues NotReelingInsideAreaBasicMode = new(0, 0, 0.75f);
    public InsideOutsideAreaValues NotReelingOutsideArea = new(0, 0, 0.75f);

    /// <summary>For whoever tunes the fight and wants to begin anew.</summary>
    public void SetDefault()
    {
        var usual = new RodReelGainConfig();
        (ReelInsideArea, ReelInsideAreaBasicMode, ReelOutsideArea) = (usual.ReelInsideArea, usual.ReelInsideAreaBasicMode, usual.ReelOutsideArea);
        (NotReelingInsideArea, NotReelingInsideAreaBasicMode, NotReelingOutsideArea) =
            (usual.NotReelingInsideArea, usual.NotReelingInsideAreaBasicMode, usual.NotReelingOutsideArea);
    }
}

/// <summary>The gains of one situation.</summary>
public sealed class InsideOutsideAreaValues
{
    public float ReelSpeedGain;
    public float TensionGain;
    public float TensionRecovery;

    public InsideOutsideAreaValues() { }

    public InsideOutsideAreaValues(float reelSpeedGain, float tensionGain, float tensionRecovery) =>
        (ReelSpeedGain, TensionGain, TensionRecovery) = (reelSpeedGain, tensionGain, tensionRecovery);
}

/// <summary>How the rod's mark wanders.</summary>
public sealed class RodIndicator
{
    public float TargetCooldownMin;
    public float TargetCooldownMax;
    public float RodSpeed;
    public float Noise;
    public float NoiseSpeed;
    public float MaxRodRadiusFromGreenArea;
}

/// <summary>What reeling without a mistake gives.</summary>
public sealed class ComboSystem
{
    public float ResetComboTimer;
    public float ReelSpeedBuffPerComboUnit;
    public int ComboCap;
    public float ComboIncreaseRate;

    /// <summary>The combo from which the reeling counts as great.</summary>
    public int ComboForGreat;
    public int ComboForPerfect;
}

/// <summary>How far away a fish starts, as a share of the distance at which it is gone.</summary>
public sealed class DistanceSystem
{
    public float StartFishDistanceMin;
    public float StartFishDistanceMax;
    public int FleeDistance;
}

public sealed class TensionSystem
{
    public float MaxTension;
}

/// <summary>How much more stamina rarer fish have.</summary>
public sealed class FishStaminaMultipliers
{
    public float Common;
    public float Rare;
    public float Epic;
    public float Legendary;
}

/// <summary>What a tight line does to the fish.</summary>
public sealed class HighTensionBuffs
{
    public float StaminaConsumptionMultiplier;
    public float MoodIncreaseMultiplier;
    public float TensionBuffsThreshold;
}
