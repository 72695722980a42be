namespace Kestro.Core;

/// <summary>The player's trips as the server keeps them: the running one and what the destinations look like.</summary>
public sealed class PlayerFishingTripDto : MongoDocumentBase
{
    public string CurrentDestinationId = "";
    public List<DestinationStatusDto> DestinationStatusList = [];
    public List<FishingSlotDto> FishingSlotList = [];
    public string TripId = "";

    /// <summary>Takes over where the player stands at a destination and what the sky is like there; casts and fish stay.</summary>
    public void UpdateDestinationStatus(DestinationStatusDto newStatus)
    {
        if (FindStatus(newStatus.DestinationId) is not { } status)
        {
            DestinationStatusList.Add(newStatus);
            return;
        }
        status.CurrentSpotIndex = newStatus.CurrentSpotIndex;
        status.TimeOfDay = newStatus.TimeOfDay;
        status.WeatherCondition = newStatus.WeatherCondition;
        status.NextUpdate = newStatus.NextUpdate;
    }

    /// <summary>Takes over the fish of a spot. The destination must be known.</summary>
    public void UpdateDestinationSpot(string destinationId, SpotStatusDto newSpot)
    {
        var status = FindStatus(destinationId) ?? throw new InvalidOperationException($"No trip has been to destination {destinationId}.");
        if (status.FindSpot(newSpot.SpotIndex) is { } spot) (spot.FishFamilies, spot.SpawnedFishes) = (newSpot.FishFamilies, newSpot.SpawnedFishes);
        else status.Spots.Add(newSpot);
    }

    public int CalculateTotalScore() => FishingSlotList.Sum(slot => slot.Score);

    /// <summary>Empties the slots and gives what they scored.</summary>
    public int ClearFishingSlots()
    {
        int total = CalculateTotalScore();
        FishingSlotList = [];
        return total;
    }

    /// <summary>The spot of the running trip as a reward names it: "FishingDestination.7_Spot.2".</summary>
    public string GetDestinationIdWithSpotIndex() => $"{ContentIdFinder.FishingDestination(CurrentDestinationId)}_Spot.{GetCurrentSpotIndex()}";

    /// <summary>The spot of the running trip; 0 if there is none.</summary>
    public int GetCurrentSpotIndex()
    {
        var current = DestinationStatusList.Find(status => status.DestinationId == CurrentDestinationId && status.TripId == TripId);
        if (current is null) Util.DebugLogError("Destination not found>>" + CurrentDestinationId);
        return current?.CurrentSpotIndex ?? 0;
    }

    DestinationStatusDto? FindStatus(string destinationId) => DestinationStatusList.Find(status => status.DestinationId == destinationId);
}
