using Autofac;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the phase in which the lure attracts fish.</summary>
public sealed class LurePhaseInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
    }
}
