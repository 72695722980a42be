using Kestro.Core;

namespace Kestro.Runtime.App;

/// <summary>The game's texts by their keys, from the sheet that designers edit.</summary>
sealed class Terms(string sheet)
{
    readonly Dictionary<string, string> texts = Csv.Read(File.ReadAllText(sheet)).Skip(1).ToDictionary(row => row.Cells[0], row => row.Cells[3]);

    /// <summary>What has no text shows its key, so that the gap is seen.</summary>
    public string this[string key] => texts.GetValueOrDefault(key, key);
}
