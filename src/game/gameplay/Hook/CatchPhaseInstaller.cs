using Autofac;

namespace Kestro.Runtime.Gameplay;

/// <summary>Binds the phase in which the hook is set.</summary>
public sealed class CatchPhaseInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
    }
}
