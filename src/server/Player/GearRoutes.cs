/*
 * Changes what the player has equipped, and merges gear into better gear. Most routes alter the
 * rules object in player and answer with its new state, while payments and used-up items go
 * through call.Player.Inventory. MergeItems works on both: it reckons with the gear from the rules
 * object, then writes the new level and points back to the inventory. The experience it earns
 * isn't paid here but gathers in ExperienceDue, until AddXpOnUpgradeGear asks for it.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>What the player fishes with: gear sets, the consumable bag, and merging.</summary>
[Microservice("PlayerMicroService")]
sealed class GearRoutes(Call call)
{
    readonly PlayerData player = call.Rules();

    public BackendResponse<PlayerDataDto> EquipGears(List<EquipGearRequest> itemRequests)
    {
        foreach (var wanted in itemRequests)
        {
            // Looks for the exact unit and not just the id, as copies of the same gear can differ
            // in level.
            var gear = player.Inventory.FindGear(wanted.ItemId, wanted.InstanceId)
                ?? throw new BackendException($"{wanted.ItemId} isn't owned", ResponseStatusType.Invalid_Operation);
            player.EquipItemToCurrentSet(gear);
        }
        return player.ToDto();
    }

    /// <summary>A set with gaps is completed first: it could neither be used nor filled.</summary>
    public PlayerDataDto SelectCustomSet(int customSetIndex)
    {
        player.CompleteSet(customSetIndex);
        player.CustomSetSlots.SelectCustomSet(customSetIndex);
        return player.ToDto();
    }

    public PlayerDataDto BuyCustomSet()
    {
        // Reckoned before the new set exists: the calculation is given the whole player, whom
        // CreateCustomSet changes.
        int cost = LiveOpsInventoryUtility.CalculateCustomSetCost(player);
        player.CustomSetSlots.CreateCustomSet();
        call.Player.Inventory.Pay(KestroCurrency.Soft, cost);
        return player.ToDto();
    }

    /// <summary>No screen shows the name to others, so any will do that has room.</summary>
    public PlayerDataDto RenameCustomSet(int customSetIndex, string newName)
    {
        // Trimmed before the check, so a name of blanks counts as empty, and blanks at the ends
        // don't use up the allowed length.
        string name = newName.Trim();
        if (name.Length is 0 or > PlayerData.MaxNameLength) throw new BackendException("This name can't be taken", ResponseStatusType.Invalid_Operation);
        player.CustomSetSlots.ChangeCustomSetName(customSetIndex, name);
        return player.ToDto();
    }

    public PlayerDataDto EquipConsumable(List<string> consumableIds) => EquipConsumableV2(consumableIds);

    /// <summary>The bag's new content, slot by slot. An empty id leaves a slot free.</summary>
    public PlayerDataDto EquipConsumableV2(List<string> consumableIds)
    {
        // Every slot is emptied first, so a consumable can change places without being in two
        // slots at once. A list shorter than the bag leaves the rest free: with three slots, one
        // id fills slot 0 and clears 1 and 2.
        for (int slot = 0; slot < player.ConsumableSlots.Slots.Count; slot++) player.UnequipConsumableSlot(slot);
        for (int slot = 0; slot < consumableIds.Count; slot++)
            if (!string.IsNullOrEmpty(consumableIds[slot])) player.EquipConsumable(slot, consumableIds[slot]);
        return player.ToDto();
    }

    public PlayerDataDto UnequipConsumable(string consumableId)
    {
        player.UnequipConsumable(consumableId);
        return player.ToDto();
    }

    public PlayerDataDto UnequipConsumableSlot(int slotIndex)
    {
        player.UnequipConsumableSlot(slotIndex);
        return player.ToDto();
    }

    /// <summary>Uses up gear, each named by id and unit, to improve another.</summary>
    public BackendResponse<NotificationListDto> MergeItems((string, long) upgradeItem, List<(string, long)> mergeItems)
    {
        var target = Owned(upgradeItem);
        List<GearBase> materials = [.. mergeItems.Select(Owned)];
        // This and the check below stand before the first payment, so a merge that they refuse
        // costs neither money nor gear.
        player.RequireMergeable(target, materials);
        var costs = call.Catalogue.Get<GearUpgradeCostContent>(ContentIdFinder.GearUpgradeCost()).UpgradeCost;
        var gifts = call.Catalogue.Get<GearMergePointsContent>(ContentIdFinder.GearMergePoints()).MergePointsGiven;
        if (materials.Count == 0 || !LiveOpsGearMergeUtility.IsUpgradable(target, costs))
            throw new BackendException($"{target.Id} can't be improved like this", ResponseStatusType.Invalid_Operation);

        // Points and cost depend on the target as it is now; both must be worked out before
        // AddMergePoints changes it.
        int points = LiveOpsGearMergeUtility.CalculateMergePointsGiven(target, materials, gifts);
        var inventory = call.Player.Inventory;
        inventory.Pay(KestroCurrency.Soft, LiveOpsGearMergeUtility.CalculateMergeCost(target, points, costs));
        foreach (var material in materials) inventory.Take(ContentIdFinder.Equipment(material.Id, material.GearType), material.InstanceId);
        // Counts merges, not levels: one that gains three levels, or none, adds one.
        call.Player.Get<Deeds>().Upgrades++;
        // AddMergePoints raises the level in place, so the old one is kept to tell which levels
        // were gained.
        int before = target.Level;
        target.AddMergePoints(points, costs);
        // Adds up the experience of each level gained, from the rows of the target's rarity. From
        // level 3 to 5, rows 4 and 5 count and row 3 doesn't; without a new level the sum is 0. It
        // is added to what is due, as several merges may come before the game asks.
        call.Player.Get<ExperienceDue>().ForUpgrades += costs.Where(row => row.Rarity == target.Rarity && row.Level > before && row.Level <= target.Level).Sum(row => row.XpGain);
        // The inventory keeps these properties as text under the item's content id and unit; this
        // carries the result over from the rules object.
        inventory.Change(ContentIdFinder.Equipment(target.Id, target.GearType), target.InstanceId, new()
        {
            ["Level"] = target.Level.ToString(), ["MergePoints"] = target.MergePoints.ToString(),
        });
        return Badges.Of(call.Player);
    }

    /// <summary>
    /// Finds the rules object of one unit or refuses. A null id is looked up as an empty one.
    /// </summary>
    GearBase Owned((string? Id, long InstanceId) unit) => player.Inventory.FindGear(ContentIdFinder.InverseEquipment(unit.Id ?? ""), unit.InstanceId)
        ?? throw new BackendException($"{unit.Id} isn't owned", ResponseStatusType.Invalid_Operation);
}
