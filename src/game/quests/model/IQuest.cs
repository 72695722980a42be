using Kestro.Core;

namespace Kestro.Runtime.Quests;

public delegate void QuestChangeStateHandler(IQuest quest, QuestState state);
public delegate void QuestTriggerHandler();
public delegate void ObjectiveUpdateHandler();
public delegate void ObjectiveCompletedHandler();

/// <summary>Something that is asked of the player, with a reward for it.</summary>
public interface IQuest
{
    /// <summary>Told by everything that changes the state but <see cref="ForceSetState"/>.</summary>
    event QuestChangeStateHandler? OnChangeState;

    string ID { get; }
    string Title { get; }

    /// <summary>The name of the first objective's type.</summary>
    string Description { get; }
    QuestState CurrentState { get; }

    // The words of the first objective
    string DescriptionKey { get; }
    IReadOnlyList<string> ObjectiveParamerters { get; }
    string ProgressionText { get; }

    IReadOnlyList<IQuestReward> Rewards { get; }
    IReadOnlyList<IQuestObjective> Objectives { get; }

    /// <summary>Seconds.</summary>
    int TimeRange { get; }
    bool HasTimeRange { get; }

    // UTC
    DateTime StartTime { get; set; }
    DateTime EndTime { get; set; }

    /// <summary>How often the quest's place has got another quest, how often it can, and what the next time costs.</summary>
    int RefreshUsed { get; }
    int MaxRefreshAvailable { get; }
    int RefreshCost { get; }
    KestroCurrency RefreshCurrencyType { get; }

    /// <summary>Below zero after the end.</summary>
    TimeSpan RemainingTime { get; }

    void AddTrigger(IQuestTrigger trigger);
    void Start();
    void Fail();

    /// <summary>Asks for the rewards. Once they are granted, the quest is done.</summary>
    Task ClaimReward();
    void Reset();

    /// <summary>The objectives count no more.</summary>
    void RemoveAllListener();

    /// <summary>Restores a state, and tells nobody.</summary>
    void ForceSetState(QuestState state);
}

/// <summary>What has to be done, and how much of it is done.</summary>
public interface IQuestObjective
{
    event ObjectiveUpdateHandler? OnUpdate;
    event ObjectiveCompletedHandler? OnCompleted;

    bool IsCompleted { get; }
    int Progress { get; }
    int Target { get; }
    ObjectiveType GetObjectiveType { get; }

    /// <summary>What the objective was made from.</summary>
    IReadOnlyList<string> GetParamerter { get; }

    /// <summary>From now on it counts.</summary>
    void Start();

    /// <summary>Takes over what <see cref="GetState"/> gave; nothing for a fresh start.</summary>
    void ForceSetState(string? newProgress);

    /// <summary>The progress as a text to be stored.</summary>
    string GetState();

    /// <summary>It counts no more. The progress stays.</summary>
    void ClearEvent();

    /// <summary>How much is done of how much, in brackets.</summary>
    string GetProgression();

    /// <summary>What is to be done, in the player's language.</summary>
    string DescriptionBuilder();
}

/// <summary>Starts a quest.</summary>
public interface IQuestTrigger
{
    event QuestTriggerHandler? OnTrigger;

    void Start();
}

public interface IQuestReward
{
    /// <summary>Grants the reward; false if it was refused.</summary>
    event Func<QuestEventData, Task<bool>>? OnQuestReward;

    Task<bool> Claim();
    RewardDto GetRewards();
}
