namespace Kestro.Core;

/// <summary>A lure. Each profile names a row of the catalogue's lure table that belongs to the field.</summary>
public sealed class Lure : GearBase
{
    /// <summary>Null until they have been computed from the profiles.</summary>
    public LureStats? Stats;
    public LureType LureType;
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
    public List<string> FishFamilies = [];
    public List<string> ExtraFishFamilies = [];
    public string Environment = "";

    public Lure() => GearType = GearType.Lure;

    public override Lure AtLevel(int level)
    {
        var copy = (Lure)base.AtLevel(level);
        copy.Stats = null;
        return copy;
    }

    /// <summary>A new list: first the usual families, then the extra ones.</summary>
    public List<string> AllFishFamilies => [.. FishFamilies, .. ExtraFishFamilies];

    public LureStats SetStats(LureStats newStats) => Stats = newStats;
}
