using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Shop;

/// <summary>How long the starter pack is offered. This is what the menu shows: whether the pack is sold is decided by the server.</summary>
public sealed class StarterPack(LiveOpsStatsUtility statistics, IStoreService store, ZKServerTime time)
{
    public const string Id = OfferStateDto.StarterPackId;
    const string OfferName = OfferStateDto.StarterPack;
    const int Duration = 3 * 24 * 3600;

    OffersDataDto data = new();

    /// <summary>Null if it can't be read.</summary>
    public OfferStateDto? State { get; private set; }

    /// <summary>It has begun since the game was started: the player finds it in the menu, and fishes first.</summary>
    public bool IsNew { get; private set; }

    /// <summary>Reads it, begins it at the first time, and ends it when its time is up or the pack was bought.</summary>
    public async Task Load()
    {
        var stored = statistics.GetStatObject<OffersDataDto?>(StatsKeys.OffersInfo, null);
        if (stored == null && statistics.HasStatKey(StatsKeys.OffersInfo))
        {
            State = null; // what can't be read isn't written over: there may be other offers in it
            return;
        }
        data = stored ?? new();
        State = data.m_OfferList.Find(offer => offer.OfferName == OfferName);
        if (State == null)
        {
            IsNew = true;
            State = new() { OfferName = OfferName, StartTime = (long)time.ServerTimeInSeconds, Duration = Duration, PurchaseLimit = 1 };
            data.m_OfferList.Add(State);
            await Write(); // from now on it is on sale
        }
        if (!State.IsActive) return;
        if (State.GetRemainingTime(time.ServerTimeInSeconds) == 0) await End();
        else if (await WasBought())
        {
            State.PurchaseLimit--;
            await End();
        }
    }

    /// <summary>Only what the store says now counts: what it said before the pack began doesn't know it.</summary>
    async Task<bool> WasBought() => !IsSold && await store.RefreshStoreData() && !IsSold;

    bool IsSold => store.GetStoreProducts().Exists(product => product.ProductId == ContentIdFinder.ListingProducts(Id) && product.IsActive);

    /// <summary>What can't be written now is seen again with the next look.</summary>
    async Task End()
    {
        State!.IsActive = false;
        try
        {
            await Write();
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Util.DebugLog($"That the starter pack is over can't be stored yet: {failure.Message}");
        }
    }

    Task Write() => statistics.UpdatePlayerStat(new() { [StatsKeys.OffersInfo] = WireJson.Write(data) });
}
