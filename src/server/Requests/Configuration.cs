using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using Kestro.Core;
using Kestro.Server.Content;

namespace Kestro.Server.Requests;

/// <summary>The configuration documents: which version holds for whom, where it lies, and what it says.</summary>
sealed class Configuration(GameContent content)
{
    const string Folder = "/documents/";

    readonly ConcurrentDictionary<(string Path, Type Type), object> read = new();
    readonly ConditionalWeakTable<string, byte[]> sent = [];

    public GameContent Content => content;

    /// <summary>The document as it holds for a player: the version of a test that the player is in, or the default.</summary>
    public T Get<T>(string name, long player)
    {
        string path = Variants(player).FirstOrDefault(v => v.Name == name) is { } variant ? Path(variant) : Path(name);
        return (T)read.GetOrAdd((path, typeof(T)), _ => WireJson.Read<T>(Text(path) ?? throw new KeyNotFoundException($"There is no document {name}."))!);
    }

    /// <summary>Every version that a player may read, the defaults first.</summary>
    public List<DocumentEntry> Manifest(string host, long player) =>
    [
        .. content.Documents.Keys.Select(name => new DocumentEntry { @ref = name, uri = host + Path(name) }),
        .. Variants(player).Select(v => new DocumentEntry { @ref = v.Name, uri = host + Path(v), trial = v.Trial, cohort = v.Cohort }),
    ];

    /// <summary>What lies at a path, as it is sent: all who read it at a time share it. Null if nothing does.</summary>
    public byte[]? Find(string path) => Text(path) is { } text ? sent.GetValue(text, Encoding.UTF8.GetBytes) : null;

    string? Text(string path)
    {
        if (!path.StartsWith(Folder, StringComparison.Ordinal)) return null;
        string[] parts = [.. path[Folder.Length..].Split('/').Select(Uri.UnescapeDataString)];
        return parts switch
        {
            [var name] => content.Documents.GetValueOrDefault(name),
            [var trial, var cohort, var name] => content.Variants.FirstOrDefault(v => v.Trial == trial && v.Cohort == cohort && v.Name == name)?.Text,
            _ => null,
        };
    }

    /// <summary>A test's cohorts and those who are in none of them are equally many; where a player belongs never changes.</summary>
    IEnumerable<DocumentVariant> Variants(long player)
    {
        foreach (var trial in content.Variants.GroupBy(v => v.Trial))
        {
            string[] cohorts = [.. trial.Select(v => v.Cohort).Distinct().Order(StringComparer.Ordinal)];
            int place = BitConverter.ToUInt16(SHA256.HashData(Encoding.UTF8.GetBytes($"{trial.Key} {player}"))) % (cohorts.Length + 1);
            if (place == cohorts.Length) continue;
            foreach (var variant in trial.Where(v => v.Cohort == cohorts[place])) yield return variant;
        }
    }

    static string Path(string name) => Folder + Uri.EscapeDataString(name);

    static string Path(DocumentVariant variant) =>
        $"{Folder}{Uri.EscapeDataString(variant.Trial)}/{Uri.EscapeDataString(variant.Cohort)}/{Uri.EscapeDataString(variant.Name)}";
}
