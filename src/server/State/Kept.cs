using System.Data.Common;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>All that is kept of one player, as it lies in the database. Who asks for some of it soon asks for more: it comes together, as it was at one moment.</summary>
sealed class Kept
{
    /// <summary>Texts by their names.</summary>
    public readonly Dictionary<string, string> Documents = [], PublicStatistics = [], PrivateStatistics = [];

    public readonly Dictionary<string, long> Balances = [];

    public readonly List<(long Instance, string Content, string Properties)> Items = [];

    /// <summary>What fills it.</summary>
    public Question Of(long player) => new(
        $"""
        select 'document', kind, body, 0 from document where account = {player}
        union all select 'item', content, properties, instance from item where account = {player}
        union all select 'balance', currency, '', amount from balance where account = {player}
        union all select access, name, value, 0 from statistic where account = {player}
        """, Add);

    void Add(DbDataReader row)
    {
        string name = row.GetString(1), text = row.GetString(2);
        switch (row.GetString(0))
        {
            case "document": Documents.Add(name, text); break;
            case "item": Items.Add((row.GetInt64(3), name, text)); break;
            case "balance": Balances.Add(name, row.GetInt64(3)); break;
            case Statistics.Public: PublicStatistics.Add(name, text); break;
            case Statistics.Private: PrivateStatistics.Add(name, text); break;
        }
    }
}
