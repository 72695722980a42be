using System.Reflection;
using Kestro.Core;
using Kestro.Server;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Every route of the game's microservices, asked for what no honest game asks.</summary>
public sealed class ForgedRequestTests
{
    static readonly object?[] Whole = [-1, 0, 1, int.MinValue, int.MaxValue];
    static readonly object?[] Texts =
    [
        "", ".", "_", "ID_", "ID_Rod", "ID_Rod_None", "ID_Rod_WillowStick", "items.Rod.ID_Rod_WillowStick", "ID_Consumable_CorkGuard", "items.Rod", "\0", "half \ud83d",
        "items.Rod.ID_Rod_None", "FishingDestination.2_Spot.0", "1000", "{}", "' or 1=1 --",
    ];

    static readonly object Empty = new { Id = (string?)null, ItemId = (string?)null, Items = (string?)null, ShopItems = new object?[] { null } };

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public async Task Nonsense_is_never_a_fault_and_makes_nobody_richer(bool onTrip, bool developer)
    {
        using var server = new TestServer(GameContent.Load(Path.Combine(ContentTests.Project(), "content")));
        var player = await server.Join(developer);
        await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        if (onTrip)
            await player.Ask<object>("GameWorldMicroService", "CreateGame", new
            {
                destinationId = "2", spotIndex = 0, desiredTimeOfDay = (int?)null, desiredWeatherCondition = (int?)null,
            });

        long before = await Riches();
        foreach (var (service, route) in Routes())
        {
            var parameters = route.GetParameters();
            int most = parameters.Select(parameter => Values(parameter.ParameterType).Length).DefaultIfEmpty(1).Max();
            for (int i = 0; i < most; i++)
            {
                var arguments = parameters.Select((parameter, place) => KeyValuePair.Create(parameter.Name!, Pick(parameter.ParameterType, i + place))).ToList();
                try
                {
                    await player.Send<object>(BackendWire.Microservice + service, route.Name, arguments);
                }
                catch (BackendException)
                {
                    // refused, as it should be
                }
            }
        }
        Assert.Empty(server.Log); // it names every fault
        if (!developer) Assert.InRange(await Riches(), 0, before);

        async Task<long> Riches()
        {
            var inventory = player.Hosted<IHostedInventory>();
            var balances = await inventory.GetBalances(["currency.Hard", "currency.BookingTickets"]);
            return balances.Values.Sum() + (await inventory.GetItems(null)).Count;
        }

        static object? Pick(Type type, int i) => Values(type)[i % Values(type).Length];
    }

    [Theory]
    [InlineData("ViewNewEntities", "{'itemsViewed':{'Items':[null]}}")]
    [InlineData("SetPlayerQuestsProgress", "{'journalTypeInt':0,'questsProgress':'{\\'QuestQPList\\':[null]}'}")]
    public async Task An_empty_place_in_a_list_is_refused_wherever_it_stands(string route, string body)
    {
        using var server = new TestServer(GameContent.Load(Path.Combine(ContentTests.Project(), "content")));
        var player = await server.Join();
        await player.Ask<object>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        string path = BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, BackendWire.Microservice + "PlayerMicroService", route);
        Assert.Equal(ResponseStatusType.Bad_Request, await Ask());
        Assert.Empty(server.Log);

        async Task<ResponseStatusType> Ask()
        {
            try
            {
                return (await player.Send<BackendResponse<object>>(path, body.Replace('\'', '"'))).StatusCode;
            }
            catch (BackendException refusal)
            {
                return refusal.Status;
            }
        }
    }

    /// <summary>Badges for what a shop sells, of which there are as many as somebody cares to count.</summary>
    [Theory]
    [InlineData(1000, true), InlineData(1001, false), InlineData(40_000, false)]
    public async Task Lists_are_no_longer_than_what_a_player_can_have(int length, bool isTaken)
    {
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        using var server = new TestServer(content);
        var player = await server.Join();
        await player.Ask<object>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        string sold = content.Stores.SelectMany(store => store.Listings).SelectMany(listing => listing.Offer.Titles).First();
        var badges = Enumerable.Range(1, length).Select(i => new NotificationDto { Type = "Pack", Id = sold, InstanceId = i });
        var failure = await Record.ExceptionAsync(() =>
            player.Ask<object>("PlayerMicroService", "SaveNewEntitiesV2", new { newEntities = Array.Empty<int>(), newEntitiesShop = badges }));
        Assert.Equal(isTaken ? null : ResponseStatusType.Bad_Request, (failure as BackendException)?.Status);
        var stored = (await player.Ask<BackendResponse<NotificationListDto>>("PlayerMicroService", "LoadNewEntities")).Result!;
        Assert.InRange(stored.ShopItems.Count, isTaken ? 1 : 0, isTaken ? 300 : 0);
    }

    /// <summary>They would come back with every answer, and answers are kept: a guest could fill the disk.</summary>
    [Fact]
    public async Task Words_without_end_are_not_kept()
    {
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        using var server = new TestServer(content);
        var player = await server.Join();
        await player.Ask<object>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        string words = new('x', 200_000), sold = content.Stores.SelectMany(store => store.Listings).SelectMany(listing => listing.Offer.Titles).First();

        var badges = await player.Ask<NotificationListDto>("PlayerMicroService", "SaveNewEntitiesV2",
            new { newEntities = Array.Empty<int>(), newEntitiesShop = new[] { new NotificationDto { Type = words, Id = sold } } });
        Assert.Empty(badges.ShopItems);

        var quests = (await player.Ask<BackendResponse<QuestsDataResponse>>("PlayerMicroService", "GetQuestDataForType", new { journalTypeInt = 0 })).Result!.questsProgress;
        foreach (var objective in quests.QuestQPList.SelectMany(quest => quest.ObjProgress)) objective.ProgressData = $$"""{"count":0,"more":"{{words}}"}""";
        quests.QuestQPList.RemoveRange(1, quests.QuestQPList.Count - 1); // the others would make the request itself too long
        var taken = await player.Ask<BackendResponse<QuestsProgress>>("PlayerMicroService", "SetPlayerQuestsProgressWithStreak", new
        {
            journalTypeInt = 0, questsProgress = WireJson.Write(quests),
        });
        Assert.All(taken.Result!.QuestQPList.SelectMany(quest => quest.ObjProgress), objective => Assert.Equal("", objective.ProgressData));
    }

    [Theory]
    [InlineData("""{"gearBoxId":"\ud83d"}"""), InlineData("""{"\ud83d":1}"""), InlineData("""{"gearBoxId":"ID_Rod_WillowStick"}"""), InlineData("\0")]
    public async Task What_isnt_valid_is_refused_and_never_a_fault(string body)
    {
        using var server = new TestServer(GameContent.Load(Path.Combine(ContentTests.Project(), "content")));
        var player = await server.Join();
        await player.Ask<object>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
        string path = BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, BackendWire.Microservice + "PlayerMicroService", "OpenStoreGearBox");
        var answer = await player.Send<BackendResponse<GearBoxRewardDto>>(path, body);
        Assert.True(answer.StatusCode is ResponseStatusType.Bad_Request or ResponseStatusType.Invalid_Operation);
        Assert.Empty(server.Log);
    }

    /// <summary>They cost nobody a request that counts, so a server would be full of them soon.</summary>
    [Fact]
    public async Task Nothing_is_kept_of_a_path_that_somebody_makes_up()
    {
        using var server =
            new TestServer(new GameContent { Catalogue = new LiveOpsContents.Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" });
        var player = await server.Join();
        Assert.Equal(["Create"], server.Running.Faults.TakeSeen());
        Assert.Equal(ResponseStatusType.Not_Found, (await Assert.ThrowsAsync<BackendException>(() => player.Send<object>("/basic/made-up", "{}"))).Status);
        Assert.Empty(server.Running.Faults.TakeSeen());
    }

    [Fact]
    public async Task A_text_that_not_every_database_can_keep_is_refused()
    {
        using var server =
            new TestServer(new GameContent { Catalogue = new LiveOpsContents.Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" });
        var player = await server.Join();
        var refusal = await Assert.ThrowsAsync<BackendException>(() => player.Hosted<IHostedStatistics>().SetStatistics("public", new() { ["note"] = "\0" }));
        Assert.Equal(ResponseStatusType.Bad_Request, refusal.Status);
    }

    /// <summary>Others read them, too.</summary>
    [Fact]
    public async Task Statistics_fill_only_so_much_room()
    {
        using var server =
            new TestServer(new GameContent { Catalogue = new LiveOpsContents.Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" });
        var (player, other) = (await server.Join(), await server.Join());
        var statistics = player.Hosted<IHostedStatistics>();
        await statistics.SetStatistics("public", new() { ["a"] = new('x', 60_000) });
        await statistics.SetStatistics("public", new() { ["a"] = new('y', 60_000) });
        await Assert.ThrowsAsync<BackendException>(() => statistics.SetStatistics("public", new() { ["b"] = new('x', 60_000) }));
        // each needs a place, too
        await Assert.ThrowsAsync<BackendException>(() => statistics.SetStatistics("public", Enumerable.Range(0, 1000).ToDictionary(i => $"{i}", _ => "")));
        Assert.Equal(["a"], (await other.Hosted<IHostedStatistics>().GetStatistics("client", "public", "player", player.Id)).Keys);
    }

    static object?[] Values(Type type) =>
        type == typeof(int) || type == typeof(long) || type == typeof(int?) ? Whole
        : type == typeof(string) ? Texts
        : type == typeof(bool) ? [false, true]
        : type == typeof(List<string>) || type == typeof(string[]) ? [new string[0], .. Texts.Select(text => new[] { text, text })]
        : type == typeof(List<int>) || type == typeof(List<long>) ? [new int[0], .. Whole.Select(number => new[] { number, number })]
        : type == typeof((string, long)) ? [.. Texts.Append(null).Select(text => (object)((string)text!, -1L))]
        : type == typeof(List<(string, long)>) ? [.. Texts.Append(null).Select(text => new[] { ((string)text!, -1L) })]
        : [null, Array.Empty<int>(), new object(), Empty, new object?[] { null }, new[] { new object() }, new[] { Empty }];

    /// <summary>Without those that end the account, or give a present to whoever comes by.</summary>
    static IEnumerable<(string Service, MethodInfo Route)> Routes() =>
        from type in typeof(EmbeddedServer).Assembly.GetTypes()
        let service = type.GetCustomAttributesData().FirstOrDefault(attribute => attribute.AttributeType.Name == "MicroserviceAttribute")
        where service != null
        from route in type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        where !route.Name.StartsWith("ForgetUserAccount", StringComparison.Ordinal) && !route.Name.StartsWith("Collect", StringComparison.Ordinal)
        select ((string)service.ConstructorArguments[0].Value!, route);
}
