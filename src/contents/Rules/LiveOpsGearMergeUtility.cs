using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>What merging gear into another gives and costs.</summary>
public static class LiveOpsGearMergeUtility
{
    /// <summary>The merge points that the materials give the target. The first row that fits a material counts; one without a row gives nothing.</summary>
    public static int CalculateMergePointsGiven(GearBase target, IEnumerable<GearBase> materials, List<GearMergePointsItem> mergePoints) =>
        materials.Sum(material => mergePoints.Find(row => IsFor(row, target, material))?.MergePointsGiven ?? 0);

    /// <summary>Whether merge points can still raise the gear: it isn't at its top level, and the table says what the next one needs.</summary>
    public static bool IsUpgradable(GearBase target, List<GearUpgradeCostItem> upgradeCost) => FindPrice(target, 0, upgradeCost) is not null;

    /// <summary>
    /// The soft currency for adding merge points: all of them at the rate of the level they reach, at least of the next one. 0 for gear that can't be upgraded.
    /// </summary>
    public static int CalculateMergeCost(GearBase target, int mergePointsToAdd, List<GearUpgradeCostItem> upgradeCost) =>
        FindPrice(target, mergePointsToAdd, upgradeCost) is { } price
            ? (int)MathF.Round((float)price.SoftCurrencyCost / price.RequiredMergePoints * mergePointsToAdd)
            : 0;

    static GearUpgradeCostItem? FindPrice(GearBase target, int mergePointsToAdd, List<GearUpgradeCostItem> upgradeCost)
    {
        if (target.Level == target.MaxLevel) return null;
        int level = Math.Max(target.CalculateLevel(mergePointsToAdd, upgradeCost), target.Level + 1);
        return upgradeCost.Find(row => row.Level == level && row.Rarity == target.Rarity && row.RequiredMergePoints > 0);
    }

    static bool IsFor(GearMergePointsItem row, GearBase target, GearBase material) =>
        row.Rarity == material.Rarity && row.Level == material.Level && (target.GearType, material.GearType, row.Condition) switch
        {
            (GearType.Lure, GearType.Lure, var condition) => condition == GearMergePointsCondition.Lure,
            (_, _, GearMergePointsCondition.SameItem) => target.GearType == material.GearType,
            (_, _, GearMergePointsCondition.AnotherItem) => target.GearType != material.GearType,
            _ => true,
        };
}
