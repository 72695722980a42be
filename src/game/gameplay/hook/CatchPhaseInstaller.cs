using Autofac;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the phase in which the hook is set, and what helps the player in a match.</summary>
public sealed class CatchPhaseInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<BoostController>().AsImplementedInterfaces().SingleInstance();
        builder.RegisterType<ConsumablesManager>().SingleInstance().AutoActivate(); // it has to hear of the first bag, which is packed before there is any water

        const SceneName water = SceneName.UnderwaterScenario;
        builder.RegisterType<LurePhaseBulletTime>().InstancePerScene(water);
        builder.RegisterType<Staging>().SingleInstance();
        builder.Register(services => services.Resolve<UnderwaterScenario>().Add(new WaterShow(services.Resolve<Staging>()))).InstancePerScene(water).ExternallyOwned();
        builder.RegisterType<CatchPhaseController>().AsSelf().As<IController>().InstancePerScene(water);
    }
}
