using Autofac;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the match: what lasts from cast to cast, and what lives as long as one.</summary>
public sealed class GameplayInstaller : Module
{
    protected override void Load(ContainerBuilder builder) => builder.RegisterType<FishPoolController>().SingleInstance();
}
