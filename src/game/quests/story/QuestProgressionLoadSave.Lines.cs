using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Quests;

// How far the player has come in journals that tell a story, line by line.
public sealed partial class QuestProgressionLoadSave
{
    const double SecondsToCollect = 5;

    readonly Dictionary<QuestJournalType, QuestJournalQP> lines = new() { [QuestJournalType.Daily] = new(), [QuestJournalType.Weekly] = new() };
    readonly HashSet<QuestJournalType> collecting = [];

    /// <summary>For tools that read or set how far a player's journal is.</summary>
    public QuestJournalQP DailyJournalProgression { get => lines[QuestJournalType.Daily]; set => lines[QuestJournalType.Daily] = value; }
    /// <summary>Likewise for the week.</summary>
    public QuestJournalQP WeeklyJournalProgression { get => lines[QuestJournalType.Weekly]; set => lines[QuestJournalType.Weekly] = value; }

    /// <summary>Begins a journal: nothing of it is done yet.</summary>
    public void Init_ProgressionData(QuestJournalDto journal, QuestJournalQP progress)
    {
        progress.Id = journal.Id;
        progress.LineProgress.AddRange(journal.QuestLines.Select(line => new QuestLineQP
        {
            Id = line.Id,
            ListProgress = [.. line.QuestLists.Select(list => new QuestListQP
            {
                Id = list.Id,
                QuestProgress = [.. list.Quests.Select(quest => new QuestQP
                {
                    Id = quest.Id, ObjProgress = [.. quest.ObjectiveList.Select(objective => new ObjectiveQP { Id = objective.Id })],
                })],
            })],
        }));
    }

    /// <summary>The daily and the weekly journal go to the device at once, and to the server with all that changes in the next seconds. No other one is kept.</summary>
    public void SaveQuestProgressionToServer(QuestJournalType type)
    {
        if (!lines.TryGetValue(type, out var progress)) return;
        game.Store.Set($"{type}Quest", WireJson.Write(progress));
        if (!collecting.Add(type)) return;
        game.App.Run(async () =>
        {
            await Wait.RealSeconds(SecondsToCollect);
            collecting.Remove(type);
            await worlds.SetQuestJournalProgress(type, lines[type]);
        });
    }
}
