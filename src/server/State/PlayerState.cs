using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>
/// All that the server keeps of one player. It is read once in a request, and documents are written back at its end if they have changed, so a route just
/// changes them; if it refuses, nothing of it stays.
/// </summary>
public sealed class PlayerState
{
    readonly Database database;
    readonly Dictionary<Type, Document> documents = [];
    readonly long changeBefore;
    Dictionary<string, string>? stored;

    internal PlayerState(Database database, ICatalogue catalogue, AccountRow account)
    {
        this.database = database;
        long id = Id = account.Id;
        LatestChange = changeBefore = account.Change;
        IsDeveloper = account.IsDeveloper;
        Inventory = new Inventory(database, this, catalogue);
        PublicStatistics = new Statistics(database, id, Statistics.Public);
        PrivateStatistics = new Statistics(database, id, Statistics.Private);
    }

    public long Id { get; }

    /// <summary>Whether the player has the right to cheat, which nobody has by default.</summary>
    public bool IsDeveloper { get; }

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
            string? text = (stored ??= ReadAll()).GetValueOrDefault(typeof(T).Name);
            T value = text == null ? new T() : WireJson.Read<T>(text);
            documents[typeof(T)] = document = new Document(value, () => WireJson.Write(value), text ?? WireJson.Write(value));
        }
        return (T)document.Value;
    }

    /// <summary>The texts of all documents. Who asks for one soon asks for others and for what the player owns: all of it comes together.</summary>
    Dictionary<string, string> ReadAll()
    {
        var texts = new Dictionary<string, string>();
        database.Ask(
        [
            new($"select kind, body from document where account = {Id}", row => texts.Add(row.GetString(0), row.GetString(1))),
            .. Inventory.Unread(), .. PublicStatistics.Unread(), .. PrivateStatistics.Unread(),
        ]);
        return texts;
    }

    /// <summary>Writes back what has changed. Where somebody else has written since it was read, the request begins anew.</summary>
    internal void Save()
    {
        if (LatestChange != changeBefore) database.Later($"update account set change = {LatestChange} where id = {Id}");
        Inventory.Save();
        foreach (var (type, document) in documents)
        {
            if (document.Write() is var text && text == document.Stored) continue;
            database.Later(
                $"""
                insert into document values ({Id}, {type.Name}, {text})
                on conflict (account, kind) do update set body = excluded.body where document.body = {document.Stored}
                """, isSure: true);
        }
    }

    /// <summary>The number under which this request's changes of items and balances go.</summary>
    internal long NextChange() => LatestChange = changeBefore + 1;

    sealed record Document(object Value, Func<string> Write, string Stored);
}
