using Kestro.Core;

namespace Kestro.Runtime.Quests;

/// <summary>The player's quests of today, or of this week.</summary>
public interface IQuestControllerV2
{
    /// <summary>Loads the quests, or has them loaded when the first lessons are over.</summary>
    Task InitializeManager();

    QuestJournalType JournalType { get; }
    IReadOnlyList<QuestDto> QuestDtoList { get; }
    QuestsProgress QuestProgression { get; }

    /// <summary>What was finished earlier and never claimed; null for nothing.</summary>
    RewardDto? GetLastUnlcalimedRewards();

    /// <summary>It has been claimed.</summary>
    void ResetUnclaimedRewards();

    /// <summary>Rewards that wait for the player.</summary>
    int GetUncollectedRewardCount();

    int GetStreakCount();

    /// <summary>By how much the streak has grown since the player saw it.</summary>
    int GetStreakChangedCount();

    /// <summary>Days, or weeks, without a quest that a streak outlives.</summary>
    int GetStreakResetDuration();
    int GetExpirationDurationInMinutes();
    int GetSpawnDurationInMinutes();

    /// <summary>The player has seen the streak.</summary>
    void ReseStreakNotification();
    StreakRewardMultiplier GetStreakRewardMultiplier();

    /// <summary>Another quest in place of this one; false if the server refuses.</summary>
    /// <param name="withads">an advertisement has paid for it</param>
    Task<bool> RefreshQuestById(IQuest quest, bool withads);
}
