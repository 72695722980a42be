using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>What merging gear away gives. The first row that fits counts.</summary>
public sealed class GearMergePointsContent : Content
{
    public List<GearMergePointsItem> MergePointsGiven = [];
}

/// <summary>What each level of gear needs and costs.</summary>
public sealed class GearUpgradeCostContent : Content
{
    public List<GearUpgradeCostItem> UpgradeCost = [];
}
