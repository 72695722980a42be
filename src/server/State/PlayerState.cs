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
    Kept? kept;

    /// <param name="kept">what was read already; null if nothing was</param>
    internal PlayerState(Database database, ICatalogue catalogue, AccountRow account, Kept? kept = null)
    {
        (this.database, this.kept) = (database, kept);
        long id = Id = account.Id;
        LatestChange = changeBefore = account.Change;
        IsDeveloper = account.IsDeveloper;
        Inventory = new Inventory(database, this, catalogue);
        PublicStatistics = new Statistics(database, id, Statistics.Public, () => Kept.PublicStatistics);
        PrivateStatistics = new Statistics(database, id, Statistics.Private, () => Kept.PrivateStatistics);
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
            string? text = Kept.Documents.GetValueOrDefault(typeof(T).Name);
            T value = text == null ? new T() : WireJson.Read<T>(text);
            documents[typeof(T)] = document = new Document(value, () => WireJson.Write(value), text ?? WireJson.Write(value));
        }
        return (T)document.Value;
    }

    internal Kept Kept
    {
        get
        {
            if (kept == null) database.Ask((kept = new(Id)).Question());
            return kept;
        }
    }

    /// <summary>Writes back what has changed. Where somebody else has written since it was read, the request begins anew.</summary>
    internal void Save()
    {
        List<object[]> written = [];
        foreach (var (type, document) in documents)
        {
            if (document.Write() is var text && text == document.Stored) continue;
            written.Add([Id, type.Name, text]);
            Kept.Documents[type.Name] = text;
        }
        if (written.Count == 0 && LatestChange == changeBefore && !PublicStatistics.HasChanged && !PrivateStatistics.HasChanged) return;
        long before = Kept.Stamp;
        Kept.Stamp = Random.Shared.NextInt64(); // no counter: a database that was set back would come to the same number with something else
        database.Later($"update account set change = change + {LatestChange - changeBefore}, stamp = {Kept.Stamp} where id = {Id} and stamp = {before}", rows: 1);
        if (LatestChange != changeBefore) Inventory.Save();
        if (written.Count > 0) database.Later(Database.ForEach("insert into document values * on conflict (account, kind) do update set body = excluded.body", written));
    }

    /// <summary>The number under which this request's changes of items and balances go.</summary>
    internal long NextChange() => LatestChange = changeBefore + 1;

    sealed record Document(object Value, Func<string> Write, string Stored);
}
