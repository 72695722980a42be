/*
 * Checks how GearMerge picks spare pieces to melt down for an upgrade and what it says of the
 * result. SetGears gives it the target, the owned groups and a test for pieces in use. After that,
 * Choose fills or empties a place by hand, Refill does it by itself, and Units, Dearest and
 * Preview tell what has come of it.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Xunit;

namespace Kestro.Tests.Screens;

public sealed class GearUpgradeTests
{
    /// <summary>
    /// A spare of level 1 gives 6 points. The thresholds count from the start and not from the
    /// previous level: 10 points reach level 2 and 30 reach level 3.
    /// </summary>
    static readonly GearUpgradeConfigsDto Rules = new(
        [new() { Level = 2, RequiredMergePoints = 10, SoftCurrencyCost = 100 }, new() { Level = 3, RequiredMergePoints = 30, SoftCurrencyCost = 600 }],
        [new() { Condition = GearMergePointsCondition.SameItem, Level = 1, MergePointsGiven = 6 }]);

    static Rod Rod(long unit, string id = "ID_Rod_A") => new() { GearType = GearType.Rod, Id = id, InstanceId = unit, Level = 1, MaxLevel = 3 };

    static GearMerge Begin(params Rod[] rods) => Renew(new(Rules), rods);

    /// <summary>The first is improved, the second is in a gear set.</summary>
    static GearMerge Renew(GearMerge merge, params Rod[] rods)
    {
        merge.SetGears(rods[0], GearViewData.Group(rods), gear => gear.InstanceId == 2);
        return merge;
    }

    static long?[] Units(GearMerge merge) => [.. merge.Chosen.Select(unit => unit?.InstanceId)];

    [Fact]
    public void Only_what_nobody_needs_is_melted_down()
    {
        var merge = Begin(Rod(1), Rod(2), Rod(3), Rod(4));
        var group = Assert.Single(merge.Materials);
        // Rods 1 and 2 are left out as target and member of a set, so only 3 and 4 can be taken,
        // and the last comes first.
        merge.Choose(0, group);
        merge.Choose(1, group);
        Assert.Equal([4, 3, null, null], Units(merge));
        merge.Choose(2, group); // none is left: one moves
        Assert.Equal([null, 3, 4, null], Units(merge));
        merge.Choose(2, group); // a second touch takes it out
        Assert.Equal([null, 3, null, null], Units(merge));

        Renew(merge, Rod(1), Rod(2), Rod(4)); // the third is gone
        // Setting the gears again drops chosen pieces that are no longer owned, so rod 3 leaves
        // its place.
        Assert.Empty(merge.Units);
        Assert.Empty(Begin(Rod(1), Rod(2)).Materials);
    }

    [Fact]
    public void More_of_the_same_comes_by_itself_but_nothing_precious()
    {
        Check("three more", 3, Spare(5));
        Check("the last one stays", 1, Spare(2));
        // The target has 20 of 30 points. Two spares give 12 and cover the missing 10, so a third
        // would be wasted.
        Check("no more than the piece needs", 2, Spare(5), points: 20);
        Check("no other kind", 0, Spare(5, rod => rod.Id = "ID_Rod_B"));
        Check("none that was worked on", 0, Spare(5, rod => rod.MergePoints = 1));
        Check("no epic ones", 0, Spare(5, rod => rod.Rarity = Rarity.Epic));
        // The pieces handed to Refill count as used up, even when the owned groups still contain
        // them.
        Check("none that is gone, whatever the player is still shown", 0, [Rod(90), Rod(91), Rod(92)]);

        static void Check(string why, int expected, Rod[] spare, int points = 0)
        {
            var (merge, target) = (new GearMerge(Rules), Rod(1, "ID_Rod_Target"));
            target.MergePoints = points;
            merge.SetGears(target, GearViewData.Group([target, .. spare]), _ => false);
            // The earlier choice serves as a pattern: its three filled places are to be filled
            // with like pieces, and the place that was null stays empty.
            merge.Refill([Rod(90), Rod(91), null, Rod(92)]);
            Assert.True(expected == merge.Units.Count, $"{why}: {merge.Units.Count}");
            Assert.Null(merge.Chosen[2]);
            Assert.Null(merge.Dearest);
        }

        static Rod[] Spare(int count, Action<Rod>? change = null)
        {
            // Numbers start at 3, clear of the target's 1 and of the used pieces from 90 on.
            Rod[] rods = [.. Enumerable.Range(3, count).Select(unit => Rod(unit))];
            foreach (var rod in rods) change?.Invoke(rod);
            return rods;
        }
    }

    [Fact]
    public void Whoever_melts_the_last_of_a_kind_is_asked()
    {
        var merge = Begin(Rod(1, "ID_Rod_B"), Rod(3), Rod(4));
        // Two rods of this kind exist. Taking the first leaves one and needs no question; taking
        // the second leaves none, and the reason is IUV_LAST.
        merge.Choose(0, merge.Materials[0]);
        Assert.Null(merge.Dearest);
        merge.Choose(1, merge.Materials[0]);
        Assert.Equal("IUV_LAST", merge.WhyPrecious(merge.Dearest!)?.Key);
    }

    [Theory]
    [InlineData(0, 2, false, 0, 0, 10)]
    [InlineData(1, 2, false, 60, 0, 10)]
    [InlineData(2, 2, true, 120, 0, 10)]
    public void The_preview_says_what_comes_of_it(int count, int level, bool isUpgrading, int cost, int from, int goal)
    {
        var merge = Begin(Rod(1), Rod(3), Rod(4));
        for (int place = 0; place < count; place++) merge.Choose(place, merge.Materials[0]);
        // A point costs 10, from 100 for 10 points. Two spares make 12 points and 120 coins,
        // enough for level 2, while the bar's start and goal stay at 0 and 10.
        Assert.Equal(new(count * 6, level, isUpgrading, cost, from, goal), merge.Preview());
    }
}
