/*
 * Checks that GearboxViewController.Sort groups a reward by kind, adds up equal ids and puts the
 * money last.
 */
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Xunit;

namespace Kestro.Tests.Screens;

public class GearboxContentsTests
{
    [Fact]
    public void A_box_gives_up_its_contents_kind_by_kind_with_the_money_last()
    {
        // Lure_A comes twice, apart, and must end as one entry of 2. The XP and the box within the
        // box appear in no group.
        var content = new RewardDto
        {
            XP = 50, HC = 5, SC = 100, Tickets = 1,
            RewardList = ["ID_Consumable_A", "ID_Rod_A", "ID_Race_A", "ID_Lure_A", "ID_HeadSkin_A", "ID_Lure_B", "ID_Lure_A", "ID_Gearbox_7"],
        };
        Assert.Equal(
            ["ID_Lure_A x2, ID_Lure_B x1", "ID_Rod_A x1", "ID_Race_A x1, ID_HeadSkin_A x1", "ID_Consumable_A x1", "Hard x5, Soft x100, BookingTickets x1"],
            GearboxViewController.Sort(content).Select(group => string.Join(", ", group.Select(item => $"{item.Id} x{item.Amount}"))));
        Assert.Empty(GearboxViewController.Sort(new()));
    }
}
