/*
 * Gives the achievement counts the shape in which they are stored as a player statistic, one entry
 * for each type counted so far.
 */
using System.Text.Json.Serialization;

namespace Kestro.Runtime.Account;

/// <summary>
/// The names also build text keys and picture paths, so renaming one loses its texts and medal.
/// </summary>
public enum Achivementtype
{
    Tutorial_Complete = 0,
    Catch_Fish = 1,
    Any_Gear_Upgrade = 2,
    Unlock_All_FirstSpot = 3,
    Recive_LegendaryGear = 4,
}

/// <summary>How far the player is with one achievement.</summary>
public sealed class Achivementdata
{
    [JsonPropertyName("achivementtype")] public Achivementtype Type;
    public List<string> Parames = [];
    public int Amount;
}

/// <summary>The statistic "AchievementStats".</summary>
public sealed class AchievementsDto
{
    [JsonPropertyName("achivementprogress")] public List<Achivementdata> Progress = [];
}
