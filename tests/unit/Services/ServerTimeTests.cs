using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Server.Content;
using Kestro.Tests.Backend;
using Kestro.Tests.Engine;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Services;

public sealed class ServerTimeTests : GameTest
{
    readonly TestGame road = TestGame.Start();

    ZKServerTime Start()
    {
        ZKServerTime time = null!;
        Game.App.Run(async () =>
        {
            time = new(Game, road.World, road.Player);
            await time.Init();
        });
        Until(() => time.IsInitialized);
        return time;
    }

    void Until(Func<bool> isSo)
    {
        for (int i = 0; i < 2000 && !isSo(); i++) { Step(seconds: 0.001); Thread.Sleep(1); }
        Assert.True(isSo());
    }

    /// <summary>The computer's clock has no part in it: only the server's, and how long the game has run.</summary>
    [Fact]
    public void Timers_run_on_the_servers_clock_and_are_right_again_after_a_sleep()
    {
        var time = Start();
        var before = time.ServerTimeNow;
        Assert.Equal(road.Server.Running.Clock.Now, before, TimeSpan.FromSeconds(1));
        Step(10, seconds: 6);
        Assert.Equal(60, (time.ServerTimeNow - before).TotalSeconds, tolerance: 0.5);

        road.Server.Running.Clock.Advance(TimeSpan.FromHours(3));
        ((HeadlessPlatform)Game.Platform).Slept += 5; // too short to ask
        Step();
        Assert.Equal(60, (time.ServerTimeNow - before).TotalSeconds, tolerance: 0.5);
        ((HeadlessPlatform)Game.Platform).Slept += 3 * 3600;
        Until(() => (time.ServerTimeNow - before).TotalHours > 2.9);
    }

    [Theory]
    [InlineData(2.02, 2), InlineData(5.51, 5.5), InlineData(14.6, 0), InlineData(-14, -14)]
    public void A_time_zone_is_a_matter_of_quarters(double ahead, float offset)
    {
        var time = Start();
        road.Answers["GetTimeZoneOffest"] = () => $"{(int)(offset * 1000)}";
        var done = Game.App.Run(() => time.InitTimeZoneOffest(time.ServerTimeNow.AddHours(ahead)));
        Until(() => !done.IsRunning);
        Assert.Equal(offset, time.TimeZoneOffset);
        Assert.Contains(road.Asked, request => request.Route == "GetTimeZoneOffest" && request.Body.Contains($"{(int)(offset * 1000)}"));
    }

    [Fact]
    public void Durations_and_timestamps_read_as_they_should()
    {
        Assert.Equal(("1'15", "60'00", "1"), (TimeUtility.GameTimeFormat(75.4f), TimeUtility.GameTimeFormat(3600), TimeUtility.GeTimeInHours(90000)));
        Assert.Equal(-1, ZKServerTime.ConvertToUnixTimestamp(DateTime.UnixEpoch.AddSeconds(-0.5)));
    }
}
