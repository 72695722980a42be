using Kestro.Core;

namespace Kestro.Runtime.Screens;

/// <summary>A consumable as the screens show it; several equal ones are one.</summary>
public sealed class ConsumableViewData(Consumable consumable)
{
    public Consumable Consumable { get; } = consumable;
    public string Id => Consumable.Id;
    public int Count { get; set; } = 1;
}
