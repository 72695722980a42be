/*
 * Checks that the game's idea of server time and of its time zone holds when the computer's clock
 * is wrong, the computer sleeps or the network is away. Two games are involved: Game, from the
 * base class, whose platform has the clock under test, and road, which brings the server and
 * records what it is asked. Start connects a ZKServerTime to both and must come first.
 */
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Tests.Backend;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Services;

public sealed class ServerTimeTests : GameTest
{
    readonly TestGame road = TestGame.Start();

    public override void Dispose()
    {
        road.Dispose();
        base.Dispose();
    }

    ZKServerTime Start()
    {
        ZKServerTime time = null!;
        Game.App.Run(async () =>
        {
            time = new(Game, road.World, road.Player);
            await time.Init();
        });
        // Init runs as a task of the game, so the game has to be stepped until it is done.
        StepUntil(() => time.IsInitialized);
        return time;
    }

    [Fact]
    public void Whoever_moves_the_computers_clock_moves_no_timer()
    {
        var time = Start();
        var before = time.ServerTimeNow;
        Assert.Equal(road.Server.Running.Clock.Now, before, TimeSpan.FromSeconds(1));
        Computer.ClockAhead = TimeSpan.FromDays(3);
        // Ten steps of 6 seconds are the 60 seconds expected below. The three days that the clock
        // jumped must not show.
        Step(10, seconds: 6);
        Assert.Equal(60, (time.ServerTimeNow - before).TotalSeconds, tolerance: 0.5);
    }

    /// <summary>A computer that wakes up has often no network yet.</summary>
    [Fact]
    public void After_a_sleep_the_time_is_right_at_once_and_the_server_is_asked_until_it_answers()
    {
        var time = Start();
        var before = time.ServerTimeNow;
        int asked = Requests;
        // A sleep of 9 seconds doesn't lead to a new question to the server.
        Computer.Slept += 9;
        Step();
        Assert.Equal(asked, Requests);

        road.Answers["GetServerTime"] = () => throw new HttpRequestException("no network");
        Computer.Slept += 3 * 3600;
        Step();
        // Right after waking, the three hours come from the length of the sleep alone, as the
        // server can't be reached.
        Assert.Equal(3, (time.ServerTimeNow - before).TotalHours, tolerance: 0.01);
        StepUntil(() => Requests > asked);
        road.Answers.Remove("GetServerTime");
        // The server is now set to 4 hours, which differs from the 3 already counted, so reaching
        // 4 proves that its answer was taken.
        road.Server.Running.Clock.Advance(TimeSpan.FromHours(4));
        StepUntil(() => (time.ServerTimeNow - before).TotalHours > 3.9, seconds: 0.02);
        Assert.Equal(4, (time.ServerTimeNow - before).TotalHours, tolerance: 0.1);
    }

    HeadlessPlatform Computer => (HeadlessPlatform)Game.Platform;

    int Requests => road.Asked.Count(request => request.Route == "GetServerTime");

    [Theory]
    [InlineData(2.02, 2), InlineData(5.51, 5.5), InlineData(14.6, 0), InlineData(-14, -14)]
    public void A_time_zone_is_a_matter_of_quarters(double ahead, float offset)
    {
        var time = Start();
        road.Answers["GetTimeZoneOffest"] = () => $"{(int)(offset * 1000)}";
        Computer.ClockAhead = TimeSpan.FromHours(ahead);
        var done = Game.App.Run(time.InitTimeZoneOffest);
        StepUntil(() => !done.IsRunning);
        Assert.Equal(offset, time.TimeZoneOffset);
        Assert.Contains(road.Asked, request => request.Route == "GetTimeZoneOffest" && request.Body.Contains($"{(int)(offset * 1000)}"));
        Assert.Equal(time.LocalMidnight, time.LocalMidnightInUTC.AddHours(offset));
        Assert.InRange(time.LocalTime - time.LocalMidnight, TimeSpan.Zero, TimeSpan.FromDays(1));
    }

    [Fact]
    public void The_day_ends_at_midnight_in_winter_and_on_a_journey_too()
    {
        var time = Start();
        // The order matters: the last row finds -5 because the row before it has set that, and an
        // impossible zone leaves it as it was.
        foreach (var (ahead, offset) in new[] { (2, 2), (1, 1), (-5, -5), (3 * 24, -5) }) // three days ahead is a wrong clock
        {
            Computer.ClockAhead = TimeSpan.FromHours(ahead);
            var done = Game.App.Run(time.InitTimeZoneOffest);
            StepUntil(() => !done.IsRunning);
            Assert.Equal(offset, time.TimeZoneOffset);
        }
    }

    [Fact]
    public void Durations_and_timestamps_read_as_they_should()
    {
        Assert.Equal(("1'15", "60'00", "1"), (TimeUtility.GameTimeFormat(75.4f), TimeUtility.GameTimeFormat(3600), TimeUtility.GeTimeInHours(90000)));
        // Half a second before the epoch is -1, so the time is rounded down and not towards zero.
        Assert.Equal(-1, ZKServerTime.ConvertToUnixTimestamp(DateTime.UnixEpoch.AddSeconds(-0.5)));
    }
}
