/*
 * Checks that the inbox offers to delete an open letter unless it holds a gift that is not yet
 * claimed; the view is stepped once before the button is read.
 */
using Kestro.Runtime.Account;
using Kestro.Tests.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Screens;

public sealed class InboxViewTests : GameTest
{
    [Theory]
    [InlineData(false, false, true), InlineData(true, false, false), InlineData(true, true, true)]
    public void A_letter_can_be_thrown_away_when_its_gift_is_collected(bool hasGift, bool isClaimed, bool canGo)
    {
        var view = new InboxView { Data = new([new("1", "Hello", default)], new("1", "Hello", "") { IsRewarded = hasGift, IsClaimed = isClaimed }) };
        Game.Stage.Show(view, Transition.None);
        Step();
        Assert.Equal(canGo, view.Find("delete")!.Visible);
    }
}
