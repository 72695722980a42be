using System.Net.Http;
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.App;
using Kestro.Server.Content;
using Kestro.Tests.Engine;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Backend;

public sealed class BackendHostTests : GameTest
{
    [Fact]
    public void The_backend_is_heard_on_the_games_own_thread_between_two_frames()
    {
        var nothing = new GameContent { Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" };
        using var server = new TestServer(nothing);
        var host = new BackendHost(Game, new());
        var context = new LiveOpsContext(new HttpClient(server.Running.Handler()), new(new("https://game")), host);
        var heard = new List<(string What, int Thread, long Frame)>();
        void Hear(string what) => heard.Add((what, Environment.CurrentManagedThreadId, Game.Clock.Frame));

        context.InventoryChanged += _ => Hear("changed");
        Game.App.Run(async () =>
        {
            await context.Start();
            await server.Running.SetDeveloper(context.PlayerId, true);
            await context.Inventory.Update(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 5 }] });
            Hear("answered");
        });
        StepUntil(() => heard.Count == 2);
        Assert.Equal(["answered", "changed"], heard.Select(one => one.What));
        Assert.All(heard, one => Assert.Equal(Environment.CurrentManagedThreadId, one.Thread));
        Assert.True(heard[1].Frame > heard[0].Frame);
        Assert.Empty(Logged);
    }

    [Fact]
    public void The_key_to_the_account_survives_and_is_nobody_elses()
    {
        Assert.Null(new BackendHost(Game, new()).AccountToken);
        new BackendHost(Game, new()) { AccountToken = "first" }.AccountToken = "secret";
        Assert.Equal("secret", new BackendHost(Game, new()).AccountToken);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Folder, "account.key")));
    }
}
