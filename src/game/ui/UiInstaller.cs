using Autofac;
using Autofac.Features.ResolveAnything;
using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>Binds the interface: its manager, the shared popups and loaders, and every view by its class.</summary>
public sealed class UiInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterSource(new AnyConcreteTypeNotAlreadyRegisteredSource(type => type.IsAssignableTo<IView>()));
        builder.Register<Func<Type, IView>>(context =>
        {
            var scope = context.Resolve<ILifetimeScope>();
            return view => (IView)scope.Resolve(view);
        });
        builder.RegisterTypes(typeof(UIManager), typeof(GenericPopupViewController), typeof(BootLoadingViewController), typeof(UniversalLoaderViewController), typeof(GenericLoadingViewController),
            typeof(OverlayViewController), typeof(Requests)).SingleInstance();
        builder.RegisterType<SceneListener>().SingleInstance().AutoActivate();
        builder.RegisterType<TooltipViewController>().SingleInstance().AutoActivate(); // widgets reach it through the stage
        builder.Register(context => context.Resolve<GameLoop>().Art).ExternallyOwned();
        builder.RegisterType<ErrorUtility>().AsSelf().AsImplementedInterfaces().SingleInstance();
    }
}
