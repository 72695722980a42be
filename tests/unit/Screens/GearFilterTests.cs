/*
 * Checks how FilterUtil turns a saved, comma-separated choice into a filtered and sorted gear
 * list. Lures builds groups with known amounts, levels, rarities and marks, and each saved text is
 * compared with the order of ids it must give. The choice is put into the store before the
 * FilterUtil is made, as it would be found after a restart.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>What the gear list shows of a player's lures, and in which order, by what the device remembers of his choice.</summary>
public sealed class GearFilterTests : GameTest
{
    /// <summary>As the player may own them: one more than once, one that is new, and one a favourite.</summary>
    static List<GearViewData> Lures()
    {
        var badges = new NotificationSystem(null!, new EventSystem(), null!);
        badges.UpdateFromDto(new() { Items = [new() { Type = "Lure", Id = "New" }] });
        var groups = GearViewData.Group(
        [
            Lure("Koi", Rarity.Epic, 3, "Pacu"), Lure("Moth", Rarity.Epic, 5), Lure("Fly", Rarity.Common, 9), Lure("Moth", Rarity.Epic, 5), Lure("Ant", Rarity.Epic, 5, "Tarpon"),
            Lure("New", Rarity.Common, 1), Lure("Jig", Rarity.Rare, 1, "Pacu", "Tarpon"), Lure("Fly", Rarity.Common, 9), Lure("Fly", Rarity.Common, 9),
            Lure("Golden", Rarity.Legendary, 2),
        ], badges);
        groups.Find(gear => gear.Id == "Jig")!.IsFavorite = true;
        groups.Find(gear => gear.Id == "Moth")!.IsLocked = true;
        return groups;
    }

    static Lure Lure(string id, Rarity rarity, int level, params List<string> families) => new() { Id = id, Rarity = rarity, Level = level, FishFamilies = families };

    /// <summary>
    /// New and favourite pieces lead in each of these orders. LevelOrder puts the highest level
    /// first, and its inverse also swaps equals: Ant and Moth, both 5, change places. Equal amounts
    /// keep the default order both ways. Two rarities widen the choice, while a rarity and a fish
    /// narrow it: Jig attracts Pacu but is Rare, so only Koi is left.
    /// </summary>
    [Theory]
    [InlineData("", "New Jig Golden Ant Moth Koi Fly")]
    [InlineData("LevelOrder", "New Jig Fly Ant Moth Koi Golden")]
    [InlineData("InvertLevelOrder", "New Jig Golden Koi Moth Ant Fly")]
    [InlineData("SortAmount", "New Jig Fly Moth Golden Ant Koi")]
    [InlineData("InvertAmount,SortAmount", "New Jig Golden Ant Koi Moth Fly")]
    [InlineData("Favorite", "Jig")]
    [InlineData("Locked", "Moth")]
    [InlineData("Rarity_Legendary,Rarity_Common", "New Golden Fly")]
    [InlineData("Fish_Tarpon", "Jig Ant")]
    [InlineData("Rarity_Epic,Fish_Pacu", "Koi")]
    public void What_the_player_has_chosen_is_shown_in_his_order_also_after_a_restart(string saved, string shown)
    {
        Game.Store.Set("InventoryFiltersLure", saved);
        var filter = new FilterUtil(Game.Store);
        var lures = Lures();
        Assert.Equal(shown, string.Join(' ', filter.FilterGearList(GearType.Lure, lures).Select(gear => gear.Id)));
        // The same answer for the reversed list shows that the order doesn't depend on how the
        // gear comes in.
        lures.Reverse();
        Assert.Equal(shown, string.Join(' ', filter.FilterGearList(GearType.Lure, lures).Select(gear => gear.Id)));
        // Writing back what was read must reproduce the saved text exactly, including the order of
        // its parts.
        filter.SetData(GearType.Lure, filter.GetData(GearType.Lure));
        Assert.Equal(saved, Game.Store.Get("InventoryFiltersLure"));
    }

    [Fact]
    public void What_the_device_remembers_wrongly_filters_nothing()
    {
        Game.Store.Set("InventoryFiltersRod", "Rarity_7,Fish_Unicorn,Fish_Pacu,InvertLevel,,Locked2");
        var filter = new FilterUtil(Game.Store);
        Assert.False(filter.HasAnyFilterAdded(GearType.Rod)); // a rod attracts nobody
        // Fish_Pacu is a valid name and is kept, though it filters no rods; the other entries,
        // among them the empty one, are dropped.
        Assert.Equal(["Fish_Pacu"], filter.GetFilters(GearType.Rod));
        Assert.Single(filter.FilterGearList(GearType.Rod, GearViewData.Group([new Rod()])));
    }
}
