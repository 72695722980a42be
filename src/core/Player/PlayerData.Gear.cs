namespace Kestro.Core;

// What the player fishes with: the equipped gear, its statistics, and the consumable bag.
public sealed partial class PlayerData
{
    /// <summary>The sum over the equipped rod, reel and line; what is missing adds nothing. A lure has statistics of its own.</summary>
    EquipmentStats total = new();

    public PlayerInventory Inventory { get; private set; } = new();

    /// <summary>The current set's gear.</summary>
    public IReadOnlyDictionary<GearType, EquippedItemDto> EquippedItems =>
        CustomSetSlots.CustomSets.Count == 0 ? new Dictionary<GearType, EquippedItemDto>() : CustomSetSlots.CurrentSet.CustomSet;

    /// <summary>Of what is worn at the moment.</summary>
    public EquipmentStats GearStats => total;
    public float PlayerForce => total.PlayerForce;
    public float FishForceReduction => total.FishForceReduction;
    public float ReelSpeed => total.ReelSpeed;
    public float FishSpeedReduction => total.FishSpeedReduction;
    public float Recovery => total.Recovery;
    public float Strength => total.Strength;

    /// <summary>One number for what the gear does to the fish's speed, to show.</summary>
    public float Speed => ReelSpeed + FishSpeedReduction;

    /// <summary>One number for how well the gear holds the fish, to show.</summary>
    public float Grip => PlayerForce + FishForceReduction;
    public int RecoveryGain => (int)MathF.Round(Recovery * 100);

    /// <summary>Gives the player an inventory, and puts what is equipped at the front of its lists.</summary>
    public void SetPlayerInventory(PlayerInventory inventory)
    {
        Inventory = inventory;
        foreach (var (type, item) in EquippedItems) inventory.MoveToFront(type, item.Id, item.InstanceId);
        UpdateEquippedItemsStats();
    }

    /// <summary>Adds up the equipped gear's statistics anew. Throws if some gear hasn't got its own yet.</summary>
    public void UpdateEquippedItemsStats() => total = EquipmentStats.Sum(EquippedItems
        .Select(item => Inventory.FindGear(item.Key, item.Value.Id, item.Value.InstanceId)).OfType<Equipment>()
        .Select(equipment => equipment.Stats ?? throw new InvalidOperationException($"IEquipment.Stats not set for {equipment.Id}")));

    /// <summary>A statistic of the equipped gear by its name; 0 for a name that there isn't.</summary>
    public float GetEquippedItemStat(string statName) => statName switch
    {
        nameof(PlayerForce) => PlayerForce, nameof(FishForceReduction) => FishForceReduction, nameof(ReelSpeed) => ReelSpeed,
        nameof(FishSpeedReduction) => FishSpeedReduction, nameof(Recovery) => Recovery, nameof(Strength) => Strength, nameof(Speed) => Speed, nameof(Grip) => Grip,
        _ => 0,
    };

    /// <summary>Before a piece that was seen earlier is used: it may have been merged away meanwhile.</summary>
    public bool CheckIfGearExistsInInventory(GearType gearType, string gearId, long gearInstanceId) => Inventory.FindGear(gearType, gearId, gearInstanceId) != null;

    /// <summary>Before a helper that was seen earlier is packed: the last one may have been used up.</summary>
    public bool CheckIfConsumableExistsInInventory(string consumableId) => Inventory.FindAnyConsumable(consumableId) != null;

    /// <summary>The equipped gear of a type; null if there is none or it is no longer owned.</summary>
    public GearBase? GetEquippedGear(GearType gearType) =>
        EquippedItems.TryGetValue(gearType, out var item) ? Inventory.FindGear(gearType, item.Id, item.InstanceId) : null;

    /// <summary>Refuses a player who lacks a rod, reel, lure or line: without one of them there is nothing to cast.</summary>
    public void RequireFullSet()
    {
        foreach (var type in CustomSetSlots.Needed)
            if (GetEquippedGear(type) is null) throw new BackendException($"The player has no {type} equipped.", ResponseStatusType.Invalid_Operation);
    }

    /// <summary>
    /// Makes a set whole, so that it can be fished with: what it lacks comes from the gear in use, or else from all that the player's level allows. Where he owns
    /// nothing of a type, the gap stays.
    /// </summary>
    public void CompleteSet(int setIndex)
    {
        if (setIndex < 0 || setIndex >= CustomSetSlots.CustomSets.Count) return;
        var set = CustomSetSlots.CustomSets[setIndex].CustomSet;
        foreach (var type in CustomSetSlots.Needed)
        {
            if (set.TryGetValue(type, out var item) && Inventory.FindGear(type, item.Id, item.InstanceId) != null) continue;
            if ((GetEquippedGear(type) ?? FindUsable(type)) is { } gear) set[type] = new() { Id = gear.Id, InstanceId = gear.InstanceId };
            else set.Remove(type);
        }
    }

    /// <summary>The best of a type that the player's level allows; null if he owns nothing like that.</summary>
    public GearBase? FindUsable(GearType type) =>
        Inventory.AllGear.Where(gear => gear.GearType == type && gear.RequiredLevel <= Level).MaxBy(gear => (gear.Rarity, gear.Level));

    public Dictionary<GearType, EquippedItemDto> EquipItemToCurrentSet(GearBase itemToEquip) => EquipItem(CustomSetSlots.CurrentSetIndex, itemToEquip);

    public Dictionary<GearType, EquippedItemDto> EquipItemToCurrentSet(GearType gearType, string gearId, long gearInstanceId) =>
        EquipItem(CustomSetSlots.CurrentSetIndex, gearType, gearId, gearInstanceId);

    public Dictionary<GearType, EquippedItemDto> EquipItem(int setIndex, GearBase itemToEquip) =>
        EquipItem(setIndex, itemToEquip.GearType, itemToEquip.Id, itemToEquip.InstanceId);

    /// <summary>Puts owned gear into a set, in place of the set's gear of that type, and gives the set's gear.</summary>
    public Dictionary<GearType, EquippedItemDto> EquipItem(int setIndex, GearType gearType, string gearId, long gearInstanceId)
    {
        var gear = Inventory.FindGear(gearType, gearId, gearInstanceId)
            ?? throw new BackendException("The item doesn't exists in player's inventory.", ResponseStatusType.Invalid_Operation);
        if (setIndex < 0 || setIndex >= CustomSetSlots.CustomSets.Count)
            throw new BackendException("The set doesn't exists in player's set slots", ResponseStatusType.Invalid_Operation);
        if (gear.RequiredLevel > Level)
            throw new BackendException($"The item needs level {gear.RequiredLevel}.", ResponseStatusType.Gear_Not_Enough_Level);

        var set = CustomSetSlots.CustomSets[setIndex].CustomSet;
        set[gearType] = new() { Id = gear.Id, InstanceId = gear.InstanceId };
        UpdateEquippedItemsStats();
        return set;
    }

    /// <summary>Refuses materials that can't be merged into the target: not owned, named twice, the target itself, or held by a gear set.</summary>
    public void RequireMergeable(GearBase target, IReadOnlyCollection<GearBase> materials)
    {
        bool allowed = materials.Distinct().Count() == materials.Count
            && materials.All(gear => gear != target && !CustomSetSlots.Holds(gear) && Inventory.FindGear(gear.GearType, gear.Id, gear.InstanceId) == gear);
        if (!allowed) throw new BackendException("This gear can't be merged.", ResponseStatusType.Invalid_Operation);
    }

    /// <summary>Puts an owned consumable into the first free slot of the bag.</summary>
    public List<ConsumableSlotItem> EquipConsumable(string consumableId) => EquipConsumable(ConsumableSlots.GetFreeSlot(), consumableId);

    /// <summary>Puts an owned consumable into a slot of the bag, in place of what it held. Of each type one may come along.</summary>
    public List<ConsumableSlotItem> EquipConsumable(int slotIndex, string consumableId)
    {
        var slots = ConsumableSlots.Slots;
        if (slotIndex < 0 || slotIndex >= Math.Min(ConsumableSlots.AvailableSlots, slots.Count))
            throw new BackendException("Not enough space on consumable slots", ResponseStatusType.Invalid_Operation);
        if (Inventory.FindAnyConsumable(consumableId) is not { } chosen)
            throw new BackendException("The consumable doesn't exists in player's inventory.", ResponseStatusType.Consumable_Not_Inventory);
        if (slots.Exists(slot => slot.Id == consumableId))
            throw new BackendException("The consumable is already equipped.", ResponseStatusType.Duplicated_Consumable);
        if (slots.Where((_, other) => other != slotIndex).Any(slot => TypeOf(slot.Id) == chosen.Type))
            throw new BackendException("Another consumable of its type is equipped.", ResponseStatusType.Duplicated_Consumable);
        slots[slotIndex].Id = consumableId;
        return slots;
    }

    ConsumableType? TypeOf(string? consumableId) => string.IsNullOrEmpty(consumableId) ? null : Inventory.FindAnyConsumable(consumableId)?.Type;

    /// <summary>Takes a consumable out of the bag.</summary>
    public List<ConsumableSlotItem> UnequipConsumable(string consumableId)
    {
        int slot = ConsumableSlots.Slots.FindIndex(slot => slot.Id == consumableId);
        return slot >= 0 ? UnequipConsumableSlot(slot)
            : throw new BackendException("The consumable isn't equipped.", ResponseStatusType.Consumable_Not_Equipped);
    }

    public List<ConsumableSlotItem> UnequipConsumableSlot(int slotIndex)
    {
        if (slotIndex < 0 || slotIndex >= ConsumableSlots.Slots.Count)
            throw new BackendException("Slot index doesn't exists", ResponseStatusType.Invalid_Operation);
        ConsumableSlots.Slots[slotIndex].Id = "";
        return ConsumableSlots.Slots;
    }
}
