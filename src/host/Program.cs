using System.Data.Common;
using System.Globalization;
using System.Threading.RateLimiting;
using Kestro.Core;
using Kestro.Host;
using Kestro.Server;
using Kestro.Server.Content;
using Kestro.Server.Requests;
using Kestro.Server.Storage;

// kestro-server                             serves games on other computers until it is asked to stop
// kestro-server developer PLAYER on|off     gives a player the developer right, or takes it
var builder = WebApplication.CreateBuilder(new WebApplicationOptions { Args = args, ContentRootPath = AppContext.BaseDirectory });
var settings = builder.Configuration;
int perSecond = 20;
if (settings["KESTRO_REQUESTS_PER_SECOND"] is { Length: > 0 } wanted && !int.TryParse(wanted, CultureInfo.InvariantCulture, out perSecond) || perSecond is < 1 or > 1_000_000)
{
    Console.Error.WriteLine("KESTRO_REQUESTS_PER_SECOND is a number from 1 to 1000000.");
    return 1;
}
builder.Logging.AddFilter("Microsoft.AspNetCore", LogLevel.Warning);
builder.WebHost.ConfigureKestrel(kestrel => kestrel.Limits.MaxRequestBodySize = ServerRequest.LongestBody);
builder.Services.AddRateLimiter(limits =>
{
    limits.GlobalLimiter = Limits.Of(perSecond);
    limits.OnRejected = async (rejected, _) => await Send(rejected.HttpContext, Limits.Refused);
});

await using var app = builder.Build();
using var server = Open(app.Logger);
if (server == null) return 1;
if (args is ["developer", ..])
{
    if (args is not [_, var player, "on" or "off"] || !long.TryParse(player, CultureInfo.InvariantCulture, out long id))
    {
        Console.Error.WriteLine("It goes like this: developer PLAYER on|off");
        return 2;
    }
    bool isKnown = await server.SetDeveloper(id, args[2] == "on");
    Console.WriteLine(isKnown ? $"The developer right of {id} is {args[2]}." : $"There is no player {id}.");
    return isKnown ? 0 : 1;
}

app.MapGet("/health", async () => await server.IsWell() ? Results.Ok() : Results.StatusCode(StatusCodes.Status503ServiceUnavailable)).DisableRateLimiting();
app.UseRateLimiter();
app.MapFallback("{*path}", async context => // also names with a dot in them
{
    var request = context.Request;
    var asked = ServerRequest.Of(request.Method, request.Host.Value ?? "", request.Path, await Read(request), name => request.Headers[name]);
    await Send(context, await server.Answer(asked) ?? ServerAnswer.None);
});
await app.RunAsync();
return 0;

// Null if something is wrong with the settings or the storage.
BackendServer? Open(ILogger log)
{
    try
    {
        string folder = settings["KESTRO_DATA"] ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Kestro", "shared");
        var options = new ServerOptions { Folder = folder, SignIns = IdentityService.Read(name => settings[name]), Log = line => log.LogWarning("{Line}", line) };
        var content = GameContent.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        return settings["KESTRO_DATABASE"] is { Length: > 0 } database ? new SharedServer(options, content, database) : new EmbeddedServer(options, content);
    }
    catch (Exception failure) when (failure is StorageException or DbException or ContentException or ArgumentException)
    {
        Console.Error.WriteLine(failure.Message);
        return null;
    }
}

// Null if it is too long.
static async Task<byte[]?> Read(HttpRequest request)
{
    try
    {
        var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return body.ToArray();
    }
    catch (BadHttpRequestException failure) when (failure.StatusCode == StatusCodes.Status413PayloadTooLarge)
    {
        return null;
    }
}

static async Task Send(HttpContext context, ServerAnswer answer)
{
    var response = context.Response;
    (response.StatusCode, response.ContentType, response.ContentLength) = (answer.Status, "application/json; charset=utf-8", answer.Body.Length);
    if (answer.Change is { } change) response.Headers[BackendWire.ChangeHeader] = change.ToString(CultureInfo.InvariantCulture);
    await response.Body.WriteAsync(answer.Body);
}
