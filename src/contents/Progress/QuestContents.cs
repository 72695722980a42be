/*
 * Holds quests as a chain of plain records: a journal names its lines, a line its lists, a list
 * its quests and a quest its objectives. The links are strings, so a record loads without those it
 * names, and nothing here checks that they exist.
 */
using Kestro.Core;

namespace Kestro.LiveOpsContents;

public enum QuestDifficulty
{
    /// <summary>
    /// Also what a quest gets when its JSON gives no difficulty, since 0 is the enum's default.
    /// </summary>
    Easy = 0,
    Normal = 1,
    Hard = 2,
}

/// <summary>A journal of quest lines, open for a time.</summary>
public sealed class QuestJournalContent : Content
{
    public string Id = "";
    public string Title = "";
    public string StartDate = "";
    public string EndDate = "";
    public bool IsLive;
    public string DataVersion = "";
    public QuestJournalType JournalType;
    public List<string> QuestLines = [];

    /// <summary>
    /// Parsed anew at each read, so loading a journal doesn't check its date texts.
    /// </summary>
    public DateTime StartDateTime => IsoDate.Parse(StartDate);
    public DateTime EndDateTime => IsoDate.Parse(EndDate);
}

/// <summary>A chapter of a journal: lists of quests and what finishing them all gives.</summary>
public sealed class QuestLineContent : Content
{
    public string Id = "";
    public string Title = "";
    public string SubTitle = "";
    public string Description = "";
    public RewardDto Rewards = new();
    public List<string> QuestLists = [];
}

public sealed class QuestListContent : Content
{
    public string Id = "";
    public string Title = "";
    public QuestListType ListType;
    public int Repetitions;
    public int Slots;
    public RewardDto Rewards = new();
    public List<string> Quests = [];
}

public sealed class QuestContent : Content
{
    public string Id = "";
    public string Title = "";
    public QuestDifficulty Difficulty;
    public List<string> Objectives = [];
    public RewardDto Rewards = new();
}

public sealed class QuestObjectiveContent : Content
{
    public string Id = "";
    public ObjectiveMacroType MacroType;
    public ObjectiveType ObjectiveType;
    /// <summary>
    /// Stays an empty list, not null, when the JSON leaves it out.
    /// </summary>
    public List<string> ParamsList = [];
}
