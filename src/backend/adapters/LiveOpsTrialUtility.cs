using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Backend.Adapters;

/// <summary>Loads configuration documents as they hold for the player: the version of a test that the player is in goes before the default.</summary>
public sealed class LiveOpsTrialUtility(LiveOpsContext context, KestroHttpUtility http)
{
    (long PlayerId, List<DocumentEntry> Entries)? manifest;

    /// <summary>The document; null if there is none of that name for the player.</summary>
    public async Task<T?> LoadTrialData<T>(string trialRef) where T : class
    {
        var versions = (await GetManifest()).FindAll(entry => entry.@ref == trialRef);
        var chosen = versions.Find(entry => entry.trial != "" || entry.cohort != "") ?? versions.FirstOrDefault();
        if (chosen == null) return null;
        return WireJson.Read<T>(await http.GetResponseFromHttpWebRequest($"{context.Settings.Address.Scheme}://{chosen.uri}"));
    }

    /// <summary>The tests that the player is in, with his cohort in each: "prices/high, shoals/few". Empty for who is in none.</summary>
    public async Task<string> GetTestGroup() =>
        string.Join(", ", (await GetManifest()).Where(entry => entry.trial != "").Select(entry => $"{entry.trial}/{entry.cohort}").Distinct().Order(StringComparer.Ordinal));

    /// <summary>Has the next document looked up anew.</summary>
    public void CleanManifestCache() => manifest = null;

    async Task<List<DocumentEntry>> GetManifest()
    {
        long player = context.PlayerId;
        if (manifest is not { } known || known.PlayerId != player) manifest = known = (player, await context.Documents.GetManifest());
        return known.Entries;
    }
}
