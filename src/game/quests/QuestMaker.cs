using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>Makes quests from what the server tells of them.</summary>
public sealed class QuestMaker(ObjectiveFactory objectives, ILocalizationService texts, ZKServerTime time)
{
    /// <summary>One that makes no sense is passed over, and the others stay.</summary>
    public static IEnumerable<Quest> MakeAll<TRecord>(IEnumerable<TRecord> records, Func<TRecord, string> idOf, Func<TRecord, Quest> make)
    {
        foreach (var record in records)
        {
            Quest? made = null;
            try
            {
                made = make(record);
            }
            catch (Exception failure) when (failure is FormatException or ArgumentException or KeyNotFoundException)
            {
                Util.DebugLogError($"Error in Initializing Quest>>{idOf(record)}>>{failure.Message}");
            }
            if (made != null) yield return made;
        }
    }

    public Quest Make(QuestDto quest, IReadOnlyList<IQuestObjective> wanted, IReadOnlyList<IQuestReward> rewards) =>
        new(quest.Id, texts.GetTranslation(quest.Title), wanted, rewards, time);

    /// <summary>Null for one that only a newer game knows.</summary>
    public IQuestObjective? Make(QuestObjectiveDto objective) => objectives.Make(objective);
}
