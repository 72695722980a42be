/*
 * Reports the start and end of fishing trips and the rewards they bring. `Remember` yields no
 * event: it stores catches and reward in `kept`. `End` uses its own news when that is complete and
 * `kept` otherwise, so in the second case the reward news has to come first. What was won then
 * goes through `Receive`, which tells things, box and money in turn.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Analytics;

/// <summary>Where trips begin, and what they bring.</summary>
public sealed class TripEvents(Moment now, FishingTripManager trip, IGameRemoteData numbers, Belongings things) : IEventCatalogue
{
    const string Source = KestroAnalytics.ItemSource.TierReward;

    /// <summary>The catches of the running trip, and what it has brought. When the server ends it with the last cast, the news of its end says nothing of them.</summary>
    (List<FishingSlotDto> Catches, FishingTripScoreRewardWonDto? Reward) kept = ([], null);

    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.OnFishingTripStart] = news => [Start(news)],
        [EventType.Gameplay_ReceiveFishingTripRewards] = Remember,
        [EventType.OnFishingTripEnd] = End,
    };

    /// <summary>
    /// Entry 2 is written before entry 1 in "time_weather_info". Entry 0 says whether a ticket was
    /// used.
    /// </summary>
    AnalyticsEventData Start(EventData news) => new("fishingTripStart")
    {
        ["destination_id"] = now.Destination, ["ticket_used"] = news.GetParam<bool>(0) ? 1 : 0, ["time_weather_info"] = $"{news.GetParam<string>(2)}|{news.GetParam<string>(1)}",
        ["trip_uuid"] = news.GetParam<string>(3), ["level_player"] = now.Level, ["ff_event_id"] = news.GetParam<long>(4), ["spot_id"] = now.Spot,
    };

    IEnumerable<AnalyticsEventData> Remember(EventData news)
    {
        // Without catches in the news the earlier ones stay, whereas the reward is replaced each
        // time.
        kept = (news.GetParam(0, kept.Catches), news.GetParam<FishingTripScoreRewardWonDto>(1));
        return [];
    }

    IEnumerable<AnalyticsEventData> End(EventData news)
    {
        var ended = news.GetParam(4, trip.CurrentSpotStatusDto);
        // A number at entry 2 marks news that carries its own score and reward. Without it the
        // score is worked out from the kept catches.
        bool isWhole = news.HasParam<int>(2);
        int score = isWhole ? news.GetParam<int>(0) : FishingSlotsUtility.GetFishingSlotScore(kept.Catches);
        var won = isWhole ? news.GetParam<FishingTripScoreRewardWonDto>(3) : kept.Reward;
        var thresholds = trip.FishingDestination is { } place ? FishingSlotsUtility.GetTierScoreThresholds(place) : [];
        // Emptied after score and reward are read, and before the first event is yielded, so the
        // next trip can't inherit them even if the caller stops reading early.
        kept = ([], null);
        // Casts left are the configured amount less those made: 10 allowed and 7 made give 3.
        yield return new("fishingTripEnd")
        {
            ["casts_left"] = numbers.GlobalConfigsDto.DestinationSystem.PlayerCastAmount - ended.PlayerCasts, ["destination_id"] = ended.DestinationId, ["total_score"] = score,
            ["trip_uuid"] = ended.TripId, ["tier_id"] = FishingSlotsUtility.GetTierIndexAndAvailability(score, thresholds).Tier,
            ["spot_id"] = Moment.SpotOf(ended.DestinationId, ended.CurrentSpotIndex),
        };
        foreach (var gift in won == null ? [] : Receive(won, ended.DestinationId)) yield return gift;
    }

    IEnumerable<AnalyticsEventData> Receive(FishingTripScoreRewardWonDto won, string place)
    {
        var reward = won.Reward;
        foreach (var thing in things.Earned(reward.RewardList, Source, place, isInBox: true)) yield return thing;
        if (won.GearBoxWon != null && won.GearBoxWon.GearBox?.GearBoxId is { } box) yield return things.Box(box, Source, place);
        // Things and box are told above this check, so a reward without soft or hard money still
        // reports them.
        if (reward is { SC: <= 0, HC: <= 0 }) yield break;
        yield return new("transaction")
        {
            ["transactionName"] = Source, ["transactionType"] = "REWARD", ["soft_spent"] = 0, ["soft_earned"] = reward.SC, ["hard_spent"] = 0, ["hard_earned"] = reward.HC,
            ["item_source"] = Source, ["item_source_details"] = place, ["ff_event_id"] = now.LiveEvent == 0 ? "" : now.LiveEvent, ["level_player"] = now.Level,
        };
        // The accruals name the trip's end as their source, unlike the transaction, which carries
        // `Source`. Amounts of zero get no line.
        foreach (var accrual in Transactions.Accruals("fishingTripEnd", isBought: false, reward.SC, reward.HC, reward.Tickets)) yield return accrual;
    }
}
