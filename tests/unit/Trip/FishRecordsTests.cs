/*
 * Checks how FishRecords keeps the best weight, time and score for a family and rarity. Catch adds
 * a fish, then News compares Now with Before to tell which bests that last catch has improved.
 */
using Kestro.Core;
using Kestro.Runtime.Player;
using Xunit;

namespace Kestro.Tests.Trip;

public sealed class FishRecordsTests
{
    const FishFamilyType Perch = FishFamilyType.YellowPerch;

    /// <summary>
    /// The best to beat: heavier than 500 or quicker than 40 seconds.
    /// </summary>
    readonly FishRecords records = new([new() { FishFamily = Perch, FishRarity = FishRarityType.Common, Weight = 500, Score = 600, Seconds = 40 }]);

    [Theory]
    [InlineData(700, 60, true, false)]
    [InlineData(300, 30, false, true)]
    [InlineData(500, 40, false, false)]
    public void Only_what_beats_the_last_best_is_a_record(int weight, int seconds, bool isWeightRecord, bool isTimeRecord)
    {
        Catch(Perch, weight, seconds, 600);
        Assert.Equal((isWeightRecord, isTimeRecord), News(Perch));
    }

    [Fact]
    public void The_first_fish_of_a_kind_is_a_record_and_the_same_again_is_none()
    {
        Catch(FishFamilyType.WhiteShark, 90_000, 200, 9_000);
        Assert.Equal((true, true), News(FishFamilyType.WhiteShark));
        Catch(FishFamilyType.WhiteShark, 90_000, 200, 9_000);
        Assert.Equal((false, false), News(FishFamilyType.WhiteShark));
        var best = records.Best();
        // The shark leads by score and weight, but the perch keeps the best time with 40 seconds
        // against 200.
        Assert.Equal((FishFamilyType.WhiteShark, Perch, FishFamilyType.WhiteShark), (best.Score.FishFamily, best.Time.FishFamily, best.Weight.FishFamily));
    }

    void Catch(FishFamilyType family, int weight, int seconds, int score) =>
        records.Add(new() { FishFamilyType = family, FishRarity = FishRarityType.Common, Weight = weight, Time = seconds, Score = score });

    (bool Weight, bool Time) News(FishFamilyType family)
    {
        var (now, before) = (records.Now(family, FishRarityType.Common), records.Before(family, FishRarityType.Common));
        // Both comparisons are strict, so an equal catch is no record. For a family never caught,
        // Before must give a lower weight and a longer time than the first fish, or that fish
        // would be no news.
        return (now.Weight > before.Weight, now.Seconds < before.Seconds);
    }
}
