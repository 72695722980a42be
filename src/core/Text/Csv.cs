using System.Text;

namespace Kestro.Core;

/// <summary>One row of a comma-separated sheet, with the line of the text that it begins on (the first is 1).</summary>
public readonly record struct CsvRow(int Line, string[] Cells);

/// <summary>Reads comma-separated sheets as spreadsheets write them: a quoted cell may hold commas, lines and doubled quotes.</summary>
public static class Csv
{
    /// <summary>Every row that holds anything, the heading row included.</summary>
    public static List<CsvRow> Read(string text)
    {
        var rows = new List<CsvRow>();
        var cells = new List<string>();
        var cell = new StringBuilder();
        int line = 1, start = 1;
        bool quoted = false;

        for (int i = text.StartsWith('\uFEFF') ? 1 : 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == '\n') line++;
            if (quoted)
            {
                if (c != '"') cell.Append(c);
                else if (i + 1 < text.Length && text[i + 1] == '"') cell.Append(text[++i]);
                else quoted = false;
            }
            else if (c == '"') quoted = true;
            else if (c == ',') EndCell();
            else if (c == '\n') EndRow();
            else if (c != '\r') cell.Append(c);
        }
        EndRow();
        return rows;

        void EndCell()
        {
            cells.Add(cell.ToString());
            cell.Clear();
        }

        void EndRow()
        {
            EndCell();
            if (cells.Exists(c => c.Length > 0)) rows.Add(new CsvRow(start, [.. cells]));
            cells.Clear();
            start = line;
        }
    }
}
