using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using Kestro.Core;

namespace Kestro.Tests.Server;

/// <summary>The server program, as an operator runs it, on a free port of this machine.</summary>
sealed class ServerProgram : IDisposable
{
    readonly Process process;

    /// <param name="settings">its environment variables</param>
    public ServerProgram(params (string Name, string Value)[] settings) : this(null, settings) { }

    /// <param name="files">how many it may have open; null for as many as this process</param>
    /// <param name="settings">its environment variables</param>
    public ServerProgram(int? files, params (string Name, string Value)[] settings)
    {
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Address = new($"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}");
        }
        string program = Path.Combine(AppContext.BaseDirectory, "kestro-server.dll");
        var start = files == null ? new ProcessStartInfo("dotnet", [program]) : new ProcessStartInfo("/bin/sh", ["-c", $"ulimit -n {files}; exec dotnet \"$0\"", program]);
        start.RedirectStandardOutput = true;
        (string, string)[] own = [("ASPNETCORE_URLS", $"{Address}"), ("DOTNET_EnableDiagnostics", "0")]; // its pipes for debuggers would outlive a power cut
        foreach (var (name, value) in settings.Concat(own)) start.Environment[name] = value;
        process = Process.Start(start)!;
        process.OutputDataReceived += (_, line) => { lock (Log) if (line.Data != null) Log.Add(line.Data); };
        process.BeginOutputReadLine();
    }

    public Uri Address { get; }

    /// <summary>How long processors have worked for it.</summary>
    public TimeSpan Work => process.TotalProcessorTime;

    public List<string> Log { get; } = [];

    public async Task IsReady()
    {
        using var http = new HttpClient();
        for (int i = 0; i < 600 && !process.HasExited; i++)
        {
            try
            {
                if ((await http.GetAsync(new Uri(Address, "health"))).IsSuccessStatusCode) return;
            }
            catch (HttpRequestException)
            {
                // It isn't there yet.
            }
            await Task.Delay(100);
        }
        lock (Log) throw new InvalidOperationException($"The server doesn't start: {string.Join('\n', Log)}");
    }

    /// <summary>As a power cut ends it.</summary>
    public void Kill() => process.Kill();

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}

/// <summary>One of many players. Asks one server after the other until there is an answer, always with the same request.</summary>
sealed class CrowdPlayer(HttpClient http, IReadOnlyList<Uri> servers) : IRequestSender
{
    /// <summary>So often he asks before he gives up: a busy machine can keep many waiting for one row.</summary>
    const int Patience = 500;

    /// <summary>Where he lives, as a proxy would tell it.</summary>
    readonly string address = $"10.{Random.Shared.Next(256)}.{Random.Shared.Next(256)}.{Random.Shared.Next(256)}";
    string? token;
    int asked = Random.Shared.Next(servers.Count);

    public long Id { get; private set; }

    /// <summary>Hears how many milliseconds each answer took.</summary>
    public Action<double> Answered { get; init; } = _ => { };

    /// <summary>How often it had to ask again.</summary>
    public int Repeated { get; private set; }

    public async Task Join()
    {
        var account = await Hosted<IHostedAccounts>().Create();
        (Id, token) = (account.PlayerId, account.Token);
    }

    public T Hosted<T>() where T : class => HostedProxy.Make<T>(this);

    public Task<T> Ask<T>(string microservice, string route, object? arguments = null) =>
        Send<T>(BackendWire.Microservice + microservice, route, [.. (arguments?.GetType().GetProperties() ?? []).Select(p => KeyValuePair.Create(p.Name, p.GetValue(arguments)))]);

    public async Task<T> Send<T>(string service, string route, IReadOnlyList<KeyValuePair<string, object?>> arguments)
    {
        string id = Guid.NewGuid().ToString("N"), body = BackendWire.Body(arguments), path = BackendWire.Path(BackendWire.LocalCustomer, BackendWire.LocalRealm, service, route);
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(servers[asked++ % servers.Count], path)) { Content = new StringContent(body) };
                if (token != null) request.Headers.Authorization = new AuthenticationHeaderValue(BackendWire.TokenScheme, token);
                request.Headers.Add(BackendWire.RequestIdHeader, id);
                request.Headers.Add("X-Forwarded-For", address);
                long start = Stopwatch.GetTimestamp();
                using var answer = await http.SendAsync(request);
                string text = await answer.Content.ReadAsStringAsync();
                Answered(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                if (answer.IsSuccessStatusCode) return WireJson.Read<T>(text);
                var refusal = WireJson.Read<Refusal>(text);
                if (!refusal.StatusCode.CanSucceedLater() || attempt >= Patience) throw new BackendException($"{route}: {refusal.ExceptionMsg}", refusal.StatusCode);
            }
            catch (Exception lost) when (lost is HttpRequestException or SocketException && attempt < Patience)
            {
                // That server is gone: the next one knows as much.
            }
            Repeated++;
            await Task.Delay(Random.Shared.Next(Math.Min(20 * attempt, 1000)));
        }
    }
}
