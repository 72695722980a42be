namespace Kestro.Core;

/// <summary>The player's trips as the server keeps them: the running one and what the destinations look like.</summary>
public sealed class PlayerFishingTripDto : MongoDocumentBase
{
    public string CurrentDestinationId = "";
    public List<DestinationStatusDto> DestinationStatusList = [];
    public List<FishingSlotDto> FishingSlotList = [];
    public string TripId = "";
}
