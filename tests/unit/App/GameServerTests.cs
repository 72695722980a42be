using System.Net;
using System.Net.Sockets;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public sealed class GameServerTests : GameTest
{
    [Fact]
    public void Who_quits_before_the_backend_is_there_leaves_the_progress_to_the_next_start()
    {
        var settings = new AppSettings { IsScripted = true };
        var first = new GameServer(Game, settings, content: null);
        first.Begin();
        first.Dispose();

        using var next = new GameServer(Game, settings, content: null);
        Assert.True(next.Start().IsCompletedSuccessfully);
        Assert.NotNull(next.Embedded);
    }

    /// <summary>A shared server may be anybody's. This one sends 200 MB.</summary>
    [Fact]
    public void An_answer_that_would_fill_the_memory_is_given_up()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var sending = Task.Run(() =>
        {
            using var game = listener.AcceptTcpClient();
            game.Client.Receive(new byte[1000]);
            game.Client.Send("HTTP/1.1 200 OK\r\nContent-Type: application/json\r\nConnection: close\r\n\r\n"u8);
            byte[] part = new byte[1_000_000];
            for (int i = 0; i < 200; i++) game.Client.Send(part);
        }, TestContext.Current.CancellationToken);

        using var server = new GameServer(Game, new AppSettings { Server = new($"http://{listener.LocalEndpoint}") }, content: null);
        using var road = server.Connect();
        Exception? end = null;
        var asking = Game.App.Run(async () => end = await Record.ExceptionAsync(() => road.GetAsync(server.Address, TestContext.Current.CancellationToken)));
        StepUntil(() => sending.IsCompleted && !asking.IsRunning);
        Assert.IsType<HttpRequestException>(end);
    }
}
