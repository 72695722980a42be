using Kestro.Backend.Services;
using Kestro.Runtime.Player;
using Kestro.Runtime.Quests;

namespace Kestro.Runtime.Home;

/// <summary>What the first lessons have written into the player's records. Screens read it when the lessons are over, and not in the middle of them.</summary>
public sealed class LessonRecords(IGameWorldService world, ICachedPlayerStats stats, FishpediaController fishpedia)
{
    public async Task RefreshDataOnFTUEFinish()
    {
        if ((await world.GetPlayerRecords(quietly: true)).Result is not { } records) return;
        fishpedia.UpdatePlayerRecord(records);
        stats.RefreshStats(records);
    }
}
