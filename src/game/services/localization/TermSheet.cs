using Kestro.Core;

namespace Kestro.Runtime.Services;

/// <summary>A sheet of terms: a row each, with key, type, description, and the text in each language under the language's name.</summary>
sealed class TermSheet
{
    readonly Dictionary<string, Dictionary<string, string>> texts = [];

    /// <summary>Throws a <see cref="FormatException"/> if this is no sheet of terms.</summary>
    public TermSheet(string csv)
    {
        var rows = Csv.Read(csv);
        if (rows is not [var head, _, ..] || head.Cells is not ["Key", "Type", "Desc" or "Description", _, ..])
            throw new FormatException("Bad Spreadsheet Format.\nFirst columns should be 'Key', 'Type' and 'Desc'");
        Languages = [.. head.Cells[3..].Select(name => name.Trim())];
        foreach (string language in Languages) texts[language] = [];
        foreach (var row in rows.Skip(1))
            for (int i = 3; i < row.Cells.Length && i < head.Cells.Length; i++)
                if (row.Cells[i] != "") texts[Languages[i - 3]][row.Cells[0]] = row.Cells[i];
    }

    public List<string> Languages { get; }
    public IEnumerable<string> Keys => texts.Values.SelectMany(language => language.Keys).Distinct();

    /// <summary>The key's text; the first language's if this one lacks it.</summary>
    public string? Find(string key, string language) =>
        texts.GetValueOrDefault(language)?.GetValueOrDefault(key) ?? texts[Languages[0]].GetValueOrDefault(key);

    /// <summary>Takes over another sheet's texts in place of the same keys' own; the others stay.</summary>
    public void Merge(TermSheet newer)
    {
        foreach (string language in newer.Languages)
        {
            if (!texts.TryGetValue(language, out var known))
            {
                texts[language] = known = [];
                Languages.Add(language);
            }
            foreach (var (key, text) in newer.texts[language]) known[key] = text;
        }
    }
}
