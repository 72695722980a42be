namespace Kestro.Server.Requests;

/// <summary>The server's time. It runs on with its source, from wherever it is set to. Usable from any thread.</summary>
public sealed class ServerClock(Func<DateTime> source)
{
    long ahead;

    /// <summary>UTC.</summary>
    public DateTime Now => source().AddTicks(Interlocked.Read(ref ahead));

    public void Set(DateTime now) => Interlocked.Exchange(ref ahead, now.Ticks - source().Ticks);

    public void Advance(TimeSpan time) => Interlocked.Add(ref ahead, time.Ticks);
}
