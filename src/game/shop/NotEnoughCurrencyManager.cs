using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// Where everybody goes who can't pay: packs for missing platinum, the converter for the rest. From there the way leads back to what the player wanted:
/// <code>if (balance &lt; price) await notEnough.Show(KestroCurrency.Soft, price - balance, PurchaseScreenType.SpotScreen);</code>
/// Then look at the balance anew.
/// </summary>
public sealed class NotEnoughCurrencyManager(
    UIManager uiManager, IStoreService store, ContextualOfferViewController packs, CurrencyConverterPopViewController converter, NotEnoughCurrencyPopupViewController popup)
{
    /// <param name="onCancelCallBack">when the player is back, with the money or without</param>
    public void OpenView(KestroCurrency currency, int requiredAmount, PurchaseScreenType purchaseScreenType, Action? onCancelCallBack = null) => uiManager.Run(async () =>
    {
        await Show(currency, requiredAmount, purchaseScreenType);
        onCancelCallBack?.Invoke();
    });

    /// <summary>Ends when the player is back, with the money or without.</summary>
    public Task Show(KestroCurrency currency, int requiredAmount, PurchaseScreenType purchaseScreenType) => currency switch
    {
        KestroCurrency.Hard => packs.Show(requiredAmount, purchaseScreenType),
        KestroCurrency.BookingTickets => Conversion.ToTickets(requiredAmount, store.GetStoreProducts()) is { } tickets
            ? converter.Show(tickets, purchaseScreenType) : popup.Show(currency, requiredAmount),
        _ => converter.Show(Conversion.ToCoins(requiredAmount), purchaseScreenType),
    };
}
