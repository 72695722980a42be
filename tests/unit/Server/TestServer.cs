using System.Net.Http.Headers;
using System.Text.Json;
using Kestro.Core;
using Kestro.Host;
using Kestro.Server;
using Kestro.Server.Content;

namespace Kestro.Tests.Server;

/// <summary>
/// A server with a folder and a clock of its own, which a test can stop and start again. With KESTRO_TEST_ENGINE=postgres it is the one that many computers
/// share, on a database of its own.
/// </summary>
sealed class TestServer : IDisposable
{
    readonly string? database = Environment.GetEnvironmentVariable("KESTRO_TEST_ENGINE") == "postgres" ? PostgresCluster.NewDatabase() : null;
    readonly GameContent content;
    readonly IReadOnlyList<IdentityService> signIns;
    readonly bool isForDevelopers;
    int starts;

    public TestServer(GameContent content, params IReadOnlyList<IdentityService> signIns) : this(content, isForDevelopers: false, signIns) { }

    public TestServer(GameContent content, bool isForDevelopers, params IReadOnlyList<IdentityService> signIns)
    {
        (this.content, this.isForDevelopers, this.signIns) = (content, isForDevelopers, signIns);
        Running = Start();
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("kestro-server").FullName;

    public BackendServer Running { get; private set; }

    /// <summary>What the computer's clock shows.</summary>
    public DateTime Now { get; set; } = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    public List<string> Log { get; } = [];

    /// <summary>What the advertisement service has given out.</summary>
    public Dictionary<string, AdReceipt> Receipts { get; } = [];

    /// <summary>A game with a new account.</summary>
    public async Task<TestPlayer> Join(bool developer = false)
    {
        var player = new TestPlayer(this);
        player.UseAccount(await player.Hosted<IHostedAccounts>().Create());
        if (developer) await Running.SetDeveloper(player.Id, true);
        return player;
    }

    /// <summary>A crash: the next server finds what lies on the disk now, and nothing that this one would still write when it closes.</summary>
    public void Restart()
    {
        var disk = Database().ToDictionary(file => file, Read);
        Running.Dispose();
        foreach (string file in Database()) File.Delete(file);
        foreach (var (file, content) in disk) File.WriteAllBytes(file, content);
        Running = Start();

        string[] Database() => Directory.GetFiles(Folder, "server.db*");

        static byte[] Read(string file)
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite); // Windows wants to hear that the server may go on writing
            byte[] content = new byte[stream.Length];
            stream.ReadExactly(content);
            return content;
        }
    }

    public BackendServer Start()
    {
        var options = new ServerOptions
        {
            Folder = Folder, Time = () => Now, Seed = ++starts, Log = Log.Add, SignIns = signIns, ReceiptOf = Receipts.GetValueOrDefault, HasLessons = false,
            IsForDevelopers = isForDevelopers,
        };
        return database == null ? new EmbeddedServer(options, content) : new SharedServer(options, content, database);
    }

    public void Dispose()
    {
        Running.Dispose();
        Directory.Delete(Folder, true);
    }
}

/// <summary>A game as the server knows it: HTTP requests with a token. What is refused outside an envelope is thrown.</summary>
sealed class TestPlayer(TestServer server) : IRequestSender
{
    string? token;

    public long Id { get; private set; }

    /// <summary>Goes with every request until it is changed.</summary>
    public string? RequestId { get; set; }

    /// <summary>Another account of the same person, whose token goes along.</summary>
    public TestPlayer? Former { get; set; }

    /// <summary>The change number on the last answer.</summary>
    public long LatestChange { get; private set; }

    public void UseAccount(AccountToken account) => (Id, token) = (account.PlayerId, account.Token);

    public T Hosted<T>() where T : class => HostedProxy.Make<T>(this);

    /// <summary>Asks a route of the game's microservices; the arguments are the members of an anonymous object.</summary>
    public Task<T> Ask<T>(string microservice, string route, object? arguments = null) =>
        Send<T>(BackendWire.Microservice + microservice, route,
            [.. (arguments?.GetType().GetProperties() ?? []).Select(p => KeyValuePair.Create(p.Name, p.GetValue(arguments)))]);

    public Task<T> Send<T>(string service, string route, IReadOnlyList<KeyValuePair<string, object?>> arguments) =>
        Send<T>(BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, service, route), BackendWire.Body(arguments));

    public async Task<T> Send<T>(string path, string body)
    {
        using var http = new HttpClient(server.Running.Handler()) { BaseAddress = new Uri("http://game") };
        using var request = new HttpRequestMessage(HttpMethod.Post, path) { Content = new StringContent(body) };
        if (token != null) request.Headers.Authorization = new AuthenticationHeaderValue(BackendWire.TokenScheme, token);
        if (Former != null) request.Headers.Add(BackendWire.FormerAccountHeader, Former.token);
        if (RequestId != null) request.Headers.Add(BackendWire.RequestIdHeader, RequestId);

        using var answer = await http.SendAsync(request);
        if (answer.Headers.TryGetValues(BackendWire.ChangeHeader, out var change)) LatestChange = long.Parse(change.Single());
        string text = await answer.Content.ReadAsStringAsync();
        if (answer.IsSuccessStatusCode) return JsonSerializer.Deserialize<T>(text, WireJson.Options)!;
        var refusal = WireJson.Read<Refusal>(text);
        throw new BackendException(refusal.ExceptionMsg, refusal.StatusCode);
    }
}
