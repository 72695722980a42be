/*
 * Proves that servers sharing one PostgreSQL database neither lose nor double what players do,
 * whether a server dies, grows old, loses its connections or competes with another. A server is
 * either a ServerProgram, reached by its address and killed at will, or a SharedServer inside the
 * test, reached through its Handler or directly with Perform. CrowdPlayer makes the requests and
 * counts in Repeated how often it had to ask again. Tests that need PostgreSQL take a database
 * from PostgresCluster and are skipped where it isn't installed; the one about made-up tokens runs
 * a single program on a temporary folder.
 */
using System.Data.Common;
using System.Net;
using Kestro.Core;
using Kestro.Host;
using Kestro.LiveOpsContents;
using Kestro.Play;
using Kestro.Server;
using Kestro.Server.Content;
using Npgsql;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Several processes on one PostgreSQL, as an operator runs them.</summary>
public sealed class SharedServerTests
{
    /// <summary>
    /// The money test earns KestroCurrency.Soft and reads the balance under this id, so both must
    /// mean the same currency.
    /// </summary>
    const string Soft = "currency.Soft", Rod = "items.Rod.ID_Rod_WillowStick";

    static GameContent Nothing => new() { Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" };

    /// <summary>
    /// 200 players, each with two games at once, and all of them write to the first one: what they have been answered is there once, though half of the
    /// servers are killed meanwhile.
    /// </summary>
    [Fact]
    public async Task Nothing_is_lost_or_doubled_when_a_server_dies()
    {
        // Two loops of 5 rounds for each of 200 players make 2000 rounds. The first server is
        // killed after round 1000, with about half of the work still to come.
        const int players = 200, gifts = 5;
        Assert.SkipUnless(PostgresCluster.IsInstalled, "PostgreSQL isn't installed.");
        string database = PostgresCluster.NewDatabase();
        using ServerProgram first = new(("KESTRO_DATABASE", database)), second = new(("KESTRO_DATABASE", database));
        await Task.WhenAll(first.IsReady(), second.IsReady());
        // This third server lives in the test's own process, so it still works on the same
        // database after the first program is killed.
        using var operators = new SharedServer(new ServerOptions { Folder = "" }, Nothing, database);
        using var http = new HttpClient();
        var crowd = Enumerable.Range(0, players).Select(_ => new CrowdPlayer(http, [first.Address, second.Address])).ToList();
        // The first player joins ahead of the crowd because the others send letters to
        // crowd[0].Id, which has to be known by then.
        await crowd[0].Join();
        Assert.Contains("Sections", await http.GetStringAsync(new Uri(second.Address, "documents/TutorialSystem_0.3"), TestContext.Current.CancellationToken));
        int given = 0;

        await Task.WhenAll(crowd.Select(async player =>
        {
            // An Id of 0 means not yet joined, which leaves out the first player.
            if (player.Id == 0) await player.Join();
            await operators.SetDeveloper(player.Id, true);
            // Two loops at once for one player make requests that compete for the same inventory,
            // perhaps at different servers.
            await Task.WhenAll(TakeGifts(player), TakeGifts(player));
            await player.Hosted<IHostedLeaderboards>().SetScore("lake", player.Id, []);
            await player.Ask<string>("PlayerMicroService", "AddMessagePersonalWithObject", new
            {
                playerId = crowd[0].Id, messageItem = new InboxMessageInfoDto { Id = $"{player.Id}", Title = "Hello" },
            });
        }));

        async Task TakeGifts(CrowdPlayer player)
        {
            for (int i = 1; i <= gifts; i++)
            {
                // The amounts differ from round to round, so the sum also shows a gift that was
                // lost while another was doubled.
                await player.Hosted<IHostedInventory>().Update(new() { Currencies = [new() { CurrencyId = Soft, Amount = i }] });
                await player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = Rod }] });
                // The loops run side by side, hence Interlocked. The count passes through 1000
                // just once, so Kill is called once, while other requests are still on their way.
                if (Interlocked.Increment(ref given) == players * gifts) first.Kill();
            }
        }

        // If nobody had to ask again, the kill would have hit no request, and the sums below would
        // prove little.
        Assert.Contains(crowd, player => player.Repeated > 0);
        foreach (var player in crowd)
        {
            var inventory = player.Hosted<IHostedInventory>();
            // Each loop gives 1+2+3+4+5 = 15, two give 30 = 5 * 6, and there are 2 * 5 = 10 rods.
            // A lost gift makes it less, a doubled one more.
            Assert.Equal((gifts * (gifts + 1), 2 * gifts), ((await inventory.GetBalances([Soft]))[Soft], (await inventory.GetItems(null)).Count));
        }
        // One place more than there are players, so that a doubled entry would show.
        var board = await crowd[0].Hosted<IHostedLeaderboards>().GetPage("lake", 1, players + 1);
        // Everybody's score was his own Id, so the best come in falling order of Ids.
        Assert.Equal(crowd.Select(player => player.Id).OrderDescending(), board.Select(entry => entry.PlayerId));
        var letters = await operators.Perform(crowd[0].Id, call => call.Player.Get<InboxPersonalMessageDto>().MessageList);
        // A letter's Id is its sender's. They arrive in any order, so both sides are sorted, as
        // text.
        Assert.Equal(crowd.Select(player => $"{player.Id}").Order(), letters.Select(letter => letter.Id).Order());
        // Only the survivor's log is looked at. It may complain of nothing but lost races.
        Assert.DoesNotContain(second.Log, line => line.Contains("[Server]", StringComparison.Ordinal)
            && !line.Contains("Another request was faster", StringComparison.Ordinal)); // on a busy machine it gives up sooner or later, and the player asks again
    }

    /// <summary>An update while games play: what the old server could still do would be in the old form.</summary>
    [Fact]
    public async Task An_older_server_does_nothing_more_when_a_newer_one_has_the_database()
    {
        Assert.SkipUnless(PostgresCluster.IsInstalled, "PostgreSQL isn't installed.");
        string database = PostgresCluster.NewDatabase();
        using var old = new SharedServer(new ServerOptions { Folder = "" }, Nothing, database);
        using var http = new HttpClient(old.Handler());
        var player = new CrowdPlayer(http, [new("http://game")]);
        await player.Join();
        Assert.True(await old.IsWell());

        // A single row in the migration table stands for the newer server; none is started.
        await using (var source = NpgsqlDataSource.Create(database))
        await using (var newer = source.CreateCommand("insert into migration values (1000)")) await newer.ExecuteNonQueryAsync(TestContext.Current.CancellationToken);
        // ThrowsAny, because the database's refusal arrives as a class derived from DbException,
        // and Throws would accept only that very type.
        await Assert.ThrowsAnyAsync<DbException>(() => old.Perform(player.Id, call => call.Player.Get<PlayerDataDto>().Id));
        Assert.False(await old.IsWell());
    }

    /// <summary>PostgreSQL was restarted while nobody played.</summary>
    [Fact]
    public async Task A_database_that_was_away_is_found_again_with_the_next_request()
    {
        Assert.SkipUnless(PostgresCluster.IsInstalled, "PostgreSQL isn't installed.");
        string database = PostgresCluster.NewDatabase();
        // The name marks this server's connections, so that the query below ends them and not its
        // own, which is opened without it.
        using var server = new SharedServer(new ServerOptions { Folder = "" }, Nothing, database + ";Application Name=cut-off");
        Assert.True(await server.IsWell());
        await using (var source = NpgsqlDataSource.Create(database))
        {
            // pg_terminate_backend only sends a signal, and a connection stays listed until its
            // process has ended. So the query is repeated until it finds none, and the next
            // request surely meets a dead connection.
            await using var cut = source.CreateCommand("select count(pg_terminate_backend(pid)) from pg_stat_activity where application_name = 'cut-off'");
            while ((long)(await cut.ExecuteScalarAsync(TestContext.Current.CancellationToken))! > 0) await Task.Delay(10, TestContext.Current.CancellationToken);
        }
        using var http = new HttpClient(server.Handler());
        var player = new CrowdPlayer(http, [new("http://game")]);
        await player.Join();
        // The first try fails on the cut connection and the second succeeds: exactly one
        // repetition.
        Assert.Equal(1, player.Repeated);
    }

    /// <summary>What is read before it is changed, at two servers at a time.</summary>
    [Fact]
    public async Task Two_who_change_the_same_players_money_take_turns()
    {
        const int gifts = 50;
        Assert.SkipUnless(PostgresCluster.IsInstalled, "PostgreSQL isn't installed.");
        string database = PostgresCluster.NewDatabase();
        using SharedServer first = new(new ServerOptions { Folder = "" }, Nothing, database), second = new(new ServerOptions { Folder = "" }, Nothing, database);
        using var http = new HttpClient(first.Handler());
        var player = new CrowdPlayer(http, [new("http://game")]);
        await player.Join();
        // Even numbers go to one server and odd ones to the other, 50 each. Task.Run lets them
        // overlap, so a balance read before another's change was stored would swallow a coin and
        // leave fewer than 100.
        await Task.WhenAll(Enumerable.Range(0, 2 * gifts).Select(i => Task.Run(() => (i % 2 == 0 ? first : second).Perform(player.Id, call =>
        {
            call.Player.Inventory.Earn(KestroCurrency.Soft, 1);
            return true;
        }))));
        Assert.Equal(2 * gifts, (await player.Hosted<IHostedInventory>().GetBalances([Soft]))[Soft]);
    }

    /// <summary>Each request of a sign-in reaches another server than the one before.</summary>
    [Fact]
    public async Task A_sign_in_that_one_server_has_begun_ends_at_another()
    {
        Assert.SkipUnless(PostgresCluster.IsInstalled, "PostgreSQL isn't installed.");
        string database = PostgresCluster.NewDatabase();
        using var identity = new IdentityServer(() => DateTime.UtcNow);
        var options = new ServerOptions { Folder = "", SignIns = [new(AuthThirdParty.Google, identity.Address, IdentityServer.Client)] };
        using SharedServer first = new(options, Nothing, database), second = new(options, Nothing, database);
        // Neighbouring requests reach different servers, so a ticket given out by one is redeemed
        // at the other, without either remembering it for itself.
        using var http = new HttpClient(new InTurn(first.Handler(), second.Handler()));
        CrowdPlayer player = new(http, [new("http://game")]), elsewhere = new(http, [new("http://game")]);
        await player.Join();
        await elsewhere.Join();

        await player.Hosted<IHostedAccounts>().AttachIdentity(AuthThirdParty.Google, await SignIn(player));
        // Kept in a variable because it is used twice: the second use reaches the server that
        // didn't accept the first, and must be refused there too.
        string credential = await SignIn(elsewhere);
        Assert.Equal(player.Id, (await elsewhere.Hosted<IHostedAccounts>().LogIn(AuthThirdParty.Google, credential)).PlayerId);
        await Assert.ThrowsAsync<BackendException>(() => elsewhere.Hosted<IHostedAccounts>().LogIn(AuthThirdParty.Google, credential));

        async Task<string> SignIn(CrowdPlayer who)
        {
            var ticket = await who.Hosted<IHostedAccounts>().BeginSignIn(AuthThirdParty.Google);
            return ticket.CredentialWith(identity.Token(ticket.ClientId, ticket.Nonce));
        }
    }

    [Fact]
    public async Task Who_makes_up_a_token_for_each_request_is_held_up_all_the_same()
    {
        string folder = Directory.CreateTempSubdirectory("kestro-limit").FullName;
        // The block ends the program before its folder is deleted below.
        using (var server = new ServerProgram(("KESTRO_DATA", folder), ("KESTRO_REQUESTS_PER_SECOND", "1")))
        {
            await server.IsReady();
            using var http = new HttpClient();
            // 2000 requests with 2000 different tokens: if each token had an allowance of its own,
            // none would ever be put off, and no 503 would come.
            var answers = await Task.WhenAll(Enumerable.Range(0, 2000).Select(async number =>
            {
                using var request =
                    new HttpRequestMessage(HttpMethod.Post,
                        new Uri(server.Address, BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, BackendWire.Hosted + "Status", nameof(IHostedStatus.GetTime))));
                request.Headers.Authorization = new("Bearer", $"{number}");
                using var answer = await http.SendAsync(request, TestContext.Current.CancellationToken);
                return answer.StatusCode;
            }));
            Assert.Contains(HttpStatusCode.ServiceUnavailable, answers);
        }
        Directory.Delete(folder, true);
    }

    /// <summary>Shares requests out, as a proxy in front of several servers does.</summary>
    sealed class InTurn(params HttpMessageHandler[] servers) : HttpMessageHandler
    {
        /// <summary>
        /// A handler's SendAsync is protected; the invoker makes it callable from here.
        /// </summary>
        readonly HttpMessageInvoker[] servers = [.. servers.Select(server => new HttpMessageInvoker(server))];
        /// <summary>
        /// Counted without a lock, which suits a test that sends one request after another.
        /// </summary>
        int asked;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation) => servers[asked++ % servers.Length]
            .SendAsync(request, cancellation);
    }
}
