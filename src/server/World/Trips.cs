using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Competitions;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Server.World;

/// <summary>The rules of the caller's trip over its stored state.</summary>
sealed class Trips
{
    static readonly TimeSpan ShortestMatch = TimeSpan.FromSeconds(5), LongestMatch = TimeSpan.FromHours(1);

    /// <summary>More than anybody catches until the lessons are over.</summary>
    const int FishOfLessons = 60;

    readonly Call call;

    public Trips(Call call)
    {
        this.call = call;
        (State, Cast) = (call.Player.Get<PlayerFishingTripDto>(), call.Player.Get<OpenCast>());
        Numbers = call.Config<GlobalConfigsDto>("GlobalConfigs");
        foreach (var place in State.DestinationStatusList) Mend(place);
    }

    public PlayerFishingTripDto State { get; }
    public OpenCast Cast { get; }
    public GlobalConfigsDto Numbers { get; }

    public bool IsRunning => State.TripId != "";
    public DestinationStatusDto Current => State.DestinationStatusList.Find(status => status.DestinationId == State.CurrentDestinationId)!;
    public SpotStatusDto Spot => Current.FindSpot(Current.CurrentSpotIndex)!;
    public int CastsLeft => Numbers.DestinationSystem.PlayerCastAmount - Current.PlayerCasts;
    public long Now => new DateTimeOffset(call.Now).ToUnixTimeSeconds();

    public FishingDestinationContent Content(string destinationId) =>
        call.Catalogue.Find<FishingDestinationContent>(ContentIdFinder.FishingDestination(destinationId))
            ?? throw new BackendException($"There is no destination {destinationId}", ResponseStatusType.Not_Found);

    /// <summary>The stored status of a destination; a new one for a place where the player has never been.</summary>
    public DestinationStatusDto StatusOf(string destinationId)
    {
        var status = State.DestinationStatusList.Find(known => known.DestinationId == destinationId);
        if (status == null) State.DestinationStatusList.Add(status = new() { DestinationId = destinationId });
        return status;
    }

    /// <summary>The sky that the map shows and a free trip gets. It changes only under the eyes of who looks at the map: nobody arrives under another one.</summary>
    public Sky SkyOver(string destinationId, bool mayChange = false)
    {
        var skies = call.Player.Get<Skies>().List;
        var sky = skies.Find(sky => sky.DestinationId == destinationId);
        if (sky == null)
        {
            // Everybody sees a place for the first time by daylight.
            skies.Add(sky = new()
            {
                DestinationId = destinationId, TimeOfDay = TimeOfDay.Day, Weather = WeatherCondition.Clear, ChangesAt = FishingTripUtility.GenerateNextUpdate(call.Now),
            });
        }
        if (Waits.Until(ref sky.ChangesAt, call.Now.Ticks, FishingTripUtility.SkyLasts.Ticks) > call.Now.Ticks || !mayChange) return sky;
        sky.TimeOfDay = FishingTripUtility.GenerateTimeOfDay(call.Random);
        sky.Weather = SortUtility.PickRandomItem(SortUtility.SetRatio([.. Content(destinationId).WeatherChances.Select(chance => (chance.Weather, (float)chance.Chance))]),
            call.Random);
        sky.ChangesAt = FishingTripUtility.GenerateNextUpdate(call.Now);
        return sky;
    }

    /// <summary>Goes to a spot of the trip's destination. Its fish are those that were there, if the player has been there on this trip.</summary>
    public void GoTo(int spotIndex)
    {
        Current.CurrentSpotIndex = spotIndex;
        if (Current.ExistsSpotStatus(spotIndex)) return;
        var spot = SpotNow();
        Current.Spots.Add(new()
        {
            SpotIndex = spotIndex,
            FishFamilies = [.. FishSpawnUtility.GetSpotFrequencies(spot, Current.TimeOfDay, Current.WeatherCondition).Select(fish => fish.FishFamilyId)],
            SpawnedFishes = FishSpawnUtility.SpawnSpot(spot, Current.TimeOfDay, Current.WeatherCondition, call.Catalogue, call.Random).ConvertAll(Named),
        });
    }

    /// <summary>Where the trip is, as live events name it.</summary>
    public string SpotId => ContentIdFinder.FishingDestination(Current.DestinationId) + FishingTripUtility.GetUnlockedSpotId($"{Current.CurrentSpotIndex}");

    /// <summary>The fish that a live event asks for come to its spot at any time of day.</summary>
    FishingSpot SpotNow()
    {
        var spot = Content(Current.DestinationId).Spots[Current.CurrentSpotIndex];
        return new LiveEvents(call).FishOfTheHour(SpotId) is { } wanted
            ? FishSpawnUtility.Attract(spot, Current.TimeOfDay, Current.WeatherCondition, wanted, Numbers.FishPoolSystem.MustSpawnFamilyFrequency)
            : spot;
    }

    /// <summary>Other fish take the places of those that were on the hook.</summary>
    public void Replace(IEnumerable<string> removedFishes)
    {
        var spot = SpotNow();
        foreach (string id in removedFishes)
            if (Spot.SpawnedFishes.FindIndex(fish => fish.FishId == id) is var place and >= 0)
                Spot.SpawnedFishes[place] = Named(FishSpawnUtility.ReplaceFish(
                    Spot.SpawnedFishes[place], spot, Current.TimeOfDay, Current.WeatherCondition, call.Catalogue, call.Random));
    }

    /// <summary>Games see a fish's id, so it tells nothing of what chance has decided.</summary>
    FishSpawnDataDto Named(FishSpawnDataDto fish)
    {
        fish.FishId = call.NewId();
        return fish;
    }

    /// <summary>What the player has chosen for the next cast. One that is made keeps its own.</summary>
    public bool ChoosesExpertMode => call.Player.PublicStatistics[StatsKeys.ExpertModeActive] == "true";

    public void OpenCast()
    {
        Cast.IsOpen = true;
        Cast.TriesAgain = 0;
        Cast.XpFactor = 1;
        Cast.IsExpert = ChoosesExpertMode;
        (Cast.Computer, Cast.MadeAt) = (call.Computer, call.Now.Ticks);
        Current.PlayerCasts++;
    }

    /// <summary>Only the game knows how long a match has lasted, and scores and records hang on it: what nobody can play becomes the nearest that somebody can.</summary>
    public static int Believe(int seconds) => Math.Clamp(seconds, (int)ShortestMatch.TotalSeconds, (int)LongestMatch.TotalSeconds);

    /// <summary>Whether another computer of the player may still report the cast: its game plays on while this one starts.</summary>
    public bool IsCastElsewhere =>
        Cast.IsOpen && IsRunning && Cast.Computer != "" && Cast.Computer != call.Computer && TimeSpan.FromTicks(call.Now.Ticks - Cast.MadeAt).Duration() < LongestMatch;

    /// <summary>A cast whose report never came was lost with the game that made it. If it was the last one, the trip ends here; otherwise null.</summary>
    public TripEnd? CloseLostCast()
    {
        bool wasLost = Cast.IsOpen;
        Cast.IsOpen = false;
        return wasLost && IsRunning && CastsLeft <= 0 ? End() : null;
    }

    /// <summary>Adds up the catches, pays the tier they reach, and lets the place rest. The answer is kept until the game has gone on.</summary>
    public TripEnd End()
    {
        var place = Current;
        place.NextUpdate = IsForLessons(place) ? 0 : Now + Numbers.DestinationSystem.DestinationCooldown; // the next lesson can't wait
        var end = new TripEnd { Slots = State.FishingSlotList, Destination = WireJson.Read<DestinationStatusDto>(WireJson.Write(place)) };
        end.Won = Pay(Content(place.DestinationId), State.ClearFishingSlots());
        (State.TripId, State.CurrentDestinationId, Cast.IsOpen) = ("", "", false);
        (place.TripId, place.PlayerCasts, place.Spots) = ("", 0, []);
        var ended = call.Player.Get<EndedTrip>();
        (ended.End, ended.TripsShown) = (end, TripsShown);
        return end;
    }

    /// <summary>Who never ends the lessons could fish there without a pause, and grow rich.</summary>
    bool IsForLessons(DestinationStatusDto place) => place.DestinationId == LessonPlace.Id && (call.IsDeveloper || call.Player.Get<Deeds>().Fishes < FishOfLessons);

    /// <summary>The end of a trip that the game hasn't shown; null if there is none.</summary>
    public TripEnd? Untold
    {
        get
        {
            var ended = call.Player.Get<EndedTrip>();
            if (ended.End == null || ended.TripsShown != TripsShown) return null;
            Mend(ended.End.Destination);
            return ended.End;
        }
    }

    /// <summary>No place rests for longer than its full rest from now.</summary>
    void Mend(DestinationStatusDto place) => Waits.Until(ref place.NextUpdate, Now, Numbers.DestinationSystem.DestinationCooldown);

    /// <summary>The game counts a trip when it shows what the trip has brought.</summary>
    string? TripsShown => call.Player.PublicStatistics[StatsKeys.CompletedTrips];

    /// <summary>Pays the highest tier that the score reaches, and none below it.</summary>
    FishingTripScoreRewardWonDto Pay(FishingDestinationContent destination, int score)
    {
        var won = new FishingTripScoreRewardWonDto();
        if (destination.ScoreRewardList.Where(tier => tier.NeededScore <= score).MaxBy(tier => tier.NeededScore) is not { } tier) return won;
        var boxes = call.Rules().GearBoxSlots;
        int freeSlot = boxes.GetFreeSlot();
        won.CompleteScoreReward = tier;
        won.Reward = new() { SC = FishingTripUtility.SoftCurrencyOfTier(tier, freeSlot >= 0), RewardList = [.. RandomGear(tier.GearBoxRewards)] };
        if (tier.GearBoxId != "") won.Reward.RewardList = [.. won.Reward.RewardList, tier.GearBoxId];
        foreach (var box in Rewards.Give(call, won.Reward)) won.Reward.MergeReward(box.RewardDto);
        if (tier.TimedGearBoxId != "")
        {
            won.HasGearBox = true;
            won.GearBoxWon = new() { GearBox = TimedBoxes.Make(call, tier.TimedGearBoxId), SlotIndex = freeSlot };
            boxes.UpdateSlot(won.GearBoxWon.GearBox, freeSlot);
            if (freeSlot >= 0) won.Reward.RewardList = [.. won.Reward.RewardList, tier.TimedGearBoxId]; // listed with the rest, but still shut
        }
        won.NotificationListDto = Badges.Of(call.Player);
        return won;
    }

    /// <summary>"Line:Common:1": pieces that the shop sells of that kind and rarity: of these, one that the player can use at once, or else soonest.</summary>
    IEnumerable<string> RandomGear(string wanted)
    {
        if (wanted.Split(':') is not [var kind, var rarity, var amount]) yield break;
        var pool = call.Content.Sold.Where(item => item.ContentId.StartsWith($"items.{kind}.", StringComparison.Ordinal) && item.Rarity == Enum.Parse<Rarity>(rarity)).ToList();
        int level = call.Player.Get<PlayerDataDto>().Level;
        pool = GearGifts.UsableSoonest(pool, level);
        for (int i = 0; i < int.Parse(amount) && pool.Count > 0; i++) yield return pool[call.Random.Next(pool.Count)].Id;
    }
}
