namespace Kestro.Core;

/// <summary>Something with a start and an end, in ticks. The end itself still belongs to it.</summary>
public abstract class Scheduled
{
    public long StartDateTicks;
    public long EndDateTicks;

    public DateTime StartDate => new(StartDateTicks, DateTimeKind.Utc);
    public DateTime EndDate => new(EndDateTicks, DateTimeKind.Utc);

    public bool IsUpcoming(long currentTimeTicks) => currentTimeTicks < StartDateTicks;

    public bool IsRunning(long currentTimeTicks) => !IsUpcoming(currentTimeTicks) && currentTimeTicks <= EndDateTicks;

    public bool IsExpired(long currentTimeTicks) => currentTimeTicks >= EndDateTicks;
}

/// <summary>A live event or a leaderboard season, as players are told of it.</summary>
public abstract class Competition : Scheduled
{
    public string Title = "";
    public string Description = "";
    public string ImageName = "";

    /// <summary>Where it stands at a time. Only the end is stored: once over, it stays over, whatever the clock says later.</summary>
    protected LiveEventState StateAt(long currentTimeTicks, ref LiveEventState stored)
    {
        if (stored is LiveEventState.Expired or LiveEventState.ExpiryAcknowledged) return stored;
        if (IsUpcoming(currentTimeTicks)) return LiveEventState.Upcoming;
        return IsRunning(currentTimeTicks) ? LiveEventState.Running : stored = LiveEventState.Expired;
    }
}
