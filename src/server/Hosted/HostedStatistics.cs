/*
 * Reads the public statistics of any player and writes those of the caller. Both ways first refuse
 * every access but the public one.
 */
using Kestro.Core;
using Kestro.Server.Player;
using Kestro.Server.Requests;
using Kestro.Server.State;

namespace Kestro.Server.Hosted;

sealed class HostedStatistics(Call call) : IHostedStatistics
{
    /// <summary>So many characters a player may fill, names and all. Others read them, too.</summary>
    const int Room = 100_000;

    public Task<Dictionary<string, string>> GetStatistics(string domain, string access, string objectType, long playerId)
    {
        OnlyPublic(access);
        // Only "client" with "player" is known; any other pair is Not_Found.
        if (domain != "client" || objectType != "player")
            throw new BackendException($"There are no statistics of {domain} {objectType}", ResponseStatusType.Not_Found);
        return Task.FromResult(call.Other(playerId).PublicStatistics.All());
    }

    public Task SetStatistics(string access, Dictionary<string, string> values)
    {
        OnlyPublic(access);
        foreach (var (name, value) in values) call.Player.PublicStatistics[name] = value;
        // The sum is taken after the new values are in, so a replaced value counts once, with its
        // new size. Exactly 100,000 still passes.
        if (call.Player.PublicStatistics.All().Sum(text => Statistics.SizeOf(text.Key, text.Value)) > Room)
            throw new BackendException("There is no room for this", ResponseStatusType.Bad_Request);
        if (values.ContainsKey(StatsKeys.OffersInfo)) new Offers(call).BeginStarterPack(); // the game has begun to show it
        return Task.CompletedTask;
    }

    static void OnlyPublic(string access)
    {
        if (access != Statistics.Public) throw new BackendException($"Statistics with the access \"{access}\" are the server's", ResponseStatusType.Forbidden);
    }
}
