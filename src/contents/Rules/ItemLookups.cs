using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>What screens show of a piece of gear.</summary>
public static class GearsUtilities
{
    /// <summary>The address of the gear's picture, its rarity and its content.</summary>
    public static (string Thumbnail, Rarity Rarity, ItemContent Content) GetGearData(GearType gearType, string gearId, ICatalogue catalogue)
    {
        string folder = gearType switch
        {
            GearType.Reel => "Reels",
            GearType.Rod => "Rods",
            GearType.Lure => "Lures",
            GearType.Line => "Lines",
            _ => throw new KeyNotFoundException($"{gearType} isn't gear."),
        };
        var content = catalogue.Get<ItemContent>(ContentIdFinder.Equipment(gearId, gearType));
        return ($"Assets/Graphics/Thumbnails/Gears/{folder}/{content.ArtId}.png", content.Rarity, content);
    }

    /// <summary>The same unit, not just the same kind.</summary>
    public static bool IsSameGear(GearBase currentGear, GearBase gearMaterial) =>
        (currentGear.GearType, currentGear.Id, currentGear.InstanceId) == (gearMaterial.GearType, gearMaterial.Id, gearMaterial.InstanceId);

    /// <summary>Whether gear may be merged into other gear: into itself only while there is another copy.</summary>
    /// <param name="count">how many copies the current gear stands for</param>
    public static bool CanShowGearAsMaterial(GearBase currentGear, int count, GearBase gearMaterial) => count > 1 || !IsSameGear(currentGear, gearMaterial);

    /// <summary>Whether the family is among those of a spot. The tutorial's first fish count as spotted bass.</summary>
    public static bool IsFishInSpot(List<FishFamilyType> fishFamilyTypes, FishFamilyType type) =>
        fishFamilyTypes.Contains(type)
        || (type == FishFamilyType.SpottedBass && fishFamilyTypes.Exists(family => family is FishFamilyType.Ftue or FishFamilyType.Ftue_SpottedBass));
}

/// <summary>What screens show of a consumable.</summary>
public static class ConsumablesUtilities
{
    /// <summary>The address of the consumable's picture, its type and its content.</summary>
    public static (string Thumbnail, ConsumableType Type, ConsumableContent Content) GetConsumableContent(string consumableId, ICatalogue catalogue)
    {
        var content = catalogue.Get<ConsumableContent>(ContentIdFinder.Consumable(consumableId));
        return ($"Assets/Graphics/Thumbnails/Consumables/{content.ArtId}.png", content.Type, content);
    }
}
