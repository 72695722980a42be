using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// The player's money as the top of every screen shows it: coins, platinum and tickets, each with a plus that leads to the store.
/// <code>new ScreenFrame("IV_TITLE", OnBack, OnHome).Bind(frame => frame.Money = Data.Money) // in the controller: Money = wallet.Money</code>
/// </summary>
public sealed class Wallet(SessionData session, IIconMapProxy icons, FtueGeneralModule tutorial, ToggleableSystem features, Lazy<IShop> shop)
{
    static readonly KestroCurrency[] Shown = [KestroCurrency.Soft, KestroCurrency.Hard, KestroCurrency.BookingTickets];

    public Purse Money => Balance with { OnBuy = CanShop ? () => shop.Value.Open(StoreProductType.Currencies) : null };

    /// <summary>The same without a plus: for where nobody may leave for the store.</summary>
    public Purse Balance => new([.. Shown.Select(currency => (icons.GetCurrencyIcon(currency), session.PlayerData.Inventory.Currencies.GetValueOrDefault(currency)))]);

    /// <summary>The first lessons keep the player from the store.</summary>
    public bool CanShop => tutorial.FtueFinished && features.GetFeature(FeatureType.Store);
}
