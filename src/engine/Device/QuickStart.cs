using System.Runtime;
using System.Security.Cryptography;

namespace Kestro.Engine;

/// <summary>
/// .NET compiles a method when it is first called, and a start calls thousands of them in a row, while all other cores have nothing to do. So it writes down
/// which ones they are, and the next start has them compiled ahead, by another core.
/// </summary>
public sealed class QuickStart : IDisposable
{
    /// <summary>.NET believes what it reads there and can end at once over a damaged file: it only gets a copy of one that was written to its end.</summary>
    readonly string known, inUse;

    public QuickStart(string folder)
    {
        known = Path.Combine(folder, "start.known");
        inUse = Path.Combine(folder, $"start.{Environment.ProcessId}.now");
        Try(() =>
        {
            Directory.CreateDirectory(folder);
            foreach (string left in Directory.GetFiles(folder, "start.*.now")) File.Delete(left); // by a game that was killed
            if (File.Exists(known) && Unseal(File.ReadAllBytes(known)) is { } methods) File.WriteAllBytes(inUse, methods);
            ProfileOptimization.SetProfileRoot(folder);
            ProfileOptimization.StartProfile(Path.GetFileName(inUse));
        });
    }

    /// <summary>Keeps what this start has taught.</summary>
    public void Dispose() => Try(() =>
    {
        ProfileOptimization.StartProfile(null);
        if (!File.Exists(inUse)) return;
        File.WriteAllBytes(known, Seal(File.ReadAllBytes(inUse)));
        File.Delete(inUse);
    });

    static byte[] Seal(byte[] methods) => [.. SHA256.HashData(methods), .. methods];

    static byte[]? Unseal(byte[] file)
    {
        if (file.Length < SHA256.HashSizeInBytes) return null;
        byte[] methods = file[SHA256.HashSizeInBytes..];
        return SHA256.HashData(methods).AsSpan().SequenceEqual(file.AsSpan(0, SHA256.HashSizeInBytes)) ? methods : null;
    }

    /// <summary>Where nothing can be written, the game starts as if for the first time.</summary>
    static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
        }
    }
}
