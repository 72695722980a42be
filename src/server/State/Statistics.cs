using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>One player's named texts of one kind of access.</summary>
public sealed class Statistics
{
    public const string Public = "public", Private = "private";

    readonly Database database;
    readonly long player;
    readonly string access;
    readonly Func<Dictionary<string, string>> texts;

    internal Statistics(Database database, long player, string access, Func<Dictionary<string, string>> texts)
    {
        this.database = database;
        this.player = player;
        this.access = access;
        this.texts = texts;
    }

    internal bool HasChanged { get; private set; }

    Dictionary<string, string> Texts => texts();

    public string? this[string name]
    {
        get => Texts.GetValueOrDefault(name);
        set
        {
            if (value == this[name]) return;
            HasChanged = true;
            if (value == null) database.Later($"delete from statistic where account = {player} and access = {access} and name = {name}");
            else database.Later($"insert into statistic values ({player}, {access}, {name}, {value}) on conflict (account, access, name) do update set value = excluded.value");
            if (value == null) Texts.Remove(name);
            else Texts[name] = value;
        }
    }

    public Dictionary<string, string> All() => new(Texts);

    /// <summary>How much room a text takes, in characters. Short ones need more for their place than for their words.</summary>
    public static int SizeOf(string name, string text) => name.Length + text.Length + 60;
}
