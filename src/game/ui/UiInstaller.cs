using Autofac;
using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>Binds the interface: its manager, and the shared popups and loaders.</summary>
public sealed class UiInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterInstance<Func<Type, IView>>(view => (IView)Activator.CreateInstance(view)!); // a view asks for nothing: its controller brings what it shows
        builder.RegisterTypes(typeof(UIManager), typeof(GenericPopupViewController), typeof(BootLoadingViewController), typeof(UniversalLoaderViewController), typeof(GenericLoadingViewController),
            typeof(OverlayViewController), typeof(Requests)).SingleInstance();
        builder.RegisterType<SceneListener>().SingleInstance().AutoActivate();
        builder.RegisterType<TooltipViewController>().SingleInstance().AutoActivate(); // widgets reach it through the stage
        builder.Register(context => context.Resolve<GameLoop>().Art).ExternallyOwned();
        builder.RegisterType<ErrorUtility>().AsSelf().AsImplementedInterfaces().SingleInstance();
    }
}
