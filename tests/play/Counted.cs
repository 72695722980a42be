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
        string[] found = [.. Read(data).Where(line => names.Contains(NameOf(line)))];
        for (int i = 0; i < Math.Max(found.Length, expected.Length); i++)
        {
            var (line, wanted) = (found.ElementAtOrDefault(i) ?? "nothing", expected.ElementAtOrDefault(i) ?? "nothing");
            if (!FileSystemName.MatchesSimpleExpression(wanted, line, ignoreCase: false)) throw new ScriptException($"event {i + 1} should be\n{wanted}\nand is\n{line}\nAll of them:\n{string.Join('\n', found)}");
        }
    }

    public static bool HasFile(string data) => File.Exists(Path.Combine(data, EventFile.Name));

    static string NameOf(string line) => line.Split(' ')[0];

    /// <summary>fishingTripStart {"destination_id":"0", ...}</summary>
    static IEnumerable<string> Read(string data)
    {
        if (!HasFile(data)) yield break;
        foreach (string text in File.ReadLines(Path.Combine(data, EventFile.Name)))
        {
            using var line = JsonDocument.Parse(text);
            yield return $"{line.RootElement.GetProperty("name").GetString()} {line.RootElement.GetProperty("values").GetRawText()}";
        }
    }
}
