/*
 * Times single requests of one player against a test server, one after another. Run first uses a
 * tiny catalogue with one rod, then LogIn starts a second server on the real content. BareCommit
 * writes to a SQLite file of its own in the first server's folder, before and after, so that a
 * change in the disk's speed shows beside the requests.
 */
using System.Runtime.CompilerServices;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Microsoft.Data.Sqlite;

namespace Kestro.Bench;

/// <summary>Requests over the game's own road, next to what the disk alone takes for a commit.</summary>
static class ServerBench
{
    const int Times = 500, Items = 200;

    public static async Task Run()
    {
        using var server = new TestServer(new GameContent
        {
            Catalogue = new Catalogue(new RodContent { ContentId = "items.Rod.Willow" }),
            Documents = new Dictionary<string, string>(),
            Stores = [],
            TermSheet = "",
        });
        var player = await server.Join(developer: true);
        var inventory = player.Hosted<IHostedInventory>();
        // The player owns 200 of the same rod before anything is timed.
        await inventory.Update(new() { Add = [.. Enumerable.Repeat(new ItemAddition { ContentId = "items.Rod.Willow" }, Items)] });
        var currencies = Enum.GetNames<KestroCurrency>().Select(name => "currency." + name).ToList();

        await BareCommit(server.Folder);
        await Measure.Times("a route that reads", Times, () => player.Ask<long>("GameWorldMicroService", "GetServerTime"));
        await Measure.Times("a route that changes something", Times, () =>
        {
            // A new id for each round, so that no two changes share one.
            player.RequestId = Guid.NewGuid().ToString("N");
            return inventory.Update(new() { Currencies = [new() { CurrencyId = currencies[0], Amount = 1 }] });
        });
        await Measure.Times($"{Items} items and all balances", Times, async () =>
        {
            await inventory.GetItems(null);
            await inventory.GetBalances(currencies);
        });
        await LogIn();
        await BareCommit(server.Folder);
    }

    /// <summary>What a returning player waits for, on the game's own content: the record, then everything owned.</summary>
    static async Task LogIn([CallerFilePath] string here = "")
    {
        // The compiler fills in the path of this source file. From tests/bench/ServerBench.cs the
        // three steps up drop the file name, bench and tests, which leads to content beside tests.
        // The sources must therefore still be there when it runs.
        var content = GameContent.Load(Path.GetFullPath(Path.Combine(here, "../../../content")));
        using var server = new TestServer(content);
        var player = await server.Join(developer: true);
        var inventory = player.Hosted<IHostedInventory>();
        var gear = content.Catalogue.All<ItemContent>().Where(item => item is EquipmentContent or LureContent).Select(item => new ItemAddition { ContentId = item.ContentId })
            .ToList();
        // Goes round the kinds of gear until there are 200 pieces: with 60 kinds, piece 60 is the
        // first kind again. There must be at least one kind.
        await inventory.Update(new() { Add = [.. Enumerable.Range(0, Items).Select(i => gear[i % gear.Count])] });
        var currencies = Enum.GetNames<KestroCurrency>().Select(name => "currency." + name).ToList();
        await Measure.Times($"login with {Items} pieces of gear", Times, async () =>
        {
            player.RequestId = Guid.NewGuid().ToString("N");
            await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
            await inventory.GetItems(null);
            await inventory.GetBalances(currencies);
        });
    }

    static async Task BareCommit(string folder)
    {
        // Without pooling the file is closed together with the connection.
        using var connection = new SqliteConnection($"Data Source={Path.Combine(folder, "bare.db")};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        // With synchronous set to full, SQLite syncs the log at each commit, which is the cost to
        // be measured. The table may be there from the first call.
        command.CommandText = "pragma journal_mode = wal; pragma synchronous = full; create table if not exists t (v); insert into t values (0)";
        command.ExecuteNonQuery();
        // Outside a transaction each statement commits by itself, so one run is one commit.
        command.CommandText = "update t set v = v + 1";
        await Measure.Times("a bare commit", Times, () => Task.FromResult(command.ExecuteNonQuery()));
    }
}
