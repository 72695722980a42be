/*
 * Plays through what the backend offers a player between trips: login, daily presents, inventory,
 * gear sets, boxes, badges, tutorial and names. A test starts with Join, which fills the player
 * field that the other helpers read. Ask is for routes that answer with the plain value, Open for
 * those that wrap it in a BackendResponse; both end in a BackendException on refusal, which
 * Refused checks by status. Many tests follow a refusal with a look at balances or items, to show
 * that nothing was taken or given. Time is moved by advancing the clock of the running server.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>What a player owns and does outside of trips, on the game's own content.</summary>
public sealed class PlayerRoutesTests : IDisposable
{
    /// <summary>
    /// Loaded once for the class and only read by the tests, which also take many of their expected
    /// numbers from it.
    /// </summary>
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    readonly TestServer server = new(Content);
    TestPlayer player = null!;

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Each call makes another player and puts him in the player field; a test that still needs the
    /// earlier one has to keep his id first.
    /// </summary>
    async Task<PlayerDataDto> Join(bool developer = false)
    {
        player = await server.Join(developer);
        return await Ask<PlayerDataDto>("Login", new { deviceInfo = new DeviceInfo() });
    }

    Task<T> Ask<T>(string route, object? arguments = null) => player.Ask<T>("PlayerMicroService", route, arguments);

    /// <summary>
    /// Turns a failed envelope into the exception that Refused expects, so a refusal looks the same
    /// whether the route wraps its answers or not.
    /// </summary>
    async Task<T> Open<T>(string route, object? arguments = null)
    {
        var answer = await Ask<BackendResponse<T>>(route, arguments);
        return answer.IsCompletedSuccessfully() ? answer.Result! : throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    async Task<List<OwnedItem>> Items(string kind) => await player.Hosted<IHostedInventory>().GetItems([$"items.{kind}"]);

    /// <summary>
    /// One currency is asked for, so Single also fails the test if the answer holds none or
    /// several.
    /// </summary>
    async Task<long> Balance(KestroCurrency currency) =>
        (await player.Hosted<IHostedInventory>().GetBalances([ContentIdFinder.Currency(currency)])).Values.Single();

    static async Task Refused(ResponseStatusType status, Func<Task> request) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<BackendException>(request)).Status);

    [Fact]
    public async Task A_new_player_can_cast_at_once_and_is_the_same_after_a_restart()
    {
        var first = await Join();
        // Both sides are sorted, because only the set of slots matters and not the order of the
        // dictionary's keys.
        Assert.Equal(CustomSetSlots.Needed.Order(), first.CustomSetSlots!.CurrentSet.CustomSet.Keys.Order());
        Assert.Equal(4, first.AvatarCustomization.Count);
        Assert.Equal(2, FishingTripUtility.FishingSlotsUnlocked(first.UnlockedFeaturesAmount));
        server.Restart();
        // Comparing the written JSON covers the whole record at once: a field that is lost in the
        // restart, or changed by a second login, shows up here.
        Assert.Equal(WireJson.Write(first), WireJson.Write(await Ask<PlayerDataDto>("Login", new { deviceInfo = new DeviceInfo() })));
        Assert.Equal(Content.NewPlayer.SC, await Balance(KestroCurrency.Soft));
    }

    [Fact]
    public async Task Merging_uses_up_gear_that_no_set_holds()
    {
        var me = await Join(developer: true);
        var held = me.CustomSetSlots!.CurrentSet.CustomSet[GearType.Rod];
        var inventory = player.Hosted<IHostedInventory>();
        // Three more copies of the rod in the set, and coins enough to pay for the merge.
        await inventory.Update(new()
        {
            Add = [.. Enumerable.Repeat(new ItemAddition { ContentId = $"items.Rod.{held.Id}" }, 3)], Currencies = [new() { CurrencyId = "currency.Soft", Amount = 10_000 }],
        });
        // The list also holds the rod in the set, which has the same content id; only the instance
        // id tells it from the three spares.
        var spare = (await Items("Rod")).Where(rod => rod.InstanceId != held.InstanceId).Select(rod => (held.Id, rod.InstanceId)).ToList();

        // Three kinds of material are refused: a rod that a set holds, the very rod that is to be
        // upgraded, and an instance the player does not own.
        await Refused(ResponseStatusType.Invalid_Operation, () => Merge(spare[0], [(held.Id, held.InstanceId)]));
        await Refused(ResponseStatusType.Invalid_Operation, () => Merge(spare[0], [spare[0]]));
        await Refused(ResponseStatusType.Invalid_Operation, () => Merge(spare[0], [(held.Id, 12345)]));
        // One held and three spare: the refused merges have used up nothing.
        Assert.Equal(4, (await Items("Rod")).Count);
        long soft = await Balance(KestroCurrency.Soft);
        // The rod in the set may be upgraded, though it may not be used as material.
        await Merge((held.Id, held.InstanceId), spare);
        var rod = Assert.Single(await Items("Rod"));
        Assert.True(int.Parse(rod.Properties["Level"]) > 1);
        Assert.True(await Balance(KestroCurrency.Soft) < soft);
        Assert.True((await Open<ProgressionSystemResponseDto>("AddXpOnUpgradeGear")).AmountXpEarned > 0);
        // The upgrade's XP is paid out by the first call, so a second call without a new merge
        // earns 0.
        Assert.Equal(0, (await Open<ProgressionSystemResponseDto>("AddXpOnUpgradeGear")).AmountXpEarned);

        Task Merge((string, long) upgradeItem, List<(string, long)> mergeItems) => Open<NotificationListDto>("MergeItems", new { upgradeItem, mergeItems });
    }

    /// <summary>
    /// A visit moves the streak on; it does not collect the present.
    /// </summary>
    async Task<PlayerDailyLogin> Visit() => (await Open<DailyLoginResponse>("DailyLogin")).PlayerDataDto.DailyLogin!;

    /// <summary>
    /// The week becomes part of the route: "" calls CollectDailyLoginRewards, "LastWeek" calls
    /// CollectLastWeekDailyLoginRewards.
    /// </summary>
    Task<CollectDailyLoginRewardsResponse> Collect(string week = "") => Open<CollectDailyLoginRewardsResponse>($"Collect{week}DailyLoginRewards");

    [Fact]
    public async Task Daily_presents_are_given_once_a_day_and_each_week_has_its_own()
    {
        await Join();
        var weeks = new HashSet<string>();
        // 28 days are four full weeks, which is why four different ids are expected at the end.
        for (int day = 0; day < 28; day++)
        {
            var week = await Visit();
            weeks.Add(week.DailyLoginRewardsId);
            // The streak counts from 1 to 7 and starts over: day 6 gives 7, day 7 gives 1.
            Assert.Equal(day % 7 + 1, week.Streak);
            Assert.Equal(week.Streak, (await Visit()).Streak);

            // The table counts from 0, so the present for streak 1 is Rewards[0].
            var table = Content.Catalogue.Get<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(week.DailyLoginRewardsId)).Rewards[day % 7];
            long soft = await Balance(KestroCurrency.Soft);
            var given = await Collect();
            Assert.True(given.HasCollectedRewards);
            Assert.Equal(table.GearBoxId == "" ? 0 : 1, given.GearboxIds.Count);
            // What came out of the boxes must be in the overall reward list as well. On a day
            // without a box or items both sides are empty, and the check still holds.
            Assert.Superset(given.GearboxReward.SelectMany(box => box.RewardList!).ToHashSet(), given.Reward.RewardList?.ToHashSet() ?? []); // shown, too
            Assert.Equal(soft + given.Reward.SC, await Balance(KestroCurrency.Soft));
            Assert.False((await Collect()).HasCollectedRewards);
            server.Running.Clock.Advance(TimeSpan.FromDays(1));
        }
        Assert.Equal(4, weeks.Count);
    }

    [Fact]
    public async Task A_week_of_presents_stays_as_it_was_shown_and_the_next_one_fits_the_waters_that_have_opened()
    {
        await Join(developer: true);
        var shown = await Visit();
        // The level rises after the week was shown and before its present is collected, so 150
        // coins prove that the week was not chosen anew.
        await Open<ProgressionSystemResponseDto>("ChangeLevel", new { newLevel = 40, levelXp = 0 });
        Assert.Equal(150, (await Collect()).Reward.SC);
        server.Running.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(shown.DailyLoginRewardsId, (await Visit()).DailyLoginRewardsId);
        // Seven more days lead past the end of the first week, so the next visit has to choose a
        // new one, now for level 40.
        server.Running.Clock.Advance(TimeSpan.FromDays(7));
        var next = Content.Catalogue.Get<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards((await Visit()).DailyLoginRewardsId));
        // The best day must pay thousands, far above the 150 coins that the beginner's week gave
        // on its first day.
        Assert.InRange(next.Rewards.Max(day => day.SoftCurrency), 4000, 8000);
        var first = next.Rewards[0];
        var given = (await Collect()).Reward;
        Assert.Equal((first.SoftCurrency, first.HardCurrency, first.BookingTickets), (given.SC, given.HC, given.Tickets));
    }

    [Fact]
    public async Task A_week_whose_presents_are_no_longer_in_the_tables_goes_on_with_others()
    {
        await Join();
        await Visit();
        // Puts an id into the saved state that the tables do not have, as if the content had
        // changed in the middle of the week.
        await server.Running.Perform(player.Id, call => call.Player.Get<PlayerDataDto>().DailyLogin!.DailyLoginRewardsId = "ID_WeeklyLogin_0_Level2");
        server.Running.Clock.Advance(TimeSpan.FromDays(1));
        var week = await Visit();
        // Only the presents are replaced; the streak goes on from 1 to 2.
        Assert.Equal(2, week.Streak);
        Assert.NotNull(Content.Catalogue.Find<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(week.DailyLoginRewardsId)));
        Assert.True((await Collect()).HasCollectedRewards);
    }

    [Fact]
    public async Task Missed_days_use_up_breaks_and_what_a_lost_week_leaves_can_still_be_collected_once()
    {
        await Join();
        await Visit();
        // Three days on, two days were missed between the visits. Each uses up a break, and the
        // streak goes on from 1 to 2.
        server.Running.Clock.Advance(TimeSpan.FromDays(3));
        var late = await Visit();
        Assert.Equal((2, 2), (late.Streak, late.BreaksUsed));
        // One more day is missed. With two breaks already used the week is lost, so streak and
        // breaks start again at 1 and 0.
        server.Running.Clock.Advance(TimeSpan.FromDays(2));
        var lost = await Visit();
        Assert.Equal((1, 0), (lost.Streak, lost.BreaksUsed));
        Assert.Equal((150, 1), (lost.LastWeekRewards!.SC, lost.LastWeekRewards.Tickets)); // the first two days of the first week
        Assert.True((await Collect("LastWeek")).HasCollectedRewards);
        Assert.False((await Collect("LastWeek")).HasCollectedRewards);
        // Collecting what the lost week left does not use up today's present.
        Assert.True((await Collect()).HasCollectedRewards);
    }

    [Fact]
    public async Task Moving_around_the_world_makes_no_further_day()
    {
        await Join();
        for (int minute = 0; minute < 6; minute++)
        {
            // wherever it is just after midnight
            server.Running.Clock.Advance(TimeSpan.FromMinutes(15));
            // Finds the offset that makes it midnight for the player, in thousandths of an hour.
            // At 10:00 it is -10 hours, sent as -10000. At 20:00 it would be -20, which is below
            // -14, so 24 is added and 4 hours ahead reach the next midnight.
            double hours = -server.Running.Clock.Now.TimeOfDay.TotalHours;
            await Ask<int>("SetTimeZoneOffest", new { clientTimeOffset = (int)(1000 * (hours < -14 ? hours + 24 : hours)) });
            // Six moves within 90 minutes may bring one new day at most, however often midnight
            // passes by.
            Assert.InRange((await Visit()).Streak, 1, 2);
        }
        // The server keeps a rounded offset: 5501 becomes 5500, five and a half hours.
        Assert.Equal(5500, await Ask<int>("SetTimeZoneOffest", new { clientTimeOffset = 5501 }));
        // Reading returns the stored offset and not the one sent along.
        Assert.Equal(5500, await Ask<int>("GetTimeZoneOffest", new { clientTimeOffset = -3000 }));
    }

    [Fact]
    public async Task A_bought_box_opens_once()
    {
        await Join(developer: true);
        // The first letter is left out so that both "Cosmetic" and "cosmetic" are skipped; boxes
        // of clothes have a test of their own.
        string box = Content.Sold.First(item => item.ContentId.StartsWith("items.GearBox.", StringComparison.Ordinal) && !item.Name.Contains("osmetic")).Id;
        // The player does not own the box yet, so there is nothing to open.
        await Refused(ResponseStatusType.Invalid_Operation, () => Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = box }));
        await player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = $"items.GearBox.{box}" }] });
        var opened = await Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = box });
        // Each item from the box gets its own badge.
        Assert.Equal(opened.Reward.RewardDto.RewardList!.Length, opened.Reward.NotificationListDto.Items.Count);
        // Opening has used up the only box.
        await Refused(ResponseStatusType.Invalid_Operation, () => Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = box }));
    }

    [Fact]
    public async Task What_a_cheater_asks_for_is_refused_and_changes_nothing()
    {
        await Join();
        // The next Join replaces player, so the id of the first one is kept to ask for his data.
        long other = player.Id;
        await Join();
        await Refused(ResponseStatusType.Forbidden, () => Ask<PlayerDataDto>("GetPlayerData", new { playerId = other }));
        await Refused(ResponseStatusType.Forbidden, () => Ask<bool>("SavePlayerData", new { jsonData = "{}" }));
        await Refused(ResponseStatusType.Forbidden, () => Ask<object>("AddPlayerCurrencies", new { soft = 5L, hard = 0L, tickets = 0L }));
        await Refused(ResponseStatusType.Forbidden, () => Open<NotificationListDto>("GrantItemToPlayer", new { itemContentId = "items.Rod.ID_Rod_1" }));
        await Refused(ResponseStatusType.Forbidden, () => Open<ProgressionSystemResponseDto>("AddXp", new { amount = 1000 }));
        // Subtracting a negative price would add platinum, so the amount has to be checked before
        // the balance.
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = -5 }));
        await Refused(ResponseStatusType.No_Currency, () => Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = 1_000_000 }));
        await Refused(ResponseStatusType.Cosmetic_Not_Inventory,
            () => Open<PlayerDataDto>("SaveAvatarCustomization", new { customization = new List<(CosmeticType, string)> { (CosmeticType.HeadSkin, "ID_HeadSkin_9") } }));
        await Refused(ResponseStatusType.PlayerChangeName_MinLength, () => Open<ChangePlayerNameResponse>("ChangeName", new { newName = "x" }));
        // Rivals from the content hold their names too, and a change of case does not make a name
        // free.
        await Refused(ResponseStatusType.PlayerChangeName_AlreadyExist,
            () => Open<ChangePlayerNameResponse>("ChangeName", new { newName = Content.Plan.Rivals[1].Name.ToUpperInvariant() }));
        // Checked before the one honest purchase, so the balances show that the refused calls
        // moved no money.
        Assert.Equal((Content.NewPlayer.SC, Content.NewPlayer.HC), (await Balance(KestroCurrency.Soft), await Balance(KestroCurrency.Hard)));
        await Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = 2 });
        // 2 platinum buy 20 coins.
        Assert.Equal((Content.NewPlayer.SC + 20, Content.NewPlayer.HC - 2), (await Balance(KestroCurrency.Soft), await Balance(KestroCurrency.Hard)));
    }

    [Fact]
    public async Task A_trunk_of_clothes_is_sold_as_long_as_it_holds_something_new()
    {
        await Join(developer: true);
        var inventory = player.Hosted<IHostedInventory>();
        var shop = player.Hosted<IHostedCommerce>();
        var trunk = Content.Catalogue.All<GearBoxContent>().First(box => box.IsCosmetic);
        var (store, listing) = Content.Stores.SelectMany(store => store.Listings.Select(listing => (store.StoreId, listing.Symbol)))
            .First(offer => offer.Symbol.Contains(trunk.Id));
        // Enough money that only the state of the listing can stop the purchases below.
        await inventory.Update(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 1_000_000 }, new() { CurrencyId = "currency.Hard", Amount = 1_000_000 }] });

        var wardrobe = new HashSet<string>();
        await shop.Purchase(store, listing);
        Assert.True(await OpenTrunk());
        int shut = 0;
        // Buys without opening until the listing closes. The shop therefore has to count trunks
        // that are still shut; otherwise it would sell more than there are clothes left.
        for (; (await shop.GetStore(store)).Listings.Find(offer => offer.Symbol == listing)!.Active; shut++) await shop.Purchase(store, listing);
        await Refused(ResponseStatusType.Invalid_Operation, () => shop.Purchase(store, listing));
        // With three shut trunks the answers must be true, true, false: the last trunk holds the
        // last new piece.
        for (; shut > 0; shut--) Assert.Equal(shut > 1, await OpenTrunk()); // none of them was bought for nothing

        async Task<bool> OpenTrunk()
        {
            var opened = await Open<OpenStoreGearBoxResponse>("OpenStoreGearBox_V2", new { gearBoxId = trunk.Id });
            // Add returns false for a piece already in the wardrobe, so each trunk must hold
            // exactly one piece that was not seen before.
            Assert.True(wardrobe.Add(Assert.Single(opened.Reward.RewardDto.RewardList!)));
            return opened.CosmeticBoxAvailable;
        }
    }

    [Fact]
    public async Task Levels_open_slots_of_the_bag_and_heavier_gear()
    {
        var me = await Join(developer: true);
        // A level between 2 and 15, so that the rod is too heavy for a new player and fits at
        // level 15.
        var rod = Content.Catalogue.All<RodContent>().First(rod => rod.RequiredLevel is > 1 and <= 15);
        await player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = rod.ContentId }] });
        // Takes the last rod in the list as the one just added; the earlier one is the rod the
        // player started with.
        var wanted = new[] { new EquipGearRequest { ItemId = rod.Id, InstanceId = (await Items("Rod"))[^1].InstanceId } };
        await Refused(ResponseStatusType.Gear_Not_Enough_Level, () => Open<PlayerDataDto>("EquipGears", new { itemRequests = wanted }));

        // The sum of the first fifteen entries leads exactly to level 15 with no XP left over, as
        // the next check expects.
        int xp = (int)Content.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression.Take(15).Sum(level => level.RequiredXp);
        var risen = await Open<ProgressionSystemResponseDto>("AddXp", new { amount = xp });
        Assert.Equal((15, 0), (risen.Level, risen.Xp));
        Assert.Equal(risen.Rewards.RewardList!.Length, risen.NotificationListDto.Items.Count);
        var now = await Open<PlayerDataDto>("EquipGears", new { itemRequests = wanted });
        Assert.Equal(rod.Id, now.CustomSetSlots!.CurrentSet.CustomSet[GearType.Rod].Id);
        Assert.Equal(me.ConsumableSlots!.AvailableSlots + 1, now.ConsumableSlots!.AvailableSlots);
    }

    [Fact]
    public async Task Another_gear_set_costs_coins_and_can_be_named_and_used()
    {
        await Join();
        var two = await Ask<PlayerDataDto>("BuyCustomSet");
        Assert.Equal((2, Content.NewPlayer.SC - 100, Content.NewPlayer.HC),
            (two.CustomSetSlots!.CustomSets.Count, await Balance(KestroCurrency.Soft), await Balance(KestroCurrency.Hard)));
        // No third set is sold, and the coins stay as they were after the first purchase.
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<PlayerDataDto>("BuyCustomSet"));
        Assert.Equal(Content.NewPlayer.SC - 100, await Balance(KestroCurrency.Soft));

        // Spaces around the name are cut off, while the & inside comes back unchanged.
        Assert.Equal("Rod & reel", (await Ask<PlayerDataDto>("RenameCustomSet", new { customSetIndex = 1, newName = " Rod & reel " })).CustomSetSlots!.CustomSets[1].Name);
        // The other set already has this name; the next one is refused for its 200 letters.
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<PlayerDataDto>("RenameCustomSet", new { customSetIndex = 0, newName = "Rod & reel" }));
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<PlayerDataDto>("RenameCustomSet", new { customSetIndex = 0, newName = new string('x', 200) }));
        Assert.Equal(1, (await Ask<PlayerDataDto>("SelectCustomSet", new { customSetIndex = 1 })).CustomSetSlots!.CurrentSetIndex);
        // Two sets have the indexes 0 and 1, so 2 is the first one out of range.
        await Refused(ResponseStatusType.Invalid_Operation, () => Ask<PlayerDataDto>("SelectCustomSet", new { customSetIndex = 2 }));
    }

    [Fact]
    public async Task Boxes_in_their_slots_open_one_after_the_other_for_nothing_or_at_once_for_platinum()
    {
        await Join(developer: true);
        // The two boxes go into slots 0 and 1.
        for (int i = 0; i < 2; i++) await player.Ask<GearboxWonDto>("GameWorldMicroService", "AddGearbox", new { gearBoxId = "ID_Gearbox_TackleBox" });
        await Start(0);
        await Refused(ResponseStatusType.Another_Gearbox_Running, () => Start(1));
        await Refused(ResponseStatusType.Invalid_Operation, () => Start(3)); // empty
        // After an hour the timer of slot 0 has run out, so opening it below costs nothing.
        server.Running.Clock.Advance(TimeSpan.FromHours(1));
        long platinum = await Balance(KestroCurrency.Hard);
        await OpenSlot(0);
        // The slot was emptied by the first opening.
        await Refused(ResponseStatusType.Invalid_Operation, () => OpenSlot(0));
        Assert.Equal(platinum, await Balance(KestroCurrency.Hard));

        await OpenSlot(1); // an hour is left
        Assert.Equal(platinum - 15, await Balance(KestroCurrency.Hard));
        // Slot 0 is free again and takes this box, whose price to open at once is more than the
        // platinum left.
        await player.Ask<GearboxWonDto>("GameWorldMicroService", "AddGearbox", new { gearBoxId = "ID_Gearbox_TideVault" });
        await Refused(ResponseStatusType.No_Currency, () => OpenSlot(0));
        // The refused opening leaves the box in its slot.
        Assert.Equal("ID_Gearbox_TideVault", (await Ask<PlayerDataDto>("GetPlayerData", new { playerId = player.Id })).GearBoxSlots!.Slots[0].GearBoxId);

        Task Start(int slotIndex) => Open<PlayerDataDto>("StartGearboxTimer", new { slotIndex });
        Task OpenSlot(int slotIndex) => Open<OpenGearboxResponse>("OpenGearboxSlot", new { slotIndex });
    }

    [Fact]
    public async Task Badges_are_for_what_is_owned_and_go_when_it_was_looked_at_or_used_up()
    {
        await Join(developer: true);
        await Open<NotificationListDto>("GrantItemToPlayer", new { itemContentId = "items.Rod.ID_Rod_WillowStick" });
        var two = await Open<NotificationListDto>("GrantItemToPlayer", new { itemContentId = "items.Lure.ID_Lure_RiverSpoon" });
        Assert.Equal(["Rod", "Lure"], two.Items.Select(badge => badge.Type));
        // A badge for an instance that the player does not own; the server has to leave it out, so
        // the count stays at the two real ones.
        var forged = new[] { new NotificationDto { Type = "Rod", Id = "ID_Rod_WillowStick", InstanceId = 12345 } };
        Assert.Equal(2, (await Ask<NotificationListDto>("SaveNewEntitiesV2", new { newEntities = forged, newEntitiesShop = (object?)null })).Items.Count);

        // Only the rod's badge was looked at, so the lure's remains.
        Assert.Equal("Lure",
            Assert.Single((await Open<NotificationListDto>("ViewNewEntities", new { itemsViewed = new NotificationListDto { Items = [two.Items[0]] } })).Items).Type);
        // Deleting the lure takes its badge along, without a look at it.
        await player.Hosted<IHostedInventory>().Update(new() { Delete = [new() { ContentId = "items.Lure.ID_Lure_RiverSpoon", InstanceId = two.Items[1].InstanceId }] });
        Assert.Empty((await Open<NotificationListDto>("LoadNewEntities")).Items);
    }

    [Fact]
    public async Task Who_finishes_the_tutorial_is_rewarded_once()
    {
        await Join(developer: true);
        await Ask<object>("UncompletePlayerTutorialStatus", new { uncompletedSections = new[] { "FinishFTUE", "ChangeName" } });
        // Sections are reopened with a developer's rights, which are then dropped, so that
        // finishing the tutorial is tested as a plain player.
        await server.Running.SetDeveloper(player.Id, false);
        // Neither section counts as completed on the player's word alone, and neither turns up in
        // the list of states below.
        Assert.False((await Complete("ChangeName", "Nonsense")).PlayerWasModified);
        var end = await Complete("FinishFTUE");
        Assert.Equal((true, 50, Content.NewPlayer.SC + 500), (end.PlayerWasModified, end.PlayerDataDto.Xp, await Balance(KestroCurrency.Soft)));

        // Sent once more, now by a plain player: it must not make the reward payable a second
        // time.
        await Ask<object>("UncompletePlayerTutorialStatus", new { uncompletedSections = new[] { "FinishFTUE", "ChangeName" } });
        Assert.DoesNotContain(await Open<List<TutorialStateDto>>("GetPlayerTutorialState"), state => state.Section is "ChangeName" or "Nonsense");
        Assert.False((await Complete("FinishFTUE", "ChangeName")).PlayerWasModified);
        Assert.Equal(Content.NewPlayer.SC + 500, await Balance(KestroCurrency.Soft));

        Task<CompletePlayerTutorialResponse> Complete(params string[] completedSections) =>
            Open<CompletePlayerTutorialResponse>("CompletePlayerTutorialStatus", new { completedSections });
    }

    [Fact]
    public async Task A_lessons_task_pays_once()
    {
        await Join();
        var task = Content.TaskRewards[0];
        var paid = await Open<CompleteTutorialQuestResponse>("CompleteTutorialQuest", new { questId = task.Id });
        // The second answer succeeds too, but reports no change and pays 0; an unknown task is
        // refused instead.
        var asked = await Open<CompleteTutorialQuestResponse>("CompleteTutorialQuest", new { questId = task.Id });
        Assert.Equal((true, task.Currency, task.Xp, false, 0),
            (paid.PlayerWasModified, paid.RewardDto.Currency, paid.ProgressionSystemResponseDto.AmountXpEarned, asked.PlayerWasModified, asked.RewardDto.Currency));
        Assert.Equal(Content.NewPlayer.SC + task.Currency, await Balance(KestroCurrency.Soft));
        await Refused(ResponseStatusType.Not_Found, () => Open<object>("CompleteTutorialQuest", new { questId = "Task_Nonsense" }));
    }

    [Fact]
    public async Task A_lesson_pays_once_and_only_what_it_costs()
    {
        await Join(developer: true);
        await Ask<object>("UncompletePlayerTutorialStatus", new { uncompletedSections = new[] { "FinishFTUE", "UpgradeLineTutorial" } });
        // Sections and item have to be in place before the rights are dropped in the next step.
        await player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = "items.Line.ID_Line_ClearLine" }] });
        await server.Running.SetDeveloper(player.Id, false);
        long soft = Content.NewPlayer.SC, hard = Content.NewPlayer.HC;
        // None of these is the price of a lesson: too many coins, platinum on top of the right
        // coins, too much platinum, a ticket, and negative amounts.
        foreach (var (moreSoft, moreHard, tickets) in new[] { (1_000_000L, 0L, 0L), (100L, 1L, 0L), (0L, 200L, 0L), (0L, 0L, 1L), (-5L, 0L, 0L), (0L, -5L, 0L) })
            await Refused(ResponseStatusType.Forbidden, () => Pay(moreSoft, moreHard, tickets));
        await Pay(100, 0, 0);
        // Platinum is only filled up to 164, so the accepted amount depends on what the player
        // has.
        await Pay(0, 164 - hard, 0);
        Assert.Equal((soft + 100, 164), (await Balance(KestroCurrency.Soft), await Balance(KestroCurrency.Hard)));
        await Refused(ResponseStatusType.Forbidden, () => Pay(100, 0, 0));
        // Spending 64 brings the balance back to 100. Asking for the same 64 again is refused, or
        // the lesson could be repeated for free platinum.
        await Ask<object>("PurchaseCurrency", new { currencyTypeInt = 0, hardSpend = 64 });
        await Refused(ResponseStatusType.Forbidden, () => Pay(0, 64, 0));

        // The parameters hide the outer soft and hard, and their names become the names of the
        // route's arguments.
        Task Pay(long soft, long hard, long tickets) => Ask<object>("AddPlayerCurrencies", new { soft, hard, tickets });
    }

    [Fact]
    public async Task The_bag_is_saved_as_a_whole_or_stays_as_it_was()
    {
        await Join(developer: true);
        await player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = "items.Consumable.ID_Consumable_ShrimpSnack" }] });
        // Only the snack was added above; the guard can be saved as well, so a new player already
        // owns it.
        const string guard = "ID_Consumable_CorkGuard", snack = "ID_Consumable_ShrimpSnack";
        Assert.Equal([guard, "", snack, "", "", ""], await Save(guard, "", snack, "", "", ""));
        // A shorter list still replaces the whole bag: slots that are not named become empty.
        Assert.Equal([snack, "", "", "", "", ""], await Save(snack));
        await Refused(ResponseStatusType.Duplicated_Consumable, () => Save(guard, guard));
        await Refused(ResponseStatusType.Invalid_Operation, () => Save("", "", "", guard)); // locked
        // The guard alone would be fine, but one item that is not owned turns down the whole list.
        await Refused(ResponseStatusType.Consumable_Not_Inventory, () => Save(guard, "ID_Consumable_RocketSnack"));
        // The bag is still that of the last save that succeeded, so none of the three refused
        // lists was stored in part.
        Assert.Equal([snack, "", "", "", "", ""], Bag(await Ask<PlayerDataDto>("GetPlayerData", new { playerId = player.Id })));

        async Task<IEnumerable<string>> Save(params string[] consumableIds) => Bag(await Ask<PlayerDataDto>("EquipConsumableV2", new { consumableIds }));
        // An empty slot may have no id; it is read as "" to compare with what was sent.
        static IEnumerable<string> Bag(PlayerDataDto me) => me.ConsumableSlots!.Slots.Select(slot => slot.Id ?? "");
    }

    [Fact]
    public async Task Who_has_lost_all_rods_gets_the_first_one_back_and_no_second()
    {
        var rod = (await Join(developer: true)).CustomSetSlots!.CurrentSet.CustomSet[GearType.Rod];
        // Deletes the only rod although the current set holds it, so the set now points to an
        // instance that is gone.
        await player.Hosted<IHostedInventory>().Update(new() { Delete = [new() { ContentId = $"items.Rod.{rod.Id}", InstanceId = rod.InstanceId }] });
        // The first call has to bring a rod back, and the second must find it and add no other.
        for (int i = 0; i < 2; i++) await Ask<object>("RefreshInventoryUpdate");
        var me = await Ask<PlayerDataDto>("GetPlayerData", new { playerId = player.Id });
        // The set has to name the new instance and not the deleted one.
        Assert.Equal(Assert.Single(await Items("Rod")).InstanceId, me.CustomSetSlots!.CurrentSet.CustomSet[GearType.Rod].InstanceId);
        // The reel was not lost, so it must not be given again.
        Assert.Single(await Items("Reel"));
    }

    [Fact]
    public async Task A_name_belongs_to_one_player()
    {
        await Join();
        // The spaces are cut off before the name is stored, which is why "ODETTE" meets it below;
        // case makes no difference either.
        await Open<ChangePlayerNameResponse>("ChangeName", new { newName = " Odette " });
        await Join();
        await Refused(ResponseStatusType.PlayerChangeName_AlreadyExist, () => Open<ChangePlayerNameResponse>("ChangeName", new { newName = "ODETTE" }));
        Assert.NotEqual("ODETTE", (await Ask<PlayerDataDto>("GetPlayerData", new { playerId = player.Id })).Name);
    }
}
