/*
 * Checks what a store product says about itself: the reward it turns into, whether it counts as
 * gear, and how its prices decide the ways to buy it. Each test builds a bare product and reads
 * the derived values.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class StoreProductTests
{
    [Fact]
    public void A_product_gives_its_money_and_the_items_that_have_an_id()
    {
        var product = new StoreProduct
        {
            CurrenciesReward = [new() { Symbol = KestroCurrency.Soft, Amount = 100 }, new() { Symbol = KestroCurrency.BookingTickets, Amount = 5 }],
            ItemsReward = [new() { Id = "ID_Rod_1", Rarity = Rarity.Epic }, new()],
        };
        var reward = product.ToRewardDto();
        Assert.Equal((100, 5, 0), (reward.SC, reward.Tickets, reward.HC));
        Assert.Equal(["ID_Rod_1"], reward.RewardList!);
        Assert.Equal(Rarity.Epic, product.RewardRarity);
    }

    /// <summary>
    /// The product types are flags. A lure alone counts as gear, but a rod combined with a lure
    /// does not.
    /// </summary>
    [Theory]
    [InlineData(StoreProductType.Rod, true)]
    [InlineData(StoreProductType.Equipments, true)]
    [InlineData(StoreProductType.Lure, true)]
    [InlineData(StoreProductType.Rod | StoreProductType.Lure, false)]
    [InlineData(StoreProductType.GearBox, false)]
    public void Lures_are_gear_on_their_own(StoreProductType type, bool isGear) => Assert.Equal(isGear, new StoreProduct { ProductType = type }.IsGear());

    [Fact]
    public void One_price_of_nothing_makes_it_free()
    {
        var product = new StoreProduct
        {
            Prices = { [KestroCurrency.Soft] = new() { Symbol = KestroCurrency.Soft }, [KestroCurrency.Hard] = new() { Symbol = KestroCurrency.Hard, Amount = 50 } },
        };
        // The soft price has no amount and so is 0, which makes the product free even though the
        // hard price is 50.
        Assert.True(product.IsFree && product.CanBuyWithSoftAndHard && !product.IsIAP);
        Assert.Equal(50, product.GetPrice(KestroCurrency.Hard)?.Amount);
        Assert.Null(product.GetPrice(KestroCurrency.BookingTickets));
    }
}
