using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>The currencies that cost nothing: one of each a day, and more of it for a video.</summary>
public sealed class StoreGifts(
    AdsController ads, IPlayerService players, Requests requests, StoreRewardViewController rewards, IPushNotificationsSystem reminders, ZKServerTime time, IEventSystem events)
{
    static AdsPlacementType PlacementOf(StoreProduct gift) =>
        gift.CurrenciesReward[0].Symbol == KestroCurrency.BookingTickets ? AdsPlacementType.STORE_TICKETS : AdsPlacementType.STORE_SC;

    /// <summary>The day's first one is there for nothing.</summary>
    public bool IsDue(StoreProduct gift) => gift.IsActive && ads.IsStoreFirstFreeEnabled(PlacementOf(gift));

    /// <summary>What is in the gift once more, for a video that was watched to its end. False: there is nothing new.</summary>
    public async Task<bool> Watch(StoreProduct gift)
    {
        if (!ads.IsActive(PlacementOf(gift)) || !await ads.WatchVideoAd(PlacementOf(gift))) return false;
        var given = gift.ToRewardDto();
        if (!await requests.Do(() => players.AddPlayerCurrencies(given.SC, given.HC, given.Tickets), LoaderType.Animation_2)) return false;
        string name = gift.ProductId.Replace("listings.", "");
        events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData
        {
            Name = name, SoftEarned = given.SC, HardEarned = given.HC, TicketsEarned = given.Tickets, WithRewardedAd = true, PurchaseType = $"{gift.ProductType}",
            ItemSource = KestroAnalytics.ItemSource.Purchased, ItemSourceDetails = name,
        });
        rewards.OpenView(given);
        return true;
    }

    /// <summary>" (2/3)" while there are any to watch for it.</summary>
    public string VideosFor(StoreProduct gift) => ads.IsActive(PlacementOf(gift)) ? ads.GetAdsRemainingText(PlacementOf(gift)) : "";

    /// <summary>The player has taken it, and hears when it is there again.</summary>
    public void Remind(StoreProduct gift)
    {
        reminders.RegisterNotification(NotificationType.StoreRewards, gift.EndTime - time.ServerTimeNow, (int)gift.ProductType);
        events.Dispatch(EventType.Store_FreeItemClaimed);
    }
}
