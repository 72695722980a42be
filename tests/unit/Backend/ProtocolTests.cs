/*
 * Pins down the wire format of the two service clients and of the plain HTTP helper without a
 * server. A fake message handler answers every request with a fixed body and status and remembers
 * what it was asked. The helpers at the top run one route through a real context, compare the
 * request with the expected text and hand back the parsed answer. The later tests use the same
 * handler to show which bodies count as an answer and which end in an exception.
 */
using System.Net;
using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Backend;

/// <summary>What goes over the wire, letter by letter, and what becomes of the answer.</summary>
public class ProtocolTests
{
    /// <summary>
    /// The expected request is the path, a space and the JSON body, compared as one text, so the
    /// order of the arguments and the escaping count too. It is compared after the answer has been
    /// read, so an answer that can't be parsed fails first.
    /// </summary>
    static async Task<T> Ask<T>(string expectedRequest, string body, Func<IRequestSender, Task<T>> route)
    {
        var wire = new Answering(body);
        T answer = await route(new LiveOpsContext(new HttpClient(wire), new(new("https://backend")), new TestHost()));
        Assert.Equal(expectedRequest, wire.Asked);
        return answer;
    }

    static Task<T> Player<T>(string expected, string body, Func<PlayerMicroServiceClient, Task<T>> route) =>
        Ask("micro_PlayerMicroService/" + expected, body, sender => route(new(sender)));

    static Task<T> World<T>(string expected, string body, Func<GameWorldMicroServiceClient, Task<T>> route) =>
        Ask("micro_GameWorldMicroService/" + expected, body, sender => route(new(sender)));

    [Fact]
    public async Task Each_shape_of_answer_is_read()
    {
        // An argument that is null is still sent, as null, and the enum travels as its number.
        var envelope = await World("""CreateGame {"destinationId":"6","spotIndex":1,"desiredTimeOfDay":4,"desiredWeatherCondition":null}""",
            """{"Result":null,"StatusCode":1003,"ExceptionMsg":"It \"rests\" \u2013 wait"}""", world => world.CreateGame("6", 1, (int)TimeOfDay.Dark, null));
        Assert.Equal((null, ResponseStatusType.Destination_On_Cooldown), (envelope.Result, envelope.StatusCode));
        Assert.Equal("It \"rests\" \u2013 wait", envelope.ExceptionMsg);

        // A field the client doesn't know is skipped, and one that is missing keeps its default:
        // the body has no Level, and the record says 1. The numeric key 3 becomes a member of the
        // enum.
        var record = await Player("""RenameCustomSet {"customSetIndex":2,"newName":"Zo\u00eb's \"pike\" set"}""",
            """{"Id":7,"Name":"Zo\u00eb","AvatarCustomization":[{"Key":3,"Value":"ID_Race_1"}],"Unknown":{},"DailyLogin":null}""",
            player => player.RenameCustomSet(2, "Zo\u00eb's \"pike\" set"));
        Assert.Equal((7, "Zo\u00eb", "ID_Race_1", 1), (record.Id, record.Name, record.AvatarCustomization[CosmeticType.Ethnicity], record.Level));

        var list = await World("""ReplaceFish {"fishID":"a"}""",
            """[{"FishId":"b","FishRarity":2,"ZoneId":null}]""", world => world.ReplaceFish("a"));
        Assert.Equal(("b", FishRarityType.Epic), (list.Single().FishId, list.Single().FishRarity));

        Assert.True(await World("""SetFishpediaState {"fishFamily":6,"fishpediaPoints":-2}""", "true",
            world => world.SetFishpediaState(6, (int)FishpediaStateEnum.Unknown)));
        // A call without arguments still sends an empty object, and the bare number in the answer
        // is too large for an int.
        Assert.Equal(638_000_000_000_000_000, await World("GetServerTime {}", "638000000000000000", world => world.GetServerTime()));

        const string BotScore = """SetBotScore {"leaderboardId":"lake","botCount":1,"minScore":2,"maxScore":3,"leaderboradType":""}""";
        // Text may come as a JSON string, which is unescaped, or bare, which is taken as it is.
        // The Trim is there because a raw literal can't have a quote directly beside its
        // delimiters.
        Assert.Equal("a \"b\"\n", await World(BotScore, """ "a \"b\"\n" """.Trim(), world => world.SetBotScore("lake", 1, 2, 3, "")));
        Assert.Equal("done", await World(BotScore, "done", world => world.SetBotScore("lake", 1, 2, 3, "")));

        // This route has no result, so the lambda returns true only to give the helper something
        // to hand back.
        Assert.True(await Player("""PurchaseCurrency {"currencyTypeInt":0,"hardSpend":5}""", "{}", async player =>
        {
            await player.PurchaseCurrency((int)KestroCurrency.Soft, 5);
            return true;
        }));
    }

    [Fact]
    public async Task Arguments_travel_under_their_exact_names()
    {
        // Tuples travel as Item1 and Item2; names given to their elements in C# never reach the
        // wire.
        await Player("""MergeItems {"upgradeItem":{"Item1":"ID_Rod_1","Item2":9},"mergeItems":[{"Item1":"ID_Rod_1","Item2":12}]}""",
            """{"Result":{"Items":[]}}""", player => player.MergeItems(("ID_Rod_1", 9), [("ID_Rod_1", 12)]));
        await Player("""SaveNewEntitiesV2 {"newEntities":[],"newEntitiesShop":null}""", """{"Items":[]}""", player => player.SaveNewEntitiesV2([], null));
        // One body holds itemId beside Level, so a single naming rule for all properties would
        // break one of them.
        await Player("""SetGearItemLevel {"itemId":"x","Level":3}""", "{}", player => player.SetGearItemLevel("x", 3));
        await World("""DoTryAgainV2 {"WithAds":false}""", """{"Result":{"TryCount":2}}""", world => world.DoTryAgainV2(false));
    }

    /// <summary>
    /// A refusal that can be read keeps its status and message. An error page with a failing
    /// status, and a success whose body holds no result, are connection failures. A page that comes
    /// with status 200, as from a network's login, fails as JSON.
    /// </summary>
    [Theory]
    [InlineData(HttpStatusCode.BadRequest, """{"StatusCode":1004,"ExceptionMsg":"not yours"}""", typeof(BackendException))]
    [InlineData(HttpStatusCode.BadGateway, "<html>Bad gateway</html>", typeof(HttpRequestException))]
    [InlineData(HttpStatusCode.OK, "null", typeof(HttpRequestException))]
    [InlineData(HttpStatusCode.OK, "{}", typeof(HttpRequestException))]
    [InlineData(HttpStatusCode.OK, "<html>Please log in to this network</html>", typeof(System.Text.Json.JsonException))]
    public async Task What_is_no_answer_is_an_exception(HttpStatusCode status, string body, Type expected)
    {
        var context = new LiveOpsContext(new HttpClient(new Answering(body, status)), new(new("https://backend")), new TestHost());
        var failure = await Record.ExceptionAsync(() => new PlayerMicroServiceClient(context).UnequipConsumable("x"));
        Assert.Equal(expected, failure?.GetType());
        if (failure is BackendException refusal) Assert.Equal((ResponseStatusType.Consumable_Not_Inventory, "not yours"), (refusal.Status, refusal.Message));
    }

    /// <summary>
    /// An envelope may lack its result only if its status says why: 1003 with null is an answer,
    /// while 200 or no status with null is not. An empty result counts as none too, but one with a
    /// TryCount passes.
    /// </summary>
    [Theory]
    [InlineData("null", false), InlineData("{}", false), InlineData("""{"Result":null,"StatusCode":200}""", false), InlineData("""{"Result":{}}""", false)]
    [InlineData("""{"Result":null,"StatusCode":1003,"ExceptionMsg":"no"}""", true), InlineData("""{"Result":{"TryCount":1}}""", true)]
    public async Task A_success_without_its_result_is_none(string body, bool isAnswer)
    {
        var context = new LiveOpsContext(new HttpClient(new Answering(body)), new(new("https://backend")), new TestHost());
        var failure = await Record.ExceptionAsync(() => new GameWorldMicroServiceClient(context).DoTryAgainV2(false));
        Assert.Equal(isAnswer ? null : typeof(HttpRequestException), failure?.GetType());
        Assert.Null(await Record.ExceptionAsync(() => new PlayerMicroServiceClient(context).PurchaseCurrency(0, 5))); // it has no result
    }

    [Fact]
    public async Task Addresses_outside_the_backend_are_asked_as_they_are()
    {
        var wire = new Answering("""{"data":"x"}""");
        var http = new KestroHttpUtility(new HttpClient(wire));
        Dictionary<string, string> headers = new() { ["Authorization"] = "Bearer key" };
        Assert.Equal("x", (await http.Get<CloudDataFileBase64>("https://tools/file", headers, new Dictionary<string, string> { ["name"] = "a b&c" })).data);
        // The space becomes a plus, and the ampersand is escaped so that it doesn't begin another
        // parameter.
        Assert.Equal("https://tools/file?name=a+b%26c", wire.Address);
        await http.Post<CloudDataFileBase64>("https://tools/file", "\u00e9", headers, "application/json");
        // The body goes out as given, without JSON quotes, and its length is counted in bytes:
        // this one character takes two in UTF-8.
        Assert.Equal(("\u00e9", 2L), (wire.Asked.Split(' ')[^1], wire.Length));

        // A failing status throws even though a body came with it.
        var missing = new KestroHttpUtility(new HttpClient(new Answering("gone", HttpStatusCode.NotFound)));
        await Assert.ThrowsAsync<HttpRequestException>(() => missing.GetResponseFromHttpWebRequest("https://tools/file"));
    }
}
