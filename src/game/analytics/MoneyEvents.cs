/*
 * Turns news that moves currency into analytics events. `Events` maps each event type to a
 * function that reads the news, by position or as parsed data, and hands the amounts to the shared
 * `Transactions`, which builds the transaction, the accruals and the payment. Rows that go through
 * `Earned` yield nothing when all amounts are zero, while those that go straight to `Tell` yield a
 * transaction even then. The store purchase alone skips `Transactions` and makes its one event
 * here.
 */
using System.Globalization;
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Quests;
using static Kestro.Runtime.Analytics.KestroAnalytics.ItemSource;

namespace Kestro.Runtime.Analytics;

/// <summary>What news mean for the player's purse. A trip's reward is told with the trip.</summary>
public sealed class MoneyEvents(Moment now, Transactions money) : IEventCatalogue
{
    /// <summary>
    /// Positions follow the order in which the news was sent, not that of `Earned`, which takes
    /// soft, hard, tickets. A level-up carries tickets at 1, soft at 2 and hard at 3, hence the
    /// order 2, 3, 1. For quest rewards entry 7 is experience and is passed over.
    /// </summary>
    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.OnFinishTransaction] = news => money.Tell(news.ParseData<TransactionEventData>()),
        [EventType.OnFishingTripStart] = news => news.GetParam<bool>(0) ? money.Tell(new(TripStart, now.Destination) { TicketsSpent = 1 }) : [],
        [EventType.OnPlayerLevelUp] = news => money.Earned(LevelUp, $"{news.GetParam<int>(0)}", news.GetParam<int>(2), news.GetParam<int>(3), news.GetParam<int>(1)),
        [EventType.OnLootBoxOpen] = news => Open(news.ParseData<LootBoxOpenEventData>()),
        [EventType.OnQuestRewardCollectedV2] = news => money.Earned(QuestReward, news.GetParam(3, ""), news.GetParam<int>(5), news.GetParam<int>(6), news.GetParam<int>(8)),
        [EventType.OnQuestRefreshSuccess] = news =>
            news.GetParam<bool>(9) ? [] : money.Tell(new(QuestRefresh, news.GetParam(3, "")) { SoftSpent = news.GetParam<int>(5), HardSpent = news.GetParam<int>(6) }),
        [EventType.OnDailyLoginRewardClaimed] = Receive,
        [EventType.OnGearUpgrade] = news => Improve(news.ParseData<GearUpgradeEventData>()),
        [EventType.Inbox_Reward_Claim] = news =>
            news.GetParam<RewardDto>(1) is { } gift ? money.Earned(Inbox, $"{news.GetParam<InboxMessageType>(2)}", gift.SC, gift.HC, gift.Tickets) : [],
        [EventType.TutorialSectionFinished] = news => Learn(news.ParseData<TutorialEventData>().SectionName),
        [EventType.IAP_Transaction_Second] = news => [Pay(news)],
    };

    IEnumerable<AnalyticsEventData> Open(LootBoxOpenEventData box) => money.Earned(Lootbox, box.BoxId, box.SoftEarned, 0, box.TicketsEarned);

    /// <summary>
    /// An upgrade that cost nothing is still told as a transaction, but gets no payment event,
    /// because amounts of zero are dropped there.
    /// </summary>
    IEnumerable<AnalyticsEventData> Improve(GearUpgradeEventData upgrade) => money.Tell(new(ItemEnhance, upgrade.Gear?.Id ?? "") { SoftSpent = upgrade.SoftCurrencySpent });

    IEnumerable<AnalyticsEventData> Receive(EventData news)
    {
        var gifts = news.GetParam<List<DailyLonginRewards>>(1, []);
        // The last gift of a type counts and nothing is summed: soft gifts of 50 and 80 give 80.
        int Of(DailyLoginRewardType type) => gifts.FindLast(gift => gift.DailyLoginRewardType == type).Amount;
        return money.Earned(DailyLogin, $"{news.GetParam<int>(0)}", Of(DailyLoginRewardType.Soft), Of(DailyLoginRewardType.Hard), Of(DailyLoginRewardType.BookingTickets));
    }

    /// <summary>What everybody begins with.</summary>
    IEnumerable<AnalyticsEventData> Learn(string section)
    {
        // Both conditions are needed: the section alone would tell the balance again for a higher
        // level that starts the tutorial. What the purse holds at this moment is told as earned.
        if (section != TutorialScript.Started || now.Level != 1) return [];
        var purse = now.Player.Inventory.Currencies;
        return money.Earned(InitBalance, InitBalance, purse[KestroCurrency.Soft], purse[KestroCurrency.Hard], purse[KestroCurrency.BookingTickets]);
    }

    /// <summary>Real money.</summary>
    static AnalyticsEventData Pay(EventData news) => new("realCurrencyPayment")
    {
        Channel = Channel.Economy, ["order_id"] = news.GetParam<string>(0), ["price"] = string.Create(CultureInfo.InvariantCulture, $"{news.GetParams().ElementAtOrDefault(1)}"),
        ["product_id"] = news.GetParam<string>(2),
        ["currency_code"] = news.GetParam<string>(3),
    };
}
