using Kestro.Core;

namespace Kestro.Runtime.Quests;

/// <summary>What a quest, a list or a line of quests pays, and which one it is.</summary>
public record struct RewardData(string? journalId, string? lineId, string? listId, string? questId, RewardDto? rewards);

/// <summary>Asks whoever has built the quest to grant its reward.</summary>
public sealed class QuestReward_Claim<T>(T data) : IQuestReward where T : notnull
{
    public event Func<QuestEventData, Task<bool>>? OnQuestReward;

    public Task<bool> Claim() => OnQuestReward?.Invoke(new(data)) ?? throw new InvalidOperationException("Nobody grants this reward.");

    public RewardDto GetRewards() => new QuestEventData(data).GetParam<RewardData>(0).rewards ?? new();
}

/// <summary>What the quests hand to whoever has built them, by position.</summary>
public sealed class QuestEventData(params object?[] parameters)
{
    public object?[] GetParams() => parameters;

    public bool HasParam<T>(int index) => index >= 0 && index < parameters.Length && parameters[index] is T;

    /// <summary>The entry, or the type's default if there is none of this type.</summary>
    public T? GetParam<T>(int index) => HasParam<T>(index) ? (T)parameters[index]! : default;

    public T GetParam<T>(int index, T defaultValue) => HasParam<T>(index) ? (T)parameters[index]! : defaultValue;
}
