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
            if (families.Length is 0 or > 5) row.Wrong("a lure has one to five families");
            lure.FishFamilies = [.. families.Take(3)];
            lure.ExtraFishFamilies = [.. families.Skip(3)];
            lure.RequiredLevel = row.Whole("Level");
            lure.LureType = row.One<LureType>("Type");
            UseProfiles(lure, lure.Id, lure.Rarity.ToString());
            shop.Sell(row, StoreType.LureStore, lure);

            float power = row.Number("Power"), aimed = row.Number("Aimed");
            profiles.Profiles.Add(new LureInitialProfile
            {
                Id = lure.Id, RangeRadial = row.Number("Range"), WaveFrequency = row.Number("WaveEvery"),
                HookBonusDistance = row.Number("HookBonus"), HookBonusStamina = row.Number("HookBonus"),
            });
            powers.InitialPowerProfiles.Add(Fill(new PowerProfileContent { Id = lure.Id }, power, aimed));
            for (int i = 0; i < 2; i++)
                extras[i].InitialPowerProfiles.Add(new ExtraInitialPowerContent
                {
                    Id = lure.Id, Radial = power * Liking[3 + i], Directed = aimed * Liking[3 + i],
                });

            if (!rarities.TryGetValue(lure.Rarity, out var rarity)) continue;
            var levels = Enumerable.Range(1, rarity.Levels).Select(level => (Level: level, Share: level == 1 ? 0 : rarity.Growth)).ToArray();
            growths.Profiles.Add(new LurePowerProgression
            {
                Id = lure.Id,
                ProfileValues = [.. levels.Select(l => Fill(new LurePowerProgressionData { Attractiveness = l.Level }, power * l.Share, aimed * l.Share))],
            });
            for (int i = 0; i < 2; i++)
                extraGrowths[i].Profiles.Add(new LureExtraPowerProgression
                {
                    Id = lure.Id,
                    ProfileValues = [.. levels.Select(l => new LureExtraPowerProgressionData
                    {
                        Attractiveness = l.Level, Radial = power * l.Share * Liking[3 + i], Directed = aimed * l.Share * Liking[3 + i],
                    })],
                });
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

    static void UseProfiles(LureContent lure, string own, string rarity)
    {
        lure.InitialProfile = lure.InitialPowerProfile = lure.PowerProgressionProfile = own;
        lure.Extra1InitialPowerProfile = lure.Extra1PowerProgressionProfile = own;
        lure.Extra2InitialPowerProfile = lure.Extra2PowerProgressionProfile = own;
        lure.InitialRarityProfile = lure.InitialPowerRarityProfile = lure.PowerProgressionRarityProfile = rarity;
        lure.Extra1InitialPowerRarityProfile = lure.Extra1PowerProgressionRarityProfile = rarity;
        lure.Extra2InitialPowerRarityProfile = lure.Extra2PowerProgressionRarityProfile = rarity;
    }

    static T Fill<T>(T row, float power, float aimed) where T : LurePowerRow
    {
        row.Family1Radial = power * Liking[0];
        row.Family1Directed = aimed * Liking[0];
        row.Family2Radial = power * Liking[1];
        row.Family2Directed = aimed * Liking[1];
        row.Family3Radial = power * Liking[2];
        row.Family3Directed = aimed * Liking[2];
        return row;
    }
}
