/*
 * Checks the rules that settings objects apply to their own data: prices that rise with each
 * attempt, the oldest version allowed, the parameters of advertisements, and the cost of gear
 * upgrades. The settings are built in place or read from a line of JSON, and each test asks them
 * one question.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class ConfigurationTests
{
    [Theory]
    [InlineData(1, 10)]
    [InlineData(3, 40)]
    [InlineData(10, 40)]
    public void The_last_price_of_a_try_again_holds_on(int attempt, int cost)
    {
        // Attempts count from 1, so attempt 3 takes the third price, and later ones keep it. A
        // system without prices costs 0.
        Assert.Equal(cost, new TryAgainSystem { Cost = [10, 20, 40] }.CostPerAttempt(attempt));
        Assert.Equal(0, new TryAgainSystem().CostPerAttempt(attempt));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(11)]
    public void There_are_ten_try_agains(int attempt) =>
        Assert.StartsWith("Must be between 1 and 10", Assert.Throws<ArgumentOutOfRangeException>(() => new TryAgainSystem().CostPerAttempt(attempt)).Message);

    [Fact]
    public void A_re_roll_costs_what_its_journal_says()
    {
        var configs = new QuestConfigsDto { WeeklyConfig = new() { RefreshCostsHC = [10, 20, 40] }, DailyConfig = new() { RefreshCostsHC = [1] } };
        // Here attempts count from 0, unlike the try agains above: attempt 1 takes the second
        // price, 20. Past the end the last price holds.
        Assert.Equal(20, configs.RefreshCostPerAttemptInHC(QuestJournalType.Weekly, 1));
        Assert.Equal(40, configs.RefreshCostPerAttemptInHC(QuestJournalType.Weekly, 5));
        // A story journal has no costs of its own here and gets those of the daily one.
        Assert.Equal(1, configs.RefreshCostPerAttemptInHC(QuestJournalType.Story, 5));
        // Without a list of soft currency costs there is no price to fall back on, so the call
        // throws instead of answering 0.
        Assert.Throws<InvalidOperationException>(() => configs.RefreshCostPerAttemptInSC(QuestJournalType.Daily, 0));
    }

    [Theory]
    [InlineData(Platform.Android, "1.9.7", true)]
    [InlineData(Platform.Android, "1.10.0", false)]
    [InlineData(Platform.Android, "1.11.0", false)]
    [InlineData(Platform.Android, "1.1.0", true)]
    [InlineData(Platform.IPhonePlayer, "0.1.0", false)]
    [InlineData(Platform.LinuxPlayer, "0.1.0", false)]
    public void Only_a_version_that_is_too_old_needs_an_update(Platform platform, string version, bool needed)
    {
        // The minimum is a JSON number, but 1.10 has to mean minor version 10. Read as a plain
        // number it would become 1.1, and 1.9.7 would pass as new enough. The 0 for Apple, and the
        // lack of an entry for Linux, ask for no update.
        var status = WireJson.Read<GameStatusConfigDto>("""{"Version":{"Android":1.10,"Apple":0}}""");
        Assert.Equal(needed, status.NeedUpdate(platform, Version.Parse(version), out _));
    }

    [Fact]
    public void The_parameters_of_an_ad_mean_what_its_place_says()
    {
        // The type of the place decides how the text parameters are read: a flag and an amount for
        // tickets, a single number for the speed-up. The space before True must not spoil the
        // parsing.
        var money = Assert.IsType<AdsCurrencyParam>(new AdsPlacement { PlacementType = "STORE_TICKETS", ExtraParams = [" True", "5"] }.ParamObject);
        Assert.Equal((true, 5), (money.IsFreeAvailable, money.RewardAmount));
        Assert.Equal(600, new AdsPlacement { PlacementType = "LOOTBOX_SPEEDUP", ExtraParams = ["600"] }.ParamObject);
        // Null answers both for a parameter that is missing and for a place that takes none.
        Assert.Null(new AdsPlacement { PlacementType = "LOOTBOX_SPEEDUP" }.ParamObject);
        Assert.Null(new AdsPlacement { PlacementType = "LINE_BREAK_RETRY", ExtraParams = ["1"] }.ParamObject);
    }

    [Fact]
    public void The_first_row_of_an_upgrade_table_counts()
    {
        // Both rows have the same rarity and level. The first one wins, so the order of the table
        // matters.
        var configs = new GearUpgradeConfigsDto(
            [new() { Rarity = Rarity.Rare, Level = 3, XpGain = 1 }, new() { Rarity = Rarity.Rare, Level = 3, XpGain = 2 }], []);
        Assert.Equal(1, configs.GetUpgradeCost(Rarity.Rare, 3).XpGain);
        Assert.Equal("Upgrade cost not found for Epic and level 3",
            Assert.Throws<InvalidOperationException>(() => configs.GetUpgradeCost(Rarity.Epic, 3)).Message);
    }
}
