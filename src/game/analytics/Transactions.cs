using Kestro.Core;

namespace Kestro.Runtime.Analytics;

/// <summary>What is said of money that has changed hands: the deal itself, and what the purse has earned and paid by it.</summary>
public sealed class Transactions(Moment now)
{
    /// <summary>One that the game knows from other news. Nothing if no money was in it.</summary>
    public IEnumerable<AnalyticsEventData> Of(TransactionEventData deal) =>
        deal is { SoftSpent: 0, SoftEarned: 0, HardSpent: 0, HardEarned: 0, TicketsSpent: 0, TicketsEarned: 0 } ? [] : Tell(deal);

    /// <summary>What was earned, with what is new in the purse.</summary>
    public IEnumerable<AnalyticsEventData> Earned(string source, string details, int soft, int hard, int tickets) =>
        Of(new(source, details) { SoftEarned = soft, HardEarned = hard, TicketsEarned = tickets });

    public IEnumerable<AnalyticsEventData> Tell(TransactionEventData deal)
    {
        yield return new("transaction")
        {
            ["transactionName"] = deal.Name, ["soft_spent"] = deal.SoftSpent, ["soft_earned"] = deal.SoftEarned, ["hard_spent"] = deal.HardSpent, ["hard_earned"] = deal.HardEarned,
            ["tickets_spent"] = deal.TicketsSpent, ["tickets_earned"] = deal.TicketsEarned, ["rewarded_ads"] = deal.WithRewardedAd, ["item_source"] = deal.ItemSource,
            ["item_source_details"] = deal.ItemSourceDetails, ["ff_event_id"] = now.LiveEvent == 0 ? "" : now.LiveEvent, ["level_player"] = now.Level,
        };
        foreach (var accrual in Accruals(deal.WithRewardedAd ? "rewardedAds" : deal.Name, deal.IsBought, deal.SoftEarned, deal.HardEarned, deal.TicketsEarned))
            yield return accrual;
        var price = Amounts(deal.SoftSpent, deal.HardSpent, deal.TicketsSpent).ToList();
        if (deal.WithRewardedAd || price.Count == 0) yield break;
        yield return new AnalyticsEventData("virtualCurrencyPayment")
        {
            Channel = Channel.Economy, ["purchase_id"] = deal.ItemSourceDetails, ["purchase_type"] = deal.PurchaseType, ["purchase_amount"] = 1,
        }.AddSuperProperties(price);
    }

    /// <summary>One line a currency that has grown.</summary>
    public static IEnumerable<AnalyticsEventData> Accruals(string source, bool isBought, int soft, int hard, int tickets) =>
        from money in Amounts(soft, hard, tickets)
        select new AnalyticsEventData("currencyAccrual")
        {
            Channel = Channel.Economy, ["currency_name"] = money.Key, ["currency_amount"] = money.Value, ["source"] = source, ["is_bought"] = isBought,
        };

    static IEnumerable<KeyValuePair<string, object?>> Amounts(int soft, int hard, int tickets) =>
        from money in new[] { (KestroCurrency.Soft, soft), (KestroCurrency.Hard, hard), (KestroCurrency.BookingTickets, tickets) }
        where money.Item2 > 0
        select KeyValuePair.Create($"{money.Item1}", (object?)money.Item2);
}
