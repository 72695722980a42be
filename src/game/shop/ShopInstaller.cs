/*
 * Registers the shop's services, its tab controllers and the store screen with Autofac, each as a
 * single instance, so that whoever asks for one shares its state with the rest. Load runs while
 * the container is built, and leaves the offers to a module of their own.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Shop;

/// <summary>Binds what everybody pays, asks and shows with.</summary>
public sealed class ShopInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(
            typeof(Wallet), typeof(RewardTiles), typeof(Winnings), typeof(StoreLoadDataService), typeof(StorePurchaseHandler), typeof(NotEnoughCurrencyManager),
            typeof(EarningWays), typeof(StoreProductCards), typeof(PurchaseItemHandler), typeof(StoreSortFilter), typeof(StoreShelfServices), typeof(GearAdvice),
            typeof(StoreGifts), typeof(NewClothes), typeof(LateGifts),
            typeof(StoreLureViewController), typeof(StoreEquipmentViewController), typeof(StoreGearBoxesViewController), typeof(StoreConsumablesViewController),
            typeof(StoreCurrenciesViewController), typeof(StorePlayerLooksViewController), typeof(StoreTabs)).SingleInstance();
        builder.RegisterType<UnseenRewards>().As<ILaunchPopup>().SingleInstance();
        // AsSelf stands beside As, which alone would leave the class itself unresolvable; both
        // lead to the same instance.
        builder.RegisterType<StoreViewController>().AsSelf().As<IShop>().SingleInstance();
        builder.RegisterType<StoreDoor>().As<IMainMenuDoor>().SingleInstance();
        builder.RegisterModule<OffersInstaller>();
    }
}
