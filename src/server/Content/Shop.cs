/*
 * Gathers the offers of each store while the tables are read. Sell takes an item's prices from the
 * item's own row, and ReadPacks goes through packs.csv; both use Offer, which appends a listing to
 * its store, so the order of calls decides the listings' priority. Sell also notes what it sold.
 * OfKind searches those items, and only when its result is walked.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>What is on sale. An item with a price in its own table stands in the store of its kind; packs have a table of their own.</summary>
sealed class Shop
{
    /// <summary>
    /// A view for each store type stands here from the start, so looking one up needs no check, and
    /// a store without offers still appears in Stores.
    /// </summary>
    readonly Dictionary<StoreType, StoreView> stores =
        Enum.GetValues<StoreType>().ToDictionary(type => type, type => new StoreView { StoreId = ContentIdFinder.Store(type) });

    /// <summary>
    /// Filled by Sell alone, so packs are not among them. An item with two prices is added once.
    /// </summary>
    readonly List<ItemContent> sold = [];

    public IReadOnlyList<StoreView> Stores => [.. stores.Values];

    public IReadOnlyList<ItemContent> Sold => sold;

    /// <summary>Sells the row's item for what stands under 'Coins' and 'Platinum', or not at all.</summary>
    public void Sell(Table.Row row, StoreType store, ItemContent item)
    {
        string contentId = Items.ContentId(item.Id);
        // Each price makes a listing of its own, told apart by the ending of its symbol.
        var forCoins = Offer(row, store, item.Id, KestroCurrency.Soft, "Coins", "-SC", [contentId]);
        var forPlatinum = Offer(row, store, item.Id, KestroCurrency.Hard, "Platinum", "-HC", [contentId]);
        if (forCoins != null || forPlatinum != null) sold.Add(item);
    }

    /// <summary>What is on sale of a kind ("Rod", "HeadSkin") and rarity.</summary>
    public IEnumerable<ItemContent> OfKind(string kind, Rarity rarity) => sold.Where(item => item.Rarity == rarity && Items.Kind(item.Id) == kind);

    /// <summary>Packs of currencies and bundles: one price each.</summary>
    public void ReadPacks(Draft draft)
    {
        foreach (var row in draft.Rows("packs.csv"))
        {
            string id = row.Need("Id");
            if (!id.StartsWith("ID_", StringComparison.Ordinal))
            {
                row.Wrong("an id begins with ID_");
                continue;
            }
            draft.Say(row, id + "_Title");
            var store = row.One<StoreType>("Store");
            string picture = id["ID_".Length..];
            draft.Show(row, $"packs/{picture}.png");
            // Items.Read hands back the bare ids, while an offer lists content ids.
            List<string> items = [.. Items.Read(draft, row, "Items").Select(Items.ContentId)];
            // A pack gets one listing: 'Platinum' is looked at only if 'Coins' is empty. The
            // listing is in its store by now, and the lines below go on filling that same object.
            var offer = Offer(row, store, id, KestroCurrency.Soft, "Coins", "", items) ?? Offer(row, store, id, KestroCurrency.Hard, "Platinum", "", items);
            if (offer == null)
            {
                row.Wrong("a pack has a price, even if it is 0");
                continue;
            }
            Give(KestroCurrency.Soft, "GivesCoins");
            Give(KestroCurrency.Hard, "GivesPlatinum");
            Give(KestroCurrency.BookingTickets, "GivesTickets");
            if (row.Amount("Bonus") is > 0 and var bonus) offer.ClientData["Bonus"] = bonus.ToString();
            if (row.Amount("Discount") is > 0 and var discount) offer.ClientData["Discount"] = discount.ToString();
            if (store == StoreType.BundleStore)
            {
                draft.Show(row, $"offers/{picture}.jpg");
                // One reports an empty cell, so it is asked only when there is a layout to read.
                if (row.Text("Layout") != "") offer.ClientData["PromotionalLayout"] = $"{row.One<PromotionalPopupLayoutType>("Layout")}";
                offer.ClientData["StoreImage"] = offer.ClientData["PopupImage"] = picture;
            }

            void Give(KestroCurrency currency, string column)
            {
                if (row.Amount(column) is > 0 and var amount) offer.Offer.ObtainCurrencies.Add(Money(currency, amount));
            }
        }
    }

    StoreListing? Offer(Table.Row row, StoreType store, string id, KestroCurrency currency, string column, string ending, List<string> items)
    {
        // An empty cell means no offer in this currency, while 0 is a price. The test uses Text
        // because Whole would report the empty cell as a mistake.
        if (row.Text(column).Length == 0) return null;
        // The priority is the number of listings already in the store, so the first one gets 0.
        var listing = new StoreListing
        {
            Symbol = ContentIdFinder.ListingProducts(id) + ending,
            ClientData = { ["Priority"] = stores[store].Listings.Count.ToString() },
            Offer = { Titles = [id], ObtainItems = items, Price = Money(currency, row.Whole(column)) },
        };
        stores[store].Listings.Add(listing);
        return listing;
    }

    static CurrencyAmount Money(KestroCurrency currency, int amount) => new() { Symbol = ContentIdFinder.Currency(currency), Amount = amount };
}
