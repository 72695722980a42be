using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>A rod, reel or line. The profiles name rows of the equipment tables of its gear type.</summary>
public abstract class EquipmentContent : ItemContent
{
    public string InitialProfile = "";
    public string ProgressionProfile = "";
    /// <summary>The player's level from which it can be equipped.</summary>
    public int RequiredLevel;

    public override int UsableFrom => RequiredLevel;
}

public sealed class RodContent : EquipmentContent
{
    public RodType RodType;
}

public sealed class ReelContent : EquipmentContent
{
    public ReelType ReelType;
}

public sealed class LineContent : EquipmentContent
{
    /// <summary>Row of the table that adds stats by rarity.</summary>
    public string RarityInitialProfile = "";
    public LineType LineType;
}

/// <summary>A lure. Each profile names a row of the lure table that belongs to the field.</summary>
public sealed class LureContent : ItemContent
{
    public string InitialProfile = "";
    public string InitialRarityProfile = "";
    public string InitialPowerProfile = "";
    public string InitialPowerRarityProfile = "";
    public string PowerProgressionProfile = "";
    public string PowerProgressionRarityProfile = "";
    public string Extra1InitialPowerProfile = "";
    public string Extra1InitialPowerRarityProfile = "";
    public string Extra1PowerProgressionProfile = "";
    public string Extra1PowerProgressionRarityProfile = "";
    public string Extra2InitialPowerProfile = "";
    public string Extra2InitialPowerRarityProfile = "";
    public string Extra2PowerProgressionProfile = "";
    public string Extra2PowerProgressionRarityProfile = "";
    public string Category = "";
    /// <summary>Names of the fish families it attracts.</summary>
    public List<string> FishFamilies = [];
    public List<string> ExtraFishFamilies = [];
    /// <summary>The player's level from which it can be equipped.</summary>
    public int RequiredLevel;
    public string Environment = "";
    public LureType LureType;

    public override int UsableFrom => RequiredLevel;
}
