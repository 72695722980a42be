/*
 * Turns the three gear tables into catalogue records and puts the gear on sale. One generic method
 * does the work for rods, reels and lines, and a callback fills in what only that kind has. Each
 * kind ends up with one record of starting stats and one of growth by level, both keyed by the
 * gear's id. It runs before the gear boxes are read, because their pools pick from what the shop
 * already sells.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>
/// Rods, reels and lines. A row gives the stats of level 1; every further level adds the same share of them,
/// and gear/rarities.csv says how large that share is and how many levels there are.
/// </summary>
static class EquipmentTables
{
    public static void Read(Draft draft, Shop shop, IReadOnlyDictionary<Rarity, RarityRow> rarities)
    {
        Read<RodContent>(draft, shop, rarities, GearType.Rod, "gear/rods.csv", (row, rod) => rod.RodType = row.One<RodType>("Type"));
        Read<ReelContent>(draft, shop, rarities, GearType.Reel, "gear/reels.csv", (row, reel) => reel.ReelType = row.One<ReelType>("Type"));
        Read<LineContent>(draft, shop, rarities, GearType.Line, "gear/lines.csv", (row, line) =>
        {
            line.LineType = row.One<LineType>("Type");
            line.RarityInitialProfile = line.Rarity.ToString();
        });
        // The flag true marks the record keyed by rarity, not by gear. Its ids are the names that
        // each line carries as RarityInitialProfile.
        draft.Add(ContentIdFinder.EquipmentInitialProfile(GearType.Line, true), new EquipmentInitialProfileContent
        {
            InitialProfiles = [.. rarities.Select(r => new InitialEquipmentProfile { Id = r.Key.ToString(), Recovery = r.Value.LineRecovery })],
        });
    }

    static void Read<T>(Draft draft, Shop shop, IReadOnlyDictionary<Rarity, RarityRow> rarities, GearType type, string file, Action<Table.Row, T> special)
        where T : EquipmentContent, new()
    {
        var bases = new EquipmentInitialProfileContent();
        var growths = new EquipmentProgressionProfileContent();
        foreach (var row in draft.Rows(file))
        {
            // The doubled braces leave a plain {0} for the art number, so a rod with art 3 needs
            // angler/thumbs/rods/3.png.
            var gear = ItemTables.Read<T>(draft, row, type.ToString(), $"angler/thumbs/{type.ToString().ToLowerInvariant()}s/{{0}}.png");
            gear.InitialProfile = gear.ProgressionProfile = gear.Id;
            gear.RequiredLevel = row.Whole("Level");
            special(row, gear);
            shop.Sell(row, StoreType.EquipmentStore, gear);

            var stats = new InitialEquipmentProfile { Id = gear.Id };
            Fill(stats, row, 1);
            bases.InitialProfiles.Add(stats);
            // A rarity without a row gets starting stats but no growth, since the number of levels
            // is unknown.
            if (!rarities.TryGetValue(gear.Rarity, out var rarity)) continue;
            growths.Profiles.Add(new EquipmentProgression
            {
                Id = gear.Id,
                ProfileValues = [.. Enumerable.Range(1, rarity.Levels).Select(level =>
                {
                    var step = new EquipmentProfileData { GearLevel = level };
                    // Steps hold only what a level adds. With PlayerForce 50 and Growth 0.1, level
                    // 1 stays empty and levels 2 and 3 hold 5 each, which makes 60 at level 3.
                    if (level > 1) Fill(step, row, rarity.Growth);
                    return step;
                })],
            });
        }
        draft.Add(ContentIdFinder.EquipmentInitialProfile(type, false), bases);
        draft.Add(ContentIdFinder.EquipmentProgressionProfile(type), growths);
    }

    static void Fill(EquipmentProfileRow stats, Table.Row row, float share)
    {
        stats.PlayerForce = row.Number("PlayerForce") * share;
        stats.FishForceReduction = row.Number("FishForceReduction") * share;
        stats.ReelSpeed = row.Number("ReelSpeed") * share;
        stats.FishSpeedReduction = row.Number("FishSpeedReduction") * share;
        stats.Recovery = row.Number("Recovery") * share;
        stats.Strength = row.Number("Strength") * share;
    }
}
