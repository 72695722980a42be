namespace Kestro.Core;

/// <summary>A rod, reel or line.</summary>
public abstract class Equipment : GearBase
{
    /// <summary>Null until they have been computed from the profiles.</summary>
    public EquipmentStats? Stats;
    public string ProgressionProfile = "";

    public override Equipment AtLevel(int level)
    {
        var copy = (Equipment)base.AtLevel(level);
        copy.Stats = null;
        return copy;
    }

    public EquipmentStats SetStats(EquipmentStats newStats) => Stats = newStats;
}

public sealed class Rod : Equipment
{
    public RodType RodType;

    public Rod() => GearType = GearType.Rod;
}

public sealed class Reel : Equipment
{
    public ReelType ReelType;

    public Reel() => GearType = GearType.Reel;
}

/// <summary>A line wears out. A new one has the uses that its rarity gives.</summary>
public sealed class Line : Equipment
{
    int? durability;

    public LineType LineType;
    public string InitialRarityProfile = "";

    public Line() => GearType = GearType.Line;

    public int Durability
    {
        get => durability ?? GetDurabilityInitialValue(Rarity);
        set => durability = value;
    }

    public override Line AtLevel(int level)
    {
        var copy = (Line)base.AtLevel(level);
        copy.durability = null;
        return copy;
    }

    /// <summary>Wears the line by one and gives what is left.</summary>
    public int LoseDurability() => Durability != 0 ? --Durability : throw new InvalidOperationException("Durability is already 0");

    public static int GetDurabilityInitialValue(Rarity rarity) => rarity switch
    {
        Rarity.Common or Rarity.Rare => 5,
        Rarity.Epic => 6,
        Rarity.Legendary => 7,
        _ => 0,
    };
}
