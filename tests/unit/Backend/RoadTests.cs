/*
 * Runs the client's services against a real test server and checks what the game ends up with when
 * answers are lost, late, damaged or missing. The shared game gives each test its services, a
 * dialog that notes what it showed, and a log of the requests. Faults make the server fail or lose
 * answers, Answers replaces the body of a route, and Late holds an answer back until a task
 * completes. A second game on the same server stands for a restart or another device.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Backend;

/// <summary>From the services over HTTP to the server's storage and back.</summary>
public sealed class RoadTests : IDisposable
{
    const string Rod = "items.Rod.ID_Rod_1";

    readonly TestGame game = TestGame.Start();

    public void Dispose() => game.Dispose();

    static InventoryBatch Item(string id) => new() { Add = [new() { ContentId = id, Properties = new() { ["Level"] = "1" } }] };
    static InventoryBatch Money(int soft) => new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = soft }] };

    [Fact]
    public async Task A_device_keeps_its_account_and_begins_a_new_one_only_when_the_backend_has_lost_it()
    {
        await game.Context.Start();
        long player = game.Context.PlayerId;
        var again = new TestGame(game.Server, game.Host.AccountToken);
        // Two starts at the same time must share one sign-in and end with the account of the
        // token.
        await Task.WhenAll(again.Context.Start(), again.Context.Start());
        Assert.Equal(player, again.Context.PlayerId);

        // A token that the server doesn't know leads to a new account, and the token of that
        // account replaces it on the device.
        var stranger = new TestGame(game.Server, "unknown");
        await stranger.Context.Start();
        Assert.NotEqual(player, stranger.Context.PlayerId);
        Assert.NotEqual("unknown", stranger.Host.AccountToken);
    }

    [Fact]
    public async Task A_game_that_starts_without_its_server_goes_on_when_it_returns()
    {
        // Four failures are three silent attempts and the one after the first press, hence two
        // dialogs; the fifth attempt gets through. Nothing here calls Start, so asking for content
        // has to start the context itself.
        game.Server.Running.Faults.Fail(4);
        await game.Contents.GetContent(Rod);
        Assert.Equal([ResponseStatusType.Generic_NoConnection, ResponseStatusType.Generic_NoConnection], game.Dialog.Shown);
        Assert.True(game.Context.IsInitialized);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    public async Task However_often_an_action_is_sent_it_happens_once(int lostAnswers, int dialogs)
    {
        await game.Give(Money(100));
        // The server does the work each time an answer is lost, so only its recognition of a
        // repeated request keeps the price from being taken again: 100 - 60 = 40 and one rod. With
        // two lost answers the third attempt succeeds silently; with three the player has to press
        // once.
        game.Server.Running.Faults.LoseAnswer(lostAnswers, "Purchase");
        await game.LiveOps.SendOnce(async sender =>
        {
            await HostedProxy.Make<IHostedCommerce>(sender).Purchase("stores.EquipmentStore", "listings.ID_Rod_1-SC");
            return true;
        }, game.Dialog);
        Assert.Equal(dialogs, game.Dialog.Shown.Count);
        Assert.Equal(lostAnswers + 1, game.Asked.Count(request => request.Route == "Purchase"));
        var inventory = await game.Player.GetInventory();
        Assert.Equal((40, 1), (inventory.Currencies[KestroCurrency.Soft], inventory.Rods.Count));
    }

    [Fact]
    public async Task Changes_of_a_frame_are_read_once_and_reach_the_listener()
    {
        var told = new List<PlayerInventory>();
        await game.Player.AddInventoryUpdateListenerAsync(told.Add);
        await game.Give(Money(5));
        await game.Give(Item(Rod));
        // Both gifts are still unread here. One GetChanges then fetches them together, so the
        // listener is called once, with the coins and the rod.
        Assert.Empty(told);
        await game.Until(() => told.Count > 0);
        Assert.Single(game.Asked, request => request.Route == "GetChanges");
        Assert.Equal((5, 2f), (told.Single().Currencies[KestroCurrency.Soft], told[0].Rods.Single().Stats!.Strength));
    }

    [Fact]
    public async Task An_older_answer_never_replaces_a_newer_inventory()
    {
        await game.Give(Money(5));
        var arrival = new TaskCompletionSource();
        // The first read is asked for while the player has only coins, and its answer waits until
        // the arrival is set. The newer read has to finish before that.
        game.Late["GetItems"] = arrival.Task;
        var older = game.Player.GetInventory();
        await game.Give(Item(Rod));
        var newer = await game.Player.GetInventory();
        Assert.Single(newer.Rods);
        arrival.SetResult();
        // The late caller gets the newer inventory itself, not the outdated one that its own
        // answer describes.
        Assert.Same(newer, await older);
    }

    [Theory, InlineData(false), InlineData(true)]
    public async Task An_older_answer_never_replaces_a_newer_player(bool isAsked)
    {
        string name = "Older";
        // Both routes build their answer from the variable's value at the moment they are called,
        // so changing it later makes the renamed record differ from the one asked for before.
        game.Answers["GetPlayerData"] = game.Answers["RenameCustomSet"] = () => $$"""{"Id":7,"Name":"{{name}}"}""";
        var shown = new List<string>();
        game.Events.AddListener(EventType.Player_UpdateData, news => shown.Add(news.ParseData<PlayerUpdateDataEventData>().PlayerData.Name));
        await game.Context.Start();
        var arrival = new TaskCompletionSource();
        game.Late["GetPlayerData"] = arrival.Task;
        Task older = isAsked ? game.Player.GetPlayerData(7) : game.Player.DispatchUpdateEvent(null);
        name = "Newer";
        await game.Player.RenameCustomSet(0, "Pike");
        arrival.SetResult();
        await older;
        // The late record still leads to an event, but the event carries the newer one, so no
        // screen goes back to the old name.
        Assert.Equal(["Newer", "Newer"], shown);
    }

    [Fact]
    public async Task A_damaged_item_costs_only_itself()
    {
        // The first item's content isn't in the catalogue. It is left out and logged as one error,
        // and the second item is read as usual.
        game.Answers["GetItems"] = () => """
            [{"ContentId":"items.Rod.Gone","InstanceId":1},
             {"ContentId":"items.Rod.ID_Rod_1","InstanceId":2,"Properties":[{"Key":"Level","Value":"1"}]}]
            """;
        Assert.Equal(2, (await game.Player.GetInventory()).Rods.Single().InstanceId);
        Assert.Contains("items.Rod.Gone", game.Host.Errors.Single());
    }

    [Fact]
    public async Task A_configuration_that_cannot_be_loaded_is_an_error()
    {
        var data = game.RemoteData;
        int refreshed = 0;
        data.OnRefreshData += () => refreshed++;
        await data.UpdateGameRemoteData();
        Assert.Equal((3f, 5, 9, 1), (data.HookPhaseConfigsDto.CursorVelocity, data.GlobalConfigsDto.NetworkSystem.AutoRetryCount,
            data.GearUpgradeConfigsDto.GetUpgradeCost(Rarity.Common, 2).SoftCurrencyCost, refreshed));
        Assert.Empty(data.AdsConfig.AdsPlacementList); // the player has no such document: nothing to show

        // An empty manifest must fail instead of leaving the game with defaults. The manifest is
        // cached, so the cache has to be cleaned before a changed answer is asked for, and again
        // before the server's own is read.
        game.Answers["GetManifest"] = () => "[]";
        game.Trials.CleanManifestCache();
        await Assert.ThrowsAsync<InvalidDataException>(data.UpdateGameRemoteData);
        game.Trials.CleanManifestCache();
        game.Answers.Clear();
        game.Dialog.PressesButton = () => false;
        // Three failures use up the silent attempts, and since the button isn't pressed the
        // failure comes out. The refresh event has then still fired once, for the load that
        // succeeded.
        game.Server.Running.Faults.Fail(3, "GlobalConfigs");
        await Assert.ThrowsAnyAsync<HttpRequestException>(data.UpdateGameRemoteData);
        Assert.Equal(1, refreshed);
    }

    [Fact]
    public async Task A_players_version_of_a_document_goes_before_the_default()
    {
        // Of these entries only the third has exactly this name together with a trial and a
        // cohort, and it wins over the default. The others lead to an address that has no answer
        // here.
        game.Answers["GetManifest"] = () => """
            [{"ref":"GlobalConfigs","uri":"game/documents/GlobalConfigs"},{"ref":"globalconfigs","uri":"game/wrong","trial":"t"},
             {"ref":"GlobalConfigs","uri":"game/documents/Variant","trial":"t","cohort":"c"},{"ref":"GlobalConfigs","uri":"game/wrong","trial":"u"}]
            """;
        game.Answers["Variant"] = () => """{"NetworkSystem":{"AutoRetryCount":1}}""";
        Assert.Equal(1, (await game.Documents.GetGlobalConfigs()).NetworkSystem.AutoRetryCount);
    }

    [Fact]
    public async Task A_players_test_group_names_each_test_once()
    {
        game.Answers["GetManifest"] = () => """
            [{"ref":"GlobalConfigs","uri":"a"},{"ref":"StoreOffers","uri":"b","trial":"prices","cohort":"high"},
             {"ref":"GlobalConfigs","uri":"c","trial":"prices","cohort":"high"},{"ref":"AdsConfig","uri":"d","trial":"ads","cohort":"few"}]
            """;
        // The default entry has no trial and doesn't count, and the two documents of one test give
        // one name. The names are sorted: ads comes first though the manifest lists it last.
        Assert.Equal("ads/few, prices/high", await game.Trials.GetTestGroup());
    }

    [Fact]
    public async Task The_catalogue_is_read_once()
    {
        Assert.Equal(["items.Rod.ID_Rod_1"], (await game.Contents.GetAllGear()).Select(content => content.ContentId));
        int asked = game.Asked.Count;
        await game.Contents.GetAllGear();
        Assert.Equal("Willow", (await game.Contents.GetContent<RodContent>(Rod)).Name);
        Assert.Equal(asked, game.Asked.Count);

        // For an id that the catalogue lacks, the untyped call gives null, while the typed one
        // below throws.
        Assert.Null(await game.Contents.GetContent("GearMergePoints.GearMergePoints"));
        game.Dialog.PressesButton = () => false;
        await Assert.ThrowsAsync<KeyNotFoundException>(() => game.Contents.GetContent<RodContent>("items.Rod.Gone"));
        Assert.Equal("Willow", (await game.Contents.GetContentTestErrror<RodContent>(Rod)).Name);
    }

    [Fact]
    public async Task Nothing_derived_from_unread_statistics_is_stored()
    {
        await game.Context.Start();
        await game.Context.Statistics.SetStatistics("public", new() { [StatsKeys.CompletedTrips] = "57", [StatsKeys.ExpertModeActive] = "true" });
        // The statistics aren't read yet, and counting from the default would store 0 + 1 over the
        // 57 trips on the server. The second try succeeds and stores 58.
        await Assert.ThrowsAsync<InvalidOperationException>(() => CountTrip());
        await CountTrip();
        // A second game with the same account has nothing in memory, so it shows what the server
        // really holds.
        var again = new TestGame(game.Server, game.Host.AccountToken);
        await again.Statistics.LoadPlayerStat();
        Assert.Equal((58, true), (again.Statistics.GetStat(StatsKeys.CompletedTrips, 0), again.Statistics.GetStat(StatsKeys.ExpertModeActive, false)));
        again.Statistics.SetStatPrivateLocal("unreadable", "many");
        // Both calls fall back to 7, but the flag tells them apart: it is false for a missing
        // value and true for one that is there and can't be read as a number.
        Assert.Equal((7, 7), (again.Statistics.GetStat("none", 7, out bool isThere), again.Statistics.GetStatPrivate("unreadable", 7, out bool isUnreadableThere)));
        Assert.Equal((false, true), (isThere, isUnreadableThere));

        Task CountTrip()
        {
            int trips = game.Statistics.GetStat(StatsKeys.CompletedTrips, 0) + 1;
            return game.Statistics.UpdatePlayerStat(new() { [StatsKeys.CompletedTrips] = $"{trips}" });
        }
    }
}
