/*
 * Checks the sums and choices behind the offers to a player who is short of money. The methods
 * under test are static and work on their arguments alone, so no game is started and small
 * hand-made packs and ranges are enough.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Shop;
using Xunit;

namespace Kestro.Tests.Shop;

/// <summary>What is offered to who can't pay.</summary>
public sealed class MoneyTests
{
    /// <summary>
    /// The price is the shortfall divided by ten, rounded down, plus one: 25 costs 3 and gives 30,
    /// and 10 costs 2, because 10 coins would be no more than is missing. The sign doesn't matter.
    /// </summary>
    [Theory, InlineData(1, 1, 10), InlineData(9, 1, 10), InlineData(10, 2, 20), InlineData(25, 3, 30), InlineData(-150, 16, 160)]
    public void Coins_come_in_tens_and_are_always_more_than_is_missing(int missing, int price, int gives)
    {
        var offer = Conversion.ToCoins(missing);
        Assert.Equal((Math.Abs(missing), price, gives), (offer.Missing, offer.Price, offer.Gives));
    }

    /// <summary>
    /// For 1 ticket the pack at 20 wins, for 3 the one at 80. Nine exceed both, so the largest is
    /// offered. The free pack and the inactive one don't count, and with the free one alone there
    /// is no offer.
    /// </summary>
    [Theory, InlineData(1, 20), InlineData(3, 80), InlineData(9, 80)]
    public void Tickets_come_in_the_cheapest_pack_that_is_enough_or_else_the_largest(int missing, int price)
    {
        StoreProduct[] packs = [Pack(0, 1), Pack(80, 5), Pack(20, 1), Pack(20, 9, isActive: false)];
        Assert.Equal(price, Conversion.ToTickets(missing, packs)?.Price);
        Assert.Null(Conversion.ToTickets(missing, packs[..1]));
    }

    static StoreProduct Pack(int price, int tickets, bool isActive = true) => new()
    {
        ProductType = StoreProductType.BookingTickets, IsActive = isActive,
        Prices = { [KestroCurrency.Hard] = new() { Symbol = KestroCurrency.Hard, Amount = price } },
        CurrenciesReward = { new() { Symbol = KestroCurrency.BookingTickets, Amount = tickets } },
    };

    /// <summary>
    /// 50 lies in A and B, and the first wins. 260 is in none: it is 60 from B and 140 from C, so B
    /// is nearer.
    /// </summary>
    [Theory, InlineData(50, "A"), InlineData(75, "A"), InlineData(101, "B"), InlineData(200, "B"), InlineData(260, "B"), InlineData(390, "C"), InlineData(9999, "C")]
    public void Packs_are_those_of_the_first_range_that_holds_the_shortfall_or_of_the_nearest(int missing, string pack)
    {
        ContextualMetaDto[] ranges = [Range(1, 100, "A"), Range(50, 200, "B"), Range(400, 500, "C")];
        Assert.Equal(pack, ContextualOfferViewController.Choose(ranges, missing)?.JustEnoughID);
        Assert.Null(ContextualOfferViewController.Choose([], missing));
    }

    static ContextualMetaDto Range(int from, int to, string pack) => new() { CurrencyDiffMin = from, CurrencyDiffMax = to, JustEnoughID = pack };

    [Fact]
    public void The_shelf_moves_on_for_each_reward_that_has_no_room_and_ends_at_the_last()
    {
        Assert.Equal([0.35f, 1f], [StoreRewardView.TargetPosition(5, 7), StoreRewardView.TargetPosition(6, 7)]);
        Assert.Equal(1, StoreRewardView.TargetPosition(5, 6));
    }
}
