using Autofac;
using Autofac.Features.ResolveAnything;
using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>
/// Binds the interface: its manager, and every screen controller by its class. Only a controller that is something else besides, such as a
/// <c>ILaunchPopup</c>, lives with a scene, or has to be there from the start needs a line in its subsystem's installer.
/// </summary>
public sealed class UiInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterSource(new AnyConcreteTypeNotAlreadyRegisteredSource(type => type.IsAssignableTo<BaseViewController>())
        {
            RegistrationConfiguration = controller => controller.SingleInstance(),
        });
        builder.RegisterInstance<Func<Type, IView>>(view => (IView)Activator.CreateInstance(view)!); // a view asks for nothing: its controller brings what it shows
        builder.RegisterTypes(typeof(UIManager), typeof(Requests), typeof(NavigationRecorder), typeof(ScreenServices)).SingleInstance();
        builder.RegisterType<SceneListener>().SingleInstance().AutoActivate();
        builder.RegisterType<TooltipViewController>().SingleInstance().AutoActivate(); // widgets reach it through the stage
        builder.Register(context => context.Resolve<GameLoop>().Art).ExternallyOwned();
        builder.RegisterType<ErrorUtility>().AsSelf().AsImplementedInterfaces().SingleInstance();
    }
}
