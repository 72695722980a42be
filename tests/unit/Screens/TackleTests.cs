using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Travel;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>Who bites where, on what, and how gear is counted.</summary>
public sealed class TackleTests
{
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

        Assert.Equal([(FishFamilyType.YellowPerch, 86, 12), (FishFamilyType.WhiteBass, 15, 0)],
            card.FishCards.Select(fish => (fish.FishFamilyType, fish.PercentOf(card.SumEncounter), fish.LurePower)));
        Assert.False(card.IsLocked);
        Assert.True(SpotCards.IsValidLureToSpotAvailable(card, [Spoon]));
        Assert.False(SpotCards.IsValidLureToSpotAvailable(card, [new() { FishFamilies = ["Pacu"] }]));
        var locked = SpotCards.Of("2", [spot], 0, TimeOfDay.Day, WeatherCondition.Clear, null, ["FishingDestination.3_Spot.0"]);
        Assert.Equal("7", locked.LockedText!.Arguments.Single());
    }

    static FishFrequency Bites(FishFamilyType family, float frequency) => new() { FishFamilyId = family, BaseFrequency = frequency };

    [Fact]
    public void Equal_gear_is_one_entry_and_the_first_piece_speaks_for_it()
    {
        Lure Make(long instance, int level) => new() { Id = "Spoon", InstanceId = instance, Level = level };
        var groups = GearViewData.Group([Make(7, 2), Make(1, 3), Make(5, 2), Make(6, 2), new Rod { Id = "Spoon", Level = 2 }]);
        Assert.Equal([(7, 3), (1, 1), (0, 1)], groups.Select(group => (group.Gear.InstanceId, group.Count)));
    }
}
