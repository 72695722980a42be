namespace Kestro.Core;

/// <summary>The document "EventsConfig": all live events.</summary>
public sealed class LiveEventConfigDto
{
    public EventDto[] EventList = [];
}

/// <summary>A live event; each cohort of players has its own part of it.</summary>
public sealed class EventDto : Competition
{
    public long Id;
    public SubEventDto[] SubEventList = [];
}

public sealed class SubEventDto
{
    public string Id = "";
    public string CohortId = "";
    public string MilestoneId = "";
    public string RankRewardId = "";
    public string LeaderboardId = "";
    public string SpotId = "";
    public EventFishData[] EventFishDatas = [];
}

/// <summary>The player's progress in live events.</summary>
public sealed class LiveEventsProgressDto : MongoDocumentBase
{
    public List<EventProgressData> EventProgressList = [];
}

public sealed class EventProgressData
{
    public long Id;
    public string SubEventId = "";
    public LiveEventState EventState;
    public long CurrentScore;
    public long EndDateTicks;
    public MilestoneProgress MilestoneProgress = new();
}

public sealed class MilestoneProgress
{
    public string Id = "";
    public List<MilestoneRewardProgress> RewardProgressList = [];
}
