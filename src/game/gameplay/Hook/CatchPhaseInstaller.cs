using Autofac;
using Kestro.Runtime.App;
using Kestro.Runtime.Screens;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the phase in which the hook is set, and what helps the player in a match.</summary>
public sealed class CatchPhaseInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<BoostController>().AsImplementedInterfaces().SingleInstance();
        builder.RegisterTypes(typeof(ConsumablesManager), typeof(ConsumablesNotificationViewController)).SingleInstance();
        builder.RegisterType<LurePhaseBulletTime>().InstancePerScene(SceneName.UnderwaterScenario);
    }
}
