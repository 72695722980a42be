using Kestro.Backend.Services;
using Kestro.Engine;
using Kestro.Ui;

namespace Kestro.Runtime.Services;

/// <summary>
/// What time it is for the game: the server's time, asked for now and then and carried on by the game's own clock in between. Whoever changes the
/// computer's clock changes nothing here. Times are UTC unless a name says otherwise; before the server has told its time they are all zero.
/// </summary>
public sealed class ZKServerTime : Owner
{
    const double LongestNap = 10, SecondsBetweenTries = 10;
    static readonly TimeSpan FarthestZone = TimeSpan.FromHours(14);
    static readonly TimeSpan PacificOffset = TimeSpan.FromHours(-7);

    readonly IGameWorldService world;
    readonly IPlayerService player;
    double uptime, played;
    (double Uptime, DateTimeOffset Time) told;

    public ZKServerTime(GameLoop game, IGameWorldService world, IPlayerService player)
    {
        (this.world, this.player) = (world, player);
        (uptime, played) = (game.Platform.Uptime, game.Clock.RealSeconds);
        EachFrame(_ => NoticeSleep());
    }

    /// <summary>The server has told its time.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>Hours.</summary>
    public float TimeZoneOffset { get; private set; }

    public DateTime ServerTimeNow => IsInitialized ? Game.Clock.Now.UtcDateTime : default;
    public double ServerTimeInSeconds => ConvertToUnixTimestamp(ServerTimeNow);
    public DateTime PSTNow => IsInitialized ? ServerTimeNow + PacificOffset : default;
    /// <summary>For whatever changes with the day of the makers' office.</summary>
    public DateTime PSTMidnight => PSTNow.Date;
    /// <summary>The player's own time.</summary>
    public DateTime LocalTime => IsInitialized ? ServerTimeNow.AddHours(TimeZoneOffset) : default;
    public DateTime LocalMidnight => LocalTime.Date;
    /// <summary>When the player's day has begun, on the server's clock.</summary>
    public DateTime LocalMidnightInUTC => IsInitialized ? LocalMidnight.AddHours(-TimeZoneOffset) : default;
    /// <summary>The last second of the server's day.</summary>
    public DateTime MidnightTime => ServerTimeNow.Date.AddDays(1).AddSeconds(-1);

    /// <summary>For times that come from outside as seconds.</summary>
    public static DateTime ConvertFromUnixTimestamp(double seconds) => DateTime.UnixEpoch.AddMilliseconds(Math.Round(seconds * 1000));
    public static double ConvertToUnixTimestamp(DateTime date) => Math.Floor((date - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>The first time from the server.</summary>
    /// <param name="needDummyCall">Asks once in vain before: a server that has just been woken answers its first request late, and the time would be old.</param>
    public async Task Init(bool needDummyCall = false)
    {
        if (needDummyCall)
        {
            await world.GetServerTimeTicksWithErrorCatch();
            await Wait.RealSeconds(0.1);
        }
        await FetchServerTime();
    }

    public async Task FetchServerTime() => SetServerTime(await world.GetServerTimeTicks());

    /// <summary>
    /// The player's time zone, as the difference of both clocks to the quarter of an hour: no zone is finer, and the answer's way takes some time.
    /// The server knows it since the last time; whoever has travelled, or has got summer time since, tells it anew. A clock that can't be right tells nothing.
    /// </summary>
    public async Task InitTimeZoneOffest()
    {
        var offset = TimeSpan.FromMinutes(Math.Round((Game.Platform.LocalTime - ServerTimeNow).TotalMinutes / 15) * 15);
        bool isPossible = offset.Duration() <= FarthestZone;
        float own = TimeZoneOffset = isPossible ? (float)offset.TotalHours : 0;
        TimeZoneOffset = await player.GetTimeZoneOffest(own);
        if (isPossible && TimeZoneOffset != own) TimeZoneOffset = await player.SetTimeZoneOffest(own);
    }

    void SetServerTime(long ticks)
    {
        if (ticks < DateTime.UnixEpoch.Ticks) return; // no time at all
        var time = new DateTimeOffset(ticks, TimeSpan.Zero);
        Game.Log.Info($"TimeBefore:{ServerTimeNow} TimeAfter:{time.UtcDateTime}");
        Game.Clock.Now = time;
        told = (Game.Platform.Uptime, time);
        IsInitialized = true;
    }

    /// <summary>A computer that has slept says nothing of it, but more time has passed than the game has played.</summary>
    void NoticeSleep()
    {
        double slept = Game.Platform.Uptime - uptime - (Game.Clock.RealSeconds - played);
        (uptime, played) = (Game.Platform.Uptime, Game.Clock.RealSeconds);
        if (slept <= LongestNap || !IsInitialized) return;
        var now = told.Time.AddSeconds(uptime - told.Uptime);
        if (now > Game.Clock.Now) Game.Clock.Now = now; // right at once, even before the network is back
        Run(Refetch, key: "refetch");
    }

    async Task Refetch()
    {
        long? ticks;
        while ((ticks = await world.GetServerTimeTicksWithErrorCatch()) == null) await Wait.RealSeconds(SecondsBetweenTries);
        SetServerTime(ticks.Value);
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

    /// <summary>For how long something rests: whole hours, or minutes if it is less than one.</summary>
    public static Term GetRest(int seconds) => seconds >= 3600 ? new("TIME_FULL_HOURS", seconds / 3600) : new("TIME_FULL_MINUTES", seconds / 60);
}
