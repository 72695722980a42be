/*
 * Checks gear and the inventory that holds it: levels from merge points, wear of lines, lure power
 * by fish family, finding and removing single units, currency limits, and the two range types.
 * Most tests follow a change with a look at what must have stayed the same, such as the source of
 * a copy or the balance after a refusal.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class GearTests
{
    /// <summary>
    /// Unsorted and mixed on purpose of the test: the lookup has to filter by rarity and can't rely
    /// on order. If the Epic row counted for the Rare rod, a single point would suffice for level
    /// 9.
    /// </summary>
    static readonly GearUpgradeCostItem[] Needs =
    [
        new() { Rarity = Rarity.Rare, Level = 4, RequiredMergePoints = 200 },
        new() { Rarity = Rarity.Epic, Level = 9, RequiredMergePoints = 1 },
        new() { Rarity = Rarity.Rare, Level = 2, RequiredMergePoints = 1 },
        new() { Rarity = Rarity.Rare, Level = 3, RequiredMergePoints = 100 },
    ];

    /// <summary>
    /// From level 2, 150 points pass the 100 for level 3, and 60 more make 210, enough for the 200
    /// of level 4. At 99 the rod stays at 2. A level above the table, here 5, isn't lowered.
    /// </summary>
    [Theory]
    [InlineData(2, 150, 0, 9, 3, 3)]
    [InlineData(2, 150, 60, 9, 4, 4)]
    [InlineData(2, 150, 60, 3, 4, 3)] // The profile goes no further; the points are kept.
    [InlineData(2, 0, 99, 9, 2, 2)]
    [InlineData(5, 500, 0, 9, 5, 5)]
    public void Merge_points_raise_the_level_that_they_suffice_for(int level, int points, int more, int maxLevel, int preview, int reached)
    {
        var rod = new Rod { Rarity = Rarity.Rare, Level = level, MergePoints = points, MaxLevel = maxLevel };
        // The preview ignores MaxLevel and changes nothing; otherwise the sum of points checked
        // below would be wrong.
        Assert.Equal(preview, rod.CalculateLevel(more, Needs));
        rod.AddMergePoints(more, Needs);
        Assert.Equal((reached, points + more), (rod.Level, rod.MergePoints));
    }

    [Theory]
    [InlineData(Rarity.None, 0)]
    [InlineData(Rarity.Common, 5)]
    [InlineData(Rarity.Rare, 5)]
    [InlineData(Rarity.Epic, 6)]
    [InlineData(Rarity.Legendary, 7)]
    public void A_line_lasts_as_its_rarity_says_and_its_copy_is_new(Rarity rarity, int uses)
    {
        var line = new Line { Id = "Silk", Rarity = rarity, Level = 2, MergePoints = 8, MaxLevel = 9, Stats = new(), LineType = LineType.Wire };
        // Durability is not set above, so the first use starts from the number that belongs to the
        // rarity. For None the loop doesn't run, and the very first use throws.
        for (int left = uses - 1; left >= 0; left--) Assert.Equal(left, line.LoseDurability());
        Assert.Throws<InvalidOperationException>(() => line.LoseDurability());

        // The copy keeps id and line type and has full durability again, while merge points,
        // maximum level and stats start blank. The worn source remains as it was.
        var copy = line.AtLevel(4);
        Assert.Equal(("Silk", LineType.Wire, 4, 0, 0, uses), (copy.Id, copy.LineType, copy.Level, copy.MergePoints, copy.MaxLevel, copy.Durability));
        Assert.Null(copy.Stats);
        Assert.Equal((2, 8, 0), (line.Level, line.MergePoints, line.Durability));
    }

    [Fact]
    public void A_lures_power_is_found_by_any_spelling_of_the_family()
    {
        // The key is stored in lower case without blanks, so the lookup has to bring "White Bass"
        // into that form.
        var stats = new LureStats { PowerByFishFamily = { ["whitebass"] = new() { Radial = 2 } } };
        Assert.Equal(2, stats.GetPowerByFishFamily("White Bass").Radial);
        Assert.Equal(0, stats.GetPowerByFishFamily("Tarpon").Radial);
        // The miss on "Tarpon" gave zero power and must not have added an entry.
        Assert.Single(stats.PowerByFishFamily);
    }

    [Fact]
    public void Units_of_one_item_are_told_apart()
    {
        var inventory = new PlayerInventory();
        foreach (long instance in new[] { 7, 9 }) inventory.AddGear(new Lure { Id = "Jig", InstanceId = instance });
        // The reel shares its id with the lures, so the searches have to go by type as well.
        inventory.AddGear(new Reel { Id = "Jig", InstanceId = 1 });
        // AnyInstance yields 9, here the unit added last; an instance that isn't owned yields
        // null.
        Assert.Equal([9, 7, null], new long[] { PlayerInventory.AnyInstance, 7, 8 }.Select(instance => inventory.FindLure("Jig", instance)?.InstanceId));
        Assert.IsType<Lure>(inventory.FindGear("Jig", PlayerInventory.AnyInstance));
        Assert.Equal(1, inventory.FindReel("Jig", PlayerInventory.AnyInstance)!.InstanceId);

        inventory.RemoveGear(new Lure { Id = "Jig", InstanceId = 9 });
        // Removing a unit that isn't there is silently ignored, and 7 is not taken in its place.
        inventory.RemoveGear(new Lure { Id = "Jig", InstanceId = 8 });
        Assert.Equal([7], inventory.Lures.Select(lure => lure.InstanceId));

        inventory.AddConsumable(new() { Id = "Shield", InstanceId = 4 });
        // Unlike the searches, removal wants the exact instance: AnyInstance removes nothing and
        // returns null.
        Assert.Null(inventory.RemoveConsumable("Shield", PlayerInventory.AnyInstance));
        Assert.Equal(1, inventory.FindConsumableAmount("Shield"));
        Assert.Equal(4, inventory.RemoveConsumable("Shield", 4)!.InstanceId);
        Assert.Null(inventory.FindAnyConsumable("Shield"));
    }

    [Fact]
    public void Money_never_falls_below_nothing_and_never_wraps()
    {
        var inventory = new PlayerInventory();
        // A new inventory already has an entry of zero for its four currencies, so they can be
        // read by key at once.
        Assert.Equal([0, 0, 0, 0], inventory.Currencies.Values);
        inventory.AddVirtualCurrency(KestroCurrency.Soft, 5);
        // A cost above the balance is refused as a whole; the 5 stay, and spending exactly 5 is
        // allowed.
        Assert.Equal(ResponseStatusType.No_Currency, Assert.Throws<BackendException>(() => inventory.AddVirtualCurrency(KestroCurrency.Soft, -10)).Status);
        Assert.Equal(5, inventory.Currencies[KestroCurrency.Soft]);
        Assert.Equal(0, inventory.AddVirtualCurrency(KestroCurrency.Soft, -5)[KestroCurrency.Soft]);
        // Five billion exceeds an int, so the balance stops at int.MaxValue, and one more leaves
        // it there.
        Assert.Equal(int.MaxValue, inventory.ChangeVirtualCurrency(KestroCurrency.Hard, 5_000_000_000)[KestroCurrency.Hard]);
        Assert.Equal(int.MaxValue, inventory.AddVirtualCurrency(KestroCurrency.Hard, 1)[KestroCurrency.Hard]);
    }

    [Fact]
    public void One_range_has_both_ends_and_the_other_only_its_lower()
    {
        Assert.True(new MinMaxValue(0, 1).IsInsideRange(1));
        Assert.False(new RangeValue(0, 1).IsInsideRange(1));
        var range = new MinMaxValue(2, 4);
        // Lerp clamps its argument: 1.5 gives the upper end and -1 the lower.
        Assert.Equal((4, 2, 3, 2), (range.Lerp(1.5f), range.Lerp(-1), range.Center, range.Size));
        // Pins the JSON names with their underscores, on which stored and sent data depend.
        Assert.Equal("""{"_from":1,"_to":2}""", WireJson.Write(new RangeValue(1, 2)));
    }
}
