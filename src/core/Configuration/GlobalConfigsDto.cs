namespace Kestro.Core;

/// <summary>The document "GlobalConfigs": the numbers that hold for the whole game.</summary>
public sealed class GlobalConfigsDto
{
    public FishPoolSystem FishPoolSystem = new();
    public DestinationSystem DestinationSystem = new();
    public GearBoxSystem GearBoxSystem = new();
    public ExperienceSystem ExperienceSystem = new();
    public InitialItemsSystem InitialItemsSystem = new();
    public ScoreSystem ScoreSystem = new();
    public TryAgainSystem TryAgainSystem = new();
    public DailyLoginSystem DailyLoginSystem = new();
    public PromotialSystem PromotialSystem = new();
    public StoreSystem StoreSystem = new();
    public AdsSystem AdsSystem = new();
    public FTUESystem FTUESystem = new();
    public ReinforcementSystem ReinforcementSystem = new();
    public RateUsSystem RateUsSystem = new();
    public LiveEventSystem LiveEventSystem = new();
    public NetworkSystem NetworkSystem = new();
}

public sealed class FishPoolSystem
{
    public float MustSpawnFamilyFrequency;
    public float MustSpawnRarityFrequency;
}

public sealed class DestinationSystem
{
    /// <summary>Seconds for which a destination rests after a trip.</summary>
    public int DestinationCooldown;

    /// <summary>Casts in one trip.</summary>
    public int PlayerCastAmount;
}

/// <summary>How long timed gear boxes take, and what opening one early costs.</summary>
public sealed class GearBoxSystem
{
    public int CommonGearBoxTimeToOpen;
    public int SpecialGearBoxTimeToOpen;
    public int LiveWellGearBoxTimeToOpen1;
    public int LiveWellGearBoxTimeToOpen2;
    public int LiveWellGearBoxTimeToOpen3;
    public int LiveWellGearBoxTimeToOpen4;
    public int LiveWellGearBoxTimeToOpen5;
    public int LiveWellGearBoxTimeToOpen6;
    public int MaxAmountOfConsumableSlots;
    public int MaxAmountOfMergeSlots;
    public int MaxAmountOfFishingSlots;

    /// <summary>Hard currency for each minute begun.</summary>
    public float PriceToOpenGearBoxHC;
    public int TimedLootBoxMaxSlots;
}

/// <summary>What catches are worth by rarity, and outside expert mode.</summary>
public sealed class ExperienceSystem
{
    public float CommonFishXPMultiplier;
    public float RareFishXPMultiplier;
    public float EpicFishXPMultiplier;
    public float LegendaryFishXPMultiplier;
    public float BasicModeXPMultiplier;
    public float BasicModeScoreMultiplier;
}

/// <summary>The lures of the tutorial.</summary>
public sealed class InitialItemsSystem
{
    public string FtueLure = "";
    public string AfterFtueLure = "";
    public string FtueLure2 = "";
    public string AfterFtueLure2 = "";
}

/// <summary>How a catch is scored.</summary>
public sealed class ScoreSystem
{
    public FishRarityFactor FishRarityFactor = new();
    public TimeFactor TimeFactor = new();
    public SpeedRange SpeedRange = new();
}

/// <summary>Points for a fish's rarity.</summary>
public sealed class FishRarityFactor
{
    public int Common;
    public int Rare;
    public int Epic;
    public int Legendary;
}

/// <summary>What a fish's weight is multiplied by, for how fast it was landed.</summary>
public sealed class TimeFactor
{
    public float Fast;
    public float Standard;
    public float Slow;
    public float TooSlow;
}

/// <summary>The most seconds that a fight of each class takes; longer ones are too slow.</summary>
public sealed class SpeedRange
{
    public int Fast;
    public int Standard;
    public int Slow;
}

public sealed class TryAgainSystem
{
    /// <summary>The price of a match's first, second ... try-again.</summary>
    public List<int> Cost = [];

    /// <summary>The price of the n-th try-again, from 1 to 10. Those after the last price cost as much as that one; without prices they are free.</summary>
    public int CostPerAttempt(int attempt)
    {
        if (attempt is < 1 or > 10) throw new ArgumentOutOfRangeException(nameof(attempt), "Must be between 1 and 10");
        return Cost.Count == 0 ? 0 : Cost[Math.Min(attempt, Cost.Count) - 1];
    }
}

public sealed class DailyLoginSystem
{
    public int MaxBreaks;
}

public sealed class PromotialSystem
{
    public int MaxPromotions;
}

public sealed class StoreSystem
{
    public bool StoreRefreshEnabled;
}

/// <summary>Who sees interstitial ads, and how often.</summary>
public sealed class AdsSystem
{
    public int UserSpendLimit;
    public int SessionLimit;
    public int TripLimit;
    public int LevelLimit;
}

public sealed class FTUESystem
{
    public RewardDto FTUEFinishRewards = new();
}

public sealed class ReinforcementSystem
{
    /// <summary>Seconds before the lure phase reminds of the wave.</summary>
    public int RadialWaveTime;
}

public sealed class RateUsSystem
{
    /// <summary>The numbers of finished trips after which the game asks to be rated.</summary>
    public List<int> TripCount = [];

    public bool isRateUsAvaliable(int tripcount) => tripcount != 0 && TripCount.Contains(tripcount);
}

public sealed class LiveEventSystem
{
    public float FishScoreMultiplier;
}

public sealed class NetworkSystem
{
    /// <summary>How often a failed request is sent again by itself.</summary>
    public int AutoRetryCount = 2;
}
