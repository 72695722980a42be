/*
 * Reads the sheet once, in the constructor, and keeps which keys have an English text and in which
 * row each stands; the texts themselves aren't kept. Whatever is wrong with a heading or a row
 * goes to the shared Mistakes and reading goes on, so one run tells of many faults. Only a wrong
 * start of the heading row ends it early: then Has finds no key and Unfinished stays empty.
 */
using System.Text;
using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>The sheet with every text of the game: key, type, description, then one column a language.</summary>
sealed class TermSheet
{
    public const string File = "terms.csv";

    const int First = 3; // column with texts: English, which all others are translated from

    readonly Dictionary<string, int> lines = [];

    public TermSheet(string folder, Mistakes mistakes)
    {
        Path = System.IO.Path.Combine(folder, File);
        var rows = System.IO.File.Exists(Path) ? Csv.Read(System.IO.File.ReadAllText(Path)) : [];
        if (rows.Count == 0 || rows[0].Cells is not ["Key", "Type", "Desc", "English", ..])
        {
            mistakes.Add(File, "its first columns should be Key, Type, Desc and English, followed by the other languages");
            return;
        }
        string[] headings = rows[0].Cells;
        CheckHeadings(headings, mistakes);
        // One counter a column, at the same index as its heading. Those before the first language
        // stay 0, so Unfinished never names them.
        int[] missing = new int[headings.Length];
        foreach (var (line, cells) in rows.Skip(1))
        {
            string place = $"{File} row {line}";
            // Only the first case that fits is told. A row with too many cells, without English or
            // with a repeated key doesn't count as untranslated either.
            if (cells.Length > headings.Length) mistakes.Add(place, $"it has {cells.Length} cells under {headings.Length} headings");
            else if (cells.Length <= First || cells[First] == "") mistakes.Add(place, $"'{cells[0]}' has no text in English");
            else if (!lines.TryAdd(cells[0], line)) mistakes.Add(place, $"'{cells[0]}' stands in row {lines[cells[0]]} already");
            else
                for (int i = First; i < headings.Length; i++)
                    if (i >= cells.Length || cells[i] == "") missing[i]++;
                    else if (Values(cells[i]) is var values && (values < 0 || values != Values(cells[First])))
                        mistakes.Add(place, $"'{cells[0]}' has other places for values in {headings[i]} than in English, or a broken one");
        }
        Unfinished = [.. headings.Zip(missing).Where(column => column.Second > 0)
            .Select(column => $"{column.First}: {column.Second} of {lines.Count} texts are still to be translated. Until then they are shown in English.")];
    }

    /// <summary>A sentence for each language that lacks some texts.</summary>
    public IReadOnlyList<string> Unfinished { get; } = [];

    static void CheckHeadings(string[] headings, Mistakes mistakes)
    {
        var codes = new HashSet<string>();
        foreach (string heading in headings[First..])
            if (LanguageCode.Of(heading) is not { } code) mistakes.Add(File, $"'{heading}' over a column is no language: write its English name, or its code, such as de");
            else if (!codes.Add(code)) mistakes.Add(File, $"{heading} has two columns");
    }

    public string Path { get; }

    public bool Has(string key) => lines.ContainsKey(key);

    /// <summary>How many values a text such as "{0} of {1}" takes; -1 if its braces are broken.</summary>
    static int Values(string text)
    {
        // The count is the highest index plus one: "{1} of {0}" gives 2 just like "{0} of {1}", so
        // a translation may change the order. English is compared with itself, too, and so is
        // caught only when it gives -1.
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
