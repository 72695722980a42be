using Autofac;

namespace Kestro.Developer;

/// <summary>Binds the tools, on top of all that the game binds.</summary>
public sealed class DeveloperInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(DebugConsole), typeof(Telemetry)).SingleInstance();
        builder.RegisterType<DebugConsoleViewController>().SingleInstance().AutoActivate();
    }
}
