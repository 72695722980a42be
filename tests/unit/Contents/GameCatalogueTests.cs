/*
 * Checks the shipped game content as a whole rather than made-up samples. The content is loaded
 * once from the project's content folder and shared by the tests, which walk all fishing spots and
 * all items in it. A failure here therefore points at the data as readily as at the code that
 * reads it.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Contents;

/// <summary>The rules over the catalogue that the game ships with.</summary>
public class GameCatalogueTests
{
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    [Fact]
    public void Every_spot_can_be_stocked_at_any_time_and_weather()
    {
        var random = new Random(1);
        foreach (var destination in Content.Catalogue.All<FishingDestinationContent>())
            foreach (var spot in destination.Spots)
                foreach (var timeOfDay in Enum.GetValues<TimeOfDay>())
                    foreach (var weather in Enum.GetValues<WeatherCondition>())
                    {
                        // The seeded generator keeps the run repeatable. A spot has to yield one
                        // fish for each zone of each of its shoals, whatever the hour and weather.
                        var fish = FishSpawnUtility.SpawnSpot(spot, timeOfDay, weather, Content.Catalogue, random);
                        Assert.Equal(spot.Shoals.Sum(shoal => shoal.Zones.Count), fish.Count);
                    }
    }

    [Fact]
    public void Every_piece_of_gear_has_statistics_at_every_level()
    {
        var hookPhase = WireJson.Read<HookPhaseConfigsDto>(Content.Documents["HookPhaseConfigs"]);
        foreach (var content in Content.Catalogue.All<ItemContent>())
        {
            if (LiveOpsInventoryUtility.ConvertGear(content, level: 1) is not { } gear) continue;
            // Anything reported while the statistics are made fails the test, since Assert.Fail
            // stands in for the log. This call also sets MaxLevel, so it must come before the
            // range check and the loop over the higher levels.
            Assert.Single(LiveOpsInventoryUtility.SetGearStats([gear], hookPhase, Content.Catalogue, Assert.Fail));
            Assert.InRange(gear.MaxLevel, 1, 100);
            for (int level = 2; level <= gear.MaxLevel; level++)
                LiveOpsInventoryUtility.SetGearStats([gear.AtLevel(level)], hookPhase, Content.Catalogue, Assert.Fail);
        }
    }
}
