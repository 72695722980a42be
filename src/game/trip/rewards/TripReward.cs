/*
 * Gathers what the reward screen shows about the finished trip: names and picture of the spot from
 * the trip's Reward properties, score thresholds from the destination's content, cards from its
 * slots. FishingSlotsReceiveRewardsViewController asks for it before it clears the trip's cached
 * stats.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>What the last trip has brought: where it was, its catches, and what the server has paid for them.</summary>
public sealed class TripReward(FishingTripManager trip, SlotViews slotViews, ILiveOpsContentService contents, ILocalizationService texts, Artwork art,
    FishingSpotSceneryManager scenery)
{
    public async Task<FishingSlotsReceiveRewardsViewData> GetData()
    {
        string place = trip.RewardDestinationId;
        var destination = await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(place));
        var fish = new List<FishSlotViewData>();
        // Awaited one after the other, which keeps the order of the slots.
        foreach (var slot in trip.FishingSlotList) fish.Add(await slotViews.CreateFishSlotViewData(slot));
        return new(texts.GetTranslation(LocalizationTexts.GetDestinationName(place)),
            texts.GetTranslation(LocalizationTexts.GetSpotName(place, $"{trip.RewardSpotIndex}")), FishingSlotsUtility.GetTierScoreThresholds(destination))
        {
            // If there is no score reward, GetRewards gets a new, empty one instead of null.
            Picture = art.Spot(place, scenery.SeenSpot(place, trip.RewardSpotIndex), trip.RewardTimeOfDay, trip.RewardWeather), FishSlotViewDataList = fish,
            Rewards = await slotViews.GetRewards(trip.FishingTripScoreRewardWon?.Reward ?? new()),
        };
    }
}
