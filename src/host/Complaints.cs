using Microsoft.Extensions.Caching.Memory;

namespace Kestro.Host;

/// <summary>What goes wrong often does so for every request. The same line is written once in a while, or it would fill the disk.</summary>
sealed class Complaints(ILogger log) : IDisposable
{
    static readonly TimeSpan Silence = TimeSpan.FromSeconds(30);

    readonly MemoryCache written = new(new MemoryCacheOptions());

    public void Write(string line)
    {
        if (written.TryGetValue(line, out _)) return;
        written.Set(line, true, Silence);
        log.LogWarning("{Line}", line);
    }

    public void Dispose() => written.Dispose();
}
