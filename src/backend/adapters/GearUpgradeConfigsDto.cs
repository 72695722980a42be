/*
 * Wraps the two gear tables and finds the row for a rarity and level in each.
 */
using Kestro.Core;

namespace Kestro.Backend.Adapters;

/// <summary>What merging gear gives and costs: both tables of the catalogue, in their order.</summary>
public sealed class GearUpgradeConfigsDto(List<GearUpgradeCostItem> upgradeCost, List<GearMergePointsItem> mergePointsGiven)
{
    public List<GearUpgradeCostItem> UpgradeCost => upgradeCost;
    public List<GearMergePointsItem> MergePointsGiven => mergePointsGiven;

    /// <summary>
    /// Both rarity and level must match exactly, and the first such row counts. A missing row
    /// throws, so a caller never goes on with a null cost.
    /// </summary>
    public GearUpgradeCostItem GetUpgradeCost(Rarity rarity, int level) =>
        upgradeCost.Find(row => row.Rarity == rarity && row.Level == level)
        ?? throw new InvalidOperationException($"Upgrade cost not found for {rarity} and level {level}");

    public GearMergePointsItem GetMergePoints(Rarity rarity, int level) =>
        mergePointsGiven.Find(row => row.Rarity == rarity && row.Level == level)
        ?? throw new InvalidOperationException($"Merge points not found for {rarity} and level {level}");
}
