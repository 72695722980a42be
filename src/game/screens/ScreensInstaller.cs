using Autofac;

namespace Kestro.Runtime.Screens;

/// <summary>Binds the map, the places and the gear screens.</summary>
public sealed class ScreensInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
    }
}
