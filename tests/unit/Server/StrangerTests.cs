/*
 * Runs the real server program and plays somebody who makes up tokens, leaves a request unfinished
 * or hoards connections, while an honest client must still be served. Each test starts its own
 * ServerProgram on the fixture's temporary folder and waits for IsReady before it connects. Ask
 * sends the simplest request, for the time, and gives back the bare status.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>The server program and somebody on its network who means no good.</summary>
public sealed class StrangerTests : IDisposable
{
    static readonly string Time = BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, BackendWire.Hosted + "Status", nameof(IHostedStatus.GetTime));

    readonly string folder = Directory.CreateTempSubdirectory("kestro-stranger").FullName;
    readonly HttpClient http = new();

    /// <summary>
    /// The programs belong to the test methods, which end them first, so nobody uses the folder any
    /// more when it is deleted.
    /// </summary>
    public void Dispose()
    {
        http.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>One request a second, fifteen at once: those who make tokens up share one such allowance, and a player keeps his own.</summary>
    [Fact]
    public async Task Made_up_tokens_gain_nothing_and_cost_no_player_his_turn()
    {
        using var server = new ServerProgram(("KESTRO_DATA", folder), ("KESTRO_REQUESTS_PER_SECOND", "1"));
        await server.IsReady();
        var player = new CrowdPlayer(http, [server.Address]);
        await player.Join();
        await player.Hosted<IHostedAccounts>().GetAccount();

        var answers = await Task.WhenAll(Enumerable.Range(0, 100).Select(i => Ask(server, $"made-up-{i}")));
        // Fifteen at once and one more each second: 30 leaves room for a run of about 15 seconds.
        // With an allowance for each token all 100 would get through.
        Assert.InRange(answers.Count(status => status == HttpStatusCode.OK), 1, 30);
        Assert.Contains(HttpStatusCode.ServiceUnavailable, answers);
        await player.Hosted<IHostedAccounts>().GetAccount();
        // A refused player would have asked again, so 0 shows that the crowd took nothing from his
        // allowance.
        Assert.Equal(0, player.Repeated);
    }

    [Fact]
    public async Task Who_never_ends_his_request_holds_nobody_up()
    {
        using var server = new ServerProgram(("KESTRO_DATA", folder));
        await server.IsReady();
        using var slow = new TcpClient(server.Address.Host, server.Address.Port);
        // Promises 100 bytes and sends a single brace, so the server goes on waiting for the rest.
        await slow.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"POST {Time} HTTP/1.1\r\nHost: game\r\nContent-Length: 100\r\n\r\n{{"), TestContext.Current.CancellationToken);
        await Task.Delay(200, TestContext.Current.CancellationToken);
        // The four seconds turn a server that is held up into a failure instead of a test that
        // hangs.
        Assert.Equal(HttpStatusCode.OK, await Ask(server, null).WaitAsync(TimeSpan.FromSeconds(4), TestContext.Current.CancellationToken));
    }

    /// <summary>Each is an open file, and without any left the process would end.</summary>
    [Fact]
    public async Task Who_opens_connections_without_end_leaves_others_theirs()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there the tests have a second address.");
        // 1000 connections are more than the 900 files the program may have open.
        using var server = new ServerProgram(files: 900, ("KESTRO_DATA", folder));
        await server.IsReady();
        var greedy = Enumerable.Range(0, 1000).Select(_ => new TcpClient(server.Address.Host, server.Address.Port)).ToList();
        using var honest = new TcpClient(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
        await honest.ConnectAsync(server.Address.Host, server.Address.Port, TestContext.Current.CancellationToken);
        await honest.GetStream().WriteAsync("GET /health HTTP/1.0\r\n\r\n"u8.ToArray(), TestContext.Current.CancellationToken);
        using var answer = new StreamReader(honest.GetStream());
        Assert.Equal("HTTP/1.1 200 OK", await answer.ReadLineAsync(TestContext.Current.CancellationToken).AsTask()
            .WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken));
        // Let go only now, so that they were all held while the honest one asked.
        greedy.ForEach(connection => connection.Dispose());
    }

    /// <summary>
    /// Without a token no Authorization header is sent. SendAsync doesn't throw on an error status,
    /// so a 503 comes back as a value to be counted.
    /// </summary>
    async Task<HttpStatusCode> Ask(ServerProgram server, string? token)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(server.Address, Time)) { Content = new StringContent("{}") };
        if (token != null) request.Headers.Authorization = new AuthenticationHeaderValue(BackendWire.TokenScheme, token);
        using var answer = await http.SendAsync(request);
        return answer.StatusCode;
    }
}
