/*
 * Runs a fishing trip against the backend and mirrors its last known state for the game.
 * ChangeDestination starts a trip, DoPlayerCast and FinishFishing advance it, and
 * GetPlayerTripStatus restores the state from the backend. Each waits for an accepted answer
 * before it touches the fields, so a refusal leaves them as they were. When an answer says that
 * the trip has ended, TripEnded stays set until FinishedTripBehaviour consumes it or another
 * answer replaces it.
 */
using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>The game world at the backend. Here: the trip, whose last known state it keeps. The other operations are in the other file.</summary>
public sealed partial class GameWorldService(
    LiveOpsUtility liveOps, IPlayerService playerService, IPushNotificationsSystem pushNotifications, IEventSystem eventSystem, IErrorUtility errorUtility,
    IBackendHost host)
    : MicroService<GameWorldMicroServiceClient>(sender => new(sender), liveOps, eventSystem, errorUtility, host), IGameWorldService
{
    /// <summary>
    /// Ids collected for the next FinishFishing, without duplicates. They belong to one trip, so
    /// starting another or putting the destination on cooldown empties the list.
    /// </summary>
    readonly List<string> fishesToReplace = [];
    /// <summary>
    /// Kept apart from the status: a cast replaces the status but not this list, and the end of a
    /// trip leaves the last fishes in it.
    /// </summary>
    List<FishSpawnDataDto> tripFishes = [];

    public DestinationStatusDto? CurrentDestinationStatusDto { get; private set; }

    public bool TripEnded { get; private set; }

    public async Task<PlayerTripStatusResponse> GetPlayerTripStatus()
    {
        var trip = await Ask(world => world.GetPlayerTripStatus());
        (CurrentDestinationStatusDto, TripEnded) = (trip.DestinationStatus, trip.TripEnded);
        // CurrentSpot reads the status assigned just above, so that assignment has to come first.
        if (trip.IsOnTrip) tripFishes = CurrentSpot.SpawnedFishes;
        else
        {
            DispatchRewards(trip.FishingSlotList, trip.FishingTripScoreRewardWon, trip.DestinationStatus);
            DispatchNewEntities(trip.FishingTripScoreRewardWon);
        }
        await playerService.DispatchUpdateEvent(trip.PlayerDataDto);
        if (TripEnded) Dispatch(EventType.Gameplay_OnReceiveGearbox, trip.FishingTripScoreRewardWon.GearBoxWon);
        return trip;
    }

    public async Task<DestinationStatusDto> ChangeDestination(
        string destinationID, int spotIndex, TimeOfDay? desiredTimeOfDay = null, WeatherCondition? desiredWeatherCondition = null)
    {
        // A null time or weather stays null through the cast and is sent as such, not as 0.
        var status = await Ask(world => world.CreateGame(destinationID, spotIndex, (int?)desiredTimeOfDay, (int?)desiredWeatherCondition));
        fishesToReplace.Clear();
        (CurrentDestinationStatusDto, TripEnded) = (status, false);
        tripFishes = CurrentSpot.SpawnedFishes;
        return status;
    }

    /// <summary>
    /// Stores and returns the same object; TripEnded and the trip's fishes keep their values.
    /// </summary>
    public async Task<DestinationStatusDto> DoPlayerCast(List<Consumable> usedConsumables) =>
        CurrentDestinationStatusDto = await Ask(world => world.DoPlayerCast(Ids(usedConsumables)));

    /// <summary>
    /// The envelope goes back unopened and the state kept here doesn't change, so the caller has to
    /// check for a refusal.
    /// </summary>
    public Task<BackendResponse<TryAgainResponse>> DoTryAgain(bool withads) => Send(world => world.DoTryAgainV2(withads));

    public void AddFishToReplace(string fishId)
    {
        if (!fishesToReplace.Contains(fishId)) fishesToReplace.Add(fishId);
    }

    /// <summary>
    /// A live view, not a copy: it changes as ids are added or removed.
    /// </summary>
    public IReadOnlyList<string> FishesToReplace => fishesToReplace;

    public async Task<FinishFishingResponse> FinishFishing(
        string fishId, int timeSpent, List<Consumable> usedConsumables, List<FishFamilyType> knownFishes, string? requestId = null)
    {
        // A snapshot, because ids may be added while the request runs. If a and b are sent and c
        // is added meanwhile, only a and b are removed afterwards and c waits for the next call.
        // If the request fails, all of them stay.
        List<string> removed = [.. fishesToReplace];
        var known = Numbers(knownFishes);
        Host.Log("knownFishes>>" + WireJson.Write(known));
        // A caller that repeats this after a failure can pass the same requestId, so that the
        // backend counts both as one request.
        var finished = await Ask(world => world.FinishFishingWithKnownFishes(fishId, timeSpent, Ids(usedConsumables), removed, known), requestId);

        fishesToReplace.RemoveAll(removed.Contains);
        (CurrentDestinationStatusDto, TripEnded) = (finished.DestinationStatus, finished.TripEnded);
        DispatchRewards(finished.FishingSlotList, finished.FishingTripScoreRewardWon, finished.DestinationStatus);
        if (TripEnded) await DispatchEndOfTrip(finished.PlayerDataDto, finished.FishingTripScoreRewardWon, isServersWord: true);
        else tripFishes = CurrentSpot.SpawnedFishes;
        return finished;
    }

    public async Task<DestinationCooldownResponse> PutDestinationToCooldown()
    {
        var ended = await Ask(world => world.PutDestinationOnCooldown());
        fishesToReplace.Clear();
        // Neither CurrentDestinationStatusDto nor TripEnded is set from this answer, so
        // FinishedTripBehaviour doesn't react to it.
        await DispatchEndOfTrip(ended.PlayerDataDto, ended.FishingTripScoreRewardWon, isServersWord: false);
        if (ended.DestinationStatusDto.IsInCooldown(new DateTimeOffset(Host.Now).ToUnixTimeSeconds())) Remind(ended.DestinationStatusDto);
        return ended;
    }

    public void FinishedTripBehaviour(Action? action)
    {
        if (!TripEnded) return;
        // Reset before the action runs, so a nested or repeated call returns at once. If the
        // action throws, the reminder and the event below are skipped and a second call won't make
        // up for them.
        TripEnded = false;
        action?.Invoke();
        // Read after the action, so a status that the action has replaced is the one used. It
        // isn't null because TripEnded is only raised together with a status.
        var trip = CurrentDestinationStatusDto!;
        Remind(trip);
        Dispatch(EventType.OnFishingTripEnd, 0, trip.TripId, "", null);
    }

    public List<FishFamilyType> GetCurrentSpotFish() => CurrentSpot.FishFamilies;

    public List<FishSpawnDataDto> GetFishTripFishes() => [.. tripFishes];

    public async Task<GearboxWonDto> AddGearbox(string gearId)
    {
        var won = await Send(world => world.AddGearbox(gearId));
        // The player's update isn't awaited, so the result may return before listeners have heard
        // of it.
        Host.Run(() => playerService.DispatchUpdateEvent(null));
        return won;
    }

    public Task<long> GetServerTimeTicks() => Send(world => world.GetServerTime());

    /// <summary>
    /// One attempt without a dialog: null stands for any failure except a cancellation, which is
    /// passed on.
    /// </summary>
    public async Task<long?> GetServerTimeTicksWithErrorCatch()
    {
        try
        {
            return await (await Direct()).GetServerTime();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>
    /// Throws both when no status has been received and when the status has no spot at its current
    /// index.
    /// </summary>
    SpotStatusDto CurrentSpot =>
        CurrentDestinationStatusDto?.FindSpot(CurrentDestinationStatusDto.CurrentSpotIndex) ?? throw new KeyNotFoundException("There is no current spot.");

    void DispatchRewards(List<FishingSlotDto> slots, FishingTripScoreRewardWonDto reward, DestinationStatusDto destination) =>
        Dispatch(EventType.Gameplay_ReceiveFishingTripRewards, slots, reward, destination.DestinationId);

    /// <summary>
    /// The player's data go out first, so listeners to the gearbox and badge events run after that
    /// update.
    /// </summary>
    async Task DispatchEndOfTrip(PlayerDataDto player, FishingTripScoreRewardWonDto reward, bool isServersWord)
    {
        await playerService.DispatchUpdateEvent(player);
        Dispatch(EventType.Gameplay_OnReceiveGearbox, reward.GearBoxWon, isServersWord);
        DispatchNewEntities(reward);
    }

    /// <summary>An empty reward has an empty list, which isn't that of the player's badges.</summary>
    void DispatchNewEntities(FishingTripScoreRewardWonDto reward)
    {
        // Skips only if all three lists are empty; one item in any of them is enough to dispatch.
        // A null list object passes this test and is dropped by the base method.
        if (reward.NotificationListDto is { Items: [], BattlePassItems: [], ShopItems: [] }) return;
        DispatchNewEntities(reward.NotificationListDto);
    }

    /// <summary>Has the player reminded when the destination has rested.</summary>
    void Remind(DestinationStatusDto destination) => pushNotifications.RegisterNotification(
        NotificationType.DestinationCooldown, TimeUntilOpen(destination), Util.ConvertStringToInt(destination.DestinationId, 0), destination.DestinationId);

    /// <summary>
    /// NextUpdate is in Unix seconds. Host.Now has to be UTC, as subtracting DateTime values
    /// ignores their kind. With NextUpdate 600 seconds ahead the result is ten minutes; once it has
    /// passed, the result is negative.
    /// </summary>
    TimeSpan TimeUntilOpen(DestinationStatusDto destination) => DateTimeOffset.FromUnixTimeSeconds(destination.NextUpdate).UtcDateTime - Host.Now;

    static List<string> Ids(List<Consumable> consumables) => consumables.ConvertAll(consumable => consumable.Id);

    /// <summary>
    /// The enum's numbers are what the backend receives, so renumbering its members would change
    /// what is sent.
    /// </summary>
    static List<int> Numbers(List<FishFamilyType> families) => families.ConvertAll(family => (int)family);
}
