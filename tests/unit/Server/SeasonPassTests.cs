/*
 * Checks how the season pass gains experience, pays its levels, sells premium and elite, and hands
 * over to the next season. The tests bring the player to a level with Reach and to a balance with
 * Enrich, then collect through the helpers that end in Pass, which throws when the server refuses.
 * Because experience and platinum are added to what is there, the order of these calls decides
 * what each later step finds.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>The season pass as the server keeps it.</summary>
public sealed class SeasonPassTests : TripStory
{
    const string Service = "PlayerMicroService";

    async Task<T> Pass<T>(string route, object? arguments = null)
    {
        var answer = await Player.Ask<BackendResponse<T>>(Service, route, arguments);
        // Turns a refusal into an exception that carries its status, which the tests compare with
        // the one they expect.
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    Task<GetCurrentSeasonResponse> Current() => Pass<GetCurrentSeasonResponse>("GetCurrentSeason");

    Task<CollectBattlePassRewardResponse> Collect(int level) => Pass<CollectBattlePassRewardResponse>("CollectBattlePassReward", new { level });

    Task<CollectBattlePassRewardResponse> CollectAll() => Pass<CollectBattlePassRewardResponse>("CollectAllBattlePassReward");

    Task<CollectBattlePassRewardResponse> CollectPrevious() => Pass<CollectBattlePassRewardResponse>("CollectBattlePassPreviousSeasonRewards");

    /// <summary>As if fish had taught the player so much that he stands at the beginning of this level.</summary>
    async Task Reach(int level)
    {
        // The route adds experience, so only the difference to the level's threshold is sent. Call
        // it with rising levels: for one already passed the amount would be negative.
        var now = await Current();
        await Pass<PlayerSeasonDto>("BattlePassAddXp", new { xpAmount = now.Season.GetRequiredXp(level) - now.PlayerSeason.Xp, seasonId = now.Season.Id });
    }

    /// <summary>
    /// Adds to the balance rather than setting it.
    /// </summary>
    Task Enrich(int platinum) => Player.Hosted<IHostedInventory>().Update(new() { Currencies = [new() { CurrencyId = "currency.Hard", Amount = platinum }] });

    [Fact]
    public async Task A_landed_fish_teaches_for_the_pass_and_a_level_pays_once()
    {
        await Join(developer: true);
        var caught = await Catch(await Travel());
        Assert.True(caught.PlayerSeason!.Xp > 0);
        // The experience told with the catch must be what the server has kept, not just a number
        // for display.
        Assert.Equal(caught.PlayerSeason.Xp, (await Current()).PlayerSeason.Xp);

        long coins = await Balance(KestroCurrency.Soft);
        Assert.Equal(120, (await Collect(1)).Reward.SC);
        Assert.Equal(coins + 120, await Balance(KestroCurrency.Soft));
        await Refused(ResponseStatusType.BattlePass_CollectReward_AlreadyCollected, () => Collect(1));
        // Level 5 hasn't been reached, which is refused with another status than a level already
        // paid.
        await Refused(ResponseStatusType.BattlePass_CollectReward_NotAvailable, () => Collect(5));
        await Reach(4);
        await Refused(ResponseStatusType.BattlePass_CollectReward_NotAvailable, () => Collect(2)); // premium
        // The list holds all that was ever collected in this season, so level 1 from above is in
        // it; 2 and 4 are left out without premium.
        Assert.Equal([1, 3], (await CollectAll()).PlayerSeason.RewardsCollected.Select(reward => reward.Level));
        Server.Restart();
        await Refused(ResponseStatusType.BattlePass_CollectReward_AlreadyCollected, CollectAll);
    }

    [Fact]
    public async Task Premium_opens_levels_and_elite_jumps_over_fifteen()
    {
        await Join(developer: true);
        await Reach(3);
        // Elite can't be bought before premium.
        await Refused(ResponseStatusType.Invalid_Operation, () => Pass<BuyBattlePassEliteResponse>("BuyBattlePassElite"));
        var season = (await Current()).Season;
        // Whatever the player starts with, this leaves him one platinum short of both purchases.
        // Premium takes the price, EliteAdd - 1 remains, and the single platinum given further
        // down makes elite affordable and the balance exactly 0.
        await Enrich(season.Price + season.EliteAdd - 1 - (int)await Balance(KestroCurrency.Hard));
        Assert.True((await Pass<BuyBattlePassPremiumResponse>("BuyBattlePassPremium")).PlayerSeason.IsPremium);
        await Refused(ResponseStatusType.BattlePass_BuyPremium_AlreadyBought, () => Pass<BuyBattlePassPremiumResponse>("BuyBattlePassPremium"));
        // Elite answers a lack of platinum with premium's status too.
        await Refused(ResponseStatusType.BattlePass_BuyPremium_NotEnoughCurrency, () => Pass<BuyBattlePassEliteResponse>("BuyBattlePassElite"));
        await Enrich(1);
        // Level 3 and the fifteen that elite adds.
        Assert.Equal(18, (await Pass<BuyBattlePassEliteResponse>("BuyBattlePassElite")).PlayerSeason.GetLevel(season));
        Assert.Equal(0, await Balance(KestroCurrency.Hard));
        // With premium no level is left out, including those that elite jumped over.
        Assert.Equal(Enumerable.Range(1, 18), (await CollectAll()).PlayerSeason.RewardsCollected.Select(reward => reward.Level));
    }

    [Fact]
    public async Task What_a_levels_gear_box_holds_is_given_and_told()
    {
        await Join(developer: true);
        await Reach(7);
        // Counted before collecting, since the box is opened at once: its contents reach the
        // inventory, and the box itself adds no item.
        int before = (await Player.Hosted<IHostedInventory>().GetItems(null)).Count;
        var answer = await Collect(7);
        var box = Assert.Single(answer.GearBoxes);
        Assert.Equal(box.GearBoxId, Assert.Single(answer.Reward.RewardList!));
        Assert.Equal(before + box.RewardDto.RewardList!.Length, (await Player.Hosted<IHostedInventory>().GetItems(null)).Count);
    }

    [Fact]
    public async Task After_the_last_level_every_fifth_pays_once_more()
    {
        // Loaded for this test alone, because the next line changes it.
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        foreach (var pass in content.Catalogue.All<SeasonContent>()) pass.MaxLevel.LevelAmountReward = 5;
        await Join(content, developer: true);
        await Reach(50);
        // Clears all levels up to 50, so that the next answer holds just what comes after them.
        await CollectAll();
        await Reach(57);
        var answer = await CollectAll();
        // Of the levels from 51 to 57 only 55 is a fifth one, so there is one payment, recorded
        // under level 55.
        Assert.Equal((800, 1, 55), (answer.Reward.SC, answer.Reward.Tickets, answer.PlayerSeason.RewardsCollected[^1].Level));
        await Refused(ResponseStatusType.BattlePass_CollectReward_AlreadyCollected, CollectAll);
        await Reach(60);
        // Standing exactly at the beginning of level 60 is enough for the next payment.
        Assert.Equal(60, (await CollectAll()).PlayerSeason.RewardsCollected[^1].Level);
    }

    [Fact]
    public async Task A_look_at_later_seasons_with_a_wrong_clock_forgets_nothing()
    {
        await Join(developer: true);
        await Reach(3);
        var season = (await Current()).Season;
        await Enrich(season.Price);
        await Pass<BuyBattlePassPremiumResponse>("BuyBattlePassPremium");
        var now = Server.Now;
        // Each step is one season's length, and collecting at each gives the server twenty chances
        // to replace what it keeps of the player's real season.
        for (int ahead = 1; ahead <= 20; ahead++)
        {
            Server.Now = now + ahead * (season.EndDateTime - season.StartDateTime);
            await CollectPrevious();
        }
        // Back at the first time, premium and level must be as they were.
        Server.Now = now;
        var mine = (await Current()).PlayerSeason;
        Assert.Equal((true, 3), (mine.IsPremium, mine.GetLevel(season)));
    }

    [Fact]
    public async Task What_a_season_leaves_is_paid_once_when_the_next_one_runs()
    {
        await Join(developer: true);
        var first = (await Current()).Season;
        await Reach(10);
        // With no earlier season the answer is a success with an empty reward, not a refusal.
        Assert.False((await CollectPrevious()).Reward.HasAnyReward());
        // Goes to the very moment of the end, which already belongs to the next season: its start
        // is the same instant.
        Server.Running.Clock.Advance(first.EndDateTime - Server.Now);
        var next = await Current();
        Assert.Equal((first.EndDateTime, 0, true), (next.Season.StartDateTime, next.PlayerSeason.Xp, next.Season.Number != first.Number));
        // Index 9 is the tenth level, the last one reached. The two seasons must differ here, or
        // the check below couldn't tell whose cosmetic was paid.
        Assert.NotEqual(first.Levels[9].CosmeticId, next.Season.Levels[9].CosmeticId);
        var left = (await CollectPrevious()).Reward;
        Assert.Equal(260, left.SC);
        Assert.Contains(first.Levels[9].CosmeticId, left.RewardList!);
        Assert.False((await CollectPrevious()).Reward.HasAnyReward());
        // The old season records what was paid late: without premium, just the free levels up to
        // 10.
        Assert.Equal(first.Levels.Count(level => level.IsFreeLevel && level.Level <= 10),
            (await Pass<GetBattlePassSeasonResponse>("GetBattlePassSeason", new { seasonId = first.Id })).PlayerSeason.RewardsCollected.Count);
    }
}
