using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>One player's named texts of one kind of access.</summary>
public sealed class Statistics
{
    public const string Public = "public", Private = "private";

    readonly Database database;
    readonly long player;
    readonly string access;

    internal Statistics(Database database, long player, string access) => (this.database, this.player, this.access) = (database, player, access);

    public string? this[string name]
    {
        get => database.Value<string>($"select value from statistic where account = {player} and access = {access} and name = {name}");
        set
        {
            if (value == null) database.Run($"delete from statistic where account = {player} and access = {access} and name = {name}");
            else database.Run($"insert into statistic values ({player}, {access}, {name}, {value}) on conflict (account, access, name) do update set value = excluded.value");
        }
    }

    public Dictionary<string, string> All() =>
        database.Query($"select name, value from statistic where account = {player} and access = {access}", row => (row.GetString(0), row.GetString(1)))
            .ToDictionary(pair => pair.Item1, pair => pair.Item2);
}
