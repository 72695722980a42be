/*
 * Checks how fish are drawn for a fishing spot: family and rarity by authored frequencies, weight
 * from the family's range, and zones by rarity priority. Spot and Catalogue are shared by the
 * tests and only read. Randomness comes from a seeded Random that is passed in, so a run can be
 * repeated and compared. Frequency and Family build the authored data, and Spawn draws the same
 * spot many times for the statistics.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class FishSpawnTests
{
    const FishFamilyType Perch = FishFamilyType.YellowPerch, Bass = FishFamilyType.LargemouthBass, Tambaqui = FishFamilyType.Tambaqui;

    /// <summary>Perch and bass bite by day, perch and tambaqui when it is cloudy; together 4 : 4 : 2.</summary>
    static readonly FishingSpot Spot = new()
    {
        FishChance =
        [
            new() { TimeOfDay = TimeOfDay.Dawn, FishFrequency = [Frequency(Tambaqui, 9, (FishRarityType.Legendary, 1))] },
            new()
            {
                TimeOfDay = TimeOfDay.Day,
                FishFrequency = [Frequency(Perch, 2, (FishRarityType.Common, 3), (FishRarityType.Epic, 1)), Frequency(Bass, 4, (FishRarityType.Rare, 1))],
            },
        ],
        WeatherChance =
        [
            new()
            {
                Weather = WeatherCondition.Cloudy,
                FishFrequency = [Frequency(Perch, 2, (FishRarityType.Common, 10)), Frequency(Tambaqui, 2, (FishRarityType.Legendary, 1))],
            },
        ],
        Shoals = [new() { Zones = ["far", "mid", "mid", "near"] }, new() { Zones = ["near"] }],
    };

    /// <summary>
    /// The spot lists its zones as far, mid, mid, near, while the priorities rank near first, so a
    /// result in the spot's own order would be noticed.
    /// </summary>
    static readonly Catalogue Catalogue = new(
        new ZoneSystemContent
        {
            ContentId = ContentIdFinder.ZoneSystem(),
            ZoneInfos =
            [
                new() { Id = "near", RarityPriority = [Rarity.Legendary] },
                new() { Id = "mid", RarityPriority = [Rarity.Rare] },
                new() { Id = "far", RarityPriority = [Rarity.Common] },
            ],
        },
        Family(Perch, (FishRarityType.Common, 100, 103), (FishRarityType.Epic, 900, 1200)),
        Family(Bass, (FishRarityType.Rare, 500, 500)),
        Family(Tambaqui, (FishRarityType.Legendary, 20000, 30000)));

    [Fact]
    public void Fish_follow_the_authored_frequencies_and_weights()
    {
        var fish = Spawn(seed: 7, times: 200);
        // The two shoals have four zones and one, so each round gives five fish, and 200 rounds
        // give 1000.
        Assert.Equal(1000, fish.Count);
        Assert.Equal(1000, fish.Select(one => one.FishId).Distinct().Count());

        // Day and cloudy lists are added up to a total of 10. Perch has 2 by day, split 3 : 1 into
        // 1.5 common and 0.5 epic, and 2 more common from the clouds: common is 3.5 / 10 = 0.35
        // and epic 0.5 / 10 = 0.05. Bass has 4 / 10 and tambaqui 2 / 10. The dawn list plays no
        // part.
        foreach (var (family, rarity, share, lightest, heaviest) in new[]
        {
            (Perch, FishRarityType.Common, 0.35, 100, 103),
            (Perch, FishRarityType.Epic, 0.05, 900, 1200),
            (Bass, FishRarityType.Rare, 0.4, 500, 500),
            (Tambaqui, FishRarityType.Legendary, 0.2, 20000, 30000),
        })
        {
            var kind = fish.FindAll(one => one.FishFamily == family && one.FishRarity == rarity);
            // The counted share may stray by 0.05, as it is a sample; RealFrequency below must
            // match the calculated share itself.
            Assert.InRange(kind.Count / 1000.0, share - 0.05, share + 0.05);
            Assert.All(kind, one => Assert.InRange(one.Weight, lightest, heaviest));
            Assert.All(kind, one => Assert.Equal(share, one.RealFrequency, 0.0001));
            // Both ends of a range can be drawn: 100 to 103 must show 4 different weights and 500
            // to 500 just one. Wide ranges are left out, as the sample is too small to hit each
            // value.
            if (heaviest - lightest < 10) Assert.Equal(heaviest - lightest + 1, kind.Select(one => one.Weight).Distinct().Count());
        }
        // The whole output is compared, ids included, so ids too must come from the seeded
        // generator.
        Assert.Equal(WireJson.Write(fish), WireJson.Write(Spawn(seed: 7, times: 200)));
        Assert.NotEqual(WireJson.Write(fish), WireJson.Write(Spawn(seed: 8, times: 200)));
    }

    [Fact]
    public void Every_zone_of_every_shoal_has_a_fish_and_the_best_zone_the_rarest()
    {
        for (int seed = 0; seed < 50; seed++)
        {
            var fish = FishSpawnUtility.SpawnSpot(Spot, TimeOfDay.Day, WeatherCondition.Cloudy, Catalogue, new(seed));
            // Shoals keep their order, and within a shoal the zones run from the best to the
            // worst. The zone that is listed twice gets two fish.
            Assert.Equal([(0, "near"), (0, "mid"), (0, "mid"), (0, "far"), (1, "near")], fish.Select(one => (one.ShoalIndex, one.ZoneId)));
            // The first four fish are the first shoal, and its first one is in "near". No fish of
            // the shoal may be rarer than that one.
            Assert.Equal(fish.Take(4).Max(one => one.FishRarity), fish[0].FishRarity);

            // The dawn list holds only tambaqui and the spot has no list for clear weather, so the
            // family is certain whatever the seed. Shoal and zone must be those of the fish
            // replaced. The other seed keeps the new id from repeating one drawn above.
            var newcomer = FishSpawnUtility.ReplaceFish(fish[2], Spot, TimeOfDay.Dawn, WeatherCondition.Clear, Catalogue, new(seed + 1000));
            Assert.Equal((0, "mid", Tambaqui), (newcomer.ShoalIndex, newcomer.ZoneId, newcomer.FishFamily));
            Assert.NotEqual(fish[2].FishId, newcomer.FishId);
        }
    }

    [Fact]
    public void The_spot_card_shows_the_lists_that_are_chosen()
    {
        // Perch is in both lists and is added up, 2 + 2 = 4, in its first place. A null leaves
        // that list out, and a condition without a list adds nothing.
        Assert.Equal([(Perch, 4f), (Bass, 4f), (Tambaqui, 2f)], Shares(TimeOfDay.Day, WeatherCondition.Cloudy));
        Assert.Equal([(Perch, 2f), (Bass, 4f)], Shares(TimeOfDay.Day, null));
        Assert.Empty(Shares(null, WeatherCondition.Clear));

        IEnumerable<(FishFamilyType, float)> Shares(TimeOfDay? timeOfDay, WeatherCondition? weather) =>
            FishSpawnUtility.GetSpotFrequencies(Spot, timeOfDay, weather).Select(fish => (fish.FishFamilyId, fish.BaseFrequency));
    }

    [Fact]
    public void A_fish_without_a_weight_range_is_refused_by_name()
    {
        // The catalogue gives perch weight ranges for common and epic only.
        var fault = Assert.Throws<InvalidOperationException>(() => FishSpawnUtility.CreateFish(Perch, FishRarityType.Legendary, 1, Catalogue, new(1)));
        Assert.Equal("Fish rarity not found. Family: YellowPerch, Rarity: Legendary", fault.Message);
    }

    /// <summary>
    /// "A=23" is zone A with the rarities 2 and 3 as its priorities. In the second row C alone has
    /// a 3 and comes first; A and B share the 2, so B's 1 against A's 0 decides between them.
    /// </summary>
    [Theory]
    [InlineData("equal priorities keep the order", "A B C", "A=23 B=23 C=23")]
    [InlineData("a tie is passed over for a rank that decides", "C B A", "A=20 B=21 C=13")]
    [InlineData("one zone alone at the top", "B A C", "A=1 B=3 C=0")]
    [InlineData("the same zone twice", "B A A", "A=1 A=1 B=2")]
    public void Zones_are_filled_by_their_priority(string why, string expected, string zones)
    {
        (string Id, Rarity[] Priority)[] all = [.. zones.Split(' ').Select(zone => (zone[..1], zone[2..].Select(digit => (Rarity)(digit - '0')).ToArray()))];
        var system = new ZoneSystemContent { ZoneInfos = [.. all.Select(zone => new ZoneInfoDto { Id = zone.Id, RarityPriority = zone.Priority })] };
        var order = FishSpawnUtility.SortZones(system, [.. all.Select(zone => (0, zone.Id))]);
        // The row's description is the failure message, so a broken rule is named in the test's
        // output.
        Assert.True(expected == string.Join(' ', order.Select(zone => zone.ZoneId)), why);
    }

    /// <summary>
    /// One generator serves all rounds. A new one with the same seed for each round would repeat
    /// the same five fish.
    /// </summary>
    static List<FishSpawnDataDto> Spawn(int seed, int times)
    {
        var random = new Random(seed);
        return [.. Enumerable.Range(0, times).SelectMany(_ => FishSpawnUtility.SpawnSpot(Spot, TimeOfDay.Day, WeatherCondition.Cloudy, Catalogue, random))];
    }

    /// <summary>
    /// Rarity frequencies are weights relative to each other within the family: 3 and 1 mean three
    /// quarters and one quarter of its share.
    /// </summary>
    static FishFrequency Frequency(FishFamilyType family, float frequency, params (FishRarityType Rarity, float Frequency)[] rarities) => new()
    {
        FishFamilyId = family,
        BaseFrequency = frequency,
        RarityFrequencies = [.. rarities.Select(one => new FishRarityFrequency { FishRarity = one.Rarity, Frequency = one.Frequency })],
    };

    /// <summary>
    /// The id is made from the family's number, not its name, and has to match the one by which the
    /// spawning code looks the family up.
    /// </summary>
    static FishFamilyContent Family(FishFamilyType family, params (FishRarityType Rarity, int Min, int Max)[] weights) => new()
    {
        ContentId = ContentIdFinder.FishFamily($"{(int)family}"),
        RarityBalancing = [.. weights.Select(one => new RarityBalancing { FishRarity = one.Rarity, Weight = new() { Min = one.Min, Max = one.Max } })],
    };
}
