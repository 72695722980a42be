/*
 * Keeps the player's best catches, the trip's catches and the latest experience answers in memory,
 * each as a pair of now and before. Initialize fills them from the trip, the session and the
 * server; after that, UpdateData moves the catches and records on with each landed fish, and an
 * event of the progression system moves the experience on. The favourite destination has no
 * earlier value and is read from the server again after each catch.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.App;

namespace Kestro.Runtime.Trip;

/// <summary>What screens show of the player's catches without asking the server, each time as it is and as it was before the latest catch.</summary>
public interface ICachedPlayerStats
{
    ProgressionSystemResponseDto CurrentProgressionResponse { get; }
    ProgressionSystemResponseDto LastProgressionResponse { get; }

    /// <summary>The trip's catches as they were before the latest one.</summary>
    List<FishingSlotDto> LastFishingSlotList { get; }
    PlayerDestinationStatsDto FavoriteDestination { get; }

    /// <summary>The best of all catches: by score, by time and by weight. An empty record if there is none.</summary>
    (PlayerFishRecordDto Score, PlayerFishRecordDto Time, PlayerFishRecordDto Weight) GetAllBestRecord();

    /// <summary>Never null: a fish that was never caught has an empty record, which any catch beats.</summary>
    PlayerFishRecordDto GetCurrentBestRecord(FishFamilyType fishFamily, FishRarityType fishRarity);
    PlayerFishRecordDto GetLastBestRecord(FishFamilyType fishFamily, FishRarityType fishRarity);
    Task Initialize();

    /// <summary>Takes over records that somebody else has read.</summary>
    void RefreshStats(PlayerRecordsDto? records);

    /// <summary>A fish was landed.</summary>
    void UpdateData(FinishFishingResponse response);
    void ForceUpdateFavoriteDestination();
}

public sealed class CachedPlayerStats : ICachedPlayerStats
{
    /// <summary>
    /// The two hold separate copies under the same keys. UpdateData changes a current record in
    /// place, so a shared object would change the earlier value too.
    /// </summary>
    readonly OrderedDictionary<(FishFamilyType, FishRarityType), PlayerFishRecordDto> records = [], lastRecords = [];
    readonly FishingTripManager trip;
    readonly IGameWorldService gameWorldService;
    readonly IProgressionSystem progressionSystem;
    readonly SessionData sessionData;
    readonly Backend.IBackendHost host;
    List<FishingSlotDto> fishingSlotList = [];

    public CachedPlayerStats(
        FishingTripManager trip, IGameWorldService gameWorldService, IProgressionSystem progressionSystem, SessionData sessionData, Backend.IBackendHost host)
    {
        (this.trip, this.gameWorldService, this.progressionSystem, this.sessionData, this.host) = (trip, gameWorldService, progressionSystem, sessionData, host);
        // The tuple reads both values before it writes, so the old current answer becomes the last
        // one.
        progressionSystem.OnChangeXpEvent += answer => (LastProgressionResponse, CurrentProgressionResponse) = (CurrentProgressionResponse, answer);
        // Only a beginning trip empties the lists. After its end the catches stay, so screens can
        // still show them.
        trip.OnFishingTripChange += begins => { if (begins) (fishingSlotList, LastFishingSlotList) = ([], []); };
    }

    public ProgressionSystemResponseDto CurrentProgressionResponse { get; private set; } = new();
    public ProgressionSystemResponseDto LastProgressionResponse { get; private set; } = new();
    public List<FishingSlotDto> LastFishingSlotList { get; private set; } = [];
    public PlayerDestinationStatsDto FavoriteDestination { get; private set; } = new();

    /// <summary>
    /// Call it once the trip manager has restored the trip: that raises OnFishingTripChange for a
    /// running trip, which would empty lists taken over earlier. Now and before start out equal.
    /// </summary>
    public async Task Initialize()
    {
        fishingSlotList = LastFishingSlotList = trip.FishingSlotList;
        await progressionSystem.Initialize();
        var player = sessionData.PlayerData;
        // Set after the progression system's own start, so this replaces whatever its event has
        // stored by then.
        CurrentProgressionResponse = LastProgressionResponse = new()
        {
            Level = player.Level, Xp = player.Xp, NormalizedXp = player.GetNormalizedXp(), XpNeededToNextLevel = player.GetRequiredXpForCurrentLevel(),
        };
        RefreshStats((await gameWorldService.GetPlayerRecords()).Result);
    }

    public void RefreshStats(PlayerRecordsDto? read)
    {
        // Without an answer, what is known stays.
        if (read == null) return;
        FavoriteDestination = read.GetFavoriteDestination();
        records.Clear();
        lastRecords.Clear();
        // If a key comes twice, the later record wins but keeps the place of the first.
        foreach (var record in read.CaughtFishes)
            (records[KeyOf(record)], lastRecords[KeyOf(record)]) = (Copy(record), Copy(record));
    }

    public void UpdateData(FinishFishingResponse response)
    {
        (LastFishingSlotList, fishingSlotList) = (fishingSlotList, response.FishingSlotList);
        // For example, with a best of 500 points in 40 seconds, a catch of 450 points in 30
        // seconds leaves 500 and 30 here, while lastRecords keeps 500 and 40. Each value is judged
        // by itself, so one record can mix several catches.
        var fish = response.ResultFishingSlot;
        var record = GetCurrentBestRecord(fish.FishFamilyType, fish.FishRarity);
        // The copy must be made before the values change. Only this kind of fish moves on; others
        // keep the state before their own latest catch.
        lastRecords[KeyOf(record)] = Copy(record);
        (record.Score, record.Weight, record.Seconds) = (Math.Max(record.Score, fish.Score), Math.Max(record.Weight, fish.Weight), Math.Min(record.Seconds, fish.Time));
        // Needed for a first catch, whose empty record isn't in the dictionary yet.
        records[KeyOf(record)] = record;
        ForceUpdateFavoriteDestination();
    }

    /// <summary>
    /// A stored record is handed out itself, not as a copy, so it changes with the next catch of
    /// that kind.
    /// </summary>
    public PlayerFishRecordDto GetCurrentBestRecord(FishFamilyType fishFamily, FishRarityType fishRarity) => Find(records, fishFamily, fishRarity);
    public PlayerFishRecordDto GetLastBestRecord(FishFamilyType fishFamily, FishRarityType fishRarity) => Find(lastRecords, fishFamily, fishRarity);

    /// <summary>Of equals, the one that came later.</summary>
    public (PlayerFishRecordDto Score, PlayerFishRecordDto Time, PlayerFishRecordDto Weight) GetAllBestRecord()
    {
        // These stand in until a record at least as good turns up, and are the answer if there are
        // none. Later means later in the dictionary's order: a new catch of a known kind doesn't
        // move its record.
        var best = (Score: Empty(FishFamilyType.Ftue, FishRarityType.Common), Time: Empty(FishFamilyType.Ftue, FishRarityType.Common), Weight: Empty(FishFamilyType.Ftue, FishRarityType.Common));
        foreach (var record in records.Values)
        {
            if (record.Score >= best.Score.Score) best.Score = record;
            if (record.Seconds <= best.Time.Seconds) best.Time = record;
            if (record.Weight >= best.Weight.Weight) best.Weight = record;
        }
        return best;
    }

    /// <summary>
    /// The caller doesn't wait for the answer, so the old favourite shows until it arrives. The
    /// records aren't touched, which keeps their earlier values.
    /// </summary>
    public void ForceUpdateFavoriteDestination() => host.Run(async () =>
    {
        if ((await gameWorldService.GetPlayerRecords()).Result is { } read) FavoriteDestination = read.GetFavoriteDestination();
    });

    static PlayerFishRecordDto Find(OrderedDictionary<(FishFamilyType, FishRarityType), PlayerFishRecordDto> records, FishFamilyType family, FishRarityType rarity) =>
        records.GetValueOrDefault((family, rarity)) ?? Empty(family, rarity);

    static (FishFamilyType, FishRarityType) KeyOf(PlayerFishRecordDto record) => (record.FishFamily, record.FishRarity);

    /// <summary>
    /// Seconds starts at the highest value because less is better: the first catch's time always
    /// wins the Math.Min.
    /// </summary>
    static PlayerFishRecordDto Empty(FishFamilyType family, FishRarityType rarity) => new() { FishFamily = family, FishRarity = rarity, Seconds = int.MaxValue };

    static PlayerFishRecordDto Copy(PlayerFishRecordDto record) =>
        new() { FishFamily = record.FishFamily, FishRarity = record.FishRarity, Weight = record.Weight, Score = record.Score, Seconds = record.Seconds };
}
