/*
 * Runs the phase between the bite and the fight. Configure wraps the fish, Enable finds the hooked
 * one and sets up bar and stage, and StartIndicator lets the cursor run. PerformUpdate then moves
 * it and charges for each border it hits. The phase is decided once: HookFish goes on to Reel,
 * ReleaseFish goes back to Lure, and a lure without endurance ends in LoseAllEndurance. Dispatch
 * clears the stage away.
 */
using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// A fish has the lure in its mouth: a cursor runs to and fro, and the player hooks the fish or lets it go. Each end that the cursor touches costs a
/// shield or a part of the lure.
/// </summary>
public sealed class CatchPhaseController(
    PhaseServices services, IBoostController boosts, LurePhaseBulletTime bulletTime, UnderwaterScenario water, WaterShow show)
    : PhaseControllerBase(services), IDisposable, IBegins
{
    CatchPhaseFish[] phaseFishes = [];
    CatchPhaseFish? hookedFish;
    CatchPhaseStage? stage;
    /// <summary>
    /// Replaced in Enable; this one lets IndicatorPosition be read before that.
    /// </summary>
    TimingBar bar = new(new());
    int grade, initialShieldCount;
    bool moveIndicator, isDecided, infinityEndurance;

    /// <summary>
    /// Dispose takes this listener away again, so it lasts across several rounds of the phase.
    /// </summary>
    void IBegins.Begin() => EventSystem.AddListener(EventType.Ftue_InfinityEndurance, SetEnduranceInfinity);

    /// <summary>0 to 1 along the bar.</summary>
    public float IndicatorPosition => bar.IndicatorPosition;
    public Lure CurrentLure => PhaseControllerData.CurrentLure;
    public int CurrentLureEndurance => PhaseControllerData.CurrentLureEndurance;
    /// <summary>The cursor has moved.</summary>
    public Action? OnMoveIndicator { get; set; }
    /// <summary>The lure is lost: <see cref="RestartGame"/> casts again, <see cref="PhaseControllerBase.SurrenderGame"/> goes home.</summary>
    public Action? OnLoseAllEndurance { get; set; }

    /// <summary>A lure that can't be hurt needs none.</summary>
    bool HasShield => !infinityEndurance && boosts.GetBoost(BoostType.Shield) > 0;

    /// <summary>
    /// Must run before Enable, which looks for the hooked fish among those wrapped here.
    /// </summary>
    public override void Configure(PhaseControllerData phaseControllerData, Action<FishingState> onCompletePhase)
    {
        (PhaseControllerData, OnCompletePhase) = (phaseControllerData, onCompletePhase);
        phaseFishes = [.. phaseControllerData.AllFishes.Select(fish => new CatchPhaseFish(fish, phaseControllerData.Shoal))];
    }

    public override void Enable()
    {
        StartTime = Clock.Seconds;
        // The grade of a fish that is let go. HookFish replaces it with the measured one, and a
        // lost lure with -1.
        grade = (int)HookPrecision.Normal;
        isDecided = false;
        // Each round starts with a lure that can be hurt, so Ftue_InfinityEndurance has to arrive
        // after this line to count.
        infinityEndurance = false;
        bar = new(PhaseControllerData.GameRemoteData.HookPhaseConfigsDto);
        hookedFish = Array.Find(phaseFishes, static fish => fish.FishData.IsHooked) ?? throw new InvalidOperationException("No fish has taken the lure.");
        EventSystem.Dispatch(EventType.OnConsumablesUse, ConsumableUsage.HookPhase);
        // Kept for the match data, as hits use shields up before that is assembled.
        initialShieldCount = boosts.GetBoost(BoostType.Shield);
        stage = water.Add(new CatchPhaseStage(show, water, PhaseControllerData.ActiveLureObject, hookedFish.Fish));
        StartFpsRecording("CatchPhase");
        OnEnable?.Invoke();
    }

    public override void PerformUpdateDirection()
    {
        foreach (var fish in phaseFishes) fish.UpdateDirection(Clock.Delta);
    }

    public override void PerformUpdateMovement()
    {
        // Taken before the loop moves the hooked fish, so that all make room around the same
        // point.
        var middle = hookedFish!.Position;
        foreach (var fish in phaseFishes)
        {
            fish.UpdateMovement(Clock.Delta);
            fish.MakeRoom(middle, Clock.RealDelta);
        }
    }

    public override void PerformUpdate()
    {
        base.PerformUpdate();
        if (!moveIndicator) return;
        // The cursor runs on RealDelta, whereas the fish swim on Clock.Delta.
        bool hitsBorder = bar.Update(Clock.RealDelta);
        OnMoveIndicator?.Invoke();
        // A border counts before the grade. Ftue_HookPerfect goes out in each update that finds
        // the cursor in the perfect range, not just on entering it.
        if (hitsBorder) HitBorder();
        else if (bar.GetGrade() == HookPrecision.Perfect) EventSystem.Dispatch(EventType.Ftue_HookPerfect);
    }

    /// <summary>The display is ready: the cursor starts to run.</summary>
    public void StartIndicator() => moveIndicator = !isDecided;

    /// <summary>Stops the cursor and says what the hook is worth there, as a <see cref="HookPrecision"/>.</summary>
    public int GetGrade()
    {
        moveIndicator = false;
        return (int)bar.GetGrade();
    }

    public void HookFish()
    {
        if (!Decide()) return;
        grade = GetGrade();
        SetHookBonus((HookPrecision)grade);
        // Stores the grade, so it has to follow GetGrade.
        AssemblePhaseData();
        // Shields that are left over don't go along into the fight.
        boosts.ClearBoost(BoostType.Shield);
        SoundController.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        stage!.Reward((HookPrecision)grade);
        OnCompletePhase(FishingState.Reel);
    }

    /// <summary>For whoever skips the bar. It is worth what it would be worth to the player in this moment.</summary>
    public void ForceCatch() => HookFish();

    /// <summary>Letting go costs as much as touching an end of the bar.</summary>
    public void ReleaseFish()
    {
        if (!Decide()) return;
        var released = hookedFish!;
        moveIndicator = false;
        SoundController.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        SoundController.PlayAudioClip(GameplaySfxType.SND_FX_FISHLEFTLURE);
        PhaseControllerData.TripManager.AddFishToReplace(released.FishID);
        // Becomes "LoseAllEndurance" below if letting go costs the lure its last endurance.
        FishingData.MatchData.FishingResults = "FishReleased";
        AssemblePhaseData();
        var trip = PhaseControllerData.TripManager;
        EventSystem.Dispatch(EventType.Gameplay_OnReleaseHookedFish, released.FishData, trip.CurrentSpotStatusDto.TripId, trip.GetEventResponseItem?.EventId ?? 0L);
        if (HasShield) ConsumeShield();
        else DamageLure();
        if (CurrentLureEndurance < 1) return; // that was its last: there is nothing left to go on with
        // Only reached while the lure lives on; otherwise LoseAllEndurance has already ended the
        // bullet time. Clearing IsHooked matters as Enable takes the first fish that has it set.
        bulletTime.End();
        (released.FishData.IsHooked, FishingData.HookedFish) = (false, null);
        stage!.LetGo();
        OnCompletePhase(FishingState.Lure);
    }

    /// <summary>Another cast, after the lure was lost.</summary>
    public void RestartGame()
    {
        // A game that has ended already isn't ended a second time.
        if (FishingData.EndGameStatus != EndGameStatus.None) return;
        SoundController.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        GameManager.EndGame(EndGameStatus.PlayerSurrender, "", 0);
        EventSystem.Dispatch(EventType.Gameplay_Restart);
    }

    /// <summary>
    /// Can be called again, or without Enable: there is just no stage to end then.
    /// </summary>
    public override void Dispatch()
    {
        moveIndicator = false;
        OnDispatch?.Invoke();
        stage?.End();
        stage = null;
    }

    public override void AssemblePhaseData()
    {
        // Marks a lost lure, whatever the cursor showed.
        if (CurrentLureEndurance < 1) grade = -1;
        var measured = StopFpsRecording("CatchPhase");
        // The third value is what the lure has lost: with a full endurance of 5 and 3 left it is
        // 2.
        FishingData.MatchData.SetCatchPhaseData(StartTime, grade, PhaseControllerData.LureStats.Endurance - CurrentLureEndurance, initialShieldCount,
            measured.AverageFPS, measured.Median);
    }

    public void Dispose() => EventSystem.RemoveListener(EventType.Ftue_InfinityEndurance, SetEnduranceInfinity);

    /// <summary>A second tap decides nothing.</summary>
    bool Decide()
    {
        // Also refuses input that comes before or after the catch state.
        if (isDecided || FishingData.FishingState != FishingState.Catch) return false;
        return isDecided = true;
    }

    /// <summary>
    /// Perfect earns the whole bonus, Great a share and the rest nothing. The percentages are used
    /// as factors: a stamina bonus of 20 at 0.5 gives 10.
    /// </summary>
    void SetHookBonus(HookPrecision grade)
    {
        var (bonus, setup) = (PhaseControllerData.LureStats.HookBonus, PhaseControllerData.GameSetupData.LurePhaseConfig);
        (FishingData.StaminaHookBonus, FishingData.DistanceHookBonus) = grade switch
        {
            HookPrecision.Perfect => (bonus.Stamina, bonus.Distance),
            HookPrecision.Great => (bonus.Stamina * setup.StaminaGreatHookBonusPercentage, bonus.Distance * setup.DistanceGreatHookBonusPercentage),
            _ => (0, 0),
        };
    }

    void HitBorder()
    {
        if (HasShield)
        {
            ConsumeShield();
            SoundController.PlayAudioClip(GameplaySfxType.SND_FX_ENDURANCESHIELD);
        }
        else DamageLure();
        // Losing the lure informs listeners, and one that calls Dispatch leaves no stage here.
        stage?.Hit();
    }

    /// <summary>
    /// Ask HasShield first: with none left ConsumeBoost throws. The event carries the number that
    /// remains.
    /// </summary>
    void ConsumeShield()
    {
        boosts.ConsumeBoost(BoostType.Shield);
        EventSystem.Dispatch(EventType.Gameplay_OnHitShield, boosts.GetBoost(BoostType.Shield));
    }

    void DamageLure()
    {
        SoundController.PlayAudioClip(GameplaySfxType.SND_FX_ENDURANCEHIT);
        // With infinite endurance the sound and the event still come, but the number stays.
        if (!infinityEndurance) PhaseControllerData.CurrentLureEndurance--;
        EventSystem.Dispatch(EventType.Gameplay_OnLureLoseEndurance, CurrentLureEndurance);
        if (CurrentLureEndurance < 1) LoseAllEndurance();
    }

    /// <summary>
    /// Reached from a border hit or from ReleaseFish. Setting isDecided makes later taps on hook or
    /// release do nothing. OnCompletePhase isn't called: the phase waits for RestartGame or
    /// SurrenderGame.
    /// </summary>
    void LoseAllEndurance()
    {
        (moveIndicator, isDecided) = (false, true);
        bulletTime.End();
        // Needs the endurance already below 1, which turns the stored grade into -1.
        AssemblePhaseData();
        FishingData.MatchData.FishingResults = "LoseAllEndurance";
        hookedFish!.FishData.IsHooked = false;
        hookedFish.BrokeTheLure = true;
        stage!.LoseLure();
        EventSystem.Dispatch(EventType.Gameplay_OnLureLoseAllEndurance, hookedFish.FishData, 0, 0, PhaseControllerData.TripManager.CurrentSpotStatusDto.TripId);
        OnLoseAllEndurance?.Invoke();
    }

    /// <summary>
    /// Stays set until the next Enable.
    /// </summary>
    void SetEnduranceInfinity(EventData data) => infinityEndurance = true;
}
