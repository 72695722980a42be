/*
 * Checks the reckoning behind spots and gear on plain objects, without an app or a server.
 * SpotCards turns a spot, an hour, a weather and a lure into a card, BetterGear looks for a piece
 * worth offering in place of the held one, and GearViewData gathers equal pieces.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Travel;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>Who bites where, on what, and how gear is counted.</summary>
public sealed class TackleTests
{
    /// <summary>
    /// The powers are keyed by the family's name in lower case without its space. Their fractions
    /// show whether a card rounds or cuts: 12.9 has to appear as 12 and 0.9 as 0.
    /// </summary>
    static readonly Lure Spoon = new()
    {
        FishFamilies = ["Yellow Perch"], ExtraFishFamilies = ["White Bass"],
        Stats = new() { PowerByFishFamily = new() { ["yellowperch"] = new() { Radial = 12.9f }, ["whitebass"] = new() { Radial = 0.9f } } },
    };

    [Fact]
    public void A_fish_that_likes_the_hour_and_the_weather_is_one_card_with_both_shares()
    {
        var spot = new FishingSpot
        {
            LockTextBase = "SPOT_OPENS_AT_LEVEL", TextVariables = ["7"],
            FishChance =
            [
                new() { TimeOfDay = TimeOfDay.Dawn, FishFrequency = [Bites(FishFamilyType.Pacu, 90)] },
                new() { TimeOfDay = TimeOfDay.Day, FishFrequency = [Bites(FishFamilyType.YellowPerch, 2), Bites(FishFamilyType.WhiteBass, 1)] },
            ],
            WeatherChance = [new() { Weather = WeatherCondition.Clear, FishFrequency = [Bites(FishFamilyType.YellowPerch, 4)] }],
        };
        var card = SpotCards.Of("2", [spot], 0, TimeOfDay.Day, WeatherCondition.Clear, Spoon, ["FishingDestination.2_Spot.0"]);

        // Perch has 2 from the day and 4 from the clear sky, bass has 1, so the sum is 7. 6/7 is
        // 85.7 and shows as 86, 1/7 is 14.3 and shows as 15: shares are rounded up and may add up
        // to more than 100. Pacu bites at dawn and gets no card.
        Assert.Equal([(FishFamilyType.YellowPerch, 86, 12), (FishFamilyType.WhiteBass, 15, 0)],
            card.FishCards.Select(fish => (fish.FishFamilyType, fish.PercentOf(card.SumEncounter), fish.LurePower)));
        Assert.False(card.IsLocked);
        Assert.True(SpotCards.IsValidLureToSpotAvailable(card, [Spoon]));
        Assert.False(SpotCards.IsValidLureToSpotAvailable(card, [new() { FishFamilies = ["Pacu"] }]));
        // The same spot with the key of another destination is locked, and its text takes the 7
        // from TextVariables.
        var locked = SpotCards.Of("2", [spot], 0, TimeOfDay.Day, WeatherCondition.Clear, null, ["FishingDestination.3_Spot.0"]);
        Assert.Equal("7", locked.LockedText!.Arguments.Single());
    }

    static FishFrequency Bites(FishFamilyType family, float frequency) => new() { FishFamilyId = family, BaseFrequency = frequency };

    /// <summary>Powers over perch and bass of what is held, and of what lies in the box.</summary>
    [Theory]
    [InlineData(10, 0, 12, 0, true)]
    [InlineData(10, 0, 10, 5, true)]
    [InlineData(10, 0, 10, 0, false)]
    [InlineData(10, 0, 0, 40, false)] // the perch would miss it
    public void A_lure_is_offered_if_no_fish_would_miss_the_other_one(int perch, int bass, int newPerch, int newBass, bool isOffered)
    {
        static Lure Make(string id, int perch, int bass) => new()
        {
            Id = id, Stats = new() { PowerByFishFamily = new() { ["yellowperch"] = new() { Radial = perch }, ["whitebass"] = new() { Radial = bass } } },
        };
        var player = Owner(Make("Old", perch, bass), Make("New", newPerch, newBass));
        // Perch 12 against 10 is a gain, and so is equal perch with 5 more for bass. Equal powers
        // bring nothing, and 40 for bass doesn't make up for a loss on perch.
        Assert.Equal(isOffered ? "New" : null, BetterGear.Find(player, GearType.Lure)?.Id);
    }

    [Fact]
    public void The_strongest_rod_that_the_level_allows_is_offered()
    {
        static Rod Make(string id, float strength, int level = 1) => new() { Id = id, RequiredLevel = level, Stats = new() { Strength = strength } };
        // Owner gives the player level 5, so the strongest rod, which wants level 30, drops out
        // and 12 wins over 11.
        var player = Owner(Make("Held", 10), Make("Weak", 9), Make("Good", 11), Make("Best", 12), Make("TooGood", 90, level: 30));
        Assert.Equal("Best", BetterGear.Find(player, GearType.Rod)!.Id);
        Assert.Null(BetterGear.Find(player, GearType.Reel));
    }

    /// <summary>He holds the first piece.</summary>
    static PlayerData Owner(params GearBase[] gears)
    {
        var inventory = new PlayerInventory();
        foreach (var gear in gears) inventory.AddGear(gear);
        var player = new PlayerData(new() { Level = 5, CustomSetSlots = new() { CustomSets = [new()] } }, inventory);
        // The inventory is filled before this, and at least one piece must be passed, or there is
        // no first one to hold.
        player.EquipItemToCurrentSet(gears[0]);
        return player;
    }

    [Fact]
    public void Equal_gear_is_one_entry_and_the_first_piece_speaks_for_it()
    {
        Lure Make(long instance, int level) => new() { Id = "Spoon", InstanceId = instance, Level = level };
        var groups = GearViewData.Group([Make(7, 2), Make(1, 3), Make(5, 2), Make(6, 2), new Rod { Id = "Spoon", Level = 2 }]);
        // Pieces 7, 5 and 6 share id and level and count as three under 7, which came first. Piece
        // 1 has another level, and the rod stays apart as another kind of gear despite its equal
        // id and level; its instance id is the default 0.
        Assert.Equal([(7, 3), (1, 1), (0, 1)], groups.Select(group => (group.Gear.InstanceId, group.Count)));
    }
}
