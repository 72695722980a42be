using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>The statistics of gear, from its profiles in the catalogue, its rarity and its level.</summary>
public static partial class LiveOpsInventoryUtility
{
    /// <summary>Gives every gear its statistics and returns those that have them. One whose profiles are missing is left out with a line for the log.</summary>
    public static List<GearBase> SetGearStats(IEnumerable<GearBase> gears, HookPhaseConfigsDto hookPhase, ICatalogue catalogue, Action<string> log)
    {
        var complete = new List<GearBase>();
        foreach (var gear in gears)
        {
            try
            {
                if (gear is Lure lure) SetLureStats(lure, hookPhase, catalogue);
                else SetEquipmentStats((Equipment)gear, catalogue);
                complete.Add(gear);
            }
            catch (Exception fault) when (fault is InvalidDataException or KeyNotFoundException)
            {
                log($"Left out of the inventory: \"{gear.Id}\" ({gear.InstanceId}) has no statistics. {fault.Message}");
            }
        }
        return complete;
    }

    /// <summary>Sets the statistics and the highest level of a rod, line or reel.</summary>
    public static EquipmentStats SetEquipmentStats(Equipment gear, ICatalogue catalogue)
    {
        var rarity = gear is Line line
            ? Row<InitialEquipmentProfile>(ContentIdFinder.EquipmentInitialProfile(gear.GearType, true), line.InitialRarityProfile, "InitialRarityProfile")
            : new();
        var initial = Row<InitialEquipmentProfile>(ContentIdFinder.EquipmentInitialProfile(gear.GearType, false), gear.InitialProfile, "InitialProfile");
        var progression = Row<EquipmentProgression>(ContentIdFinder.EquipmentProgressionProfile(gear.GearType), gear.ProgressionProfile, "ProgressionProfile");

        var total = new Total<EquipmentProfileRow>(initial, rarity, progression.ReachedAt(gear.Level), []);
        gear.SetGearMaxlevel(progression.ProfileValues.Count);
        return gear.SetStats(new()
        {
            PlayerForce = total.Of(row => row.PlayerForce),
            FishForceReduction = total.Of(row => row.FishForceReduction),
            ReelSpeed = total.Of(row => row.ReelSpeed),
            FishSpeedReduction = total.Of(row => row.FishSpeedReduction),
            Recovery = total.Of(row => row.Recovery),
            Strength = total.Of(row => row.Strength),
        });

        TRow Row<TRow>(string table, string id, string name) where TRow : class => catalogue.Get<ProfileTable<TRow>>(table).Find(id) ?? throw NoRow(gear, name);
    }

    /// <summary>Sets the statistics and the highest level of a lure.</summary>
    public static LureStats SetLureStats(Lure lure, HookPhaseConfigsDto hookPhase, ICatalogue catalogue)
    {
        var endurance = hookPhase.GetLureEndurance(lure.Rarity, lure.Level)
            ?? throw new InvalidDataException($"No endurance for a {lure.Rarity} lure at level {lure.Level}. Gear: {lure.Name}");
        var general = new Total<LureInitialProfile>(
            Row<LureInitialProfile>("LureInitialProfile.LureInitialProfile", lure.InitialProfile),
            Row<LureInitialProfile>("LureInitialProfile.LureInitialRarityProfile", lure.InitialRarityProfile), [], []);
        var growth = Row<LurePowerProgression>("LurePowerProgression.PowerProgressionProfiles", lure.PowerProgressionProfile);
        var power = new Total<LurePowerRow>(
            Row<PowerProfileContent>("LureInitialPowerProfile.LureInitialPowerProfile", lure.InitialPowerProfile),
            Row<PowerProfileContent>("LureInitialPowerProfile.LureInitialPowerRarityProfile", lure.InitialPowerRarityProfile),
            growth.ReachedAt(lure.Level),
            Row<LurePowerProgression>("LurePowerProgression.PowerProgressionRarityProfiles", lure.PowerProgressionRarityProfile).ReachedAt(lure.Level));
        var extra1 = Extra(
            "Extra1", lure.Extra1InitialPowerProfile, lure.Extra1InitialPowerRarityProfile,
            lure.Extra1PowerProgressionProfile, lure.Extra1PowerProgressionRarityProfile);
        var extra2 = Extra(
            "Extra2", lure.Extra2InitialPowerProfile, lure.Extra2InitialPowerRarityProfile,
            lure.Extra2PowerProgressionProfile, lure.Extra2PowerProgressionRarityProfile);

        // A family's place in the lure's list decides which of the powers it gets; from the sixth on there is none.
        LurePower[] powers =
        [
            new() { Radial = power.Of(row => row.Family1Radial), Directed = power.Of(row => row.Family1Directed) },
            new() { Radial = power.Of(row => row.Family2Radial), Directed = power.Of(row => row.Family2Directed) },
            new() { Radial = power.Of(row => row.Family3Radial), Directed = power.Of(row => row.Family3Directed) },
            new() { Radial = extra1.Of(row => row.Radial), Directed = extra1.Of(row => row.Directed) },
            new() { Radial = extra2.Of(row => row.Radial), Directed = extra2.Of(row => row.Directed) },
        ];
        var byFamily = new Dictionary<string, LurePower>();
        foreach (var (place, family) in lure.AllFishFamilies.Index())
            byFamily.TryAdd(LureStats.GetNormalizedFishName(family), powers.ElementAtOrDefault(place) ?? new());

        lure.SetGearMaxlevel(growth.ProfileValues.Count);
        return lure.SetStats(new()
        {
            Range = new() { Radial = general.Of(row => row.RangeRadial) },
            WaveFrequency = general.Of(row => row.WaveFrequency),
            HookBonus = new() { Distance = general.Of(row => row.HookBonusDistance), Stamina = general.Of(row => row.HookBonusStamina) },
            Endurance = endurance.Endurance,
            PowerByFishFamily = byFamily,
        });

        Total<LureExtraPowerRow> Extra(string name, string initial, string initialRarity, string progression, string progressionRarity) => new(
            Row<ExtraInitialPowerContent>($"LureExtraInitialPower.{name}", initial),
            Row<ExtraInitialPowerContent>($"LureExtraInitialPower.{name}Rarity", initialRarity),
            Row<LureExtraPowerProgression>($"LureExtraPowerProgression.{name}Power", progression).ReachedAt(lure.Level),
            Row<LureExtraPowerProgression>($"LureExtraPowerProgression.{name}PowerRarity", progressionRarity).ReachedAt(lure.Level));

        TRow Row<TRow>(string table, string id) where TRow : class => catalogue.Get<ProfileTable<TRow>>(table).Find(id) ?? throw NoRow(lure, table);
    }

    /// <summary>A copy of a rod, line or reel at another level, with the statistics that it has there; null for other gear.</summary>
    public static Equipment? GetGearAttributes(GearBase gear, int level, ICatalogue catalogue)
    {
        var copy = (gear as Equipment)?.AtLevel(level);
        if (copy is not null) SetEquipmentStats(copy, catalogue);
        return copy;
    }

    /// <summary>A copy of a lure at another level, with the statistics that it has there.</summary>
    public static Lure GetLureAttributes(Lure lure, int level, HookPhaseConfigsDto hookPhase, ICatalogue catalogue)
    {
        var copy = lure.AtLevel(level);
        SetLureStats(copy, hookPhase, catalogue);
        return copy;
    }

    static InvalidDataException NoRow(GearBase gear, string profile) => new($"{profile} is null. Gear: {gear.Name}");

    /// <summary>The rows that add up to a stat: what the gear starts with, what its rarity adds, and the steps it has reached.</summary>
    readonly struct Total<TRow>(TRow initial, TRow rarity, IEnumerable<TRow> reached, IEnumerable<TRow> reachedByRarity)
    {
        public float Of(Func<TRow, float> stat) => stat(initial) + stat(rarity) + reached.Sum(stat) + reachedByRarity.Sum(stat);
    }
}
