/*
 * Tops up one fixed leaderboard with made-up players and offers small helpers for aliases, scores
 * and property dictionaries. PopulateLeaderboardWithMockData counts the rows through
 * BotSystem.Rows, creates the missing players one by one through BotSystem.Create and logs each
 * into its report. BotSystem.Create in turn uses SetCurrentUserAlias, so a change to how aliases
 * are stored affects the bots as well.
 */
using System.Globalization;
using System.Text;
using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Developer;

/// <summary>Fills the board "Test1" and reports on it.</summary>
public static class MockDataCreator
{
    /// <summary>The public statistic with the name that a player is shown by.</summary>
    public const string Alias = "alias";

    /// <summary>
    /// Both alphabets leave out i, l and o, which are easily taken for digits.
    /// </summary>
    const string Board = "Test1", Lower = "abcdefghjkmnpqrstuvwxyz", Upper = "ABCDEFGHJKMNPQRSTUVWXYZ", Digits = "0123456789";
    const int MostRows = 100;

    /// <param name="maxScore">is never reached</param>
    public static async Task<string> PopulateLeaderboardWithMockData(LiveOpsContext context, int minRowCount, int minScore, int maxScore, Random random)
    {
        // The loop counts on from here: with 12 rows and a minimum of 20 it makes 8 players, and
        // with 20 or more none.
        int rowCount = (await BotSystem.Rows(context, Board, MostRows)).Count;
        var report = new StringBuilder().Append("PopulateLeaderboardWithMockData() ...\n\n").Append($"* Before, rowCount={rowCount}\n");
        for (; rowCount < minRowCount; rowCount++)
        {
            var (alias, score) = (CreateNewRandomAlias("User", random), random.Next(minScore, maxScore));
            await BotSystem.Create(context, Board, alias, score);
            report.Append($"* During, Created Mock User. Alias={alias}, score:{score}\n");
        }
        // Asks the backend again instead of printing the loop's counter, so the report shows what
        // the board really holds.
        return report.Append($"* After, rowCount={(await BotSystem.Rows(context, Board, MostRows)).Count}\n\n\n").ToString();
    }

    /// <summary>Such as User_kQ_407, of letters that nobody takes for another one.</summary>
    public static string CreateNewRandomAlias(string prefix, Random random)
    {
        // Gives 23 × 23 × 1,000 = 529,000 names for a prefix. Nothing checks for repeats, so two
        // players may get the same one.
        char Any(string signs) => signs[random.Next(signs.Length)];
        return $"{prefix}_{Any(Lower)}{Any(Upper)}_{Any(Digits)}{Any(Digits)}{Any(Digits)}";
    }

    /// <summary>
    /// Whose alias is set depends on the statistics passed in, which BotSystem.Create gets with the
    /// new player's token.
    /// </summary>
    public static Task SetCurrentUserAlias(IHostedStatistics statistics, string alias) => statistics.SetStatistics("public", new() { [Alias] = alias });

    /// <summary>What a player is shown by; a new name for who has none.</summary>
    public static async Task<string> GetCurrentUserAlias(LiveOpsContext context, long playerId, Random random) =>
        (await context.Statistics.GetStatistics("client", "public", "player", playerId)).GetValueOrDefault(Alias) ?? CreateNewRandomAlias("User", random);

    /// <summary>Boards hold whole numbers.</summary>
    public static int GetRoundedScore(double score) => (int)score;

    /// <summary>
    /// A missing key throws instead of giving null, so callers needn't check the result.
    /// </summary>
    public static string GetValueInPropertiesDictionary(Dictionary<string, string> properties, string key) =>
        properties.TryGetValue(key, out string? value) ? value : throw new KeyNotFoundException("GetValueFromPropertiesDictionary() failed.");

    /// <summary>
    /// Changes the dictionary passed in, adding or overwriting the key, and returns that same one,
    /// not a copy.
    /// </summary>
    public static Dictionary<string, string> SetValueInPropertiesDictionary(Dictionary<string, string> properties, string key, int value)
    {
        properties[key] = value.ToString(CultureInfo.InvariantCulture);
        return properties;
    }
}
