namespace Kestro.Core;

public enum TimeOfDay
{
    Dawn = 1,
    Day = 2,
    Dusk = 3,
    Dark = 4,
}

public enum WeatherCondition
{
    Clear = 0,
    Cloudy = 1,
}

/// <summary>One place to fish at a destination: which fish bite there, and where they swim.</summary>
public sealed class FishingSpot
{
    public string Name = "";

    /// <summary>Term of the text over a locked spot; its {0}, {1} ... take <see cref="TextVariables"/>.</summary>
    public string LockTextBase = "";
    public string[] TextVariables = [];
    public List<FishingSpotTimeOfDayChance> FishChance = [];
    public List<FishingSpotWeatherChance> WeatherChance = [];
    public List<SpotShoals> Shoals = [];
}

/// <summary>The fish that bite at one time of day.</summary>
public sealed class FishingSpotTimeOfDayChance
{
    public TimeOfDay TimeOfDay;
    public List<FishFrequency> FishFrequency = [];
}

/// <summary>The fish that bite in one weather.</summary>
public sealed class FishingSpotWeatherChance
{
    public WeatherCondition Weather;
    public List<FishFrequency> FishFrequency = [];
}

/// <summary>A family's weight among the families of its list, and the weights of its rarities.</summary>
public sealed class FishFrequency
{
    public FishFamilyType FishFamilyId;
    public float BaseFrequency;
    public List<FishRarityFrequency> RarityFrequencies = [];
}

/// <summary>A rarity's weight within its family.</summary>
public sealed class FishRarityFrequency
{
    public FishRarityType FishRarity;
    public float Frequency;
}

/// <summary>The zones that make up one shoal.</summary>
public sealed class SpotShoals
{
    public List<string> Zones = [];
}

/// <summary>A weather's weight at a destination.</summary>
public sealed class WeatherConditionChance
{
    public WeatherCondition Weather;
    public float Chance;
}

/// <summary>A reward tier of a destination: what a trip pays that reaches its score.</summary>
public sealed class DestinationScoreRewardItem
{
    public int NeededScore;
    public int Milestone;
    public int SoftCurrency;

    /// <summary>"ID_Gearbox_" and the id of a timed gear box; empty if the tier gives none.</summary>
    public string TimedGearBoxId = "";
    public string GearBoxId = "";

    /// <summary>A random piece of gear as "GearType:Rarity:amount"; empty if the tier gives none.</summary>
    public string GearBoxRewards = "";
}
