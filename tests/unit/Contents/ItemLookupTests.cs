/*
 * Tests small lookups behind the gear and consumable screens: whether a fish lives in a spot,
 * whether a piece of gear may be offered as merge material, and which picture and rarity an item
 * has. They are static helpers that take what they need as arguments, so each test builds its own
 * few objects.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class ItemLookupTests
{
    /// <summary>
    /// Both Ftue and Ftue_SpottedBass match a search for spotted bass, but Ftue does not match
    /// yellow perch. Cobia comes first in the spot, so the search must go past the first entry.
    /// </summary>
    [Theory]
    [InlineData(FishFamilyType.Ftue, FishFamilyType.SpottedBass, true)]
    [InlineData(FishFamilyType.Ftue_SpottedBass, FishFamilyType.SpottedBass, true)]
    [InlineData(FishFamilyType.Ftue_YellowPerch, FishFamilyType.SpottedBass, false)]
    [InlineData(FishFamilyType.Ftue, FishFamilyType.YellowPerch, false)]
    [InlineData(FishFamilyType.Pacu, FishFamilyType.Pacu, true)]
    public void The_first_fish_of_the_tutorial_count_as_spotted_bass(FishFamilyType inSpot, FishFamilyType asked, bool found) =>
        Assert.Equal(found, GearsUtilities.IsFishInSpot([FishFamilyType.Cobia, inSpot], asked));

    [Fact]
    public void Gear_is_merged_into_itself_only_while_there_is_another_copy()
    {
        // The two reels share an Id and differ only in InstanceId, which decides whether the
        // material is the target itself.
        var (reel, copy) = (new Reel { Id = "7", GearType = GearType.Reel, InstanceId = 1 }, new Reel { Id = "7", GearType = GearType.Reel, InstanceId = 2 });
        Assert.False(GearsUtilities.CanShowGearAsMaterial(reel, count: 1, reel));
        Assert.True(GearsUtilities.CanShowGearAsMaterial(reel, count: 2, reel));
        Assert.True(GearsUtilities.CanShowGearAsMaterial(reel, count: 1, copy));
    }

    [Fact]
    public void An_item_has_the_picture_of_its_art_number()
    {
        // Both items have the id 7, so the kind has to be part of the lookup. The picture is named
        // after ArtId, 12 or 3, and not after the id.
        var catalogue = new Catalogue(
            new LureContent { ContentId = "items.Lure.7", ArtId = 12, Rarity = Rarity.Epic }, new ConsumableContent { ContentId = "items.Consumable.7", ArtId = 3 });
        var (picture, rarity, _) = GearsUtilities.GetGearData(GearType.Lure, "7", catalogue);
        Assert.Equal(("Assets/Graphics/Thumbnails/Gears/Lures/12.png", Rarity.Epic), (picture, rarity));
        Assert.Equal("Assets/Graphics/Thumbnails/Consumables/3.png", ConsumablesUtilities.GetConsumableContent("7", catalogue).Thumbnail);
        // The consumable exists in the catalogue, but a gear lookup must refuse its kind.
        Assert.Throws<KeyNotFoundException>(() => GearsUtilities.GetGearData(GearType.Consumable, "7", catalogue));
    }
}
