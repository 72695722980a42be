using Kestro.Core;

namespace Kestro.Runtime.Player;

/// <summary>The player's best catches of each family and rarity, now and before the latest catch: what differs is a new record.</summary>
public sealed class FishRecords
{
    readonly OrderedDictionary<(FishFamilyType, FishRarityType), PlayerFishRecordDto> now = [], before = [];

    public FishRecords(IEnumerable<PlayerFishRecordDto> caught)
    {
        foreach (var record in caught) now[KeyOf(record)] = before[KeyOf(record)] = record;
    }

    /// <summary>A fish that was never caught has an empty record, which any catch beats.</summary>
    public PlayerFishRecordDto Now(FishFamilyType family, FishRarityType rarity) => now.GetValueOrDefault((family, rarity)) ?? Empty(family, rarity);
    public PlayerFishRecordDto Before(FishFamilyType family, FishRarityType rarity) => before.GetValueOrDefault((family, rarity)) ?? Empty(family, rarity);

    public void Add(FishingSlotDto fish)
    {
        var last = Now(fish.FishFamilyType, fish.FishRarity);
        before[KeyOf(last)] = last;
        now[KeyOf(last)] = new()
        {
            FishFamily = last.FishFamily, FishRarity = last.FishRarity,
            Score = Math.Max(last.Score, fish.Score), Weight = Math.Max(last.Weight, fish.Weight), Seconds = Math.Min(last.Seconds, fish.Time),
        };
    }

    /// <summary>Of all catches; of equals, the one that came later.</summary>
    public (PlayerFishRecordDto Score, PlayerFishRecordDto Time, PlayerFishRecordDto Weight) Best()
    {
        var empty = Empty(FishFamilyType.Ftue, FishRarityType.Common);
        var best = (Score: empty, Time: empty, Weight: empty);
        foreach (var record in now.Values)
        {
            if (record.Score >= best.Score.Score) best.Score = record;
            if (record.Seconds <= best.Time.Seconds) best.Time = record;
            if (record.Weight >= best.Weight.Weight) best.Weight = record;
        }
        return best;
    }

    static (FishFamilyType, FishRarityType) KeyOf(PlayerFishRecordDto record) => (record.FishFamily, record.FishRarity);

    static PlayerFishRecordDto Empty(FishFamilyType family, FishRarityType rarity) =>
        new() { FishFamily = family, FishRarity = rarity, Seconds = int.MaxValue };
}
