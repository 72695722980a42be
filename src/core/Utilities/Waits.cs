namespace Kestro.Core;

/// <summary>
/// The one rule for stored moments. The computer's clock may have stood years ahead when they were written, so no wait lasts longer than its full time
/// from now, and what was begun or taken "in the future" was so just now. Each method mends the stored moment itself: the wait then runs out.
/// Moments are in whatever unit they are stored in.
/// </summary>
public static class Waits
{
    /// <summary>When a wait is over, of which the end is stored.</summary>
    /// <param name="full">how long the whole wait can last at most</param>
    public static long Until(ref long end, long now, long full) => end = Math.Min(end, now + full);

    /// <summary>When something has begun, or was done last.</summary>
    public static long Since(ref long begun, long now) => begun = Math.Min(begun, now);
}

/// <summary>
/// On which days something was taken that there is once a day. Each day gives one, however the clock is turned to and fro or the time zone changed.
/// Days are those of whatever calendar counts, as <see cref="DateOnly.DayNumber"/>.
/// </summary>
public sealed class DaysTaken
{
    const int Remembered = 100;

    /// <summary>The latest last.</summary>
    public List<int> Days = [];

    /// <summary>0 for never.</summary>
    public int Latest => Days.LastOrDefault();

    /// <summary>Whether today's is gone. What was taken on a day that is still to come was taken today, so there is another one tomorrow.</summary>
    public bool IsTaken(int today)
    {
        if (Latest > today || Days.Contains(today)) Take(today);
        return Latest == today;
    }

    public void Take(int today)
    {
        Days.Remove(today);
        Days.Add(today);
        if (Days.Count > Remembered) Days.RemoveAt(0);
    }
}
