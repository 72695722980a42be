/*
 * Gives trip tests a server, a player and short calls for the requests a game makes on a journey.
 * A test calls Join first, because Player is null until then; the helpers then send through Player
 * to Server. The content is cut down so that one catch can earn the meadow's reward. xUnit makes a
 * new instance for each test case, so the server and its folder belong to one case, while the two
 * contents are static and shared, and a test must not change them.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>A player on a trip, as a game asks for it, on the game's own content.</summary>
public abstract class TripStory : IDisposable
{
    protected const string World = "GameWorldMicroService", Meadow = "2", Forest = "3", Lessons = "1000";

    private protected static readonly GameContent Coins = EveryCatchPays(tier => tier.TimedGearBoxId == ""), Boxes = EveryCatchPays(tier => tier.TimedGearBoxId != "");

    protected GlobalConfigsDto Numbers { get; } = WireJson.Read<GlobalConfigsDto>(Coins.Documents["GlobalConfigs"]);
    private protected TestServer Server { get; private set; } = new(Coins);
    private protected TestPlayer Player { get; set; } = null!;

    /// <summary>The game's content, but that the meadow has only one reward, which any fish is enough for.</summary>
    static GameContent EveryCatchPays(Func<DestinationScoreRewardItem, bool> reward)
    {
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        var meadow = content.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(Meadow));
        // The list is changed in the loaded catalogue itself, before any server gets the content.
        // First throws if no tier of the meadow fits the filter.
        meadow.ScoreRewardList = [meadow.ScoreRewardList.First(reward)];
        meadow.ScoreRewardList[0].NeededScore = 1;
        return content;
    }

    public void Dispose() => Server.Dispose();

    private protected async Task Join(GameContent? content = null, bool developer = false)
    {
        if (content != null)
        {
            // The server made with the instance runs on Coins. It has to go before Player is made,
            // since a player stays bound to the server that it joined.
            Server.Dispose();
            Server = new(content);
        }
        Player = await Server.Join(developer);
        await Player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
    }

    protected async Task<T> Ask<T>(string route, object? arguments = null)
    {
        // A refusal can come in two ways: TestPlayer throws what is refused outside an envelope,
        // and one inside it is thrown here, so Refused can catch both alike.
        var answer = await Player.Ask<BackendResponse<T>>(World, route, arguments);
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    /// <summary>
    /// Without paidFor the desired time is sent as null, which asks for a free journey. The names
    /// of the members are the names of the arguments on the wire, so renaming a parameter changes
    /// the request.
    /// </summary>
    protected Task<DestinationStatusDto> Travel(string destinationId = Meadow, int spotIndex = 0, TimeOfDay? paidFor = null) =>
        Ask<DestinationStatusDto>("CreateGame", new { destinationId, spotIndex, desiredTimeOfDay = (int?)paidFor, desiredWeatherCondition = (int?)null });

    protected Task<DestinationCooldownResponse> EndTrip() => Ask<DestinationCooldownResponse>("PutDestinationOnCooldown");

    protected async Task<DestinationMapDto> Map(string destinationId = Meadow) =>
        (await Player.Ask<List<DestinationMapDto>>(World, "GetWorldMapDestinationsInformation")).Find(place => place.DestinationID == destinationId)!;

    protected Task<DestinationStatusDto> Cast(params string[] usedConsumable) => Ask<DestinationStatusDto>("DoPlayerCast", new { usedConsumable });

    protected Task<FinishFishingResponse> Report(string fishId, int timeSpent, params string[] removedFishes) => Ask<FinishFishingResponse>(
        "FinishFishingWithKnownFishes", new { fishId, timeSpent, usedConsumable = Array.Empty<string>(), removedFishes, knownFisheFamilies = Array.Empty<int>() });

    /// <summary>
    /// The trip must be the latest status, because the fish is looked up in it and not asked for
    /// again.
    /// </summary>
    protected async Task<FinishFishingResponse> Catch(DestinationStatusDto trip)
    {
        await Cast();
        string fish = trip.FindSpot(trip.CurrentSpotIndex)!.SpawnedFishes[0].FishId;
        return await Report(fish, 50, fish);
    }

    protected Task<PlayerTripStatusResponse> Status() => Ask<PlayerTripStatusResponse>("GetPlayerTripStatus");

    protected async Task<long> Balance(KestroCurrency currency) =>
        (await Player.Hosted<IHostedInventory>().GetBalances([ContentIdFinder.Currency(currency)])).Values.Single();

    protected static async Task Refused(ResponseStatusType status, Func<Task> request) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(request)).Status);
}
