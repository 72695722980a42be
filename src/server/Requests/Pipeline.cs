using System.Data.Common;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestro.Core;
using Kestro.Server.Identities;
using Kestro.Server.Player;
using Kestro.Server.State;
using Kestro.Server.Storage;

namespace Kestro.Server.Requests;

/// <summary>
/// What happens to every request, in this order: which route, who is calling, has it been carried out before, may this caller, do it, keep the answer,
/// commit. One request is one transaction. Usable from any thread, each with a database of its own.
/// </summary>
sealed class Pipeline(Configuration configuration, ServerClock clock, SignIns signIns, ServerOptions options)
{
    static readonly TimeSpan AnswersAreKept = TimeSpan.FromDays(1);
    const int LongestRequestId = 64;
    const string UniqueViolation = "23505";

    readonly Routes routes = new();
    readonly Random random = options.Seed is { } seed ? new Random(seed) : SecureRandom.Source;
    readonly Random ids = options.Seed is { } seed ? new Random(~seed) : SecureRandom.Source;
    readonly string prefix = $"/basic/{options.CustomerId}.{options.RealmId}.";

    /// <summary>What needs no database: a configuration document, or that there is nothing. Null for a route.</summary>
    public ServerAnswer? Document(ServerRequest request) =>
        request.Method == "GET" && configuration.Find(request.Path) is { } document ? new(200, document)
        : request.Method == "POST" && Find(request.Path) != null ? null
        : Refuse(null, $"There is nothing at {request.Path}", ResponseStatusType.Not_Found);

    /// <summary>Carries out a route. What another request has come between is undone and thrown: it can begin anew.</summary>
    public ServerAnswer Handle(Database database, ServerRequest request)
    {
        var route = Find(request.Path)!;
        long? player = null, change = null;
        try
        {
            database.Begin();
            if (request.Id?.Length > LongestRequestId) throw new BackendException("The request's id is too long", ResponseStatusType.Bad_Request);
            var now = clock.Now;
            var accounts = new Accounts(database, signIns, now);
            byte[]? token = request.Token == null ? null : Accounts.HashOf(request.Token);
            var call = CallOf(database, token == null ? null : accounts.HolderOf(token), accounts, now, request.Host);
            if (call.IsSignedIn) (player, change, call.Computer) = (call.Player.Id, call.Player.LatestChange, Convert.ToHexStringLower(token.AsSpan(..8)));
            if (request.FormerAccount != null) call.FormerAccount = accounts.HolderOf(Accounts.HashOf(request.FormerAccount));

            // Open routes hand out tokens, which are kept nowhere: their answers aren't, either.
            byte[]? repeatable = request.Id == null || route.IsOpen ? null : token;
            byte[]? body = repeatable == null ? null : Remember(database, repeatable, request);
            if (body == null)
            {
                if (request.IsAnswerOnly) throw new BackendException("This request was never carried out", ResponseStatusType.Not_Found);
                if (!call.IsSignedIn && !route.IsOpen) throw new BackendException("Sign in first", ResponseStatusType.Unauthorized);
                if (route.IsForDevelopers && !call.IsDeveloper) throw new BackendException("This is for developers", ResponseStatusType.Forbidden);
                int writes = database.Writes;
                body = route.Run(call, request.Body);
                call.Save();
                if (repeatable != null && database.Writes != writes) Keep(database, repeatable, request, body, now);
            }
            database.Commit();
            return new(200, body) { Player = player, Change = call.IsSignedIn ? call.Player.LatestChange : null };
        }
        catch (BackendException refusal)
        {
            database.Rollback();
            return Refuse(route, refusal.Message, refusal.Status) with { Player = player, Change = change };
        }
        catch (DbException failure) when (failure.IsTransient || failure.SqlState == UniqueViolation)
        {
            database.Rollback();
            throw;
        }
        catch (Exception failure)
        {
            options.Log($"[Server] {request.Path} failed: {failure}");
            database.Rollback();
            return Refuse(null, "The server has failed", ResponseStatusType.Internal_Server_Error) with { Player = player, Change = change };
        }
    }

    /// <summary>Does what a route could do, in the name of a player.</summary>
    public T Perform<T>(Database database, long player, Func<Call, T> work)
    {
        database.Begin();
        try
        {
            var now = clock.Now;
            var call = CallOf(database, player, new Accounts(database, signIns, now), now);
            T result = work(call);
            call.Save();
            database.Commit();
            return result;
        }
        catch
        {
            database.Rollback();
            throw;
        }
    }

    Call CallOf(Database database, long? caller, Accounts accounts, DateTime now, string host = "") =>
        new(now, random, configuration, accounts, new Leaderboards(database, now), id => Load(database, id, isCaller: id == caller), caller)
        {
            Host = host, Ids = ids, IsForDevelopers = options.IsForDevelopers, HasLessons = options.HasLessons, ReceiptOf = options.ReceiptOf,
        };

    PlayerState? Load(Database database, long id, bool isCaller) =>
        (isCaller ? database.Reserve(id) : database.ChangeOf(id)) is { } change ? new PlayerState(database, configuration.Content.Catalogue, id, change) : null;

    /// <summary>The answer that says no: in the route's envelope if it has one, else as an HTTP status.</summary>
    public ServerAnswer Refuse(string path, ResponseStatusType status, string message) => Refuse(Find(path), message, status);

    static ServerAnswer Refuse(Route? route, string message, ResponseStatusType status) =>
        route is { HasEnvelope: true }
            ? new(200, JsonSerializer.SerializeToUtf8Bytes(new BackendResponse<object>(message, status), WireJson.Options))
            : new((int)status is >= 400 and < 600 ? (int)status : 400,
                JsonSerializer.SerializeToUtf8Bytes(new Refusal { StatusCode = status, ExceptionMsg = message }, WireJson.Options));

    Route? Find(string path) =>
        path.StartsWith(prefix, StringComparison.Ordinal) && path[prefix.Length..].Split('/') is [var service, var name] ? routes.Find(service, name) : null;

    /// <summary>The answer that this very request has had, if its effect was committed.</summary>
    static byte[]? Remember(Database database, byte[] token, ServerRequest request)
    {
        var answers = database.Query(
            $"select body, asked from answer where token = {token} and request = {NameOf(request)}",
            row => (Body: row.GetFieldValue<byte[]>(0), Asked: row.GetFieldValue<byte[]>(1)));
        if (answers is not [var answer]) return null;
        if (answer.Asked.AsSpan().SequenceEqual(SHA256.HashData(request.Body))) return answer.Body;
        throw new BackendException("The request's id was used for another request", ResponseStatusType.Bad_Request);
    }

    /// <summary>Old answers go by the age of the player's latest one: who comes back after weeks can still ask for what the last evening has left unanswered.</summary>
    static void Keep(Database database, byte[] token, ServerRequest request, byte[] body, DateTime now)
    {
        if (request.Route == nameof(PlayerRoutes.Login))
            database.Run(
                $"""
                delete from answer where token = {token}
                    and given_at < (select max(given_at) from answer where token = {token} and given_at <= {now.Ticks}) - {AnswersAreKept.Ticks}
                """);
        database.Run($"insert into answer values ({token}, {NameOf(request)}, {SHA256.HashData(request.Body)}, {body}, {now.Ticks})");
    }

    static string NameOf(ServerRequest request) => $"{request.Id} {request.Path}";
}
