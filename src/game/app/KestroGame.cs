using Autofac;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Server;
using Kestro.Server.Content;

namespace Kestro.Runtime.App;

/// <summary>One running game with its backend: puts the services together, starts them, and begins anew when it must.</summary>
/// <param name="content">if somebody has begun to read it already</param>
public sealed class KestroGame(GameLoop loop, AppSettings settings, Task<GameContent>? content = null) : IDisposable
{
    readonly GameServer server = new(loop, settings, content ?? GameServer.Read(settings));

    /// <summary>The game's own backend, once it runs; null with one elsewhere.</summary>
    public EmbeddedServer? Server => server.Embedded;

    /// <summary>Everything that the game is made of, once it is there.</summary>
    public IContainer? Services { get; private set; }

    /// <summary>Plays from the first frame on.</summary>
    public void Play() => loop.App.Run(Begin);

    /// <summary>Starts the backend and puts the services together, without playing.</summary>
    public async Task<IContainer> Start()
    {
        await server.Start();
        return Compose();
    }

    /// <summary>Nothing is left of the game that has run, but for its backend.</summary>
    internal void Reload()
    {
        Services?.Resolve<IPushNotificationsSystem>().Stop();
        loop.Restart(Begin);
    }

    async Task Begin()
    {
        Services?.Dispose();
        server.Begin();
        await Compose().Resolve<IStart>().Run();
    }

    IContainer Compose()
    {
        var builder = new ContainerBuilder();
        builder.RegisterModule(new GlobalInstaller(loop, server, settings));
        builder.RegisterInstance(new GameReloader(this)).AsSelf().AsImplementedInterfaces();
        settings.Replace?.Invoke(builder);
        return Services = builder.Build();
    }

    public void Dispose()
    {
        Services?.Dispose();
        server.Dispose();
    }
}
