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
    const int SecondsAtOnce = 15, Waiting = 500;

    /// <summary>The game says that the server is busy, and asks again.</summary>
    public static readonly ServerAnswer Refused = new(503, JsonSerializer.SerializeToUtf8Bytes(
        new Refusal { StatusCode = ResponseStatusType.Service_Unavailable, ExceptionMsg = "Too many requests" }, WireJson.Options));

    /// <summary>So many a second, and of each player one after another: nobody can keep all connections to the database busy.</summary>
    public static PartitionedRateLimiter<HttpContext> Of(int perSecond) => PartitionedRateLimiter.CreateChained(
        Each(caller => RateLimitPartition.GetConcurrencyLimiter(caller, _ => new() { PermitLimit = 1, QueueLimit = Waiting })),
        Each(caller => RateLimitPartition.GetTokenBucketLimiter(caller, _ => new()
        {
            TokenLimit = perSecond * SecondsAtOnce, TokensPerPeriod = perSecond, ReplenishmentPeriod = TimeSpan.FromSeconds(1),
        })));

    static PartitionedRateLimiter<HttpContext> Each(Func<string, RateLimitPartition<string>> limit) => PartitionedRateLimiter.Create<HttpContext, string>(context =>
        HttpMethods.IsGet(context.Request.Method) ? RateLimitPartition.GetNoLimiter("documents") // they cost next to nothing
            : limit(context.Request.Headers.Authorization is [{ } token] ? token : $"{context.Connection.RemoteIpAddress ?? IPAddress.None}"));
}
