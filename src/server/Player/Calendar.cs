using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>The player's own calendar: a day begins at midnight where the player is. Days are counted as <see cref="DateOnly.DayNumber"/>.</summary>
static class Calendar
{
    public static int Today(this Call call) => call.DayOf(call.Now);

    public static int DayOf(this Call call, DateTime time) => DateOnly.FromDateTime(time + call.TimeZone()).DayNumber;

    /// <summary>When a day begins, on the server's clock.</summary>
    public static DateTime MidnightOf(this Call call, int day) => DateOnly.FromDayNumber(day).ToDateTime(default, DateTimeKind.Utc) - call.TimeZone();

    static TimeSpan TimeZone(this Call call)
    {
        int.TryParse(call.Player.PrivateStatistics[StatsKeys.TimeZone], out int thousandthsOfHour);
        return TimeSpan.FromHours(thousandthsOfHour / 1000.0);
    }
}
