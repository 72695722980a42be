using System.Text.Json;
using System.Text.Json.Nodes;
using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>The JSON files in configuration/. Designers may comment them; what goes out is plain JSON.</summary>
static class ConfigurationDocuments
{
    const string Folder = "configuration";

    static readonly JsonDocumentOptions Written = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The documents that the game asks for, and what it reads them as.</summary>
    static readonly Dictionary<string, Type> Known = new()
    {
        ["LurePhaseConfigs"] = typeof(LurePhaseConfigsDto),
        ["HookPhaseConfigs"] = typeof(HookPhaseConfigsDto),
        ["ReelPhaseConfigs"] = typeof(ReelPhaseConfigsDto),
        ["GlobalConfigs"] = typeof(GlobalConfigsDto),
        ["GameStatusConfig"] = typeof(GameStatusConfigDto),
        ["QuestConfigs"] = typeof(QuestConfigsDto),
        ["ContextualOfferConfig"] = typeof(ContextualMetaListDto),
        ["StoreOffers"] = typeof(OfferMetaListDto),
        ["PromotionalConfigs"] = typeof(PromotionalMetaListDto),
        ["DestinationPackConfigs"] = typeof(DestinationPackMetaListDto),
        ["AdsConfig"] = typeof(AdsConfigDto),
    };

    /// <summary>Those that tables are made into: a file is only needed where they are to say something else.</summary>
    static readonly Dictionary<string, Type> Made = new() { ["TutorialSystem_0.3"] = typeof(TutorialSystemDto) };

    /// <param name="instead">texts that take the place of files, by name</param>
    public static Dictionary<string, string> Read(string folder, IReadOnlyDictionary<string, string> instead, Mistakes mistakes)
    {
        var documents = Files(folder, Folder, SearchOption.TopDirectoryOnly).Where(file => !instead.ContainsKey(Path.GetFileNameWithoutExtension(file)))
            .ToDictionary(file => Path.GetFileNameWithoutExtension(file), file => Read(folder, file, mistakes));
        foreach (var (name, text) in instead) documents[name] = Read(name, () => text, TypeOf(name), mistakes);
        foreach (string name in Known.Keys.Where(name => !documents.ContainsKey(name))) mistakes.Add(Folder, $"there is no {name}.json");
        return documents;
    }

    /// <summary>The versions for tests, in configuration/trials/TRIAL/COHORT/. Their files say only what is different.</summary>
    /// <param name="usual">the documents that hold for everybody else</param>
    public static List<DocumentVariant> ReadVariants(string folder, IReadOnlyDictionary<string, string> usual, Mistakes mistakes)
    {
        var variants = new List<DocumentVariant>();
        string trials = Path.Combine(Folder, "trials");
        foreach (string file in Files(folder, trials, SearchOption.AllDirectories))
        {
            string[] place = Path.GetRelativePath(Path.Combine(folder, trials), file).Split(Path.DirectorySeparatorChar);
            string name = Path.GetFileNameWithoutExtension(file);
            if (place is [var trial, var cohort, _])
                variants.Add(new(trial, cohort, name, Over(usual.GetValueOrDefault(name, ""), Read(folder, file, mistakes))));
            else
                mistakes.Add(NameOf(file, folder), "this isn't in a folder for a trial and in one for a cohort");
        }
        return variants;
    }

    /// <summary>Settings take the usual ones' place one by one, lists as a whole.</summary>
    static string Over(string usual, string written) => usual == "" || written == "" ? written : Over(JsonNode.Parse(usual), JsonNode.Parse(written))!.ToJsonString();

    static JsonNode? Over(JsonNode? usual, JsonNode? written)
    {
        if (usual is not JsonObject settings || written is not JsonObject changes) return written?.DeepClone();
        var all = (JsonObject)settings.DeepClone();
        foreach (var (name, value) in changes) all[name] = Over(settings[name], value);
        return all;
    }

    /// <summary>A JSON file of the content folder as a record; a new one if it can't be read.</summary>
    public static T Read<T>(string folder, string name, Mistakes mistakes) where T : new()
    {
        string text = Read(name, () => File.ReadAllText(Path.Combine(folder, name)), typeof(T), mistakes);
        return text.Length > 0 ? WireJson.Read<T>(text) : new T();
    }

    static IEnumerable<string> Files(string folder, string part, SearchOption depth) =>
        Directory.Exists(Path.Combine(folder, part))
            ? Directory.EnumerateFiles(Path.Combine(folder, part), "*.json", depth).Order(StringComparer.Ordinal)
            : [];

    /// <summary>The same on every system.</summary>
    static string NameOf(string file, string folder) => Path.GetRelativePath(folder, file).Replace(Path.DirectorySeparatorChar, '/');

    static string Read(string folder, string file, Mistakes mistakes) =>
        Read(NameOf(file, folder), () => File.ReadAllText(file), TypeOf(Path.GetFileNameWithoutExtension(file)), mistakes);

    static Type? TypeOf(string name) => Known.GetValueOrDefault(name) ?? Made.GetValueOrDefault(name);

    /// <summary>The file as plain JSON; empty if the game couldn't read it as the record that it should be.</summary>
    static string Read(string place, Func<string> read, Type? type, Mistakes mistakes)
    {
        if (type == null) mistakes.Add(place, "nothing reads a document of this name");
        try
        {
            var document = JsonNode.Parse(read(), null, Written) ?? throw new JsonException("it says nothing");
            string text = document.ToJsonString();
            ReportNegative(document, "", place, mistakes);
            if (type != null && JsonSerializer.Deserialize(text, type, WireJson.Options) is { } record)
                ReportUnknown(document, JsonSerializer.SerializeToNode(record, type, WireJson.Options), "", place, mistakes);
            return text;
        }
        catch (Exception e) when (e is JsonException or IOException)
        {
            mistakes.Add(e is JsonException { LineNumber: { } line } ? $"{place} row {line + 1}" : place, e.Message);
            return "";
        }
    }

    /// <summary>No amount, price, time or chance is below 0.</summary>
    static void ReportNegative(JsonNode? written, string path, string place, Mistakes mistakes)
    {
        if (written is JsonArray list)
            for (int i = 0; i < list.Count; i++) ReportNegative(list[i], $"{path}[{i}]", place, mistakes);
        else if (written is JsonObject settings)
            foreach (var (name, value) in settings) ReportNegative(value, $"{path}.{name}", place, mistakes);
        else if (written is JsonValue && written.GetValueKind() == JsonValueKind.Number && written.GetValue<double>() < 0)
            mistakes.Add(place, $"'{path.TrimStart('.')}' is {written.ToJsonString()}, and can't be below 0");
    }

    /// <summary>Names what the record has no room for: a slip of the pen would otherwise leave a setting at nothing.</summary>
    static void ReportUnknown(JsonNode? written, JsonNode? known, string path, string place, Mistakes mistakes)
    {
        if (written is JsonArray list && known is JsonArray knownList)
            for (int i = 0; i < list.Count; i++) ReportUnknown(list[i], knownList[i], $"{path}[{i}]", place, mistakes);
        if (written is not JsonObject settings || known is not JsonObject knownSettings) return;
        foreach (var (name, value) in settings)
            if (knownSettings.ContainsKey(name)) ReportUnknown(value, knownSettings[name], $"{path}.{name}", place, mistakes);
            else mistakes.Add(place, $"there is no setting '{$"{path}.{name}".TrimStart('.')}'");
    }
}

/// <summary>A version of a configuration document for the players of one cohort of a trial.</summary>
public sealed record DocumentVariant(string Trial, string Cohort, string Name, string Text);
