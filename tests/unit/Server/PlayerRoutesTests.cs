using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>What a player owns and does outside of trips, on the game's own content.</summary>
public sealed class PlayerRoutesTests : IDisposable
{
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    readonly TestServer server = new(Content);
    TestPlayer player = null!;

    public void Dispose() => server.Dispose();

    async Task<PlayerDataDto> Join(bool developer = false)
    {
        player = await server.Join(developer);
        return await Ask<PlayerDataDto>("Login", new { deviceInfo = new DeviceInfo() });
    }

    Task<T> Ask<T>(string route, object? arguments = null) => player.Ask<T>("PlayerMicroService", route, arguments);

    async Task<T> Open<T>(string route, object? arguments = null)
    {
        var answer = await Ask<BackendResponse<T>>(route, arguments);
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    async Task<List<OwnedItem>> Items(string kind) => await player.Hosted<IHostedInventory>().GetItems([$"items.{kind}"]);

    async Task<long> Balance(KestroCurrency currency) =>
        (await player.Hosted<IHostedInventory>().GetBalances([ContentIdFinder.Currency(currency)])).Values.Single();

    static async Task Refused(ResponseStatusType status, Func<Task> request) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(request)).Status);

    [Fact]
    public async Task A_new_player_can_cast_at_once_and_is_the_same_after_a_restart()
    {
        var first = await Join();
        Assert.Equal(CustomSetSlots.Needed.Order(), first.CustomSetSlots!.CurrentSet.CustomSet.Keys.Order());
        Assert.Equal(4, first.AvatarCustomization.Count);
        Assert.Equal(2, FishingTripUtility.FishingSlotsUnlocked(first.UnlockedFeaturesAmount));
        server.Restart();
        Assert.Equal(WireJson.Write(first), WireJson.Write(await Ask<PlayerDataDto>("Login", new { deviceInfo = new DeviceInfo() })));
        Assert.Equal(Content.NewPlayer.SC, await Balance(KestroCurrency.Soft));
    }

    [Fact]
    public async Task Merging_uses_up_gear_that_no_set_holds()
    {
        var me = await Join(developer: true);
        var held = me.CustomSetSlots!.CurrentSet.CustomSet[GearType.Rod];
        var inventory = player.Hosted<IHostedInventory>();
        await inventory.Update(new() { Add = [.. Enumerable.Repeat(new ItemAddition { ContentId = $"items.Rod.{held.Id}" }, 3)], Currencies = [new() { CurrencyId = "currency.Soft", Amount = 10_000 }] });
        var spare = (await Items("Rod")).Where(rod => rod.InstanceId != held.InstanceId).Select(rod => (held.Id, rod.InstanceId)).ToList();

        await Refused(ResponseStatusType.Invalid_Operation, () => Merge(spare[0], [(held.Id, held.InstanceId)]));
        await Refused(ResponseStatusType.Invalid_Operation, () => Merge(spare[0], [spare[0]]));
        await Refused(ResponseStatusType.Invalid_Operation, () => Merge(spare[0], [(held.Id, 12345)]));
        Assert.Equal(4, (await Items("Rod")).Count);
        long soft = await Balance(KestroCurrency.Soft);
        await Merge((held.Id, held.InstanceId), spare);
        var rod = Assert.Single(await Items("Rod"));
        Assert.True(int.Parse(rod.Properties["Level"]) > 1);
        Assert.True(await Balance(KestroCurrency.Soft) < soft);
        Assert.True((await Open<ProgressionSystemResponseDto>("AddXpOnUpgradeGear")).AmountXpEarned > 0);
        Assert.Equal(0, (await Open<ProgressionSystemResponseDto>("AddXpOnUpgradeGear")).AmountXpEarned);

        Task Merge((string, long) upgradeItem, List<(string, long)> mergeItems) => Open<NotificationListDto>("MergeItems", new { upgradeItem, mergeItems });
    }

    [Fact]
    public async Task Daily_presents_are_given_once_a_day_and_wait_when_the_week_is_over()
    {
        await Join();
        for (int day = 1; day <= 3; day++)
        {
            Assert.Equal(day, (await Visit()).Streak);
            Assert.True((await Open<CollectDailyLoginRewardsResponse>("CollectDailyLoginRewards")).HasCollectedRewards);
            Assert.Equal(day, (await Visit()).Streak);
            Assert.False((await Open<CollectDailyLoginRewardsResponse>("CollectDailyLoginRewards")).HasCollectedRewards);
            server.Running.Clock.Advance(TimeSpan.FromDays(1));
        }
        await Visit(); // the fourth day isn't collected
        server.Running.Clock.Advance(TimeSpan.FromDays(2));
        var late = await Visit();
        Assert.Equal((5, 1), (late.Streak, late.BreaksUsed));
        server.Running.Clock.Advance(TimeSpan.FromDays(9));
        var newWeek = await Visit();
        Assert.Equal(1, newWeek.Streak);
        Assert.NotEqual("ID_WeeklyLogin_0", newWeek.DailyLoginRewardsId);
        Assert.True((await Open<CollectDailyLoginRewardsResponse>("CollectLastWeekDailyLoginRewards")).HasCollectedRewards);
        Assert.False((await Open<CollectDailyLoginRewardsResponse>("CollectLastWeekDailyLoginRewards")).HasCollectedRewards);

        async Task<PlayerDailyLogin> Visit() => (await Open<DailyLoginResponse>("DailyLogin")).PlayerDataDto.DailyLogin!;
    }

    [Fact]
    public async Task A_bought_box_opens_once()
    {
        await Join(developer: true);
        string box = Content.Sold.First(item => item.ContentId.StartsWith("items.GearBox.", StringComparison.Ordinal) && !item.Name.Contains("osmetic")).Id;
        await Refused(ResponseStatusType.Invalid_Operation, () => Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = box }));
        await player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = $"items.GearBox.{box}" }] });
        var opened = await Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = box });
        Assert.Equal(opened.Reward.RewardDto.RewardList!.Length, opened.Reward.NotificationListDto.Items.Count);
        await Refused(ResponseStatusType.Invalid_Operation, () => Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = box }));
    }

    [Fact]
    public async Task What_a_cheater_asks_for_is_refused_and_changes_nothing()
    {
        await Join();
        long other = player.Id;
        await Join();
        await Refused(ResponseStatusType.Forbidden, () => Ask<PlayerDataDto>("GetPlayerData", new { playerId = other }));
        await Refused(ResponseStatusType.Forbidden, () => Ask<bool>("SavePlayerData", new { jsonData = "{}" }));
        await Refused(ResponseStatusType.Forbidden, () => Ask<object>("AddPlayerCurrencies", new { soft = 5L, hard = 0L, tickets = 0L }));
        await Refused(ResponseStatusType.Forbidden, () => Open<NotificationListDto>("GrantItemToPlayer", new { itemContentId = "items.Rod.ID_Rod_1" }));
        await Refused(ResponseStatusType.Forbidden, () => Open<ProgressionSystemResponseDto>("AddXp", new { amount = 1000 }));
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = -5 }));
        await Refused(ResponseStatusType.No_Currency, () => Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = 1_000_000 }));
        await Refused(ResponseStatusType.Cosmetic_Not_Inventory, () => Open<PlayerDataDto>("SaveAvatarCustomization", new { customization = new List<(CosmeticType, string)> { (CosmeticType.HeadSkin, "ID_HeadSkin_9") } }));
        await Refused(ResponseStatusType.PlayerChangeName_MinLength, () => Open<ChangePlayerNameResponse>("ChangeName", new { newName = "x" }));
        Assert.Equal((Content.NewPlayer.SC, Content.NewPlayer.HC), (await Balance(KestroCurrency.Soft), await Balance(KestroCurrency.Hard)));
        await Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = 2 });
        Assert.Equal((Content.NewPlayer.SC + 20, Content.NewPlayer.HC - 2), (await Balance(KestroCurrency.Soft), await Balance(KestroCurrency.Hard)));
    }
}
