using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Ui;
using BuyPopupType = Kestro.Runtime.Shop.StoreBuyItemPopupViewController.BuyPopupType;

namespace Kestro.Runtime.Shop;

/// <summary>What happens when something on a shelf is chosen: a gift is taken at once, all else is looked at once more.</summary>
public sealed class PurchaseItemHandler(UIManager uiManager, StoreBuyItemPopupViewController popup, StorePurchaseHandler purchases)
{
    /// <param name="callback">the outcome, with what went wrong or null. Whoever leaves without buying is not told of</param>
    public void PurchaseStoreItem(StoreBaseModel model, Action<StoreError?, StoreProduct, ProductPrice>? callback = null)
    {
        var product = model.StoreProduct;
        if (product.Prices.Values.First() is { IsFree: true } gift)
            uiManager.Run(() => purchases.BuyButtonAction(product, gift, callback, PackType.PlatinumPack, PurchaseScreenType.StoreScreen, LoaderType.Animation_2));
        else
            popup.OpenView(TypeOf(product.ProductType), model, price =>
                purchases.BuyButtonAction(product, price, Finish, PackType.PlatinumPack, PurchaseScreenType.StoreScreen, LoaderType.None)); // the button says that it waits

        void Finish(StoreError? error, StoreProduct bought, ProductPrice price)
        {
            popup.CloseView();
            callback?.Invoke(error, bought, price);
        }
    }

    public static BuyPopupType TypeOf(StoreProductType type) => type switch
    {
        StoreProductType.Rod or StoreProductType.Line or StoreProductType.Lure or StoreProductType.Reel or StoreProductType.Equipments or StoreProductType.Consumable
            => BuyPopupType.BuyGear,
        StoreProductType.GearBox => BuyPopupType.BuyGearBox,
        StoreProductType.HeadSkin => BuyPopupType.BuyHeadSkin,
        StoreProductType.OutfitSkin => BuyPopupType.BuyOutfitSkin,
        _ => BuyPopupType.BuyCurrency,
    };
}
