/*
 * Answers what the world map, the fishpedia and a player's profile show, out of stored player
 * state and the content catalogue. The map joins each destination with the caller's trip state,
 * which Trips loads and mends as it is constructed. Looking isn't free of writes here: a view of
 * the map lets a sky that has run out change, and the fishpedia calls alter the stored records in
 * place.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Competitions;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Server.World;

/// <summary>The world map, the fishpedia and what players show of each other.</summary>
[Microservice("GameWorldMicroService")]
sealed class MapRoutes(Call call)
{
    public List<DestinationMapDto> GetWorldMapDestinationsInformation()
    {
        var trips = new Trips(call);
        var unlocked = call.Rules().UnlockedFeatures;
        bool hasLessons = !Tutorial.IsFinished(call);
        // The part after the first dot of the content id is the destination's id, so
        // "FishingDestination.X" gives "X". The status is only looked up, not created, so a place
        // without one shows spot 0 and no rest.
        return
        [
            .. from destination in call.Catalogue.All<FishingDestinationContent>()
               let id = destination.ContentId.Split('.')[1]
               where id != LessonPlace.Id || hasLessons
               let status = trips.State.DestinationStatusList.Find(status => status.DestinationId == id)
               let isHere = trips.IsRunning && trips.State.CurrentDestinationId == id
               let sky = trips.SkyOver(id, mayChange: true)
               select new DestinationMapDto
               {
                   // The first case that fits wins: locked, then fishing, then closed. A running
                   // trip shows its own sky, which a ticket may have chosen. Its status can't be
                   // null, because beginning a trip creates it.
                   DestinationID = id, CurrentSpot = status?.CurrentSpotIndex ?? 0, RecommendedGear = destination.RecommendedGearScore,
                   Position = destination.WorldMapPosition, Alignment = destination.WorldMapAlignment, FishingSpots = destination.Spots,
                   CurrentTime = trips.Now, NextUpdate = status?.NextUpdate ?? 0,
                   TimeOfDay = isHere ? status!.TimeOfDay : sky.TimeOfDay, WeatherCondition = isHere ? status!.WeatherCondition : sky.Weather,
                   DestinationStatusType = FishingTripUtility.IsLockedDestination(unlocked, destination.ContentId) ? DestinationStatusType.Locked
                       : isHere ? DestinationStatusType.Fishing
                       : status?.IsInCooldown(trips.Now) == true ? DestinationStatusType.Closed
                       : DestinationStatusType.Open,
               },
        ];
    }

    public BackendResponse<PlayerRecordsDto> GetPlayerRecords()
    {
        var records = call.Player.Get<PlayerRecordsDto>();
        records.Id = call.Player.Id;
        records.UpdateFishpediaStateForAlreadyCaught();
        return records;
    }

    /// <summary>
    /// A null record list counts as empty, and the answer is true even when no family matched.
    /// </summary>
    public bool ResetFishpediaModifiedFlag(List<int> fishFamilyList)
    {
        foreach (var record in call.Player.Get<PlayerRecordsDto>().FishPediaRecords ?? [])
            if (fishFamilyList.Contains((int)record.FishFamily)) record.IsModified = false;
        return true;
    }

    /// <summary>A game may say that its player has seen a fish. That one was caught, the server knows best itself.</summary>
    public bool SetFishpediaState(int fishFamily, int fishpediaPoints)
    {
        // Casting a number to an enum accepts any value, so the family has to be checked before it
        // is stored.
        if (!Enum.IsDefined((FishFamilyType)fishFamily) || fishpediaPoints > (int)FishpediaStateEnum.Known) return false;
        call.Player.Get<PlayerRecordsDto>().UpdateFishpediaState((FishFamilyType)fishFamily, (FishpediaStateEnum)fishpediaPoints);
        return true;
    }

    public BackendResponse<PlayerProfileResponse> GetPlayerProfile(long playerId)
    {
        // The boards are asked first, and their profile wins over a stored player's. Whatever is
        // copied below can be seen by other players.
        if (new Boards(call).Profile(playerId) is { } rival) return rival;
        var player = call.Rules(call.Other(playerId));
        return new PlayerProfileResponse
        {
            Id = player.Id, Name = player.Name, Level = player.Level, CustomSetSlots = player.CustomSetSlots, AvatarCustomization = player.ToDto().AvatarCustomization,
        };
    }
}
