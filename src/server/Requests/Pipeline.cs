using System.Data.Common;
using System.Security.Cryptography;
using System.Text.Json;
using Kestro.Core;
using Kestro.Server.Identities;
using Kestro.Server.State;
using Kestro.Server.Storage;

namespace Kestro.Server.Requests;

/// <summary>
/// What happens to every request, in this order: which route, who is calling, has it been carried out before, may this caller, do it, keep the answer,
/// commit. One request is one transaction. Usable from any thread, each with a database of its own.
/// </summary>
sealed class Pipeline(Configuration configuration, ServerClock clock, SignIns signIns, ServerOptions options)
{
    /// <summary>So many answers of one computer are kept, those of some evenings. To look for more costs a little, and is done now and then.</summary>
    const int AnswersKept = 300, AnswersBetweenLooks = 50;

    /// <summary>In bytes, and more than those of an evening need. Who asks for long answers on purpose would fill the disk.</summary>
    const int RoomForAnswers = 2_000_000;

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
        try
        {
            return Handle(database, request, route, isLook: route.IsLook);
        }
        catch (LookOnlyException)
        {
            return Handle(database, request, route, isLook: false);
        }
    }

    ServerAnswer Handle(Database database, ServerRequest request, Route route, bool isLook)
    {
        long? player = null, change = null;
        try
        {
            database.Begin(isLook);
            if (request.Id?.Length > LongestRequestId) throw new BackendException("The request's id is too long", ResponseStatusType.Bad_Request);
            var now = clock.Now;
            var accounts = new Accounts(database, signIns, now);
            byte[]? token = request.Token == null ? null : Accounts.HashOf(request.Token);
            // Open routes hand out tokens, which are kept nowhere: their answers aren't, either. Who only looks can look again.
            bool isRepeatable = token != null && request.Id != null && !route.IsOpen && !route.IsLook;
            AccountRow? account = null;
            byte[]? body = null;
            Kept? kept = null;
            if (token != null)
            {
                List<Question> first = [accounts.HolderOf(token, hold: !isLook, holder => account = holder)];
                if (isRepeatable) first.Add(EarlierAnswer(token, request, earlier => body = earlier));
                if (request.Player is { } likely && !route.IsOpen) first.Add((kept = new(likely)).Question(request.Kept));
                database.Ask([.. first]);
                if (kept is { IsRead: false }) kept = request.Kept == null ? null : new(request.Kept);
            }
            var call = CallOf(database, account, accounts, now, request.Host, account?.Id == kept?.Player ? kept : null);
            if (account != null)
            {
                (player, change, call.Computer) = (account.Id, account.Change, Convert.ToHexStringLower(token.AsSpan(..8)));
                accounts.Greet(account);
            }
            if (request.FormerAccount != null) call.FormerAccount = accounts.HolderOf(Accounts.HashOf(request.FormerAccount));

            if (body == null)
            {
                if (request.IsAnswerOnly) throw new BackendException("This request was never carried out", ResponseStatusType.Not_Found);
                if (!call.IsSignedIn && !route.IsOpen) throw new BackendException("Sign in first", ResponseStatusType.Unauthorized);
                if (route.IsForDevelopers && !call.IsDeveloper) throw new BackendException("This is for developers", ResponseStatusType.Forbidden);
                int writes = database.Writes;
                body = route.Run(call, request.Body);
                call.Save();
                if (isRepeatable && database.Writes != writes) Keep(database, token!, request, body, now);
            }
            database.Commit();
            return new(200, body) { Player = player, Change = call.IsSignedIn ? call.Player.LatestChange : null, FormerChange = change, Kept = kept };
        }
        catch (BackendException refusal)
        {
            database.Rollback();
            return Refuse(route, refusal.Message, refusal.Status) with { Player = player, Change = change, FormerChange = change };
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
            return Refuse(null, "The server has failed", ResponseStatusType.Internal_Server_Error) with { Player = player, Change = change, FormerChange = change };
        }
    }

    /// <summary>Does what a route could do, in the name of a player.</summary>
    public T Perform<T>(Database database, long player, Func<Call, T> work)
    {
        database.Begin();
        try
        {
            var now = clock.Now;
            var accounts = new Accounts(database, signIns, now);
            var call = CallOf(database, accounts.Take(player) ?? throw new BackendException($"There is no player {player}", ResponseStatusType.Not_Found), accounts, now);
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

    /// <summary>Clears away some of what nobody will miss. False if there is no more.</summary>
    public bool Tidy(Database database) => Absent.Clear(database, new Accounts(database, signIns, clock.Now), configuration.Content.Catalogue, clock.Now);

    Call CallOf(Database database, AccountRow? caller, Accounts accounts, DateTime now, string host = "", Kept? kept = null)
    {
        return new(now, random, configuration, accounts, new Leaderboards(database, now), id => StateOf(accounts.Find(id)), StateOf(caller, kept))
        {
            Host = host, Ids = ids, IsForDevelopers = options.IsForDevelopers, HasLessons = options.HasLessons, ReceiptOf = options.ReceiptOf,
        };

        PlayerState? StateOf(AccountRow? account, Kept? kept = null) => account == null ? null : new(database, configuration.Content.Catalogue, account, kept);
    }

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
    static Question EarlierAnswer(byte[] token, ServerRequest request, Action<byte[]> read) =>
        new($"select body, asked from answer where token = {token} and request = {NameOf(request)}", row =>
    {
        if (!row.GetFieldValue<byte[]>(1).AsSpan().SequenceEqual(SHA256.HashData(request.Body)))
            throw new BackendException("The request's id was used for another request", ResponseStatusType.Bad_Request);
        read(row.GetFieldValue<byte[]>(0));
    });

    /// <summary>The oldest answers make room for new ones: who comes back after weeks can still ask for what the last evening has left unanswered.</summary>
    static void Keep(Database database, byte[] token, ServerRequest request, byte[] body, DateTime now)
    {
        if (Random.Shared.Next(AnswersBetweenLooks) == 0)
            database.Later( // a clock that was ahead has made some that seem to be the newest
                $"""
                delete from answer where token = {token} and request in (
                    select request from (
                        select request, row_number() over latest as place, sum(length(body)) over latest - length(body) as newer
                        from answer where token = {token} window latest as (order by case when given_at > {now.Ticks} then 0 else given_at end desc, request)) as kept
                    where place > {AnswersKept} or newer > {RoomForAnswers})
                """);
        database.Later($"insert into answer values ({token}, {NameOf(request)}, {SHA256.HashData(request.Body)}, {body}, {now.Ticks})");
    }

    static string NameOf(ServerRequest request) => $"{request.Id} {request.Path}";
}
