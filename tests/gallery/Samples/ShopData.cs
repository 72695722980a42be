/*
 * Holds the fixed data for the shop: lures, purchase popups, offers, rewards and currency packs.
 * LureProduct makes a product from its place in the shop, LureShop collects eighteen of them, and
 * LureStates changes the first nine so that they show different card states. LureShopWith wraps
 * either list with the same stats and fish. LureShop must stay above LureStates and Purchase,
 * which read it while static fields initialise.
 */
using Kestro.Ui;

namespace Kestro.Gallery.Samples;

static partial class Sample
{
    public static readonly StoreData Store = new("lures", Money) { News = new Dictionary<string, int> { ["offers"] = 1, ["gear"] = 5 } };

    public static readonly EarningWay[] Ways =
        [new("gift", "gift", "EW_GIFT", () => { }), new("quests", "quests", "EW_QUESTS", () => { }), new("trip", "perch", "EW_TRIP", () => { })];

    /// <summary>
    /// LureOrder turns the place into a picture number that starts at 1, hence art - 1 for
    /// LureKinds. Coins rise steeply with rarity: a rarity with the value 1 costs 400 + 800 * 1 * 2
    /// = 2000, and one with 2 costs 5200. A legendary lure has a platinum price instead and can't
    /// be paid for.
    /// </summary>
    static ProductData LureProduct(int place)
    {
        int art = LureOrder[place];
        var (name, rarity) = LureKinds[art - 1];
        int coins = 400 + 800 * (int)rarity * ((int)rarity + 1);
        return new ProductData($"lure{art}", name, rarity, rarity switch
        {
            Rarity.Legendary => [new("platinum", 1_450) { CanPay = false }],
            Rarity.Epic => [new("coin", coins), new("platinum", 120)],
            _ => [new("coin", coins)],
        }) { Picture = Art.Lure(art), Count = rarity == Rarity.Legendary ? 1 : 3, IsNew = place is 0 or 5 };
    }

    /// <summary>
    /// lure13 must be among the eighteen places, or nothing is selected and LureShopWith throws.
    /// </summary>
    public static readonly ProductShopData LureShop = LureShopWith(
        [.. Enumerable.Range(0, 18).Select(LureProduct).Select(lure => lure with { IsSelected = lure.Id == "lure13" })]);

    /// <summary>Every state that a card can be in.</summary>
    public static readonly ProductShopData LureStates = LureShopWith([.. LureShop.Products.Take(9).Select((lure, place) => place switch
    {
        1 => lure with { EndsIn = 5_400 }, 2 => lure with { IsSoldOut = true }, 3 => lure with { UsableFrom = 9, EndsIn = 44, IsNew = true },
        4 => lure with { IsOwned = true }, 5 => lure with { UsableFrom = 18 }, 7 => lure with
        {
            IsSoldOut = true, UsableFrom = 12, IsNew = false,
        }, 8 => lure with { EndsIn = 190_000 }, _ => lure,
    } with { IsSelected = place == 0 })]) with { Later = [.. LureShop.Products.Skip(15).Select(lure => lure with { UsableFrom = 24, IsSelected = false })] };

    /// <summary>
    /// First throws when no product is selected, so callers set IsSelected beforehand. LureStates
    /// does so after its switch, where place 0 is selected and the other eight are cleared,
    /// whatever LureShop had chosen.
    /// </summary>
    static ProductShopData LureShopWith(IReadOnlyList<ProductData> products) => new(products, products.First(product => product.IsSelected))
    {
        Kind = "STR_LURES_TAB_TITLE", Stats = [new("barbell-fill", "Power", 24, 0), new("shield-fill", "Endurance", 8, 0), new("waves-bold", "Range", 18, 0),
            new("gauge-fill", "Speed", 3.2f, 0)],
        Fish = [Fish("Peacock Bass", "24"), Fish("Yellow Perch", "18"), Fish("Smallmouth Bass", "9", FishState.Seen)],
    };

    public static readonly StoreBuyItemPopupViewData Purchase = new(LureShop.Selected!, "ID_Lure_BubblePopper_Descr");

    public static readonly StoreBuyItemPopupViewData BoxPurchase = new(
        new("box3", "Tide Vault", Rarity.Legendary, [new("platinum", 1_450) { CanPay = false }]) { Picture = Art.Box(3) }, "ID_Gearbox_TideVault_Descr")
    {
        Inside = [new("reel", 6, Name: "GBV_ITEMS"), new("helper", 3, Name: "GBV_HELPERS"), new("coin", 900, Name: "CURRENCY_SOFT"),
            new("admission-tickets", 2, Name: "CURRENCY_BOOKINGTICKETS")],
    };

    static SkiaSharp.SKImage? Pack(string name) => Art.Get($"packs/bundle_{name}.png");
    /// <summary>
    /// Pack and Poster build different paths from one name: storm gives packs/bundle_storm.png and
    /// offers/bundle_storm.jpg, so a new offer needs both pictures.
    /// </summary>
    static SkiaSharp.SKImage? Poster(string name) => Art.Get($"offers/bundle_{name}.jpg");

    /// <summary>
    /// The three offers show different cases: bought once of two, too dear to pay, and already
    /// bought. EndsIn returns a constant, so the countdown stands still. Seal is plain text and
    /// isn't worked out from the price.
    /// </summary>
    public static readonly IReadOnlyList<OfferData> Offers =
    [
        new("storm", "For stormy days", new("platinum", 250),
            [new("admission-tickets", 3), new("tackle", 1, Rarity.Rare) { Picture = Art.Get("helpers/2.png") }, new("tackle-box", 1, Rarity.Legendary) { Picture = Art.Box(3) }])
        {
            Poster = Poster("storm"), Picture = Pack("storm"), Seal = "−35%", EndsIn = () => 61_200, Bought = 1, Limit = 2,
        },
        new("sunday", "Odette's Sunday box", new("platinum", 55) { CanPay = false }, [new("admission-tickets", 1), new("tackle-box", 1) { Picture = Art.Box(2) }])
        {
            Poster = Poster("sunday"), Picture = Pack("sunday"), Seal = "−25%", EndsIn = () => 187_200,
        },
        new("start", "Starter pack", new("platinum", 60), [new("coin", 1_200), new("admission-tickets", 3), new("tackle", 1, Rarity.Epic) { Picture = Art.Lure(4) }])
        {
            Poster = Poster("pack_1"), Picture = Pack("pack_1"), State = OfferState.Bought,
        },
    ];

    static readonly Reward[] Won =
    [
        new("platinum", 25, Name: "Platinum"), new("coin", 1_200, Name: "Coins"), new("gift", 2, Rarity.Epic, "Peacock Spinner") { Picture = Art.Lure(4) },
        new("star", 150, Name: "Experience"), new("admission-tickets", 1, Name: "Ticket"), new("gift", 1, Rarity.Rare, "Shell Guard") { Picture = Art.Get("helpers/2.png") },
        new("gift", 1, Rarity.Legendary, "Galaxy Popper") { Picture = Art.Lure(13) }, new("gift", 1, Rarity.Common),
    ];

    /// <summary>
    /// One kind shows the Peacock Spinner at index 2, not the platinum that comes first. Other
    /// counts take that many from the start of Won, so Reward(3) gives platinum, coins and the
    /// spinner. kinds may run from 0 to 8; beyond that the range throws.
    /// </summary>
    public static StoreRewardViewData Reward(int kinds) => new(kinds == 1 ? [Won[2]] : Won[..kinds]);

    /// <summary>
    /// The purchase callbacks return a finished task, so buying completes at once and changes
    /// nothing here.
    /// </summary>
    public static readonly ContextualOfferViewData Packs = new(
    [
        new("ID_bundle_platinum_1_Title", 50, new("coin", 2_000), () => Task.CompletedTask) { Picture = Art.Get("packs/bundle_platinum_1.png") },
        new("ID_bundle_platinum_2_Title", 150, new("coin", 6_000), () => Task.CompletedTask) { Picture = Art.Get("packs/bundle_platinum_2.png"), IsBest = true, Bonus = 25 },
    ]);
}
