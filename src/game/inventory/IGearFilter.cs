using Kestro.Core;

namespace Kestro.Runtime.Inventory;

/// <summary>What of the player's gear the list shows, and in which order. While nobody is bound it shows all, and has no button for it.</summary>
public interface IGearFilter
{
    IReadOnlyList<GearViewData> FilterGearList(GearType type, IReadOnlyList<GearViewData> gears);
}
