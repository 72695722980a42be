namespace Kestro.Core;

public sealed class GetBattlePassSeasonResponse
{
    public SeasonDto Season = new();
    public PlayerSeasonDto PlayerSeason = new();
}

public sealed class GetCurrentSeasonResponse
{
    /// <summary>If not, the rest is empty.</summary>
    public bool HasActiveSeason;
    public SeasonDto Season = new();
    public PlayerSeasonDto PlayerSeason = new();
}

public sealed class BuyBattlePassPremiumResponse
{
    public PlayerSeasonDto PlayerSeason = new();
}

public sealed class BuyBattlePassEliteResponse
{
    public PlayerSeasonDto PlayerSeason = new();
}

/// <summary>The rewards of one level, of all levels or of the season before.</summary>
public sealed class CollectBattlePassRewardResponse
{
    public PlayerDataDto Player = new();
    public PlayerSeasonDto PlayerSeason = new();
    public RewardDto Reward = new();

    /// <summary>What was in the gear boxes that <see cref="Reward"/> lists.</summary>
    public List<GearBoxRewardDto> GearBoxes = [];
    public NotificationListDto NotificationListDto = new();
}
