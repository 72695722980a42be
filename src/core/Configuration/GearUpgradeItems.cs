namespace Kestro.Core;

/// <summary>What a gear of a rarity needs to reach a level, and what that costs.</summary>
public sealed class GearUpgradeCostItem
{
    public int Level;
    public Rarity Rarity;
    public int MergePoints;
    public int RequiredMergePoints;

    /// <summary>The price of all <see cref="RequiredMergePoints"/>.</summary>
    public int SoftCurrencyCost;
    public int XpGain;
}

/// <summary>To which gear merge points are given.</summary>
public enum GearMergePointsCondition
{
    SameItem = 0,
    AnotherItem = 1,
    Lure = 2,
}

/// <summary>The merge points that a gear of a rarity and level is worth.</summary>
public sealed class GearMergePointsItem
{
    public GearMergePointsCondition Condition;
    public int Level;
    public Rarity Rarity;
    public int MergePointsGiven;
}
