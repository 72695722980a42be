using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Shop;

/// <summary>Binds what is offered for a time: in the store, in the main menu, and at a new place.</summary>
public sealed class OffersInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(OfferPosters), typeof(OfferStars), typeof(StarterPack), typeof(StoreOfferViewController)).SingleInstance();
        builder.RegisterType<OfferPopupViewController>().AsSelf().As<ILaunchPopup>().As<IMainMenuDoor>().SingleInstance();
        builder.RegisterType<PromotionalViewController>().AsSelf().As<ILaunchPopup>().SingleInstance();
    }
}
