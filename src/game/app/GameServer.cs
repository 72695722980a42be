using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Server;
using Kestro.Server.Content;

namespace Kestro.Runtime.App;

/// <summary>
/// The backend that the game plays with: its own, inside this process, or one elsewhere. It belongs to the process: a game that begins anew finds it running.
/// </summary>
/// <param name="content">what <see cref="Read"/> has begun</param>
public sealed class GameServer(GameLoop loop, AppSettings settings, Task<GameContent>? content) : IProgressPlace, IDisposable
{
    const int LongestAnswer = 50_000_000;

    /// <summary>For documents. Requests have their own, which is shorter.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    Task<GameContent>? content = content;
    Task<EmbeddedServer>? beginning;

    /// <summary>The game's own backend, once it runs; null with one elsewhere.</summary>
    public EmbeddedServer? Embedded { get; private set; }

    /// <summary>The player doesn't know yet what this start has found of the saved progress.</summary>
    public bool HasNews { get; set; }

    /// <summary>The saved progress couldn't be read, and there was no copy.</summary>
    public bool BeganAnew => Embedded is { SetAside: not null, RestoredFrom: null };

    public string? FullFolder => Embedded?.FullFolder;

    public Uri Address => settings.Server ?? new("http://localhost");

    /// <summary>Reading the content takes a moment: it can begin before there is a window. Null if the backend is elsewhere.</summary>
    public static Task<GameContent>? Read(AppSettings settings) => settings.Server == null ? Task.Run(() => GameContent.Load(settings.Content)) : null;

    /// <summary>The game's own backend comes up beside whatever else the game has to do until <see cref="Start"/>.</summary>
    public void Begin()
    {
        if (beginning is { IsFaulted: false } || (content ?? Read(settings)) is not { } reading) return;
        content = null; // who has to try again reads it anew
        var options = Options();
        beginning = Task.Run(async () => new EmbeddedServer(options, await reading));
    }

    /// <summary>What is still missing of the backend is waited for on the loading screen. Does nothing if it runs already.</summary>
    public async Task Start()
    {
        Begin();
        if (Embedded != null || beginning == null) return;
        Embedded = settings.IsScripted ? beginning.GetAwaiter().GetResult() : await Wait.For(beginning);
        HasNews = Embedded.SetAside != null || Embedded.RestoredFrom != null;
    }

    /// <summary>A way to the backend. Without <see cref="Start"/> there is nobody at its end.</summary>
    public HttpClient Connect() =>
        new(settings.Server == null ? new Road(this) : HomeNetwork.WayTo(settings.Server)) { MaxResponseContentBufferSize = LongestAnswer, Timeout = Patience };

    ServerOptions Options()
    {
        var options = new ServerOptions
        {
            Folder = Path.Combine(loop.Settings.Data, "server"), Log = loop.Log.Warn, SignIns = settings.SignIns, IsForDevelopers = settings.IsForDevelopers, ReceiptOf = ReceiptOf,
        };
        if (!settings.IsScripted) return options;
        int starts = loop.Store.Get("Starts", 0) + 1;
        loop.Store.Set("Starts", starts); // another start draws other fish, but the same in every run of the script
        loop.Store.Save();
        return options with
        {
            AnswersAtOnce = true, HasLessons = settings.IsAboutLessons, Seed = loop.Settings.Seed * 1000 + starts, Time = () => loop.Clock.Now.UtcDateTime,
            Wait = async time => await Wait.RealSeconds(time.TotalSeconds),
        };
    }

    AdReceipt? ReceiptOf(string receipt) => settings.Advertiser?.Check(receipt);

    public void Dispose()
    {
        if (beginning == null) return;
        Task.WaitAny(beginning); // the player may have closed the window before it was there
        if (beginning.IsCompletedSuccessfully) beginning.Result.Dispose();
    }

    /// <summary>Leads to the embedded server, which may begin after the services that will ask it.</summary>
    sealed class Road(GameServer server) : DelegatingHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            InnerHandler ??= server.Embedded?.Handler() ?? throw new HttpRequestException("The game's own backend isn't running.");
            return base.SendAsync(request, cancellationToken);
        }
    }
}
