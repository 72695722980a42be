using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Kestro.Tests.Contents;

public sealed partial class TermTests
{
    /// <summary>What is written like a term, too: sounds, the settings of the environment, and what the device or a statistic calls something.</summary>
    static readonly string[] OtherBeginnings = ["SND", "KESTRO", "HARD", "FF"], OtherFiles = ["PlayerPrefsIdFinder.cs"];

    /// <summary>What is written like a term in the code stands in the sheet. Otherwise the player reads the key.</summary>
    [Fact]
    public void Every_term_that_the_code_names_has_words()
    {
        string project = Path.GetFullPath(Path.Combine(Here(), "../../../.."));
        var terms = File.ReadLines(Path.Combine(project, "content/terms.csv")).Select(line => line.Split(',')[0]).ToHashSet();
        var missing = from folder in (string[])["src/game", "src/canvas"]
                      from file in Directory.EnumerateFiles(Path.Combine(project, folder), "*.cs", SearchOption.AllDirectories)
                      where !OtherFiles.Contains(Path.GetFileName(file))
                      from named in Key().Matches(File.ReadAllText(file))
                      let key = named.Groups[1].Value
                      where !OtherBeginnings.Contains(key.Split('_')[0]) && !terms.Contains(key) && !terms.Contains(key + "_TITLE") && !terms.Contains(key + "_Title")
                      select $"{Path.GetFileName(file)}: {key}";
        Assert.Empty(missing);
    }

    static string Here([CallerFilePath] string file = "") => file;

    [GeneratedRegex("\"([A-Z][A-Z0-9]*(?:_[A-Za-z0-9]+)+)\"")]
    private static partial Regex Key();
}
