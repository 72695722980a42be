/*
 * Checks how the statistics of gear are added up from profile tables. A piece of gear names its
 * profiles by id; the starting values, the rarity's share and the steps reached at its level are
 * summed and stored on the gear. Equipment and lures take different paths, and SetGearStats runs
 * over a mixed list, dropping and reporting what can't be worked out. The tests share one
 * catalogue built by MakeCatalogue, whose numbers are chosen so that a wrong row or a missed step
 * changes the sum.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class GearStatisticsTests
{
    /// <summary>
    /// Endurance is looked up for the exact level, unlike the profile steps, which add up. The rows
    /// stand out of order, and a level without a row, such as 9, makes the lure fail.
    /// </summary>
    static readonly HookPhaseConfigsDto HookPhase = new()
    {
        LureEndurance = new() { Rare = [new() { Level = 3, Endurance = 15 }, new() { Level = 2, Endurance = 12 }] },
    };

    static readonly Catalogue Catalogue = MakeCatalogue();

    [Theory]
    [InlineData("steps up to the level count, wherever they stand", 3, 10 + 1 + 2 + 4)]
    [InlineData("below every step", 0, 10)]
    [InlineData("above every step", 9, 10 + 1 + 2 + 4 + 8)]
    public void Equipment_grows_by_the_steps_it_has_reached(string why, int level, float force)
    {
        var rod = new Rod { GearType = GearType.Rod, InitialProfile = "base", ProgressionProfile = "grow", Level = level };
        // At level 3 the base of 10 gains the steps for levels 1, 2 and 3, which are 1, 2 and 4,
        // making 17. Level 9 gains the fourth step too, making 25. MaxLevel comes from the profile
        // and is 4 whatever the present level.
        var stats = LiveOpsInventoryUtility.SetEquipmentStats(rod, Catalogue);
        Assert.True((stats.PlayerForce, stats.Strength, rod.MaxLevel) == (force, 5, 4), why);
        // The result is the very object kept on the rod, so a change to one shows in the other.
        Assert.Same(stats, rod.Stats);
    }

    [Fact]
    public void A_line_also_has_what_its_rarity_adds()
    {
        var line = new Line { GearType = GearType.Line, InitialProfile = "base", ProgressionProfile = "grow", InitialRarityProfile = "epic", Level = 1 };
        // 10 from the base profile, 100 from the "epic" row of the line rarity table and 1 from
        // the step at level 1.
        Assert.Equal(10 + 100 + 1, LiveOpsInventoryUtility.SetEquipmentStats(line, Catalogue).PlayerForce);
    }

    [Fact]
    public void A_lure_has_power_by_the_place_of_each_family()
    {
        // Families and extra families form one sequence of places: the first three read the
        // Family1 to Family3 columns, the next two read the Extra1 and Extra2 tables. The sixth,
        // Tarpon, has no table and gets zero. The last name is the first one again once case and
        // spaces are gone, and must not overwrite its power.
        var lure = MakeLure(level: 2, ["Yellow Perch", "Bass"], ["Snook", "Cobia", "Pacu", "Tarpon", "yellowperch"]);
        var stats = LiveOpsInventoryUtility.SetLureStats(lure, HookPhase, Catalogue);

        // Yellow perch has 10 + 1 from the starting tables, 0.25 + 0.25 from the steps up to level
        // 2 and 1000 from the rarity step at 0. Cobia has 40 + 3 + 1 and Pacu 50 + 4 + 1.
        Assert.Equal(
            ["yellowperch 1011.5/1", "bass 22/2", "snook 33/3", "cobia 44/4", "pacu 55/5", "tarpon 0/0"],
            stats.PowerByFishFamily.Select(family => FormattableString.Invariant($"{family.Key} {family.Value.Radial}/{family.Value.Directed}")));
        // Each value is the sum of profile "a" and rarity profile "b", such as a radial range of 4
        // + 2.
        Assert.Equal((6f, 0.75f, 0.5f, 3f), (stats.Range.Radial, stats.WaveFrequency, stats.HookBonus.Distance, stats.HookBonus.Stamina));
        Assert.Equal((12, 3), (stats.Endurance, lure.MaxLevel));
    }

    [Fact]
    public void A_copy_at_another_level_leaves_the_gear_as_it_is()
    {
        var lure = MakeLure(level: 2, ["Bass"], []);
        // The lure needs statistics of its own first, so that the later check can show that making
        // the copy left them alone.
        LiveOpsInventoryUtility.SetLureStats(lure, HookPhase, Catalogue);
        var grown = LiveOpsInventoryUtility.GetLureAttributes(lure, 3, HookPhase, Catalogue);
        Assert.Equal((2, 12), (lure.Level, lure.Stats!.Endurance));
        Assert.Equal((3, 15), (grown.Level, grown.Stats!.Endurance));
        // Level 3 also reaches the step of 500 that level 2 did not, on top of the 1011.5 it had.
        Assert.Equal(1000 + 11.5f + 500, grown.Stats.PowerByFishFamily["bass"].Radial);
        // Without the hook phase settings there is no endurance to look up, and this method
        // answers null for a lure.
        Assert.Null(LiveOpsInventoryUtility.GetGearAttributes(lure, 3, Catalogue));
    }

    [Fact]
    public void Gear_without_profiles_costs_only_itself()
    {
        GearBase good = new Reel { GearType = GearType.Reel, InitialProfile = "base", ProgressionProfile = "grow", Level = 1 };
        // Each of these lacks one thing: a starting profile, a progression profile, a line's
        // rarity profile, or endurance for its level. They go before the good reel, so one failure
        // must not end the run.
        GearBase[] bad =
        [
            new Reel { Name = "Old reel", GearType = GearType.Reel, InitialProfile = "gone", ProgressionProfile = "grow" },
            new Reel { Name = "Odd reel", GearType = GearType.Reel, InitialProfile = "base", ProgressionProfile = "gone" },
            new Line { Name = "Bare line", GearType = GearType.Line, InitialProfile = "base", ProgressionProfile = "grow", InitialRarityProfile = "gone" },
            MakeLure(level: 9, ["Bass"], []),
        ];
        var told = new List<string>();
        Assert.Equal([good], LiveOpsInventoryUtility.SetGearStats([.. bad, good], HookPhase, Catalogue, told.Add));
        // Only the end of each message is compared. The 12 is the length of "statistics. ", which
        // skips the text up to the reason.
        Assert.Equal(
            [
                "InitialProfile is null. Gear: Old reel",
                "ProgressionProfile is null. Gear: Odd reel",
                "InitialRarityProfile is null. Gear: Bare line",
                "No endurance for a Rare lure at level 9. Gear: Test lure",
            ], told.Select(line => line[(line.IndexOf("statistics. ") + 12)..]));
    }

    /// <summary>
    /// Profile "a" holds the plain values and "b" the share of the rarity, for the lure itself and
    /// for both extra places. A test that changes the catalogue's ids must change these names as
    /// well.
    /// </summary>
    static Lure MakeLure(int level, List<string> families, List<string> extra) => new()
    {
        Name = "Test lure", GearType = GearType.Lure, Rarity = Rarity.Rare, Level = level, FishFamilies = families, ExtraFishFamilies = extra,
        InitialProfile = "a", InitialRarityProfile = "b", InitialPowerProfile = "a", InitialPowerRarityProfile = "b",
        PowerProgressionProfile = "a", PowerProgressionRarityProfile = "b",
        Extra1InitialPowerProfile = "a", Extra1InitialPowerRarityProfile = "b", Extra1PowerProgressionProfile = "a", Extra1PowerProgressionRarityProfile = "b",
        Extra2InitialPowerProfile = "a", Extra2InitialPowerRarityProfile = "b", Extra2PowerProgressionProfile = "a", Extra2PowerProgressionRarityProfile = "b",
    };

    /// <summary>
    /// Equipment tables carry the full content ids under which they are looked up, while the lure
    /// tables get theirs from Table. Rows and steps are deliberately unsorted, or preceded by
    /// another row, so that taking the first or stopping early gives wrong sums.
    /// </summary>
    static Catalogue MakeCatalogue()
    {
        var catalogue = new Catalogue(
            new EquipmentInitialProfileContent
            {
                ContentId = "EquipmentInitialProfile.LineRarityInitialProfile",
                InitialProfiles = [new() { Id = "epic", PlayerForce = 100 }],
            },
            Table("LureInitialProfile", new LureInitialProfileContent
            {
                Profiles = [new() { Id = "a", RangeRadial = 4, WaveFrequency = 0.5f, HookBonusStamina = 1, HookBonusDistance = 0.25f }],
            }),
            Table("LureInitialRarityProfile", new LureInitialProfileContent
            {
                Profiles = [new() { Id = "b", RangeRadial = 2, WaveFrequency = 0.25f, HookBonusStamina = 2, HookBonusDistance = 0.25f }],
            }),
            Table("LureInitialPowerProfile", new LureInitialPowerProfileContent
            {
                InitialPowerProfiles =
                [
                    new()
                    {
                        // The three families have different numbers, so reading the column of
                        // another place shows at once.
                        Id = "a", Family1Radial = 10, Family1Directed = 1, Family2Radial = 22, Family2Directed = 2, Family3Radial = 33, Family3Directed = 3,
                    },
                ],
            }),
            Table("LureInitialPowerRarityProfile", new LureInitialPowerProfileContent { InitialPowerProfiles = [new() { Id = "b", Family1Radial = 1 }] }),
            Table("PowerProgressionProfiles", new LurePowerProgressionContent
            {
                Profiles =
                [
                    new()
                    {
                        // Attractiveness is the level at which a step starts to count. At level 2
                        // the 500 stays out although it is listed first.
                        Id = "a",
                        ProfileValues =
                        [
                            new() { Attractiveness = 3, Family1Radial = 500 },
                            new() { Attractiveness = 1, Family1Radial = 0.25f },
                            new() { Attractiveness = 2, Family1Radial = 0.25f },
                        ],
                    },
                ],
            }),
            Table("PowerProgressionRarityProfiles", new LurePowerProgressionContent
            {
                Profiles = [new() { Id = "b", ProfileValues = [new() { Attractiveness = 0, Family1Radial = 1000 }] }],
            }));
        foreach (var type in new[] { GearType.Rod, GearType.Line, GearType.Reel })
        {
            // "other" stands before "base", so the row must be found by its id and not by its
            // position.
            catalogue.Add(new EquipmentInitialProfileContent
            {
                ContentId = $"EquipmentInitialProfile.{type}InitialProfile",
                InitialProfiles = [new() { Id = "other" }, new() { Id = "base", PlayerForce = 10, Strength = 5 }],
            });
            catalogue.Add(new EquipmentProgressionProfileContent
            {
                ContentId = $"EquipmentProgressionProfile.{type}ProgressionProfile",
                Profiles =
                [
                    new()
                    {
                        // The forces 1, 2, 4 and 8 give a different sum for each set of steps, so
                        // a wrong total tells which steps were counted.
                        Id = "grow",
                        ProfileValues =
                        [
                            new() { GearLevel = 3, PlayerForce = 4 }, new() { GearLevel = 1, PlayerForce = 1 },
                            new() { GearLevel = 2, PlayerForce = 2 }, new() { GearLevel = 4, PlayerForce = 8 },
                        ],
                    },
                ],
            });
        }
        // Both extra places use the ids "a" and "b" but different numbers: radial 40 and 50,
        // directed 4 and 5. Reading one place's table for the other would change the expected
        // power.
        foreach (int extra in new[] { 1, 2 })
        {
            catalogue.Add(Table($"Extra{extra}", new LureExtraInitialPowerContent
            {
                InitialPowerProfiles = [new() { Id = "a", Radial = 30 + 10 * extra, Directed = 3 + extra }],
            }));
            catalogue.Add(Table($"Extra{extra}Rarity", new LureExtraInitialPowerContent
            {
                InitialPowerProfiles = [new() { Id = "b", Radial = 2 + extra }],
            }));
            // The step of 1 counts from level 2 and the step of 7 only from level 3.
            catalogue.Add(Table($"Extra{extra}Power", new LureExtraPowerProgressionContent
            {
                Profiles = [new() { Id = "a", ProfileValues = [new() { Attractiveness = 2, Radial = 1 }, new() { Attractiveness = 3, Radial = 7 }] }],
            }));
            // A progression profile without steps is valid and adds nothing.
            catalogue.Add(Table($"Extra{extra}PowerRarity", new LureExtraPowerProgressionContent { Profiles = [new() { Id = "b" }] }));
        }
        return catalogue;

        static Content Table(string name, Content table)
        {
            // The part before the dot is the name registered for exactly this type of content.
            // First throws if the type has no name in ContentTypes, so a new kind of table must be
            // registered before it is used here.
            table.ContentId = $"{ContentTypes.ByName.First(type => type.Value == table.GetType()).Key}.{name}";
            return table;
        }
    }
}
