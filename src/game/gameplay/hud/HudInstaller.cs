using Autofac;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the screens of a match: the aim, and all that lives as long as the water of one cast.</summary>
public sealed class HudInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        const SceneName water = SceneName.UnderwaterScenario;
        builder.RegisterTypes(typeof(MatchCards), typeof(RetryOffer)).InstancePerScene(water);
        builder.RegisterTypes(
                typeof(GameplayEffectsViewController), typeof(LureViewController), typeof(LureHUDViewController), typeof(CatchPhaseViewController),
                typeof(CatchHUDViewController), typeof(HookPrecisionFeedback), typeof(ReelPhaseViewController), typeof(ReelHUDViewController),
                typeof(InputControllerViewController), typeof(TryAgainViewController), typeof(GameplayPauseViewController))
            .AsSelf().AsImplementedInterfaces().InstancePerScene(water);
    }
}
