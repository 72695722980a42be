using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>What the chosen gear would make of the piece that is improved.</summary>
/// <param name="Points">that the piece gets</param>
/// <param name="Level">that it reaches; the next one as long as it reaches none</param>
/// <param name="From">the points at which its present level begins</param>
/// <param name="Goal">the points at which the new one begins</param>
public sealed record MergePreview(int Points, int Level, bool IsUpgrading, int Cost, int From, int Goal);

/// <summary>Equal gear of which some can be spared.</summary>
/// <param name="Spare">those that no gear set holds, without the piece that is improved; the last one is the first to go</param>
public sealed record MergeMaterial(GearViewData Gear, IReadOnlyList<GearBase> Spare);

/// <summary>
/// A piece that is improved, and four places for what is melted down for it. Each place holds a unit, not a group: groups are made anew with every change of
/// the player, and units are found again. Points, level and price come from the rules by which the server goes.
/// </summary>
public sealed class GearMerge(GearUpgradeConfigsDto rules)
{
    public const int Places = 4;

    readonly GearBase?[] chosen = new GearBase?[Places];
    /// <summary>All that the player owns, by its id.</summary>
    ILookup<string, GearBase> kinds = null!;

    public GearBase Target { get; private set; } = null!;
    public IReadOnlyList<MergeMaterial> Materials { get; private set; } = [];
    public IReadOnlyList<GearBase?> Chosen => chosen;
    public List<GearBase> Units => [.. chosen.OfType<GearBase>()];
    public int FreePlace => Array.IndexOf(chosen, null);

    public bool IsMaxLevel => Target.Level >= Target.MaxLevel;

    /// <summary>What the player has now. A place is free again if its unit is gone or needed elsewhere.</summary>
    /// <param name="isNeeded">a gear set holds it</param>
    public void SetGears(GearBase target, IEnumerable<GearViewData> owned, Func<GearBase, bool> isNeeded)
    {
        Target = target;
        List<GearViewData> groups = [.. owned];
        kinds = groups.SelectMany(gear => gear.Gears).ToLookup(unit => unit.Id);
        Materials =
        [
            .. from gear in groups
               where !gear.IsFavorite && !gear.IsLocked
               let spare = gear.Gears.Where(unit => !isNeeded(unit) && !GearsUtilities.IsSameGear(unit, target)).OrderByDescending(unit => unit.MergePoints).ToList()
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

    /// <summary>
    /// Puts more of what was just melted down into its places, as long as the piece can grow by it: the same kind, or else that of another place. What is precious
    /// never comes by itself.
    /// </summary>
    public void Refill(IReadOnlyList<GearBase?> melted)
    {
        List<GearBase> before = [.. melted.OfType<GearBase>()];
        for (int place = 0; place < Places && LevelWith(Points) < Target.MaxLevel; place++)
            if (chosen[place] == null && melted[place] is { } own) chosen[place] = before.Prepend(own).Select(Another).FirstOrDefault(unit => unit != null);

        GearBase? Another(GearBase kind) => Materials.FirstOrDefault(material => material.Gear.IsGroupItem(kind.Id, kind.Level))?.Spare
            .LastOrDefault(unit => !chosen.Contains(unit) && WhyPrecious(unit) == null && !before.Exists(gone => GearsUtilities.IsSameGear(gone, unit)));
    }

    /// <summary>The chosen piece that the player would miss most; null if he would miss none.</summary>
    public GearBase? Dearest => Units.Where(unit => WhyPrecious(unit) != null).MaxBy(unit => (unit.Rarity, unit.Level));

    /// <summary>Why one thinks twice before it is melted down; null for what is there to be melted.</summary>
    public Term? WhyPrecious(GearBase unit) =>
        unit.Rarity >= Core.Rarity.Epic ? new($"R_{unit.Rarity}".ToUpperInvariant())
        : unit.Level > 1 || unit.MergePoints > 0 ? new("IUV_IMPROVED")
        : kinds[unit.Id].All(other => other == unit || chosen.Contains(other)) ? new("IUV_LAST") : null;

    int Points => LiveOpsGearMergeUtility.CalculateMergePointsGiven(Target, Units, rules.MergePointsGiven);

    int LevelWith(int points) => Math.Min(Target.CalculateLevel(points, rules.UpgradeCost), Target.MaxLevel);

    public MergePreview Preview()
    {
        int points = Points, reached = LevelWith(points);
        bool isUpgrading = reached > Target.Level;
        int level = isUpgrading ? reached : Math.Min(Target.Level + 1, Target.MaxLevel);
        return new(points, level, isUpgrading, LiveOpsGearMergeUtility.CalculateMergeCost(Target, points, rules.UpgradeCost), PointsFor(Target.Level), PointsFor(level));
    }

    /// <summary>The first level needs none, and has no row.</summary>
    int PointsFor(int level) => rules.UpgradeCost.Find(row => row.Rarity == Target.Rarity && row.Level == level)?.RequiredMergePoints ?? 0;
}
