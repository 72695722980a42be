/*
 * Turns a journal and the player's progress into running lines, lists, quests and objectives, and
 * writes what changes back into that progress. InitializeManager does the first load, and LoadNext
 * rebuilds everything when the journal's time runs out. Content is paired with its entry by id; at
 * each level the saved state is restored before this class attaches its handlers, and a line
 * starts only when it is fully wired. Live changes reach Keep, which alters the entry and saves
 * the journal. Claims end in virtual methods that a subclass overrides to grant them.
 */
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Quests;

/// <summary>
/// A journal that tells a story: lines of lists of quests. Whoever has such a journal says where it and the player's progress come from, and how rewards are
/// granted; until then every claim is refused.
/// </summary>
public abstract class QuestController(QuestSurroundings around)
{
    readonly List<QuestLine> lines = [];

    /// <summary>The journal's time was up, and it has been made anew.</summary>
    public event Action? OnTimerEnd;

    public abstract QuestJournalType JournalType { get; }
    public abstract QuestJournalDto QuestJournal { get; }
    /// <summary>
    /// Has to be the record the store holds for JournalType: the handlers change its entries in
    /// place, while SaveQuestProgressionToServer writes the store's own record.
    /// </summary>
    public abstract QuestJournalQP QuestProgression { get; }

    public string Title => $"{QuestJournal.JournalType}";
    public DateTime StartTime => QuestJournal.StartDateTime;
    public DateTime EndTime => QuestJournal.EndDateTime;
    public IReadOnlyList<QuestLine> questLines => lines;

    // ---- loading

    /// <summary>Loads the journal, or has it loaded when the first lessons are over.</summary>
    public virtual Task InitializeManager() => around.Lessons.Then(() =>
    {
        Load();
        around.Game.App.Run(LoadNext, key: $"{JournalType} story timer");
        return Task.CompletedTask;
    });

    void Load()
    {
        // No entries means a journal not yet begun. They are created before the lines, because
        // Pair would otherwise match nothing and no line would be made.
        if (QuestProgression.LineProgress.Count == 0)
        {
            around.Store.Init_ProgressionData(QuestJournal, QuestProgression);
            around.Store.SaveQuestProgressionToServer(JournalType);
        }
        Init_QuestLine(QuestJournal.QuestLines, QuestProgression.LineProgress, QuestProgression.Id);
    }

    /// <summary>When the journal's time is up, it is made anew from what there is then. One that is over already stays as it is.</summary>
    async Task LoadNext()
    {
        // Waits whole seconds: 90.7 left gives 90, and less than one ends the loop. The journal is
        // read again each round, so the timer goes on while the property gives one with time left.
        while (Math.Floor(QuestJournal.GetRemainingTime(around.Time.ServerTimeNow).TotalSeconds) is > 0 and var seconds)
        {
            await Wait.RealSeconds(seconds);
            // The replaced quests must stop listening first, or they would go on counting and
            // saving beside the new ones.
            foreach (var line in lines) line.RemoveAllListener();
            try
            {
                Load();
            }
            catch (Exception failure)
            {
                Util.DebugLogError($"{Title}: the quests can't be made anew: {failure.Message}");
            }
            // Comes after the load, so listeners find the lines already replaced; it is raised
            // after a failed load too.
            OnTimerEnd?.Invoke();
        }
    }

    /// <summary>Makes the lines and starts them. What the player has no entry for takes no part.</summary>
    protected virtual void Init_QuestLine(IReadOnlyList<QuestLineDto> journal, IReadOnlyList<QuestLineQP> progress, string journalId)
    {
        lines.Clear();
        foreach (var (line, entry) in Pair(journal, line => line.Id, progress, entry => entry.Id))
        {
            // The ids fill up on the way down: a line's claim names neither list nor quest, a list
            // adds its id, and a quest adds its own.
            var data = new RewardData(journalId, line.Id, null, null, line.Rewards);
            var made = new QuestLine([.. Pair(line.QuestLists, list => list.Id, entry.ListProgress, list => list.Id).Select(list => Make(list.Item1, list.Item2, data))],
                Pays(data, QuestLineRewardClaim));
            made.ForceSetState(entry.State);
            made.OnChangeState += (changed, _) => QuestLineOnChangeState(changed, new(entry));
            lines.Add(made);
            made.StartQuestLine();
        }
    }

    /// <summary>All quests of a list run at once, and once.</summary>
    RandomQuestList Make(QuestListDto list, QuestListQP entry, RewardData line)
    {
        var data = line with { listId = list.Id, rewards = list.Rewards };
        var records = Pair(list.Quests, quest => quest.Id, entry.QuestProgress, quest => quest.Id);
        var quests = QuestMaker.MakeAll(records, quest => quest.Item1.Id, quest => Make(quest.Item1, quest.Item2, data)).ToList();
        // As many slots as quests makes FillSlots draw once for each: three quests, three draws.
        // With one repetition the list is completed the first time all are done.
        var made = new RandomQuestList(quests, Pays(data, QuestListRewardClaim), repetitions: 1, slots: quests.Count, around.Game.Random);
        made.ForceSetState(entry.State);
        made.OnChangeState += (changed, _) => QuestListOnChangeState(changed, new(entry));
        return made;
    }

    Quest Make(QuestDto quest, QuestQP entry, RewardData list)
    {
        var data = list with { questId = quest.Id, rewards = quest.Rewards };
        var objectives = Pair(quest.ObjectiveList, objective => objective.Id, entry.ObjProgress, objective => objective.Id)
            .Select(objective => Make(objective.Item1, objective.Item2)).OfType<IQuestObjective>().ToList();
        var made = around.Maker.Make(quest, objectives, Pays(data, QuestClaim));
        made.ForceSetState(entry.State);
        made.OnChangeState += (changed, _) => QuestOnChangeState(changed, new(entry));
        made.AddTrigger(new QuestDoneTrigger(made));
        return made;
    }

    IQuestObjective? Make(QuestObjectiveDto objective, ObjectiveQP entry)
    {
        if (around.Maker.Make(objective) is not { } made) return null;
        // Restoring ends in Tell, which raises OnUpdate or OnCompleted. The handlers are attached
        // only afterwards, so loading doesn't save what was just read.
        made.ForceSetState(entry.ProgressData);
        made.OnUpdate += () => ObjectiveOnUpdate(made, new(entry));
        made.OnCompleted += () => ObjectiveOnCompleted(made, new(entry));
        return made;
    }

    /// <summary>
    /// Keeps the journal's order and drops what has no partner. Of entries with the same id the
    /// first wins: journal A, B, C with progress C, A, A gives A with the first A, then C. Without
    /// DistinctBy, A would be made twice.
    /// </summary>
    static IEnumerable<(TContent, TEntry)> Pair<TContent, TEntry>(
        IEnumerable<TContent> journal, Func<TContent, string> idOf, IEnumerable<TEntry> progress, Func<TEntry, string> entryIdOf) =>
        journal.Join(progress.DistinctBy(entryIdOf), idOf, entryIdOf, (content, entry) => (content, entry));

    static IReadOnlyList<IQuestReward> Pays(RewardData data, Func<QuestEventData, Task<bool>> claim)
    {
        if (data.rewards?.HasAnyReward() != true) return [];
        var reward = new QuestReward_Claim<RewardData>(data);
        reward.OnQuestReward += claim;
        return [reward];
    }

    // ---- what happens is kept

    protected virtual void ObjectiveOnUpdate(IQuestObjective objective, QuestEventData data) => Keep<ObjectiveQP>(data, entry => entry.ProgressData = objective.GetState());

    /// <summary>
    /// Tell raises either OnUpdate or OnCompleted, not both. Without saving here a target of 3
    /// would stay stored as 2.
    /// </summary>
    protected virtual void ObjectiveOnCompleted(IQuestObjective objective, QuestEventData data) => ObjectiveOnUpdate(objective, data);

    protected virtual void QuestOnChangeState(IQuest quest, QuestEventData data)
    {
        // Restoring happens before this handler is attached, so a quest completed in an earlier
        // session shows no toast again on loading.
        if (quest.CurrentState == QuestState.Completed) around.Toasts.OpenView(quest);
        Keep<QuestQP>(data, entry => entry.State = quest.CurrentState);
    }

    protected virtual void QuestListOnChangeState(IQuestList list, QuestEventData data) => Keep<QuestListQP>(data, entry => entry.State = list.CurrentState);

    protected virtual void QuestLineOnChangeState(IQuestLine line, QuestEventData data) => Keep<QuestLineQP>(data, entry => entry.State = line.CurrentState);

    void Keep<TEntry>(QuestEventData data, Action<TEntry> change) where TEntry : class
    {
        if (data.GetParam<TEntry>(0) is not { } entry) return;
        change(entry);
        around.Store.SaveQuestProgressionToServer(JournalType);
    }

    // ---- rewards

    protected virtual Task<bool> QuestLineRewardClaim(QuestEventData data) => Task.FromResult(false);
    /// <summary>
    /// For a list the answer holds nothing back: it is done before the claims are awaited. A line
    /// stays completed on false and can be claimed again.
    /// </summary>
    protected virtual Task<bool> QuestListRewardClaim(QuestEventData data) => Task.FromResult(false);
    protected virtual Task<bool> QuestClaim(QuestEventData data) => Task.FromResult(false);

    public virtual RewardDto? GetLastUnlcalimedRewards() => QuestProgression.LastUnclaimedRewards;

    /// <summary>They have been claimed.</summary>
    public virtual void ResetUnclaimedRewards()
    {
        QuestProgression.LastUnclaimedRewards = null;
        around.Store.ForceSetProgressionLocal();
    }

    /// <summary>Rewards that wait for the player: of lines, lists and quests, and what is left of an earlier journal.</summary>
    public virtual int GetUncollectedRewardCount()
    {
        int count = GetLastUnlcalimedRewards()?.HasAnyReward() == true ? 1 : 0;
        foreach (var (line, lineEntry) in Pair(QuestJournal.QuestLines, line => line.Id, QuestProgression.LineProgress, entry => entry.Id))
        {
            count += Waits(lineEntry.State == QuestLineState.Completed, line.Rewards);
            foreach (var (list, listEntry) in Pair(line.QuestLists, list => list.Id, lineEntry.ListProgress, entry => entry.Id))
            {
                count += Waits(listEntry.State == QuestListState.Completed, list.Rewards);
                foreach (var (quest, questEntry) in Pair(list.Quests, quest => quest.Id, listEntry.QuestProgress, entry => entry.Id))
                    count += Waits(questEntry.State == QuestState.Completed, quest.Rewards);
            }
        }
        // Completed means finished but not yet claimed. One leftover, a completed list with
        // rewards and two completed quests, one of them without rewards, make 3.
        return count;

        static int Waits(bool isCompleted, RewardDto? rewards) => isCompleted && rewards?.HasAnyReward() == true ? 1 : 0;
    }
}
