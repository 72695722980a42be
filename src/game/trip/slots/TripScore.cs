using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>What the running trip is worth so far, and what is left of it.</summary>
public sealed class TripScore(
    FishingTripManager trip, SlotViews slotViews, ILiveOpsContentService contents, IGameRemoteData numbers, ILocalizationService texts, Requests requests,
    Artwork art, FishingSpotSceneryManager scenery)
{
    public int Points => FishingSlotsUtility.GetFishingSlotScore(trip.FishingSlotList);
    /// <summary>In a whole trip.</summary>
    public int Casts => numbers.GlobalConfigsDto.DestinationSystem.PlayerCastAmount;
    public int CastsLeft => Casts - trip.CurrentSpotStatusDto.PlayerCasts;

    /// <summary>With the last cast the server has ended and paid the trip; nothing is left to decide.</summary>
    public bool HasEnded => trip.HasUnseenEnd;

    /// <summary>How long the place has to be left alone after the trip, in words.</summary>
    public Term Rest => TimeUtility.GetRest(numbers.GlobalConfigsDto.DestinationSystem.DestinationCooldown);

    /// <summary>Null while there is nothing to show.</summary>
    public FishingSlotsViewData? Summary
    {
        get
        {
            if (!slotViews.AreShown || !trip.IsOnTrip || trip.FishingDestination is not { } place) return null;
            var thresholds = FishingSlotsUtility.GetTierScoreThresholds(place);
            var (tier, isReached) = FishingSlotsUtility.GetTierIndexAndAvailability(Points, thresholds);
            return new(Points, tier, isReached, FishingSlotsUtility.GetNextThreshold(Points, thresholds)) { FirstPrize = isReached ? null : slotViews.GetFirstPrize(place) };
        }
    }

    /// <summary>What the trip would pay if it ended now, in a few words. Empty below the first tier; null if the server doesn't say, and the player knows.</summary>
    public Task<string?> GetPrize() => requests.Ask<string?>(async () =>
    {
        if (trip.FishingDestination is not { } place) return "";
        int tiers = FishingSlotsUtility.CountTiers(Points, FishingSlotsUtility.GetTierScoreThresholds(place));
        if (tiers == 0) return "";
        var prize = (await slotViews.GetTierRewards(place))[tiers - 1];
        return string.Join(" + ", from reward in prize where !reward.IsLocked select reward.Picture == null ? $"<sprite name={reward.Icon}> {reward.Amount:N0}" : reward.Name);
    });

    /// <param name="from">the score from which the screen counts up</param>
    public async Task<FishingSlotScaleViewData> GetData(int from)
    {
        var (place, spot) = (trip.CurrentSpotStatusDto.DestinationId, trip.CurrentSpotStatusDto.CurrentSpotIndex);
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(place));
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(place)), FishingSlotsUtility.GetTierScoreThresholds(destination), from)
        {
            SpotName = texts.GetTranslation(LocalizationTexts.GetSpotName(place, $"{spot}")),
            Picture = art.Spot(place, scenery.SeenSpot(place, spot), trip.TimeOfDay, trip.WeatherCondition),
            FishSlotsData = await slotViews.GetFishSlots(trip.FishingSlotList), TierRewards = await GetTierRewards(destination),
        };
    }

    /// <summary>What each tier would pay now. Of a trip that has ended, the reached one shows what it has paid.</summary>
    async Task<List<List<Reward>>> GetTierRewards(FishingDestinationContent destination)
    {
        var tiers = await slotViews.GetTierRewards(destination);
        int reached = FishingSlotsUtility.CountTiers(Points, FishingSlotsUtility.GetTierScoreThresholds(destination));
        if (HasEnded && reached > 0 && trip.FishingTripScoreRewardWon is { } won) tiers[reached - 1] = await slotViews.GetRewards(won.Reward);
        return tiers;
    }
}
