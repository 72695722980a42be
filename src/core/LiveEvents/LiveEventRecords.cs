namespace Kestro.Core;

/// <summary>Where an event or a leaderboard season stands.</summary>
public enum LiveEventState
{
    Upcoming = 0,
    Running = 1,
    Expired = 2,

    /// <summary>The player has been shown the end.</summary>
    ExpiryAcknowledged = 3,
}

public enum MilestoneRewardState
{
    Lock = 0,
    Unlock = 1,
    Claimed = 2,
}

/// <summary>The player's live events.</summary>
public sealed class EventResponse
{
    /// <summary>Those that run.</summary>
    public List<EventResponseItem> EventList = [];
    public List<EventResponseItem> EventListUpcoming = [];
    public List<EventResponseItem> EventListExpired = [];

    public EventResponseItem? RunningEvent => EventList.FirstOrDefault();
    public EventResponseItem? UpcomingEvent => EventListUpcoming.FirstOrDefault();
}

/// <summary>A live event as a player sees it.</summary>
public sealed class EventResponseItem : Competition
{
    public long EventId;
    public long CurrentScore;

    /// <summary>The part of the event that the player's cohort plays.</summary>
    public string SubEventId = "";
    public string SpotId = "";
    public LiveEventState EventState;
    public string LeaderboardId = "";
    public EventFishData[] EventFishDatas = [];
    public MilestoneResponse MilestoneResponse = new();
    public List<RankRewardDto> RankRewardList = [];

    public LiveEventState GetLiveEventState(long currentTimeTicks) => StateAt(currentTimeTicks, ref EventState);
}

/// <summary>When a fish of an event shows its outline, and when it can be caught.</summary>
public sealed class EventFishData
{
    public FishFamilyType FishFamily;
    public EventFishScheduleData SilhouetteSchedule = new();
    public EventFishScheduleData FishSchedule = new();
}

public sealed class EventFishScheduleData : Scheduled
{
    public string BannerImage = "";
}

/// <summary>What a catch has done to the scores of the player's events.</summary>
public sealed class EventScoreResponse
{
    public List<EventScoreResponseItem> EventScoreItemList = [];
}

public sealed class EventScoreResponseItem
{
    public long EventId;
    public string SubEventId = "";
    public long CurrentScore;
    public float ScoreMultiplier = 1;
    public List<MilestoneRewardProgress> RewardProgressList = [];

    public EventScoreResponseItem() { }

    public EventScoreResponseItem(long eventId, string subEventId) => (EventId, SubEventId) = (eventId, subEventId);
}

/// <summary>An event's milestones and which of their rewards the player has claimed.</summary>
public sealed class MilestoneResponse
{
    public string Id = "";
    public string Title = "";
    public string Description = "";
    public List<MilestoneDto> Milestones = [];
    public List<MilestoneRewardProgress> RewardProgressList = [];
}

/// <summary>A score and what reaching it gives.</summary>
public sealed class MilestoneDto
{
    public int Index;
    public int Score;
    public RewardDto BasicReward = new();
    public RewardDto PremiumReward = new();
}

public sealed class MilestoneRewardProgress
{
    /// <summary>The milestone's.</summary>
    public int Index;
    public MilestoneRewardState BasicRewardStats;
    public MilestoneRewardState PremiumRewardStats;
}

/// <summary>What a final rank gives.</summary>
public sealed class RankRewardDto
{
    public int Rank;
    public RewardDto Rewards = new();

    /// <summary>
    /// What a rank gives: the first three prizes are for exactly their ranks, the others for all up to theirs, and the last of a longer list is for everybody
    /// who has scored.
    /// </summary>
    public static RewardDto Find(IReadOnlyList<RankRewardDto> prizes, long rank) =>
        (prizes.Index().FirstOrDefault(prize => prize.Index < 3 ? prize.Item.Rank == rank : prize.Item.Rank >= rank).Item
            ?? (prizes.Count > 3 ? prizes[^1] : null))?.Rewards ?? new();
}
