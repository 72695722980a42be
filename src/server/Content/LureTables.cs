/*
 * Turns gear/lures.csv into lure items, their offers in the shop and the tables of range and power
 * that the lures point to by id. Read goes through the rows once: UseProfiles gives a lure the ids
 * of its profiles, Gain and Whole work out its power, and Fill spreads that over the first three
 * families, while the two extra tables take the fourth and fifth. The filled tables are handed to
 * the draft after the last row. AddRarities then adds the matching tables with a row for each
 * rarity.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>
/// Lures. 'Power' is the attention, out of 100, that a wave earns with the family named first; each family after it is a little harder to please.
/// </summary>
static class LureTables
{
    /// <summary>How much of a lure's power each of its families feels, in their order. Stats have room for five.</summary>
    static readonly float[] Liking = [1, .9f, .8f, .7f, .6f];

    /// <summary>
    /// The rarities must be read before, as a lure's growth and its number of levels come from
    /// there. Lures are sold in the order of their rows, which sets their priority in the store.
    /// </summary>
    public static void Read(Draft draft, Shop shop, IReadOnlyDictionary<Rarity, RarityRow> rarities)
    {
        var profiles = new LureInitialProfileContent();
        var powers = new LureInitialPowerProfileContent();
        var growths = new LurePowerProgressionContent();
        LureExtraInitialPowerContent[] extras = [new(), new()];
        LureExtraPowerProgressionContent[] extraGrowths = [new(), new()];

        foreach (var row in draft.Rows("gear/lures.csv"))
        {
            var lure = ItemTables.Read<LureContent>(draft, row, "Lure", "angler/thumbs/lures/{0}.png");
            string[] families = [.. row.Words("Families").Select(name => row.One<FishFamilyType>("Families", name).ToString())];
            // This only reports, and the row is read on. Five is the length of Liking, which Gain
            // indexes by a family's place.
            if (families.Length is 0 or > 5) row.Wrong("a lure has one to five families");
            lure.FishFamilies = [.. families.Take(3)];
            lure.ExtraFishFamilies = [.. families.Skip(3)];
            lure.RequiredLevel = row.Whole("Level");
            lure.LureType = row.One<LureType>("Type");
            // These ids must match the rows added below and in AddRarities: the lure's own id and
            // the name of its rarity.
            UseProfiles(lure, lure.Id, lure.Rarity.ToString());
            shop.Sell(row, StoreType.LureStore, lure);

            float power = row.Number("Power"), aimed = row.Number("Aimed");
            profiles.Profiles.Add(new LureInitialProfile
            {
                Id = lure.Id, RangeRadial = row.Number("Range"), WaveFrequency = row.Number("WaveEvery"),
                HookBonusDistance = row.Number("HookBonus"), HookBonusStamina = row.Number("HookBonus"),
            });
            // A rarity without a row means a growth of 0. It also stays null, and the check
            // further down then leaves the lure with its initial rows alone.
            float growth = rarities.TryGetValue(lure.Rarity, out var rarity) ? rarity.Growth : 0;
            // Level 1 goes into the initial table. With a power of 50 the first three families get
            // 50, 45 and 40.
            powers.InitialPowerProfiles.Add(Fill(new PowerProfileContent { Id = lure.Id }, family => Gain(family, level: 1)));
            for (int i = 0; i < 2; i++)
            {
                // Places 3 and 4 like a lure by .7 and .6, so a power of 50 gives 35 and 30. The
                // rows are written even for a lure with fewer families, since UseProfiles refers
                // to them regardless.
                var (radial, directed) = Gain(3 + i, level: 1);
                extras[i].InitialPowerProfiles.Add(new ExtraInitialPowerContent { Id = lure.Id, Radial = radial, Directed = directed });
            }

            if (rarity == null) continue;
            int[] levels = [.. Enumerable.Range(1, rarity.Levels)];
            // An entry holds what its level adds to those before it. Level 1 is zero here because
            // its power already stands in the initial table. With a power of 33 and a growth of
            // 0.1 the first family's totals are 33, 36 and 40, so the entries are 0, 3 and 4.
            growths.Profiles.Add(new LurePowerProgression
            {
                Id = lure.Id,
                ProfileValues = [.. levels.Select(level => Fill(new LurePowerProgressionData { Attractiveness = level }, family => level == 1 ? default : Gain(family, level)))],
            });
            for (int i = 0; i < 2; i++)
                extraGrowths[i].Profiles.Add(new LureExtraPowerProgression
                {
                    Id = lure.Id,
                    ProfileValues = [.. levels.Select(level =>
                    {
                        // The spread builds the list within this turn of the loop, so the lambda
                        // still sees the right i.
                        var (radial, directed) = level == 1 ? default : Gain(3 + i, level);
                        return new LureExtraPowerProgressionData { Attractiveness = level, Radial = radial, Directed = directed };
                    })],
                });

            // What a level adds for the family at that place.
            (float Radial, float Directed) Gain(int family, int level) =>
                (Whole(power, family, level) - Whole(power, family, level - 1), Whole(aimed, family, level) - Whole(aimed, family, level - 1));
            // Every level has a whole number, so that each screen shows the same one, however it rounds.
            float Whole(float first, int family, int level) => level == 0 ? 0 : MathF.Round(first * Liking[family] * (1 + growth * (level - 1)));
        }

        draft.Add("LureInitialProfile.LureInitialProfile", profiles);
        draft.Add("LureInitialPowerProfile.LureInitialPowerProfile", powers);
        draft.Add("LurePowerProgression.PowerProgressionProfiles", growths);
        draft.Add("LureExtraInitialPower.Extra1", extras[0]);
        draft.Add("LureExtraInitialPower.Extra2", extras[1]);
        draft.Add("LureExtraPowerProgression.Extra1Power", extraGrowths[0]);
        draft.Add("LureExtraPowerProgression.Extra2Power", extraGrowths[1]);
        AddRarities(draft, rarities);
    }

    /// <summary>A rarity adds range. Its power tables stay at nothing: power is a lure's own matter.</summary>
    static void AddRarities(Draft draft, IReadOnlyDictionary<Rarity, RarityRow> rarities)
    {
        // UseProfiles writes the same names into a lure's rarity profiles, so both sides have to
        // get them from ToString.
        string[] names = [.. rarities.Keys.Select(r => r.ToString())];
        draft.Add("LureInitialProfile.LureInitialRarityProfile", new LureInitialProfileContent
        {
            Profiles = [.. rarities.Select(r => new LureInitialProfile { Id = r.Key.ToString(), RangeRadial = r.Value.LureRange })],
        });
        draft.Add("LureInitialPowerProfile.LureInitialPowerRarityProfile", new LureInitialPowerProfileContent
        {
            InitialPowerProfiles = [.. names.Select(id => new PowerProfileContent { Id = id })],
        });
        draft.Add("LurePowerProgression.PowerProgressionRarityProfiles", new LurePowerProgressionContent
        {
            Profiles = [.. names.Select(id => new LurePowerProgression { Id = id })],
        });
        foreach (string extra in new[] { "Extra1", "Extra2" })
        {
            draft.Add($"LureExtraInitialPower.{extra}Rarity", new LureExtraInitialPowerContent
            {
                InitialPowerProfiles = [.. names.Select(id => new ExtraInitialPowerContent { Id = id })],
            });
            draft.Add($"LureExtraPowerProgression.{extra}PowerRarity", new LureExtraPowerProgressionContent
            {
                Profiles = [.. names.Select(id => new LureExtraPowerProgression { Id = id })],
            });
        }
    }

    /// <summary>
    /// Fills the profile references with just two ids. One id can serve several kinds of profile
    /// because each kind has a table of its own.
    /// </summary>
    static void UseProfiles(LureContent lure, string own, string rarity)
    {
        lure.InitialProfile = lure.InitialPowerProfile = lure.PowerProgressionProfile = own;
        lure.Extra1InitialPowerProfile = lure.Extra1PowerProgressionProfile = own;
        lure.Extra2InitialPowerProfile = lure.Extra2PowerProgressionProfile = own;
        lure.InitialRarityProfile = lure.InitialPowerRarityProfile = lure.PowerProgressionRarityProfile = rarity;
        lure.Extra1InitialPowerRarityProfile = lure.Extra1PowerProgressionRarityProfile = rarity;
        lure.Extra2InitialPowerRarityProfile = lure.Extra2PowerProgressionRarityProfile = rarity;
    }

    /// <param name="of">the powers over the family at a place</param>
    static T Fill<T>(T row, Func<int, (float Radial, float Directed)> of) where T : LurePowerRow
    {
        (row.Family1Radial, row.Family1Directed) = of(0);
        (row.Family2Radial, row.Family2Directed) = of(1);
        (row.Family3Radial, row.Family3Directed) = of(2);
        return row;
    }
}
