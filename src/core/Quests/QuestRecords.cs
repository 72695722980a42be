/*
 * Describes quests as content, nested from journal through lines and lists to quests and their
 * objectives, with separate rewards on lines, lists and quests. A player's progress is kept apart
 * in the QP records, and a journal's progress takes over its id and start when it begins.
 */
namespace Kestro.Core;

public enum QuestJournalType
{
    Daily = 0,
    Weekly = 1,
    Story = 2,
}

public enum QuestTypeEnum
{
    TimelessQuest = 0,
    TimeConstraint = 1,
    QuestofChoices = 2,
}

public enum QuestListType
{
    Ordered = 0,
    Random = 1,
}

/// <summary>Lines of quests, open for a time.</summary>
public sealed class QuestJournalDto
{
    public string Id = "";
    public string Title = "";
    public QuestJournalType JournalType;

    /// <summary>ISO 8601, or empty.</summary>
    public string StartDate = "";
    public string EndDate = "";
    public bool IsLive;
    public string DataVersion = "";
    public List<QuestLineDto> QuestLines = [];

    public DateTime StartDateTime => IsoDate.Parse(StartDate);
    /// <summary>
    /// GetRemainingTime subtracts utcNow from this, and DateTime subtraction ignores the kind, so
    /// both have to be in UTC: an end at 12:00 seen at 13:00 gives minus one hour.
    /// </summary>
    public DateTime EndDateTime => IsoDate.Parse(EndDate);

    /// <summary>Below zero after the end.</summary>
    public TimeSpan GetRemainingTime(DateTime utcNow) => EndDateTime - utcNow;
}

public sealed class QuestLineDto
{
    public string Id = "";
    public string Title = "";
    public string SubTitle = "";
    public string Description = "";
    public RewardDto Rewards = new();
    public List<QuestListDto> QuestLists = [];
}

public sealed class QuestListDto
{
    public string Id = "";
    public string Title = "";
    public QuestListType ListType;
    public int Repetitions;
    public int Slots;
    public RewardDto Rewards = new();
    public List<QuestDto> Quests = [];
}

public sealed class QuestDto
{
    public string Id = "";
    public string Title = "";
    public bool IsHard;

    /// <summary>The limit of a quest against time.</summary>
    public int TimeInSeconds;
    public QuestTypeEnum QuestType;
    public RewardDto Rewards = new();
    public List<QuestObjectiveDto> ObjectiveList = [];
}

public sealed class QuestObjectiveDto
{
    public string Id = "";
    /// <summary>
    /// Decides through ObjectiveKind.Of how many words ParamsList needs and in which order:
    /// CatchFishSpecificTier takes a FishRarityType name, then an amount above zero.
    /// </summary>
    public ObjectiveType ObjectiveType;
    public ObjectiveMacroType MacroType;

    /// <summary>What they mean depends on the type.</summary>
    public List<string> ParamsList = [];
}
