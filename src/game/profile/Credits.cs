using System.Text.RegularExpressions;

namespace Kestro.Runtime.Profile;

public enum CreditKind { Heading, Author, Text }

/// <summary>A block of the credits.</summary>
/// <param name="Text">a heading, an author, or a paragraph</param>
/// <param name="Work">what an author has made</param>
public sealed record Credit(CreditKind Kind, string Text, string Work = "", string Licence = "");

/// <summary>Reads the list of all whose work is in the game, so that nobody on it can be missing on the screen.</summary>
public static partial class Credits
{
    public static IReadOnlyList<Credit> Read(string markdown)
    {
        var credits = new List<Credit>();
        string[] lines = [.. markdown.ReplaceLineEndings("\n").Split('\n').Select(line => line.Trim())];
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i];
            if (line == "" || line.StartsWith("<!--") || IsRule(line)) continue;
            if (line.StartsWith('#')) credits.Add(new(CreditKind.Heading, Plain(line.TrimStart('#'))));
            else if (!line.StartsWith('|')) credits.Add(new(CreditKind.Text, Plain(line)));
            else if (i + 1 >= lines.Length || !IsRule(lines[i + 1])) credits.Add(ReadRow(line)); // the row above a rule names the columns
        }
        return credits;
    }

    static bool IsRule(string line) => line.StartsWith("|-") || line.StartsWith("| -");

    /// <summary>Works with their author and licence, or, in two columns, libraries with their licence.</summary>
    static Credit ReadRow(string line) => line.Trim('|').Split('|').Select(Plain).ToArray() switch
    {
        [var work, var author, var licence, ..] => new(CreditKind.Author, author, WithoutFiles(work), WithoutFiles(licence)),
        [var library, var licence] => new(CreditKind.Author, library, "", licence),
        var other => new(CreditKind.Text, string.Join(" ", other)),
    };

    /// <summary>Names of files stand behind a colon.</summary>
    static string WithoutFiles(string cell) => cell.Split(": ")[0];

    /// <summary>Without the signs by which a reader of the file sees names of files and links.</summary>
    static string Plain(string text) => Marks().Replace(text, "$1").Trim().TrimStart('*').Trim();

    [GeneratedRegex(@"`([^`]*)`|\[([^\]]*)\]\([^)]*\)")]
    private static partial Regex Marks();
}
