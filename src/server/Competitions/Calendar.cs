using Kestro.Server.Content;

namespace Kestro.Server.Competitions;

/// <summary>One turn of an event or season.</summary>
/// <param name="Id">its first day as a number: 20260304</param>
/// <param name="Place">which of the plan it is</param>
/// <param name="Round">how often the whole plan has been through before</param>
public readonly record struct Turn(long Id, int Place, int Round, DateTime Start, DateTime End);

/// <summary>Events and seasons follow each other in the order of the plan, again and again, without a gap. So any moment tells what is on.</summary>
public static class Calendar
{
    public static Turn At(IReadOnlyList<int> days, DateTime moment)
    {
        // Day 0 is a Monday, two thousand years ago.
        int today = (int)(moment.Ticks / TimeSpan.TicksPerDay), round = today / days.Sum(), start = round * days.Sum(), place = 0;
        while (start + days[place] <= today) start += days[place++];
        var begin = DateTime.SpecifyKind(DateTime.MinValue.AddDays(start), DateTimeKind.Utc);
        return new(begin.Year * 10_000L + begin.Month * 100 + begin.Day, place, round, begin, begin.AddDays(days[place]));
    }

    /// <summary>The turn with this id; null if there never was one.</summary>
    public static Turn? Find(IReadOnlyList<int> days, long id)
    {
        var (year, month, day) = (id / 10_000, id / 100 % 100, id % 100);
        if (year is < 1 or > 9998 || month is < 1 or > 12 || day < 1 || day > DateTime.DaysInMonth((int)year, (int)month)) return null;
        var turn = At(days, new((int)year, (int)month, (int)day, 0, 0, 0, DateTimeKind.Utc));
        return turn.Id == id ? turn : null;
    }

    /// <summary>How long each event of the plan lasts. Its rows for several levels count as one.</summary>
    public static List<int> EventDays(this EventPlan plan) => [.. plan.Events.DistinctBy(planned => planned.Id).Select(planned => planned.Days)];

    public static List<int> SeasonDays(this EventPlan plan) => [.. plan.Seasons.Select(planned => planned.Days)];

    /// <summary>An event as it is for each level, the lowest first.</summary>
    public static List<PlannedEvent> Parts(this EventPlan plan, Turn turn) =>
        [.. plan.Events.GroupBy(planned => planned.Id).ElementAt(turn.Place).OrderBy(part => part.Level)];
}
