using Autofac;

namespace Kestro.Runtime.Shop;

/// <summary>Binds what everybody pays, asks and shows with.</summary>
public sealed class ShopInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(RewardTiles), typeof(Winnings), typeof(StoreRewardViewController), typeof(StoreLoadDataService), typeof(StorePurchaseHandler),
            typeof(NotEnoughCurrencyManager), typeof(EarningWays), typeof(NotEnoughCurrencyPopupViewController), typeof(CurrencyConverterPopViewController),
            typeof(ContextualOfferViewController), typeof(StoreProductCards), typeof(PurchaseItemHandler), typeof(StoreBuyItemPopupViewController),
            typeof(StoreSortFilter), typeof(StoreSortController), typeof(StoreShelfServices), typeof(StoreLureViewController), typeof(StoreEquipmentViewController),
            typeof(StoreGearBoxesViewController), typeof(StoreConsumablesViewController), typeof(StoreCurrenciesViewController),
            typeof(StorePlayerLooksViewController), typeof(StoreTabs)).SingleInstance();
        builder.RegisterType<UnseenRewards>().As<Home.ILaunchPopup>().SingleInstance();
        builder.RegisterType<StoreViewController>().As<IShop>().SingleInstance();
    }
}
