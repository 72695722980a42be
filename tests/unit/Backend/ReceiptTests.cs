/*
 * Checks that a purchase whose answer got lost is neither paid twice nor forgotten. Each test
 * opens the store with 200 coins, sets faults on the Purchase route, buys the same rod and
 * compares the player's books on the server with what should have happened. A purchase returns
 * null when it succeeds and an error otherwise. Receipts kept by the host connect a failed attempt
 * with the next one, also across a restart.
 */
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Backend;

/// <summary>What is paid for while the line is dead is paid once, and given once, whatever the player does next.</summary>
public sealed class ReceiptTests : IDisposable
{
    readonly TestGame game = TestGame.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The rod costs 60 coins, so the books go from 200 to 140 with one purchase and to 80 with
    /// two.
    /// </summary>
    async Task<StoreProduct> Open()
    {
        await game.Give(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 200 }] });
        await game.Store.Initialize();
        return game.Store.GetStoreProducts().Single(one => one.ProductId == "listings.ID_Rod_1");
    }

    async Task<(int Items, long Coins)> Books() =>
        ((await game.Inventories.GetAllOwnedItems()).Count, (await game.Inventories.GetAllOwnedCurrencies())["currency.Soft"]);

    [Fact]
    public void A_receipt_that_says_nothing_keeps_nobody_from_buying() => Assert.Empty(new Receipts(new TestHost { Receipts = "[null]" }).LeftBehind(1));

    [Fact]
    public async Task Who_buys_again_because_no_answer_came_pays_once_and_the_next_time_anew()
    {
        var rod = await Open();
        // A lost answer means that the server did the work, and three of them use up the attempts
        // of one purchase. The player sees an error though the rod is already paid for.
        game.Server.Running.Faults.LoseAnswer(3, "Purchase");
        Assert.NotNull(await game.Store.Purchase(rod, default, payWithHardCurrency: false));
        Assert.Equal((1, 140), await Books());
        Assert.Null(await game.Store.Purchase(rod, default, payWithHardCurrency: false));
        Assert.Equal((1, 140), await Books());
        // From here on the same purchase counts as a new one, so a second rod is bought: 140 - 60
        // = 80.
        game.Context.Receipts.ForgetSeen();
        Assert.Null(await game.Store.Purchase(rod, default, payWithHardCurrency: false));
        Assert.Equal((2, 80), await Books());
    }

    [Fact]
    public async Task A_busy_backend_says_nothing_about_the_attempt_before()
    {
        var rod = await Open();
        game.Server.Running.Faults.LoseAnswer(2, "Purchase");
        // Two lost answers and this refusal fill the three attempts. If the refusal were taken to
        // mean that nothing had been bought, the receipt would be dropped and the next purchase
        // would be paid again.
        game.Server.Running.Faults.Refuse(ResponseStatusType.Service_Unavailable, 1, "Purchase");
        Assert.NotNull(await game.Store.Purchase(rod, default, payWithHardCurrency: false));
        Assert.Null(await game.Store.Purchase(rod, default, payWithHardCurrency: false));
        Assert.Equal((1, 140), await Books());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task After_a_power_cut_a_receipt_tells_whether_it_was_carried_out_and_what_it_gave(bool wasCarriedOut)
    {
        var rod = await Open();
        // Both faults look the same to the buyer; the difference is whether the server did the
        // work before the line broke.
        if (wasCarriedOut) game.Server.Running.Faults.LoseAnswer(3, "Purchase");
        else game.Server.Running.Faults.Fail(3, "Purchase");
        Assert.NotNull(await game.Store.Purchase(rod, default, payWithHardCurrency: false));

        var receipt = Assert.Single(new Receipts(game.Host).LeftBehind(game.Context.PlayerId)); // as the next run finds them
        string? answer = await game.Context.FindAnswer(receipt);
        Assert.Equal(wasCarriedOut, answer != null);
        if (answer != null) Assert.Equal("ID_Rod_1", Assert.Single(Receipts.GiftOf(receipt, answer)!.RewardList!));
        Assert.Equal(wasCarriedOut ? (1, 140) : (0, 200), await Books()); // asking has changed nothing
    }

    [Fact]
    public async Task The_purse_hears_of_what_was_carried_out_without_an_answer()
    {
        var rod = await Open();
        int changes = 0;
        game.Context.InventoryChanged += _ => changes++;
        // News of the opening gift may still be on its way. These frames let it arrive before the
        // counter is set back, so that a later change comes from the purchase.
        for (int frame = 0; frame < 5; frame++)
        {
            game.Host.Step();
            await Task.Delay(5, TestContext.Current.CancellationToken);
        }
        changes = 0;
        game.Server.Running.Faults.LoseAnswer(3, "Purchase");
        await game.Store.Purchase(rod, default, payWithHardCurrency: false);
        await game.Until(() => changes > 0);
    }
}
