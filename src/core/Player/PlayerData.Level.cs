namespace Kestro.Core;

// Experience and level.
public sealed partial class PlayerData
{
    PlayerLevelProgression? levels;

    /// <summary>Throws if the player hasn't been given the level table.</summary>
    public PlayerLevelProgression PlayerLevelProgression => levels ?? throw new InvalidOperationException("The player has no level table.");

    /// <summary>Experience within the level.</summary>
    public int Xp => record.Xp;
    public int Level => record.Level;
    public bool PlayerIsOnMaxLevel => Level >= PlayerLevelProgression.Progression.Length;

    public void SetLevelProgression(PlayerLevelProgression levelProgression) => levels = levelProgression;

    /// <summary>The same player's earlier record may have had the level table already.</summary>
    public void KeepLevelProgression(PlayerData before) => levels = before.levels ?? levels;

    public void ChangeLevel(int newLevel)
    {
        if (newLevel < 1) throw new InvalidOperationException("Level cannot be less than 1.");
        if (newLevel > levels?.Progression.Length) throw new InvalidOperationException("Level cannot be higher than the level cap.");
        record.Level = newLevel;
    }

    public void ChangeXp(int newXpValue) => record.Xp = newXpValue >= 0 ? newXpValue : throw new InvalidOperationException("Xp cannot be less than 0");

    /// <summary>Experience from this level to the next; 0 at the last one.</summary>
    public int GetRequiredXpForCurrentLevel() => PlayerIsOnMaxLevel ? 0 : PlayerLevelProgression.RequiredXpForLevel(Level);

    /// <summary>How much of the way to the next level is done, from 0 to 1.</summary>
    public float GetNormalizedXp() => GetRequiredXpForCurrentLevel() is var required and not 0 ? Math.Clamp((float)Xp / required, 0, 1) : 0;

    public bool CheckIfLeveledUp() => !PlayerIsOnMaxLevel && Xp >= GetRequiredXpForCurrentLevel();

    /// <summary>
    /// Adds experience and says whether that gave a level. It gives one at most, so that each level's rewards are seen: while the answer is true, add 0 to
    /// count what is left. At the last level experience is lost.
    /// </summary>
    public bool AddXp(int amount)
    {
        if (PlayerIsOnMaxLevel) return false;
        record.Xp = Math.Max(0, record.Xp + amount);
        if (!CheckIfLeveledUp()) return false;
        record.Xp = Math.Max(0, record.Xp - GetRequiredXpForCurrentLevel());
        record.Level++;
        return true;
    }

    /// <summary>What of a reward the player is told: at the last level experience is worth nothing, and no screen speaks of it.</summary>
    public RewardDto WorthOf(RewardDto reward)
    {
        var worth = reward.Clone();
        if (PlayerIsOnMaxLevel) worth.XP = 0;
        return worth;
    }

    /// <summary>One level up, unless it is the last one. Gives the level the player has then.</summary>
    public int LevelUp() => PlayerIsOnMaxLevel ? Level : ++record.Level;

    /// <summary>What the next level gives; null at the last one.</summary>
    public RewardDto? GetCurrentLevelRewards() => PlayerIsOnMaxLevel ? null : PlayerLevelProgression.Progression[Level].Rewards;

    public string GetQuestListNameForCurrentLevel(QuestJournalType journalType) => journalType switch
    {
        QuestJournalType.Daily => PlayerLevelProgression.DailyQuestListName(Level),
        QuestJournalType.Weekly => PlayerLevelProgression.WeeklyQuestListName(Level),
        _ => throw new ArgumentException($"Invalid JournalType {journalType}"),
    };
}
