using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

/// <summary>When a player has taken each of the gifts in the stores, by listing.</summary>
sealed class StoreGifts
{
    /// <summary>The last time, in ticks.</summary>
    public Dictionary<string, long> Taken = [];

    public Dictionary<string, DaysTaken> Days = [];

    /// <summary>Older records know the last time only.</summary>
    public DaysTaken Of(string listing)
    {
        if (!Days.TryGetValue(listing, out var days)) Days[listing] = days = new() { Days = Taken.TryGetValue(listing, out long last) ? [DayOf(new(last))] : [] };
        return days;
    }

    public void Take(string listing, DateTime now)
    {
        Of(listing).Take(DayOf(now));
        Taken[listing] = now.Ticks;
    }

    public bool IsTaken(string listing, DateTime now) => Of(listing).IsTaken(DayOf(now));

    static int DayOf(DateTime time) => DateOnly.FromDateTime(time).DayNumber;
}

/// <summary>The stores. What costs nothing is a gift: each one once a day.</summary>
sealed class HostedCommerce(Call call) : IHostedCommerce
{
    readonly Offers offers = new(call);
    HashSet<string>? ownedCosmetics;
    int? promisedCosmetics;

    public Task<List<string>> GetStores() => Task.FromResult(call.Content.Stores.Select(store => store.StoreId).ToList());

    public Task<StoreView> GetStore(string storeId)
    {
        var store = Find(storeId);
        return Task.FromResult(new StoreView { StoreId = store.StoreId, Listings = [.. store.Listings.Select(ForCaller)] });
    }

    public Task Purchase(string storeId, string listingSymbol)
    {
        var listing = Find(storeId).Listings.Find(l => l.Symbol == listingSymbol)
            ?? throw new BackendException($"{storeId} doesn't sell {listingSymbol}", ResponseStatusType.Not_Found);
        var bundle = IsBundle(listing) ? offers.Find(listing.Offer.Titles[0]) : null;
        if (bundle is { IsSoldOut: true }) throw new BackendException($"{listingSymbol} can't be bought more often", ResponseStatusType.Forbidden);
        if (!ForCaller(listing).Active) throw new BackendException($"{listingSymbol} isn't on sale", ResponseStatusType.Invalid_Operation);

        var offer = listing.Offer;
        if (bundle != null) offers.Buy(bundle);
        if (IsGift(listing)) call.Player.Get<StoreGifts>().Take(listing.Symbol, call.Now);
        call.Player.Inventory.Apply(new InventoryBatch
        {
            Currencies = [new() { CurrencyId = offer.Price.Symbol, Amount = -offer.Price.Amount }, .. offer.ObtainCurrencies.Select(Obtain)],
        });
        foreach (string item in offer.ObtainItems) call.Player.Inventory.Give(item);
        return Task.CompletedTask;
    }

    static CurrencyChange Obtain(CurrencyAmount amount) => new() { CurrencyId = amount.Symbol, Amount = amount.Amount };

    /// <summary>Nobody pays for something to wear that hangs in the wardrobe already, or for a box that would be empty.</summary>
    bool IsNoNews(StoreListing listing) =>
        listing.Offer is { ObtainItems: [var id], ObtainCurrencies: [] } && call.Catalogue.Find<ItemContent>(id) is { } item
        && Rewards.IsNoNews(item, ownedCosmetics ??= Rewards.OwnedCosmetics(call), promisedCosmetics ??= Rewards.PromisedCosmetics(call));

    bool IsBundle(StoreListing listing) =>
        call.Content.Stores.Any(store => store.StoreId == ContentIdFinder.Store(StoreType.BundleStore) && store.Listings.Contains(listing));

    static bool IsGift(StoreListing listing) => listing.Offer.Price.Amount == 0;

    StoreView Find(string storeId) =>
        call.Content.Stores.FirstOrDefault(store => store.StoreId == storeId)
            ?? throw new BackendException($"There is no {storeId}", ResponseStatusType.Not_Found);

    /// <summary>The listing as it stands for the caller now. A gift that was taken today comes back at midnight; a bundle is sold to whom it is offered.</summary>
    StoreListing ForCaller(StoreListing listing)
    {
        bool isBundle = IsBundle(listing);
        var offer = isBundle ? offers.Find(listing.Offer.Titles[0]) : null;
        bool over = listing.EndTime != 0 && listing.EndTime <= call.Now.Ticks;
        bool taken = IsGift(listing) && call.Player.Get<StoreGifts>().IsTaken(listing.Symbol, call.Now);
        return new StoreListing
        {
            Symbol = listing.Symbol,
            Active = listing.Active && !over && !taken && !IsNoNews(listing) && (!isBundle || offer is { IsSoldOut: false }),
            EndTime = IsGift(listing) ? call.Now.Date.AddDays(1).Ticks : offer?.End.Ticks ?? listing.EndTime,
            ClientData = listing.ClientData,
            Offer = listing.Offer,
        };
    }
}
