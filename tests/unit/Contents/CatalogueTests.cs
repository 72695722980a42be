/*
 * Checks how a content id decides the type of a content, and how the catalogue stores and finds
 * contents by id and type. ContentTypes.Of maps an id to a type, ContentTypes.Read parses JSON
 * into that type, and the catalogue then answers Get, Find and All.
 */
using System.Text.Json;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class CatalogueTests
{
    /// <summary>
    /// The beginning of the id decides and the rest may contain dots, as in "Two.Part". An unknown
    /// beginning, a missing "items." or nothing after it gives null.
    /// </summary>
    [Theory]
    [InlineData("items.Lure.ID_Lure_1", typeof(LureContent))]
    [InlineData("items.Rod.Two.Part", typeof(RodContent))]
    [InlineData("FishFamily.6", typeof(FishFamilyContent))]
    [InlineData("Quests.ID_1", typeof(QuestContent))]
    [InlineData("QuestLists.ID_1", typeof(QuestListContent))]
    [InlineData("currency.Soft", null)]
    [InlineData("Rod.ID_Rod_1", null)]
    [InlineData("items", null)]
    public void The_id_says_what_a_content_is(string contentId, Type? type) => Assert.Equal(type, ContentTypes.Of(contentId));

    [Fact]
    public void Contents_are_read_under_their_id_and_found_in_order()
    {
        var catalogue = new Catalogue(
            Read("items.Reel.B", """{"Id":"B","ReelType":1}"""), Read("items.Rod.A", """{"Id":"A"}"""), Read("ZoneSystem.ZoneSystemBase", "{}"));

        Assert.Equal(ReelType.Baitcasting, catalogue.Get<ReelContent>("items.Reel.B").ReelType);
        Assert.Equal(Rarity.Common, catalogue.Get<ItemContent>("items.Rod.A").Rarity);
        // The order is that of adding, not of the alphabet. Asking for a base type finds its
        // subclasses and passes over the zone system.
        Assert.Equal(["B", "A"], catalogue.All<EquipmentContent>().Select(gear => gear.Id));
        Assert.Null(catalogue.Find<RodContent>("items.Reel.B"));
        Assert.Contains("items.Reel.B", Assert.Throws<KeyNotFoundException>(() => catalogue.Get<RodContent>("items.Reel.B")).Message);
        // Refused for two different reasons: the first id is already taken, the second names a
        // reel while the content is a rod.
        Assert.Throws<ArgumentException>(() => catalogue.Add(new RodContent { ContentId = "items.Rod.A" }));
        Assert.Throws<ArgumentException>(() => catalogue.Add(new RodContent { ContentId = "items.Reel.C" }));

        static Content Read(string id, string json) => ContentTypes.Read(id, JsonDocument.Parse(json).RootElement);
    }
}
