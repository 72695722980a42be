using Autofac;
using Kestro.Runtime.App;

namespace Kestro.Developer;

/// <summary>Binds the tools, on top of all that the game binds.</summary>
/// <param name="isMessageTool">the message tool alone, in the game's place</param>
public sealed class DeveloperInstaller(bool isMessageTool = false) : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(DebugConsole), typeof(Telemetry), typeof(InboxTool)).SingleInstance();
        builder.RegisterType<DebugConsoleViewController>().SingleInstance().AutoActivate();
        if (isMessageTool) builder.RegisterType<MessageToolStep>().As<IStart>().SingleInstance();
    }
}
