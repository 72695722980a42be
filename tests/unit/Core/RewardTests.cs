/*
 * Checks how a RewardDto turns its raw id strings into typed results. RewardList ids become items
 * grouped with an amount, while gear boxes come out through methods of their own. UnlockList
 * entries become features keyed by destination or slot name. Malformed entries must throw a
 * FormatException, and merging and cloning must leave the source rewards usable.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class RewardTests
{
    [Fact]
    public void A_reward_lists_its_items_with_amounts_and_its_gear_boxes_apart()
    {
        // The repeated rod id becomes one item with amount 2, the empty entry yields nothing, and
        // the head skin is listed under CostumeSkin.
        var reward = new RewardDto { XP = 50, Tickets = 2, RewardList = ["ID_Rod_1", "ID_Gearbox_7", "", "ID_Rod_1", "ID_Line_0_3", "ID_HeadSkin_4"] };
        Assert.Equal(
            [
                ("XP", "XP", 50), ("BookingTickets", "currency.BookingTickets", 2), ("Rod", "items.Rod.ID_Rod_1", 2),
                ("Line", "items.Line.ID_Line_0_3", 1), ("CostumeSkin", "items.CostumeSkin.ID_HeadSkin_4", 1),
            ],
            reward.GetRewardItems().Select(item => (item.Type, item.ContentPath, item.Amount)));
        var box = Assert.Single(reward.GetReceivedGearBoxed());
        Assert.Equal(("7", "items.GearBox.ID_Gearbox_7"), (box.Id, box.ContentPath));
        Assert.Equal(["ID_Gearbox_7"], reward.GetGearboxIdsFromRewards());
    }

    [Fact]
    public void Spots_of_a_destination_unlock_together_and_two_levels_may_give_the_same_slot()
    {
        // Keys follow first appearance, and the second FishingSlot adds no further entry. Spots 2
        // and 0 of destination 5 keep their listed order.
        var reward = new RewardDto
        {
            UnlockList = ["FishingDestination.5_Spot.2", "FishingSlot", "FishingDestination.5_Spot.0", "FishingDestination.12_Spot.1", "FishingSlot"],
        };
        var features = reward.GetUnlockedItems();
        Assert.Equal(["5", "FishingSlot", "12"], features.Keys);
        Assert.Equal([2, 0], Assert.IsType<SpotRewardData>(features["5"]).SpotsIds);
        Assert.Equal("FishingDestination.12", features["12"].ContentPath);
        Assert.Equal(UnlockableFeatureType.FishingSlot, features["FishingSlot"].FeatureType);
        Assert.Equal((12, 1), RewardDto.GetDestinationAndSpotIds("FishingDestination.12_Spot.1"));
    }

    [Theory]
    [InlineData("ID_Rod")]
    [InlineData("Rod")]
    public void An_entry_that_names_no_item_is_an_error(string entry) =>
        Assert.Throws<FormatException>(() => new RewardDto { RewardList = [entry] }.GetRewardItems());

    [Theory]
    [InlineData("FishingDestination.5")]
    [InlineData("FishingDestination.5_Spot.x")]
    public void An_entry_that_names_no_spot_is_an_error(string entry) =>
        Assert.Throws<FormatException>(() => new RewardDto { UnlockList = [entry] }.GetUnlockedItems());

    [Fact]
    public void Rewards_add_up_and_a_copy_stands_alone()
    {
        var second = new RewardDto { XP = 5, SC = 10, RewardList = ["ID_Rod_1"] };
        // Merging sums currencies and appends lists: XP is 1 + 5 + 5 = 11, SC 0 + 10 + 10 = 20.
        var sum = new RewardDto { XP = 1, UnlockList = ["MergeSlot"] }.MergeReward(second).MergeReward(second);
        Assert.Equal((11, 20), (sum.XP, sum.SC));
        Assert.Equal(["ID_Rod_1", "ID_Rod_1"], sum.RewardList!);
        Assert.Equal(["MergeSlot"], sum.UnlockList!);

        // Writing to the copy's list would show in the source if Clone shared it.
        var copy = second.Clone();
        copy.RewardList![0] = "ID_Reel_1";
        Assert.Equal("ID_Rod_1", second.RewardList[0]);
        Assert.True(second.HasAnyReward());
        // A negative amount and empty lists don't count as a reward.
        Assert.False(new RewardDto { XP = -1, RewardList = [], UnlockList = [] }.HasAnyReward());
    }
}
