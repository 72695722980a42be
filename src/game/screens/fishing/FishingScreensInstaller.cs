using Autofac;

namespace Kestro.Runtime.Screens;

/// <summary>Binds the screens of a match and of its end.</summary>
public sealed class FishingScreensInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
    }
}
