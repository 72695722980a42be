/*
 * Checks how the game reaches its backend: starting an embedded one, keeping the key off plain
 * http outside the home network, and limiting what it takes from a server. The network tests open
 * a TcpListener on the loopback with port 0, so that the system picks a free port, and play the
 * other side by hand with raw bytes. Requests run through Game.App.Run, so a test has to step the
 * game until the outcome has been stored in a local variable, and only then may it assert.
 */
using System.Net;
using System.Net.Sockets;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public sealed class GameServerTests : GameTest
{
    [Fact]
    public void Who_quits_before_the_backend_is_there_leaves_the_progress_to_the_next_start()
    {
        var settings = new AppSettings { IsScripted = true };
        // Disposed straight after Begin, without a step of the game in between. The next server
        // shares the same Game and settings, so whatever the first one left undone is met there.
        var first = new GameServer(Game, settings, content: null);
        first.Begin();
        first.Dispose();

        using var next = new GameServer(Game, settings, content: null);
        // The task must already be complete when Start returns: one that still waits or has failed
        // doesn't pass.
        Assert.True(next.Start().IsCompletedSuccessfully);
        Assert.NotNull(next.Embedded);
    }

    [Theory]
    [InlineData("http://localhost:8080", "127.0.0.1", true), InlineData("http://[::1]", "::1", true), InlineData("http://that-computer:8080", "192.168.1.20", true)]
    [InlineData("http://boat.LOCAL", "fe80::1%3", true), InlineData("http://172.31.0.9", "172.31.0.9", true), InlineData("http://[fd00::7]", "fd00::7", true)]
    [InlineData("http://10.0.0.4", "::ffff:10.0.0.4", true), InlineData("http://169.254.7.7", "169.254.7.7", true), InlineData("http://boat.lan", "10.0.0.4", true)]
    [InlineData("http://that-computer", "93.184.215.14", false), InlineData("http://boat.local", "2606:2800::1", false)] // what a name leads to counts, too
    [InlineData("http://fish.example", "192.168.1.20", false), InlineData("http://boat.local.fish.example", "10.0.0.4", false), InlineData("http://fish.", "10.0.0.4", false)]
    [InlineData("http://172.32.0.9", "172.32.0.9", false), InlineData("http://192.169.0.1", "::ffff:192.169.0.1", false), InlineData("http://11.0.0.4", "11.0.0.4", false)]
    public void Without_https_the_key_stays_at_home(string server, string address, bool may) =>
        Assert.Equal(may, HomeNetwork.HasNameOf(new(server)) && HomeNetwork.Has(IPAddress.Parse(address)));

    [Theory, InlineData("http://fish.example"), InlineData("http://203.0.113.9:8080")]
    public void A_server_in_the_internet_without_https_is_no_start_and_the_player_reads_why(string address)
    {
        using var game = new KestroGame(Game, new AppSettings { Server = new(address) });
        game.Play();
        StepUntil(() => Game.Stage.Views.OfType<GenericPopupView>().Any(), seconds: 0.02);
        var popup = Game.Stage.Views.OfType<GenericPopupView>().Single();
        // The message has to carry the address as it was given: Uri.ToString would add a slash
        // after the bare host and fail the comparison.
        Assert.Equal(("BOOT_OPEN_WAY_TITLE", address), (popup.Data.PopupTitleText.Key, popup.Data.PopupMessageText.Arguments.Single()));
        // The tap is tried only once the popup is interactable, because && stops at the first
        // false; until then each check is repeated.
        StepUntil(() => popup.Interactable && Game.Stage.Tap("yes"), seconds: 0.02);
        bool stays = false;
        // Accepting the popup has to end the game, so that Run returns by itself. If it doesn't,
        // this timer quits the game and sets stays, and the test fails instead of hanging.
        Game.App.After(10, () =>
        {
            stays = true;
            Game.Quit();
        }, real: true);
        Game.Run();
        Assert.False(stays);
    }

    [Fact]
    public void A_proxy_at_home_carries_no_key_to_a_server_in_the_internet()
    {
        using var proxy = new TcpListener(IPAddress.Loopback, 0);
        proxy.Start();
        var (before, address) = (HttpClient.DefaultProxy, new Uri("http://203.0.113.77:8080"));
        // DefaultProxy holds for the whole process, hence the restoring in the finally block,
        // which also runs when an assertion fails.
        HttpClient.DefaultProxy = new ProxyFor(address, new($"http://{proxy.LocalEndpoint}"));
        try
        {
            using var road = new HttpClient(HomeNetwork.WayTo(address));
            Exception? end = null;
            Game.App.Run(async () => end = await Record.ExceptionAsync(() => road.GetAsync(address, TestContext.Current.CancellationToken)));
            // Nothing accepts connections here, so one that reaches the proxy stays pending. The
            // wait ends with either outcome, and the assertion below tells which it was.
            StepUntil(() => end != null || proxy.Pending());
            Assert.False(proxy.Pending());
        }
        finally
        {
            HttpClient.DefaultProxy = before;
        }
    }

    /// <summary>Other tests go on without it.</summary>
    sealed class ProxyFor(Uri server, Uri proxy) : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri GetProxy(Uri destination) => proxy;
        /// <summary>
        /// Only the host under test goes through the proxy; requests to others running meanwhile
        /// bypass it.
        /// </summary>
        public bool IsBypassed(Uri host) => host.Host != server.Host;
    }

    /// <summary>The next server would take the player for a stranger, and the game his key for a bad one.</summary>
    [Fact]
    public void A_redirection_is_an_answer_and_leads_nowhere()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var answering = Task.Run(() =>
        {
            using var game = listener.AcceptTcpClient();
            game.Client.Receive(new byte[1000]);
            // The listener accepts a single connection. A client that followed the Location would
            // get no second answer, and status would stay 0.
            game.Client.Send("HTTP/1.1 307 Temporary Redirect\r\nLocation: /elsewhere\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8);
        }, TestContext.Current.CancellationToken);
        using var server = new GameServer(Game, new AppSettings { Server = new($"http://{listener.LocalEndpoint}") }, content: null);
        using var road = server.Connect();
        // No answer carries the status 0, so it means "not yet answered" in the wait below.
        HttpStatusCode status = 0;
        Game.App.Run(async () => status = (await road.PostAsync(server.Address, null, TestContext.Current.CancellationToken)).StatusCode);
        StepUntil(() => answering.IsCompleted && status != 0);
        Assert.Equal(HttpStatusCode.TemporaryRedirect, status);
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
            // Without a Content-Length the body lasts until the connection closes, so the size
            // can't be refused from the headers; the client has to count what arrives.
            game.Client.Send("HTTP/1.1 200 OK\r\nContent-Type: application/json\r\nConnection: close\r\n\r\n"u8);
            byte[] part = new byte[1_000_000];
            for (int i = 0; i < 200; i++) game.Client.Send(part);
        }, TestContext.Current.CancellationToken);

        using var server = new GameServer(Game, new AppSettings { Server = new($"http://{listener.LocalEndpoint}") }, content: null);
        using var road = server.Connect();
        Exception? end = null;
        var asking = Game.App.Run(async () => end = await Record.ExceptionAsync(() => road.GetAsync(server.Address, TestContext.Current.CancellationToken)));
        // IsCompleted is true for a failed task as well, which matters because Send throws once
        // the client has hung up in the middle of the body.
        StepUntil(() => sending.IsCompleted && !asking.IsRunning);
        Assert.IsType<HttpRequestException>(end);
    }
}
