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
}
