/*
 * Turns news of gear, consumables and rewards into events about the tackle box. Updates, purchases
 * and rewards go nearly as they are to Belongings, which makes the events. For packing, tagging
 * and upgrading, an update is first built from the item by Of, completed with what happened, and
 * then told through Belongings too. Those three work lazily, while the events are being sent: if
 * one fails midway, what came before it has already gone to the gate.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using static Kestro.Runtime.Analytics.KestroAnalytics.ItemSource;

namespace Kestro.Runtime.Analytics;

/// <summary>What news mean for the player's tackle box. A trip's reward is told with the trip.</summary>
public sealed class ItemEvents(Moment now, Belongings things, ILocalizationService texts) : IEventCatalogue
{
    /// <summary>
    /// Parameters are read by position, so the numbers here must follow the order in which each
    /// piece of news is dispatched.
    /// </summary>
    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.OnInventoryUpdate] = news => [things.Tell(news.ParseData<InventoryUpdateEventData>())],
        [EventType.OnFinishTransactionContent] = news => things.Bought(news.GetParam<ItemContent>(1), news.GetParam(0, "")),
        [EventType.OnLootBoxOpen] = news => things.Earned(news.GetParam<List<string>>(3), Lootbox, news.GetParam(0, "")),
        [EventType.IAP_Transaction] = news => things.Earned(news.GetParam<IEnumerable<string>>(5), IAP, news.GetParam(1, "")),
        [EventType.OnDailyLoginRewardClaimed] = Receive,
        [EventType.Inbox_Reward_Claim] = news => things.Earned(news.GetParam<RewardDto>(1)?.RewardList, Inbox, $"{news.GetParam<InboxMessageType>(2)}"),
        [EventType.OnConsumablesSet] = Pack,
        [EventType.OnTagApply] = news => Mark(news.ParseData<TagApplyEventData>()),
        [EventType.OnGearUpgrade] = news => Improve(news.ParseData<GearUpgradeEventData>()),
    };

    IEnumerable<AnalyticsEventData> Receive(EventData news)
    {
        // Only the first lure gift in the list is counted; other kinds are passed over.
        int lures = news.GetParam<List<DailyLonginRewards>>(1, []).Find(gift => gift.DailyLoginRewardType == DailyLoginRewardType.Lure).Amount;
        // One id for each piece: an amount of 3 gives the same id three times, and 0 gives an
        // empty list.
        return things.Earned(Enumerable.Repeat(news.GetParam(2, ""), lures), DailyLogin, $"{news.GetParam<int>(0)}");
    }

    /// <summary>What comes along on a cast is used up by it.</summary>
    IEnumerable<AnalyticsEventData> Pack(EventData news) =>
        from helper in news.GetParam<List<ConsumableViewData>>(0, [])
        select things.Tell(Of(helper) with
        {
            Action = AnalyticsIdFinder.Used, Quantity = -1, Amount = helper.Count - 1, ItemSource = CastPhase,
            ItemSourceDetails = texts.GetTranslation(LocalizationTexts.GetDestinationName(now.Destination)),
        });

    /// <summary>The piece as it was goes, and comes as it is.</summary>
    IEnumerable<AnalyticsEventData> Mark(TagApplyEventData change) =>
        from state in new[] { (Gear: change.Before, Quantity: -1), (Gear: change.After, Quantity: 1) }
        where state.Gear != null
        select things.Tell(Of(state.Gear) with
        {
            // The tag comes from Of, by the lock of each state; the favourite mark is added here.
            // The source is written in full because the bare word Inventory would mean the
            // namespace.
            Action = AnalyticsIdFinder.Tagged, Quantity = state.Quantity, Amount = state.Gear.Count, IsFavorite = state.Gear.IsFavorite,
            ItemSource = KestroAnalytics.ItemSource.Inventory,
        });

    IEnumerable<AnalyticsEventData> Improve(GearUpgradeEventData upgrade)
    {
        // Without the gear nothing is told, not even the materials.
        if (upgrade.Gear is not { } gear) yield break;
        foreach (var used in upgrade.Materials)
            yield return things.Tell(Of(used) with { Action = AnalyticsIdFinder.Consumed, Quantity = -1, Amount = 1, ItemSource = ItemEnhance, ItemSourceDetails = gear.Id });
        // The levels gained are added to the gear's own: level 4 with 2 gained is told as 6.
        // Quantity is here the number of materials used.
        yield return things.Tell(Of(gear) with
        {
            Level = gear.Level + upgrade.LevelsGained, Action = AnalyticsIdFinder.LevelUp, Quantity = upgrade.Materials.Count, Amount = gear.Count, ItemSource = ItemEnhance,
            ItemSourceDetails = gear.Id,
        });
        // Sums up the upgrade and doesn't go through Belongings. Three materials make five events
        // in all: three consumed, one level up and this one.
        yield return new("itemUpgrade")
        {
            ["merge_point"] = upgrade.MergePoints, ["item_id"] = gear.Id, ["item_type"] = gear.GearType, ["soft_spent"] = upgrade.SoftCurrencySpent,
            ["levels_added"] = upgrade.LevelsGained, ["items_used"] = string.Join('|', upgrade.Materials.Select(used => used.Id)), ["level_player"] = now.Level,
        };
    }

    /// <summary>
    /// What isn't gear counts as a consumable, and only locked gear is tagged as blocked. Action,
    /// quantity, amount and source are left for the caller to set.
    /// </summary>
    static InventoryUpdateEventData Of(BaseItemViewData item) => new(item.Id, $"{(item as GearViewData)?.GearType ?? GearType.Consumable}", item.Rarity)
    {
        Level = item.Level, Tag = item is GearViewData { IsLocked: true } ? AnalyticsIdFinder.Blocked : AnalyticsIdFinder.NonTagged,
    };
}
