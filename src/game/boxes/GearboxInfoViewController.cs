/*
 * Turns the content of a gear box into the data of its odds popup. OpenView first reads the items
 * of all pools, then GetRow makes a card from each reward group by looking those items up and
 * adding their weights by rarity. PathOf serves both the reading and the lookup, so the two agree
 * on the path.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>Tells what a gear box can hold, and how likely that is.</summary>
public sealed class GearboxInfoViewController(ScreenServices services, GearBoxManager boxes, ILiveOpsContentService contents, IIconMapProxy icons)
    : ScreenController<GearboxInfoView, GearboxInfoViewData>(services, ViewType.PopUp)
{
    /// <summary>
    /// Several groups share one title, joined as flags. A group in no row gets no card.
    /// </summary>
    static readonly (GearBoxRewardGroup Groups, string Title)[] Titles =
    [
        (GearBoxRewardGroup.GenericGears | GearBoxRewardGroup.SpecialGears, "GBV_DROP_GEAR_TITLE"),
        (GearBoxRewardGroup.GenericEquipment | GearBoxRewardGroup.SpecialEquipment, "GBV_DROP_EQUIPMENT_TITLE"),
        (GearBoxRewardGroup.GenericLure | GearBoxRewardGroup.SpecialLure | GearBoxRewardGroup.CommonLure | GearBoxRewardGroup.RareLure
            | GearBoxRewardGroup.EpicLure | GearBoxRewardGroup.LegendaryLure, "GBV_DROP_LURE_TITLE"),
        (GearBoxRewardGroup.GenericCosmetic | GearBoxRewardGroup.SpecialCosmetic, "GBV_DROP_COSMETIC_TITLE"),
        (GearBoxRewardGroup.GenericConsumable | GearBoxRewardGroup.SpecialConsumable, "GBV_DROP_CONSUMABLE_TITLE"),
    ];

    public async Task OpenView(GearBoxContent box)
    {
        // GetRow looks only among the known contents, so the items must have been read before the
        // cards are made.
        await contents.Read(box.Rewards.SelectMany(reward => reward.PoolArray).Select(entry => PathOf(entry.Id)));
        Open(() => new(box.Id, boxes.LoadGearSprite(box), [.. box.Rewards.DistinctBy(reward => reward.Group).Select(GetRow).OfType<GearboxItemUIInfo>()])
        {
            Coins = box.SoftCurrencyPrize, Tickets = box.TicketPrize, OnClose = CloseView,
        });
    }

    /// <summary>Null for a group that has no words.</summary>
    GearboxItemUIInfo? GetRow(GearBoxGroupRewardData reward)
    {
        // Without a match, FirstOrDefault gives an empty tuple, whose title is null.
        string? title = Titles.FirstOrDefault(row => row.Groups.HasFlag(reward.Group)).Title;
        if (title == null) return null;
        var pool = from entry in reward.PoolArray
                   let item = contents.Known.Find<ItemContent>(PathOf(entry.Id))
                   where item != null
                   select (Rarity: icons.GetItemRarity(item.Rarity), entry.Weight);
        // Items that weren't found are missing here as well as in the groups below, so the shares
        // still add up to 1.
        float all = pool.Sum(entry => entry.Weight);
        // Weights of 60 and 20 for one rarity and 20 for another give 0.8 and 0.2. An empty pool
        // has no groups, so nothing is divided by its zero sum.
        var odds = pool.GroupBy(entry => entry.Rarity).OrderBy(group => group.Key).Select(group => (group.Key, group.Sum(entry => entry.Weight) / all));
        return new(new(title, reward.AmountToDraw), $"GBV_PCT_DESC_{reward.Group}", [.. odds]);
    }

    static string PathOf(string item) => new RewardDto { RewardList = [item] }.GetRewardItems()[0].ContentPath;
}
