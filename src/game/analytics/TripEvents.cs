using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Analytics;

/// <summary>Where trips begin, and what they bring.</summary>
public sealed class TripEvents(Moment now, FishingTripManager trip, IGameRemoteData numbers) : IEventCatalogue
{
    /// <summary>The catches of the running trip. When the server ends it with the last cast, the news of its end says nothing of them.</summary>
    List<FishingSlotDto> caught = [];

    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.OnFishingTripStart] = news => [Start(news)],
        [EventType.Gameplay_ReceiveFishingTripRewards] = Remember,
        [EventType.OnFishingTripEnd] = news => [End(news)],
    };

    AnalyticsEventData Start(EventData news) => new("fishingTripStart")
    {
        ["destination_id"] = now.Destination, ["ticket_used"] = news.GetParam<bool>(0) ? 1 : 0, ["time_weather_info"] = $"{news.GetParam<string>(2)}|{news.GetParam<string>(1)}",
        ["trip_uuid"] = news.GetParam<string>(3), ["level_player"] = now.Level, ["ff_event_id"] = news.GetParam<long>(4), ["spot_id"] = now.Spot,
    };

    IEnumerable<AnalyticsEventData> Remember(EventData news)
    {
        caught = news.GetParam(0, caught);
        return [];
    }

    AnalyticsEventData End(EventData news)
    {
        var ended = news.GetParam(4, trip.CurrentSpotStatusDto);
        int score = news.HasParam<int>(2) ? news.GetParam<int>(0) : FishingSlotsUtility.GetFishingSlotScore(caught);
        var thresholds = trip.FishingDestination is { } place ? FishingSlotsUtility.GetTierScoreThresholds(place) : [];
        caught = [];
        return new("fishingTripEnd")
        {
            ["casts_left"] = numbers.GlobalConfigsDto.DestinationSystem.PlayerCastAmount - ended.PlayerCasts, ["destination_id"] = ended.DestinationId, ["total_score"] = score,
            ["trip_uuid"] = ended.TripId, ["tier_id"] = FishingSlotsUtility.GetTierIndexAndAvailability(score, thresholds).Tier,
            ["spot_id"] = Moment.SpotOf(ended.DestinationId, ended.CurrentSpotIndex),
        };
    }
}
