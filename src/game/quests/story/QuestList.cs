using Kestro.Core;

namespace Kestro.Runtime.Quests;

public delegate void QuestListChangeStateHandler(IQuestList list, QuestListState state);

/// <summary>Quests that belong together. Its kind says which of them run when.</summary>
public interface IQuestList
{
    event QuestListChangeStateHandler? OnChangeState;

    IReadOnlyList<IQuest> Quests { get; }
    QuestListState CurrentState { get; }
    QuestListType Type { get; }

    /// <summary>How often all quests have to be done.</summary>
    int Repetitions { get; }

    /// <summary>Seconds.</summary>
    int TimeRange { get; }
    bool HasTimeRange { get; }

    // UTC
    DateTime StartTime { get; }
    DateTime EndTime { get; }

    /// <summary>Starts its first quests; a list that was restored as ongoing goes on.</summary>
    void StartQuestList();
    Task ClaimReward();

    /// <summary>Restores a state, and tells nobody.</summary>
    void ForceSetState(QuestListState state);
    void Fail();

    /// <summary>The quests count no more.</summary>
    void RemoveAllListener();
}

/// <summary>The first quest that begins, however it does, begins the list. When all are done, they begin anew, as often as the list asks for.</summary>
/// <param name="timeRange">seconds; a quest with the same limit that fails takes the whole list with it</param>
public abstract class QuestList(IReadOnlyList<IQuest> quests, IReadOnlyList<IQuestReward> rewards, int repetitions, int timeRange) : IQuestList
{
    readonly List<IQuest> ongoing = [];
    int iteration = 1;

    public event QuestListChangeStateHandler? OnChangeState;

    public IReadOnlyList<IQuest> Quests => quests;
    public virtual QuestListType Type => QuestListType.Ordered;
    public int Repetitions { get; } = Math.Max(1, repetitions);
    public int TimeRange => timeRange;
    public bool HasTimeRange => TimeRange > 0;
    public DateTime StartTime { get; private set; }
    public DateTime EndTime { get; private set; }

    public QuestListState CurrentState { get; private set; }

    protected int OngoingCount => ongoing.Count;

    public abstract void StartQuestList();
    protected abstract void OnStartFirstQuest(IQuest quest);
    protected abstract void OnQuestDone();
    protected abstract void OnQuestFail();
    protected abstract void OnStartNextIteration();

    /// <summary>For lists that are open for a while only: their time runs from here.</summary>
    public void DefineStartTime(DateTime utcNow)
    {
        StartTime = utcNow;
        if (HasTimeRange) EndTime = StartTime.AddSeconds(TimeRange);
    }

    // ---- watching the quests

    /// <summary>Until the list has begun.</summary>
    protected void AwaitStart(IQuest quest) => quest.OnChangeState += HandleFirstQuestStateChange;

    /// <summary>From then on.</summary>
    protected void WatchAll()
    {
        foreach (var quest in quests)
        {
            quest.OnChangeState -= HandleFirstQuestStateChange;
            quest.OnChangeState -= HandleQuestChangeState;
            quest.OnChangeState += HandleQuestChangeState;
        }
    }

    void HandleFirstQuestStateChange(IQuest quest, QuestState state)
    {
        if (CurrentState != QuestListState.Unavailable) return;
        Become(QuestListState.Ongoing);
        ongoing.Add(quest);
        WatchAll();
        OnStartFirstQuest(quest);
    }

    void HandleQuestChangeState(IQuest quest, QuestState state)
    {
        if (CurrentState != QuestListState.Ongoing) return;
        switch (state)
        {
            case QuestState.Ongoing:
                ongoing.Add(quest);
                break;
            case QuestState.Failed when quest.HasTimeRange && quest.TimeRange == TimeRange:
                Fail();
                break;
            case QuestState.Done or QuestState.Failed:
                quest.OnChangeState -= HandleQuestChangeState;
                ongoing.Remove(quest);
                OnQuestDone();
                CheckCompletion();
                if (state == QuestState.Failed) OnQuestFail();
                break;
        }
    }

    void CheckCompletion()
    {
        if (quests.Any(quest => quest.CurrentState != QuestState.Done)) return;
        if (++iteration > Repetitions)
        {
            Become(QuestListState.Completed);
            return;
        }
        foreach (var quest in quests) quest.Reset();
        WatchAll();
        OnStartNextIteration();
    }

    protected void Become(QuestListState state)
    {
        Util.DebugLog($"QuestList -=-=>{state}");
        CurrentState = state;
        OnChangeState?.Invoke(this, state);
    }

    // ---- the end

    public void Fail()
    {
        if (CurrentState != QuestListState.Ongoing) return;
        foreach (var quest in quests)
        {
            quest.OnChangeState -= HandleQuestChangeState;
            quest.Fail();
        }
        Become(QuestListState.Failed);
    }

    /// <summary>Asks for all rewards at once. The list is done then, whatever the answers are.</summary>
    public async Task ClaimReward()
    {
        if (CurrentState != QuestListState.Completed) return;
        var claims = rewards.Select(reward => reward.Claim()).ToList();
        Become(QuestListState.Done);
        await Task.WhenAll(claims);
    }

    public void ForceSetState(QuestListState state) => CurrentState = state;

    public void RemoveAllListener()
    {
        foreach (var quest in quests) quest.RemoveAllListener();
    }
}

/// <summary>One quest after the other.</summary>
public sealed class OrderedQuestList : QuestList
{
    public OrderedQuestList(IReadOnlyList<IQuest> quests, IReadOnlyList<IQuestReward> rewards, int repetitions, int timeRange)
        : base(quests, rewards, repetitions, timeRange)
    {
        AwaitStart(quests[0]);
        for (int i = 1; i < quests.Count; i++) quests[i].AddTrigger(new QuestDoneTrigger(quests[i - 1]));
    }

    public override void StartQuestList()
    {
        if (CurrentState == QuestListState.Ongoing) WatchAll();
        Quests.FirstOrDefault(quest => quest.CurrentState <= QuestState.Ongoing)?.Start();
    }

    protected override void OnStartFirstQuest(IQuest quest) { }
    protected override void OnQuestDone() { } // the next quest waits for it by itself
    protected override void OnQuestFail() => Quests.FirstOrDefault(quest => quest.CurrentState == QuestState.Unavailable)?.Start();
    protected override void OnStartNextIteration() => Quests[0].Start();
}

/// <summary>So many quests at once as there are slots; chance says which one comes next.</summary>
public sealed class RandomQuestList : QuestList
{
    readonly Random random;
    readonly int slots;

    public RandomQuestList(IReadOnlyList<IQuest> quests, IReadOnlyList<IQuestReward> rewards, int repetitions, int slots, Random random)
        : base(quests, rewards, repetitions, timeRange: -1)
    {
        (this.random, this.slots) = (random, Math.Max(1, slots));
        foreach (var quest in quests) AwaitStart(quest);
    }

    public override QuestListType Type => QuestListType.Random;

    public override void StartQuestList()
    {
        WatchAll();
        if (CurrentState == QuestListState.Unavailable)
        {
            Become(QuestListState.Ongoing);
            FillSlots();
        }
        else if (CurrentState == QuestListState.Ongoing)
        {
            foreach (var quest in Quests.OrderByDescending(quest => quest.CurrentState == QuestState.Ongoing))
                if (quest.CurrentState <= QuestState.Ongoing) quest.Start();
        }
    }

    protected override void OnStartFirstQuest(IQuest quest) => FillSlots();
    protected override void OnQuestDone() => StartNextQuest();
    protected override void OnQuestFail() { }
    protected override void OnStartNextIteration() => FillSlots();

    void FillSlots()
    {
        for (int free = slots - OngoingCount; free > 0; free--) StartNextQuest();
    }

    void StartNextQuest()
    {
        var waiting = Quests.Where(quest => quest.CurrentState == QuestState.Unavailable).ToList();
        if (waiting.Count > 0) waiting[random.Next(waiting.Count)].Start();
    }
}
