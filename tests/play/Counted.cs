/*
 * Turns the game's event file, one JSON object to a line, into texts of a name, a space and the
 * raw values. Compare holds these in order against a list of patterns, and Purse adds up the
 * transactions among them. Both get their lines from Read and tell events apart by NameOf.
 */
using System.IO.Enumeration;
using System.Text.Json;
using Kestro.Runtime.Analytics;

namespace Kestro.Play;

/// <summary>What the game has counted, held against a list of what it should have.</summary>
static class Counted
{
    /// <summary>In the list * stands for anything. Events that it doesn't name at all aren't compared.</summary>
    public static void Compare(string data, string list)
    {
        string[] expected = [.. File.ReadLines(list).Where(line => line != "" && !line.StartsWith('#'))];
        var names = expected.Select(NameOf).ToHashSet();
        // Names are compared literally here, so a * belongs in the values and not in the name.
        string[] found = [.. Read(data).Where(line => names.Contains(NameOf(line)))];
        // Runs to the longer of the two, so that a missing or surplus event shows up too: with 2
        // found and 3 expected, the third pattern meets "nothing".
        for (int i = 0; i < Math.Max(found.Length, expected.Length); i++)
        {
            var (line, wanted) = (found.ElementAtOrDefault(i) ?? "nothing", expected.ElementAtOrDefault(i) ?? "nothing");
            // Besides *, a ? stands for one character and a backslash escapes the next, so a
            // backslash in the values must be doubled in the list.
            if (!FileSystemName.MatchesSimpleExpression(wanted, line, ignoreCase: false))
                throw new ScriptException($"event {i + 1} should be\n{wanted}\nand is\n{line}\nAll of them:\n{string.Join('\n', found)}");
        }
    }

    public static bool HasFile(string data) => File.Exists(Path.Combine(data, EventFile.Name));

    /// <summary>What all transactions have brought and taken: coins, platinum and tickets.</summary>
    public static long[] Purse(string data)
    {
        long[] sum = [0, 0, 0];
        foreach (string line in Read(data).Concat(Read(data, ".old")).Where(line => NameOf(line) == "transaction"))
        {
            using var deal = JsonDocument.Parse(line[line.IndexOf('{')..]);
            // The place in this array is the place in the sum: 100 soft_earned and 30 soft_spent
            // add 70 to sum[0].
            foreach (var (i, currency) in new[] { "soft", "hard", "tickets" }.Index()) sum[i] += Amount($"{currency}_earned") - Amount($"{currency}_spent");
            long Amount(string name) => deal.RootElement.TryGetProperty(name, out var amount) ? amount.GetInt64() : 0;
        }
        return sum;
    }

    static string NameOf(string line) => line.Split(' ')[0];

    /// <summary>fishingTripStart {"destination_id":"0", ...}</summary>
    static IEnumerable<string> Read(string data, string suffix = "")
    {
        string path = Path.Combine(data, EventFile.Name) + suffix;
        // A file that isn't there counts as one without events, so Purse can ask for ".old"
        // regardless.
        if (!File.Exists(path)) yield break;
        foreach (string text in File.ReadLines(path))
        {
            using var line = JsonDocument.Parse(text);
            // The values keep the spacing and order they have in the file, and a pattern has to
            // follow them.
            yield return $"{line.RootElement.GetProperty("name").GetString()} {line.RootElement.GetProperty("values").GetRawText()}";
        }
    }
}
