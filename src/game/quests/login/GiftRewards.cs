using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Shop;

namespace Kestro.Runtime.Quests;

/// <summary>Shows what the gifts of a week have brought: first what lies open, then one gear box after the other. The server has handed it over before.</summary>
public sealed class GiftRewards(StoreRewardViewController rewards, GearboxViewController boxes)
{
    public async Task Show(CollectDailyLoginRewardsResponse collected)
    {
        var open = collected.GearboxReward.Aggregate(collected.Reward, (rest, inside) => rest.Without(inside));
        if (open.HasAnyReward()) await rewards.Show(open);
        foreach (var (id, inside) in collected.GearboxIds.Zip(collected.GearboxReward)) await boxes.OpenView(id, inside);
    }
}
