/*
 * Checks the rules of PlayerData and what hangs on it: saving, equipment sets, merging, the
 * consumable bag, experience and daily logins. The constructor builds a player with a full first
 * set and an empty second one, both fed from one inventory that the tests go on changing. Gear
 * must be in the inventory before it can be equipped. Refused actions are checked by status and
 * message, and often by the state they left behind.
 */
using Kestro.Core;
using Xunit;
using static Kestro.Core.ResponseStatusType;

namespace Kestro.Tests.Core;

public class PlayerTests
{
    /// <summary>
    /// A fixed time keeps the creation and login dates below exact.
    /// </summary>
    static readonly DateTimeOffset Now = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// An entry holds the experience for reaching its own level from the one before, so the first
    /// is blank. Going from level 1 to 2 costs 100, and from 2 to 3 another 250.
    /// </summary>
    static readonly PlayerLevelProgression Levels = new()
    {
        Progression =
        [
            new(),
            new() { RequiredXp = 100, Rewards = new() { SC = 5 }, DailyQuestListId = "spring" },
            new() { RequiredXp = 250, DailyQuestListId = "" },
        ],
    };

    readonly PlayerInventory inventory = new();
    readonly PlayerData player;

    /// <summary>A player of level 5 with two sets; the first has rod 1, reel 2, lure 3 and line 4.</summary>
    public PlayerTests()
    {
        // The numbers are chosen for the sums in the statistics test: force 1 + 2, reduction 0.2 +
        // 0.1, recovery 0.1 + 0.025.
        Own(new Rod { Id = "Willow", InstanceId = 1, Stats = new() { PlayerForce = 1, FishForceReduction = 0.2f, Recovery = 0.1f } });
        Own(new Reel { Id = "Brass", InstanceId = 2, Stats = new() { PlayerForce = 2, FishForceReduction = 0.1f, Recovery = 0.025f } });
        Own(new Lure { Id = "Jig", InstanceId = 3, Stats = new() { Endurance = 9 } });
        Own(new Line { Id = "Silk", InstanceId = 4, Stats = new() });
        player = new(new() { Id = 7, Level = 5, CustomSetSlots = new() { CustomSets = [new(), new() { Name = "Second" }] } }, inventory);
        // The current set is the first, so "Second" stays empty for the tests that fill it.
        foreach (var gear in inventory.AllGear) player.EquipItemToCurrentSet(gear);
    }

    /// <summary>
    /// Returns the same object that went into the inventory, so a test can own and name gear in one
    /// expression.
    /// </summary>
    T Own<T>(T gear) where T : GearBase
    {
        inventory.AddGear(gear);
        return gear;
    }

    /// <summary>
    /// Assert.Throws wants exactly BackendException, and the text is compared too, so rewording a
    /// message in the rules breaks these tests.
    /// </summary>
    static void Refuses(ResponseStatusType status, string message, Action rule)
    {
        var refusal = Assert.Throws<BackendException>(rule);
        Assert.Equal((status, message), (refusal.Status, refusal.Message));
    }

    [Fact]
    public void A_player_written_read_and_written_again_is_the_same()
    {
        // These steps move parts of the player away from their defaults, so that a part lost on
        // reading shows up in the second text.
        player.AddUnlockedFeature("FishingSlot");
        player.ChangeDeviceInfo(new() { Name = "Desk", Platform = Platform.LinuxPlayer });
        player.CustomizeAvatar(CosmeticType.HeadSkin, "ID_HeadSkin_4");
        player.DailyLogin.LastWeekRewards = new() { XP = 5, RewardList = ["ID_Rod_1"] };
        player.GearBoxSlots.UpdateSlot(new() { GearBoxId = "ID_Gearbox_1", Rarity = Rarity.Epic, Duration = 60, TimerStartedAt = 1 }, 2);
        string written = WireJson.Write(player.ToDto());
        Assert.Equal(written, WireJson.Write(new PlayerData(WireJson.Read<PlayerDataDto>(written), inventory).ToDto()));
        // The comparison above can't notice a changed format, since both texts would change alike.
        // These lines pin it: dictionaries as Key and Value pairs, enums as numbers.
        Assert.Contains("""{"Key":0,"Value":{"Id":"Willow","InstanceId":1}}""", written);
        Assert.Contains("""{"GearBoxId":"ID_Gearbox_1","Rarity":2,"Duration":60,"TimerStartedAt":1}""", written);
    }

    [Fact]
    public void A_new_player_and_an_old_record_have_all_that_the_game_needs()
    {
        var newcomer = new PlayerData(8, Now);
        // The creation time is kept in Unix milliseconds.
        Assert.Equal(("John Doe", 1, 0, 1903867200000), (newcomer.Name, newcomer.Level, newcomer.Xp, newcomer.CreatedAt));
        Assert.Equal(["ID_Race_0", "ID_BodyType_0", "ID_OutfitSkin_13", "ID_HeadSkin_0"], newcomer.AvatarCustomization.Values);
        // With nothing equipped, the Rod is the first gap to be reported.
        Refuses(Invalid_Operation, "The player has no Rod equipped.", newcomer.RequireFullSet);

        // The record lacks most parts and has just two consumable slots. Reading fills the bag up
        // to six and adds four free box slots; a login that never took place is -1.
        var old = new PlayerData(WireJson.Read<PlayerDataDto>("""{"Id":9,"ConsumableSlots":{"Slots":[{"Id":"Shield"},{}]}}"""));
        Assert.Equal(["Shield", null, null, null, null, null], old.ConsumableSlots.Slots.Select(slot => slot.Id));
        Assert.Equal((4, 4, -1), (old.GearBoxSlots.Slots.Count, old.GearBoxSlots.GetFreeSlotCount(), old.DailyLogin.LastLoginAt));
    }

    [Fact]
    public void Statistics_are_the_sum_of_what_is_equipped_and_owned()
    {
        // Grip is the force plus the reduction, 3 + 0.3.
        Assert.Equal((3, 3.3f, 12), (player.PlayerForce, player.Grip, player.RecoveryGain)); // 12.5 rounds to the even number.
        player.RequireFullSet();

        // The set still names the reel after it left the inventory. Once the inventory is handed
        // over again, the reel adds nothing, and the set no longer counts as full.
        inventory.RemoveGear(inventory.Reels[0]);
        player.SetPlayerInventory(inventory);
        Assert.Equal((1, 1.2f), (player.PlayerForce, player.Grip));
        Refuses(Invalid_Operation, "The player has no Reel equipped.", player.RequireFullSet);
    }

    [Fact]
    public void Owned_gear_can_be_equipped_by_who_has_its_level()
    {
        // The required level equals the player's 5, which is enough; the next rod asks for 6 and
        // is refused.
        var second = Own(new Rod { Id = "Willow", InstanceId = 11, RequiredLevel = 5, Stats = new() { PlayerForce = 10 } });
        var later = Own(new Rod { Id = "Oak", InstanceId = 12, RequiredLevel = 6, Stats = new() });
        const string Missing = "The item doesn't exists in player's inventory.";
        Refuses(Gear_Not_Enough_Level, "The item needs level 6.", () => player.EquipItemToCurrentSet(later));
        // First an instance that isn't owned, then an owned id and instance under the wrong gear
        // type; both count as missing.
        Refuses(Invalid_Operation, Missing, () => player.EquipItemToCurrentSet(GearType.Rod, "Willow", 99));
        Refuses(Invalid_Operation, Missing, () => player.EquipItemToCurrentSet(GearType.Reel, "Willow", 1));
        // Two sets exist, so these are the nearest indexes outside on either side.
        foreach (int set in new[] { -1, 2 })
            Refuses(Invalid_Operation, "The set doesn't exists in player's set slots", () => player.EquipItem(set, second));
        // None of the refusals above may have touched the set.
        Assert.Equal(1, player.EquippedItems[GearType.Rod].InstanceId);

        // Any unit will do, but the set remembers which one it was.
        player.EquipItemToCurrentSet(GearType.Rod, "Willow", PlayerInventory.AnyInstance);
        Assert.Equal(11, player.EquippedItems[GearType.Rod].InstanceId);
        // The new rod's 10 and the reel's 2: equipping alone brings the statistics up to date.
        Assert.Equal(12, player.PlayerForce);
        player.SetPlayerInventory(inventory);
        // Handing over the inventory reorders its own list: the equipped rod moves to the front
        // and the rest keep their order.
        Assert.Equal([11, 1, 12], inventory.Rods.Select(rod => rod.InstanceId));
    }

    [Fact]
    public void A_set_can_be_fished_with_once_it_is_whole()
    {
        var sets = player.CustomSetSlots;
        // The same unit may be in several sets at once; these pieces stay in the first set too.
        player.EquipItem(1, inventory.Rods[0]);
        player.EquipItem(1, inventory.Reels[0]);
        player.EquipItem(1, inventory.Lines[0]);
        // A set is checked for gaps when it is selected, not while it is being filled, and a
        // refusal leaves the current index at 0.
        Refuses(Invalid_Operation, "CustomSet 1 has no Lure equipped", () => sets.SelectCustomSet(1));
        Refuses(Invalid_Operation, "Selected Index greater than available custom sets", () => sets.SelectCustomSet(2));
        Refuses(Invalid_Operation, "Selected Index is less than zero", () => sets.SelectCustomSet(-1));
        Assert.Equal(0, sets.CurrentSetIndex);
        player.EquipItem(1, inventory.Lures[0]);
        sets.SelectCustomSet(1);
        Assert.Equal(1, sets.CurrentSetIndex);

        // The first set bears the default name, so the second can't take it, but the first may be
        // given the name it already has.
        Refuses(Invalid_Operation, "Custom set 0 with same name", () => sets.ChangeCustomSetName(1, "Noname"));
        sets.ChangeCustomSetName(0, "Noname");
        // Two sets are as many as the default quantity allows.
        Refuses(Invalid_Operation, "Max amount of sets available reached", () => sets.CreateCustomSet());
    }

    [Fact]
    public void The_gaps_of_a_set_are_filled_with_what_the_player_uses_or_could_use()
    {
        var (oak, heavy) = (Own(new Rod { Id = "Oak", InstanceId = 12, Stats = new() }), Own(new Reel { Id = "Heavy", InstanceId = 13, RequiredLevel = 6, Stats = new() }));
        player.EquipItem(1, oak);
        // Written straight into the set, because EquipItem would refuse a lure that isn't owned.
        // It stands for one that was sold since.
        player.CustomSetSlots.CustomSets[1].CustomSet[GearType.Lure] = new() { Id = "Sold", InstanceId = 99 };
        player.CompleteSet(1);
        // The owned Oak stays, the sold lure gives way to the Jig of the current set, and the
        // other gaps are filled from that set as well.
        Assert.Equal(["Oak", "Brass", "Jig", "Silk"], CustomSetSlots.Needed.Select(type => player.CustomSetSlots.CustomSets[1].CustomSet[type].Id));

        // Now the current set itself is empty, so the inventory has to serve. The one reel left
        // needs level 6 and the player has 5, hence the gap remains without an exception.
        player.CustomSetSlots.CurrentSet.CustomSet.Clear();
        inventory.Reels.RemoveAll(reel => reel != heavy);
        player.CompleteSet(0);
        Assert.Equal([GearType.Rod, GearType.Lure, GearType.Line], player.CustomSetSlots.CurrentSet.CustomSet.Keys);
    }

    [Fact]
    public void A_bought_set_starts_as_a_copy_of_the_current_one()
    {
        // Room for a third set must be made first, as the default quantity is used up.
        player.CustomSetSlots.MaxQuantity = 3;
        player.CustomSetSlots.CreateCustomSet();
        // Selecting works at once because the copy has the four needed pieces.
        player.CustomSetSlots.SelectCustomSet(2);
        var rod = Own(new Rod { Id = "Oak", InstanceId = 12, Stats = new() });
        player.EquipItem(2, rod);
        // Changing the copy must not reach the first set, so the two can't share one dictionary.
        Assert.Equal(["Willow", "Oak"], new[] { 0, 2 }.Select(set => player.CustomSetSlots.CustomSets[set].CustomSet[GearType.Rod].Id));
    }

    [Fact]
    public void Only_spare_gear_can_be_merged()
    {
        // The second rod is put in a set that isn't the current one, which still makes it
        // unavailable.
        var (spare, held) = (Own(new Rod { Id = "Willow", InstanceId = 11, Stats = new() }), Own(new Rod { Id = "Willow", InstanceId = 12, Stats = new() }));
        player.EquipItem(1, held);
        // The target may be equipped, and the material needn't be of its type; the rule is about
        // the material.
        player.RequireMergeable(inventory.Reels[0], [spare]);
        // Refused in turn: a rod held by another set, one in the current set, the same unit given
        // twice, and one that isn't owned. Below, a unit can't be merged into itself either.
        foreach (GearBase[] materials in new GearBase[][] { [held], [inventory.Rods[0]], [spare, spare], [new Rod { Id = "Willow", InstanceId = 13 }] })
            Refuses(Invalid_Operation, "This gear can't be merged.", () => player.RequireMergeable(inventory.Reels[0], materials));
        Refuses(Invalid_Operation, "This gear can't be merged.", () => player.RequireMergeable(spare, [spare]));
    }

    [Fact]
    public void The_bag_takes_one_consumable_of_each_type_and_only_what_is_owned()
    {
        // Index pairs each id with its position, which serves as the consumable type, so the four
        // differ in type and "Better Shield" repeats the first.
        foreach (var (type, id) in new[] { "Shield", "Speed", "Luck", "Calm" }.Index()) inventory.AddConsumable(new() { Id = id, Type = (ConsumableType)type });
        inventory.AddConsumable(new() { Id = "Better Shield", Type = ConsumableType.Shield });
        player.EquipConsumable(1, "Shield");
        // Without an index the first free slot is taken, here 0, as slot 1 is in use.
        player.EquipConsumable("Speed");
        Refuses(Consumable_Not_Inventory, "The consumable doesn't exists in player's inventory.", () => player.EquipConsumable("Gold"));
        Refuses(Duplicated_Consumable, "The consumable is already equipped.", () => player.EquipConsumable(0, "Shield"));
        Refuses(Duplicated_Consumable, "Another consumable of its type is equipped.", () => player.EquipConsumable(2, "Better Shield"));
        // Accepted although the type is in the bag, because the shield it clashes with is in the
        // very slot being replaced.
        player.EquipConsumable(1, "Better Shield");
        player.EquipConsumable(1, "Shield");
        player.EquipConsumable("Luck");
        // The bag has six slots, but this player may fill three. Naming slot 3 directly doesn't
        // get round that limit.
        Refuses(Invalid_Operation, "Not enough space on consumable slots", () => player.EquipConsumable("Calm"));
        Refuses(Invalid_Operation, "Not enough space on consumable slots", () => player.EquipConsumable(3, "Calm"));
        Assert.Equal(["Speed", "Shield", "Luck", null, null, null], player.ConsumableSlots.Slots.Select(slot => slot.Id));

        player.UnequipConsumable("Speed");
        Refuses(Consumable_Not_Equipped, "The consumable isn't equipped.", () => player.UnequipConsumable("Speed"));
        // Index 6 lies outside the list and is reported differently from a slot that is merely not
        // available.
        Refuses(Invalid_Operation, "Slot index doesn't exists", () => player.UnequipConsumableSlot(6));
        // The freed slot 0 is used again, and the call returns the slots after the change.
        Assert.Equal("Calm", player.EquipConsumable("Calm")[0].Id);
    }

    [Fact]
    public void Features_are_listed_once_and_counted()
    {
        player.AddUnlockedFeature("FishingSlot");
        player.AddUnlockedFeature("FishingSlot");
        Assert.Equal(["FishingSlot"], player.UnlockedFeatures);
        // The number of slots comes from the counted amounts, not the list; one FishingSlot gives
        // two.
        Assert.Equal(2, FishingTripUtility.FishingSlotsUnlocked(player.UnlockedFeaturesAmount));
    }

    [Fact]
    public void Experience_gives_one_level_at_a_time_up_to_the_last()
    {
        var newcomer = new PlayerData(8, Now, Levels);
        Assert.False(newcomer.AddXp(50));
        // Half of the 100 for level 2 is reached, and the rewards shown are those waiting at that
        // next level.
        Assert.Equal((0.5f, 5), (newcomer.GetNormalizedXp(), newcomer.GetCurrentLevelRewards()!.SC));
        // 50 + 320 - 100 leaves 270, which would pay for level 3 as well, but one call raises one
        // level at most.
        Assert.True(newcomer.AddXp(320));
        Assert.Equal((2, 270), (newcomer.Level, newcomer.Xp));
        var quest = new RewardDto { XP = 30, SC = 5 };
        Assert.Equal((30, 5), (newcomer.WorthOf(quest).XP, newcomer.WorthOf(quest).SC));
        // Adding nothing still claims the level that is due: 270 - 250 leaves 20.
        Assert.True(newcomer.AddXp(0));
        // At the last level a quest's experience is worth 0 and its currency stays. The reward
        // passed in keeps its 30, so it isn't changed in place.
        Assert.Equal((0, 5, 30), (newcomer.WorthOf(quest).XP, newcomer.WorthOf(quest).SC, quest.XP));
        Assert.Equal((3, 20, true, 0f), (newcomer.Level, newcomer.Xp, newcomer.PlayerIsOnMaxLevel, newcomer.GetNormalizedXp()));
        // At the last level further experience is dropped, and LevelUp returns the same level.
        Assert.False(newcomer.AddXp(1000));
        Assert.Equal((3, 20), (newcomer.LevelUp(), newcomer.Xp));
        Assert.Null(newcomer.GetCurrentLevelRewards());
        Assert.Throws<InvalidOperationException>(() => newcomer.ChangeLevel(4));
        Assert.Throws<InvalidOperationException>(() => newcomer.ChangeLevel(0));
        Assert.Throws<InvalidOperationException>(() => newcomer.ChangeXp(-1));
    }

    /// <summary>
    /// The last level needs nothing more, and its total is 100 + 250. Level 1 has no list name and
    /// gets the default; the empty name of level 3 falls back to the "spring" of level 2.
    /// </summary>
    [Theory]
    [InlineData(1, 100, 0, "ID_List_0_DailyList1")]
    [InlineData(2, 250, 100, "spring")]
    [InlineData(3, 0, 350, "spring")]
    public void The_level_table_says_what_each_level_needs(int level, int required, int total, string daily)
    {
        Assert.Equal((required, total, daily), (Levels.RequiredXpForLevel(level), Levels.TotalXpForLevel(level), Levels.DailyQuestListName(level)));
        Assert.Equal("ID_List_16_WeeklyList1", Levels.WeeklyQuestListName(level));
        // Levels count from 1 to 3, so these are the nearest wrong ones on both sides.
        foreach (int wrong in new[] { 0, 4 })
            Assert.Equal("Invalid Level", Assert.Throws<IndexOutOfRangeException>(() => Levels.RequiredXpForLevel(wrong)).Message);
    }

    /// <summary>
    /// The weights are 3, 1 and 0. After A just B is left to draw, since C has no weight. Then both
    /// had their turn, so A and B are open again and A should come in about 300 of 400 cases.
    /// </summary>
    [Fact]
    public void Each_week_of_logins_has_another_reward_table_until_all_had_their_turn()
    {
        (string, int)[] tables = [("A", 3), ("B", 1), ("C", 0)];
        int[] drawn = [0, 0];
        // A seed per round gives varied draws that are still the same in each run.
        for (int seed = 0; seed < 400; seed++)
        {
            // A finished week with rewards collected, so that the restart has something to reset.
            var login = new PlayerDailyLogin { DailyLoginRewardsId = "A", RestartNextDay = true, Streak = 7, RewardsCollected = [1, 2] };
            login.RestartWeek(tables, Now, new(seed));
            Assert.Equal(("B", 1, false, Now), (login.DailyLoginRewardsId, login.Streak, login.RestartNextDay, login.LastLoginAtDate));
            Assert.Empty(login.RewardsCollected);
            login.IncreaseStreak(Now);
            Assert.Equal(2, login.Streak);
            login.RestartWeek(tables, Now, new(seed));
            // Drawing C would give the index -1 and fail the test at once.
            drawn["AB".IndexOf(login.DailyLoginRewardsId, StringComparison.Ordinal)]++;
        }
        Assert.InRange(drawn[0], 270, 330);
        Assert.Equal(400, drawn.Sum());
    }
}
