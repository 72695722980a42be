using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Trip;

/// <summary>
/// The player's trip. Every change of it passes here: the return after a restart, a journey, the end. Where the player is, and under which sky, is always
/// what the server said last. What a trip has brought waits here until the player has seen it.
/// </summary>
public sealed class FishingTripManager(
    IGameWorldService gameWorldService, IProgressionSystem progression, ILiveOpsContentService contents, FishPoolController fishPool,
    FishingSpotSceneryManager scenery, EnvironmentManager environment, SessionData sessionData, IEventSystem eventSystem, FtueGeneralModule tutorial,
    IBackendHost host) : IMatchTrip, IBegins
{
    /// <summary>What the harbour looks like while there is no trip.</summary>
    static readonly (string Destination, int Spot, WeatherCondition Weather, TimeOfDay Time) HomeLook = ("0", 0, WeatherCondition.Clear, TimeOfDay.Day);

    void IBegins.Begin() => eventSystem.AddListener(EventType.Gameplay_ReceiveFishingTripRewards, ReceiveFishingTripRewards);

    /// <summary>Told before <see cref="IsOnTrip"/> changes, with its new value.</summary>
    public event Action<bool>? OnFishingTripChange;

    public bool IsOnTrip
    {
        get;
        private set
        {
            if (field == value) return;
            OnFishingTripChange?.Invoke(value);
            field = value;
        }
    }

    /// <summary>The trip's place; null until there has been a trip.</summary>
    public FishingDestinationContent? FishingDestination { get; private set; }

    /// <summary>The shoal at this spot to which the cast goes.</summary>
    public int SelectedShoal { get; set; }

    /// <summary>The catches of this trip, or of the last one until the player has seen its end.</summary>
    public List<FishingSlotDto> FishingSlotList { get; private set; } = [];

    /// <summary>What the last trip has brought; null once the player has seen it.</summary>
    public FishingTripScoreRewardWonDto? FishingTripScoreRewardWon { get; private set; }

    /// <summary>Where the last trip ended.</summary>
    public string RewardDestinationId { get; private set; } = "";
    public int RewardSpotIndex { get; private set; }
    public TimeOfDay RewardTimeOfDay { get; private set; }
    public WeatherCondition RewardWeather { get; private set; }

    /// <summary>A trip has ended, and the player hasn't been shown what it has brought.</summary>
    public bool HasUnseenEnd { get; private set; }

    public DestinationStatusDto CurrentSpotStatusDto =>
        gameWorldService.CurrentDestinationStatusDto ?? throw new InvalidOperationException("The server hasn't told of any trip yet.");
    public TimeOfDay TimeOfDay => CurrentSpotStatusDto.TimeOfDay;
    public WeatherCondition WeatherCondition => CurrentSpotStatusDto.WeatherCondition;

    // ---- changes

    /// <summary>Finds out which trip the player is on. What fails after that is logged: the game can begin without it.</summary>
    public async Task InitializeManager()
    {
        await progression.FinishPendingFishing(); // a catch that a crash has kept from the server still counts
        var trip = await gameWorldService.GetPlayerTripStatus();
        (FishingSlotList, FishingTripScoreRewardWon) = (trip.FishingSlotList, trip.FishingTripScoreRewardWon);
        RememberPlace(trip.DestinationStatus);
        HasUnseenEnd = trip.TripEnded;
        IsOnTrip = trip.IsOnTrip;
        try
        {
            await gameWorldService.CacheDestinationsInformation();
            if (!IsOnTrip)
            {
                ApplyHomeLook();
                return;
            }
            await SetupFishes();
            await LoadCurrentDestination();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Util.DebugLogException(failure, "The trip isn't restored whole");
        }
    }

    /// <summary>Shows the spot of the trip. Between the first two fish of the lessons it stands already, but for a start.</summary>
    public async Task ConfigureScenery()
    {
        var trip = CurrentSpotStatusDto;
        environment.SetFishingSpot(trip.DestinationId, trip.CurrentSpotIndex, trip.WeatherCondition, trip.TimeOfDay);
        if (IsBetweenResultLessons && scenery.Place != null)
        {
            Util.DebugLog("Didnt change the environment");
            return;
        }
        await scenery.LoadScenery(trip.DestinationId, trip.CurrentSpotIndex, FishingDestination?.Name ?? "");
    }

    /// <summary>A free journey, under the sky that the map shows.</summary>
    public Task ChangeDestination(string destinationId, int spotIndex) => ChangeDestinationBase(destinationId, spotIndex, null, null);

    /// <summary>A journey for a ticket, under a sky of one's own choice.</summary>
    public Task ChangeDestination(string destinationId, int spotIndex, TimeOfDay timeOfDay, WeatherCondition weatherCondition) =>
        ChangeDestinationBase(destinationId, spotIndex, timeOfDay, weatherCondition);

    /// <summary>
    /// Fails only if the server refuses; then the player is where he was. Once the server has agreed, the trip runs, whatever else goes wrong. A trip
    /// elsewhere ends with it, and is paid by the server, but nobody is shown the reward: whoever can come from elsewhere ends that trip first, with
    /// <see cref="FishingSlotsReceiveRewardsViewController.FinishTrip"/>.
    /// </summary>
    async Task ChangeDestinationBase(string destination, int spotIndex, TimeOfDay? timeOfDay, WeatherCondition? weatherCondition)
    {
        await progression.FinishPendingFishing();
        var left = IsOnTrip && destination != CurrentSpotStatusDto.DestinationId
            ? (Trip: CurrentSpotStatusDto, Score: FishingSlotsUtility.GetFishingSlotScore(FishingSlotList)) : default;
        var trip = await gameWorldService.ChangeDestination(destination, spotIndex, timeOfDay, weatherCondition);
        if (left.Trip != null)
        {
            int tier = FishingSlotsUtility.GetTierIndexAndAvailability(left.Score, Thresholds).Tier;
            IsOnTrip = false;
            eventSystem.Dispatch(EventType.OnFishingTripEnd, left.Score, left.Trip.TripId, tier, null, left.Trip);
        }
        if (!IsOnTrip) ClearTripStatsCached();
        await TryTo(LoadCurrentDestination);
        await Task.WhenAll(TryTo(ConfigureScenery), TryTo(SetupFishes));
        eventSystem.Dispatch(EventType.OnFishingTripStart, timeOfDay != null || weatherCondition != null, $"{WeatherCondition}", $"{TimeOfDay}", trip.TripId,
            GetEventDataByDestinationId(destination, spotIndex)?.EventId ?? 0);
        IsOnTrip = true;
    }

    /// <summary>Begins the same trip anew.</summary>
    public Task ResetSession() => ChangeDestination(CurrentSpotStatusDto.DestinationId, CurrentSpotStatusDto.CurrentSpotIndex);

    /// <summary>Has the server end the trip, unseen: nothing changes here. The lessons show an end of their own.</summary>
    public void ForceEndTrip() => host.Run(gameWorldService.PutDestinationToCooldown);

    /// <summary>Uses up a cast. A match that hasn't been reported yet is reported first, or its fish would be lost.</summary>
    public async Task DoPlayerCast(List<Consumable> usedConsumables)
    {
        await progression.FinishPendingFishing();
        await gameWorldService.DoPlayerCast(usedConsumables);
    }

    /// <summary>
    /// Has the server end the trip and pay it. The player stays at the water until <see cref="QuitFishingTrip"/>. Gives what tells everyone of the end; the
    /// reward screen calls it when the player has seen what the trip has brought.
    /// </summary>
    public async Task<Action> QuitFishingTripCooldown()
    {
        await progression.FinishPendingFishing();
        if (HasUnseenEnd) return FinishedTripBehaviour; // the last catch has ended it
        var thresholds = Thresholds;
        string tripId = CurrentSpotStatusDto.TripId;
        var end = await gameWorldService.PutDestinationToCooldown();
        (FishingSlotList, FishingTripScoreRewardWon, HasUnseenEnd) = (end.FishingSlotList, end.FishingTripScoreRewardWon, true);
        RememberPlace(end.DestinationStatusDto);
        int score = FishingSlotsUtility.GetFishingSlotScore(FishingSlotList);
        int tier = FishingSlotsUtility.GetTierIndexAndAvailability(score, thresholds).Tier;
        return () => eventSystem.Dispatch(EventType.OnFishingTripEnd, score, tripId, tier, end.FishingTripScoreRewardWon);
    }

    /// <summary>Tells everyone of the end of a trip that the server has ended by itself.</summary>
    public void FinishedTripBehaviour() => gameWorldService.FinishedTripBehaviour(null);

    /// <summary>Brings the player from the water to the harbour, which stands when the task ends.</summary>
    /// <param name="covered">ends when something hides the shore; if that fails, the way home is open all the same</param>
    public async Task QuitFishingTrip(Task covered)
    {
        if (!IsOnTrip) return;
        var harbour = TryTo(() => scenery.ShowHarbour(covered));
        await Wait.Until(() => covered.IsCompleted);
        IsOnTrip = false;
        ApplyHomeLook();
        await harbour;
    }

    /// <summary>The player has seen what the last trip has brought.</summary>
    public void ClearTripStatsCached() => (FishingSlotList, FishingTripScoreRewardWon, HasUnseenEnd) = ([], null, false);

    void ApplyHomeLook() => environment.SetFishingSpot(HomeLook.Destination, HomeLook.Spot, HomeLook.Weather, HomeLook.Time);

    void ReceiveFishingTripRewards(EventData data)
    {
        (FishingSlotList, FishingTripScoreRewardWon) = (data.GetParam(0, FishingSlotList), data.GetParam<FishingTripScoreRewardWonDto>(1));
        HasUnseenEnd = gameWorldService.TripEnded;
        if (gameWorldService.CurrentDestinationStatusDto is { } trip) RememberPlace(trip);
    }

    void RememberPlace(DestinationStatusDto trip)
    {
        RewardDestinationId = trip.DestinationId;
        RewardSpotIndex = trip.CurrentSpotIndex;
        RewardTimeOfDay = trip.TimeOfDay;
        RewardWeather = trip.WeatherCondition;
    }

    async Task LoadCurrentDestination() =>
        FishingDestination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(CurrentSpotStatusDto.DestinationId));

    Task SetupFishes() => fishPool.ConfigurePools([.. gameWorldService.GetCurrentSpotFish()]);

    List<int> Thresholds => FishingDestination == null ? [] : FishingSlotsUtility.GetTierScoreThresholds(FishingDestination);

    /// <summary>A journey is never given up for its scenery: what is missing has a placeholder, and the game goes on.</summary>
    static async Task TryTo(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Util.DebugLogException(failure, "The player has arrived without all of the scenery");
        }
    }

    // ---- questions of the match

    /// <summary>The fish of a shoal; -1 for all shoals.</summary>
    public List<FishSpawnDataDto> GetTripFishes(int shoalIndex)
    {
        var fishes = gameWorldService.GetFishTripFishes();
        if (shoalIndex < 0) return fishes;
        fishes.RemoveAll(fish => fish.ShoalIndex != shoalIndex);
        return tutorial.FtueFinished ? fishes : ForLesson(fishes);
    }

    /// <summary>In the first lessons the right fish come to the lure: first two of six, then a single one.</summary>
    List<FishSpawnDataDto> ForLesson(List<FishSpawnDataDto> fishes)
    {
        if (!tutorial.FirstResultSectionComplete)
        {
            foreach (var fish in fishes.Take(2)) fish.ZoneId = "ZoneTutorial2";
            if (fishes.Count > 6) fishes.RemoveRange(2, fishes.Count - 6);
        }
        else if (!tutorial.SecondResultSectionComplete && fishes.Count > 0)
        {
            fishes[0].ZoneId = "ZoneTutorial1";
            return [fishes[0]];
        }
        return fishes;
    }

    bool IsBetweenResultLessons => !tutorial.FtueFinished && tutorial.FirstResultSectionComplete && !tutorial.SecondResultSectionComplete;

    /// <summary>As the server names them. What the player is shown comes from <see cref="Travel.TripSpot"/>.</summary>
    public List<FishFamilyType> GetCurrentSpotFishFamilies() => gameWorldService.GetCurrentSpotFish();

    /// <summary>Another fish takes its place after the match.</summary>
    public void AddFishToReplace(string fishId) => gameWorldService.AddFishToReplace(fishId);

    // ---- live events

    /// <summary>The event at the trip's spot.</summary>
    public EventResponseItem? GetEventResponseItem =>
        gameWorldService.CurrentDestinationStatusDto is { } trip ? GetEventDataByDestinationId(trip.DestinationId, trip.CurrentSpotIndex) : null;

    public EventResponseItem? GetEventDataByDestinationId(string destinationId, int spotIndex) => sessionData.FindEventAt(destinationId, spotIndex);

    public bool IsEventActiveAtDestination(string destinationId) => RunningEventPlace is { } place && place.Destination == destinationId;

    /// <summary>Where the running event is; empty if there is none.</summary>
    public string GetCurrentActiveEventDestination() => RunningEventPlace?.Destination ?? "";
    public string GetCurrentActiveEventSpotId() => RunningEventPlace?.Spot ?? "";

    (string Destination, string Spot)? RunningEventPlace =>
        sessionData.OpenEvents?.RunningEvent?.SpotId.Split('.', '_') is [_, var destination, _, var spot] ? (destination, spot) : null;
}
