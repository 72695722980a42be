using System.Text;
using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>The sheet with every text of the game: key, type, description, then one column a language.</summary>
sealed class TermSheet
{
    public const string File = "terms.csv";

    readonly Dictionary<string, int> lines = [];

    public TermSheet(string folder, Mistakes mistakes)
    {
        Path = System.IO.Path.Combine(folder, File);
        var rows = System.IO.File.Exists(Path) ? Csv.Read(System.IO.File.ReadAllText(Path)) : [];
        if (rows.Count == 0 || rows[0].Cells is not ["Key", "Type", "Desc", _, ..])
        {
            mistakes.Add(File, "its first columns should be Key, Type and Desc, followed by the languages");
            return;
        }
        string[] headings = rows[0].Cells;
        foreach (var (line, cells) in rows.Skip(1))
        {
            string place = $"{File} row {line}";
            if (cells.Length != headings.Length) mistakes.Add(place, $"it has {cells.Length} cells under {headings.Length} headings");
            else if (!lines.TryAdd(cells[0], line)) mistakes.Add(place, $"'{cells[0]}' stands in row {lines[cells[0]]} already");
            else
                for (int i = 3; i < cells.Length; i++)
                    if (cells[i].Length == 0) mistakes.Add(place, $"'{cells[0]}' has no text in {headings[i]}");
                    else if (Values(cells[i]) is var values && (values < 0 || values != Values(cells[3])))
                        mistakes.Add(place, $"'{cells[0]}' has other places for values in {headings[i]} than in {headings[3]}, or a broken one");
        }
    }

    public string Path { get; }

    public bool Has(string key) => lines.ContainsKey(key);

    /// <summary>How many values a text such as "{0} of {1}" takes; -1 if its braces are broken.</summary>
    static int Values(string text)
    {
        try
        {
            return CompositeFormat.Parse(text).MinimumArgumentCount;
        }
        catch (FormatException)
        {
            return -1;
        }
    }
}
