using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Equal gear of a player: the same piece at the same level, however many there are. The first one speaks for all.</summary>
public sealed class GearViewData(GearBase gear) : INewItem
{
    public List<GearBase> Gears { get; } = [gear];

    public GearBase Gear => Gears[0];
    public string Id => Gear.Id;
    public string Type => Gear.GearType.ToString();
    public int Count => Gears.Count;
    public bool IsFavorite { get; set; }
    public bool IsLocked { get; set; }

    /// <summary>For lures: who is attracted.</summary>
    public IReadOnlyList<FishFamilyType> AllFishFamilies { get; } = gear is Lure lure ? [.. SpotCards.FamiliesOf(lure)] : [];

    public bool IsGroupItem(GearBase other) => other.GearType == Gear.GearType && other.Id == Id && other.Level == Gear.Level;

    /// <summary>In the order in which the player owns them; what is equipped comes first.</summary>
    public static List<GearViewData> Group(IEnumerable<GearBase> gears)
    {
        var groups = new List<GearViewData>();
        foreach (var gear in gears)
        {
            if (groups.Find(group => group.IsGroupItem(gear)) is { } group) group.Gears.Add(gear);
            else groups.Add(new(gear));
        }
        return groups;
    }
}
