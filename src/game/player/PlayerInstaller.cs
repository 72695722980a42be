using Autofac;

namespace Kestro.Runtime.Player;

/// <summary>Binds what the whole game knows of its player: who he is, what is new to him, how he gets on, and what he has caught.</summary>
public sealed class PlayerInstaller : Module
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterTypes(typeof(SessionData), typeof(NotificationSystem), typeof(ProgressionSystem), typeof(CachedPlayerStats))
            .AsSelf().AsImplementedInterfaces().SingleInstance();
}
