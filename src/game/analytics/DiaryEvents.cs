/*
 * Turns game events into analytics lines for quests, letters, daily gifts, races and the rating
 * popup. Events maps each event type to a function that reads the event's parameters by position
 * and returns the lines to count, possibly none. Level, destination and spot come from the shared
 * Moment when a line is built. The positions must match what the sender of the event puts there.
 */
using Kestro.Core;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>What players do ashore: with letters, gifts, quests and races.</summary>
public sealed class DiaryEvents(Moment now, ILocalizationService texts) : IEventCatalogue
{
    const int HasLooked = 1;

    static readonly string[] Letters = ["inbox_opened", "inbox_claim_all", "inbox_deleted", "inbox_read", "inbox_reward_claim"];

    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.OnQuestRefreshSuccess] = news => [Refresh(news)],
        [EventType.OnFishpediaDestinationChange] = news =>
            [new("collectionDestinationViewed")
            {
                ["destination_id"] = texts.GetTranslation(LocalizationTexts.GetDestinationName($"{news.GetParam<int>(0)}")), ["level_player"] = now.Level,
            }],
        [EventType.OnDailyLoginRewardClaimed] = Receive,
        [EventType.Inbox_Event] = Read,
        [EventType.LiveEvent_Event] = news => [Race(news)],
        [EventType.RateUs_Close] = news => [new("popupDetails") { ["popup_type"] = "RateUs", ["popup_conversion"] = news.GetParam<string>(0) }],
    };

    /// <summary>A video pays for it.</summary>
    AnalyticsEventData Refresh(EventData news)
    {
        // With a video the prices in parameters 5 and 6 are told as 0, since nothing was paid: a
        // price of 50 gives soft_spent 0 and rewarded_ads true.
        bool withAd = news.GetParam<bool>(9);
        return new("questRefreshSuccessful")
        {
            ["quest_journal_id"] = news.GetParam<string>(0), ["quest_line_id"] = news.GetParam<string>(1), ["quest_list_id"] = news.GetParam<string>(2),
            ["quest_id"] = news.GetParam<string>(3),
            ["refresh_attempt"] = news.GetParam<int>(4), ["quest_type"] = news.GetParam<string>(7), ["quest_streak_number"] = news.GetParam<int>(8), ["level_player"] = now.Level,
            ["soft_spent"] = withAd ? 0 : news.GetParam<int>(5), ["hard_spent"] = withAd ? 0 : news.GetParam<int>(6), ["rewarded_ads"] = withAd,
        };
    }

    /// <summary>
    /// One line for each gift, so a day with two gifts gives two lines with the same day number;
    /// without a list there are none.
    /// </summary>
    IEnumerable<AnalyticsEventData> Receive(EventData news) =>
        from gift in news.GetParam<List<DailyLonginRewards>>(1, [])
        select new AnalyticsEventData("dailyLogin")
        {
            ["day_reward_Claimed"] = news.GetParam<int>(0), ["day_reward_Type"] = gift.DailyLoginRewardType, ["day_reward_qty"] = gift.Amount, ["level_player"] = now.Level,
        };

    IEnumerable<AnalyticsEventData> Read(EventData news)
    {
        // The pattern only names the parameter. It becomes a key of the line below, so a word that
        // isn't in Letters ends here without a line.
        if (news.GetParam(0, "") is var what && !Letters.Contains(what)) yield break;
        var letter = new AnalyticsEventData("gameInbox") { [what] = 1, ["level_player"] = now.Level };
        // Some news may come without a message; then the line holds only the action and the level.
        if (news.GetParam<InboxMessage>(1) is { } message)
        {
            letter["inbox_is_rewarded"] = message.Rewards.HasAnyReward();
            if (message.TagText != "") letter["inbox_message_tag"] = message.TagText;
        }
        yield return letter;
    }

    AnalyticsEventData Race(EventData news)
    {
        var race = new AnalyticsEventData("eventRelated") { ["ff_event_id"] = news.GetParam<long>(0) };
        // A mere look ends here, without milestone, score or place.
        if (news.GetParam<int>(2) == HasLooked) return race.AddSuperProperties([new("level_player", now.Level), new("event_opened", 1)]);
        race.AddSuperProperties([new("milestone_completed", news.GetParam<int>(1)), new("level_player", now.Level), new("ff_score", news.GetParam<long>(3))]);
        // Seasonal values are added only if the event brings them, so a missing one leaves no key
        // instead of a 0.
        if (news.HasParam<long>(4)) race["seasonal_id"] = news.GetParam<long>(4);
        if (news.HasParam<long>(5)) race["seasonal_score"] = news.GetParam<long>(5);
        return race.AddSuperProperties([new("destination_id", now.Destination), new("spot_id", now.Spot)]);
    }
}
