/*
 * Registers with Autofac what a match is built from, in two lifetimes: single instances shared
 * from cast to cast, and objects that belong to one underwater scene. The clock and the home and
 * trip interfaces are only forwarded from objects registered elsewhere, and the lure, catch, reel
 * and HUD bindings come from their own modules.
 */
using Autofac;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the match: what lasts from cast to cast, and what lives as long as one.</summary>
public sealed class GameplayInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        // The loop keeps its clock: ExternallyOwned stops the container from disposing it along
        // with a scope that merely asked for it.
        builder.Register(services => services.Resolve<GameLoop>().Clock).ExternallyOwned();
        builder.RegisterTypes(
            typeof(FishingData), typeof(GameManager), typeof(GameSetupData), typeof(MatchWays), typeof(FishPoolController), typeof(LurePoolController),
            typeof(MatchPools), typeof(KeyboardPlayerInput), typeof(GesturePlayerInput), typeof(MatchHands)).SingleInstance();
        // One object answers to both types, so the input read through IPlayerInput is that of the
        // concrete instance.
        builder.RegisterType<TouchPlayerInput>().AsSelf().As<IPlayerInput>().SingleInstance();

        builder.Register<IMatchHome>(services => services.Resolve<HomeController>()).ExternallyOwned();
        builder.Register<IMatchTrip>(services => services.Resolve<FishingTripManager>()).ExternallyOwned();

        const SceneName water = SceneName.UnderwaterScenario;
        builder.RegisterScene<UnderwaterScenario>(water);
        builder.RegisterTypes(typeof(PhaseControllerBehaviour), typeof(PhaseControllerData), typeof(PhaseServices), typeof(LureCameraController), typeof(RodReelInput))
            .InstancePerScene(water);

        builder.RegisterModule<LurePhaseInstaller>();
        builder.RegisterModule<CatchPhaseInstaller>();
        builder.RegisterModule<ReelPhaseInstaller>();
        builder.RegisterModule<HudInstaller>();
    }
}
