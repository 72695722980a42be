using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>
/// A quest goes from unavailable to ongoing, is completed with its last objective, and done when its reward is claimed. It lives and dies together with its
/// objectives.
/// </summary>
public sealed class Quest : IQuest
{
    readonly List<IQuestTrigger> triggers = [];
    readonly ZKServerTime time;
    bool hasStarted, isClaiming;

    /// <param name="timeRange">seconds; 0 or less for no limit</param>
    public Quest(string id, string title, IReadOnlyList<IQuestObjective> objectives, IReadOnlyList<IQuestReward> rewards, ZKServerTime time, int timeRange = -1)
    {
        if (objectives.Count == 0) throw new ArgumentException($"{id} has nothing to do", nameof(objectives));
        ID = id;
        Title = title;
        Objectives = objectives;
        Rewards = rewards;
        TimeRange = timeRange;
        this.time = time;
        foreach (var objective in objectives) objective.OnCompleted += HandleObjectiveCompleted;
    }

    public event QuestChangeStateHandler? OnChangeState;

    public string ID { get; }
    public string Title { get; }
    public string Description => $"{Objectives[0].GetObjectiveType}";
    public QuestState CurrentState { get; private set; }
    public string DescriptionKey => Objectives[0].DescriptionBuilder();
    public IReadOnlyList<string> ObjectiveParamerters => Objectives[0].GetParamerter;
    public string ProgressionText => Objectives[0].GetProgression();
    public IReadOnlyList<IQuestReward> Rewards { get; }
    public IReadOnlyList<IQuestObjective> Objectives { get; }
    public int TimeRange { get; }
    public bool HasTimeRange => TimeRange > 0;
    public DateTime StartTime { get; set; }
    public DateTime EndTime { get; set; }
    public int RefreshUsed { get; private set; }
    public int MaxRefreshAvailable { get; private set; }
    public int RefreshCost { get; private set; }
    public KestroCurrency RefreshCurrencyType { get; private set; }
    public TimeSpan RemainingTime => EndTime - Now;

    DateTime Now => time.ServerTimeNow;

    public void InitRefreshCount(int refreshUsed, int maxRefresh, KestroCurrency currency, int cost)
    {
        RefreshUsed = refreshUsed;
        MaxRefreshAvailable = maxRefresh;
        RefreshCurrencyType = currency;
        RefreshCost = cost;
    }

    /// <summary>A quest that was restored as ongoing goes on; one that was not begun begins. Any other stays as it is.</summary>
    public void Start()
    {
        bool isNew = CurrentState == QuestState.Unavailable;
        if (!isNew && (hasStarted || CurrentState != QuestState.Ongoing)) return;
        hasStarted = true;
        CurrentState = QuestState.Ongoing;
        foreach (var objective in Objectives)
            if (!objective.IsCompleted) objective.Start();
        StartTime = Now;
        if (HasTimeRange) EndTime = StartTime.AddSeconds(TimeRange);
        if (isNew) OnChangeState?.Invoke(this, CurrentState);
        HandleObjectiveCompleted(); // a power cut can have come between the last objective and its quest
    }

    void HandleObjectiveCompleted()
    {
        if (CurrentState == QuestState.Ongoing && Objectives.All(objective => objective.IsCompleted)) Become(QuestState.Completed);
    }

    public void Fail()
    {
        if (CurrentState is QuestState.Unavailable or QuestState.Ongoing) Become(QuestState.Failed);
    }

    /// <summary>One claim at a time; the last reward's answer counts. A refused one can be tried again.</summary>
    public async Task ClaimReward()
    {
        if (CurrentState != QuestState.Completed || isClaiming) return;
        isClaiming = true;
        try
        {
            bool granted = true;
            foreach (var reward in Rewards) granted = await reward.Claim();
            if (granted) Become(QuestState.Done);
        }
        finally
        {
            isClaiming = false;
        }
    }

    /// <summary>A quest that is done can be done again. What its objectives have counted stays.</summary>
    public void Reset()
    {
        if (CurrentState != QuestState.Done) return;
        (CurrentState, hasStarted) = (QuestState.Unavailable, false);
        foreach (var trigger in triggers) Await(trigger);
        OnChangeState?.Invoke(this, CurrentState);
    }

    void Become(QuestState state)
    {
        CurrentState = state;
        OnChangeState?.Invoke(this, state);
    }

    public void ForceSetState(QuestState state) => CurrentState = state;

    public void RemoveAllListener()
    {
        foreach (var objective in Objectives) objective.ClearEvent();
    }

    // ---- triggers: any one of them starts the quest

    public void AddTrigger(IQuestTrigger trigger)
    {
        triggers.Add(trigger);
        if (CurrentState == QuestState.Unavailable) Await(trigger);
    }

    void Await(IQuestTrigger trigger)
    {
        trigger.OnTrigger += HandleTrigger;
        trigger.Start();
    }

    void HandleTrigger()
    {
        foreach (var trigger in triggers) trigger.OnTrigger -= HandleTrigger;
        Start();
    }
}

/// <summary>Fires once when another quest is done.</summary>
public sealed class QuestDoneTrigger(IQuest quest) : IQuestTrigger
{
    public event QuestTriggerHandler? OnTrigger;

    public void Start() => quest.OnChangeState += HandleChangeState;

    void HandleChangeState(IQuest changed, QuestState state)
    {
        if (state != QuestState.Done) return;
        quest.OnChangeState -= HandleChangeState;
        OnTrigger?.Invoke();
    }
}
