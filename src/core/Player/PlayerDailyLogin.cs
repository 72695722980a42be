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

    public DateTimeOffset LastLoginAtDate => DateTimeOffset.FromUnixTimeMilliseconds(LastLoginAt);
}
