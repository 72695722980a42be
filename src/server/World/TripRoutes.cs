using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Competitions;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Server.World;

/// <summary>A trip from the journey to its reward.</summary>
[Microservice("GameWorldMicroService")]
sealed class TripRoutes(Call call)
{
    readonly Trips trips = new(call);

    /// <summary>
    /// Travels to a spot. A sky of one's own choice costs a ticket, and a place that still rests can be entered only so: a journey that was asked for as
    /// a free one never takes a ticket. Another spot of the trip's destination goes on with the same trip; another destination ends and pays the old one.
    /// </summary>
    public BackendResponse<DestinationStatusDto> CreateGame(string destinationId, int spotIndex, int? desiredTimeOfDay, int? desiredWeatherCondition)
    {
        string id = destinationId.StartsWith("FishingDestination.", StringComparison.Ordinal) ? destinationId["FishingDestination.".Length..] : destinationId;
        var destination = trips.Content(id);
        if (spotIndex < 0 || spotIndex >= destination.Spots.Count) throw new BackendException($"There is no spot {spotIndex}", ResponseStatusType.Not_Found);
        if (FishingTripUtility.IsLockedSpot(call.Rules().UnlockedFeatures, id, $"{spotIndex}") || id == LessonPlace.Id && Tutorial.IsFinished(call))
            throw new BackendException("This spot is locked", ResponseStatusType.Invalid_Operation);
        var (time, weather) = ((TimeOfDay?)desiredTimeOfDay, (WeatherCondition?)desiredWeatherCondition);
        if (time is { } hour && !FishingTripUtility.TimeOfDayAvailable.Contains(hour) || weather is { } clouds && !Enum.IsDefined(clouds))
            throw new BackendException("There is no such sky", ResponseStatusType.Bad_Request);

        trips.CloseLostCast();
        if (trips.IsRunning && trips.State.CurrentDestinationId == id)
        {
            // Its own sky may be asked for again: the answer to a paid journey can get lost.
            if ((time ?? trips.Current.TimeOfDay, weather ?? trips.Current.WeatherCondition) != (trips.Current.TimeOfDay, trips.Current.WeatherCondition))
                throw new BackendException("A trip keeps its sky until it ends", ResponseStatusType.Invalid_Operation);
        }
        else
        {
            if (time != null || weather != null)
            {
                call.Player.Inventory.Pay(KestroCurrency.BookingTickets, 1);
                call.Player.Get<Deeds>().PaidTrips++;
            }
            else if (trips.StatusOf(id).IsInCooldown(trips.Now))
                return new("This place rests", ResponseStatusType.Destination_On_Cooldown); // not thrown: a trip that has ended here stays ended
            if (trips.IsRunning) trips.End();
            Begin(id, time, weather);
        }
        call.Player.Get<EndedTrip>().End = null;
        trips.GoTo(spotIndex);
        return trips.Current;
    }

    void Begin(string destinationId, TimeOfDay? time, WeatherCondition? weather)
    {
        var sky = trips.SkyOver(destinationId);
        var trip = trips.StatusOf(destinationId);
        trip.TripId = call.NewId();
        trip.TimeOfDay = time ?? sky.TimeOfDay;
        trip.WeatherCondition = weather ?? sky.Weather;
        trip.NextUpdate = 0;
        (trips.State.TripId, trips.State.CurrentDestinationId) = (trip.TripId, destinationId);
        call.Player.Get<PlayerRecordsDto>().VisitDestination(destinationId);
    }

    /// <summary>Uses up a cast and the consumables for it. What comes of it is told by <see cref="FinishFishingWithKnownFishes"/>.</summary>
    public BackendResponse<DestinationStatusDto> DoPlayerCast(List<string> usedConsumable)
    {
        if (!trips.IsCastElsewhere || trips.CastsLeft > 0) trips.CloseLostCast();
        if (!trips.IsRunning) return new("There is no trip", ResponseStatusType.Trip_Not_Found); // not thrown: one that has ended here stays ended
        if (trips.CastsLeft <= 0) throw new BackendException("No casts are left", ResponseStatusType.No_Cast_Available);
        var player = call.Rules();
        player.RequireFullSet();
        trips.OpenCast();
        foreach (string id in usedConsumable) Use(player, id, usedConsumable);
        return trips.Current;
    }

    void Use(PlayerData player, string id, List<string> all)
    {
        if (all.Count(other => other == id) > 1) throw new BackendException($"{id} is named twice", ResponseStatusType.Duplicated_Consumable);
        var consumable = player.Inventory.FindAnyConsumable(id) ?? throw new BackendException($"{id} isn't owned", ResponseStatusType.Consumable_Not_Inventory);
        if (!player.ConsumableSlots.Slots.Exists(slot => slot.Id == id)) throw new BackendException($"{id} isn't in the bag", ResponseStatusType.Consumable_Not_Equipped);
        call.Player.Inventory.Take(ContentIdFinder.Consumable(id), consumable.InstanceId);
        if (consumable.Type == ConsumableType.DoubleXP) trips.Cast.XpFactor *= consumable.Value;
        if (player.Inventory.FindConsumableAmount(id) == 1) player.UnequipConsumable(id); // that was the last one
    }

    /// <summary>Another fight with the fish that got away, for a price that rises with each one in the same match.</summary>
    public BackendResponse<TryAgainResponse> DoTryAgainV2(bool WithAds)
    {
        if (!trips.Cast.IsOpen) throw new BackendException("There is no match", ResponseStatusType.Invalid_Operation);
        const int most = 10;
        int attempt = trips.Cast.TriesAgain + 1;
        if (attempt > most) throw new BackendException("This fish has had enough", ResponseStatusType.Invalid_Operation);
        if (WithAds) AdRewards.Take(call, AdsPlacementType.LINE_BREAK_RETRY);
        else call.Player.Inventory.Pay(KestroCurrency.Soft, trips.Numbers.TryAgainSystem.CostPerAttempt(attempt));
        trips.Cast.TriesAgain = attempt;
        return new TryAgainResponse { TryCount = attempt + 1 };
    }

    public BackendResponse<TryAgainResponse> DoTryAgain() => DoTryAgainV2(WithAds: false);

    /// <summary>How a match has ended: the fish and the seconds of the fight if it was landed, 0 seconds if it got away, no fish if the player gave up.</summary>
    public BackendResponse<FinishFishingResponse> FinishFishingWithKnownFishes(
        string fishId, int timeSpent, List<string>? usedConsumable, List<string>? removedFishes, List<int>? knownFisheFamilies)
    {
        if (!trips.IsRunning) throw new BackendException("There is no trip", ResponseStatusType.Trip_Not_Found);
        if (!trips.Cast.IsOpen)
        {
            if (trips.State.CurrentDestinationId != LessonPlace.Id) throw new BackendException("There was no cast", ResponseStatusType.Invalid_Operation);
            trips.OpenCast(); // the story makes some by itself, and says so only here
        }
        var records = call.Player.Get<PlayerRecordsDto>();
        foreach (int family in knownFisheFamilies ?? [])
            if (Enum.IsDefined((FishFamilyType)family)) records.UpdateFishpediaState((FishFamilyType)family, FishpediaStateEnum.Known);

        var answer = new FinishFishingResponse();
        var fish = trips.Spot.SpawnedFishes.Find(fish => fish.FishId == fishId);
        if (fish != null && timeSpent > 0) Land(fish, Trips.Believe(timeSpent), records, answer);
        else answer.ProgressionSystemResponseDto = Rewards.AddXp(call, 0);
        trips.Cast.IsOpen = false;
        trips.Replace((removedFishes ?? []).Append(fishId).Distinct());

        answer.FavoriteDestinations = records.FavoriteDestinations;
        if (trips.CastsLeft <= 0)
        {
            var end = trips.End();
            answer.TripEnded = true;
            answer.DestinationStatus = end.Destination;
            answer.FishingSlotList = end.Slots;
            answer.FishingTripScoreRewardWon = end.Won;
        }
        else (answer.DestinationStatus, answer.FishingSlotList) = (trips.Current, trips.State.FishingSlotList);
        answer.PlayerDataDto = call.Rules().ToDto();
        return answer;
    }

    public BackendResponse<FinishFishingResponse> FinishFishing(string fishId, int timeSpent, List<string>? usedConsumable, List<string>? removedFishes) =>
        FinishFishingWithKnownFishes(fishId, timeSpent, usedConsumable, removedFishes, []);

    public BackendResponse<FinishFishingResponse> FinishFishingNew(
        string fishId, int timeSpent, List<string>? usedConsumable, List<string>? removedFishes, List<string>? knownFishes) =>
        FinishFishingWithKnownFishes(fishId, timeSpent, usedConsumable, removedFishes, []);

    /// <summary>Fish are replaced when a match is reported, and at no other time.</summary>
    public List<FishSpawnDataDto> ReplaceFish(string fishID) => throw new BackendException("The match decides which fish stay", ResponseStatusType.Invalid_Operation);

    /// <summary>The box with which a lesson shows what the slots are for, once.</summary>
    public GearboxWonDto AddGearbox(string gearBoxId)
    {
        PresentsTaken.Take(call, gearBoxId, "ID_Gearbox_27");
        var boxes = call.Rules().GearBoxSlots;
        var won = new GearboxWonDto { GearBox = TimedBoxes.Make(call, gearBoxId), SlotIndex = boxes.GetFreeSlot() };
        if (won.NoFreeSlotsAvailable) throw new BackendException("All slots are full", ResponseStatusType.Invalid_Operation);
        boxes.UpdateSlot(won.GearBox, won.SlotIndex);
        return won;
    }

    /// <summary>Scores the catch, gives its experience, and keeps it in a slot if it is good enough.</summary>
    void Land(FishSpawnDataDto fish, int seconds, PlayerRecordsDto records, FinishFishingResponse answer)
    {
        bool isExpert = trips.Cast.IsExpert ?? trips.ChoosesExpertMode;
        int score = FishingTripUtility.CalculateFishScore(fish, seconds, trips.Numbers, isExpert);
        var slot = new FishingSlotDto { FishFamilyType = fish.FishFamily, FishRarity = fish.FishRarity, Weight = fish.Weight, Time = seconds, Score = score };
        Compete(slot, answer);

        records.UpdateFishRecord(fish, seconds, score, FishpediaStateEnum.Caught);
        call.Player.Get<Deeds>().Fishes++;
        var family = call.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)fish.FishFamily}"));
        answer.ResultFishingSlot = slot;
        answer.ProgressionSystemResponseDto = Rewards.AddXp(
            call, FishingTripUtility.CalculateCatchXp(family.BaseXp, fish.FishRarity, score, trips.Numbers.ExperienceSystem, isExpert, trips.Cast.XpFactor));
        Keep(slot); // a new level may just have brought room for it
        answer.PlayerSeason = new SeasonPass(call).Learn(fish.FishRarity);
        answer.ProgressionSystemResponseDto.PlayerWon = true; // also with a fish that teaches nothing
        (answer.WeightRecord, answer.TimeRecord, answer.ScoreRecord) = records.GetRecordByCaughtFish(fish);
    }

    void Keep(FishingSlotDto fish)
    {
        var kept = trips.State.FishingSlotList;
        int place = FishingTripUtility.FindSlotForCatch(kept, FishingTripUtility.FishingSlotsUnlocked(call.Rules().UnlockedFeaturesAmount), fish.Score);
        if (place == kept.Count) kept.Add(fish);
        else if (place >= 0) kept[place] = fish;
    }

    /// <summary>A fish of the hour scores more. What it scores counts for the event and the season, too; its experience and records stay those of the fish.</summary>
    void Compete(FishingSlotDto slot, FinishFishingResponse answer)
    {
        var events = new LiveEvents(call);
        float multiplier = events.FishOfTheHour(trips.SpotId) == slot.FishFamilyType ? trips.Numbers.LiveEventSystem.FishScoreMultiplier : 1;
        slot.Score = (int)(slot.Score * multiplier);
        if (events.Add(trips.SpotId, slot.Score, multiplier) is { } scored) answer.EventScore.EventScoreItemList.Add(scored);
        if (new Seasons(call).Add(trips.Current.DestinationId, trips.Current.CurrentSpotIndex, slot.Score) is { } season) answer.LESeasonScore.LESeasonScoreItemList.Add(season);
    }

    /// <summary>The trip of a returning player. One that has ended is told here until the game has shown what it brought.</summary>
    public BackendResponse<PlayerTripStatusResponse> GetPlayerTripStatus()
    {
        if (!trips.IsCastElsewhere) trips.CloseLostCast();
        var answer = new PlayerTripStatusResponse { IsOnTrip = trips.IsRunning };
        if (trips.IsRunning) (answer.DestinationStatus, answer.FishingSlotList) = (trips.Current, trips.State.FishingSlotList);
        else if (trips.Untold is { } end)
        {
            answer.TripEnded = true;
            answer.DestinationStatus = end.Destination;
            answer.FishingSlotList = end.Slots;
            answer.FishingTripScoreRewardWon = end.Won;
        }
        answer.PlayerDataDto = call.Rules().ToDto();
        return answer;
    }

    /// <summary>Ends the trip and pays it. Without a trip there is nothing to pay, and nothing wrong.</summary>
    public BackendResponse<DestinationCooldownResponse> PutDestinationOnCooldown()
    {
        var end = !trips.IsRunning ? new TripEnd() : trips.CloseLostCast() ?? trips.End();
        return new DestinationCooldownResponse
        {
            DestinationStatusDto = end.Destination, FishingSlotList = end.Slots, FishingTripScoreRewardWon = end.Won, PlayerDataDto = call.Rules().ToDto(),
        };
    }
}
