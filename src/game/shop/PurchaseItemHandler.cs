using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Ui;
using BuyPopupType = Kestro.Runtime.Shop.StoreBuyItemPopupViewController.BuyPopupType;

namespace Kestro.Runtime.Shop;

/// <summary>
/// What happens when something on a shelf is chosen: a gift is taken at once, all else is looked at once more. It only asks; <see cref="StorePurchaseHandler"/> pays.
/// </summary>
public sealed class PurchaseItemHandler(UIManager uiManager, StoreBuyItemPopupViewController popup, StorePurchaseHandler purchases)
{
    /// <param name="onBought">gets the price that the player has paid</param>
    public void PurchaseStoreItem(StoreBaseModel model, Action<ProductPrice>? onBought = null)
    {
        var product = model.StoreProduct;
        if (product.Prices.Values.First() is { IsFree: true } gift) uiManager.Run(() => Buy(gift, LoaderType.Animation_2));
        else popup.OpenView(TypeOf(product.ProductType), model, price => Buy(price, LoaderType.None)); // the button says that it waits

        async Task Buy(ProductPrice price, LoaderType loader)
        {
            var outcome = await purchases.BuyButtonAction(product, price, PurchaseScreenType.StoreScreen, loader);
            if (outcome == PurchaseOutcome.TooDear) return; // he may have found money meanwhile
            popup.CloseView();
            if (outcome == PurchaseOutcome.Bought) onBought?.Invoke(price);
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
