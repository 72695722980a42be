/*
 * Pins down the two halves of merging gear: the soft currency it costs and the points the
 * materials give. The cost comes from a row of the upgrade table chosen by rarity and by the level
 * the added points lead to. The points come from a separate table, where each material is matched
 * by condition, level and rarity and the results are summed. Both tables are small and built here,
 * so the numbers in the cases can be worked out by hand.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class GearMergeTests
{
    /// <summary>
    /// RequiredMergePoints is compared with the gear's total points, not with those gained since
    /// the last level. The price of one point is SoftCurrencyCost divided by RequiredMergePoints: 2
    /// for common level 3, 2.5 for common level 4 and for rare level 3.
    /// </summary>
    static readonly List<GearUpgradeCostItem> Costs =
    [
        new() { Rarity = Rarity.Epic, Level = 3, RequiredMergePoints = 1, SoftCurrencyCost = 999 },
        new() { Rarity = Rarity.Common, Level = 3, RequiredMergePoints = 50, SoftCurrencyCost = 100 },
        new() { Rarity = Rarity.Common, Level = 4, RequiredMergePoints = 120, SoftCurrencyCost = 300 },
        new() { Rarity = Rarity.Rare, Level = 3, RequiredMergePoints = 40, SoftCurrencyCost = 100 },
        new() { Rarity = Rarity.Legendary, Level = 3, RequiredMergePoints = 0, SoftCurrencyCost = 100 },
    ];

    [Theory]
    [InlineData("priced at the next level, even below it", Rarity.Common, 2, 30, 10, 20)]
    [InlineData("the next level reached", Rarity.Common, 2, 30, 30, 60)]
    [InlineData("two levels at once, all at the higher one's rate", Rarity.Common, 2, 30, 100, 250)]
    [InlineData("2.5 to the even number", Rarity.Rare, 2, 0, 1, 2)]
    [InlineData("7.5 to the even number", Rarity.Rare, 2, 0, 3, 8)]
    [InlineData("the top level has no price", Rarity.Common, 4, 200, 10, 0)]
    [InlineData("a row that needs no points has no price", Rarity.Legendary, 2, 0, 10, 0)]
    public void Merging_costs_what_the_table_says(string why, Rarity rarity, int level, int points, int added, int cost)
    {
        var target = new Rod { Rarity = rarity, Level = level, MergePoints = points };
        // From 30 points, adding 10 costs 10 * 2 = 20 although level 3 needs 50. Adding 100 makes
        // 130, which passes the 120 of level 4, so all 100 cost 2.5 each. Halves go to the even
        // number: 2.5 becomes 2 and 7.5 becomes 8.
        int actual = LiveOpsGearMergeUtility.CalculateMergeCost(target, added, Costs);
        Assert.True(cost == actual, $"{why}: {actual}");
        Assert.Equal(cost > 0, LiveOpsGearMergeUtility.IsUpgradable(target, Costs));
        // Gear at its maximum level costs nothing to merge, whatever the table says. This comes
        // last because it changes the target used above.
        target.SetGearMaxlevel(level);
        Assert.Equal(0, LiveOpsGearMergeUtility.CalculateMergeCost(target, added, Costs));
    }

    [Theory]
    [InlineData(GearType.Rod, "Rod", 10)]
    [InlineData(GearType.Rod, "Rod Rod", 20)]
    [InlineData(GearType.Rod, "Reel", 4)]
    [InlineData(GearType.Lure, "Lure", 7)]
    [InlineData(GearType.Lure, "Rod", 4)]
    [InlineData(GearType.Rod, "", 0)]
    public void The_first_row_that_fits_gives_the_points(GearType target, string materials, int points)
    {
        // The level 1 row must be passed over, as all gear here is level 2. A lure merged into a
        // lure gets 7 from the Lure row, not the 10 of the SameItem row above it.
        List<GearMergePointsItem> table =
        [
            Row(GearMergePointsCondition.SameItem, level: 1, 99),
            Row(GearMergePointsCondition.SameItem, level: 2, 10),
            Row(GearMergePointsCondition.AnotherItem, level: 2, 4),
            Row(GearMergePointsCondition.Lure, level: 2, 7),
        ];
        var gears = materials.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(type => Gear(Enum.Parse<GearType>(type)));
        Assert.Equal(points, LiveOpsGearMergeUtility.CalculateMergePointsGiven(Gear(target), gears, table));

        static GearMergePointsItem Row(GearMergePointsCondition condition, int level, int points) =>
            new() { Condition = condition, Level = level, Rarity = Rarity.Rare, MergePointsGiven = points };
    }

    /// <summary>
    /// Rarity and level match those of the table rows, so only the condition tells the cases apart.
    /// </summary>
    static GearBase Gear(GearType type) => type switch
    {
        GearType.Rod => new Rod { Rarity = Rarity.Rare, Level = 2 },
        GearType.Reel => new Reel { Rarity = Rarity.Rare, Level = 2 },
        _ => new Lure { Rarity = Rarity.Rare, Level = 2 },
    };
}
