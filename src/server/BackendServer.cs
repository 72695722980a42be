using System.Data.Common;
using Kestro.Core;
using Kestro.Server.Administration;
using Kestro.Server.Content;
using Kestro.Server.Identities;
using Kestro.Server.Requests;
using Kestro.Server.Storage;

namespace Kestro.Server;

/// <summary>The live-ops backend: the same rules, wherever requests come from and whatever keeps the state. What has been answered is stored for good.</summary>
public abstract class BackendServer : IDisposable
{
    readonly ServerOptions options;
    readonly SignIns signIns;
    readonly AdministrationDesk administration;
    volatile Pipeline pipeline;

    private protected BackendServer(ServerOptions options, GameContent content)
    {
        this.options = options;
        Clock = new ServerClock(options.Time);
        signIns = new SignIns(options.SignIns, options.Log);
        pipeline = For(content);
        administration = new(this, options, content, changed => pipeline = For(changed));

        Pipeline For(GameContent content) => new(new Configuration(content), Clock, signIns, options);
    }

    public ServerClock Clock { get; }

    public Faults Faults { get; } = new();

    /// <summary>A new way in: carries HTTP requests to this server, whatever host they name.</summary>
    public HttpMessageHandler Handler() => new EmbeddedHandler(this);

    /// <summary>Gives or takes the developer right, with which a player may cheat. False if there is no such player.</summary>
    public Task<bool> SetDeveloper(long playerId, bool developer) =>
        Do(database => database.Run($"update account set developer = {(developer ? 1 : 0)} where id = {playerId}") > 0);

    /// <summary>
    /// Makes somebody an administrator, who may change the configuration from outside, or gives him a new password; without one he is none any more. False if he
    /// wasn't one. Only a salted hash is kept. A password that could be guessed is refused with an <see cref="ArgumentException"/> that says so.
    /// </summary>
    public Task<bool> SetAdministrator(string name, string? password)
    {
        var secret = string.IsNullOrEmpty(password) ? null : Administrators.Secret.Of(password);
        return Do(database => Administrators.Set(database, name, secret));
    }

    /// <summary>
    /// For scripts and developer tools in this process: reads or changes what is kept of a player, with all that a route has at hand.
    /// The game itself only ever sends requests.
    /// </summary>
    public Task<T> Perform<T>(long playerId, Func<Call, T> work) => Do(database => pipeline.Perform(database, playerId, work))!;

    /// <summary>
    /// Clears away what nobody will miss: guests who have caught nothing and don't come back, and what was answered to players who are long gone. For a server
    /// that strangers reach; a game's own has no need.
    /// </summary>
    public async Task Tidy()
    {
        while (await Do(pipeline.Tidy).ConfigureAwait(false)) await Task.Delay(100).ConfigureAwait(false); // others have their turn between
    }

    /// <summary>Whether it can answer, and has room to store what it answers.</summary>
    public async Task<bool> IsWell()
    {
        try
        {
            return await Do(database =>
            {
                database.RequireRoom();
                return true;
            }).ConfigureAwait(false);
        }
        catch (DbException failure)
        {
            options.Log($"[Server] The database isn't well: {failure.Message}");
            return false;
        }
    }

    /// <summary>Finishes what has begun. Later requests find no server.</summary>
    public virtual void Dispose() => signIns.Dispose();

    /// <summary>Does something with a database that nobody else uses meanwhile. Answers the default value when the server is closed.</summary>
    private protected abstract Task<T?> Do<T>(Func<Database, T> work);

    internal Task<T?> Ask<T>(Func<Database, T> work) => Do(work);

    /// <summary>Answers a request; null when there is no answer to be had, as if the connection were lost.</summary>
    /// <param name="inTurn">decides when the work begins that others may have to wait for, if it may at all; without it, that is at once</param>
    internal async Task<ServerAnswer?> Answer(ServerRequest request, Func<Func<Task<ServerAnswer?>>, Task<ServerAnswer?>>? inTurn = null)
    {
        Fault? fault;
        ServerAnswer? answer;
        bool isForDesk = AdministrationDesk.IsAsked(request);
        try
        {
            await administration.LookForUploads().ConfigureAwait(false);
            answer = isForDesk ? null : pipeline.Document(request);
            if (answer?.Status == (int)ResponseStatusType.Not_Found) return answer; // strangers make up paths without end: nothing is kept of them
            fault = Faults.Take(request.Route);
            if (fault?.Kind == FaultKind.Fail) return null;
            if (fault?.Kind == FaultKind.Refuse) return pipeline.Refuse(request.Path, fault.Status, "Refused on demand");
            if (request.IsTooLong) return pipeline.Refuse(request.Path, ResponseStatusType.Bad_Request, "The request is too long");
            if (answer == null && request.IsAboutIdentities)
            {
                // Others may take their time: no request waits for them.
                var meeting = signIns.MeetServices(isBegin: request.Route == nameof(IHostedAccounts.BeginSignIn));
                if (options.AnswersAtOnce) meeting.GetAwaiter().GetResult();
                else await meeting.ConfigureAwait(false);
            }
            answer ??= await (inTurn == null ? Work() : inTurn(Work)).ConfigureAwait(false);
        }
        catch (DbException e)
        {
            options.Log($"[Server] The database gives no answer: {e.Message}");
            return null;
        }
        catch (Exception e)
        {
            options.Log($"[Server] {request.Path} has no answer: {e}");
            return null;
        }
        if (fault?.Kind == FaultKind.Delay) await options.Wait(fault.Time).ConfigureAwait(false);
        return fault?.Kind == FaultKind.LoseAnswer ? null : answer;

        async Task<ServerAnswer?> Work() =>
            isForDesk ? await administration.Answer(request).ConfigureAwait(false) : await Handle(request).ConfigureAwait(false);
    }

    /// <summary>Carries out a route.</summary>
    private protected virtual Task<ServerAnswer?> Handle(ServerRequest request) => Do(database => pipeline.Handle(database, request));
}
