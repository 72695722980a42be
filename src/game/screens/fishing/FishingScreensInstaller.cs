using Autofac;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;

namespace Kestro.Runtime.Screens;

/// <summary>Binds the screens of a match: the aim, and all that lives as long as the water of one cast.</summary>
public sealed class FishingScreensInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<ShoalSelectionViewController>().SingleInstance();
        builder.RegisterTypes(typeof(GameplayEffectsViewController), typeof(HookPrecisionFeedback))
            .AsSelf().As<ITickable>().InstancePerScene(SceneName.UnderwaterScenario); // the water calls them in every frame, and so makes them when it opens
    }
}
