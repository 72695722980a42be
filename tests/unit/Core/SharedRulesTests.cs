/*
 * Pins the rules for scoring a catch, earning experience, choosing a slot, paying a tier and
 * checking locks, along with the helpers that read ids, text and feature switches. Most tests are
 * tables of inputs and expected results, so a changed boundary or fallback shows up as a single
 * failing row. The scoring and experience tests share one small configuration whose round
 * multipliers let each expected number be worked out by hand.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class SharedRulesTests
{
    /// <summary>
    /// Shared by the score and experience tables, so changing a number here means recalculating the
    /// rows of both.
    /// </summary>
    static readonly GlobalConfigsDto Configs = new()
    {
        ScoreSystem = new()
        {
            FishRarityFactor = new() { Common = 10, Legendary = 400 },
            TimeFactor = new() { Fast = 1.5f, Standard = 1, Slow = 0.5f, TooSlow = 0.25f },
            SpeedRange = new() { Fast = 20, Standard = 40, Slow = 60 },
        },
        ExperienceSystem = new() { CommonFishXPMultiplier = 1, LegendaryFishXPMultiplier = 3, BasicModeXPMultiplier = 0.5f, BasicModeScoreMultiplier = 0.5f },
    };

    /// <summary>
    /// Score is weight times the speed factor plus the rarity factor, halved outside expert mode.
    /// At 20 seconds, 1000 * 1.5 + 10 = 1510. At 61 seconds, 1000 * 0.25 + 400 = 650, or 325 in
    /// basic mode. The speed limits are inclusive: 20 still counts as fast and 60 as slow.
    /// </summary>
    [Theory]
    [InlineData(20, FishRarityType.Common, true, 1510)]
    [InlineData(21, FishRarityType.Common, true, 1010)]
    [InlineData(60, FishRarityType.Legendary, true, 900)]
    [InlineData(61, FishRarityType.Legendary, true, 650)]
    [InlineData(61, FishRarityType.Legendary, false, 325)]
    public void A_catch_scores_by_weight_speed_and_rarity(int seconds, FishRarityType rarity, bool expert, int score)
    {
        var fish = new FishSpawnDataDto { Weight = 1000, FishRarity = rarity };
        Assert.Equal(score, FishingTripUtility.CalculateFishScore(fish, seconds, Configs, expert));
        // This family scores a flat 500 in every row, whatever the time, rarity or mode.
        fish.FishFamily = FishFamilyType.FTUE2;
        Assert.Equal(500, FishingTripUtility.CalculateFishScore(fish, seconds, Configs, expert));
    }

    /// <summary>
    /// The rows fit base * rarity multiplier * (1 + score / 1000) * mode * factor. For the
    /// legendary fish that is 20 * 3 * 1.5 = 90; in basic mode the 0.5 is cancelled by the factor
    /// of 2.
    /// </summary>
    [Theory]
    [InlineData(FishRarityType.Common, 0, true, 1, 20)]
    [InlineData(FishRarityType.Common, 1000, true, 1, 40)]
    [InlineData(FishRarityType.Legendary, 500, true, 1, 90)]
    [InlineData(FishRarityType.Legendary, 500, false, 2, 90)]
    public void A_catch_teaches_by_family_rarity_and_score(FishRarityType rarity, int score, bool expert, int factor, int xp) =>
        Assert.Equal(xp, FishingTripUtility.CalculateCatchXp(20, rarity, score, Configs.ExperienceSystem, expert, factor));

    /// <summary>
    /// A free unlocked slot is taken first, at the index after the filled ones. Otherwise the
    /// lowest score is replaced, the first one on a tie, and only by a strictly higher score: 21
    /// beats 20, but 20 does not. With no slot unlocked the answer is -1.
    /// </summary>
    [Theory]
    [InlineData("", 2, 5, 0)]
    [InlineData("30", 2, 5, 1)]
    [InlineData("30 20 20", 3, 21, 1)]
    [InlineData("30 20 20", 3, 20, -1)]
    [InlineData("30 50 20", 3, 60, 2)]
    [InlineData("", 0, 60, -1)]
    public void A_catch_takes_a_free_slot_or_the_lowest_that_it_beats(string scores, int unlocked, int score, int expected)
    {
        var slots = scores.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(text => new FishingSlotDto { Score = int.Parse(text) }).ToList();
        Assert.Equal(expected, FishingTripUtility.FindSlotForCatch(slots, unlocked, score));
    }

    /// <summary>
    /// The box replaces the money only on the free side; the other side still pays 70 when a box is
    /// set.
    /// </summary>
    [Theory]
    [InlineData("", true, 70)]
    [InlineData("ID_Gearbox_1", true, 0)]
    [InlineData("ID_Gearbox_1", false, 70)]
    public void A_tier_pays_money_or_a_box(string box, bool free, int expected) =>
        Assert.Equal(expected, FishingTripUtility.SoftCurrencyOfTier(new() { SoftCurrency = 70, TimedGearBoxId = box }, free));

    [Fact]
    public void A_destination_opens_with_its_first_spot()
    {
        // The list has no entry for the destination itself: one unlocked spot is enough to open
        // it, while its other spots stay locked.
        string[] unlocked = ["FishingSlot", "FishingDestination.1_Spot.2"];
        Assert.False(FishingTripUtility.IsLockedDestination(unlocked, "FishingDestination.1"));
        Assert.True(FishingTripUtility.IsLockedDestination(unlocked, "FishingDestination.12"));
        Assert.False(FishingTripUtility.IsLockedSpot(unlocked, "1", "2"));
        Assert.True(FishingTripUtility.IsLockedSpot(unlocked, "1", "1"));
    }

    /// <summary>
    /// Rod is also the gear type returned for ids that are no gear, so it can't be used to tell
    /// whether an id is a rod. Matching is case-sensitive, as the lowercase gearbox row shows.
    /// </summary>
    [Theory]
    [InlineData("ID_Rod_1", GearType.Rod, StoreProductType.Rod)]
    [InlineData("ID_Line_0_3", GearType.Line, StoreProductType.Line)]
    [InlineData("ID_Consumable_Shield1", GearType.Rod, StoreProductType.Consumable)]
    [InlineData("ID_Gearbox_1", GearType.Rod, StoreProductType.GearBox)]
    [InlineData("ID_gearbox_1", GearType.Rod, StoreProductType.None)]
    [InlineData("nothing", GearType.Rod, StoreProductType.None)]
    public void An_items_id_names_its_type(string id, GearType gear, StoreProductType product) =>
        Assert.Equal((gear, product), (StoreUtility.GetGearType(id), StoreUtility.FindProductType(id)));

    [Fact]
    public void What_cannot_be_read_gives_the_default()
    {
        // A number with trailing letters is rejected whole, not read as 12.
        Assert.Equal([12, 7, 7], new[] { "12", "12a", "" }.Select(text => Util.ConvertStringToInt(text, 7)));
        // Case and surrounding spaces are ignored. Since the default is true, only "false" shows
        // that a readable value overrides it.
        Assert.Equal([true, true, false, true], new[] { " TRUE ", "yes", "false", null }.Select(text => Util.ConvertStringToBool(text, true)));
        // Enums are read by exact name or by number; a name in the wrong case gives the default.
        Assert.Equal([FeatureType.Store, FeatureType.Store, default], new[] { "Store", "3", "store" }.Select(Util.ParseEnum<FeatureType>));
        // The type of the default decides how the text is read.
        Assert.Equal((true, 5, "text"), (Util.ConvertStringTo("true", false), Util.ConvertStringTo("five", 5), Util.ConvertStringTo("text", "")));
        Assert.Equal([1000, 0], new[] { "Thu, 01 Jan 1970 00:00:01 GMT", "yesterday" }.Select(Util.GetMillisFromServerTime));
        // An unknown symbol falls back to soft currency.
        Assert.Equal((KestroCurrency.Hard, KestroCurrency.Soft),
            (StoreUtility.ConvertStringSymbolToCurrency("currency.Hard"), StoreUtility.ConvertStringSymbolToCurrency("currency.Shells")));
    }

    [Fact]
    public void A_feature_is_off_until_it_is_switched_on()
    {
        var toggles = WireJson.Read<ToggleableSystem>("""{"_toggleableFeatures":[{"Type":3,"Enabled":true}]}""");
        Assert.Equal((true, false), (toggles.GetFeature(FeatureType.Store), toggles.GetFeature(FeatureType.Event)));
        // Event has no entry yet, so setting it appends one, while Store's existing entry is
        // changed in place.
        toggles.SetFeature(FeatureType.Event, true);
        toggles.SetFeature(FeatureType.Store, false);
        Assert.Equal("""{"_toggleableFeatures":[{"Type":3,"Enabled":false},{"Type":8,"Enabled":true}]}""", WireJson.Write(toggles));
    }
}
