/*
 * Registers the fight's controller with Autofac, as itself and as an IController, with its
 * lifetime tied to the UnderwaterScenario scene.
 */
using Autofac;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the fight with a hooked fish.</summary>
public sealed class ReelPhaseInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<ReelPhaseController>().AsSelf().As<IController>().InstancePerScene(SceneName.UnderwaterScenario);
    }
}
