using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Engine;
using Kestro.Server;
using Kestro.Server.Content;

namespace Kestro.Runtime.App;

/// <summary>
/// One running game with its backend. This is the only place that knows both: it plugs the game's own server into the client's HTTP road.
/// </summary>
public sealed class KestroGame(GameLoop loop, AppSettings settings) : IDisposable
{
    /// <summary>The game's own backend, once it runs; null with one elsewhere.</summary>
    public EmbeddedServer? Server { get; private set; }

    /// <summary>Everything that the game is made of, once it is there.</summary>
    public IContainer? Services { get; private set; }

    /// <summary>Plays from the start. KESTRO_ROAD=next takes the road that is being built.</summary>
    public void Play()
    {
        if (Environment.GetEnvironmentVariable("KESTRO_ROAD") == "next") loop.App.Run(Begin);
        else loop.App.Run(new Afternoon(loop, this).Play);
    }

    async Task Begin()
    {
        var services = await Start();
        await services.Resolve<Boot>().Run();
    }

    /// <summary>Starts the backend and puts the services together. Reading the content takes a moment, which the game spends on its loading screen.</summary>
    public async Task<IContainer> Start()
    {
        HttpClient http;
        if (settings.Server == null)
        {
            var content = settings.IsScripted ? GameContent.Load(settings.Content) : await Wait.For(Task.Run(() => GameContent.Load(settings.Content)));
            Server = new EmbeddedServer(ServerOptions(), content);
            http = new HttpClient(Server.Handler());
        }
        else http = new HttpClient();

        var builder = new ContainerBuilder();
        builder.RegisterInstance(http);
        builder.RegisterInstance(new BackendSettings(settings.Server ?? new Uri("http://localhost")));
        builder.RegisterModule(new GlobalInstaller(loop));
        return Services = builder.Build();
    }

    ServerOptions ServerOptions()
    {
        string folder = Path.Combine(loop.Settings.Data, "server");
        if (!settings.IsScripted) return new() { Folder = folder, Log = loop.Log.Warn };
        int starts = loop.Store.Get("Starts", 0) + 1;
        loop.Store.Set("Starts", starts); // another start draws other fish, but the same in every run of the script
        loop.Store.Save();
        return new()
        {
            Folder = folder, Log = loop.Log.Warn, AnswersAtOnce = true, Random = new Random(loop.Settings.Seed * 1000 + starts),
            Time = () => loop.Clock.Now.UtcDateTime, Wait = async time => await Wait.RealSeconds(time.TotalSeconds),
        };
    }

    public void Dispose()
    {
        Services?.Dispose();
        Server?.Dispose();
    }
}
