using Autofac;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.App;

/// <summary>What the game is made of: one installer a subsystem, each in its subsystem's folder.</summary>
public sealed class GlobalInstaller(GameLoop game) : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterInstance(game).ExternallyOwned();
        builder.RegisterInstance(game.Store).ExternallyOwned();
        builder.RegisterTypes(typeof(BackendHost), typeof(EventSystem), typeof(SceneManager)).AsImplementedInterfaces().SingleInstance();
        builder.RegisterTypes(typeof(Boot), typeof(SessionData)).SingleInstance();

        builder.RegisterModule<BackendInstaller>();
        builder.RegisterModule<ServicesInstaller>();
        builder.RegisterModule<UiInstaller>();
        builder.RegisterModule<AccountInstaller>();
        builder.RegisterModule<TutorialInstaller>();
        builder.RegisterModule<TripInstaller>();
        builder.RegisterModule<HomeInstaller>();
        builder.RegisterModule<ScreensInstaller>();
        builder.RegisterModule<FishingScreensInstaller>();
        builder.RegisterModule<GameplayInstaller>();
        builder.RegisterModule<LurePhaseInstaller>();
        builder.RegisterModule<CatchPhaseInstaller>();
        builder.RegisterModule<ReelPhaseInstaller>();
    }
}
