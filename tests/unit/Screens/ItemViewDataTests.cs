/*
 * Checks how owned gear and consumables become view data: how their numbers are rounded, how equal
 * pieces are grouped, and what a copy keeps. Rods and lures round differently, so the two have
 * tests of their own. Group makes one entry of equal pieces, and that entry then speaks for one of
 * them by its InstanceId.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>Owned things as all screens show them: one entry for equal ones, with numbers that are rounded once.</summary>
public sealed class ItemViewDataTests
{
    /// <summary>
    /// Recovery is shown in percent: 0.125 is 12.5 and becomes 12, 0.375 is 37.5 and becomes 38. By
    /// the same rule a strength of 2.5 gives 2 and a force of 3.5 gives 4.
    /// </summary>
    [Theory]
    [InlineData(0.125f, 12)]
    [InlineData(0.375f, 38)]
    [InlineData(0.126f, 13)]
    public void What_a_rod_can_do_is_rounded_and_a_half_goes_to_the_even_neighbour(float recovery, int shown)
    {
        var rod = new GearViewData(new Rod { Stats = new() { Recovery = recovery, Strength = 2.5f, PlayerForce = 3.5f, ReelSpeed = 7.4f } });
        Assert.Equal((shown, 2, 4, 7), (rod.Recovery, rod.Strength, rod.Grip, rod.Speed));
        Assert.Empty(rod.AllFishFamilies);
        Assert.Equal(0, rod.RareProbability);
    }

    [Fact]
    public void What_a_lure_can_do_loses_its_fraction()
    {
        // Here 7.9 becomes 7 and 2.9 becomes 2. A family name that isn't known is left out without
        // an error, and the extra families follow the lure's own.
        var lure = new GearViewData(new Lure
        {
            FishFamilies = ["Yellow Perch", "Unheard Of"], ExtraFishFamilies = ["White Bass"],
            Stats = new() { Endurance = 4, Range = new() { Radial = 7.9f }, WaveFrequency = 2.9f },
        });
        Assert.Equal((4, 7, 2, 1f), (lure.Endurance, lure.Range, lure.Frequency, lure.LegendaryProbability));
        Assert.Equal([FishFamilyType.YellowPerch, FishFamilyType.WhiteBass], lure.AllFishFamilies);
    }

    /// <summary>
    /// What remains is the count less those chosen, less one if a piece is in use. Two pieces with
    /// one chosen and one in use leave none.
    /// </summary>
    [Theory]
    [InlineData(1, 0, true, false)]
    [InlineData(2, 0, true, true)]
    [InlineData(2, 1, true, false)]
    [InlineData(2, 1, false, true)]
    [InlineData(2, 2, false, false)]
    public void The_piece_in_use_is_never_melted_down(int count, int chosen, bool isInUse, bool canAdd)
    {
        var item = GearViewData.Group(Enumerable.Range(0, count).Select(_ => new Reel())).Single();
        for (int i = 0; i < chosen; i++) item.AddMaterial();
        Assert.Equal(canAdd, item.CanAddAnotherMaterial(isInUse));
    }

    [Fact]
    public void A_copy_speaks_for_the_same_piece_and_forgets_the_marks()
    {
        var gears = GearViewData.Group([new Reel { Id = "a", InstanceId = 5 }, new Reel { Id = "a", InstanceId = 6 }]).Single();
        (gears.IsFavorite, gears.IsEquipped) = (true, true);
        // The list is turned round so that piece 6 stands first. The copy must still speak for 5,
        // which shows that it doesn't simply take the first piece again.
        gears.Gears.Reverse();
        var copy = gears.Clone();
        Assert.Equal((5, 5, 2, false, true), (copy.InstanceId, copy.Gear.InstanceId, copy.Count, copy.IsFavorite, copy.IsEquipped));
        Assert.Equal(2, copy.Gears.Count);
    }

    [Fact]
    public void Consumables_of_one_tier_are_one()
    {
        Consumable Make(long instance, int tier) => new() { Id = "shield", InstanceId = instance, Tier = tier };
        var groups = ConsumableViewData.Group([Make(3, 2), Make(1, 4), Make(2, 2)]);
        // The entry takes the number of the piece met first, 3, and not the lowest, 2.
        Assert.Equal([(3, 2, Rarity.Rare), (1, 1, Rarity.Legendary)], groups.Select(item => (item.InstanceId, item.Count, item.Rarity)));
    }
}
