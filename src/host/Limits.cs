using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Threading.RateLimiting;
using Kestro.Core;
using Kestro.Server.Administration;
using Kestro.Server.Requests;
using Microsoft.AspNetCore.Connections;
using Microsoft.Extensions.Caching.Memory;

namespace Kestro.Host;

/// <summary>
/// How much one caller may ask for. A player is known by a token that the server has answered to, whichever of his tokens it is; everybody else by his network.
/// Who makes up tokens or players gains nothing: what they may do at once is limited for the network they share.
/// </summary>
sealed class Limits(int perSecond) : IDisposable
{
    /// <summary>A game that starts asks for much at once.</summary>
    const int SecondsAtOnce = 15;

    /// <summary>
    /// So many requests of one network are worked on at a time; the database has connections for twice as many. Many may share one: a house, a school, or all of
    /// them if the proxy doesn't tell.
    /// </summary>
    const int TurnsOfNetwork = 10;

    /// <summary>In bytes: so much memory is there for the requests of one network, and so much of it an answer may need.</summary>
    const int Room = 100_000_000, RoomOfAnswer = 30_000;

    /// <summary>Each connection is an open file. So many are left for everything else: a server that may open no more of them is lost.</summary>
    const int OtherFiles = 500;

    /// <summary>One of so many networks may take its part of all connections, and leaves the others theirs.</summary>
    const int NetworksAtOnce = 4;

    static readonly MemoryCacheEntryOptions Remembered = new() { SlidingExpiration = TimeSpan.FromHours(1) };

    /// <summary>The game says that the server is busy, and asks again.</summary>
    public static readonly ServerAnswer Refused = new(503, JsonSerializer.SerializeToUtf8Bytes(
        new Refusal { StatusCode = ResponseStatusType.Service_Unavailable, ExceptionMsg = "Too many requests" }, WireJson.Options));

    readonly MemoryCache players = new(new MemoryCacheOptions());

    readonly PartitionedRateLimiter<string> connections = AtOnce(Connections / NetworksAtOnce, mayWait: false), room = AtOnce(Room, mayWait: false);
    readonly PartitionedRateLimiter<string> turnsOfNetwork = AtOnce(TurnsOfNetwork, mayWait: true), turnsOfPlayer = AtOnce(1, mayWait: true);

    readonly PartitionedRateLimiter<string> requests = InTime(perSecond * SecondsAtOnce, TimeSpan.FromSeconds(1) / perSecond);

    /// <summary>
    /// New accounts and sign-ins leave something behind for good, and an administrator's password could be guessed: a school full of beginners at once, and then
    /// one every few seconds.
    /// </summary>
    readonly PartitionedRateLimiter<string> newcomers = InTime(perSecond * SecondsAtOnce, TimeSpan.FromMinutes(2) / perSecond);

    /// <summary>
    /// Who leaves out the game could fish for a week in a minute: two trips at once, and then no faster than somebody who plays on and on. Scripts that may ask
    /// for more may fish faster.
    /// </summary>
    readonly PartitionedRateLimiter<string> matches = InTime(30, TimeSpan.FromMinutes(3) / Math.Max(perSecond, 20));

    /// <summary>So many there can be at a time.</summary>
    public static int Connections { get; } = Math.Max(FilesAllowed() - OtherFiles, 100);

    /// <summary>Who has one IPv6 address has billions of them, but all begin with the same half.</summary>
    public static string NetworkOf(IPAddress? address)
    {
        if (address?.IsIPv4MappedToIPv6 == true) address = address.MapToIPv4();
        return address?.AddressFamily == AddressFamily.InterNetworkV6 ? Convert.ToHexString(address.GetAddressBytes().AsSpan(..8)) : $"{address}";
    }

    /// <summary>Serves a connection, whether anything is ever asked on it or not. It is closed at once if its network has too many.</summary>
    public async Task Connect(ConnectionContext connection, ConnectionDelegate serve)
    {
        using var place = connections.AttemptAcquire(NetworkOf((connection.RemoteEndPoint as IPEndPoint)?.Address));
        if (place.IsAcquired) await serve(connection);
    }

    /// <summary>Memory for a request and its answer, until it is given back. Without it the request isn't even read.</summary>
    /// <param name="length">null if the caller doesn't say</param>
    public RateLimitLease TakeRoom(string network, long? length) =>
        room.AttemptAcquire(network, (int)Math.Min(length ?? ServerRequest.LongestBody, ServerRequest.LongestBody) + RoomOfAnswer);

    /// <summary>Carries out a request when it is the caller's turn.</summary>
    public async Task<ServerAnswer?> InTurn(ServerRequest request, string network, Func<Task<ServerAnswer?>> work)
    {
        request.Player = request.Token == null ? null : players.Get<long?>(request.Token);
        string? player = request.Player == null ? null : $"player {request.Player}";
        using var allowed = requests.AttemptAcquire(player ?? network);
        bool isForDesk = AdministrationDesk.IsAsked(request);
        if (!allowed.IsAcquired || (request.LeavesToken || isForDesk) && !newcomers.AttemptAcquire(network).IsAcquired) return Refused;
        if (player != null && request.EndsMatch && !matches.AttemptAcquire(player).IsAcquired) return Refused;
        if (isForDesk) return await work(); // passwords take long to check: no player waits for that
        using var turn = player == null ? null : await turnsOfPlayer.AcquireAsync(player);
        using var place = await turnsOfNetwork.AcquireAsync(network);
        var answer = await work();
        if (player == null && answer?.Player is { } id) players.Set<long?>(request.Token!, id, Remembered);
        return answer;
    }

    public void Dispose()
    {
        foreach (var limiter in (PartitionedRateLimiter<string>[])[connections, room, turnsOfNetwork, turnsOfPlayer, requests, newcomers, matches]) limiter.Dispose();
        players.Dispose();
    }

    /// <summary>How many files this process may have open, as Linux tells it. Other systems allow more than this, or don't count.</summary>
    static int FilesAllowed()
    {
        const string limits = "/proc/self/limits";
        string? line = File.Exists(limits) ? File.ReadLines(limits).FirstOrDefault(line => line.StartsWith("Max open files", StringComparison.Ordinal)) : null;
        return int.TryParse(line?.Split(' ', StringSplitOptions.RemoveEmptyEntries)[3], CultureInfo.InvariantCulture, out int files) ? files : 10_000;
    }

    static PartitionedRateLimiter<string> AtOnce(int most, bool mayWait) => PartitionedRateLimiter.Create<string, string>(caller =>
        RateLimitPartition.GetConcurrencyLimiter(caller, _ => new() { PermitLimit = most, QueueLimit = mayWait ? int.MaxValue : 0 }));

    static PartitionedRateLimiter<string> InTime(int atOnce, TimeSpan forOneMore) => PartitionedRateLimiter.Create<string, string>(caller =>
        RateLimitPartition.GetTokenBucketLimiter(caller, _ => new() { TokenLimit = atOnce, TokensPerPeriod = 1, ReplenishmentPeriod = forOneMore }));
}
