/*
 * Exercises what a gear box promises and what it draws: the number of items for each kind, the
 * exclusion of cosmetics already owned, and the choice of gear by the player's level. Boxes are
 * built in memory with pools written as text, in the form (id,weight). Draws take a seeded Random,
 * so each result can be repeated.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class GearBoxTests
{
    [Theory]
    [InlineData(GearBoxRewardGroup.Items, 2 + 3 + 100)]
    [InlineData(GearBoxRewardGroup.Consumables, 1 + 100)]
    [InlineData(GearBoxRewardGroup.GenericLure, 2 + 100)]
    public void Items_are_counted_by_kind(GearBoxRewardGroup filter, int count)
    {
        // The row with group 0 counts under all three filters, hence the 100 in each sum. Items
        // also takes the lure and ST1 rows, 2 + 3 + 100, but leaves out the consumable.
        var box = new GearBoxContent
        {
            Rewards =
            [
                new() { Group = GearBoxRewardGroup.GenericLure, AmountToDraw = 2 },
                new() { Group = GearBoxRewardGroup.GenericConsumable, AmountToDraw = 1 },
                new() { Group = GearBoxRewardGroup.ST1, AmountToDraw = 3 },
                new() { Group = 0, AmountToDraw = 100 },
            ],
        };
        Assert.Equal(count, box.FindAmountGiven(filter));
    }

    [Theory]
    [InlineData("Small COSMETIC box", "", 3)]
    [InlineData("Small COSMETIC box", "hat cap", 2)]
    [InlineData("Small COSMETIC box", "hat cap wig bow", 0)]
    [InlineData("Tackle box", "hat cap wig bow", 3)]
    public void A_cosmetic_box_gives_only_what_is_new(string name, string owned, int count)
    {
        string[] cosmetics = owned.Split(' ');
        var box = new GearBoxContent
        {
            Name = name,
            Rewards =
            [
                new() { Group = GearBoxRewardGroup.GenericCosmetic, AmountToDraw = 2, Pool = "[(hat,1):(cap,1):(bow,x)]" },
                new() { Group = GearBoxRewardGroup.SpecialCosmetic, AmountToDraw = 1, Pool = "[(hat,1):(wig,2.5):(bow,1)]" },
            ],
        };
        // The name makes a box cosmetic, not its reward groups: the tackle box has the same rows
        // and still gives 3 when all is owned. With hat and cap owned, only wig and bow are new,
        // so the promise falls from 3 to 2.
        Assert.Equal(count, box.CalculateGearBoxItemsGivenAmount(cosmetics));

        for (int seed = 0; seed < 30; seed++)
        {
            var drawn = box.DrawItems(cosmetics, new(seed));
            // The weight of bow in the first pool is not a number, so that row must not give it.
            // Only the last item drawn, which comes from the second row, may be a bow.
            Assert.DoesNotContain("bow", drawn.Take(drawn.Count - 1));
            // Except drops repeats as well as owned items, so equality shows that nothing is owned
            // and nothing comes twice.
            if (!box.IsCosmetic) Assert.Equal(3, drawn.Count);
            else Assert.Equal(drawn.Except(cosmetics), drawn);
        }
    }

    /// <summary>A common rod gives way to a common rod, so neither the odds of a rarity nor those of a kind change.</summary>
    [Theory]
    [InlineData(1, "rod1", "reel5", "rare7")]
    [InlineData(4, "rod1 rod4", "reel5", "rare7")]
    [InlineData(20, "rod1 rod4 rod9", "reel5 reel8", "rare7")]
    public void Gear_is_of_use_at_once_or_soonest(int level, string rods, string reels, string rares)
    {
        // Ids starting with "re" become reels and the rest rods, so "rare7" is a rare rod. The
        // last digit is the required level.
        ItemContent Find(string id) => id switch
        {
            ['r', 'e', ..] => new ReelContent { Id = id, RequiredLevel = id[^1] - '0' },
            _ => new RodContent { Id = id, RequiredLevel = id[^1] - '0', Rarity = id.StartsWith("rare", StringComparison.Ordinal) ? Rarity.Rare : Rarity.Common },
        };
        // At level 1 no reel can be used yet, so the one with the lowest requirement, reel5, takes
        // the place of reel8. With 200 draws over six equal weights, each item that is allowed
        // turns up.
        var box = new GearBoxContent { Rewards = [new() { AmountToDraw = 200, Pool = "[(rod1,1):(rod4,1):(rod9,1):(reel5,1):(reel8,1):(rare7,1)]" }] };
        Assert.Equal($"{rods} {reels} {rares}".Split(' ').Order(), box.DrawItems([], new(7), Find, level).Distinct().Order());
    }
}
