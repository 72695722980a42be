using System.Threading.Channels;
using Kestro.Core;
using Kestro.Server.Content;
using Kestro.Server.Identities;
using Kestro.Server.Requests;
using Kestro.Server.State;
using Kestro.Server.Storage;

namespace Kestro.Server;

/// <summary>
/// The live-ops backend inside the game's process. Requests come in over <see cref="Handler"/> from any thread and are carried out one after
/// another, off the caller's thread. What has been answered is on the disk.
/// </summary>
public sealed class EmbeddedServer : IDisposable
{
    readonly Action<string> log;
    readonly ServerOptions options;
    readonly Lock atOnce = new();
    readonly DataFolder folder;
    readonly SignIns signIns;
    readonly Pipeline pipeline;
    readonly Channel<Action> work = Channel.CreateUnbounded<Action>(new() { SingleReader = true });
    readonly Task worker;

    /// <summary>Throws a <see cref="StorageException"/> whose message is for the player if the folder can't be used.</summary>
    public EmbeddedServer(ServerOptions options, GameContent content)
    {
        this.options = options;
        log = options.Log;
        Clock = new ServerClock(options.Time);
        folder = new DataFolder(options.Folder, Clock.Now, log);
        if (SetAside != null) log($"[Server] The saved progress couldn't be read. It was put into {SetAside}.");
        if (RestoredFrom != null) log($"[Server] It goes on with a copy from {RestoredFrom:u}.");
        signIns = new SignIns(options.SignIns, log);
        pipeline = new Pipeline(folder.Database, new Configuration(content), Clock, signIns, options);
        worker = Task.Run(Work);
    }

    /// <summary>Where saved progress was put that couldn't be read, so that the game can tell; null if all was well.</summary>
    public string? SetAside => folder.SetAside;

    /// <summary>From when the progress is that took the place of what couldn't be read, UTC; null if there was no need or no copy.</summary>
    public DateTime? RestoredFrom => folder.RestoredFrom;

    public ServerClock Clock { get; }

    public Faults Faults { get; } = new();

    /// <summary>A new way in: carries HTTP requests to this server, whatever host they name.</summary>
    public HttpMessageHandler Handler() => new EmbeddedHandler(this);

    /// <summary>A way in over HTTP for other programs on this machine, open until it is disposed.</summary>
    public IDisposable Listen(int port) => new LoopbackListener(this, port);

    /// <summary>Gives or takes the developer right, with which a player may cheat.</summary>
    public Task SetDeveloper(long playerId, bool developer) =>
        Do(() => folder.Database.Run($"update account set developer = {developer} where id = {playerId}"));

    /// <summary>
    /// For scripts and developer tools in this process: reads or changes what is kept of a player, with all that a route has at hand.
    /// The game itself only ever sends requests.
    /// </summary>
    public Task<T> Perform<T>(long playerId, Func<Call, T> work) => Do(() => pipeline.Perform(playerId, work))!;

    /// <summary>Finishes what has begun and closes the database. Later requests find no server.</summary>
    public void Dispose()
    {
        if (!work.Writer.TryComplete()) return;
        worker.Wait();
        folder.Dispose();
        signIns.Dispose();
    }

    /// <summary>Answers a request; null when there is no answer to be had, as if the connection were lost.</summary>
    internal async Task<ServerAnswer?> Answer(ServerRequest request)
    {
        var fault = Faults.Take(request.Route);
        if (fault?.Kind == FaultKind.Fail) return null;
        if (fault?.Kind == FaultKind.Refuse) return pipeline.Refuse(request.Path, fault.Status, "Refused on demand");
        if (request.IsTooLong) return pipeline.Refuse(request.Path, ResponseStatusType.Bad_Request, "The request is too long");
        if (request.Route == nameof(IHostedAccounts.BeginSignIn)) await signIns.MeetServices().ConfigureAwait(false); // others may take their time: no request waits for them
        ServerAnswer? answer;
        try
        {
            answer = await Do(() =>
            {
                var handled = pipeline.Handle(request);
                folder.KeepCopyIfDue(Clock.Now);
                return handled;
            }).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            log($"[Server] {request.Path} has no answer: {e}");
            return null;
        }
        if (fault?.Kind == FaultKind.Delay) await options.Wait(fault.Time).ConfigureAwait(false);
        return fault?.Kind == FaultKind.LoseAnswer ? null : answer;
    }

    async Task Work()
    {
        await foreach (var next in work.Reader.ReadAllAsync().ConfigureAwait(false)) next();
    }

    /// <summary>Has the worker do something. Answers the default value when the server is closed.</summary>
    Task<T?> Do<T>(Func<T> what)
    {
        if (options.AnswersAtOnce)
        {
            lock (atOnce) return worker.IsCompleted ? Task.FromResult<T?>(default) : Task.FromResult<T?>(what());
        }
        var done = new TaskCompletionSource<T?>(TaskCreationOptions.RunContinuationsAsynchronously);
        bool taken = work.Writer.TryWrite(() =>
        {
            try
            {
                done.SetResult(what());
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        if (!taken) done.SetResult(default);
        return done.Task;
    }
}
