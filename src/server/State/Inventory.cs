using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>What a player owns. No balance falls below 0.</summary>
public sealed class Inventory
{
    static readonly Dictionary<string, KestroCurrency> Currencies = Enum.GetValues<KestroCurrency>().ToDictionary(IdOf);

    readonly Database database;
    readonly PlayerState player;
    readonly ICatalogue catalogue;
    readonly HashSet<string> changedBalances = [];
    List<OwnedItem>? items;

    internal Inventory(Database database, PlayerState player, ICatalogue catalogue) =>
        (this.database, this.player, this.catalogue) = (database, player, catalogue);

    List<OwnedItem> Owned => items ??= [.. player.Kept.Items.OrderBy(item => item.Instance).Select(item => Read(item.Instance, item.Content, item.Properties))];

    Dictionary<string, long> Balances => player.Kept.Balances;

    /// <summary>All owned copies, the oldest first.</summary>
    public List<OwnedItem> Items() => [.. Owned];

    /// <summary>What has come after a change and is still owned.</summary>
    public List<OwnedItem> ItemsSince(long change) =>
        database.Query($"select instance, content, properties from item where account = {player.Id} and added > {change} order by instance",
            row => Read(row.GetInt64(0), row.GetString(1), row.GetString(2)));

    /// <summary>That copy; null if the player doesn't own it.</summary>
    public OwnedItem? Find(string contentId, long instanceId) => Owned.Find(item => item.InstanceId == instanceId && item.ContentId == contentId);

    /// <summary>Adds a new copy and answers it. It has the properties of any new item, but for those given.</summary>
    public OwnedItem Give(string contentId, Dictionary<string, string>? properties = null) => Give([(contentId, properties)])[0];

    /// <summary>Adds a new copy of each, in this order.</summary>
    public List<OwnedItem> Give(IEnumerable<(string ContentId, Dictionary<string, string>? Properties)> things)
    {
        var given = things.Select(thing =>
        {
            if (!thing.ContentId.StartsWith("items.", StringComparison.Ordinal) || catalogue.Find<LiveOpsContents.Content>(thing.ContentId) == null)
                throw new BackendException($"There is no item {thing.ContentId}", ResponseStatusType.Not_Found);
            var item = new OwnedItem { ContentId = thing.ContentId, Properties = new() { ["Level"] = "1", ["MergePoints"] = "0" } };
            foreach (var (name, value) in thing.Properties ?? []) item.Properties[name] = value;
            return item;
        }).ToList();
        if (given.Count == 0) return given;
        var owned = Owned; // as it was before
        long change = player.NextChange();
        var instances = database.Change(
            Database.ForEach("insert into item (account, content, properties, added) values * returning instance",
                given.ConvertAll(item => new object[] { player.Id, item.ContentId, WireJson.Write(item.Properties), change })),
            row => row.GetInt64(0));
        foreach (var (item, instance) in given.Zip(instances.Order())) item.InstanceId = instance;
        owned.AddRange(given);
        return given;
    }

    /// <summary>Sets some properties of an owned copy; the others stay.</summary>
    public void Change(string contentId, long instanceId, Dictionary<string, string> properties)
    {
        var item = Find(contentId, instanceId) ?? throw NotOwned(contentId, instanceId);
        foreach (var (name, value) in properties) item.Properties[name] = value;
        player.NextChange();
        database.Later($"update item set properties = {WireJson.Write(item.Properties)} where instance = {instanceId}");
    }

    /// <summary>Takes a copy away, and its badge: nobody could ever look at it.</summary>
    public void Take(string contentId, long instanceId)
    {
        Owned.Remove(Find(contentId, instanceId) ?? throw NotOwned(contentId, instanceId));
        database.Later($"delete from item where instance = {instanceId}", rows: 1);
        player.Get<NotificationListDto>().Items.RemoveAll(badge => badge.InstanceId == instanceId);
        player.NextChange();
    }

    public long Balance(KestroCurrency currency) => Balance(IdOf(currency));

    /// <summary>The balance of a currency id, such as "currency.Soft"; 0 for one never held.</summary>
    public long Balance(string currencyId) => Balances.GetValueOrDefault(currencyId);

    public void Earn(KestroCurrency currency, long amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        ChangeBalance(IdOf(currency), amount);
    }

    /// <summary>Takes from a balance. Refused with <see cref="ResponseStatusType.No_Currency"/> if there is too little.</summary>
    public void Pay(KestroCurrency currency, long amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        ChangeBalance(IdOf(currency), -amount);
    }

    /// <summary>Applies the batch. A part that can't be had is refused, and with the request all the others go.</summary>
    public void Apply(InventoryBatch batch)
    {
        Give(batch.Add.Select(item => (item.ContentId, (Dictionary<string, string>?)item.Properties)));
        foreach (var item in batch.Change) Change(item.ContentId, item.InstanceId, item.Properties);
        foreach (var item in batch.Delete) Take(item.ContentId, item.InstanceId);
        foreach (var change in batch.Currencies) ChangeBalance(change.CurrencyId, change.Amount);
    }

    void ChangeBalance(string currencyId, long amount)
    {
        if (amount == 0) return;
        if (!Currencies.TryGetValue(currencyId, out var currency))
            throw new BackendException($"There is no currency {currencyId}", ResponseStatusType.Not_Found);
        long balance = Balance(currencyId);
        if (amount < -balance) throw new BackendException($"{currency} cannot be less than 0", ResponseStatusType.No_Currency);
        // The game counts with 32 bits: more would come out as a debt there.
        balance = Math.Min(balance, int.MaxValue - Math.Max(amount, 0)) + amount;
        player.NextChange();
        Balances[currencyId] = balance;
        changedBalances.Add(currencyId);
    }

    internal void Save()
    {
        if (items != null) // else they are as they were
        {
            player.Kept.Items.Clear();
            player.Kept.Items.AddRange(items.Select(item => (item.InstanceId, item.ContentId, WireJson.Write(item.Properties))));
        }
        foreach (string currency in changedBalances)
            database.Later($"insert into balance values ({player.Id}, {currency}, {Balances[currency]}) on conflict (account, currency) do update set amount = excluded.amount");
    }

    static string IdOf(KestroCurrency currency) => $"currency.{currency}";

    static BackendException NotOwned(string contentId, long instanceId) => new($"{contentId} ({instanceId}) isn't yours", ResponseStatusType.Not_Found);

    OwnedItem Read(long instance, string contentId, string properties) => new()
    {
        InstanceId = instance,
        ContentId = contentId,
        Properties = WireJson.Read<Dictionary<string, string>>(properties),
        Deprecated = catalogue.Find<LiveOpsContents.Content>(contentId) == null,
    };
}
