using System.Collections.Concurrent;
using Kestro.Server;
using Kestro.Server.Content;
using Kestro.Server.Requests;
using Kestro.Server.State;
using Kestro.Server.Storage;
using Microsoft.Extensions.Caching.Memory;
using Npgsql;

namespace Kestro.Host;

/// <summary>
/// The backend for many players at once, on a database that it may share with other processes like it. Requests of one player are carried out one after
/// another, whichever process they reach; those of different players side by side.
/// </summary>
public sealed class SharedServer : BackendServer
{
    /// <summary>
    /// What holds unless the address of the database says otherwise. A server that has vanished in the middle of a request mustn't keep its player waiting. All
    /// statements find a few rows by an index, and are planned once: otherwise what was planned while a table was small would go on reading all of it.
    /// </summary>
    const string Defaults = "Application Name=kestro-server;Maximum Pool Size=20;Command Timeout=10;Timeout=10;Max Auto Prepare=200;Auto Prepare Min Usages=2;"
        + "Options=-c idle_in_transaction_session_timeout=10s -c plan_cache_mode=force_generic_plan -c jit=off"
        + " -c enable_seqscan=off -c enable_bitmapscan=off -c enable_hashjoin=off -c enable_mergejoin=off;";
    const int Attempts = 20;
    const long BytesRemembered = 300_000_000;

    readonly NpgsqlDataSource source;
    readonly SemaphoreSlim free;

    /// <summary>Open connections, each with the statements that it has prepared; the last one used goes on.</summary>
    readonly ConcurrentStack<PostgresDatabase> idle = [];

    /// <summary>
    /// What is kept of those who were here a moment ago. The database is asked each time whether it still holds: others may have changed it, at other processes, too.
    /// </summary>
    readonly MemoryCache remembered = new(new MemoryCacheOptions { SizeLimit = BytesRemembered });

    /// <param name="options">Its folder isn't used.</param>
    /// <param name="database">where it is, such as "Host=localhost;Database=kestro;Username=kestro"</param>
    public SharedServer(ServerOptions options, GameContent content, string database) : base(options, content)
    {
        var address = new NpgsqlConnectionStringBuilder(Defaults + database);
        free = new(address.MaxPoolSize);
        ThreadPool.GetMinThreads(out int workers, out int ports);
        ThreadPool.SetMinThreads(workers + address.MaxPoolSize, ports); // whoever waits for the database keeps a thread
        source = NpgsqlDataSource.Create(address);
        // there may be much to change
        var patient = new NpgsqlConnection(new NpgsqlConnectionStringBuilder(address.ConnectionString) { CommandTimeout = 0, Pooling = false }.ConnectionString);
        using var first = new PostgresDatabase(patient);
        patient.Open();
        first.Run($"select pg_advisory_lock(0)"); // others that start just now wait
        Migrations.Run(first, $"{address.Host}/{address.Database}");
        first.Run($"select pg_advisory_unlock(0)");
    }

    void Close()
    {
        while (idle.TryPop(out var database)) database.Dispose();
    }

    public override void Dispose()
    {
        Close();
        source.Dispose();
        free.Dispose();
        remembered.Dispose();
        base.Dispose();
    }

    private protected override async Task<ServerAnswer?> Handle(ServerRequest request)
    {
        request.Kept = request.Player is { } player ? remembered.Get<Kept>(player) : null;
        var answer = await base.Handle(request).ConfigureAwait(false);
        if (answer?.Kept is { } kept) remembered.Set(kept.Player, kept, new MemoryCacheEntryOptions { Size = kept.Size, SlidingExpiration = TimeSpan.FromMinutes(10) });
        return answer;
    }

    private protected override async Task<T?> Do<T>(Func<Database, T> work) where T : default
    {
        await free.WaitAsync().ConfigureAwait(false);
        try
        {
            for (int attempt = 1; ; attempt++)
            {
                if (!idle.TryPop(out var database)) database = new(source.OpenConnection());
                try
                {
                    return work(database);
                }
                catch (Exception overtaken) when (attempt < Attempts && WasOvertaken(overtaken))
                {
                    await Task.Delay(Random.Shared.Next(5 * attempt)).ConfigureAwait(false);
                }
                finally
                {
                    idle.Push(database);
                    if (!database.IsOpen) Close(); // the others are lost as well
                }
            }
        }
        finally
        {
            free.Release();
        }
    }

    /// <summary>Nothing of it was stored, and the next attempt sees what was in its way. After a lost connection nobody knows: the game asks again.</summary>
    static bool WasOvertaken(Exception failure) => failure is OvertakenException
        or PostgresException { SqlState: PostgresErrorCodes.SerializationFailure or PostgresErrorCodes.DeadlockDetected or PostgresErrorCodes.UniqueViolation };
}
