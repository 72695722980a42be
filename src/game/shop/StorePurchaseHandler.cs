using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Player;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

public enum PurchaseOutcome
{
    Bought,
    /// <summary>The server has refused, or hasn't answered, and the player knows.</summary>
    Failed,
    /// <summary>The player was short of money, and has had a look at ways to get some.</summary>
    TooDear,
}

/// <summary>
/// Pays: every purchase for the game's money ends here. The balance first, then the server, then what it has brought.
/// <code>OnTap = Once(() => purchases.BuyButtonAction(product, price, PurchaseScreenType.StoreScreen));</code>
/// For goods on a shelf, <see cref="PurchaseItemHandler"/> has asked the player before.
/// </summary>
public sealed class StorePurchaseHandler(
    IStoreService store, SessionData session, UniversalLoaderViewController loader, GenericPopupViewController popups, StoreRewardViewController rewards,
    NotEnoughCurrencyPopupViewController lastWord, StoreBuyItemPopupViewController buyPopup, IEventSystem events, Lazy<NotEnoughCurrencyManager> notEnough)
{
    const int SilentError = 400;

    /// <summary>What is bought at this moment isn't shown yet.</summary>
    public bool IsBuying { get; private set; }

    /// <summary>Ends when the player is back where he pressed.</summary>
    public async Task<PurchaseOutcome> BuyButtonAction(
        StoreProduct product, ProductPrice selectedCurrency, PurchaseScreenType purchaseScreenType, LoaderType loaderType = LoaderType.Transparent)
    {
        if (await IsTooDear(product, selectedCurrency, purchaseScreenType)) return PurchaseOutcome.TooDear;
        bool withPlatinum = selectedCurrency.Symbol == KestroCurrency.Hard;
        StoreError? error;
        try
        {
            IsBuying = true;
            error = await loader.Behind(() => store.Purchase(product, purchaseScreenType, withPlatinum), loaderType);
            if (error == null && product.ProductType != StoreProductType.GearBox) rewards.OpenView(product.ToRewardDto()); // a box opens by itself
        }
        finally
        {
            IsBuying = false;
        }
        if (error == null) return PurchaseOutcome.Bought;
        Util.DebugLog($"Store : Error Code:{error.Code}");
        // He has spent it on another computer, and sees now what is left.
        if (error.Code == (int)ResponseStatusType.No_Currency && await IsTooDear(product, selectedCurrency, purchaseScreenType)) return PurchaseOutcome.TooDear;
        if (error.Code != SilentError) ShowPurchaseError(error);
        return PurchaseOutcome.Failed;
    }

    /// <summary>Who is short of money is shown how much is missing, and ways to get it.</summary>
    async Task<bool> IsTooDear(StoreProduct product, ProductPrice price, PurchaseScreenType screen)
    {
        int missing = price.Amount - session.PlayerData.Inventory.Currencies[price.Symbol];
        if (missing <= 0 || price.IsFree) return false;
        // The converter takes platinum: who is about to buy some would be led round in a ring.
        bool sellsPlatinum = product.CurrenciesReward.Exists(given => given.Symbol == KestroCurrency.Hard);
        await (sellsPlatinum ? lastWord.Show(price.Symbol, missing) : notEnough.Value.Show(price.Symbol, missing, screen));
        return true;
    }

    /// <summary>For whoever offers only this: it goes when nobody can buy it any more, also if the player hears late that he has. What he got is shown first.</summary>
    public async Task AfterLast(StoreProduct product, Action close)
    {
        await Wait.Until(() => !IsBuying && !store.StoreData[product.StoreId].Exists(sold => sold.ProductId == product.ProductId && sold.IsActive));
        close();
    }

    public void ShowPurchaseError(StoreError? error)
    {
        string words = error?.Code == StoreError.NoAnswer ? "ERROR_GENERIC_NOCONNECTION" : "ERROR_INTERNAL_SERVER_ERROR";
        popups.OpenView(new(GenericPopupType.Info, words + "_TITLE", words + "_MESSAGE") { PopupSprite = error?.Code == StoreError.NoAnswer ? "anchor" : "knot" }, autoClose: true);
    }

    /// <summary>Says what is missing in place of the buy popup, which comes back when the player has read it.</summary>
    public void OpenNotEnoughCurrencyPopup(ProductPrice productPrice, int moneyDiff, Action? onGoToStoreCallBack, Action? onCancelCallBack)
    {
        buyPopup.ShowView(false);
        lastWord.OpenView(productPrice.Symbol, moneyDiff, onGoToStoreCallBack, () =>
        {
            buyPopup.ShowView(true);
            onCancelCallBack?.Invoke();
        });
    }

    /// <summary>For that popup: an open store shows its currencies.</summary>
    public void OnGoToStoreCallBack()
    {
        buyPopup.CloseView();
        events.Dispatch(EventType.Store_ChangeTab, StoreProductType.Currencies);
    }
}
