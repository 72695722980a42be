/*
 * Registers the developer tools with Autofac. Load only records how to build them: the factories
 * fetch the backend settings, the HTTP helper and the log when their service is resolved. The two
 * match displays live per underwater scene, the rest as single instances.
 */
using Autofac;
using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Developer;

/// <summary>Binds the tools, on top of all that the game binds.</summary>
/// <param name="isMessageTool">the message tool alone, in the game's place</param>
public sealed class DeveloperInstaller(bool isMessageTool = false) : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(DebugConsole), typeof(WaterWishes)).SingleInstance();
        // AsSelf keeps each class resolvable beside its interfaces, and both lead to the same
        // instance.
        builder.RegisterTypes(typeof(Telemetry), typeof(InboxTool), typeof(ConsoleCheats), typeof(CrashUtilities), typeof(BotController), typeof(CloudFiles)).AsSelf()
            .AsImplementedInterfaces().SingleInstance();
        // Resolving "/" against the backend's address drops its path: one that ends in /api/v1 is
        // cut back to the root.
        builder.Register(services => new LiveOpsConfigs
        {
            CID = services.Resolve<BackendSettings>().CustomerId, RestApiBaseUrl = $"{new Uri(services.Resolve<BackendSettings>().Address, "/")}",
        }).SingleInstance();
        builder.Register<IRestApiService>(services =>
            new RestApiService(services.Resolve<KestroHttpUtility>(), services.Resolve<LiveOpsConfigs>(), services.Resolve<GameLoop>().Log));
        // Autofac builds it along with the container, without waiting for something to ask for it.
        builder.RegisterType<DebugConsoleViewController>().SingleInstance().AutoActivate();
        builder.RegisterType<LureDebugViewController>().As<IMatchDisplay>().As<ITickable>().InstancePerScene(SceneName.UnderwaterScenario);
        builder.RegisterType<GridDebuggerController>().As<IMatchDisplay>().InstancePerScene(SceneName.UnderwaterScenario);
        if (isMessageTool) builder.RegisterType<MessageToolStep>().As<IStart>().SingleInstance();
    }
}
