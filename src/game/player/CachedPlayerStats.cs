using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Player;

/// <summary>What screens show of the player's catches without asking the server, each time as it is and as it was before the latest catch.</summary>
public interface ICachedPlayerStats
{
    ProgressionSystemResponseDto CurrentProgressionResponse { get; }
    ProgressionSystemResponseDto LastProgressionResponse { get; }

    /// <summary>The records have been read.</summary>
    bool IsInitialized { get; }

    /// <summary>The trip's catches, and as they were before the latest one.</summary>
    List<FishingSlotDto> FishingSlotList { get; }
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

    /// <summary>The player has seen the end of the trip.</summary>
    void ClearFishSlotCached();

    /// <summary>Asks the server where the player fishes most, in the background.</summary>
    void ForceUpdateFavoriteDestination();
}

public sealed class CachedPlayerStats(
    FishingTripManager trip, IGameWorldService gameWorldService, IProgressionSystem progressionSystem, SessionData sessionData, IBackendHost host)
    : ICachedPlayerStats, IBegins
{
    FishRecords records = new([]);

    void IBegins.Begin()
    {
        progressionSystem.OnLanded += UpdateData;
        progressionSystem.OnChangeXpEvent += answer => (LastProgressionResponse, CurrentProgressionResponse) = (CurrentProgressionResponse, answer);
        trip.OnFishingTripChange += begins =>
        {
            if (!begins) return;
            ClearFishSlotCached();
            if (IsInitialized) ReadProgression(); // a gift since the last catch may have brought experience, too
        };
    }

    public ProgressionSystemResponseDto CurrentProgressionResponse { get; private set; } = new();
    public ProgressionSystemResponseDto LastProgressionResponse { get; private set; } = new();
    public bool IsInitialized { get; private set; }
    public List<FishingSlotDto> FishingSlotList { get; private set; } = [];
    public List<FishingSlotDto> LastFishingSlotList { get; private set; } = [];
    public PlayerDestinationStatsDto FavoriteDestination { get; private set; } = new();

    public async Task Initialize()
    {
        FishingSlotList = LastFishingSlotList = trip.FishingSlotList;
        await progressionSystem.Initialize();
        ReadProgression();
        RefreshStats((await gameWorldService.GetPlayerRecords()).Result);
        IsInitialized = true;
    }

    void ReadProgression()
    {
        var player = sessionData.PlayerData;
        CurrentProgressionResponse = LastProgressionResponse = new()
        {
            Level = player.Level, Xp = player.Xp, NormalizedXp = player.GetNormalizedXp(), XpNeededToNextLevel = player.GetRequiredXpForCurrentLevel(),
        };
    }

    public void RefreshStats(PlayerRecordsDto? read)
    {
        if (read == null) return;
        FavoriteDestination = read.GetFavoriteDestination();
        records = new(read.CaughtFishes);
    }

    void UpdateData(FinishFishingResponse response)
    {
        (LastFishingSlotList, FishingSlotList) = (FishingSlotList, response.FishingSlotList);
        FavoriteDestination = new PlayerRecordsDto { FavoriteDestinations = response.FavoriteDestinations }.GetFavoriteDestination();
        records.Add(response.ResultFishingSlot);
    }

    public void ClearFishSlotCached() => (FishingSlotList, LastFishingSlotList) = ([], []);

    public void ForceUpdateFavoriteDestination() => host.Run(async () =>
    {
        if ((await gameWorldService.GetPlayerRecords(quietly: true)).Result is { } read) FavoriteDestination = read.GetFavoriteDestination();
    });

    public PlayerFishRecordDto GetCurrentBestRecord(FishFamilyType fishFamily, FishRarityType fishRarity) => records.Now(fishFamily, fishRarity);
    public PlayerFishRecordDto GetLastBestRecord(FishFamilyType fishFamily, FishRarityType fishRarity) => records.Before(fishFamily, fishRarity);
    public (PlayerFishRecordDto Score, PlayerFishRecordDto Time, PlayerFishRecordDto Weight) GetAllBestRecord() => records.Best();
}
