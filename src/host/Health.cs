using System.Diagnostics;
using Kestro.Server;

namespace Kestro.Host;

/// <summary>Whether the server can do its work. To find out costs the database something, so all who ask within a few seconds get the same answer.</summary>
sealed class Health(BackendServer server)
{
    static readonly TimeSpan Holds = TimeSpan.FromSeconds(5), Patience = TimeSpan.FromSeconds(5);

    readonly Lock oneAtATime = new();
    Task<bool>? answer;
    long askedAt;

    public async Task<bool> IsWell()
    {
        Task<bool> latest;
        lock (oneAtATime)
        {
            if (answer == null || answer.IsCompleted && Stopwatch.GetElapsedTime(askedAt) > Holds) (answer, askedAt) = (Task.Run(server.IsWell), Stopwatch.GetTimestamp());
            latest = answer;
        }
        try
        {
            return await latest.WaitAsync(Patience);
        }
        catch (TimeoutException)
        {
            return false;
        }
    }
}
