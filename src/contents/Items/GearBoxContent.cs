using Kestro.Core;

namespace Kestro.LiveOpsContents;

public enum GearBoxType
{
    Timed = 0,
    Instant = 1,
}

/// <summary>Which opening time a timed box has.</summary>
public enum GearBoxTimeBasedType
{
    None = 0,
    Common = 1,
    Special = 2,
    LiveWell1 = 3,
    LiveWell2 = 4,
    LiveWell3 = 5,
    LiveWell4 = 6,
    LiveWell5 = 7,
    LiveWell6 = 8,
}

/// <summary>A box of items drawn from pools, with some currency.</summary>
public sealed class GearBoxContent : ItemContent
{
    public GearBoxType Type;
    public GearBoxTimeBasedType TimeBasedType;
    public int SoftCurrencyPrize;
    public int TicketPrize;
    public List<GearBoxGroupRewardData> Rewards = [];

    /// <summary>Whether it gives each cosmetic only once and none that the player owns.</summary>
    public bool IsCosmetic => Name.Contains("cosmetic", StringComparison.OrdinalIgnoreCase);

    /// <summary>How many items of the given kinds the box gives.</summary>
    public int FindAmountGiven(GearBoxRewardGroup groupFilter) =>
        Rewards.Where(reward => IsOfGroup(reward.Group, groupFilter)).Sum(reward => reward.AmountToDraw);

    /// <summary>How many items the box gives a player who owns these cosmetics.</summary>
    public int CalculateGearBoxItemsGivenAmount(IEnumerable<string> playerCosmeticsIds)
    {
        int given = FindAmountGiven(GearBoxRewardGroup.Items);
        return IsCosmetic ? Math.Min(NewItems(playerCosmeticsIds).Count(), given) : given;
    }

    /// <summary>Whether the pools hold anything that the player doesn't own.</summary>
    /// <param name="promised">how much of it the player's unopened boxes will give</param>
    public bool GearboxHasAvailableCosmetics(IEnumerable<string> playerCosmeticsIds, int promised = 0) => NewItems(playerCosmeticsIds).Count() > promised;

    /// <summary>
    /// The ids of the items that the player finds in it: from each pool, by weight, as many as it gives. Gear may come twice, because two of a kind
    /// can be merged; a cosmetic box leaves out what the player has, so it may give fewer.
    /// </summary>
    /// <param name="find">knows the items, so that gear above the player's level can give way to some of its kind and rarity that is of use sooner</param>
    public List<string> DrawItems(IEnumerable<string> playerCosmeticsIds, Random random, Func<string, ItemContent?>? find = null, int level = 0)
    {
        var items = new List<string>();
        var owned = playerCosmeticsIds.ToHashSet();
        foreach (var reward in Rewards)
        {
            for (int i = 0; i < reward.AmountToDraw; i++)
            {
                var pool = reward.PoolArray.FindAll(entry => entry.Weight > 0 && !(IsCosmetic && owned.Contains(entry.Id)));
                if (pool.Count == 0) break;
                string drawn = SortUtility.PickRandomItem(SortUtility.SetRatio(pool), random);
                if (find?.Invoke(drawn) is { } item && item.UsableFrom > level)
                {
                    var alike = pool.Select(entry => find(entry.Id)).OfType<ItemContent>().Where(other => (other.GetType(), other.Rarity) == (item.GetType(), item.Rarity));
                    var better = GearGifts.UsableSoonest([.. alike], level);
                    drawn = better[random.Next(better.Count)].Id;
                }
                items.Add(drawn);
                owned.Add(items[^1]);
            }
        }
        return items;
    }

    IEnumerable<string> NewItems(IEnumerable<string> ownedIds) => Rewards.SelectMany(reward => reward.PoolArray).Select(entry => entry.Id).Except(ownedIds);

    static bool IsOfGroup(GearBoxRewardGroup group, GearBoxRewardGroup filter) =>
        (group & ~filter) == 0
        // The starter groups are numbers, not flags; they hold items.
        || (filter == GearBoxRewardGroup.Items && group is >= GearBoxRewardGroup.ST1 and <= GearBoxRewardGroup.FL2);
}
