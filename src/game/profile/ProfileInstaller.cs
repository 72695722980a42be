using Autofac;
using Kestro.Runtime.Home;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Binds the player's own face, name, levels and settings.</summary>
public sealed class ProfileInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(BestCatches), typeof(Closet), typeof(LevelUpPages), typeof(ExpertMode), typeof(SettingsLinks)).SingleInstance();
        builder.RegisterType<ScreenSettings>().SingleInstance().AutoActivate(); // from the first picture on
        builder.RegisterType<NameQuestion>().As<ILaunchPopup>().SingleInstance().AutoActivate();
        builder.RegisterType<CustomizationStateController>().AsSelf().As<IHomeState>().SingleInstance();
        builder.RegisterTypes(typeof(ProfileDoor), typeof(SettingsDoor)).As<IMainMenuDoor>().SingleInstance();
        builder.RegisterType<LevelUpViewController>().AsSelf().As<ILaunchPopup>().SingleInstance().AutoActivate(); // the start can bring a level
    }
}
