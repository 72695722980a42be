/*
 * Tests the developer tools in three groups. The first checks input parsing and screen placement
 * as pure calculations. The second fills leaderboards with bots on a test server and makes sure
 * the asking player's identity is unchanged afterwards, even on failure. The third signs in to the
 * administration API, downloads a configuration file, sends it back and checks how bad input is
 * refused.
 */
using Kestro.Core;
using Kestro.Developer;
using Kestro.Engine;
using Kestro.Server.Content;
using Kestro.Tests.Backend;
using Kestro.Tests.Server;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Developer;

public sealed class ToolTests
{
    /// <summary>
    /// Each row starts from the value 1. NaN would parse as a float, yet it is turned down like
    /// plain text and the old value stays.
    /// </summary>
    [Theory]
    [InlineData("abc", 1)]
    [InlineData("2.5", 2.5f)]
    [InlineData("NaN", 1)]
    public void A_number_is_only_changed_by_a_number(string typed, float after)
    {
        var row = new TweakableFloat("Speed");
        row.Type(typed);
        Assert.Equal(after, row.Apply(1));
    }

    /// <summary>
    /// On the wide screen the window starts 1010 from the right edge. The same distance on a width
    /// of 540 would give -470, so the place is held at 0.
    /// </summary>
    [Theory]
    [InlineData(1920, 910)]
    [InlineData(540, 0)]
    public void The_telemetry_window_begins_on_the_screen(float screen, float left) => Assert.Equal(new SKPoint(left, 100), TelemetryView.FirstPlace(screen));

    /// <summary>
    /// The label is centred on its point and then kept inside the screen: (200, 200) less half of
    /// 80 by 30 gives (160, 185). At the far corner the limits are 540 - 80 = 460 and 960 - 30 =
    /// 930.
    /// </summary>
    [Fact]
    public void A_label_stops_at_the_edge_of_the_screen()
    {
        var (label, screen) = (new SKSize(80, 30), new SKSize(540, 960));
        Assert.Equal(new SKPoint(0, 85), UIFollowScene.PlaceOf(new(-200, 100), label, screen));
        Assert.Equal(new SKPoint(460, 930), UIFollowScene.PlaceOf(new(539, 2000), label, screen));
        Assert.Equal(new SKPoint(160, 185), UIFollowScene.PlaceOf(new(200, 200), label, screen));
    }

    /// <summary>
    /// With an even size, index parity alone would tint whole columns, so the row must count too:
    /// in a grid of 4 the second row has 5 and 7, not 4 and 6.
    /// </summary>
    [Theory]
    [InlineData(3, new[] { 0, 2, 4, 6, 8 })]
    [InlineData(4, new[] { 0, 2, 5, 7, 8, 10, 13, 15 })]
    public void Cells_are_tinted_like_a_chessboard(int size, int[] tinted) =>
        Assert.Equal(tinted, Enumerable.Range(0, size * size).Where(index => GridDebugger.IsTinted(index, size)));
}

/// <summary>Boards full of players who don't exist.</summary>
public sealed class BotTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so no board or account carries over between
    /// them.
    /// </summary>
    readonly TestGame game = new(new TestServer(GameContent.Load(Path.Combine(ContentTests.Project(), "content")), isForDevelopers: true));
    readonly List<string> log = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public async Task A_board_is_filled_up_and_whoever_asks_stays_himself()
    {
        await game.Context.Start();
        // Id and token are noted before the fill, to be compared with those in use afterwards.
        long player = game.Context.PlayerId;
        string? key = game.Host.AccountToken;
        var bots = new BotSystem(game.Context, new Random(1), log.Add);
        // The last argument is the size to reach, and the result is how many bots were added: 4,
        // then 6 more to make 10, then none.
        Assert.Equal(4, await bots.Populate("Regatta", 100, 101, 4));
        Assert.Equal(6, await bots.Populate("Regatta", 100, 101, 10));
        Assert.Equal(0, await bots.Populate("Regatta", 100, 101, 10));

        var rows = await game.Context.Leaderboards.GetPage("Regatta", 0, 50);
        Assert.Equal(10, rows.Count);
        // The upper score limit is exclusive, so the range 100 to 101 leaves only 100.
        Assert.All(rows, row => Assert.Equal(100, row.Score));
        Assert.Equal(bots.Data.BotPlayerIDS.Order(), rows.Select(row => $"{row.PlayerId}").Order());
        Assert.Equal((player, key), ((await game.Context.Accounts.GetAccount()).Id, game.Host.AccountToken));
    }

    [Fact]
    public async Task A_failure_ends_the_fill_and_whoever_asks_stays_himself()
    {
        await game.Context.Start();
        // Refusing SetScore makes the fill fail partway, which tests that the player's own account
        // is back in use even when an exception leaves Populate.
        game.Server.Running.Faults.Refuse(ResponseStatusType.Forbidden, route: nameof(IHostedLeaderboards.SetScore));
        await Assert.ThrowsAsync<BackendException>(() => new BotSystem(game.Context, new Random(1), log.Add).Populate("Regatta", 1, 9, 3));
        Assert.Equal(game.Context.PlayerId, (await game.Context.Accounts.GetAccount()).Id);
    }

    [Fact]
    public void Each_of_many_players_has_a_name_of_his_own()
    {
        // The base names repeat after 50, and each further round adds a number. 130 names reach
        // into the third round, where the suffix is 3.
        var bots = new BotSystem(game.Context, new Random(1), log.Add);
        string[] names = [.. Enumerable.Range(0, 130).Select(_ => bots.CreateNewRandomAlias())];
        Assert.Equal(names.Length, names.Distinct().Count());
        Assert.EndsWith(" 2", names[50]);
        Assert.EndsWith(" 3", names[100]);
    }
}

/// <summary>The developers' way to a running backend's configuration.</summary>
public sealed class RestApiTests : IDisposable
{
    readonly TestServer server = new(GameContent.Load(Path.Combine(ContentTests.Project(), "content")));

    public void Dispose() => server.Dispose();

    [Fact]
    public async Task A_file_comes_and_goes_back_and_what_is_wrong_with_it_is_told()
    {
        // The administrator must exist before a token can be requested.
        await server.Running.SetAdministrator("anna", "blue herring");
        // The client is built on the server's own handler, so requests go straight to it.
        var service = new RestApiService(new(new HttpClient(server.Running.Handler())), new() { CID = "kestro", RestApiBaseUrl = "http://game/" }, new Log());
        // A wrong password gives null, not an exception.
        Assert.Null(await service.GetAuthAdminToken("anna", "red herring"));
        string token = (await service.GetAuthAdminToken("anna", "blue herring"))!.access_token;

        var file = (await service.GetGameBaseCloudDataList("local", token)).@base.Single(found => found.data.fname == "QuestConfigs");
        // The file's data is sent back exactly as it came, and the accepted upload reports version
        // 1.
        string text = (await service.GetGameBaseCloudDataFile($"{file.sid}", "local", token)).data;
        Assert.Equal(1, (await service.UpdateGameBaseCloudData("QuestConfigs", text, "local", token)).version);

        // Content travels as Base64. This is valid JSON with an unknown setting, so the refusal
        // concerns the content and must name the setting.
        string slip = Convert.ToBase64String("{ \"Sunshine\": 3 }"u8);
        var refusal = await Assert.ThrowsAsync<BackendException>(() => service.UpdateGameBaseCloudData("QuestConfigs", slip, "local", token));
        Assert.Contains("there is no setting 'Sunshine'", refusal.Message);
        await Assert.ThrowsAsync<BackendException>(() => service.GetGameBaseCloudDataList("local", "nobody's"));
    }
}
