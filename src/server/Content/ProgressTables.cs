/*
 * Reads the player's levels from levels.csv and works out two tables for merging gear: what a
 * level costs and what merged gear gives. Read makes a level of each row by its place in the file.
 * ReadUnlocks writes that level into the spots it opens, so the destinations and their spots must
 * be in the draft before. ReadUpgrades fills the costs first, because the points given for merged
 * gear are worked out from them.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>The player's levels, and what merging gear gives and costs.</summary>
static class ProgressTables
{
    public static void Read(Draft draft, IReadOnlyDictionary<Rarity, RarityRow> rarities)
    {
        var levels = new PlayerLevelProgressionContent { Progression = [.. draft.Rows("levels.csv").Select(ReadLevel)] };
        draft.Add(ContentIdFinder.PlayerLevelProgression(), levels);
        ReadUpgrades(draft, rarities);

        PlayerLevelProgression.ProgressionData ReadLevel(Table.Row row, int place)
        {
            // The place counts from 0, so the first row is level 1. A 'Level' that differs is
            // reported, yet the place still decides.
            int level = place + 1;
            if (row.Whole("Level") != level) row.Wrong("levels follow each other from 1 on");
            string daily = row.Text("DailyQuests"), weekly = row.Text("WeeklyQuests");
            if (daily.Length > 0) draft.Refer(row, ContentIdFinder.QuestLists(daily));
            if (weekly.Length > 0) draft.Refer(row, ContentIdFinder.QuestLists(weekly));
            return new PlayerLevelProgression.ProgressionData
            {
                Level = level, RequiredXp = row.Whole("Xp"), DailyQuestListId = daily, WeeklyQuestListId = weekly,
                Rewards = new RewardDto
                {
                    SC = row.Amount("Coins"), HC = row.Amount("Platinum"), Tickets = row.Amount("Tickets"),
                    RewardList = Items.Read(draft, row, "Items"), UnlockList = ReadUnlocks(draft, row, level),
                },
            };
        }
    }

    /// <summary>What a level opens: features ("FishingSlot") and spots ("FishingDestination.2_Spot.1"), which say so while they are locked.</summary>
    static string[] ReadUnlocks(Draft draft, Table.Row row, int level)
    {
        string[] unlocks = row.Words("Opens");
        foreach (string unlock in unlocks)
        {
            // "FishingDestination.2_Spot.1" parts into the content id FishingDestination.2 and the
            // index 1, which counts from 0. Anything without exactly two parts is taken for a
            // feature, and One is called just to report an unknown name. For a spot, the level
            // goes into the variables of the lock text that PlaceTables gave it.
            if (unlock.Split("_Spot.") is not [var destination, var index]) row.One<UnlockableFeatureType>("Opens", unlock);
            else if (int.TryParse(index, out int i) && draft.Catalogue.Find<FishingDestinationContent>(destination)?.Spots.ElementAtOrDefault(i) is { } spot)
                spot.TextVariables = [level.ToString()];
            else row.Wrong($"there is no spot '{unlock}'");
        }
        return unlocks;
    }

    /// <summary>gear/upgrades.csv is written for common gear; a rarity multiplies points and price.</summary>
    static void ReadUpgrades(Draft draft, IReadOnlyDictionary<Rarity, RarityRow> rarities)
    {
        var costs = new GearUpgradeCostContent();
        var gifts = new GearMergePointsContent();
        var levels = draft.Rows("gear/upgrades.csv")
            .Select(row => (Level: row.Whole("Level"), Points: row.Whole("Points"), Coins: row.Whole("Coins"), Xp: row.Whole("Xp"))).ToList();
        // Gear starts at level 1, so rows are wanted from 2 up to the highest level of any rarity:
        // for 10 that is Range(2, 9). Range refuses a negative count, hence the 0, and
        // DefaultIfEmpty keeps Max from failing when there are no rarities.
        foreach (int missing in Enumerable.Range(2, Math.Max(0, rarities.Values.Select(r => r.Levels).DefaultIfEmpty().Max() - 1)).Except(levels.Select(l => l.Level)))
            draft.Mistakes.Add("gear/upgrades.csv", $"there is no level {missing}, which gear/rarities.csv lets gear reach");
        foreach (var (rarity, r) in rarities)
        {
            // 'Points' are running totals and a step is the difference to the row before, so the
            // rows must stand in rising order of level. Points of 10 and 30 with a worth of 2
            // require 20 and 60, in steps of 20 and 40.
            int before = 0;
            foreach (var level in levels.Where(l => l.Level <= r.Levels))
            {
                int points = (int)(level.Points * r.Worth);
                costs.UpgradeCost.Add(new GearUpgradeCostItem
                {
                    Level = level.Level, Rarity = rarity, RequiredMergePoints = points, MergePoints = points - before,
                    SoftCurrencyCost = (int)(level.Coins * r.Worth), XpGain = (int)(level.Xp * r.Worth),
                });
                before = points;
            }
        }
        // The first row that fits counts, and a lure's row fits everything: so it stands last.
        (GearMergePointsCondition, float)[] conditions =
            [(GearMergePointsCondition.SameItem, 1), (GearMergePointsCondition.AnotherItem, .5f), (GearMergePointsCondition.Lure, 1)];
        foreach (var (condition, share) in conditions)
            foreach (var (rarity, r) in rarities)
                for (int level = 1; level <= r.Levels; level++)
                {
                    // A level without a cost row, as level 1 may be, counts as 0. Three quarters
                    // of the points that went into the gear come back: MergePoints of 10 and 60
                    // grown give 55 for the same item, but 27 for another, as the cast cuts 27.5.
                    int grown = costs.UpgradeCost.Find(c => c.Rarity == rarity && c.Level == level)?.RequiredMergePoints ?? 0;
                    gifts.MergePointsGiven.Add(new GearMergePointsItem
                    {
                        Condition = condition, Rarity = rarity, Level = level, MergePointsGiven = (int)((r.MergePoints + grown * .75f) * share),
                    });
                }
        draft.Add(ContentIdFinder.GearUpgradeCost(), costs);
        draft.Add(ContentIdFinder.GearMergePoints(), gifts);
    }
}
