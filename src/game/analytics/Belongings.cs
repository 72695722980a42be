using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Analytics;

/// <summary>What is said of things that enter or leave the player's tackle box, or change in it. The catalogue knows their names and rarities.</summary>
public sealed class Belongings(Moment now, ContentUtility contents)
{
    /// <summary>Until the catalogue is read, things that the game hasn't met yet have no name.</summary>
    public Task Learn() => contents.FilterItemContent("items.Rod", "items.Reel", "items.Line", "items.Lure", "items.Consumable", "items.CostumeSkin", "items.GearBox");

    public AnalyticsEventData Tell(InventoryUpdateEventData change) => new("inventoryUpdate")
    {
        ["item_id"] = Find(change.ItemId, change.ItemType)?.Name ?? "", ["item_type"] = change.ItemType, ["item_rarity"] = change.Rarity, ["item_level"] = change.Level,
        ["inventory_action"] = change.Action, ["item_qty"] = change.Quantity, ["item_tag"] = change.Tag, ["item_amount"] = change.Amount, ["is_favorited"] = change.IsFavorite,
        ["item_source"] = change.ItemSource, ["item_source_details"] = change.ItemSourceDetails, ["level_player"] = now.Level,
    };

    /// <summary>Each kind of thing once, with how many of it have come. Money has lines of its own.</summary>
    /// <param name="things">as a reward lists them: "ID_Rod_WillowStick"</param>
    /// <param name="isInBox">they lie in the tackle box already; mostly the news is faster</param>
    public IEnumerable<AnalyticsEventData> Earned(IEnumerable<string>? things, string source, string details, bool isInBox = false) =>
        from thing in (things ?? []).Where(thing => !IsMoney(thing)).CountBy(thing => thing)
        let type = thing.Key.Split('_').ElementAtOrDefault(1) ?? ""
        let content = Find(thing.Key, type)
        select Tell(new(thing.Key, type, RarityOf(content))
        {
            Level = LevelOf(content), Action = AnalyticsIdFinder.Earned, Quantity = thing.Value, Amount = AmountOf(type, thing.Key) + (isInBox ? 0 : thing.Value),
            ItemSource = source, ItemSourceDetails = details,
        });

    /// <summary>Something from the store. A gear box is told as one.</summary>
    public IEnumerable<AnalyticsEventData> Bought(ItemContent? content, string details) => content switch
    {
        null => [],
        GearBoxContent box => [Box(box, KestroAnalytics.ItemSource.Purchased, details)],
        _ => Earned([content.Id], KestroAnalytics.ItemSource.Purchased, details),
    };

    public AnalyticsEventData Box(string id, string source, string details) =>
        Box(contents.Known.Find<GearBoxContent>(ContentIdFinder.GearBox(id)) ?? new() { Id = id }, source, details);

    AnalyticsEventData Box(GearBoxContent box, string source, string details) => new("lootbox")
    {
        ["lootbox_id"] = box.Id, ["item_source"] = source, ["item_source_details"] = details, ["lootbox_type"] = box.Type, ["lootbox_category"] = box.Name,
        ["level_player"] = now.Level,
    };

    ItemContent? Find(string id, string type) => type == RewardDto.GearBoxTag ? null : contents.Known.Find<ItemContent>(new EquipamentRewardData(id, type, 1).ContentPath);

    /// <summary>A helper's tier is both.</summary>
    static int LevelOf(ItemContent? content) => (content as ConsumableContent)?.Tier ?? 1;

    static Rarity RarityOf(ItemContent? content) => content is ConsumableContent helper ? (Rarity)(helper.Tier - 1) : content?.Rarity ?? Rarity.Common;

    int AmountOf(string type, string id) => now.Player.Inventory is var bag && Enum.TryParse<GearType>(type, out var gear) ? gear switch
    {
        GearType.Rod => bag.FindRodAmount(id), GearType.Reel => bag.FindReelAmount(id), GearType.Line => bag.FindLineAmount(id), GearType.Lure => bag.FindLureAmount(id),
        GearType.Consumable => bag.FindConsumableAmount(id), _ => 0,
    } : 0;

    static bool IsMoney(string thing) => Array.Exists([KestroCurrency.Soft, KestroCurrency.Hard, KestroCurrency.BookingTickets], money => thing.Contains($"{money}"));
}
