using System.Text.Json;

namespace Kestro.Server.Content;

/// <summary>The JSON files in configuration/. Designers may comment them; what goes out is plain JSON.</summary>
static class ConfigurationDocuments
{
    const string Folder = "configuration";

    static readonly JsonDocumentOptions Written = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static Dictionary<string, string> Read(string folder, Mistakes mistakes)
    {
        var documents = new Dictionary<string, string>();
        foreach (string path in Directory.EnumerateFiles(Path.Combine(folder, Folder), "*.json").Order(StringComparer.Ordinal))
        {
            try
            {
                using var document = JsonDocument.Parse(File.ReadAllText(path), Written);
                documents[Path.GetFileNameWithoutExtension(path)] = JsonSerializer.Serialize(document.RootElement);
            }
            catch (JsonException e)
            {
                mistakes.Add($"{Folder}/{Path.GetFileName(path)} row {e.LineNumber + 1}", "this is no JSON: " + e.Message);
            }
        }
        return documents;
    }
}
