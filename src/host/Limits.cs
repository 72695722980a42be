using System.Net;
using System.Text.Json;
using System.Threading.RateLimiting;
using Kestro.Core;
using Kestro.Server.Requests;
using Microsoft.Extensions.Caching.Memory;

namespace Kestro.Host;

/// <summary>
/// How much one caller may ask for. A player is known by a token that the server has answered to, everybody else by his address: who makes tokens up gains
/// nothing.
/// </summary>
sealed class Limits(int perSecond) : IDisposable
{
    /// <summary>A game that starts asks for much at once.</summary>
    const int SecondsAtOnce = 15, Waiting = 500;

    /// <summary>Many may share an address: a house, a school, or all of them if the proxy doesn't tell.</summary>
    const int TurnsOfAddress = 5;
    static readonly MemoryCacheEntryOptions Remembered = new() { SlidingExpiration = TimeSpan.FromHours(1) };

    /// <summary>The game says that the server is busy, and asks again.</summary>
    public static readonly ServerAnswer Refused = new(503, JsonSerializer.SerializeToUtf8Bytes(
        new Refusal { StatusCode = ResponseStatusType.Service_Unavailable, ExceptionMsg = "Too many requests" }, WireJson.Options));

    readonly MemoryCache tokens = new(new MemoryCacheOptions());

    /// <summary>So many a second, and of each player one after another: nobody can keep all connections to the database busy.</summary>
    readonly PartitionedRateLimiter<Caller> turns = PartitionedRateLimiter.CreateChained(
        PartitionedRateLimiter.Create<Caller, Caller>(caller =>
            RateLimitPartition.GetConcurrencyLimiter(caller, _ => new() { PermitLimit = caller.IsPlayer ? 1 : TurnsOfAddress, QueueLimit = Waiting })),
        PartitionedRateLimiter.Create<Caller, Caller>(caller => RateLimitPartition.GetTokenBucketLimiter(caller, _ => new()
        {
            TokenLimit = perSecond * SecondsAtOnce, TokensPerPeriod = perSecond, ReplenishmentPeriod = TimeSpan.FromSeconds(1),
        })));

    /// <summary>Carries out a request when it is the caller's turn.</summary>
    public async Task<ServerAnswer> InTurn(ServerRequest request, IPAddress? address, Func<Task<ServerAnswer>> work)
    {
        if (HttpMethods.IsGet(request.Method)) return await work(); // documents cost next to nothing
        bool isPlayer = request.Token != null && tokens.TryGetValue(request.Token, out _);
        using var turn = await turns.AcquireAsync(isPlayer ? new(request.Token!, true) : new($"{address}", false));
        if (!turn.IsAcquired) return Refused;
        var answer = await work();
        if (answer.Change != null && !isPlayer) tokens.Set(request.Token!, true, Remembered);
        return answer;
    }

    public void Dispose()
    {
        turns.Dispose();
        tokens.Dispose();
    }

    readonly record struct Caller(string Name, bool IsPlayer);
}
