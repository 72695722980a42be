/*
 * Checks the slots in which won boxes wait: which status a slot shows, when a timer may start,
 * what opening early costs, and how slots fill and empty. Time is passed in as seconds, so the
 * tests need no clock.
 */
using Kestro.Core;
using Xunit;
using static Kestro.Core.GearboxSlotStatus;

namespace Kestro.Tests.Core;

public class GearBoxSlotsTests
{
    /// <summary>
    /// The fraction matters: a timer started now must store 1000, cut off and not rounded.
    /// </summary>
    const double Now = 1000.7;

    /// <summary>A box whose timer was started 100 seconds ago, one that waits, one that has a free slot's id, and a free slot.</summary>
    static GearBoxSlots Slots(int duration) => new()
    {
        Slots = [new() { GearBoxId = "A", Duration = duration, TimerStartedAt = 900 }, new() { GearBoxId = "B", Duration = 60 }, new()],
    };

    /// <summary>
    /// The first timer has run for 100.7 seconds, so a duration of 100 is Ready and 101 still
    /// Opening, which locks the waiting box.
    /// </summary>
    [Theory]
    [InlineData(60, Ready, Available)]
    [InlineData(100, Ready, Available)]
    [InlineData(101, Opening, Locked)]
    public void One_timer_runs_at_a_time(int duration, GearboxSlotStatus first, GearboxSlotStatus second)
    {
        var slots = Slots(duration);
        // Only three slots exist; the indexes 3 and -1 read as Empty and don't throw.
        Assert.Equal([first, second, Empty, Empty, Empty], new[] { 0, 1, 2, 3, -1 }.Select(slot => slots.GetSlotStatus(slot, Now)));
        if (second == Locked)
        {
            Assert.Equal(ResponseStatusType.Another_Gearbox_Running, Assert.Throws<BackendException>(() => slots.StartSlotTimer(1, Now)).Status);
            // The reduction stops at zero. It also makes the first box ready, without which the
            // start below would be refused in this row.
            slots.ReduceDuration(0, 5000);
            Assert.Equal(0, slots.Slots[0].Duration);
        }
        slots.StartSlotTimer(1, Now);
        Assert.Equal((1000, Opening), (slots.Slots[1].TimerStartedAt, slots.GetSlotStatus(1, Now)));
        Assert.Equal(ResponseStatusType.Invalid_Operation, Assert.Throws<BackendException>(() => slots.StartSlotTimer(1, Now)).Status);
    }

    /// <summary>
    /// With 161 seconds, 60.3 are left, which is two minutes begun, times 1.5 is 3. With 160, 59.3
    /// are left: one minute, and 1.5 becomes 2. A finished timer costs nothing.
    /// </summary>
    [Theory]
    [InlineData(161, 1.5, 3)]
    [InlineData(160, 1.5, 2)]
    [InlineData(100, 1.5, 0)]
    [InlineData(20, 1.5, 0)]
    public void Opening_early_costs_each_minute_begun(int duration, double factor, int price) =>
        Assert.Equal(price, Slots(duration).Slots[0].PriceToOpen(factor, Now));

    [Fact]
    public void Slots_fill_from_the_first_and_are_free_again_when_cleared()
    {
        var slots = new GearBoxSlots().CreateDefaultSlots();
        for (int i = 0; i < 4; i++)
        {
            Assert.Equal((i, 4 - i), (slots.GetFreeSlot(), slots.GetFreeSlotCount()));
            slots.UpdateSlot(new() { GearBoxId = "A" }, i);
        }
        // A full set of slots is reported as -1.
        Assert.Equal(-1, slots.GetFreeSlot());
        slots.ClearSlot(2);
        Assert.Equal(2, slots.GetFreeSlot());
    }

    [Fact]
    public void A_box_without_an_id_was_not_won()
    {
        GearboxWonDto? none = null, empty = new() { GearBox = new() }, won = new() { GearBox = new() { GearBoxId = "A" }, SlotIndex = -1 };
        // The == operator treats a box without an id as null, although the object exists;
        // Assert.Null would look at the reference instead.
        Assert.True(none == null && empty == null && won != null);
        Assert.True(won != new GearboxWonDto { GearBox = won!.GearBox });
        Assert.True(won.NoFreeSlotsAvailable);
    }
}
