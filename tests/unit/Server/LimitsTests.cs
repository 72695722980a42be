/*
 * Checks that one network or player who asks too much is held back while another is still served.
 * Requests go through InTurn with a callback that stands for the server's work, so a test can keep
 * turns occupied by returning a task that has not ended. Exact limits are left open: most tests
 * count what gets through and accept a range.
 */
using System.Net;
using Kestro.Core;
using Kestro.Host;
using Kestro.Server.Requests;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Two networks at one server, and somebody in the first who wants it for himself.</summary>
public sealed class LimitsTests : IDisposable
{
    const string Greedy = "greedy", Honest = "honest";

    readonly Limits limits = new(20);

    public void Dispose() => limits.Dispose();

    [Fact]
    public async Task Who_makes_up_players_gets_no_more_turns()
    {
        var end = new TaskCompletionSource<ServerAnswer?>();
        int begun = 0;
        var greedy = Enumerable.Range(0, 100).Select(i => limits.InTurn(Request("GetTime", $"player {i}"), Greedy, () => { begun++; return end.Task; })).ToList();
        // All hundred callbacks share one unfinished task, so begun counts the turns held at the
        // same time; the other requests wait.
        Assert.InRange(begun, 1, 10);
        Assert.Equal(200, await Ask(Honest, "GetTime"));
        end.SetResult(new(200, []));
        // Those who waited are served once turns come free, not turned away.
        Assert.All(await Task.WhenAll(greedy), answer => Assert.Equal(200, answer!.Status));
    }

    [Fact]
    public async Task A_player_with_many_tokens_is_one_player()
    {
        string[] tokens = [.. Enumerable.Range(0, 5).Select(i => $"token {i}")];
        // The limiter learns from the answer which player a token belongs to, so each token needs
        // one finished request before the five can count as player 1.
        foreach (string token in tokens) await limits.InTurn(Request("GetTime", token), Greedy, () => Task.FromResult<ServerAnswer?>(new(200, []) { Player = 1 }));
        var end = new TaskCompletionSource<ServerAnswer?>();
        int begun = 0;
        var all = tokens.Select(token => limits.InTurn(Request("GetTime", token), Greedy, () => { begun++; return end.Task; })).ToList();
        Assert.Equal(1, begun);
        end.SetResult(null);
        await Task.WhenAll(all);
    }

    [Fact]
    public async Task Nobody_ends_more_matches_than_he_can_play()
    {
        // The bound of 1000 ends the loop even if no limit ever takes hold, and the range check
        // then fails.
        int ended = 0;
        while (await End("greedy") == 200 && ended < 1000) ended++;
        Assert.InRange(ended, 12, 40);
        // This request comes from the same network, so it was not the network's share that ran
        // out.
        Assert.Equal(200, await End("honest"));

        async Task<int> End(string player) =>
            (await limits.InTurn(Request("FinishFishingWithKnownFishes", player), Greedy, () => Task.FromResult<ServerAnswer?>(new(200, []) { Player = player.Length })))!.Status;
    }

    [Fact]
    public async Task New_accounts_of_one_network_have_an_end()
    {
        int taken = 0;
        while (await Ask(Greedy, nameof(IHostedAccounts.Create)) == 200 && taken < 1000) taken++;
        Assert.InRange(taken, 30, 300);
        Assert.Equal(200, await Ask(Honest, nameof(IHostedAccounts.Create)));
    }

    [Fact]
    public void Long_requests_of_one_network_fill_only_so_much_memory()
    {
        // The leases are not given back, so the room they take adds up until the network has none
        // left.
        int taken = 0;
        while (limits.TakeRoom(Greedy, null).IsAcquired && taken < 10_000) taken++;
        Assert.InRange(taken, 30, 1000);
        Assert.True(limits.TakeRoom(Honest, null).IsAcquired);
    }

    [Theory]
    [InlineData("10.0.0.1", "::ffff:10.0.0.1", true), InlineData("10.0.0.1", "10.0.0.2", false), InlineData("::ffff:10.0.0.1", "::ffff:10.0.0.2", false)]
    [InlineData("2001:db8:1:2::1", "2001:db8:1:2:3:4:5:6", true), InlineData("2001:db8:1:2::1", "2001:db8:1:3::1", false)]
    public void A_network_is_known_by_what_its_owner_cannot_choose(string one, string other, bool isSame) =>
        Assert.Equal(isSame, Limits.NetworkOf(IPAddress.Parse(one)) == Limits.NetworkOf(IPAddress.Parse(other)));

    async Task<int> Ask(string network, string route) => (await limits.InTurn(Request(route), network, () => Task.FromResult<ServerAnswer?>(new(200, []))))!.Status;

    static ServerRequest Request(string route, string? token = null) => new("POST", "game", "/" + route, []) { Token = token };
}
