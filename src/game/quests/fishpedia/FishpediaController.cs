using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Quests;

/// <summary>
/// What the player knows of each fish family, and where they live. The server owns these records; between two loads only what a match has shown is added,
/// and what the player has looked at is new no more.
/// </summary>
public sealed class FishpediaController(IGameWorldService world, SessionData session)
{
    readonly List<FishFamilyType> seen = [];
    PlayerRecordsDto? records;

    /// <summary>All places but that of the first lessons, by their ids.</summary>
    public IReadOnlyList<DestinationMapDto> GetDestinationData { get; private set; } = [];

    public async Task LoadData()
    {
        var lure = session.PlayerData.GetEquippedGear(GearType.Lure) as Lure;
        var places = await world.GetWorldMapDestinationsInformation(lure?.Stats?.PowerByFishFamily ?? []);
        GetDestinationData = [.. places.Where(place => place.DestinationID != LessonPlace.Id).OrderBy(place => place.DestinationID, StringComparer.Ordinal)];
        UpdatePlayerRecord((await world.GetPlayerRecords()).Result);
    }

    /// <summary>Null changes nothing.</summary>
    public void UpdatePlayerRecord(PlayerRecordsDto? recordsDto)
    {
        records = recordsDto ?? records;
        foreach (var family in seen) GetFishPediaRecord(family)?.IsModified = false; // the server may not have heard yet
    }

    public PlayerFishPediaDto? GetFishPediaRecord(FishFamilyType family) => records?.FishPediaRecords?.Find(record => record.FishFamily == family);

    public FishpediaStateEnum GetFishpediaState(FishFamilyType family) => GetFishPediaRecord(family)?.GetFishpediaState() ?? FishpediaStateEnum.Unknown;

    public bool IsFishpediaModified(FishFamilyType family) => GetFishPediaRecord(family)?.IsModified == true;

    /// <summary>What stands at a spot that isn't open yet can't be looked at, so it isn't new before that.</summary>
    public IEnumerable<FishFamilyType> GetNewFish(DestinationMapDto place, int spot) =>
        IsLocked(place, spot) ? [] : world.GetAllFamiliesFromSpot(place.FishingSpots[spot]).Where(IsFishpediaModified);

    /// <summary>The new fish of all open spots. One that lives at several counts once.</summary>
    public int GetTotalModifiedCount() =>
        GetDestinationData.SelectMany(place => Enumerable.Range(0, place.FishingSpots.Count).SelectMany(spot => GetNewFish(place, spot))).Distinct().Count();

    public bool IsLocked(DestinationMapDto place, int spot) => place.DestinationStatusType == DestinationStatusType.Locked
        || FishingTripUtility.IsLockedSpot(session.PlayerData.UnlockedFeatures, place.DestinationID, $"{spot}");

    /// <summary>The best of the rarest catches; null if the family was never landed. Fish of the first lessons stand in for those that they look like.</summary>
    public PlayerFishRecordDto? GetFishRecord(FishFamilyType family) => Best([family]) ?? Best(PlayerRecordsDto.GetMappedFishFamilyTypeReverse(family));

    PlayerFishRecordDto? Best(List<FishFamilyType> families) =>
        records?.CaughtFishes.Where(record => record.Seconds > 0 && families.Contains(record.FishFamily)).MaxBy(record => record.FishRarity);

    /// <summary>The player looks at a family. True if it was new.</summary>
    public bool ResetModifiedFlag(FishFamilyType family)
    {
        if (GetFishPediaRecord(family) is not { IsModified: true } record) return false;
        record.IsModified = false;
        if (!seen.Contains(family)) seen.Add(family);
        return true;
    }

    /// <summary>Tells the server what the player has looked at. What it doesn't hear now, it hears the next time.</summary>
    public async Task SaveModifiedFlagOnServer()
    {
        if (seen.Count == 0) return;
        List<FishFamilyType> told = [.. seen];
        try
        {
            if (await world.ResetFishpediaModifiedFlag(told)) seen.RemoveAll(told.Contains);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Util.DebugLog($"The server doesn't know yet which fish were looked at: {failure.Message}");
        }
    }

    /// <summary>A match has shown them, as the server has heard.</summary>
    public void SetFishpediaStateToKnownInLocalData(IReadOnlyList<FishFamilyType> knownFishFamilyList)
    {
        foreach (var family in knownFishFamilyList) records?.UpdateFishpediaState(family, FishpediaStateEnum.Known);
    }
}
