/*
 * Plays whole casts against the test server and checks what a reported catch changes: experience,
 * levels, presents, fishing slots, the fish book and the lessons. The usual path is Join, Travel,
 * Cast and Report, where Cast fixes the conditions and Report brings the result. Expected numbers
 * come from the same FishingTripUtility and catalogue that the game uses. Some tests restart the
 * server in between to see that the state was stored.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>What a catch brings, and what may be brought along to it.</summary>
public sealed class CatchTests : TripStory
{
    const string Account = "PlayerMicroService", Advice = "ID_Consumable_CaptainAdvice", Guard = "ID_Consumable_CorkGuard";

    /// <summary>
    /// Puts a helper into the inventory only. A cast also wants it equipped, which is the work of
    /// Pack, and the two lacks have different refusals.
    /// </summary>
    Task Give(string consumable) => Player.Hosted<IHostedInventory>().Update(new() { Add = [new() { ContentId = ContentIdFinder.Consumable(consumable) }] });

    Task<PlayerDataDto> Pack(params string[] consumableIds) => Player.Ask<PlayerDataDto>(Account, "EquipConsumableV2", new { consumableIds });

    [Fact]
    public async Task A_helper_is_used_up_by_the_cast_and_its_advice_doubles_what_the_catch_teaches()
    {
        await Join(developer: true);
        var trip = await Travel();
        await Refused(ResponseStatusType.Consumable_Not_Inventory, () => Cast(Advice));
        await Give(Advice);
        await Refused(ResponseStatusType.Consumable_Not_Equipped, () => Cast(Advice));
        await Pack(Guard, Advice);
        await Refused(ResponseStatusType.Duplicated_Consumable, () => Cast(Guard, Guard));
        // None of the three refused casts may count against the trip.
        Assert.Equal(0, (await Status()).DestinationStatus.PlayerCasts);

        await Cast(Advice);
        // The helper was used up by the cast, so its effect has to outlast the restart to reach
        // the report.
        Server.Restart();
        var fish = trip.FindSpot(0)!.SpawnedFishes[0];
        var taught = (await Report(fish.FishId, 50)).ProgressionSystemResponseDto;
        int score = FishingTripUtility.CalculateFishScore(fish, 50, Numbers, isExpertModeActive: false);
        int baseXp = Coins.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)fish.FishFamily}")).BaseXp;
        // The factor 2 is the advice. The score is reckoned from the same 50 seconds that were
        // reported, and the base experience comes from the catalogue under the family's number.
        Assert.Equal(FishingTripUtility.CalculateCatchXp(baseXp, fish.FishRarity, score, Numbers.ExperienceSystem, false, consumableFactor: 2), taught.AmountXpEarned);

        // The refusal is now about the inventory and not about equipping: the cast has taken the
        // helper from the player.
        await Refused(ResponseStatusType.Consumable_Not_Inventory, () => Cast(Advice));
        var bag = (await Status()).PlayerDataDto.ConsumableSlots!;
        // Only the guard is left in the bag; empty slots have no id and are passed over.
        Assert.Equal([Guard], bag.Slots.Select(slot => slot.Id).Where(id => !string.IsNullOrEmpty(id)));
    }

    /// <summary>
    /// The told seconds are held between 5 and 3600: 1 becomes 5, 42 stays, and the largest int
    /// becomes 3600.
    /// </summary>
    [Theory]
    [InlineData(1, 5), InlineData(42, 42), InlineData(int.MaxValue, 3600)]
    public async Task A_fight_lasts_as_long_as_one_can(int told, int believed)
    {
        await Join();
        var fish = (await Travel()).FindSpot(0)!.SpawnedFishes[0];
        await Cast();
        Assert.Equal(believed, (await Report(fish.FishId, told)).ResultFishingSlot.Time);
        Assert.Equal(believed, Assert.Single((await Ask<PlayerRecordsDto>("GetPlayerRecords")).CaughtFishes).Seconds);
    }

    /// <summary>
    /// The mode is chosen before the cast and turned round after it. The score must follow the
    /// first choice, in both directions.
    /// </summary>
    [Theory]
    [InlineData(false, true), InlineData(true, false)]
    public async Task What_holds_at_the_cast_decides(bool isExpert, bool later)
    {
        await Join();
        var fish = (await Travel()).FindSpot(0)!.SpawnedFishes[0];
        await Choose(isExpert);
        await Cast();
        await Choose(later);
        var caught = await Report(fish.FishId, 50);
        Assert.Equal(FishingTripUtility.CalculateFishScore(fish, 50, Numbers, isExpert), caught.ResultFishingSlot.Score);

        Task Choose(bool expert) => Player.Hosted<IHostedStatistics>().SetStatistics("public", new() { [StatsKeys.ExpertModeActive] = expert ? "true" : "false" });
    }

    [Fact]
    public async Task A_catch_that_reaches_a_level_brings_its_presents_and_opens_what_it_opens()
    {
        await Join(developer: true);
        var trip = await Travel();
        // The list counts from 0, so index 1 is level 2.
        var second = Coins.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression[1];
        // One point short of the level, so that the next catch is sure to reach it.
        await Player.Ask<BackendResponse<ProgressionSystemResponseDto>>(Account, "ChangeLevel", new { newLevel = 1, levelXp = second.RequiredXp - 1 });
        (long soft, int slots) = (await Balance(KestroCurrency.Soft), Slots((await Status()).PlayerDataDto));

        var caught = await Catch(trip);
        Assert.Equal((true, 2), (caught.ProgressionSystemResponseDto.LevelChanged, caught.ProgressionSystemResponseDto.Level));
        Assert.Equal(second.Rewards!.SC, caught.ProgressionSystemResponseDto.Rewards.SC);
        Server.Restart();
        // The coins rise by the level's present alone and one more slot is open, both read back
        // after the restart.
        Assert.Equal((soft + second.Rewards.SC, slots + 1), (await Balance(KestroCurrency.Soft), Slots((await Status()).PlayerDataDto)));

        static int Slots(PlayerDataDto player) => FishingTripUtility.FishingSlotsUnlocked(player.UnlockedFeaturesAmount);
    }

    /// <summary>No fish has to go while a place stands free beside it.</summary>
    [Fact]
    public async Task Room_that_a_new_level_brings_is_there_for_the_catch_that_has_reached_it()
    {
        await Join(developer: true);
        await Travel();
        var start = await Status();
        int places = FishingTripUtility.FishingSlotsUnlocked(start.PlayerDataDto.UnlockedFeaturesAmount);
        // Fills each open slot first. The status is read again for each catch, as the fish to be
        // caught come from it.
        for (int i = 0; i < places; i++) await Catch((await Status()).DestinationStatus);
        int required = Coins.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression[1].RequiredXp;
        // Sets level 1 again, one point below the next, whatever the catches before have taught.
        await Player.Ask<BackendResponse<ProgressionSystemResponseDto>>(Account, "ChangeLevel", new { newLevel = 1, levelXp = required - 1 });
        var caught = await Catch((await Status()).DestinationStatus);
        // One more fish than there were places: the new slot was open before the catch was laid
        // in, so no older fish had to make room.
        Assert.Equal((2, places + 1), (caught.ProgressionSystemResponseDto.Level, caught.FishingSlotList.Count));
    }

    [Fact]
    public async Task The_fish_book_knows_who_was_seen_and_who_was_caught()
    {
        await Join();
        var trip = await Travel();
        var fish = trip.FindSpot(0)!.SpawnedFishes[0];
        // Another family from the same spot, so that a page for a fish merely seen can be told
        // from the caught one.
        var other = trip.FindSpot(0)!.FishFamilies.First(family => family != fish.FishFamily);
        await Cast();
        // The number 12345 belongs to no family and must leave no page in the book.
        await Ask<FinishFishingResponse>("FinishFishingWithKnownFishes", new
        {
            fishId = fish.FishId, timeSpent = 50, usedConsumable = Array.Empty<string>(), removedFishes = Array.Empty<string>(), knownFisheFamilies = new[] { (int)other, 12345 },
        });
        // The family that was only seen comes first, then the caught one. Both pages are marked as
        // changed until the player resets them, and a reset touches only the families it names.
        Assert.Equal([(other, FishpediaStateEnum.Known, true), (fish.FishFamily, FishpediaStateEnum.Caught, true)], await Book());
        Assert.True(await Player.Ask<bool>(World, "ResetFishpediaModifiedFlag", new { fishFamilyList = new[] { (int)fish.FishFamily } }));
        Assert.Equal([(other, FishpediaStateEnum.Known, true), (fish.FishFamily, FishpediaStateEnum.Caught, false)], await Book());

        var lost = trip.FindSpot(0)!.SpawnedFishes[1];
        await Cast();
        // A report of 0 seconds is a lost fight: no experience and no score. The one fish in the
        // slots and in the records is the earlier catch.
        var escaped = await Report(lost.FishId, 0, lost.FishId);
        Assert.Equal((false, 0, 0), (escaped.ProgressionSystemResponseDto.PlayerWon, escaped.ProgressionSystemResponseDto.AmountXpEarned, escaped.ResultFishingSlot.Score));
        Assert.Equal((1, Player.Id), (escaped.FishingSlotList.Count, escaped.PlayerDataDto.Id));
        Assert.Single((await Ask<PlayerRecordsDto>("GetPlayerRecords")).CaughtFishes);

        async Task<List<(FishFamilyType, FishpediaStateEnum, bool)>> Book() =>
            [.. (await Ask<PlayerRecordsDto>("GetPlayerRecords")).FishPediaRecords!.Select(page => (page.FishFamily, page.GetFishpediaState(), page.IsModified))];
    }

    [Fact]
    public async Task In_the_lessons_the_story_casts_by_itself_but_no_oftener_than_a_trip_has_casts()
    {
        await JoinLessons();
        Assert.Equal(DestinationStatusType.Open, (await Map(Lessons)).DestinationStatusType);
        var trip = await Travel(Lessons);
        // There is no call of Cast in this loop: each report counts as a cast of its own, and the
        // last one allowed ends the trip.
        for (int cast = 1; cast <= Numbers.DestinationSystem.PlayerCastAmount; cast++)
        {
            string fish = trip.FindSpot(0)!.SpawnedFishes[0].FishId;
            var caught = await Report(fish, 50, fish);
            Assert.True(caught.ProgressionSystemResponseDto.PlayerWon);
            Assert.Equal(cast == Numbers.DestinationSystem.PlayerCastAmount, caught.TripEnded);
            // The next round must take its fish from the new status, as the old one still lists
            // the fish just reported.
            trip = caught.DestinationStatus;
        }
        await Refused(ResponseStatusType.Trip_Not_Found, () => Report("one more", 50));

        // The story may hand over one of these boxes and not the other, and that one only once.
        await Refused(ResponseStatusType.Forbidden, () => Present("ID_Gearbox_TideVault"));
        var box = await Present("ID_Gearbox_27");
        Assert.Equal("ID_Gearbox_27", (await Status()).PlayerDataDto.GearBoxSlots!.Slots[box.SlotIndex].GearBoxId);
        await Refused(ResponseStatusType.Forbidden, () => Present("ID_Gearbox_27"));

        Task<GearboxWonDto> Present(string gearBoxId) => Player.Ask<GearboxWonDto>(World, "AddGearbox", new { gearBoxId });
    }

    [Fact]
    public async Task Who_stays_in_the_lessons_for_the_money_waits_between_trips_as_elsewhere()
    {
        await JoinLessons();
        int trips = 0;
        // The limit of 20 ends the loop even if the place never closes; the range check below
        // would then fail.
        for (; trips < 20 && (await Map(Lessons)).DestinationStatusType == DestinationStatusType.Open; trips++)
        {
            var trip = await Travel(Lessons);
            for (bool hasEnded = false; !hasEnded;)
            {
                string fish = trip.FindSpot(0)!.SpawnedFishes[0].FishId;
                var caught = await Report(fish, 50, fish);
                (trip, hasEnded) = (caught.DestinationStatus, caught.TripEnded);
            }
        }
        Assert.InRange(trips, 3, 10);
        await Refused(ResponseStatusType.Destination_On_Cooldown, () => Travel(Lessons));
    }

    /// <summary>
    /// Brings a player into the lessons. Someone who has just joined doesn't see their place on the
    /// map; it opens when the section "FinishFTUE" is marked as not completed. Developer rights
    /// serve for that step and are taken away again, so that the tests see what an ordinary player
    /// may do.
    /// </summary>
    async Task JoinLessons()
    {
        await Join(developer: true);
        Assert.Null(await Map(Lessons));
        await Player.Ask<object?>(Account, "UncompletePlayerTutorialStatus", new { uncompletedSections = new[] { "FinishFTUE" } });
        await Server.Running.SetDeveloper(Player.Id, false);
    }

    [Fact]
    public async Task Who_has_no_rod_cant_cast()
    {
        await Join(developer: true);
        await Travel();
        // The rod is taken away after the journey, so the refusal comes from the cast and not from
        // travelling.
        await Player.Ask<object?>(Account, "ClearPlayerInventory");
        await Refused(ResponseStatusType.Invalid_Operation, () => Cast());
    }
}
