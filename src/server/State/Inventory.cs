using System.Data.Common;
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
    Dictionary<string, long>? balances;

    internal Inventory(Database database, PlayerState player, ICatalogue catalogue) =>
        (this.database, this.player, this.catalogue) = (database, player, catalogue);

    /// <summary>What nobody has asked for yet in this request.</summary>
    internal IEnumerable<Question> Unread()
    {
        if (items == null) yield return UnreadItems();
        if (balances == null) yield return UnreadBalances();
    }

    Question UnreadItems()
    {
        var all = items = [];
        return new($"select instance, content, properties from item where account = {player.Id} order by instance", row => all.Add(Read(row)));
    }

    Question UnreadBalances()
    {
        var all = balances = [];
        return new($"select currency, amount from balance where account = {player.Id}", row => all.Add(row.GetString(0), row.GetInt64(1)));
    }

    List<OwnedItem> Owned
    {
        get
        {
            if (items == null) database.Ask(UnreadItems());
            return items!;
        }
    }

    Dictionary<string, long> Balances
    {
        get
        {
            if (balances == null) database.Ask(UnreadBalances());
            return balances!;
        }
    }

    /// <summary>All owned copies, the oldest first.</summary>
    public List<OwnedItem> Items() => [.. Owned];

    /// <summary>What has come after a change and is still owned.</summary>
    public List<OwnedItem> ItemsSince(long change) =>
        database.Query($"select instance, content, properties from item where account = {player.Id} and added > {change} order by instance", Read);

    /// <summary>That copy; null if the player doesn't own it.</summary>
    public OwnedItem? Find(string contentId, long instanceId) => Owned.Find(item => item.InstanceId == instanceId && item.ContentId == contentId);

    /// <summary>Adds a new copy and answers it. It has the properties of any new item, but for those given.</summary>
    public OwnedItem Give(string contentId, Dictionary<string, string>? properties = null)
    {
        if (!contentId.StartsWith("items.", StringComparison.Ordinal) || catalogue.Find<LiveOpsContents.Content>(contentId) == null)
            throw new BackendException($"There is no item {contentId}", ResponseStatusType.Not_Found);
        var item = new OwnedItem { ContentId = contentId, Properties = new() { ["Level"] = "1", ["MergePoints"] = "0" } };
        foreach (var (name, value) in properties ?? []) item.Properties[name] = value;
        item.InstanceId = database.Value<long>(
            $"""
            insert into item (account, content, properties, added)
            values ({player.Id}, {contentId}, {WireJson.Write(item.Properties)}, {player.NextChange()}) returning instance
            """);
        items?.Add(item);
        return item;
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
        database.Later($"delete from item where instance = {instanceId}", isSure: true);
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
        foreach (var item in batch.Add) Give(item.ContentId, item.Properties);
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
        foreach (string currency in changedBalances)
            database.Later($"insert into balance values ({player.Id}, {currency}, {Balances[currency]}) on conflict (account, currency) do update set amount = excluded.amount");
    }

    static string IdOf(KestroCurrency currency) => $"currency.{currency}";

    static BackendException NotOwned(string contentId, long instanceId) => new($"{contentId} ({instanceId}) isn't yours", ResponseStatusType.Not_Found);

    OwnedItem Read(DbDataReader row)
    {
        string contentId = row.GetString(1);
        return new OwnedItem
        {
            InstanceId = row.GetInt64(0),
            ContentId = contentId,
            Properties = WireJson.Read<Dictionary<string, string>>(row.GetString(2)),
            Deprecated = catalogue.Find<LiveOpsContents.Content>(contentId) == null,
        };
    }
}
