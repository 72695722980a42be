using System.Threading.Channels;
using Kestro.Server.Content;
using Kestro.Server.Storage;

namespace Kestro.Server;

/// <summary>
/// The backend with a folder of its own, as each game brings it. Requests come in from any thread and are carried out one after another, off the caller's
/// thread. What has been answered is on the disk.
/// </summary>
public sealed class EmbeddedServer : BackendServer
{
    readonly ServerOptions options;
    readonly Lock atOnce = new();
    readonly DataFolder folder;
    readonly Channel<Action> work = Channel.CreateUnbounded<Action>(new() { SingleReader = true });
    readonly Task worker;

    /// <summary>Throws a <see cref="StorageException"/> whose message is for the player if the folder can't be used.</summary>
    public EmbeddedServer(ServerOptions options, GameContent content) : base(options, content)
    {
        this.options = options;
        folder = new DataFolder(options.Folder, Clock.Now, options.Log);
        if (SetAside != null) options.Log($"[Server] The saved progress couldn't be read. It was put into {SetAside}.");
        if (RestoredFrom != null) options.Log($"[Server] It goes on with a copy from {RestoredFrom:u}.");
        worker = Task.Run(Work);
    }

    /// <summary>Where saved progress was put that couldn't be read, so that the game can tell; null if all was well.</summary>
    public string? SetAside => folder.SetAside;

    /// <summary>From when the progress is that took the place of what couldn't be read, UTC; null if there was no need or no copy.</summary>
    public DateTime? RestoredFrom => folder.RestoredFrom;

    /// <summary>The folder, if there is no room left on its disk: then nothing new can be kept.</summary>
    public string? FullFolder => folder.IsFull ? options.Folder : null;

    public override void Dispose()
    {
        if (!work.Writer.TryComplete()) return;
        worker.Wait();
        folder.Dispose();
        base.Dispose();
    }

    async Task Work()
    {
        await foreach (var next in work.Reader.ReadAllAsync().ConfigureAwait(false)) next();
    }

    private protected override Task<T?> Do<T>(Func<Database, T> what) where T : default
    {
        if (options.AnswersAtOnce)
        {
            lock (atOnce) return worker.IsCompleted ? Task.FromResult<T?>(default) : Task.FromResult<T?>(Now());
        }
        var done = new TaskCompletionSource<T?>(TaskCreationOptions.RunContinuationsAsynchronously);
        bool taken = work.Writer.TryWrite(() =>
        {
            try
            {
                done.SetResult(Now());
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        if (!taken) done.SetResult(default);
        return done.Task;

        T Now()
        {
            T done = what(folder.Database);
            folder.KeepCopyIfDue(Clock.Now);
            return done;
        }
    }
}
