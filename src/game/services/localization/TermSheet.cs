using Kestro.Core;

namespace Kestro.Runtime.Services;

/// <summary>A sheet of terms: a row each, with key, type, description, and the text in each language. A language may lack any of them.</summary>
sealed class TermSheet
{
    /// <summary>By the language's code, then by the key.</summary>
    readonly Dictionary<string, Dictionary<string, string>> texts = [];

    /// <summary>Throws a <see cref="FormatException"/> if this is no sheet of terms.</summary>
    public TermSheet(string csv)
    {
        var rows = Csv.Read(csv);
        if (rows is not [var head, _, ..] || head.Cells is not ["Key", "Type", "Desc" or "Description", _, ..])
            throw new FormatException("Bad Spreadsheet Format.\nFirst columns should be 'Key', 'Type' and 'Desc'");
        string[] columns = [.. head.Cells[3..].Select(heading => LanguageCode.Of(heading) ?? heading.Trim())];
        Languages = [.. columns.Distinct().Where(language => language != "")]; // spreadsheets like to add empty columns
        foreach (string language in Languages) texts[language] = [];
        foreach (var row in rows.Skip(1))
            foreach (var (language, text) in columns.Zip(row.Cells.Skip(3)))
                if (text != "" && language != "") texts[language][row.Cells[0]] = text;
    }

    /// <summary>Their codes.</summary>
    public List<string> Languages { get; }
    public IEnumerable<string> Keys => texts.Values.SelectMany(language => language.Keys).Distinct();

    /// <summary>The key's text, in English as long as it isn't translated.</summary>
    public string? Find(string key, string language) => FindIn(language, key) ?? FindIn(LanguageCode.English, key) ?? FindIn(Languages[0], key);

    /// <summary>Nothing if this very language lacks it.</summary>
    public string? FindIn(string language, string key) => texts.GetValueOrDefault(language)?.GetValueOrDefault(key);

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
