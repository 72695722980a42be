/*
 * Writes a slot unlock into the level rewards, lets a developer earn enough XP to pass that level,
 * and checks that the count of gear box slots goes from three to four.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

public sealed class GearBoxSlotTests : TripStory
{
    [Fact]
    public async Task A_level_can_open_a_slot_that_is_closed_until_then()
    {
        // Loaded for this test alone, because the unlock list is changed below and shared content
        // would carry that into other tests.
        var content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));
        var level = content.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression[1].Rewards;
        level.UnlockList = [.. level.UnlockList ?? [], nameof(UnlockableFeatureType.TimedGearBoxSlot)];
        await Join(content, developer: true);
        Assert.Equal(3, (await Slots()).Count);
        await Player.Ask<BackendResponse<ProgressionSystemResponseDto>>("PlayerMicroService", "AddXp", new { amount = 100_000 });
        Assert.Equal(4, (await Slots()).Count);
    }

    async Task<List<GearBoxDto>> Slots() => (await Status()).PlayerDataDto.GearBoxSlots!.Slots;
}
