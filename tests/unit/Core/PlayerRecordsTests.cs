/*
 * Checks the long-term records of a player: best catches, what the fishpedia knows of each fish,
 * favourite destinations, and the mapping between tutorial fish and real ones. Updates may improve
 * an entry but must not worsen it, and tutorial families lead to the entry of the real family.
 */
using Kestro.Core;
using Xunit;
using static Kestro.Core.FishpediaStateEnum;

namespace Kestro.Tests.Core;

public class PlayerRecordsTests
{
    /// <summary>
    /// Family and rarity are fixed so that successive catches meet in the same record.
    /// </summary>
    static FishSpawnDataDto Bass(int weight) => new() { FishFamily = FishFamilyType.SpottedBass, FishRarity = FishRarityType.Rare, Weight = weight };

    [Fact]
    public void Each_value_of_a_record_is_the_best_by_itself()
    {
        var records = new PlayerRecordsDto();
        records.UpdateFishRecord(Bass(3), 55, 70, Caught);
        records.UpdateFishRecord(Bass(2), 40, 60, Caught);
        // Weight 3 and score 70 stem from the first catch, the shorter time of 40 from the second.
        // The weight of the fish passed to the lookup plays no part.
        Assert.Equal((3, 40, 70), records.GetRecordByCaughtFish(Bass(0)));
        // Weight and score are the family's, the time is the rarity's own.
        Assert.Equal((3, 0, 70), records.GetRecordByFishFamilyAndRarity(FishFamilyType.SpottedBass, FishRarityType.Epic));
        // A family without a catch gives zeros and not an exception.
        Assert.Equal((0, 0, 0), records.GetRecordByFishFamilyAndRarity(FishFamilyType.Pacu, FishRarityType.Common));
    }

    /// <summary>
    /// Asking for Complete brings an unknown fish to Caught and no further. A fish already Caught
    /// doesn't fall back to Known, and the modified flag is set when the state really changed.
    /// </summary>
    [Theory]
    [InlineData(Unknown, Known, Known, true)]
    [InlineData(Unknown, Complete, Caught, true)]
    [InlineData(Caught, Known, Caught, false)]
    [InlineData(Caught, Complete, Caught, false)]
    public void What_is_known_of_a_fish_only_grows(FishpediaStateEnum before, FishpediaStateEnum asked, FishpediaStateEnum after, bool modified)
    {
        var entry = new PlayerFishPediaDto { FishFamily = FishFamilyType.SpottedBass, FishpediaPoints = (int)before };
        // The update names the tutorial fish, yet the SpottedBass entry must change; it is the
        // same object, so the assertion can look at it directly.
        new PlayerRecordsDto { FishPediaRecords = [entry] }.UpdateFishpediaState(FishFamilyType.Ftue_SpottedBass, asked);
        Assert.Equal((after, modified), (entry.GetFishpediaState(), entry.IsModified));
    }

    [Fact]
    public void Old_catches_fill_a_missing_fishpedia_but_not_an_empty_one()
    {
        // Of the three catches one entry results. Pacu has no time and so doesn't count as caught,
        // and the Ftue catch adds no entry of its own.
        List<PlayerFishRecordDto> caught =
        [
            new() { FishFamily = FishFamilyType.Ftue, Seconds = 9 }, new() { FishFamily = FishFamilyType.SpottedBass, Seconds = 9 },
            new() { FishFamily = FishFamilyType.Pacu },
        ];
        // Null stands for a record from which the fishpedia is missing, and that alone starts the
        // filling. The default below is an empty list, which must be left as it is.
        var old = new PlayerRecordsDto { CaughtFishes = caught, FishPediaRecords = null };
        old.UpdateFishpediaStateForAlreadyCaught();
        Assert.Equal(FishFamilyType.SpottedBass, Assert.Single(old.FishPediaRecords!).FishFamily);

        var empty = new PlayerRecordsDto { CaughtFishes = caught };
        empty.UpdateFishpediaStateForAlreadyCaught();
        Assert.Empty(empty.FishPediaRecords!);
    }

    [Fact]
    public void The_first_of_the_most_visited_destinations_is_the_favourite()
    {
        var records = new PlayerRecordsDto();
        // Without any visit a default destination with one visit is returned, so callers needn't
        // handle null.
        Assert.Equal(("1000", 1), (records.GetFavoriteDestination().DestinationId, records.GetFavoriteDestination().TimesVisited));
        // Both "b" and "c" reach two visits; the tie goes to the one visited first.
        foreach (string id in new[] { "a", "b", "b", "c", "c" }) records.VisitDestination(id);
        Assert.Equal(("b", 2), (records.GetFavoriteDestination().DestinationId, records.GetFavoriteDestination().TimesVisited));
    }

    [Fact]
    public void Tutorial_fish_and_the_real_ones_they_stand_for_agree()
    {
        foreach (var family in Enum.GetValues<FishFamilyType>())
        {
            // Tutorial families are those with values from 1000 up; a new family has to keep to
            // this numbering.
            Assert.Equal((int)family >= 1000, PlayerRecordsDto.IsFTUEFishFamily(family));
            foreach (var tutorial in PlayerRecordsDto.GetMappedFishFamilyTypeReverse(family))
                Assert.Equal(family, PlayerRecordsDto.GetMappedFishFamilyType(tutorial));
        }
        // The loop above would also pass if the reverse lists were empty, so their total is
        // pinned. Adding a mapped tutorial family means changing this number.
        Assert.Equal(6, Enum.GetValues<FishFamilyType>().Sum(family => PlayerRecordsDto.GetMappedFishFamilyTypeReverse(family).Count));
    }
}
