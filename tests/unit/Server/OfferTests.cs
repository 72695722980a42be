/*
 * Buys bundles at chosen levels and times and compares what the server offers with what it sells.
 * Join makes a player with a level and enough money, Offers and Promotions read what is shown, and
 * Buy turns the result into a status that can be compared. Time is moved through the server's
 * clock, by setting server.Now. In these tests Invalid_Operation answers for a bundle that is not
 * on offer, and Forbidden for one bought as often as allowed.
 */
using Kestro.Core;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>What is offered to whom, how long, and how often it can be bought.</summary>
public sealed class OfferTests : IDisposable
{
    const string Player = "PlayerMicroService";
    static readonly GameContent Content = GameContent.Load(Path.Combine(ContentTests.Project(), "content"));

    readonly TestServer server = new(Content);

    public void Dispose() => server.Dispose();

    async Task<TestPlayer> Join(int level, bool developer = false)
    {
        var player = await server.Join(developer);
        await player.Ask<object>(Player, "Login", new { deviceInfo = new DeviceInfo() });
        // Level and money are written straight into the player's state, after Login. The sums are
        // large so that a refused purchase is about the offer and not about the price.
        await server.Running.Perform(player.Id, call =>
        {
            call.Player.Get<PlayerDataDto>().Level = level;
            call.Player.Inventory.Earn(KestroCurrency.Hard, 5000);
            call.Player.Inventory.Earn(KestroCurrency.Soft, 50_000);
            return true;
        });
        return player;
    }

    static async Task<List<OfferResponseDto>> Offers(TestPlayer player) => (await player.Ask<BackendResponse<List<OfferResponseDto>>>(Player, "GetPlayerStoreOffersV2")).Result!;

    static async Task<List<string>> Promotions(TestPlayer player) =>
        [.. (await player.Ask<BackendResponse<List<PromotionalResponseDto>>>(Player, "GetPlayerPromotionalItems")).Result!.Select(promotion => promotion.offerId)];

    /// <summary>
    /// Only a BackendException becomes a status; other failures still break the test.
    /// </summary>
    static async Task<ResponseStatusType> Buy(TestPlayer player, string pack)
    {
        try
        {
            await player.Hosted<IHostedCommerce>().Purchase(ContentIdFinder.Store(StoreType.BundleStore), ContentIdFinder.ListingProducts(pack));
            return ResponseStatusType.Success;
        }
        catch (BackendException refusal)
        {
            return refusal.Status;
        }
    }

    [Fact]
    public async Task A_bundle_is_sold_to_whom_it_is_offered_as_often_as_it_says_until_it_ends()
    {
        var (beginner, master) = (await Join(1), await Join(20));
        Assert.Empty(await Offers(beginner));
        Assert.Equal(ResponseStatusType.Invalid_Operation, await Buy(beginner, "ID_bundle_storm"));

        Assert.All(await Offers(master), offer => Assert.Equal(StoreOfferState.Active, offer.storeOfferState));
        // The elements are evaluated from left to right, so these are three purchases in a row:
        // two are allowed, the third is one too many.
        Assert.Equal([ResponseStatusType.Success, ResponseStatusType.Success, ResponseStatusType.Forbidden],
            [await Buy(master, "ID_bundle_storm"), await Buy(master, "ID_bundle_storm"), await Buy(master, "ID_bundle_storm")]);
        Assert.Equal((StoreOfferState.Purchased, 2), (await Offers(master)).Where(offer => offer.offerId == "ID_bundle_storm")
            .Select(offer => (offer.storeOfferState, offer.purchaseAmount)).Single());

        server.Now += TimeSpan.FromHours(24); // the other one lasts a day: what is over rests until the next
        server.Restart();
        Assert.Equal(StoreOfferState.Expired, (await Offers(master)).Find(offer => offer.offerId == "ID_bundle_sunday")!.storeOfferState);
        Assert.Equal(ResponseStatusType.Invalid_Operation, await Buy(master, "ID_bundle_sunday"));
        // 24 + 12 hours after the start the pause is over and the bundle is sold again.
        server.Now += TimeSpan.FromHours(12);
        Assert.Equal(ResponseStatusType.Success, await Buy(master, "ID_bundle_sunday"));
    }

    [Fact]
    public async Task Each_day_sells_a_bundle_once_however_the_clock_is_turned()
    {
        var (player, start) = (await Join(4), server.Now);
        int bought = 0;
        // Days 0, 2 and 4 each sell once, on their first visit. The other six visits go back to a
        // day or repeat it and must fail, which leaves 3 purchases out of 9 tries.
        foreach (int day in new[] { 0, 2, 0, 2, 0, 2, 4, 2, 4 })
        {
            server.Now = start.AddDays(day);
            if (await Buy(player, "ID_bundle_picnic") == ResponseStatusType.Success) bought++;
        }
        Assert.Equal(3, bought);
    }

    [Fact]
    public async Task The_starter_pack_is_sold_once_within_three_days_from_the_first_look()
    {
        var (early, late) = (await Join(1), await Join(1));
        // Nothing is on sale before the first look, which is what See reports below.
        Assert.Equal(ResponseStatusType.Invalid_Operation, await Buy(early, "ID_bundle_pack_1"));
        foreach (var player in new[] { early, late }) await See(player);
        server.Now += TimeSpan.FromHours(71);
        // One hour before the end it is still sold; the second try fails for the count, hence
        // Forbidden and not Invalid_Operation.
        Assert.Equal((ResponseStatusType.Success, ResponseStatusType.Forbidden), (await Buy(early, "ID_bundle_pack_1"), await Buy(early, "ID_bundle_pack_1")));
        // 71 + 1 hours complete the three days.
        server.Now += TimeSpan.FromHours(1);
        await See(late); // whatever a game writes: the time is the server's
        Assert.Equal(ResponseStatusType.Invalid_Operation, await Buy(late, "ID_bundle_pack_1"));

        // Writing this statistic is the first look that starts the three days; its content is an
        // empty object and carries no time.
        static Task See(TestPlayer player) => player.Hosted<IHostedStatistics>().SetStatistics("public", new() { [StatsKeys.OffersInfo] = "{}" });
    }

    [Fact]
    public async Task Promotions_greet_once_a_day_and_what_they_name_is_on_sale()
    {
        var player = await Join(4);
        for (int day = 0; day < 3; day++)
        {
            string pack = Assert.Single(await Promotions(player));
            // The first call of the day uses up the greeting, so asking again returns nothing.
            Assert.Empty(await Promotions(player));
            Assert.Contains(await Offers(player), offer => offer.offerId == pack && offer.storeOfferState == StoreOfferState.Active);
            // Only the first round buys, so the later rounds also show that a purchase does not
            // stop the greetings.
            if (day == 0) Assert.Equal(ResponseStatusType.Success, await Buy(player, pack));
            server.Now += TimeSpan.FromDays(2);
        }
    }

    [Fact]
    public async Task A_level_that_opens_a_place_brings_its_pack_once()
    {
        // A developer, because AddXp is refused to plain players.
        var player = await Join(10, developer: true);
        var first = await Rise();
        Assert.Equal(("FishingDestination.4_Spot.0", "ID_bundle_river", OfferType.DestinationPack), (first.destination, first.promotion.offerId, first.promotion.offerType));
        Assert.Equal(ResponseStatusType.Success, await Buy(player, "ID_bundle_river"));
        // The same rise a second time names no destination, so the pack is not brought again.
        Assert.Equal("", (await Rise()).destination);

        async Task<DestinationPackResponseDto> Rise()
        {
            // Puts the player back to level 10 without XP, so that the 1500 XP cross the same
            // level again on each call.
            await player.Ask<object>(Player, "ChangeLevel", new { newLevel = 10, levelXp = 0 });
            return (await player.Ask<BackendResponse<ProgressionSystemResponseDto>>(Player, "AddXp", new { amount = 1500 })).Result!.DestinationPack;
        }
    }
}
