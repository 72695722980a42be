/*
 * Parses the text of a numbers file into named tables whose cells stay strings until they are
 * asked for. Table splits the text into parts and rows, and TableRow finds a cell by its column
 * name and converts it. Format errors name the line and part, so that whoever edits the file can
 * find the spot.
 */
using System.Globalization;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// A text file with tables: <c>[fish]</c> begins one, its first row names the columns, cells are parted by |, # begins a comment.
/// </summary>
sealed class Table
{
    readonly Dictionary<string, List<TableRow>> parts = [];

    public Table(string text)
    {
        string part = "";
        string[]? columns = null;
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            // Counts blank lines and comments too, to match what an editor shows.
            number++;
            // Trim also removes the carriage return that Windows line ends leave after the split.
            string content = line.Split('#')[0].Trim();
            if (content == "") continue;
            if (content[0] == '[')
            {
                (part, columns) = (content.Trim('[', ']'), null);
                // A part that appears twice keeps only the rows of its last appearance.
                parts[part] = [];
                continue;
            }
            string[] cells = [.. content.Split('|').Select(cell => cell.Trim())];
            // Null means that a part has just begun, so this row holds its column names.
            if (columns == null) columns = cells;
            else parts[part].Add(new TableRow(part, number, columns, cells));
        }
    }

    public IReadOnlyList<TableRow> this[string part] => parts.TryGetValue(part, out var rows) ? rows : throw new FormatException($"There is no [{part}]");
}

sealed class TableRow(string part, int number, string[] columns, string[] cells)
{
    public string this[string column]
    {
        get
        {
            int index = Array.IndexOf(columns, column);
            // A row may be shorter than its header: that fails only when a missing cell is read.
            return index >= 0 && index < cells.Length ? cells[index] : throw new FormatException($"Line {number}, [{part}]: there is no '{column}'");
        }
    }

    public float Number(string column) => Parse(this[column], column);

    /// <summary>Numbers with spaces between them.</summary>
    public float[] Numbers(string column) => [.. this[column].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => Parse(word, column))];

    /// <summary>
    /// The invariant culture keeps 1.5 the same number on every system, whatever its decimal sign.
    /// </summary>
    float Parse(string word, string column) => float.TryParse(word, CultureInfo.InvariantCulture, out float value)
        ? value
        : throw new FormatException($"Line {number}, [{part}], {column}: '{word}' isn't a number");
}
