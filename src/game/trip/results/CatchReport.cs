using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>What there is to say of the match that has just ended: the fish, its records, and what it does for the trip.</summary>
public sealed class CatchReport(
    FishingData fishingData, SessionData sessionData, ICachedPlayerStats cachedPlayerStats, ILocalizationService texts, IIconMapProxy icons,
    FtueGeneralModule tutorial)
{
    /// <summary>What a fish does for the season pass is told from the catch on that brings its button.</summary>
    public bool TellsOfSeason => tutorial.HasBrought(TutorialScript.TourDoor);

    /// <param name="hasSlots">the trip's places and score are shown</param>
    public ResultsViewData GetData(FinishFishingResponse response, bool hasSlots)
    {
        var (status, fish) = (fishingData.EndGameStatus, fishingData.HookedFish!);
        var best = cachedPlayerStats.GetCurrentBestRecord(fish.FamilyType, fish.FishRarity);
        var before = cachedPlayerStats.GetLastBestRecord(fish.FamilyType, fish.FishRarity);
        bool hasWin = status == EndGameStatus.Win;
        return new(texts.GetTranslation($"R_{status.ToString().ToUpperInvariant()}"), hasWin,
            texts.GetTranslation(sessionData.FindFishFamily(fish.FamilyType).DisplayName), icons.GetFishRarity(fish.FishRarity))
        {
            IsNewSpecies = hasWin && IsNewSpecies(fish.FamilyType, fish.FishRarity),
            FishWeight = ConverterUtility.GetCurrentCultureWeight(fish.Weight), HasWeightRecord = hasWin && best.Weight > before.Weight,
            FishTime = FishSlotCard.GetFormattedTime((int)MathF.Round(fishingData.MatchData.TotalTime)),
            HasTimeRecord = hasWin && best.Seconds < before.Seconds,
            FishScore = response.ResultFishingSlot.Score, Gain = hasWin && hasSlots ? GetGain(response) : null,
            ScoreMultiplier = response.EventScore.EventScoreItemList.FirstOrDefault()?.ScoreMultiplier ?? 1,
            ProgressBefore = cachedPlayerStats.LastProgressionResponse, Progress = cachedPlayerStats.CurrentProgressionResponse, HasSlots = hasSlots,
        };
    }

    /// <summary>A trip keeps only its best catches: a fish brings what it is better than the one that leaves for it.</summary>
    (int Points, Term Reason) GetGain(FinishFishingResponse response)
    {
        var (fish, kept) = (response.ResultFishingSlot, response.FishingSlotList);
        var place = CatchPlace.Of(fish, cachedPlayerStats.LastFishingSlotList, kept);
        if (!place.IsKept) return (0, new("RV_STAYS", $"{kept.Select(slot => slot.Score).DefaultIfEmpty().Min():N0}"));
        if (place.Beaten is { } beaten) return (fish.Score - beaten.Score, new("RV_BETTER", $"{beaten.Score:N0}"));
        return (fish.Score, "RV_COUNTS");
    }

    /// <summary>The latest catch is the first of its kind in any rarity, with those of the lessons.</summary>
    bool IsNewSpecies(FishFamilyType family, FishRarityType latest) =>
        PlayerRecordsDto.GetMappedFishFamilyTypeReverse(family).Prepend(family).All(kind => Enum.GetValues<FishRarityType>().All(rarity =>
            (kind == family && rarity == latest ? cachedPlayerStats.GetLastBestRecord(kind, rarity) : cachedPlayerStats.GetCurrentBestRecord(kind, rarity)).Weight <= 0));
}
