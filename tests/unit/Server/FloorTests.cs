using System.Text.Json;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>What holds for every route: who may call, what is kept, and what a fault leaves behind.</summary>
public sealed class FloorTests : IDisposable
{
    const string Soft = "currency.Soft", Hard = "currency.Hard", Store = "stores.CurrencyStore", Rod = "items.Rod.Willow";

    readonly TestServer server = new(new GameContent
    {
        Catalogue = new Catalogue(new RodContent { ContentId = Rod, Id = "Willow" }, new LureContent { ContentId = "items.Lure.Spoon", Id = "Spoon" }),
        Documents = new Dictionary<string, string> { ["GlobalConfigs"] = """{"Note":"for all"}""" },
        Variants = [new("Price", "Low", "GlobalConfigs", """{"Note":"for some"}""")],
        Stores =
        [
            new StoreView
            {
                StoreId = Store,
                Listings =
                [
                    Listing("coins", new() { Symbol = Hard, Amount = 5 }, new() { Symbol = Soft, Amount = 50 }),
                    Listing("gift", new() { Symbol = Soft, Amount = 0 }, new() { Symbol = Soft, Amount = 7 }),
                ],
            },
        ],
        TermSheet = "",
    });

    public void Dispose() => server.Dispose();

    [Fact]
    public async Task OnlyATokenSaysWhoIsCalling()
    {
        var ann = await server.Join();
        var bob = await server.Join();
        Assert.True(ann.Id >= 100_000_000_000_000 && ann.Id != bob.Id);
        await ann.Hosted<IHostedStatistics>().SetStatistics("public", new() { ["alias"] = "Ann" });
        Assert.Equal("Ann", (await bob.Hosted<IHostedStatistics>().GetStatistics("client", "public", "player", ann.Id))["alias"]);
        await Refused(ResponseStatusType.Forbidden, () => ann.Hosted<IHostedStatistics>().GetStatistics("client", "private", "player", ann.Id));

        foreach (string forged in new[] { "", ann.Id.ToString(), "' or 1=1 --" })
        {
            bob.UseAccount(new AccountToken { Token = forged, PlayerId = ann.Id });
            await Refused(ResponseStatusType.Unauthorized, () => bob.Hosted<IHostedInventory>().GetItems(null));
        }
    }

    [Theory]
    [InlineData("Purchase", """{"storeId":"stores.CurrencyStore"}""", ResponseStatusType.Bad_Request)]
    [InlineData("Purchase", """{"storeId":"stores.CurrencyStore","listingSymbol":null}""", ResponseStatusType.Bad_Request)]
    [InlineData("Purchase", """{"storeId":"stores.CurrencyStore","listingSymbol":7}""", ResponseStatusType.Bad_Request)]
    [InlineData("Purchase", """{"storeid":"stores.CurrencyStore","listingSymbol":"gift"}""", ResponseStatusType.Bad_Request)]
    [InlineData("Purchase", "gift", ResponseStatusType.Bad_Request)]
    [InlineData("purchase", """{"storeId":"stores.CurrencyStore","listingSymbol":"gift"}""", ResponseStatusType.Not_Found)]
    [InlineData("Purchase", """{"storeId":"stores.CurrencyStore","listingSymbol":"x'; drop table account; --"}""", ResponseStatusType.Not_Found)]
    [InlineData("Purchase", """{"storeId":"stores.CurrencyStore","listingSymbol":"gift","more":1}""", ResponseStatusType.Success)]
    public async Task ArgumentsAreBoundByTheirExactNames(string route, string body, ResponseStatusType expected)
    {
        var player = await server.Join();
        string path = BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, "hosted_Commerce", route);
        if (expected == ResponseStatusType.Success) await player.Send<object>(path, body);
        else await Refused(expected, () => player.Send<object>(path, body));
        Assert.Equal(expected == ResponseStatusType.Success ? 7 : 0, await Balance(player, Soft));
    }

    [Fact]
    public async Task ARequestWhoseAnswerWasLostIsNotCarriedOutAgain()
    {
        var player = await Rich(soft: 0, hard: 20);
        player.RequestId = "buy";
        server.Running.Faults.LoseAnswer(1, "Purchase");
        await Assert.ThrowsAsync<HttpRequestException>(() => Buy(player, "coins"));
        server.Restart();
        await Buy(player, "coins");
        await Buy(player, "coins");
        Assert.Equal((50, 15), (await Balance(player, Soft), await Balance(player, Hard)));

        await Refused(ResponseStatusType.Bad_Request, () => Buy(player, "gift"));
        player.RequestId = "buy again";
        await Buy(player, "coins");
        Assert.Equal((100, 10), (await Balance(player, Soft), await Balance(player, Hard)));
    }

    [Fact]
    public async Task WhoComesBackAfterWeeksStillGetsTheAnswerThatWasLost()
    {
        var player = await Rich(soft: 0, hard: 20);
        player.RequestId = "buy";
        server.Running.Faults.LoseAnswer(1, "Purchase");
        await Assert.ThrowsAsync<HttpRequestException>(() => Buy(player, "coins"));
        server.Restart();
        server.Running.Clock.Advance(TimeSpan.FromDays(30));
        player.RequestId = "buy more";
        await Buy(player, "coins");
        player.RequestId = "buy";
        await Buy(player, "coins");
        Assert.Equal((100, 10), (await Balance(player, Soft), await Balance(player, Hard)));
    }

    [Fact]
    public async Task ARefusalIsNotRepeatedForEver()
    {
        var player = await Rich(soft: 0, hard: 4);
        player.RequestId = "buy";
        await Refused(ResponseStatusType.No_Currency, () => Buy(player, "coins"));
        Assert.Equal((0, 4), (await Balance(player, Soft), await Balance(player, Hard)));

        player.RequestId = null;
        await player.Hosted<IHostedInventory>().Update(new() { Currencies = [new() { CurrencyId = Hard, Amount = 1 }] });
        player.RequestId = "buy";
        await Buy(player, "coins");
        Assert.Equal((50, 0), (await Balance(player, Soft), await Balance(player, Hard)));
    }

    [Fact]
    public async Task ABatchHappensWholeOrNotAtAll()
    {
        var player = await Rich(soft: 100, hard: 0);
        long before = player.LatestChange;
        InventoryBatch[] impossible =
        [
            new() { Currencies = [new() { CurrencyId = Soft, Amount = -60 }, new() { CurrencyId = Soft, Amount = -60 }] },
            new() { Currencies = [new() { CurrencyId = Soft, Amount = 60 }, new() { CurrencyId = "currency.Gold", Amount = 1 }] },
            new() { Currencies = [new() { CurrencyId = Soft, Amount = long.MinValue }] },
            new() { Currencies = [new() { CurrencyId = Soft, Amount = 60 }], Delete = [new() { ContentId = "items.Rod.Old", InstanceId = 1 }] },
        ];
        foreach (var batch in impossible) await Assert.ThrowsAsync<BackendException>(() => player.Hosted<IHostedInventory>().Update(batch));
        Assert.Equal(100, await Balance(player, Soft));
        Assert.Equal(before, player.LatestChange);

        await player.Hosted<IHostedInventory>().Update(new() { Currencies = [new() { CurrencyId = Soft, Amount = long.MaxValue }] });
        Assert.Equal(int.MaxValue, await Balance(player, Soft));
        Assert.True(player.LatestChange > before);

        var other = await server.Join();
        await Refused(ResponseStatusType.Forbidden, () => other.Hosted<IHostedInventory>().Update(new()));
    }

    [Fact]
    public async Task ChangesNameTheItemsThatHaveComeSince()
    {
        var player = await server.Join(developer: true);
        var inventory = player.Hosted<IHostedInventory>();
        await inventory.Update(new() { Add = [new() { ContentId = Rod }] });
        long seen = player.LatestChange;
        await inventory.Update(new() { Add = [new() { ContentId = Rod, Properties = new() { ["Level"] = "3" } }, new() { ContentId = "items.Lure.Spoon" }] });
        Assert.True(player.LatestChange > seen);

        var changes = await inventory.GetChanges(seen);
        Assert.Equal([Rod, "items.Lure.Spoon"], changes.Added.Select(item => item.ContentId));
        Assert.Equal("3", changes.Added[0].Properties["Level"]);
        Assert.Empty((await inventory.GetChanges(changes.Latest)).Added);
        var rods = await inventory.GetItems(["items.Rod"]);
        Assert.Equal([Rod, Rod], rods.Select(item => item.ContentId));

        var thief = await server.Join(developer: true);
        await Refused(ResponseStatusType.Not_Found, () =>
            thief.Hosted<IHostedInventory>().Update(new() { Delete = [new() { ContentId = Rod, InstanceId = rods[0].InstanceId }] }));
        await Refused(ResponseStatusType.Not_Found, () =>
            inventory.Update(new() { Add = [new() { ContentId = Rod }, new() { ContentId = "items.Rod.None" }] }));
        Assert.Equal(3, (await inventory.GetItems(null)).Count);
    }

    [Fact]
    public async Task TheCatalogueIsFoundByTypeAndReadByIds()
    {
        var content = (await server.Join()).Hosted<IHostedContent>();
        Assert.Equal(["items.Lure.Spoon"], await content.Find("t:items.Lure items.Reel"));
        Assert.Equal([Rod], await content.Find("id:" + Rod));
        var entry = Assert.Single(await content.GetContents([Rod, "items.Rod.None"]));
        Assert.Equal("Willow", entry.Body.Deserialize<RodContent>(WireJson.Options)!.Id);
    }

    [Fact]
    public async Task AGiftComesOnceADay()
    {
        var player = await server.Join();
        await Buy(player, "gift");
        await Refused(ResponseStatusType.Invalid_Operation, () => Buy(player, "gift"));
        Assert.False((await player.Hosted<IHostedCommerce>().GetStore(Store)).Listings[1].Active);
        server.Running.Clock.Advance(TimeSpan.FromHours(13));
        await Buy(player, "gift");
        Assert.Equal(14, await Balance(player, Soft));
    }

    [Fact]
    public async Task AnIdentityLeadsBackToItsAccountAndMovesOnlyWithItsOwner()
    {
        var old = await server.Join();
        await old.Hosted<IHostedAccounts>().AttachIdentity(AuthThirdParty.Google, "secret");
        var stranger = await server.Join();
        Assert.False(await stranger.Hosted<IHostedAccounts>().IsIdentityFree(AuthThirdParty.Google, "secret"));
        await Refused(ResponseStatusType.Forbidden, () => stranger.Hosted<IHostedAccounts>().AttachIdentity(AuthThirdParty.Google, "secret"));
        Assert.Equal(old.Id, (await stranger.Hosted<IHostedAccounts>().LogIn(AuthThirdParty.Google, "secret")).PlayerId);
        await Refused(ResponseStatusType.Not_Found, () => stranger.Hosted<IHostedAccounts>().LogIn(AuthThirdParty.Google, "guess"));

        await Refused(ResponseStatusType.Forbidden, () => TakeOver(stranger, old.Id));
        var fresh = new TestPlayer(server);
        fresh.UseAccount(await old.Hosted<IHostedAccounts>().Create());
        await Refused(ResponseStatusType.Forbidden, () => TakeOver(fresh, old.Id)); // whoever plays next on the same device
        fresh.Former = old;
        await TakeOver(fresh, old.Id);
        Assert.Equal(["Google"], (await fresh.Hosted<IHostedAccounts>().GetAccount()).Identities);
        Assert.Empty((await old.Hosted<IHostedAccounts>().GetAccount()).Identities);

        static Task TakeOver(TestPlayer player, long from) => player.Ask<object>("PlayerMicroService", "TransferThirdPartyAssociation",
            new { targetPlayerId = player.Id, sourcePlayerId = from, thirdParty = "Google" });
    }

    [Fact]
    public async Task AForgottenAccountIsGoneWithAllItHad()
    {
        var player = await Rich(soft: 100, hard: 0);
        await player.Hosted<IHostedAccounts>().AttachIdentity(AuthThirdParty.Google, "secret");
        await player.Hosted<IHostedLeaderboards>().SetScore("lake", 5, []);
        player.RequestId = "forget";
        server.Running.Faults.LoseAnswer();
        await Assert.ThrowsAsync<HttpRequestException>(() => Forget(player));
        Assert.True((await Forget(player)).Status);

        await Refused(ResponseStatusType.Unauthorized, () => Balance(player, Soft));
        var other = await server.Join();
        Assert.True(await other.Hosted<IHostedAccounts>().IsIdentityFree(AuthThirdParty.Google, "secret"));
        await Refused(ResponseStatusType.Not_Found, () => other.Hosted<IHostedLeaderboards>().GetEntry("lake", player.Id));

        static Task<ForgetAccountResponse> Forget(TestPlayer player) =>
            player.Ask<ForgetAccountResponse>("PlayerMicroService", "ForgetUserAccount", new { authCode = "" });
    }

    [Fact]
    public async Task ATestsPlayersGetItsVersionOfADocument()
    {
        int some = 0;
        for (int i = 0; i < 40; i++)
        {
            var player = await server.Join();
            var entry = (await player.Hosted<IHostedDocuments>().GetManifest()).Last();
            using var http = new HttpClient(server.Running.Handler());
            string text = await http.GetStringAsync("https://" + entry.uri, TestContext.Current.CancellationToken);
            Assert.Equal(entry.trial == "" ? """{"Note":"for all"}""" : """{"Note":"for some"}""", text);
            if (entry.trial != "") some++;
        }
        Assert.InRange(some, 8, 32);
    }

    [Fact]
    public async Task BoardsRankTheHighestFirstAndOfEqualsTheEarlier()
    {
        var players = new List<TestPlayer>();
        foreach (double score in new[] { 10, 30, 20, 30 })
        {
            var player = await server.Join(developer: true);
            await player.Hosted<IHostedLeaderboards>().SetScore("lake", score, [new() { Name = "Name", Value = $"{score}" }]);
            server.Running.Clock.Advance(TimeSpan.FromSeconds(1));
            players.Add(player);
        }
        var boards = players[0].Hosted<IHostedLeaderboards>();
        long[] expected = [players[1].Id, players[3].Id, players[2].Id, players[0].Id];
        Assert.Equal(expected, (await boards.GetPage("lake", 0, 10)).Select(e => e.PlayerId));
        foreach (var entry in await boards.GetPage("lake", 2, 2)) Assert.Equal(entry.Rank, (await boards.GetEntry("lake", entry.PlayerId)).Rank);
        await Refused(ResponseStatusType.Not_Found, () => boards.GetPage("sea", 0, 10));
    }

    [Fact]
    public async Task NobodyGetsAWholeBoardAtOnce()
    {
        var player = await server.Join();
        await server.Running.Perform(player.Id, call =>
        {
            for (int i = 0; i < 1100; i++) call.Boards.SetScore("lake", call.Accounts.Create(Random.Shared).PlayerId, i, []);
            return true;
        });
        Assert.InRange((await player.Hosted<IHostedLeaderboards>().GetPage("lake", 1, int.MaxValue)).Count, 100, 1000);
    }

    [Fact]
    public async Task FaultsHitTheOrderedRequestsOnly()
    {
        var player = await server.Join();
        var status = player.Hosted<IHostedStatus>();
        server.Running.Faults.Refuse(ResponseStatusType.Service_Unavailable, 1, "GetTime");
        server.Running.Faults.Fail(2, "GetTime");
        Assert.Equal(0, await Balance(player, Soft));
        await Refused(ResponseStatusType.Service_Unavailable, status.GetTime);
        for (int i = 0; i < 2; i++) await Assert.ThrowsAsync<HttpRequestException>(status.GetTime);
        Assert.Equal(server.Running.Clock.Now.Ticks, await status.GetTime());
    }

    static StoreListing Listing(string symbol, CurrencyAmount price, CurrencyAmount gives) =>
        new() { Symbol = symbol, Offer = new() { Price = price, ObtainCurrencies = [gives] } };

    static Task Buy(TestPlayer player, string listing) => player.Hosted<IHostedCommerce>().Purchase(Store, listing);

    static async Task<long> Balance(TestPlayer player, string currency) => (await player.Hosted<IHostedInventory>().GetBalances([currency]))[currency];

    static async Task Refused(ResponseStatusType status, Func<Task> request) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(request)).Status);

    async Task<TestPlayer> Rich(long soft, long hard)
    {
        var player = await server.Join(developer: true);
        await player.Hosted<IHostedInventory>().Update(new()
        {
            Currencies = [new() { CurrencyId = Soft, Amount = soft }, new() { CurrencyId = Hard, Amount = hard }],
        });
        return player;
    }

    [Fact]
    public void A_script_gets_its_answers_in_the_same_frame()
    {
        var folder = Directory.CreateTempSubdirectory("kestro-server");
        using (var running = new EmbeddedServer(new ServerOptions { Folder = folder.FullName, AnswersAtOnce = true }, new GameContent
        {
            Catalogue = new(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "",
        }))
        {
            var sender = new HttpClient(running.Handler());
            Assert.True(sender.PostAsync(new Uri($"http://server{BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, "hosted_Accounts", "Create")}"),
                new StringContent("{}"), TestContext.Current.CancellationToken).IsCompletedSuccessfully);
        }
        folder.Delete(true);
    }
}
