using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>What speaks for a shoal.</summary>
/// <param name="Typical">the fish of which there are more than in the other shoals: one that likes the lure, if any does</param>
/// <param name="Liking">how many fish there like the lure that is on the line</param>
/// <param name="Rarest">of those that like the lure, if not every shoal has such a rare one</param>
public sealed record ShoalChoice(FishFamilyType Typical, int Liking, FishRarityType Rarest);

/// <summary>Who bites at a spot, and what the player's lures are good for there.</summary>
public sealed class TripSpot(SessionData session, FishingTripManager trip, FtueGeneralModule tutorial, Artwork art)
{
    Lure? EquippedLure => session.PlayerData.GetEquippedGear(GearType.Lure) as Lure;

    /// <summary>Who has less than this can hardly buy another lure: better to be asked before than sorry at the water.</summary>
    const int CoinsForLure = 1100, PlatinumForLure = 111, CoinsOfPlatinum = 10;

    public bool IsOnTrip => trip.IsOnTrip;

    /// <summary>The spot for which the player looks through the tackle box: where the next journey goes, or else that of the trip.</summary>
    public SpotInfoCardData? Wanted => Goal ?? Current?.Spot;

    /// <summary>Where the next journey goes, while the player packs for it.</summary>
    public SpotInfoCardData? Goal { get; set; }

    /// <summary>
    /// Who bites there, fish of the lessons as the real ones; nobody in particular while there is no such spot. On a trip these are the fish in the water: who
    /// takes out all that like the lure
    /// is left with the others.
    /// </summary>
    public IReadOnlyList<FishFamilyType> FishFamilies =>
        Goal != null ? [.. Goal.FishCards.Select(fish => PlayerRecordsDto.GetMappedFishFamilyType(fish.FishFamilyType))] : trip.IsOnTrip ? FamiliesIn(shoal: -1) : [];

    IReadOnlyList<FishFamilyType> FamiliesIn(int shoal) => [.. trip.GetTripFishes(shoal).Select(FamilyOf).Distinct()];

    /// <summary>Nobody in this shoal of the trip's spot likes the lure that is on the line.</summary>
    public bool IsUselessLureToShoal(int shoal) => EquippedLure is { } lure && !SpotCards.FamiliesOf(lure).Intersect(FamiliesIn(shoal)).Any();

    /// <summary>Why one would choose each of the spot's shoals.</summary>
    public IReadOnlyList<ShoalChoice> CompareShoals(int count)
    {
        List<FishSpawnDataDto>[] shoals = [.. Enumerable.Range(0, count).Select(trip.GetTripFishes)];
        HashSet<FishFamilyType> liking = EquippedLure is { } lure ? [.. SpotCards.FamiliesOf(lure)] : [];
        var everywhere = shoals.Select(RarestOf).DefaultIfEmpty().Min();
        return
        [
            .. from shoal in shoals
               let rarest = RarestOf(shoal)
               select new ShoalChoice(
                   shoal.Select(FamilyOf).Distinct().OrderByDescending(liking.Contains)
                       .ThenByDescending(family => count * Of(family, shoal) - shoals.Sum(other => Of(family, other))).FirstOrDefault(),
                   shoal.Count(Likes), rarest > everywhere ? rarest : FishRarityType.Common),
        ];

        bool Likes(FishSpawnDataDto fish) => liking.Contains(FamilyOf(fish));
        FishRarityType RarestOf(List<FishSpawnDataDto> shoal) => shoal.Where(Likes).Select(fish => fish.FishRarity).DefaultIfEmpty().Max();
        int Of(FishFamilyType family, List<FishSpawnDataDto> shoal) => shoal.Count(fish => FamilyOf(fish) == family);
    }

    static FishFamilyType FamilyOf(FishSpawnDataDto fish) => PlayerRecordsDto.GetMappedFishFamilyType(fish.FishFamily);

    /// <summary>Without a spot every lure will do.</summary>
    public bool Attracts(Lure lure) => FishFamilies is not { Count: > 0 } here || SpotCards.FamiliesOf(lure).Intersect(here).Any();

    /// <summary>No fish of the spot likes the lure that is on the line.</summary>
    public bool IsUselessLureToSpot => EquippedLure is { } lure && !Attracts(lure);

    /// <summary>The player has one that they like.</summary>
    public bool IsLureToSpotAvailable => session.PlayerData.Inventory.Lures.Any(Attracts);

    public bool CanAffordLure
    {
        get
        {
            var money = session.PlayerData.Inventory.Currencies;
            var (coins, platinum) = (money.GetValueOrDefault(KestroCurrency.Soft), money.GetValueOrDefault(KestroCurrency.Hard));
            return coins >= CoinsForLure || platinum >= PlatinumForLure || coins + CoinsOfPlatinum * (platinum - 1) >= CoinsForLure;
        }
    }

    public SpotInfoCardData Card(string destinationId, List<FishingSpot> spots, int index, TimeOfDay time, WeatherCondition weather)
    {
        var card = SpotCards.Of(destinationId, spots, index, time, weather, EquippedLure, session.PlayerData.UnlockedFeatures);
        return card with
        {
            Picture = art.Spot(destinationId, index), FishCards = [.. card.FishCards.Select(fish => fish with { Picture = art.Fish(fish.FishFamilyType) })],
            HasLiveEvent = trip.GetCurrentActiveEventDestination() == destinationId && trip.GetCurrentActiveEventSpotId() == $"{index}",
        };
    }

    /// <summary>What the main menu tells of the running trip; null off a trip, and while the lessons go on.</summary>
    public MenuSpotInfoData? Current
    {
        get
        {
            if (!tutorial.FtueFinished || trip is not { IsOnTrip: true, FishingDestination: { } place }) return null;
            var status = trip.CurrentSpotStatusDto;
            var (spot, time, weather) = (status.CurrentSpotIndex, status.TimeOfDay, status.WeatherCondition);
            return spot < place.Spots.Count ? new(time, weather, Card(status.DestinationId, place.Spots, spot, time, weather)) : null;
        }
    }
}
