using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Travel;

/// <summary>Reads off a destination who bites at its spots, under a sky and with a lure.</summary>
public static class SpotCards
{
    public static SpotInfoCardData Of(
        string destinationId, List<FishingSpot> spots, int spotIndex, TimeOfDay time, WeatherCondition weather, Lure? lure,
        IEnumerable<string> unlockedFeatures)
    {
        var spot = spots[spotIndex];
        var biting = (spot.FishChance.Find(chance => chance.TimeOfDay == time)?.FishFrequency ?? [])
            .Concat(spot.WeatherChance.Find(chance => chance.Weather == weather)?.FishFrequency ?? []).ToList();
        bool isLocked = FishingTripUtility.IsLockedSpot(unlockedFeatures, destinationId, $"{spotIndex}");
        return new(destinationId, spotIndex, LocalizationTexts.GetSpotName(destinationId, $"{spotIndex}"),
            [
                .. from fish in biting
                   group fish.BaseFrequency by fish.FishFamilyId into family
                   select new SpotFishCardData(family.Key, family.Key.ToString(), PowerOver(family.Key, lure), family.Sum()),
            ], biting.Sum(fish => fish.BaseFrequency))
        {
            TimeOfDay = time, WeatherCondition = weather, LockedText = isLocked ? new(spot.LockTextBase, [.. spot.TextVariables]) : null,
        };
    }

    public static int PowerOver(FishFamilyType family, Lure? lure) => (int)(lure?.Stats?.GetPowerByFishFamily(family.ToString()).Radial ?? 0);

    /// <summary>The families that a lure is made for.</summary>
    public static IEnumerable<FishFamilyType> FamiliesOf(Lure lure)
    {
        foreach (string name in lure.AllFishFamilies)
            if (Enum.TryParse(name.Replace(" ", ""), out FishFamilyType family)) yield return family;
    }

    /// <summary>Whether one of the lures is made for one of the fish at the spot.</summary>
    public static bool IsValidLureToSpotAvailable(SpotInfoCardData spot, IEnumerable<Lure> lures) =>
        lures.SelectMany(FamiliesOf).Intersect(spot.FishCards.Select(fish => fish.FishFamilyType)).Any();
}
