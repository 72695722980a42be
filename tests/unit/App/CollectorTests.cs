/*
 * Measures whether the inventory stays quick for a player with 2000 pieces of gear. Collect builds
 * the inventory, an event makes the game take it over, and then scrolling and changing the lure
 * are each timed together with the frame that follows.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.App;

/// <summary>A player who owns very much.</summary>
public sealed class CollectorTests : AppTest
{
    const int Owned = 2000;
    /// <summary>
    /// Frame is in seconds; the milliseconds are those of Allowed.
    /// </summary>
    const double Frame = 1 / 60.0, Allowed = 5; // milliseconds

    [Fact]
    public void Two_thousand_pieces_hold_up_no_frame()
    {
        Begin();
        var events = Get<IEventSystem>();
        var record = Get<SessionData>().PlayerData.ToDto();
        var inventory = Collect();
        var lures = inventory.Lures.ToArray();
        // Changes the lure in the one record and sends it with the same inventory, as if the
        // player's data had been updated.
        void Equip(int lure)
        {
            record.CustomSetSlots!.CurrentSet.CustomSet[GearType.Lure] = new() { Id = lures[lure].Id, InstanceId = lures[lure].InstanceId };
            events.Dispatch(EventType.Player_UpdateData, new PlayerUpdateDataEventData(new PlayerData(record, inventory)));
        }

        Equip(0);
        Get<HomeWay>().Enter(Get<InventoryStateController>());
        Get<InventoryStateController>().OpenTab(GearType.Lure);
        Step(60, Frame);
        var list = (ListView<ItemData, ItemCard>)Game.Stage.Find("items")!;
        // Makes sure that the long list is really there, or the times below would prove nothing.
        Assert.True(list.Items.Count > 100);

        Assert.InRange(ProcessorTime.MillisecondsOf(run =>
        {
            list.Position += 200; // more than a line
            Step(1, Frame);
        }), 0, Allowed);
        Assert.InRange(ProcessorTime.MillisecondsOf(run =>
        {
            // Lure 0 is worn already, so the runs begin with the next one to make each of them a
            // real change.
            Equip(run + 1);
            Step(1, Frame);
        }), 0, Allowed);
    }

    /// <summary>All kinds in turn, then again at the next level.</summary>
    PlayerInventory Collect()
    {
        ItemContent[] kinds =
            [.. GameContent.Load(Path.Combine(ContentTests.Project(), "content")).Catalogue.All<ItemContent>().Where(item => item is EquipmentContent or LureContent)];
        PlayerInventory? all = null;
        // With 50 kinds, piece 49 is the last kind at level 1, piece 50 the first kind at level 2,
        // and piece 1000 begins again at level 1.
        Finish(async () => all = await Get<IPlayerService>().CreatePlayerInventoryWithSpecificContents(
            [.. Enumerable.Range(0, Owned).Select(i => (kinds[i % kinds.Length], 1 + i / kinds.Length % 20))]));
        // Numbers the pieces from 1, so that each can be told from others of its kind.
        foreach (var (number, gear) in all!.AllGear.Index()) gear.InstanceId = number + 1;
        return all;
    }
}
