namespace Kestro.Core;

/// <summary>A fish that the server has placed at a spot.</summary>
public sealed class FishSpawnDataDto
{
    /// <summary>32 hexadecimal digits, unlike any other fish's.</summary>
    public string FishId = "";
    public int Weight;
    public FishRarityType FishRarity;
    public FishFamilyType FishFamily;

    /// <summary>A <see cref="ZoneInfoDto.Id"/>.</summary>
    public string ZoneId = "";
    public int ShoalIndex;

    /// <summary>The chance with which it was drawn.</summary>
    public float RealFrequency;
}

/// <summary>A stretch of an orbit around the lure in which fish appear.</summary>
public sealed class ZoneInfoDto
{
    public string Id = "";
    public float MinRangeAngle;
    public float MaxRangeAngle;

    /// <summary>Index into the arrays of <see cref="OrbitSystemConfigDto"/>.</summary>
    public int OrbitIndex;
    public Rarity[] RarityPriority = [];
}

/// <summary>What an elite fish has more than others of its family.</summary>
public sealed class EliteConfig
{
    public float BonusStamina;
    public float BonusMoodIncreaseRate;
    public float BonusWeight;
}

/// <summary>How likely a family is to have a temperament.</summary>
public sealed class ActionProfile
{
    public string Id = "";
    public int Probability;
}

public enum StaminaState
{
    Tired = 0,
    Normal = 1,
    Energized = 2,
}

/// <summary>How strong a fish is while its stamina lies in a range.</summary>
public sealed class StaminaStage
{
    /// <summary>Stamina that it gains in a second there, below 0 loses. How fast it swims is a matter of its actions.</summary>
    public float SpeedModifier;
    public StaminaState StaminaState;
    public ThresholdPercentage ThresholdPercentage = new();
}

/// <summary>A range of stamina: in its points, whatever the name says.</summary>
public sealed class ThresholdPercentage
{
    public int From;
    public int To;
}

/// <summary>How heavy fish of a rarity are.</summary>
public sealed class RarityBalancing
{
    public FishRarityType FishRarity;
    public WeightRange Weight;
}

public struct WeightRange
{
    public int Min;
    public int Max;
}

/// <summary>The range of the pause between two actions of a fish.</summary>
public sealed class ActionCooldown
{
    public int Min;
    public int Max;
}

/// <summary>How a hooked fish grows angry, and what its anger does.</summary>
public sealed class MoodConfig
{
    public float MaxValue;
    public float IncreaseRate;
    public float DecreaseRate;
    public float StaminaRecharged;
    public float StaminaCostIncrease;
    public float ActionsChanceIncrease;
    public float ActionsCooldownDecrease;
    public float AngryCooldown;
}

/// <summary>How much stamina a fish has, how it comes and goes, and what a tired one can still do. Three fields wait for fish that tire in other ways.</summary>
public sealed class StaminaConfig
{
    public float MaxValue;
    /// <summary>A second without the reel's pull; below 0 it tires then, too.</summary>
    public float RegenerationSpeed;
    public float SpendingSpeed;
    public float EnergizedSpeedModifier;
    public float TiredThreshold;
    /// <summary>The part of its speed with which a tired fish still draws out line.</summary>
    public float TiredSpeedModifier;
    public float StaminaLoss;
}

/// <summary>An action's weight within a temperament.</summary>
public sealed class FishActionChanceDto
{
    public string Id = "";
    public int Chance;
}

/// <summary>A step on the reel grid: columns and rows.</summary>
public struct AxisXY
{
    public int x;
    public int y;
}
