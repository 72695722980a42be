using System.Text.Json;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>
/// Named texts that the backend keeps for the player: small flags and counters of the game's own. They are loaded at the start and then read from memory,
/// also while playing.
/// </summary>
public sealed class LiveOpsStatsUtility(LiveOpsUtility liveOps, IBackendHost host)
{
    static readonly string[] PrivateKeys = [StatsKeys.SessionTotal, StatsKeys.TotalSpend, StatsKeys.Location];

    Dictionary<string, string> privateStats = [];
    bool isLoaded;

    /// <summary>The player's public statistics. Empty until they have been loaded.</summary>
    public Dictionary<string, string> StatsDict { get; private set; } = [];

    public bool HasStatKey(string statName) => StatsDict.ContainsKey(statName);

    public T GetStat<T>(string statName, T defaultVal) => GetStat(statName, defaultVal, out _);

    /// <param name="bSuccess">whether there is one of this name, even if it can't be read as this type</param>
    public T GetStat<T>(string statName, T defaultVal, out bool bSuccess) => Read(StatsDict, statName, defaultVal, out bSuccess);

    /// <summary>A statistic that only the server writes.</summary>
    public T GetStatPrivate<T>(string statName, T defaultVal) => GetStatPrivate(statName, defaultVal, out _);

    /// <param name="bSuccess">as in <see cref="GetStat{T}(string, T, out bool)"/></param>
    public T GetStatPrivate<T>(string statName, T defaultVal, out bool bSuccess) => Read(privateStats, statName, defaultVal, out bSuccess);

    /// <summary>A record that was stored as JSON.</summary>
    public T GetStatObject<T>(string statName, T defaultVal) => Parse(StatsDict.GetValueOrDefault(statName), defaultVal);

    /// <summary>The same for one that only the server writes.</summary>
    public T GetStatObjectPrivate<T>(string statName, T defaultVal) => Parse(privateStats.GetValueOrDefault(statName), defaultVal);

    /// <summary>In memory only, until the next load.</summary>
    public void SetStat(string statName, string statVal) => StatsDict[statName] = statVal;

    /// <summary>In memory only, until the next load: for what the game knows before the server tells of it.</summary>
    public void SetStatPrivateLocal(string statName, string statVal) => privateStats[statName] = statVal;

    public async Task LoadPlayerStat()
    {
        var context = await liveOps.GetLiveOpsContextReady();
        StatsDict = await context.Statistics.GetStatistics("client", "public", "player", context.PlayerId);
        isLoaded = true;
    }

    public async Task LoadPlayerStatPrivate(IPlayerService playerService) => privateStats = await playerService.GetPlayerPrivateStats(PrivateKeys);

    /// <summary>
    /// Stores statistics, then remembers them. Before a load has succeeded nobody knows what is stored, and a value made from what was read here would
    /// replace the true one: so it loads instead, and fails.
    /// </summary>
    public async Task UpdatePlayerStat(Dictionary<string, string> value)
    {
        if (!isLoaded)
        {
            await LoadPlayerStat();
            throw new InvalidOperationException($"{string.Join(", ", value.Keys)} can't be stored: the statistics hadn't been loaded. Now they are.");
        }
        var context = await liveOps.GetLiveOpsContextReady();
        await context.Statistics.SetStatistics("public", value);
        foreach (var (name, text) in value) SetStat(name, text);
    }

    static T Read<T>(Dictionary<string, string> stats, string statName, T defaultVal, out bool bSuccess)
    {
        bSuccess = stats.TryGetValue(statName, out string? text);
        return Util.ConvertStringTo(text, defaultVal);
    }

    T Parse<T>(string? text, T defaultVal)
    {
        if (text == null) return defaultVal;
        try
        {
            return JsonSerializer.Deserialize<T>(text, WireJson.Options) ?? defaultVal;
        }
        catch (JsonException failure)
        {
            host.LogError($"Error Val:{text}:{failure.Message}");
            return defaultVal;
        }
    }
}
