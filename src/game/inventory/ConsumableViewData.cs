using Kestro.Core;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Inventory;

/// <summary>A consumable as the screens show it; several equal ones are one.</summary>
public sealed class ConsumableViewData(Consumable consumable) : INewItem
{
    public Consumable Consumable { get; } = consumable;
    public string Id => Consumable.Id;
    public string Type => nameof(GearType.Consumable);
    public int Count { get; set; } = 1;
}
