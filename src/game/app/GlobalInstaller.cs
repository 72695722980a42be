/*
 * Fills the Autofac container for one run of the game. KestroGame.Compose adds this module and
 * builds the container; Load first registers what is made outside it, then hands each subsystem to
 * its own module. On a reload KestroGame disposes the container and composes another, so single
 * instances last for one run, while the loop and the server go on. Compose calls settings.Replace
 * after adding this module, so what that registers wins as the default over what is registered
 * here.
 */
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
        // The container would dispose the instances given to it. The loop, its store and the
        // server are needed again after a reload, hence ExternallyOwned on these three.
        builder.RegisterInstance(game).ExternallyOwned();
        builder.RegisterInstance(game.Store).ExternallyOwned();
        builder.RegisterInstance(server).AsSelf().As<IProgressPlace>().ExternallyOwned();
        builder.RegisterInstance(settings);
        // Connect runs when the client is first asked for. With the game's own backend that may be
        // before it is up, because the road to it is looked for only at a request.
        builder.Register(_ => server.Connect()).SingleInstance();
        builder.RegisterInstance(new BackendSettings(server.Address));
        builder.RegisterType<BackendHost>().AsImplementedInterfaces().SingleInstance();
        // KestroGame.Begin resolves IStart and runs it; both services lead to the same Boot.
        builder.RegisterType<Boot>().AsSelf().As<IStart>().SingleInstance();
        builder.Register(_ => Features()).SingleInstance();
        builder.Register(_ => TutorialTables.Read(settings.Content)).SingleInstance();
        BootSteps.Register(builder);

        builder.RegisterModule<CompiledConstructors>();
        builder.RegisterModule<Beginnings>();
        builder.RegisterModule<BackendInstaller>();
        builder.RegisterModule<ServicesInstaller>();
        builder.RegisterModule<UiInstaller>();
        builder.RegisterModule<AnalyticsInstaller>(); // hears of everything before those who act on it

        builder.RegisterModule<PlayerInstaller>();
        builder.RegisterModule<HomeInstaller>();
        builder.RegisterModule<TravelInstaller>();
        builder.RegisterModule<TripInstaller>();
        builder.RegisterModule<GameplayInstaller>();
        builder.RegisterModule<InventoryInstaller>();
        builder.RegisterModule<BoxesInstaller>();
        builder.RegisterModule<ShopInstaller>();
        builder.RegisterModule<PassInstaller>();
        builder.RegisterModule<QuestsInstaller>();
        builder.RegisterModule<EventsInstaller>();
        builder.RegisterModule<ProfileInstaller>();
        builder.RegisterModule(new AccountInstaller(settings));
        builder.RegisterModule<TutorialInstaller>();
    }

    ToggleableSystem Features()
    {
        var features = new ToggleableSystem();
        // Without statistics in the settings Analytics is off, and every other feature is still
        // on.
        foreach (var feature in Enum.GetValues<FeatureType>()) features.SetFeature(feature, enabled: feature != FeatureType.Analytics || settings.HasStatistics);
        return features;
    }
}
