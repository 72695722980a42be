using System.Text.Json;

namespace Kestro.Server.Content;

/// <summary>The JSON files in configuration/. Designers may comment them; what goes out is plain JSON.</summary>
static class ConfigurationDocuments
{
    const string Folder = "configuration";

    static readonly JsonDocumentOptions Written = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static Dictionary<string, string> Read(string folder, Mistakes mistakes) =>
        Files(folder, Folder, SearchOption.TopDirectoryOnly)
            .ToDictionary(file => Path.GetFileNameWithoutExtension(file), file => Read(folder, file, mistakes));

    /// <summary>The versions for tests, in configuration/trials/TRIAL/COHORT/.</summary>
    public static List<DocumentVariant> ReadVariants(string folder, Mistakes mistakes)
    {
        var variants = new List<DocumentVariant>();
        string trials = Path.Combine(Folder, "trials");
        foreach (string file in Files(folder, trials, SearchOption.AllDirectories))
        {
            string[] place = Path.GetRelativePath(Path.Combine(folder, trials), file).Split(Path.DirectorySeparatorChar);
            if (place is [var trial, var cohort, var name])
                variants.Add(new(trial, cohort, Path.GetFileNameWithoutExtension(name), Read(folder, file, mistakes)));
            else
                mistakes.Add(Path.GetRelativePath(folder, file), "this isn't in a folder for a trial and in one for a cohort");
        }
        return variants;
    }

    static IEnumerable<string> Files(string folder, string part, SearchOption depth) =>
        Directory.Exists(Path.Combine(folder, part))
            ? Directory.EnumerateFiles(Path.Combine(folder, part), "*.json", depth).Order(StringComparer.Ordinal)
            : [];

    static string Read(string folder, string file, Mistakes mistakes)
    {
        try
        {
            using var document = JsonDocument.Parse(File.ReadAllText(file), Written);
            return JsonSerializer.Serialize(document.RootElement);
        }
        catch (JsonException e)
        {
            mistakes.Add($"{Path.GetRelativePath(folder, file)} row {e.LineNumber + 1}", "this is no JSON: " + e.Message);
            return "";
        }
    }
}

/// <summary>A version of a configuration document for the players of one cohort of a trial.</summary>
public sealed record DocumentVariant(string Trial, string Cohort, string Name, string Text);
