/*
 * Registers the orbits and the fish data loader once for the container, and the line, the effects
 * and the phase controller once for each underwater scene.
 */
using Autofac;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the phase in which the lure attracts fish.</summary>
public sealed class LurePhaseInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        const SceneName water = SceneName.UnderwaterScenario;
        builder.RegisterTypes(typeof(OrbitController), typeof(FishDataBackendLoader)).AsSelf().AsImplementedInterfaces().SingleInstance();
        // The scene gets the line as its child, so ExternallyOwned keeps the container from
        // disposing it as well.
        builder.Register(services => services.Resolve<UnderwaterScenario>().Add(new CatenaryLine())).AsSelf().As<ILineConnectors>().InstancePerScene(water).ExternallyOwned();
        builder.Register(services => services.Resolve<UnderwaterScenario>().Add(new LurePhaseEffects())).InstancePerScene(water).ExternallyOwned();
        builder.RegisterType<LurePhaseController>().AsSelf().As<IController>().InstancePerScene(water);
    }
}
