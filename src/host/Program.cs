/*
 * Depending on the arguments, serves games until it is asked to stop, or changes one right and
 * ends. Both kinds of run read the same settings and open the same storage with Open; only a
 * serving run goes on to map routes and listen. A request then passes through Serve: it takes
 * room, Read fetches the body, server.Answer calls back into limits.InTurn to wait for its turn,
 * and Send writes the result. The exit code is 0 after success and 1 after wrong usage, bad
 * settings, an unknown player or administrator, or a failed start.
 */
using System.Data.Common;
using System.Globalization;
using System.Text;
using Kestro.Core;
using Kestro.Host;
using Kestro.Server;
using Kestro.Server.Content;
using Kestro.Server.Requests;
using Kestro.Server.Storage;

const string Usage =
    """
    kestro-server                             serves games on other computers until it is asked to stop
    kestro-server developer PLAYER on|off     gives a player the developer right, or takes it
    kestro-server administrator NAME          lets somebody change the configuration from outside, with the password that it asks for; none takes the right
    """;

// Declared beforehand because TryParse runs only if the pattern before it matches; the compiler
// wouldn't accept a variable born there where it is used further down.
long developer = 0;
bool isAboutDeveloper = args is ["developer", var player, "on" or "off"] && long.TryParse(player, CultureInfo.InvariantCulture, out developer);
string? administrator = args is ["administrator", { Length: > 0 } name] ? name : null;
// No arguments at all means serving, and so does a first word like --urls. "developer 12x on"
// fails the parse above and ends here with 1, while --help ends with 0.
if (!isAboutDeveloper && administrator == null && args is [var word, ..] && (word == "--help" || !word.StartsWith("--", StringComparison.Ordinal))) // the others are settings
{
    Console.Error.WriteLine(Usage);
    return word == "--help" ? 0 : 1;
}

// Settings files are looked for beside the program, whatever folder it is started from.
var builder = WebApplication.CreateBuilder(new WebApplicationOptions { Args = args, ContentRootPath = AppContext.BaseDirectory });
var settings = builder.Configuration;
builder.Logging.AddFilter("Microsoft.AspNetCore", LogLevel.Warning).AddFilter("Microsoft.Extensions.Hosting", LogLevel.None) // the latter says again why there is no start
    .AddFilter("Microsoft.AspNetCore.Server.Kestrel.Connections", LogLevel.Error); // strangers could fill the disk with a line for each
if ((settings["urls"] ?? settings["http_ports"] ?? settings["https_ports"]) == null && !settings.GetSection("Kestrel:Endpoints").Exists()) builder.WebHost.UseUrls("http://*:8080");
builder.WebHost.UseShutdownTimeout(TimeSpan.FromSeconds(8)).ConfigureKestrel(kestrel => // who runs it waits 10 s before he kills it, or longer
{
    // A longer body makes the copying in Read throw with status 413, which is caught there.
    kestrel.Limits.MaxRequestBodySize = ServerRequest.LongestBody;
    kestrel.Limits.MinRequestBodyDataRate = new(bytesPerSecond: 10_000, gracePeriod: TimeSpan.FromSeconds(5)); // an honest request is there at once
});

// Limits multiplies and divides by this number. At a million, the burst of 15,000,000 still fits
// an int and a new permit comes every microsecond; zero would leave no time span to divide into.
if (!int.TryParse(settings["KESTRO_REQUESTS_PER_SECOND"] ?? "20", CultureInfo.InvariantCulture, out int perSecond) || perSecond is < 1 or > 1_000_000)
{
    Console.Error.WriteLine("KESTRO_REQUESTS_PER_SECOND has to be a number from 1 to a million.");
    return 1;
}

// Declared before the app and so disposed after it: connections may need it until the app is gone.
using var limits = new Limits(perSecond);
builder.WebHost.ConfigureKestrel(kestrel =>
{
    // Holds with a proxy too; the return below skips only the share of each network.
    kestrel.Limits.MaxConcurrentConnections = Limits.Connections;
    if (bool.TryParse(settings["FORWARDEDHEADERS_ENABLED"], out bool hasProxy) && hasProxy) return; // its connections are everybody's
    kestrel.ConfigureEndpointDefaults(endpoint => endpoint.Use(serve => connection => limits.Connect(connection, serve)));
});
await using var app = builder.Build();
using var complaints = new Complaints(app.Logger);
// If Open gives null, it has already written the reason, and disposing null does nothing.
using var server = Open();
if (server == null) return 1;
if (isAboutDeveloper)
{
    bool isKnown = await server.SetDeveloper(developer, args[2] == "on");
    Console.WriteLine(isKnown ? $"The developer right of {developer} is {args[2]}." : $"There is no player {developer}.");
    return isKnown ? 0 : 1;
}

if (administrator != null)
{
    try
    {
        // An empty password is handed on as null, which takes the right away.
        bool isKnown = await server.SetAdministrator(administrator, ReadPassword() is { Length: > 0 } password ? password : null);
        Console.WriteLine(isKnown ? $"{administrator} has been changed." : $"There is no administrator {administrator}.");
        return isKnown ? 0 : 1;
    }
    catch (ArgumentException refusal)
    {
        Console.Error.WriteLine($"{refusal.Message} Nothing has been changed.");
        return 1;
    }
}

var health = new Health(server);
// Doesn't pass through Serve, so no limit per caller applies; Health shares one answer among those
// who ask.
app.MapGet("/health", async () => await health.IsWell() ? Results.Ok() : Results.StatusCode(StatusCodes.Status503ServiceUnavailable));
app.MapFallback("{*path}", Serve); // also names with a dot in them
try
{
    // Starting is apart from waiting for the end, so that this catch sees only failures to start.
    await app.StartAsync();
}
catch (Exception failure) // the address is taken, the certificate is missing ...
{
    Console.Error.WriteLine(failure.Message);
    return 1;
}
// Nobody awaits it: when the app stops, the cancelled wait throws outside the loop's try and so
// ends the task.
_ = TidyHourly(app.Lifetime.ApplicationStopping);
await app.WaitForShutdownAsync();
return 0;

// Not at once: by the first time everybody who plays has been seen.
async Task TidyHourly(CancellationToken end)
{
    using var hour = new PeriodicTimer(TimeSpan.FromHours(1));
    while (await hour.WaitForNextTickAsync(end))
    {
        try
        {
            await server.Tidy();
        }
        catch (Exception failure) // the next hour is another chance
        {
            complaints.Write($"[Server] Nothing was cleared away: {failure.Message}");
        }
    }
}

async Task Serve(HttpContext context)
{
    string network = Limits.NetworkOf(context.Connection.RemoteIpAddress);
    // Held until the answer is written, not just until the work is done. An empty request with a
    // stated length of 0 takes 30,000 bytes, so 3,333 of them fit for one network.
    using var room = limits.TakeRoom(network, context.Request.ContentLength);
    // Neither a slow request nor a slow reader holds up the others who share his turn.
    if (!room.IsAcquired) await Send(context.Response, Limits.Refused);
    else if (await Read(context) is { } request)
        await Send(context.Response, await server.Answer(request, work => limits.InTurn(request, network, work)) ?? ServerAnswer.None);
}

// Null if something is wrong with the settings or the storage.
BackendServer? Open()
{
    // Stays empty until the database is tried, so that a failure of the content or the sign-ins
    // isn't blamed on that setting.
    string setting = "";
    try
    {
        string folder = settings["KESTRO_DATA"] ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Kestro", "shared");
        // Lessons are left out only for exactly "false"; "False" or "0" keeps them.
        var options = new ServerOptions
        {
            Folder = folder, SignIns = IdentityService.Read(name => settings[name]), HasLessons = settings["KESTRO_LESSONS"] != "false", Log = complaints.Write,
        };
        var content = GameContent.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        if (settings["KESTRO_DATABASE"] is not { Length: > 0 } database) return new EmbeddedServer(options, content);
        setting = "KESTRO_DATABASE: ";
        return new SharedServer(options, content, database);
    }
    catch (Exception failure) when (failure is StorageException or DbException or ContentException or ArgumentException)
    {
        Console.Error.WriteLine(setting + failure.Message);
        return null;
    }
}

// Nobody sees it on the screen, and no list of commands keeps it.
static string ReadPassword()
{
    if (Console.IsInputRedirected) return Console.ReadLine() ?? "";
    // Goes to the error stream, so that the normal output holds only the result.
    Console.Error.Write("Password: ");
    var typed = new StringBuilder();
    for (var key = Console.ReadKey(intercept: true); key.Key != ConsoleKey.Enter; key = Console.ReadKey(intercept: true))
        if (key.Key != ConsoleKey.Backspace) typed.Append(key.KeyChar);
        else if (typed.Length > 0) typed.Length--;
    Console.Error.WriteLine();
    return typed.ToString();
}

// Null if there is nobody to answer, or nothing that could be one.
static async Task<ServerRequest?> Read(HttpContext context)
{
    var request = context.Request;
    byte[]? body = null;
    try
    {
        var read = new MemoryStream();
        await request.Body.CopyToAsync(read);
        body = read.ToArray();
    }
    catch (BadHttpRequestException failure) when (failure.StatusCode == StatusCodes.Status413PayloadTooLarge)
    {
        // It is told so in the game's words.
    }
    catch (Exception failure) when (failure is IOException or OperationCanceledException)
    {
        context.Abort();
        return null;
    }
    // By now a null body means one that was too long; a request without a body has an empty array.
    return ServerRequest.Of(request.Method, request.Host.Value ?? "", request.Path, request.QueryString.Value, body, name => request.Headers[name]);
}

static async Task Send(HttpResponse response, ServerAnswer answer)
{
    (response.StatusCode, response.ContentType, response.ContentLength) = (answer.Status, "application/json; charset=utf-8", answer.Body.Length);
    // Headers go out with the first byte of the body, so they have to be set before it is written.
    if (answer.Change is { } change) response.Headers[BackendWire.ChangeHeader] = change.ToString(CultureInfo.InvariantCulture);
    if (answer.FormerChange is { } former) response.Headers[BackendWire.FormerChangeHeader] = former.ToString(CultureInfo.InvariantCulture);
    await response.Body.WriteAsync(answer.Body);
}
