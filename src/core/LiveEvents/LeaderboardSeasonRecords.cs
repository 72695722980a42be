namespace Kestro.Core;

/// <summary>The leaderboard seasons.</summary>
public sealed class LESeasonResponse
{
    /// <summary>Those that run.</summary>
    public List<LESeasonResponseItem> SeasonList = [];
    public List<LESeasonResponseItem> SeasonListUpcoming = [];
    public List<LESeasonResponseItem> SeasonListExpired = [];

    public LESeasonResponseItem? RunningSeason => SeasonList.FirstOrDefault();
    public LESeasonResponseItem? UpcomingSeason => SeasonListUpcoming.FirstOrDefault();
}

/// <summary>A leaderboard season as a player sees it.</summary>
public sealed class LESeasonResponseItem : Competition
{
    public long SeasonId;
    public LiveEventState SeasonState;
    public string LeaderboardIdPrefix = "";
    public List<RankRewardDto> RankRewardList = [];

    public LiveEventState GetSeasonState(long currentTimeTicks) => StateAt(currentTimeTicks, ref SeasonState);
}

/// <summary>What a catch has done to the player's season scores.</summary>
public sealed class LESeasonScoreResponse
{
    public List<LESeasonScoreResponseItem> LESeasonScoreItemList = [];
}

public sealed class LESeasonScoreResponseItem
{
    public long SeasonId;
    public long CurrentScore;

    public LESeasonScoreResponseItem() { }

    public LESeasonScoreResponseItem(long seasonId) => SeasonId = seasonId;
}

/// <summary>What the player's ranks in a finished season gave.</summary>
public sealed class LESeasonRankRewardResponse
{
    public List<LESeasonRankRewardResponseItem> ItemList = [];
}

public sealed class LESeasonRankRewardResponseItem
{
    /// <summary>The destination's id.</summary>
    public string DestId = "";
    public int SpotId;
    public long Rank;
    public long Score;
    public RewardDto Rewards = new();
}

/// <summary>The document "LESeasonConfig": all leaderboard seasons.</summary>
public sealed class LESeasonConfigDto
{
    public LESeasonDto[] SeasonList = [];
}

public sealed class LESeasonDto : Competition
{
    public long Id;
    public string RankRewardId = "";
    public string LeaderboardIdPrefix = "";
}

/// <summary>The player's progress in leaderboard seasons.</summary>
public sealed class LESeasonProgressDto : MongoDocumentBase
{
    public List<LESeasonProgressData> SeasonProgressList = [];
}

public sealed class LESeasonProgressData
{
    public long Id;
    public LiveEventState SeasonState;
    public long EndDateTicks;
}
