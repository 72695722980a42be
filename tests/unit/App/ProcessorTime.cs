using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Kestro.Tests.App;

/// <summary>
/// What work costs, as the time that the processor is at it in this thread: a busy machine doesn't add to it. Of several runs the shortest counts, because
/// compiling and collecting garbage can fall into any run, but not into each.
/// </summary>
static class ProcessorTime
{
    const int Runs = 12;

    public static double MillisecondsOf(Action<int> work) => Enumerable.Range(0, Runs).Min(run =>
    {
        double before = Now;
        work(run);
        return Now - before;
    });

    /// <summary>Where the system doesn't tell, the clock on the wall must do.</summary>
    static double Now
    {
        get
        {
            const int linux = 3, mac = 16;
            if (!OperatingSystem.IsLinux() && !OperatingSystem.IsMacOS()) return Stopwatch.GetElapsedTime(0).TotalMilliseconds;
            _ = GetTime(OperatingSystem.IsLinux() ? linux : mac, out var time);
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    readonly record struct Moment(nint Seconds, nint Nanoseconds);

    [DllImport("libc", EntryPoint = "clock_gettime")] static extern int GetTime(int clock, out Moment time);
}
