using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Inventory;

/// <summary>A consumable as the screens show it; several of the same tier are one.</summary>
public sealed class ConsumableViewData : BaseItemViewData
{
    public ConsumableViewData(Consumable consumable)
        : base(consumable.Name, consumable.Id, consumable.InstanceId, consumable.Tier, (Rarity)(consumable.Tier - 1), consumable.ArtID)
        {
            Consumable = consumable;
            Type = consumable.Type;
            Usage = consumable.Usage;
            Value = consumable.Value;
        }

    /// <summary>One that is only shown, not owned.</summary>
    public static ConsumableViewData Of(ConsumableContent item) =>
        new(new Consumable { Id = item.Id, Name = item.Name, ArtID = item.ArtId, Tier = item.Tier, Type = item.Type, Usage = item.Usage, Value = item.Value });

    /// <summary>The first of them.</summary>
    public Consumable Consumable { get; }
    public ConsumableType Type { get; }
    public ConsumableUsage Usage { get; }
    public int Value { get; }

    protected override string KindOfItem => nameof(GearType.Consumable);

    /// <summary>In the order in which the player owns them.</summary>
    public static List<ConsumableViewData> Group(IEnumerable<Consumable> consumables)
    {
        var groups = new List<ConsumableViewData>();
        foreach (var item in consumables)
        {
            if (groups.Find(group => group.IsGroupItem(item.Id, item.Tier)) is { } group) group.AddItem();
            else groups.Add(new(item));
        }
        return groups;
    }
}
