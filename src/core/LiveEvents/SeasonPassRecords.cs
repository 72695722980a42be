using System.Text.Json.Serialization;

namespace Kestro.Core;

/// <summary>The title that a level of the season pass carries.</summary>
public enum RankType
{
    Amateur = 0,
    Novice = 1,
    StateCompetitor = 2,
    NationalCompetitor = 3,
    WorldCompetitor = 4,
    UltimateFisherman = 5,
}

/// <summary>A season pass.</summary>
public sealed class SeasonDto
{
    [JsonPropertyName("_id")] public string Id = "";
    [JsonPropertyName("_number")] public int Number;
    [JsonPropertyName("_name")] public string Name = "";

    /// <summary>ISO 8601.</summary>
    [JsonPropertyName("_startDate")] public string StartDate = "";
    [JsonPropertyName("_endDate")] public string EndDate = "";

    /// <summary>Of the premium pass.</summary>
    [JsonPropertyName("_price")] public int Price;

    /// <summary>Price of the elite pass.</summary>
    [JsonPropertyName("_eliteAdd")] public int EliteAdd;
    [JsonPropertyName("_currency")] public KestroCurrency Currency;
    [JsonPropertyName("_levels")] public List<SeasonLevelDto> Levels = [];

    /// <summary>The reward that repeats after the last level.</summary>
    [JsonPropertyName("_maxLevel")] public SeasonMaxLevelDto MaxLevel = new();

    public DateTime StartDateTime => IsoDate.Parse(StartDate);
    public DateTime EndDateTime => IsoDate.Parse(EndDate);

    /// <summary>The season experience that reaches a level, also one after the last.</summary>
    public int GetRequiredXp(int level) =>
        level <= Levels[^1].Level ? Levels[Math.Max(level, 1) - 1].RequiredTotalXP : Levels[^1].RequiredTotalXP + (level - Levels[^1].Level) * MaxLevel.RequiredXP;
}

/// <summary>A level of the season pass and what it gives.</summary>
public sealed class SeasonLevelDto
{
    public RankType Rank;

    /// <summary>Its reward needs no premium pass.</summary>
    public bool IsFreeLevel;
    public int Level;

    /// <summary>From the level before.</summary>
    public int RequiredXP;
    public int RequiredTotalXP;
    public int HardCurrency;
    public int SoftCurrency;
    public int Tickets;
    public string GearBoxId = "";
    public string GearId = "";
    public GearType GearType;
    public string CosmeticId = "";
    public CosmeticType CosmeticType;

    /// <summary>All currencies together count as one.</summary>
    public int GetNumberOfRewards() => (CosmeticId != "" ? 1 : 0) + (GearId != "" ? 1 : 0) + (GearBoxId != "" ? 1 : 0) + (HasCurrency ? 1 : 0);

    /// <summary>The reward that the level is shown by, if it gives several.</summary>
    public SeasonRewardType GetRewardType() =>
        CosmeticId != "" ? SeasonRewardType.Cosmetic
        : GearId != "" ? GearType == GearType.Consumable ? SeasonRewardType.Consumable : SeasonRewardType.Gear
        : GearBoxId != "" ? SeasonRewardType.Box
        : HasCurrency ? SeasonRewardType.Currency
        : SeasonRewardType.Empty;

    bool HasCurrency => HardCurrency > 0 || SoftCurrency > 0 || Tickets > 0;

    public enum SeasonRewardType
    {
        Empty = 0,
        Gear = 1,
        Consumable = 2,
        Box = 3,
        Cosmetic = 4,
        Currency = 5,
    }
}

/// <summary>The levels after the last one: all alike, without end.</summary>
public sealed class SeasonMaxLevelDto
{
    public int RequiredXP;
    public int LevelAmountReward = 2;
    public int HardCurrency;
    public int SoftCurrency;
    public int Tickets;
}

/// <summary>The player's season passes.</summary>
public sealed class PlayerBattlePassDto : MongoDocumentBase
{
    public List<PlayerSeasonDto> Seasons = [];
}

/// <summary>The player's pass of one season.</summary>
public sealed class PlayerSeasonDto
{
    /// <summary>The season's.</summary>
    public string Id = "";
    public int Xp;

    /// <summary>Unix milliseconds.</summary>
    public long CreatedAt;
    public bool IsPremium;
    public bool IsElite;
    public List<PlayerSeasonRewardDto> RewardsCollected = [];

    /// <summary>The level that the experience has reached. Beyond the last one, each step of <see cref="SeasonDto.MaxLevel"/> is one more.</summary>
    public int GetLevel(SeasonDto season)
    {
        var levels = season.Levels;
        int next = levels.FindIndex(level => level.RequiredTotalXP > Xp);
        if (next >= 0) return levels[Math.Max(next - 1, 0)].Level;
        int beyond = season.MaxLevel.RequiredXP > 0 ? (Xp - levels[^1].RequiredTotalXP) / season.MaxLevel.RequiredXP : 0;
        return levels[^1].Level + beyond;
    }
}

/// <summary>A level whose reward has been collected.</summary>
public sealed class PlayerSeasonRewardDto
{
    public int Level;
    public long CollectedAt;
}
