namespace Kestro.Core;

/// <summary>One slot of the consumable bag.</summary>
public sealed class ConsumableSlotItem
{
    /// <summary>The consumable in it; null or empty if it is free.</summary>
    public string? Id;
}

/// <summary>The consumable bag: a fixed row of slots, the first of which the player may use.</summary>
public sealed class ConsumableSlots
{
    public int AvailableSlots = 3;
    public int MaxSlots = 6;
    public List<ConsumableSlotItem> Slots = [];

    /// <summary>The first free slot that the player may use; -1 if there is none.</summary>
    public int GetFreeSlot() => Slots.FindIndex(0, Math.Min(AvailableSlots, Slots.Count), slot => string.IsNullOrEmpty(slot.Id));

    /// <summary>Gives the bag exactly <see cref="MaxSlots"/> slots: stored ones may have fewer.</summary>
    public void FillUp()
    {
        while (Slots.Count < MaxSlots) Slots.Add(new());
        if (Slots.Count > MaxSlots) Slots.RemoveRange(MaxSlots, Slots.Count - MaxSlots);
    }
}
