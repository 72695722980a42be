using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>One player's named texts of one kind of access.</summary>
public sealed class Statistics
{
    public const string Public = "public", Private = "private";

    readonly Database database;
    readonly long player;
    readonly string access;
    Dictionary<string, string>? texts;

    internal Statistics(Database database, long player, string access) => (this.database, this.player, this.access) = (database, player, access);

    /// <summary>What nobody has asked for yet in this request.</summary>
    internal IEnumerable<Question> Unread()
    {
        if (texts != null) yield break;
        var all = texts = [];
        yield return new($"select name, value from statistic where account = {player} and access = {access}", row => all.Add(row.GetString(0), row.GetString(1)));
    }

    Dictionary<string, string> Texts
    {
        get
        {
            if (texts == null) database.Ask([.. Unread()]);
            return texts!;
        }
    }

    public string? this[string name]
    {
        get => Texts.GetValueOrDefault(name);
        set
        {
            if (value == this[name]) return;
            if (value == null) database.Later($"delete from statistic where account = {player} and access = {access} and name = {name}");
            else database.Later($"insert into statistic values ({player}, {access}, {name}, {value}) on conflict (account, access, name) do update set value = excluded.value");
            if (value == null) Texts.Remove(name);
            else Texts[name] = value;
        }
    }

    public Dictionary<string, string> All() => new(Texts);
}
