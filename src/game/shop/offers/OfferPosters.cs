using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

/// <summary>Finds the bundle behind an offer, and makes what all screens show of it: <c>await posters.Make(bundle, offer)</c>.</summary>
public sealed class OfferPosters(
    IStoreService store, StoreLoadDataService products, StoreProductCards cards, RewardTiles tiles, IIconMapProxy icons, ImageDownloaderUtility images, ZKServerTime time, GearInfoPopUpViewController info,
    ILocalizationService texts, IEventSystem events)
{
    /// <summary>Reads them anew: which of them the player can buy depends on what he is offered.</summary>
    public async Task<StoreBaseModel[]> LoadBundles()
    {
        await store.RefreshStoreData();
        return await products.LoadProducts(StoreType.BundleStore, StoreProductType.Bundle);
    }

    /// <param name="offerId">without the prefix of a listing</param>
    public static StoreBaseModel? Find(IEnumerable<StoreBaseModel> bundles, string offerId)
    {
        var found = bundles.FirstOrDefault(bundle => bundle.StoreProduct.ProductId == ContentIdFinder.ListingProducts(offerId));
        if (found == null) Util.DebugLog($"store Data is null: {offerId} is offered and not sold, so it isn't shown");
        return found;
    }

    /// <summary>An offer has one price: the last, if there are several.</summary>
    public static ProductPrice PriceOf(StoreBaseModel bundle) => bundle.StoreProduct.Prices.Values.LastOrDefault() ?? new();

    /// <summary>The same for a button. Ask anew when the player's balance has changed.</summary>
    public Price GetPrice(StoreBaseModel bundle) => cards.GetPrice(PriceOf(bundle));

    public async Task<OfferData> Make(StoreBaseModel bundle, TimedOffer offer, string storeImage = "", string popupImage = "")
    {
        var product = bundle.StoreProduct;
        var rewards = await tiles.GetRewards(product.ToRewardDto());
        return new(offer.offerId, bundle.Title, GetPrice(bundle), rewards)
        {
            Poster = await GetPicture(popupImage != "" ? popupImage : product.PopupImage, icons.GetStorePromotionalImage, "PromotionalImage/{0}"),
            Picture = await GetPicture(storeImage != "" ? storeImage : product.StoreImage, icons.GetStoreOfferImage, "OfferImage/{0}"),
            Seal = product.Discount > 0 ? GetSeal($"−{product.Discount}") : product.Bonus > 0 ? GetSeal($"+{product.Bonus}") : "",
            EndsIn = () => offer.startTime < 1 ? 0 : Math.Max(1, offer.GetRemainingTime(time.ServerTimeNow.Ticks)), // in its last moment it still has an end
            OnReward = info.OpenView,
        };
    }

    /// <summary>Tells everyone that the player sees an offer which he hasn't asked for.</summary>
    public void TellOf(StoreBaseModel bundle, PurchaseScreenType screen) => events.Dispatch(
        EventType.IAP_PopUpShownHomeScreen, bundle.Title, bundle.StoreProduct.ProductId, PriceOf(bundle).Amount, $"{bundle.StoreProduct.ProductType}", $"{screen}");

    string GetSeal(string percent) => string.Format(texts.GetTranslation("STR_DISCOUNT"), percent);

    /// <summary>Shipped with the game, kept from an earlier download, or fetched.</summary>
    async Task<SKImage?> GetPicture(string name, Func<string, Task<SKImage?>> find, string folder) =>
        name == "" ? null : await find(name) ?? await images.GetDownloadedImage(name, folder, "", "");
}
