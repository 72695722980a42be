using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Inventory;

/// <summary>What the chosen gear would make of the piece that is improved.</summary>
/// <param name="Points">that the piece gets</param>
/// <param name="Level">that it reaches; the next one as long as it reaches none</param>
/// <param name="From">the points at which its present level begins</param>
/// <param name="Goal">the points at which the new one begins</param>
public sealed record MergePreview(int Points, int Level, bool IsUpgrading, int Cost, int From, int Goal);

/// <summary>Equal gear of which some can be spared.</summary>
/// <param name="Spare">those that no gear set holds, without the piece that is improved</param>
public sealed record MergeMaterial(GearViewData Gear, IReadOnlyList<GearBase> Spare);

/// <summary>
/// A piece that is improved, and four places for what is melted down for it. Each place holds a unit, not a group: groups are made anew with every change of
/// the player, and units are found again. Points, level and price come from the rules by which the server goes.
/// </summary>
public sealed class GearMerge(GearUpgradeConfigsDto rules)
{
    public const int Places = 4;

    readonly GearBase?[] chosen = new GearBase?[Places];

    public GearBase Target { get; private set; } = null!;
    public IReadOnlyList<MergeMaterial> Materials { get; private set; } = [];
    public IReadOnlyList<GearBase?> Chosen => chosen;
    public List<GearBase> Units => [.. chosen.OfType<GearBase>()];

    public bool IsMaxLevel => Target.Level >= Target.MaxLevel;

    /// <summary>What the player has now. A place is free again if its unit is gone or needed elsewhere.</summary>
    /// <param name="isNeeded">a gear set holds it</param>
    public void SetGears(GearBase target, IEnumerable<GearViewData> owned, Func<GearBase, bool> isNeeded)
    {
        Target = target;
        Materials =
        [
            .. from gear in owned
               where !gear.IsFavorite && !gear.IsLocked
               let spare = gear.Gears.FindAll(unit => !isNeeded(unit) && !GearsUtilities.IsSameGear(unit, target))
               where spare.Count > 0
               select new MergeMaterial(gear, spare),
        ];
        var units = Materials.SelectMany(material => material.Spare).ToList();
        for (int place = 0; place < Places; place++)
            chosen[place] = chosen[place] is { } before ? units.Find(unit => GearsUtilities.IsSameGear(unit, before)) : null;
    }

    public void Clear() => Array.Clear(chosen);

    public MergeMaterial? In(int place) => chosen[place] is { } unit ? Materials.First(material => material.Spare.Contains(unit)) : null;

    public int CountChosen(MergeMaterial material) => chosen.Count(material.Spare.Contains);

    /// <summary>Puts one of them into the place, or takes it out again. If none is left, one moves there from another place.</summary>
    public void Choose(int place, MergeMaterial material)
    {
        if (In(place) == material)
        {
            chosen[place] = null;
            return;
        }
        if (CountChosen(material) == material.Spare.Count) chosen[Array.FindIndex(chosen, material.Spare.Contains)] = null;
        chosen[place] = material.Spare.Last(unit => !chosen.Contains(unit));
    }

    public MergePreview Preview()
    {
        int points = LiveOpsGearMergeUtility.CalculateMergePointsGiven(Target, Units, rules.MergePointsGiven);
        int reached = Math.Min(Target.CalculateLevel(points, rules.UpgradeCost), Target.MaxLevel);
        bool isUpgrading = reached > Target.Level;
        int level = isUpgrading ? reached : Math.Min(Target.Level + 1, Target.MaxLevel);
        return new(points, level, isUpgrading, LiveOpsGearMergeUtility.CalculateMergeCost(Target, points, rules.UpgradeCost), PointsFor(Target.Level), PointsFor(level));
    }

    /// <summary>The first level needs none, and has no row.</summary>
    int PointsFor(int level) => rules.UpgradeCost.Find(row => row.Rarity == Target.Rarity && row.Level == level)?.RequiredMergePoints ?? 0;
}
