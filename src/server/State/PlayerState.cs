using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>
/// All that the server keeps of one player. Documents are read once in a request and written back at its end if they have changed,
/// so a route just changes them; if it refuses, nothing of it stays.
/// </summary>
public sealed class PlayerState
{
    readonly Database database;
    readonly Dictionary<Type, Document> documents = [];
    readonly long changeBefore;

    internal PlayerState(Database database, ICatalogue catalogue, long id, long change)
    {
        this.database = database;
        Id = id;
        LatestChange = changeBefore = change;
        Inventory = new Inventory(database, this, catalogue);
        PublicStatistics = new Statistics(database, id, Statistics.Public);
        PrivateStatistics = new Statistics(database, id, Statistics.Private);
    }

    public long Id { get; }

    /// <summary>The number of the latest change of items or balances.</summary>
    public long LatestChange { get; private set; }

    public Inventory Inventory { get; }

    /// <summary>What the player's game writes for itself, and others may read.</summary>
    public Statistics PublicStatistics { get; }

    /// <summary>What only the server writes.</summary>
    public Statistics PrivateStatistics { get; }

    /// <summary>
    /// The player's document of this kind, a new one if there is none yet; always the same object in one request.
    /// It is kept under the name of its class: no two kinds may share one, and who renames the class moves the rows.
    /// </summary>
    public T Get<T>() where T : class, new()
    {
        if (!documents.TryGetValue(typeof(T), out var document))
        {
            string? stored = database.Value<string>($"select body from document where account = {Id} and kind = {typeof(T).Name}");
            T value = stored == null ? new T() : WireJson.Read<T>(stored);
            documents[typeof(T)] = document = new Document(value, () => WireJson.Write(value), stored ?? WireJson.Write(value));
        }
        return (T)document.Value;
    }

    /// <summary>Writes back what has changed. Where somebody else has written since it was read, the request begins anew.</summary>
    internal void Save()
    {
        foreach (var (type, document) in documents)
        {
            if (document.Write() is var text && text == document.Stored) continue;
            int written = database.Run(
                $"""
                insert into document values ({Id}, {type.Name}, {text})
                on conflict (account, kind) do update set body = excluded.body where document.body = {document.Stored}
                """);
            if (written == 0) throw new OvertakenException();
        }
    }

    /// <summary>The number under which this request's changes of items and balances go.</summary>
    internal long NextChange()
    {
        LatestChange = changeBefore + 1;
        database.Run($"update account set change = {LatestChange} where id = {Id}");
        return LatestChange;
    }

    sealed record Document(object Value, Func<string> Write, string Stored);
}
