namespace Kestro.Core;

/// <summary>The player's levels, from 1 to the number of rows. Row 1 is the step from level 1 to level 2, and so on; row 0 is where everyone starts.</summary>
public sealed class PlayerLevelProgression
{
    /// <summary>What one level needs and gives.</summary>
    public sealed class ProgressionData
    {
        public int Level;

        /// <summary>Experience from the level before.</summary>
        public int RequiredXp;
        public RewardDto Rewards = new();

        /// <summary>The quest list that holds from this level on; null or empty: the one before goes on.</summary>
        public string? DailyQuestListId;
        public string? WeeklyQuestListId;
    }

    public ProgressionData[] Progression = [];

    /// <summary>Experience from this level to the next; 0 at the last one.</summary>
    public int RequiredXpForLevel(int level) => level == Progression.Length ? 0 : Progression[Valid(level)].RequiredXp;

    /// <summary>Experience from the very start up to this level.</summary>
    public int TotalXpForLevel(int level) => Progression.Take(Valid(level)).Sum(row => row.RequiredXp);

    /// <summary>Where there is nothing left to reach.</summary>
    public int GetMaxLevel() => Progression[^1].Level;

    public string DailyQuestListName(int level) => LastNamed(level, row => row.DailyQuestListId) ?? "ID_List_0_DailyList1";

    public string WeeklyQuestListName(int level) => LastNamed(level, row => row.WeeklyQuestListId) ?? "ID_List_16_WeeklyList1";

    string? LastNamed(int level, Func<ProgressionData, string?> list) =>
        Progression.Take(Valid(level)).Select(list).LastOrDefault(id => !string.IsNullOrEmpty(id));

    int Valid(int level) => level >= 1 && level <= Progression.Length ? level : throw new IndexOutOfRangeException("Invalid Level");
}
