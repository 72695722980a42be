namespace Kestro.Core;

/// <summary>One owned piece of gear. Merge points raise its level.</summary>
public abstract class GearBase
{
    /// <summary>Number of its pictures.</summary>
    public int ArtID;
    /// <summary>The last part of its content id ("ID_Rod_1"); several units can share it.</summary>
    public string Id = "";
    public long InstanceId;
    public string Name = "";
    /// <summary>The player's level from which it can be equipped.</summary>
    public int RequiredLevel;
    public GearType GearType;
    public Rarity Rarity;
    /// <summary>0 until the catalogue has said how far its profile goes.</summary>
    public int MaxLevel;
    public int Level;
    public int MergePoints;
    public string InitialProfile = "";

    /// <summary>The same gear at another level, without merge points or statistics.</summary>
    public virtual GearBase AtLevel(int level)
    {
        var copy = (GearBase)MemberwiseClone();
        (copy.Level, copy.MaxLevel, copy.MergePoints) = (level, 0, 0);
        return copy;
    }

    /// <summary>The level that the gear would reach with these points more: the highest of its rarity whose need they meet.</summary>
    public int CalculateLevel(int mergePointsToAdd, IEnumerable<GearUpgradeCostItem> upgradeCost)
    {
        int level = Level;
        foreach (var row in upgradeCost)
            if (row.Rarity == Rarity && row.Level > level && row.RequiredMergePoints <= MergePoints + mergePointsToAdd)
                level = row.Level;
        return level;
    }

    /// <summary>Adds the points, all of them, and raises the level as far as they and <see cref="MaxLevel"/> allow.</summary>
    public void AddMergePoints(int mergePoints, IEnumerable<GearUpgradeCostItem> upgradeCost)
    {
        MergePoints += mergePoints;
        Level = Math.Max(Level, Math.Min(CalculateLevel(0, upgradeCost), MaxLevel));
    }

    /// <summary>One level up, unless it has the highest. Gives the level it has then.</summary>
    public int LevelUp() => Level < MaxLevel ? ++Level : Level;

    public void SetGearMaxlevel(int maxLevel) => MaxLevel = maxLevel;
}
