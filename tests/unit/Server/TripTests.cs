using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>Trips as a game asks for them, on the game's own content. Every step may be followed by a power cut.</summary>
public sealed class TripTests : IDisposable
{
    const string World = "GameWorldMicroService", Meadow = "2", Forest = "0";

    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    readonly TestServer server = new(Content);
    readonly GlobalConfigsDto numbers = WireJson.Read<GlobalConfigsDto>(Content.Documents["GlobalConfigs"]);
    TestPlayer player = null!;

    public void Dispose() => server.Dispose();

    async Task Join()
    {
        player = await server.Join();
        await player.Ask<PlayerDataDto>("PlayerMicroService", "Login", new { deviceInfo = new DeviceInfo() });
    }

    async Task<T> Ask<T>(string route, object? arguments = null)
    {
        var answer = await player.Ask<BackendResponse<T>>(World, route, arguments);
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    Task<DestinationStatusDto> Travel(string destinationId = Meadow, int spotIndex = 0, int? desiredTimeOfDay = null) =>
        Ask<DestinationStatusDto>("CreateGame", new { destinationId, spotIndex, desiredTimeOfDay, desiredWeatherCondition = (int?)null });

    Task<DestinationStatusDto> Cast(params string[] usedConsumable) => Ask<DestinationStatusDto>("DoPlayerCast", new { usedConsumable });

    Task<FinishFishingResponse> Report(string fishId, int timeSpent, params string[] removedFishes) => Ask<FinishFishingResponse>(
        "FinishFishingWithKnownFishes", new { fishId, timeSpent, usedConsumable = Array.Empty<string>(), removedFishes, knownFisheFamilies = Array.Empty<int>() });

    Task<PlayerTripStatusResponse> Status() => Ask<PlayerTripStatusResponse>("GetPlayerTripStatus");

    async Task<long> Balance(KestroCurrency currency) =>
        (await player.Hosted<IHostedInventory>().GetBalances([ContentIdFinder.Currency(currency)])).Values.Single();

    [Fact]
    public async Task A_trip_survives_a_power_cut_after_every_step_and_pays_once()
    {
        await Join();
        var trip = await Travel();
        int casts = numbers.DestinationSystem.PlayerCastAmount, score = 0;
        FinishFishingResponse last = null!;
        for (int cast = 1; cast <= casts; cast++)
        {
            server.Restart();
            player.RequestId = $"cast {cast}";
            Assert.Equal(cast, (await Cast()).PlayerCasts);
            Assert.Equal(cast, (await Cast()).PlayerCasts); // the answer was lost, so the game sends it again
            server.Restart();
            var fish = trip.FindSpot(0)!.SpawnedFishes[0];
            player.RequestId = $"catch {cast}";
            last = await Report(fish.FishId, 50, fish.FishId);
            score = Math.Max(score, (await Report(fish.FishId, 50, fish.FishId)).FishingSlotList.Sum(slot => slot.Score));
            player.RequestId = null;
            Assert.NotEqual(fish.FishId, last.TripEnded ? "" : last.DestinationStatus.FindSpot(0)!.SpawnedFishes[0].FishId);
            trip = last.DestinationStatus;
        }

        Assert.True(last.TripEnded);
        Assert.True(last.FishingSlotList.Count >= 2);
        Assert.True(last.FishingTripScoreRewardWon.CompleteScoreReward.NeededScore <= score);
        long paid = await Balance(KestroCurrency.Soft);
        server.Restart();
        Assert.True((await Status()).TripEnded);
        Assert.False((await Status()).TripEnded);
        Assert.False((await Ask<DestinationCooldownResponse>("PutDestinationOnCooldown")).FishingTripScoreRewardWon.Reward.HasAnyReward());
        Assert.Equal(paid, await Balance(KestroCurrency.Soft));
    }

    [Fact]
    public async Task A_cast_that_was_never_reported_is_lost_and_the_last_one_ends_the_trip()
    {
        await Join();
        await Travel();
        for (int cast = 1; cast <= numbers.DestinationSystem.PlayerCastAmount; cast++) await Cast();
        Assert.Equal(ResponseStatusType.Trip_Not_Found, (await Assert.ThrowsAsync<BackendException>(() => Cast())).Status);
        var status = await Status();
        Assert.True(status.TripEnded);
        Assert.Equal(Meadow, status.DestinationStatus.DestinationId);
        Assert.True(status.DestinationStatus.NextUpdate > 0);
    }

    [Fact]
    public async Task A_place_rests_after_a_trip_unless_a_ticket_is_paid_and_the_next_trip_has_all_casts()
    {
        await Join();
        var first = await Travel();
        await Cast();
        await Travel(spotIndex: 1);
        Assert.Equal((first.TripId, 1), ((await Status()).DestinationStatus.TripId, (await Status()).DestinationStatus.PlayerCasts)); // another spot, the same trip
        await Ask<DestinationCooldownResponse>("PutDestinationOnCooldown");
        Assert.Equal(DestinationStatusType.Closed, (await Map()).DestinationStatusType);

        long tickets = await Balance(KestroCurrency.BookingTickets);
        var second = await Travel();
        Assert.Equal((0, tickets - 1), (second.PlayerCasts, await Balance(KestroCurrency.BookingTickets)));
        Assert.NotEqual(first.TripId, second.TripId);

        await Ask<DestinationCooldownResponse>("PutDestinationOnCooldown");
        server.Running.Clock.Advance(TimeSpan.FromSeconds(numbers.DestinationSystem.DestinationCooldown));
        var map = await Map();
        Assert.Equal(DestinationStatusType.Open, map.DestinationStatusType);
        var free = await Travel();
        Assert.Equal((map.TimeOfDay, map.WeatherCondition), (free.TimeOfDay, free.WeatherCondition));
        Assert.Equal(tickets - 1, await Balance(KestroCurrency.BookingTickets));
        var night = await Travel(desiredTimeOfDay: (int)TimeOfDay.Dark);
        Assert.Equal((TimeOfDay.Dark, tickets - 2), (night.TimeOfDay, await Balance(KestroCurrency.BookingTickets)));

        async Task<DestinationMapDto> Map() => (await player.Ask<List<DestinationMapDto>>(World, "GetWorldMapDestinationsInformation")).Find(place => place.DestinationID == Meadow)!;
    }

    [Fact]
    public async Task What_a_cheater_asks_for_is_refused_and_changes_nothing()
    {
        await Join();
        await Refused(ResponseStatusType.Trip_Not_Found, () => Cast());
        await Refused(ResponseStatusType.Invalid_Operation, () => Travel(Forest));                       // locked
        await Refused(ResponseStatusType.Not_Found, () => Travel("99"));
        await Refused(ResponseStatusType.Not_Found, () => Travel(spotIndex: 9));
        var trip = await Travel();
        string fish = trip.FindSpot(0)!.SpawnedFishes[0].FishId;
        await Refused(ResponseStatusType.Invalid_Operation, () => Report(fish, 30));                     // no cast
        await Refused(ResponseStatusType.Consumable_Not_Inventory, () => Cast("ID_Consumable_Nothing"));
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = false }));
        Assert.Equal(0, (await Status()).DestinationStatus.PlayerCasts);

        await Cast();
        Assert.Empty((await Report("a fish that isn't there", 30)).FishingSlotList);
        await Refused(ResponseStatusType.Invalid_Operation, () => Report(fish, 30));                     // the cast is used up
        await Cast();
        await Refused(ResponseStatusType.Forbidden, () => Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = true }));
        long soft = await Balance(KestroCurrency.Soft);
        Assert.Equal(2, (await Ask<TryAgainResponse>("DoTryAgainV2", new { WithAds = false })).TryCount);
        Assert.Equal(soft - numbers.TryAgainSystem.Cost[0], await Balance(KestroCurrency.Soft));

        static async Task Refused(ResponseStatusType status, Func<Task> request) =>
            Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(request)).Status);
    }
}
