using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>Trips, the map, records, quest journals, live events and seasons. A refusal is a <see cref="BackendException"/> with its status.</summary>
public interface IGameWorldService
{
    // The trip

    /// <summary>The trip as the backend last told it; null before the first answer.</summary>
    DestinationStatusDto? CurrentDestinationStatusDto { get; }

    /// <summary>The backend has ended the trip, and <see cref="FinishedTripBehaviour"/> has yet to be called.</summary>
    bool TripEnded { get; }

    /// <summary>Asks for the player's trip, as after a restart.</summary>
    Task<PlayerTripStatusResponse> GetPlayerTripStatus();

    /// <summary>Travels. Time of day and weather are given only when the player pays for them.</summary>
    Task<DestinationStatusDto> ChangeDestination(
        string destinationID, int spotIndex, TimeOfDay? desiredTimeOfDay = null, WeatherCondition? desiredWeatherCondition = null);
    Task<DestinationStatusDto> DoPlayerCast(List<Consumable> usedConsumables);

    /// <summary>Asks for another chance at the lost fish. The answer says whether it is granted.</summary>
    Task<BackendResponse<TryAgainResponse>> DoTryAgain(bool withads);

    /// <summary>The fish has been hooked: the next report lets another one take its place.</summary>
    void AddFishToReplace(string fishId);

    /// <summary>Those for the next report.</summary>
    IReadOnlyList<string> FishesToReplace { get; }

    /// <summary>Reports a match: the fish's id and the seconds of the fight if it was landed, 0 seconds if it got away, no id if the player gave up.</summary>
    /// <param name="requestId">The report's own: however often it is sent, also after a restart, it counts once.</param>
    Task<FinishFishingResponse> FinishFishing(
        string fishId, int timeSpent, List<Consumable> usedConsumables, List<FishFamilyType> knownFishes, string? requestId = null);

    /// <summary>Ends the trip, which pays its reward.</summary>
    Task<DestinationCooldownResponse> PutDestinationToCooldown();

    /// <summary>Once after the backend has ended the trip: runs the action and tells everyone. Otherwise does nothing.</summary>
    void FinishedTripBehaviour(Action? action);

    /// <summary>The families at the current spot.</summary>
    List<FishFamilyType> GetCurrentSpotFish();

    /// <summary>The fish at the current spot.</summary>
    List<FishSpawnDataDto> GetFishTripFishes();

    /// <summary>A timed gear box that the tutorial gives.</summary>
    Task<GearboxWonDto> AddGearbox(string gearId);

    // The map and what the player knows

    Task CacheDestinationsInformation();

    /// <param name="lurePowers">The powers of the equipped lure by fish family.</param>
    Task<List<DestinationMapDto>> GetWorldMapDestinationsInformation(IReadOnlyDictionary<string, LurePower> lurePowers);

    /// <summary>The same from the last answer, at once.</summary>
    List<DestinationMapDto> GetWorldMapDestinationsInformationCached(IReadOnlyDictionary<string, LurePower> lurePowers);

    /// <summary>Every family that bites at a spot at any time of day.</summary>
    IEnumerable<FishFamilyType> GetAllFamiliesFromSpot(FishingSpot spot);

    /// <param name="quietly">once and without a dialog: nobody waits for it</param>
    Task<BackendResponse<PlayerRecordsDto>> GetPlayerRecords(bool quietly = false);
    Task<bool> SetFishpediaState(FishFamilyType fishFamily, FishpediaStateEnum fishpediaState);
    Task<bool> ResetFishpediaModifiedFlag(List<FishFamilyType> fishFamilies);

    /// <summary>Another player's profile; null if it can't be had.</summary>
    Task<PlayerProfileResponse?> GetPlayerProfile(long playerId);

    // Quest journals

    Task<QuestJournalDto> GetQuestJournal(string journalId);
    Task<QuestJournalDto?> GetQuestJournal(QuestJournalType journalType);
    Task<QuestJournalQP?> GetQuestJournalProgress(QuestJournalType journalType);
    Task<bool> SetQuestJournalProgress(QuestJournalType journalType, QuestJournalQP journalQP);
    Task ScheduleQuestJournalRefresh();
    Task ForceQuestJournalRefresh();
    Task StopScheduler();

    // Live events and leaderboard seasons: null or false if the backend refuses. Nobody waits for the two lists: they are read without a dialog

    Task<EventResponse?> GetLiveEvents();
    Task<MilestoneRewardClaimResponse?> ClaimMilestoneReward(long eventId, List<int> milestoneIndexList);
    Task<bool> SetEventPostExpiryState(List<long> EventIDs);
    Task<EventScoreResponseItem?> SetLiveEventScore(long score);
    Task<LESeasonResponse?> GetLESeasons();
    Task<bool> SetLESeasonPostExipryState(List<long> SeasonIDs);
    Task<string> SetBotScore(string lbId, int botCount, long minScore, long maxScore);

    // The server's clock

    /// <summary>UTC, in ticks.</summary>
    Task<long> GetServerTimeTicks();

    /// <summary>One try without a dialog; null if it fails.</summary>
    Task<long?> GetServerTimeTicksWithErrorCatch();
}
