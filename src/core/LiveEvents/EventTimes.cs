namespace Kestro.Core;

/// <summary>Where something with a start and an end stands. All times are ticks; the end itself still belongs to it.</summary>
static class EventTimes
{
    public static bool IsRunning(long now, long start, long end) => start <= now && now <= end;

    /// <summary>Only the end is stored: once over, an event stays over, whatever the clock says later.</summary>
    public static LiveEventState StateAt(ref LiveEventState stored, long now, long start, long end)
    {
        if (stored is LiveEventState.Expired or LiveEventState.ExpiryAcknowledged) return stored;
        if (now < start) return LiveEventState.Upcoming;
        return now <= end ? LiveEventState.Running : stored = LiveEventState.Expired;
    }
}
