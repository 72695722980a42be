/*
 * Covers the way from a player's stored items and balances to the inventory the game works with.
 * Each owned item is joined to its catalogue entry by content id, sorted by kind, and given
 * statistics if it is gear; what can't be converted is logged and left out. The second test goes
 * from reward ids to notifications and finds the owned copy each one refers to.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class InventoryConversionTests
{
    static readonly Catalogue Catalogue = new(
        new RodContent { ContentId = "items.Rod.R1", Id = "R1", Name = "Willow", Rarity = Rarity.Epic, RodType = RodType.Spinning, InitialProfile = "p" },
        new ConsumableContent { ContentId = "items.Consumable.C1", Id = "C1", Tier = 2 },
        new CostumeSkinContent { ContentId = "items.CostumeSkin.H1", Id = "H1", CosmeticType = CosmeticType.HeadSkin },
        new GearBoxContent { ContentId = "items.GearBox.B1", Id = "B1" },
        new EquipmentInitialProfileContent { ContentId = "EquipmentInitialProfile.RodInitialProfile", InitialProfiles = [new() { Id = "p", Strength = 2 }] },
        new EquipmentProgressionProfileContent { ContentId = "EquipmentProgressionProfile.RodProgressionProfile", Profiles = [new()] });

    [Fact]
    public void What_a_player_owns_becomes_an_inventory_and_a_damaged_item_costs_only_itself()
    {
        // A level that can't be read counts as 0 and the rod stays, but a rod with no properties
        // at all is dropped, as is one missing from the catalogue. The cosmetic needs no
        // properties.
        OwnedItem[] items =
        [
            Item("items.Rod.R1", 5, ("Level", "3")),
            Item("items.Rod.R1", 6, ("Level", "x"), ("MergePoints", "12")),
            Item("items.Rod.R1", 7),
            Item("items.Rod.Gone", 8, ("Level", "1")),
            Item("items.Consumable.C1", 9, ("Level", "1")),
            Item("items.CostumeSkin.H1", 10),
            Item("items.GearBox.B1", 11),
        ];
        var log = new List<string>();
        // The soft balance is beyond the range of an int, and has to be capped at int.MaxValue
        // instead of wrapping round.
        var balances = new Dictionary<string, long> { ["currency.Soft"] = 5_000_000_000, ["currency.Hard"] = 7, ["currency.Pearls"] = 1 };
        var inventory = LiveOpsInventoryUtility.GetInventory(items, balances, new(), Catalogue, log.Add);

        Assert.Equal([(5L, 3, 0), (6L, 0, 12)], inventory.Rods.Select(rod => (rod.InstanceId, rod.Level, rod.MergePoints)));
        var rod = inventory.Rods[0];
        Assert.Equal(("R1", "Willow", Rarity.Epic, RodType.Spinning, 2f), (rod.Id, rod.Name, rod.Rarity, rod.RodType, rod.Stats!.Strength));
        Assert.Equal(2, inventory.AllGear.Count);
        // The tier comes from the catalogue entry, the instance id from the owned item.
        Assert.Equal((9L, 2), (inventory.Consumables.Single().InstanceId, inventory.Consumables[0].Tier));
        Assert.Equal(CosmeticType.HeadSkin, inventory.Cosmetics.Single().CosmeticType);
        Assert.Equal((int.MaxValue, 7), (inventory.Currencies[KestroCurrency.Soft], inventory.Currencies[KestroCurrency.Hard]));
        // Only rod 7 and the unknown rod are reported, in the order of the items. The gear box and
        // the Pearls balance add no line.
        Assert.Equal(2, log.Count);
        Assert.Contains("\"items.Rod.R1\" (7)", log[0]);
        Assert.Contains("\"items.Rod.Gone\"", log[1]);
    }

    [Fact]
    public void A_reward_marks_the_copy_that_came_last()
    {
        OwnedItem[] items =
        [
            Item("items.Rod.R1", 9), Item("items.Rod.R1", 12), Item("items.Rod.R1", 7), Item("items.CostumeSkin.H1", 13), Item("items.Consumable.C1", 3),
        ];
        // The highest instance id marks the latest copy, so 12 wins over 9 and 7 wherever it
        // stands in the list. The cosmetic gets no notification though it is owned, nor does the
        // lure that isn't. The results follow the order of the reward ids, not of the items.
        var news = LiveOpsInventoryUtility.GenerateNotificationDtoList(
            ["items.Consumable.C1", "items.CostumeSkin.H1", "items.Lure.L1", "items.Rod.R1"], items);
        Assert.Equal([("Consumable", "C1", 3L), ("Rod", "R1", 12L)], news.Select(one => (one.Type, one.Id, one.InstanceId)));
    }

    /// <summary>
    /// Property values are text, as the conversion parses them itself. Passing none gives an empty
    /// dictionary, not null.
    /// </summary>
    static OwnedItem Item(string contentId, long instanceId, params (string Key, string Value)[] properties) =>
        new() { ContentId = contentId, InstanceId = instanceId, Properties = properties.ToDictionary() };
}
