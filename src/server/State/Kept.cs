using System.Data.Common;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>
/// All that is kept of one player, as it lies in the database. Who asks for some of it soon asks for more: it comes together, as it was at one moment.
/// Whoever changes any of it gives it another stamp, so that a server which remembers it can tell whether it still holds.
/// </summary>
sealed class Kept(long player)
{
    const long Unread = -1;

    public readonly long Player = player;

    /// <summary>Texts by their names.</summary>
    public readonly Dictionary<string, string> Documents = [], PublicStatistics = [], PrivateStatistics = [];

    public readonly Dictionary<string, long> Balances = [];

    public readonly List<(long Instance, string Content, string Properties)> Items = [];

    public long Stamp = Unread;

    /// <summary>For the next request, which may change it.</summary>
    public Kept(Kept other) : this(other.Player)
    {
        Documents = new(other.Documents);
        PublicStatistics = new(other.PublicStatistics);
        PrivateStatistics = new(other.PrivateStatistics);
        Balances = new(other.Balances);
        (Items, Stamp) = ([.. other.Items], other.Stamp);
    }

    /// <summary>Whether the question has found anything.</summary>
    public bool IsRead => Stamp != Unread;

    /// <summary>Roughly, in bytes.</summary>
    public int Size => 2 * (Documents.Values.Sum(text => text.Length) + Items.Sum(item => item.Content.Length + item.Properties.Length)
        + PublicStatistics.Concat(PrivateStatistics).Sum(text => Statistics.SizeOf(text.Key, text.Value))) + 4000;

    /// <summary>What fills it.</summary>
    /// <param name="known">what is remembered: if that still holds, there is no answer</param>
    public Question Question(Kept? known = null) => new(
        $"""
        with changed as (select id, stamp from account where id = {Player} and stamp <> {known?.Stamp ?? Unread})
        select 'stamp', '', '', stamp from changed
        union all select 'document', kind, body, 0 from changed join document on account = id
        union all select 'item', content, properties, instance from changed join item on account = id
        union all select 'balance', currency, '', amount from changed join balance on account = id
        union all select access, name, value, 0 from changed join statistic on account = id
        """, Add);

    void Add(DbDataReader row)
    {
        string name = row.GetString(1), text = row.GetString(2);
        switch (row.GetString(0))
        {
            case "stamp": Stamp = row.GetInt64(3); break;
            case "document": Documents.Add(name, text); break;
            case "item": Items.Add((row.GetInt64(3), name, text)); break;
            case "balance": Balances.Add(name, row.GetInt64(3)); break;
            case Statistics.Public: PublicStatistics.Add(name, text); break;
            case Statistics.Private: PrivateStatistics.Add(name, text); break;
        }
    }
}
