namespace Kestro.Core;

/// <summary>Where rewarded ads are offered.</summary>
public enum AdsPlacementType
{
    STORE_SC = 0,
    STORE_TICKETS = 1,
    LOOTBOX_SPEEDUP = 2,
    LINE_BREAK_RETRY = 3,
    QUEST_REFRESH_DAILY = 4,
    QUEST_REFRESH_WEEKLY = 5,
    DAILY_REWARD_DOUBLE = 6,
    LOOTBOX_REWARD_DOUBLE = 7,
}

/// <summary>The document "AdsConfig".</summary>
public sealed class AdsConfigDto
{
    public List<AdsPlacement> AdsPlacementList = [];
}

/// <summary>One offer of a rewarded ad.</summary>
public sealed class AdsPlacement
{
    /// <summary>Name of an <see cref="AdsPlacementType"/>.</summary>
    public string PlacementType = "";

    /// <summary>Its id at the ad service.</summary>
    public string PlacementId = "";

    /// <summary>Views that are rewarded in one day.</summary>
    public int DailyLimit;

    /// <summary>What they mean depends on the type.</summary>
    public List<string> ExtraParams = [];
    public bool IsActive;

    public AdsPlacementType PlacementTypeEnum => Util.ParseEnum<AdsPlacementType>(PlacementType);

    /// <summary>An <see cref="AdsCurrencyParam"/> in the store, the minutes that an ad takes off a gear box's timer, or null.</summary>
    public object? ParamObject => PlacementTypeEnum switch
    {
        AdsPlacementType.STORE_SC or AdsPlacementType.STORE_TICKETS => new AdsCurrencyParam
        {
            IsFreeAvailable = Util.ConvertStringToBool(ExtraParams.ElementAtOrDefault(0), false),
            RewardAmount = Util.ConvertStringToInt(ExtraParams.ElementAtOrDefault(1), 0),
        },
        AdsPlacementType.LOOTBOX_SPEEDUP when ExtraParams.Count > 0 => Util.ConvertStringToInt(ExtraParams[0], 0),
        _ => null,
    };

    /// <summary>That one ad takes off a gear box's timer.</summary>
    public int SpeedUpMinutes => ParamObject as int? ?? UsualSpeedUp;

    public const int UsualSpeedUp = 30;
}

/// <summary>What a store placement's parameters say.</summary>
public sealed class AdsCurrencyParam
{
    public bool IsFreeAvailable;
    public int RewardAmount;
}

/// <summary>The player's rewarded ads of the day, kept as the statistic "ADS_STATE".</summary>
public sealed class AdsDataDto
{
    /// <summary>The midnight from which the views count, in ticks.</summary>
    public long LastDateTime;
    public List<AdsStateDto> m_AdsStateList = [];
}

public sealed class AdsStateDto
{
    public string PlacementId = "";

    /// <summary>Rewarded views today.</summary>
    public int WatchCount;
    public AdsPlacement MetaData = new();

    /// <summary>Whether another view would be rewarded today.</summary>
    public bool IsActive => MetaData.IsActive && WatchCount < MetaData.DailyLimit;
}
