using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Events;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Pass;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Server.Content;

namespace Kestro.Runtime.App;

/// <summary>What the game is made of: one installer a subsystem, each in its subsystem's folder.</summary>
public sealed class GlobalInstaller(GameLoop game, GameServer server, AppSettings settings) : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterInstance(game).ExternallyOwned();
        builder.RegisterInstance(game.Store).ExternallyOwned();
        builder.RegisterInstance(server).ExternallyOwned();
        builder.RegisterInstance(settings);
        builder.Register(_ => server.Connect()).SingleInstance();
        builder.RegisterInstance(new BackendSettings(server.Address));
        builder.RegisterTypes(typeof(BackendHost), typeof(EventSystem), typeof(SceneManager), typeof(NotificationSystem)).AsImplementedInterfaces().SingleInstance();
        builder.RegisterType<Boot>().AsSelf().As<IStart>().SingleInstance();
        builder.RegisterType<SessionData>().SingleInstance();
        builder.Register(_ => Features()).SingleInstance();
        BootSteps.Register(builder);

        builder.RegisterModule<CompiledConstructors>();
        builder.RegisterModule<Beginnings>();
        builder.RegisterModule<BackendInstaller>();
        builder.RegisterModule<ServicesInstaller>();
        builder.RegisterModule<UiInstaller>();
        builder.RegisterModule(new AccountInstaller(settings));
        builder.RegisterModule<AnalyticsInstaller>();
        builder.RegisterModule<MetaInstaller>();
        builder.RegisterModule<EventsInstaller>();
        builder.RegisterModule<EconomyInstaller>();
        builder.RegisterModule<ShopInstaller>();
        builder.RegisterModule<OffersInstaller>();
        builder.RegisterModule<BattlePassInstaller>();
        builder.Register(_ => TutorialTables.Read(settings.Content)).SingleInstance();
        builder.RegisterModule<TutorialInstaller>();
        builder.RegisterModule<TripInstaller>();
        builder.RegisterModule<HomeInstaller>();
        builder.RegisterModule<ScreensInstaller>();
        builder.RegisterModule<ProfileInstaller>();
        builder.RegisterModule<InventoryInstaller>();
        builder.RegisterModule<FishingScreensInstaller>();
        builder.RegisterModule<GameplayInstaller>();
        builder.RegisterModule<LurePhaseInstaller>();
        builder.RegisterModule<CatchPhaseInstaller>();
        builder.RegisterModule<ReelPhaseInstaller>();
    }

    ToggleableSystem Features()
    {
        var features = new ToggleableSystem();
        foreach (var feature in Enum.GetValues<FeatureType>()) features.SetFeature(feature, enabled: feature != FeatureType.Analytics || settings.HasStatistics);
        return features;
    }
}
