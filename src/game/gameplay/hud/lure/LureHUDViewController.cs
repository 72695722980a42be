using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>The lure, the fish of the shoal and the way home, from the start of each lure phase until a fish goes for the lure.</summary>
public sealed class LureHUDViewController(
    ScreenServices services, LurePhaseController lurePhase, PhaseControllerData match, IGameWorldService world, MatchCards cards, FtueGeneralModule tutorial)
    : MatchViewController<LureHUDView>(services), IBegins
{
    List<PlayerFishPediaDto> records = [];
    (float Min, float Max) camera = (-1, 1);
    bool isLearning;

    /// <summary>Alone in the water for the first time: one can look around, and call a single fish.</summary>
    bool IsFirstRace => tutorial.SecondResultSectionComplete && !tutorial.RaceSectionComplete;

    void IBegins.Begin()
    {
        isLearning = cards.IsBeginner || IsFirstRace;
        lurePhase.OnEnable += () => Game.App.Run(LoadRecords);
        lurePhase.OnEnable += () => match.TryAddOnFinishConfigureSpot(() => Open(ViewPresetType.Default, view =>
        {
            view.SetupCamera(camera.Min, camera.Max);
            view.UpdateData(Data);
        }));
        lurePhase.OnUpdateFishcard += _ => UpdateDataView();
        Listen(EventType.Gameplay_OnMaxAttentionReached, _ => CloseView());
        Listen(EventType.Gameplay_UnloadUnderwater, _ => CloseView());
        Listen(EventType.Gameplay_LureCameraApplyValue, news => camera = (news.GetParam<float>(0), news.GetParam<float>(1)));
        Listen(EventType.Gameplay_LureCameraMove, news => View?.ShowCamera(news.GetParam<float>(0), news.GetParam<bool>(1)));
        Listen(EventType.Gameplay_OnRadialAttention, _ => EndLesson());
        Listen(EventType.Gameplay_OnDirectionalAttention, _ => EndLesson());
    }

    LureHUDViewData Data => new(cards.Lure, [.. match.FilteredFishes.Select(fish => fish.FishFamily).Distinct().Select(Card)])
    {
        OnHomeButton = OnHomeButtonClick, ShowsControls = isLearning && cards.IsBeginner, ShowsAiming = isLearning && IsFirstRace,
        IsUselessLure = !Array.Exists(lurePhase.Phase.Fish, fish => fish.Power.Radial > 0),
    };

    /// <summary>With the lure's power over it, as far as the player knows the fish.</summary>
    FishCardData Card(FishFamilyType family)
    {
        var card = cards.Fish(family, StateOf(family));
        var fish = Array.Find(lurePhase.Phase.Fish, fish => fish.FishData.FamilyType == family);
        return card.State == FishState.Unknown ? card : card.WithPower(fish?.Power.Radial ?? 0);
    }

    void UpdateDataView() => View?.UpdateData(Data);

    /// <summary>What the journal knows comes a little later, or not at all: the fish that were seen in this match are known anyway.</summary>
    async Task LoadRecords()
    {
        try
        {
            records = (await world.GetPlayerRecords()).Result?.FishPediaRecords ?? records;
            UpdateDataView();
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Util.DebugLog($"The journal can't be read, so its fish look unknown: {failure.Message}");
        }
    }

    FishState StateOf(FishFamilyType family)
    {
        var inJournal = PlayerRecordsDto.GetMappedFishFamilyType(family);
        return records.Find(record => record.FishFamily == inJournal)?.GetFishpediaState() switch
        {
            >= FishpediaStateEnum.Caught => FishState.Caught,
            FishpediaStateEnum.Known => FishState.Seen,
            _ => match.FishingData.KnownFishList.Contains(family) ? FishState.Seen : FishState.Unknown,
        };
    }

    /// <summary>Two waves, or one to a side, and the hands know it.</summary>
    void EndLesson()
    {
        if (!isLearning || lurePhase.AttentionController is { DirectionalWaveCount: 0 } calls && (IsFirstRace || calls.RadialWaveCount < 2)) return;
        isLearning = false;
        UpdateDataView();
    }

    void OnHomeButtonClick()
    {
        lurePhase.AssemblePhaseData();
        match.FishingData.MatchData.FishingResults = AnalyticsIdFinder.QuitLurePhase;
        lurePhase.SurrenderGame();
    }
}
