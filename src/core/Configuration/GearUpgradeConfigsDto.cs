namespace Kestro.Core;

/// <summary>Both tables of gear upgrades, to be looked up by rarity and level. The first row of each counts.</summary>
public sealed class GearUpgradeConfigsDto
{
    readonly Dictionary<(Rarity, int), GearUpgradeCostItem> costs = [];
    readonly Dictionary<(Rarity, int), GearMergePointsItem> points = [];

    public GearUpgradeConfigsDto(IEnumerable<GearUpgradeCostItem> upgradeCost, IEnumerable<GearMergePointsItem> mergePointsGiven)
    {
        (UpgradeCost, MergePointsGiven) = ([.. upgradeCost], [.. mergePointsGiven]);
        foreach (var row in UpgradeCost) costs.TryAdd((row.Rarity, row.Level), row);
        foreach (var row in MergePointsGiven) points.TryAdd((row.Rarity, row.Level), row);
    }

    public List<GearUpgradeCostItem> UpgradeCost { get; }
    public List<GearMergePointsItem> MergePointsGiven { get; }

    public GearUpgradeCostItem GetUpgradeCost(Rarity rarity, int level) =>
        costs.GetValueOrDefault((rarity, level)) ?? throw new InvalidOperationException($"Upgrade cost not found for {rarity} and level {level}");

    /// <summary>What a piece is worth as material for another one.</summary>
    public GearMergePointsItem GetMergePoints(Rarity rarity, int level) =>
        points.GetValueOrDefault((rarity, level)) ?? throw new InvalidOperationException($"Merge points not found for {rarity} and level {level}");
}
