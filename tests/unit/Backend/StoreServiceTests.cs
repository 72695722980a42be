/*
 * Checks the store from listing to opened box: how listings become products, what a purchase
 * returns and announces, and how bought gear boxes get opened. Most tests go through Open, which
 * gives the player coins, initialises the store and picks one product of the small test content;
 * one test buys from the project's real content instead. Purchase returns null for success and an
 * error with a code otherwise, so the tests read its result and not an exception. Canned replies
 * are set after Open when its own requests must still succeed.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Backend;

public sealed class StoreServiceTests : IDisposable
{
    readonly TestGame game = TestGame.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A product's id is the listing's symbol without its currency ending, so "ID_Rod_1" finds the
    /// product made of the -SC and -HC listings. The default of 100 coins pays for the rod at 60 or
    /// the box at 10.
    /// </summary>
    async Task<StoreProduct> Open(string product, int soft = 100)
    {
        await game.Give(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = soft }] });
        await game.Store.Initialize();
        return game.Store.GetStoreProducts().Single(one => one.ProductId == "listings." + product);
    }

    [Fact]
    public async Task Two_listings_with_two_prices_are_one_product()
    {
        var rod = await Open("ID_Rod_1");
        Assert.True(game.Store.IsShopReady);
        // 60 comes from the -SC listing and 6 from the -HC one, both on the same product.
        Assert.Equal((60, 6, true), (rod.GetPrice(KestroCurrency.Soft)?.Amount, rod.GetPrice(KestroCurrency.Hard)?.Amount, rod.IsActive));
        // The listing gives its priority as the text "7" and its discount as "x"; text that is no
        // number counts as 0.
        Assert.Equal(("TITLE", 7, 0, StoreProductType.Rod), (rod.Title, rod.Priority, rod.Discount, rod.ProductType));
        Assert.Equal((Rarity.Rare, "items.Rod.ID_Rod_1"), (rod.RewardRarity, rod.ItemsReward.Single().IdFull));
    }

    [Fact]
    public async Task The_games_own_stores_sell_what_they_show()
    {
        using var shop = new TestGame(new TestServer(GameContent.Load(Path.Combine(ContentTests.Project(), "content"))));
        await shop.Give(new()
        {
            Currencies = [new() { CurrencyId = "currency.Soft", Amount = 1_000_000 }, new() { CurrencyId = "currency.Hard", Amount = 100_000 }],
        });
        await shop.Store.Initialize();
        // With the dialog declined, a failing purchase comes back as an error and fails the
        // assertion instead of being offered again.
        shop.Dialog.PressesButton = () => false;
        // Buys from each pair of store and product type. Products of the bundle store count only
        // while active, those of other stores always. The groups are put in a list first, so the
        // loop doesn't depend on what a purchase does to the products.
        foreach (var kind in shop.Store.GetStoreProducts().Where(product => product.IsActive || product.StoreId != "stores.BundleStore")
            .GroupBy(product => (product.StoreId, product.ProductType)).ToList())
        {
            // Another product for each price: clothes are sold once.
            if (kind.FirstOrDefault(product => product.Prices.ContainsKey(KestroCurrency.Soft)) is { } forCoins)
                Assert.Null(await shop.Store.Purchase(forCoins, default, payWithHardCurrency: false));
            if (kind.LastOrDefault(product => product.Prices.ContainsKey(KestroCurrency.Hard)) is { } forPlatinum)
                Assert.Null(await shop.Store.Purchase(forPlatinum, default, payWithHardCurrency: true));
        }
    }

    [Fact]
    public async Task An_accepted_purchase_is_a_success_whatever_fails_afterwards()
    {
        var rod = await Open("ID_Rod_1");
        object?[] transaction = [];
        game.Events.AddListener(EventType.OnFinishTransaction, data => transaction = data.GetParams());
        game.Dialog.PressesButton = () => false;
        // Set after Open, which had to load the store. Purchase has no canned reply and reaches
        // the server; only the requests around it fail, and they must not turn a paid purchase
        // into an error.
        foreach (string route in new[] { "SaveNewEntitiesV2", "GetPlayerData", "GetStore" }) game.Answers[route] = () => throw new HttpRequestException();
        Assert.Null(await game.Store.Purchase(rod, PurchaseScreenType.StoreScreen, payWithHardCurrency: false));
        // Compared by position, so a listener can rely on the order. "StoreScreen_Rod" joins the
        // screen passed to Purchase with the type of the product.
        Assert.Equal(["ID_Rod_1", 60, 0, 0, 0, 0, 0, false, "StoreScreen_Rod", true, "Purchased", "ID_Rod_1"], transaction);
        Assert.Single(await game.Inventories.GetAllOwnedItems());
    }

    [Fact]
    public async Task A_failed_purchase_says_why_and_buys_nothing()
    {
        // One coin short of the price of 60.
        var rod = await Open("ID_Rod_1", soft: 59);
        var heard = game.Hear(EventType.OnFinishTransaction);
        game.Answers["GetPlayerData"] = () => """{"Id":7}"""; // who is short of money is shown what he has
        Assert.Equal((int)ResponseStatusType.No_Currency, (await game.Store.Purchase(rod, default, false))?.Code);
        game.Server.Running.Faults.Fail(3, "Purchase");
        Assert.Equal(StoreError.NoAnswer, (await game.Store.Purchase(rod, default, false))?.Code);
        // Comes last, because an inactive product is turned down whatever the server would say.
        rod.IsActive = false;
        Assert.Equal(StoreError.NotActive, (await game.Store.Purchase(rod, default, false))?.Code);
        // A failed purchase sends no OnFinishTransaction and opens no dialog; the returned code is
        // all that the caller gets.
        Assert.Empty(heard);
        Assert.Empty(game.Dialog.Shown);
    }

    [Fact]
    public async Task Bought_gear_boxes_open_by_themselves_and_leftovers_at_the_next_start()
    {
        // Opening is refused from the start, so the box stays with the player after it is bought.
        game.Answers["OpenStoreGearBox_V2"] = () => """{"StatusCode":1008,"ExceptionMsg":"busy"}""";
        var box = await Open("ID_Gearbox_1");
        await game.Store.Purchase(box, default, false);
        // The box is opened in the background after Purchase has returned, so the test lets frames
        // pass until the failure is logged.
        await game.Until(() => game.Host.Errors.Exists(line => line.Contains("next start")));

        // The same server and account token make this a restart by the same player, who still owns
        // the unopened box.
        var next = new TestGame(game.Server, game.Host.AccountToken);
        var opened = new List<int>();
        next.Answers["OpenStoreGearBox_V2"] = () => """{"Result":{"Reward":{"RewardDto":{"SC":30}}},"StatusCode":200}""";
        next.Store.OnStoreGearBoxOpened = answer => opened.Add(answer.Result!.Reward.RewardDto.SC);
        await next.Store.Initialize();
        // Initialising the store alone opens nothing; the leftover box waits for
        // GameFullLoadComplete.
        Assert.Empty(opened);
        next.Events.Dispatch(EventType.GameFullLoadComplete, "GameFullLoadComplete");
        await next.Until(() => opened.Count > 0);
        Assert.Equal([30], opened);
        Assert.Contains(next.Asked, request => request.Body == """{"gearBoxId":"ID_Gearbox_1"}""");
    }
}
