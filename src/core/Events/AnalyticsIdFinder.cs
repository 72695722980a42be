namespace Kestro.Core;

/// <summary>The words in which news speak of money, things and matches, so that whoever counts them finds all that are alike.</summary>
public static class AnalyticsIdFinder
{
    // Whether a piece is locked.
    public const string NonTagged = "Non-Tagged";
    public const string Blocked = "Blocked";

    // What has happened to a thing.
    public const string Earned = "Earned";
    public const string Used = "Used";
    /// <summary>Melted down for another piece.</summary>
    public const string Consumed = "Consumed";
    public const string LevelUp = "Level-Up";
    /// <summary>Locked or marked as a favourite, or no longer.</summary>
    public const string Tagged = "Tagged";

    // What was paid for.
    public const string GearBoxAccelerated = "LootBoxSpeedUp";
    public const string TryAgain = "TryAgain";
    public const string BattlePassPremium = "BattlePassPremium";
    public const string BattlePassElite = "BattlePassElite";

    // How a cast has ended that was none.
    public const string QuitLurePhase = "Quit|Lure_Phase";
    public const string QuitCastPhase = "Quit|Cast_Phase";
    /// <summary>The player wanted it, and the server didn't.</summary>
    public const string RefusedCastPhase = "Refused|Cast_Phase";
}
