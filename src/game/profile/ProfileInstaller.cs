using Autofac;
using Kestro.Runtime.Home;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Binds the player's own face, name, levels and settings.</summary>
public sealed class ProfileInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(PlayerProfileViewController), typeof(CustomizationBaseViewController), typeof(ChangeNamePopViewController), typeof(PlayerMiniProfileViewController)).SingleInstance();
        builder.RegisterType<CustomizationStateController>().AsSelf().As<IHomeState>().SingleInstance();
        builder.RegisterType<ProfileDoor>().As<IMainMenuDoor>().SingleInstance();
        builder.RegisterType<LevelUpViewController>().AsSelf().As<ILaunchPopup>().SingleInstance().AutoActivate(); // the start can bring a level
    }
}
