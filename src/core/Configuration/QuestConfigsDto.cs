namespace Kestro.Core;

/// <summary>The document "QuestConfigs": the rhythm of daily and weekly quests and what a streak gives.</summary>
public sealed class QuestConfigsDto
{
    public QuestConfig DailyConfig = new();
    public QuestConfig WeeklyConfig = new();
    public StreakMultiplier StreakMultipliers = new();

    /// <summary>The price of a slot's re-roll, from 0. Those after the last price cost as much as that one.</summary>
    public int RefreshCostPerAttemptInHC(QuestJournalType journalType, int attempt) => CostOf(attempt, ConfigOf(journalType).RefreshCostsHC, "HC");

    /// <summary>The price of a slot's re-roll, from 0. Those after the last price cost as much as that one.</summary>
    public int RefreshCostPerAttemptInSC(QuestJournalType journalType, int attempt) => CostOf(attempt, ConfigOf(journalType).RefreshCostsSC, "SC");

    /// <summary>A streak grows as long as there is a multiplier for it.</summary>
    public int LongestStreak => new[] { StreakMultipliers.XP, StreakMultipliers.SC, StreakMultipliers.HC, StreakMultipliers.Tickets }.Min(table => table.Length);

    /// <summary>What a streak makes of a quest's reward. One as long as a table takes its last entry.</summary>
    public StreakRewardMultiplier MultiplierOf(int streak)
    {
        return new()
        {
            StreakIndex = streak, XP = At(StreakMultipliers.XP), SC = At(StreakMultipliers.SC), HC = At(StreakMultipliers.HC), Tickets = At(StreakMultipliers.Tickets),
        };

        float At(float[] table) => table.Length == 0 ? 1 : table[Math.Clamp(streak, 0, table.Length - 1)];
    }

    public QuestConfig ConfigOf(QuestJournalType journalType) => journalType == QuestJournalType.Weekly ? WeeklyConfig : DailyConfig;

    static int CostOf(int attempt, int[] costs, string currency) =>
        costs.Length > 0 ? costs[Math.Min(attempt, costs.Length - 1)] : throw new InvalidOperationException(currency + " Refresh Cost is NULL");
}

/// <summary>The rules of one journal. Durations are in minutes.</summary>
public sealed class QuestConfig
{
    public int MaxSlots;

    /// <summary>Between two sets of new quests.</summary>
    public int SpawnDuration;
    public int ExpireDuration;
    public int CooldownDuration;
    public int GenerationCount;
    public int SoftCooldownDuration;
    public int MaxRefreshPerSlot;
    public int MaxStreakMissed;
    public int StreakMissedPN1Time;
    public int StreakMissedPN2Time;
    public int StreakResetPNTime;

    /// <summary>The price of a slot's first, second ... re-roll.</summary>
    public int[] RefreshCostsSC = [];
    public int[] RefreshCostsHC = [];
}

/// <summary>Reward multipliers by the length of the streak.</summary>
public sealed class StreakMultiplier
{
    public float[] XP = [];
    public float[] SC = [];
    public float[] HC = [];
    public float[] Tickets = [];
}

/// <summary>The multipliers of one streak.</summary>
public struct StreakRewardMultiplier
{
    public int StreakIndex;
    public float XP;
    public float SC;
    public float HC;
    public float Tickets;

    /// <summary>Each amount times its multiplier, without what is left of a whole one. Quests pay nothing but experience, money and tickets.</summary>
    public readonly RewardDto Times(RewardDto reward) =>
        new() { XP = (int)(XP * reward.XP), SC = (int)(SC * reward.SC), HC = (int)(HC * reward.HC), Tickets = (int)(Tickets * reward.Tickets) };
}
