using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Shows on the shore how a match ended, and leads home from there.</summary>
public sealed class ResultsViewController(
    UIManager uiManager, FishingData fishingData, ILocalizationService texts, IIconMapProxy icons, SessionData sessionData, IEventSystem eventSystem,
    ISoundController sounds, ICachedPlayerStats cachedPlayerStats, FishingSlotsLiteViewController slots, LevelUpViewController levelUp, NoSyncPopupViewController noSync,
    Lazy<HomeController> home,
    FishingSlotsReceiveRewardsViewController tripEnd)
    : ScreenController<ResultsView, ResultsViewData>(uiManager)
{
    /// <summary>What the lessons want of the next way out: null for nothing, false for a trip that ends without its reward screen.</summary>
    bool? endsTripWithReward;

    /// <summary>Turns the fish, in degrees.</summary>
    public event Action<float>? OnTurnFish;

    /// <param name="season">what the fish has taught for the season pass, and the level that this has reached; 0 for none</param>
    public void OpenView(FinishFishingResponse response, (int Xp, int NewLevel) season = default)
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_FISH_CARD_ENTER);
        var data = GetData(response) with { SeasonXp = season.Xp, NewSeasonLevel = season.NewLevel };
        Open(() => data, view => view.Listen(eventSystem, EventType.OnFishingTripEnd, OnFishingTripEnd));
        if (data.HasSlots) slots.OpenView(response, isBrief: !data.IsSpecial);
    }

    ResultsViewData GetData(FinishFishingResponse response)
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
            FishScore = response.ResultFishingSlot.Score, Gain = hasWin && slots.AreShown ? GetGain(response) : null, ScoreMultiplier = response.EventScore.EventScoreItemList.FirstOrDefault()?.ScoreMultiplier ?? 1,
            ProgressBefore = cachedPlayerStats.LastProgressionResponse, Progress = cachedPlayerStats.CurrentProgressionResponse,
            HasSlots = slots.AreShown, HomeButton = UIManager.Once(GoOn), OnEnableHomeButton = () => eventSystem.Dispatch(EventType.UI_EndResultScreenAnimation),
            OnDragFish = by => OnTurnFish?.Invoke(by), OnSound = sounds.PlayAudioClip, OnEffect = sounds.PlayAudioClip,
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

    /// <summary>The latest catch is the first of its kind in any rarity.</summary>
    bool IsNewSpecies(FishFamilyType family, FishRarityType latest) => Enum.GetValues<FishRarityType>()
        .All(rarity => (rarity == latest ? cachedPlayerStats.GetLastBestRecord(family, rarity) : cachedPlayerStats.GetCurrentBestRecord(family, rarity)).Weight <= 0);

    /// <summary>A new level is celebrated before the way home.</summary>
    async Task GoOn()
    {
        await levelUp.ShowUnseen();
        GoToMainMenu();
    }

    void OnFishingTripEnd(EventData data) => GoToMainMenu();

    void GoToMainMenu() => CloseAndResetData(openMainMenu: true);

    /// <summary>Closes all that belongs to the result. On the way home the shore shows what a trip has brought that ended with this match.</summary>
    /// <param name="openMainMenu">false: whoever calls shows something else, such as the next cast</param>
    public void CloseAndResetData(bool openMainMenu)
    {
        if (!IsViewOpen()) return;
        CloseView();
        slots.CloseView();
        fishingData.ResetData();
        if (openMainMenu) home.Value.Reset();
        else home.Value.LeaveStates();
        if (openMainMenu) noSync.Offer();
        if (endsTripWithReward is not { } withReward) return;
        endsTripWithReward = null;
        UIManager.Run(() => ForceFinishTrip(ignoreFishSlot: !withReward));
    }

    /// <summary>For the lessons: the next way out of the results ends the trip.</summary>
    /// <param name="ignoreFishSlot">without the screen that shows what it has brought</param>
    public void ChangeForceEndTripOnHomeButton(bool forceEnd, bool ignoreFishSlot) => endsTripWithReward = forceEnd ? !ignoreFishSlot : null;

    /// <summary>Ends the trip, with what it has brought or quietly.</summary>
    public async Task ForceFinishTrip(bool ignoreFishSlot)
    {
        await (ignoreFishSlot ? tripEnd.FinishTripQuietly(ShowHarbour) : tripEnd.FinishTrip(ShowHarbour));

        void ShowHarbour() => eventSystem.Dispatch(EventType.Ftue_UpdateMainmenuUI);
    }
}
