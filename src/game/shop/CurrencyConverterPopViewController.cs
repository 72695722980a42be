using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// Sells what little is missing of a currency for platinum. Who has too little of that too is shown the packs of platinum, but not for coins: the packs cost
/// more of them than a swap gives.
/// </summary>
public sealed class CurrencyConverterPopViewController(
    ScreenServices services, SessionData session, IPlayerService players, IIconMapProxy icons, EarningWays earning,
    NotEnoughCurrencyPopupViewController lastWord, Lazy<ContextualOfferViewController> packs, Lazy<StorePurchaseHandler> purchases)
    : ScreenController<CurrencyConverterPopView, CurrencyConverterPopViewData>(services, ViewType.PopUp)
{
    Conversion offer = null!;
    PurchaseScreenType screen;

    int Platinum => session.PlayerData.Inventory.Currencies[KestroCurrency.Hard];

    /// <param name="closeCallBack">whenever the converter closes, with the money or without</param>
    public void OpenView(int shortAmount, PurchaseScreenType purchaseScreenType, Action? closeCallBack = null) => UIManager.Run(async () =>
    {
        await Show(Conversion.ToCoins(shortAmount), purchaseScreenType);
        closeCallBack?.Invoke();
    });

    /// <summary>Ends when the converter has closed: the balance tells whether the player has swapped.</summary>
    public Task Show(Conversion conversion, PurchaseScreenType purchaseScreenType)
    {
        (offer, screen) = (conversion, purchaseScreenType);
        return Open(GetData, view =>
        {
            view.Listen(Events, EventType.Player_UpdateData, Refresh);
            (view.CovertButton, view.CloseEvent) = (UIManager.Once(OnConvertClick), CloseView);
        }).HasClosed();
    }

    CurrencyConverterPopViewData GetData() => new(icons.GetCurrencyIcon(offer.Currency), offer.Missing, offer.Price, offer.Gives)
    {
        Balance = Platinum, Ways = Platinum < offer.Price ? earning.To(offer.Currency) : [],
    };

    async Task OnConvertClick()
    {
        if (Platinum >= offer.Price)
        {
            if (await Convert()) CloseView();
        }
        else if (offer.Currency == KestroCurrency.Soft) await lastWord.Show(KestroCurrency.Hard, offer.Price - Platinum);
        else await packs.Value.Show(offer.Price, screen);
    }

    /// <summary>When it is done, the player's new balance is known.</summary>
    async Task<bool> Convert() => offer.Pack is { } pack
        ? await purchases.Value.BuyButtonAction(pack, pack.GetPrice(KestroCurrency.Hard)!, screen) == PurchaseOutcome.Bought
        : await Requests.Do(() => players.PurchaseCurrency(offer.Currency, offer.Price));
}
