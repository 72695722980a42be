/*
 * Times the rules by themselves, in this process and without a server. Run builds the gear, the
 * levels and one player, then gives each action to Measure.Micros, which repeats it. The actions
 * share that player, so each must leave him fit for its next round.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Bench;

/// <summary>What a route spends on rules, for a player who owns 200 pieces of gear. Reading and writing JSON isn't part of it.</summary>
static class RulesBench
{
    /// <summary>
    /// 50 of each of the four types make the 200 pieces.
    /// </summary>
    const int Times = 20_000, OwnedOfEachType = 50;

    /// <summary>
    /// Level 3, for example, needs 9 merge points and costs 300 coins.
    /// </summary>
    static readonly List<GearUpgradeCostItem> Needs =
    [
        .. Enumerable.Range(1, 10).Select(level => new GearUpgradeCostItem { Level = level, RequiredMergePoints = level * level, SoftCurrencyCost = level * 100 }),
    ];
    static readonly List<GearMergePointsItem> Gives = [new() { Condition = GearMergePointsCondition.SameItem, Level = 1, MergePointsGiven = 20 }];

    public static Task Run()
    {
        // The types alternate, so the first four pieces are one of each, and those are what the
        // player equips below.
        GearBase[] owned = [.. Enumerable.Range(1, OwnedOfEachType).SelectMany(unit => new GearBase[]
        {
            new Rod { Id = $"Rod_{unit}", InstanceId = unit, Level = 1, Stats = new() },
            new Reel { Id = $"Reel_{unit}", InstanceId = unit, Level = 1, Stats = new() },
            new Lure { Id = $"Lure_{unit}", InstanceId = unit, Level = 1, Stats = new() },
            new Line { Id = $"Line_{unit}", InstanceId = unit, Level = 1, Stats = new() },
        })];
        var levels = new PlayerLevelProgression
        {
            Progression = [.. Enumerable.Range(0, 60).Select(level => new PlayerLevelProgression.ProgressionData { RequiredXp = level * 100 })],
        };
        var record = new PlayerDataDto { Id = 1, CustomSetSlots = new() { CustomSets = [new(), new()] } };
        var player = Load();
        foreach (var gear in owned.Take(4)) player.EquipItemToCurrentSet(gear);

        Measure.Micros("load a player", Times, () => Load());
        Measure.Micros("equip a rod", Times, () => player.EquipItemToCurrentSet(GearType.Rod, "Rod_25", 25));
        Measure.Micros("merge three rods into one", Times, () =>
        {
            // The second rod is the target, the three after it are the materials.
            var (target, materials) = (player.Inventory.Rods[1], player.Inventory.Rods.GetRange(2, 3));
            player.RequireMergeable(target, materials);
            int points = LiveOpsGearMergeUtility.CalculateMergePointsGiven(target, materials, Gives);
            LiveOpsGearMergeUtility.CalculateMergeCost(target, points, Needs);
            var merged = target.AtLevel(1);
            merged.SetGearMaxlevel(Needs.Count);
            merged.AddMergePoints(points, Needs);
        });
        Measure.Micros("level up", Times, () =>
        {
            // Going back to level 1 makes each round the same step. Otherwise XP would pile up
            // over 200,000 rounds.
            player.ChangeLevel(1);
            player.AddXp(100);
            player.GetCurrentLevelRewards();
        });
        // Nothing here is awaited; the task is there to fit the table of benchmarks.
        return Task.CompletedTask;

        // Makes a new inventory each time, but the gear, record and levels are shared by all
        // loads.
        PlayerData Load()
        {
            var inventory = new PlayerInventory();
            foreach (var gear in owned) inventory.AddGear(gear);
            return new(record, inventory, levels);
        }
    }
}
