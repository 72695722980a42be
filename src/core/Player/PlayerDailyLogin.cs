namespace Kestro.Core;

/// <summary>How far a player has come in the week of daily-login rewards.</summary>
public sealed class PlayerDailyLogin
{
    /// <summary>Days of this week that were reached.</summary>
    public int Streak;
    public int BreaksUsed;

    /// <summary>Unix milliseconds; -1 for never.</summary>
    public long LastLoginAt = -1;
    public bool RestartNextDay;

    /// <summary>Days of this week, from 1, whose rewards were collected.</summary>
    public List<int> RewardsCollected = [];

    /// <summary>The reward table of this week.</summary>
    public string DailyLoginRewardsId = "ID_WeeklyLogin_0";

    /// <summary>Tables that have had their turn since all of them had.</summary>
    public List<string> DailyLoginRewardsUsed = [];

    /// <summary>Rewards of the week before that wait to be collected.</summary>
    public RewardDto? LastWeekRewards;

    public DateTimeOffset LastLoginAtDate => DateTimeOffset.FromUnixTimeMilliseconds(LastLoginAt);

    /// <summary>One more day of this week.</summary>
    public void IncreaseStreak(DateTimeOffset now)
    {
        Streak++;
        LastLoginAt = now.ToUnixTimeMilliseconds();
    }

    /// <summary>
    /// Begins a new week with a new reward table. Each table has its turn before one comes again; one without a weight never has.
    /// </summary>
    public void RestartWeek(IReadOnlyList<(string Id, int Weight)> allDailyRewards, DateTimeOffset now, Random random)
    {
        List<string> used = [.. DailyLoginRewardsUsed, DailyLoginRewardsId];
        if (allDailyRewards.All(table => table.Weight <= 0 || used.Contains(table.Id))) used.Clear();
        DailyLoginRewardsId = GetRandomReward(allDailyRewards.Where(table => !used.Contains(table.Id)), random);
        DailyLoginRewardsUsed = used;
        RewardsCollected = [];
        RestartNextDay = false;
        Streak = 1;
        BreaksUsed = 0;
        LastLoginAt = now.ToUnixTimeMilliseconds();
    }

    /// <summary>A table's id, drawn by weight.</summary>
    public static string GetRandomReward(IEnumerable<(string Id, int Weight)> availableRewards, Random random)
    {
        var tables = availableRewards.Where(table => table.Weight > 0).ToList();
        int left = random.Next(tables.Sum(table => table.Weight));
        return tables.First(table => (left -= table.Weight) < 0).Id;
    }
}
