using System.Globalization;
using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>A CSV file of the content folder. Columns are found by their heading, in any order.</summary>
sealed class Table
{
    readonly string[] headings;
    readonly HashSet<string> read = [];
    readonly Mistakes mistakes;

    public string Name { get; }
    public List<Row> Rows { get; } = [];

    public Table(string folder, string name, Mistakes mistakes)
    {
        Name = name;
        this.mistakes = mistakes;
        string path = Path.Combine(folder, name);
        var sheet = File.Exists(path) ? Csv.Read(File.ReadAllText(path)) : [];
        headings = sheet.Count > 0 ? sheet[0].Cells : [];
        if (sheet.Count == 0) mistakes.Add(name, "there is no such table, or it is empty");
        foreach (var row in sheet.Skip(1))
        {
            if (row.Cells.Length != headings.Length)
                mistakes.Add($"{name} row {row.Line}", $"it has {row.Cells.Length} cells under {headings.Length} headings");
            else Rows.Add(new Row(this, row));
        }
    }

    /// <summary>Says which columns nobody has asked for: a heading with a slip of the pen would otherwise go unnoticed.</summary>
    public void ReportUnread()
    {
        foreach (string heading in headings.Where(h => Rows.Count > 0 && !read.Contains(h)))
            mistakes.Add(Name, $"nothing reads the column '{heading}'");
    }

    /// <summary>One row, cell by cell. A cell that holds something else than it should is reported and counts as nothing.</summary>
    public sealed class Row(Table table, CsvRow row)
    {
        public string Place => $"{table.Name} row {row.Line}";

        public void Wrong(string text) => table.mistakes.Add(Place, text);

        /// <summary>The cell's text; empty if the table has no such column.</summary>
        public string Text(string column)
        {
            table.read.Add(column);
            int i = Array.IndexOf(table.headings, column);
            return i < 0 ? "" : row.Cells[i].Trim();
        }

        /// <summary>The cell's text, which may be missing only together with the whole column.</summary>
        string Filled(string column) => table.headings.Contains(column) ? Need(column) : "";

        /// <summary>A text that must be there.</summary>
        public string Need(string column)
        {
            string text = Text(column);
            if (text.Length == 0) Wrong($"'{column}' is empty");
            return text;
        }

        /// <summary>The words of a cell, parted by blanks.</summary>
        public string[] Words(string column) => Text(column).Split(' ', StringSplitOptions.RemoveEmptyEntries);

        /// <summary>Names, each with a number after it: "Near 2 Far 1".</summary>
        public List<(string Name, float Number)> Pairs(string column) => Pairs(column, Text(column));

        public List<(string Name, float Number)> Pairs(string column, string text)
        {
            string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length % 2 != 0) Wrong($"each name in '{column}' has a number after it");
            return [.. words.Chunk(2).Where(pair => pair.Length == 2).Select(pair => (pair[0], Parse(column, pair[1], 0f, float.TryParse)))];
        }

        public int Whole(string column) => Parse(column, Filled(column), 0, int.TryParse);

        /// <summary>How much of something a row gives or costs; an empty cell is none.</summary>
        public int Amount(string column) => Parse(column, Text(column), 0, int.TryParse);

        /// <summary>A number, never below 0; 40% is 0.4.</summary>
        public float Number(string column)
        {
            string text = Filled(column);
            return text.EndsWith('%') ? Parse(column, text[..^1], 0f, float.TryParse) / 100 : Parse(column, text, 0f, float.TryParse);
        }

        public bool Yes(string column) => Text(column) is "yes" || Text(column) is not ("" or "no") && Refuse(column, "yes or no", false);

        /// <summary>Two numbers with a dash between them; one number is a range of its own.</summary>
        public (int Min, int Max) Range(string column)
        {
            string[] ends = Text(column).Split('-');
            int min = Parse(column, ends[0], 0, int.TryParse), max = Parse(column, ends[^1], 0, int.TryParse);
            if (ends.Length > 2 || ends.Contains("") || min > max) Refuse(column, "a range such as 10-20", 0);
            return (min, max);
        }

        /// <summary>A member of an enumeration, by its name.</summary>
        public T One<T>(string column) where T : struct, Enum => One<T>(column, Need(column));

        public T One<T>(string column, string name) where T : struct, Enum =>
            Enum.TryParse(name, out T value) && Enum.IsDefined(value) && !char.IsDigit(name[0]) ? value
            : name.Length == 0 ? default : Refuse(column, $"a {typeof(T).Name}", default(T), name);

        delegate bool Parser<T>(string text, NumberStyles style, IFormatProvider culture, out T value);

        T Parse<T>(string column, string text, T nothing, Parser<T> parser) =>
            text.Length == 0 ? nothing
            : parser(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out T? value) ? value
            : Refuse(column, "a number", nothing, text);

        T Refuse<T>(string column, string expected, T instead, string? text = null)
        {
            Wrong($"'{column}' should be {expected}, not '{text ?? Text(column)}'");
            return instead;
        }
    }
}
