using Kestro.Backend.Services;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>
/// What time it is for the game: the server's time, asked for now and then and carried on by the game's own clock in between. Whoever changes the
/// computer's clock changes nothing here. Times are UTC unless a name says otherwise.
/// </summary>
public sealed class ZKServerTime : Owner
{
    const double LongestNap = 10;
    static readonly TimeSpan FarthestZone = TimeSpan.FromHours(14);
    static readonly TimeSpan PacificOffset = TimeSpan.FromHours(-7);

    readonly IGameWorldService world;
    readonly IPlayerService player;
    double ahead;
    bool isInitialized;

    public ZKServerTime(GameLoop game, IGameWorldService world, IPlayerService player)
    {
        (this.world, this.player) = (world, player);
        ahead = AheadNow;
        EachFrame(_ => NoticeSleep());
    }

    /// <summary>The server has told its time.</summary>
    public bool IsInitialized { get; private set; }
    public float TimeZoneOffset { get; private set; }

    public DateTime ServerTimeNow => Game.Clock.Now.UtcDateTime;
    public double ServerTimeInSeconds => ConvertToUnixTimestamp(ServerTimeNow);
    public DateTime PSTNow => ServerTimeNow + PacificOffset;
    public DateTime PSTMidnight => PSTNow.Date;
    /// <summary>The player's own time.</summary>
    public DateTime LocalTime => ServerTimeNow.AddHours(TimeZoneOffset);
    public DateTime LocalMidnight => LocalTime.Date;
    /// <summary>When the player's day has begun, on the server's clock.</summary>
    public DateTime LocalMidnightInUTC => LocalMidnight.AddHours(-TimeZoneOffset);
    /// <summary>The last second of the server's day.</summary>
    public DateTime MidnightTime => ServerTimeNow.Date.AddDays(1).AddSeconds(-1);

    public static DateTime ConvertFromUnixTimestamp(double seconds) => DateTime.UnixEpoch.AddMilliseconds(Math.Round(seconds * 1000));
    public static double ConvertToUnixTimestamp(DateTime date) => Math.Floor((date - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>The first time from the server.</summary>
    public async Task Init()
    {
        await FetchServerTime();
        isInitialized = true;
    }

    public async Task FetchServerTime()
    {
        long ticks = await world.GetServerTimeTicks();
        if (ticks < DateTime.UnixEpoch.Ticks) return;
        Game.Log.Info($"TimeBefore:{ServerTimeNow} TimeAfter:{new DateTime(ticks)}");
        Game.Clock.Now = new(ticks, TimeSpan.Zero);
        IsInitialized = true;
    }

    /// <summary>
    /// The player's time zone, as the difference of both clocks to the quarter of an hour: no zone is finer, and the answer's way takes some time.
    /// The server confirms it.
    /// </summary>
    public async Task InitTimeZoneOffest(DateTime deviceTime)
    {
        var offset = TimeSpan.FromMinutes(Math.Round((deviceTime - ServerTimeNow).TotalMinutes / 15) * 15);
        if (offset.Duration() > FarthestZone) offset = TimeSpan.Zero;
        TimeZoneOffset = (float)offset.TotalHours;
        TimeZoneOffset = await player.GetTimeZoneOffest(TimeZoneOffset);
    }

    double AheadNow => Game.Platform.Uptime - Game.Clock.RealSeconds;

    /// <summary>A computer that has slept says nothing of it, but more time has passed than the game has seen.</summary>
    void NoticeSleep()
    {
        double now = AheadNow;
        bool slept = now - ahead > LongestNap;
        if (slept || now < ahead) ahead = now;
        if (slept && isInitialized) Run(Refetch, key: "refetch");
    }

    async Task Refetch()
    {
        if (await world.GetServerTimeTicksWithErrorCatch() != null) await FetchServerTime();
        else Game.Log.Warn("The server doesn't tell its time: timers go on with the old one");
    }
}

/// <summary>Durations in words.</summary>
public static class TimeUtility
{
    /// <summary>Minutes and seconds: 75.4 gives 1'15.</summary>
    public static string GameTimeFormat(float seconds)
    {
        var time = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000));
        return $"{time.Hours * 60 + time.Minutes}'{time.Seconds:00}";
    }

    /// <summary>The hours beside whole days.</summary>
    public static string GeTimeInHours(int seconds) => $"{TimeSpan.FromSeconds(seconds).Hours}";
}
