using System.Net;
using System.Text.Json;
using System.Threading.RateLimiting;
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Host;

/// <summary>How much one caller may ask for. Who has no token yet is known by his address.</summary>
static class Limits
{
    /// <summary>A game that starts asks for much at once.</summary>
    const int SecondsAtOnce = 15, Waiting = 500, PlayersAtOneAddress = 50;

    /// <summary>The game says that the server is busy, and asks again.</summary>
    public static readonly ServerAnswer Refused = new(503, JsonSerializer.SerializeToUtf8Bytes(
        new Refusal { StatusCode = ResponseStatusType.Service_Unavailable, ExceptionMsg = "Too many requests" }, WireJson.Options));

    /// <summary>
    /// So many a second, and of each player one after another: nobody can keep all connections to the database busy. Anybody can make up tokens, or accounts, but
    /// not addresses: so these have a limit, too.
    /// </summary>
    public static PartitionedRateLimiter<HttpContext> Of(int perSecond) => PartitionedRateLimiter.CreateChained(
        Each(AddressOf, address => AtMost(perSecond * PlayersAtOneAddress, address)),
        Each(CallerOf, caller => RateLimitPartition.GetConcurrencyLimiter(caller, _ => new() { PermitLimit = 1, QueueLimit = Waiting })),
        Each(CallerOf, caller => AtMost(perSecond, caller)));

    static RateLimitPartition<string> AtMost(int perSecond, string whose) => RateLimitPartition.GetTokenBucketLimiter(whose, _ => new()
    {
        TokenLimit = perSecond * SecondsAtOnce, TokensPerPeriod = perSecond, ReplenishmentPeriod = TimeSpan.FromSeconds(1),
    });

    static PartitionedRateLimiter<HttpContext> Each(Func<HttpContext, string> name, Func<string, RateLimitPartition<string>> limit) =>
        PartitionedRateLimiter.Create<HttpContext, string>(context =>
            HttpMethods.IsGet(context.Request.Method) ? RateLimitPartition.GetNoLimiter("documents") : limit(name(context))); // documents cost next to nothing

    static string AddressOf(HttpContext context) => $"{context.Connection.RemoteIpAddress ?? IPAddress.None}";

    static string CallerOf(HttpContext context) => context.Request.Headers.Authorization is [{ } token] ? token : AddressOf(context);
}
