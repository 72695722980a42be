namespace Kestro.Core;

public enum QuestState
{
    Unavailable = 0,
    Ongoing = 1,
    Completed = 2,
    Done = 3,
    Failed = 4,
}

public enum QuestListState
{
    Unavailable = 0,
    Ongoing = 1,
    Completed = 2,
    Done = 3,
    Failed = 4,
}

public enum QuestLineState
{
    Unavailable = 0,
    Ongoing = 1,
    Completed = 2,
    Done = 3,
    Failed = 4,
}

/// <summary>The player's way through a journal.</summary>
public sealed class QuestJournalQP
{
    /// <summary>The journal's.</summary>
    public string Id = "";
    public int Difficult_Level;
    public long StartDateTicks;
    public List<QuestLineQP> LineProgress = [];
    public RewardDto? LastUnclaimedRewards = new();

    /// <summary>Begins a journal; rewards that are still to be claimed stay.</summary>
    public void StartNewProgress(QuestJournalDto? journalDto, int DiffLevel)
    {
        if (journalDto is null) return;
        Id = journalDto.Id;
        StartDateTicks = journalDto.StartDateTime.Ticks;
        LineProgress = [];
        Difficult_Level = DiffLevel;
    }
}

public sealed class QuestLineQP
{
    public string Id = "";
    public QuestLineState State;
    public List<QuestListQP> ListProgress = [];
}

public sealed class QuestListQP
{
    public string Id = "";
    public QuestListState State;
    public List<QuestQP> QuestProgress = [];
}

/// <summary>The player's progress in one quest.</summary>
public sealed class QuestQP
{
    public string Id = "";
    public QuestState State;

    /// <summary>One for each objective.</summary>
    public List<ObjectiveQP> ObjProgress = [];
    public long StartDateTicks;

    /// <summary>Re-rolls of the quest's slot so far.</summary>
    public int RefreshUsed;
}

public sealed class ObjectiveQP
{
    /// <summary>The objective's.</summary>
    public string Id = "";

    /// <summary>The JSON of the objective's own progress record.</summary>
    public string ProgressData = "";
}

/// <summary>The player's daily or weekly quests.</summary>
public sealed class QuestsProgress
{
    /// <summary>When the last quests were drawn.</summary>
    public long LastQuestDateTicks;
    public List<QuestQP> QuestQPList = [];

    /// <summary>Of quests that were finished and not claimed before new ones came.</summary>
    public RewardDto? LastUnclaimedRewards = new();
    public int StreakCount;

    /// <summary>The streak that the player was shown last.</summary>
    public int StreakCountPrev;
    public long StreakChangedDateTicks;
}

/// <summary>The quests that a player has had lately, so that a journal doesn't bring them again at once.</summary>
public sealed class UsedQuests
{
    public List<QuestQP> QuestQPList = [];
}

/// <summary>The journals that a player has had.</summary>
public sealed class QuestTableDto : MongoDocumentBaseCustom
{
    public string JournalId = "";
    public List<string> UsedJournalIds = [];

    /// <summary>ISO 8601.</summary>
    public string StartDate = "";
    public string EndDate = "";

    public DateTime StartDateTime => IsoDate.Parse(StartDate);
    public DateTime EndDateTime => IsoDate.Parse(EndDate);
}

/// <summary>Quests, and how far the player has come in them.</summary>
public sealed class QuestsDataResponse
{
    public List<QuestDto> questDtoList = [];
    public QuestsProgress questsProgress = new();
}
