/*
 * Drives one fight from Enable to Dispatch. Enable builds the simulation and its stage, but the
 * fight waits: one event lets the stage begin, a later one sets HasBegun. PerformUpdate then feeds
 * the player's input to the simulation, whose events come back through Listeners as sounds, hints
 * and endings. A catch plays its ending and closes the match; a loss pauses the game until
 * TryAgain or LeaveGame. The fields fight, stage and ending are shared by all this, and a null
 * fight means that none is going on.
 */
using System.Numerics;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The fight with the hooked fish. It ends the match: the fish is landed, the line breaks, or the fish gets away; then the player may try again.</summary>
public sealed class ReelPhaseController(
    PhaseServices services, UnderwaterScenario water, WaterShow show, CatenaryLine line, MatchHands hands, LurePhaseBulletTime bulletTime,
    ToggleableSystem features, LiveOpsStatsUtility statistics, ReinforcementController reinforcements, FtueGeneralModule tutorial)
    : PhaseControllerBase(services), IDisposable, IBegins
{
    /// <summary>Who is no further may read what to do before the fish makes off.</summary>
    const int NewcomersLevel = 2;
    /// <summary>
    /// Handed to the fight as WaitsForFirstPull up to level 2; from level 3 on the wait is 0.
    /// </summary>
    const float NewcomersTime = 7;

    /// <summary>
    /// StopLoops silences these together when a fight ends or is released. A loop that this class
    /// starts must be listed here, or it plays on after the fight.
    /// </summary>
    static readonly GameplaySfxType[] Loops =
    [
        GameplaySfxType.SND_FX_REELING, GameplaySfxType.SND_NTF_NOTREELING, GameplaySfxType.SND_NTF_ALERTESCAPE, GameplaySfxType.SND_NTF_HIGHTENSION,
        GameplaySfxType.SND_NTF_LINETENSION,
    ];

    readonly TouchPlayerInput input = hands.Touches;
    /// <summary>
    /// Null until Begin has run. Enable and Release use both hints without a check, so Begin has to
    /// come first.
    /// </summary>
    ReinforcementObject tensionHint = null!, distanceHint = null!;
    FishBehaviour? hookedFish;
    ReelPhase? fight;
    ReelPhaseStage? stage;
    ReelEnding? ending;
    /// <summary>
    /// Drawn at random by the first Enable and kept by Release, so a later Enable of this
    /// controller starts at the same distance.
    /// </summary>
    float? initialDistance;
    /// <summary>
    /// Null means that no reel sound has been chosen yet. It equals neither true nor false, so the
    /// next update of a running fight counts as a change and starts one of the two loops.
    /// </summary>
    bool? wasReeling;

    void IBegins.Begin()
    {
        tensionHint = new() { Answer = HintAnswer.LetGo, OnShown = StandStill };
        distanceHint = new() { Answer = HintAnswer.Hold, OnShown = StandStill };
        // Listeners stay on from here until Dispose, also between fights. That is why the handlers
        // check for a fight or a stage before they act on it.
        foreach (var (type, listener) in Listeners) EventSystem.AddListener(type, listener);
    }

    /// <summary>
    /// This and the next three properties throw while there is no fight, so they may be read only
    /// between Enable and Release.
    /// </summary>
    public GreenArea GreenArea => Fight.GreenArea;
    public LineTensionHandler LineTension => Fight.LineTension;
    public GreenAreaDistanceMeter DistanceMeter => Fight.DistanceMeter;
    /// <summary>Where the fish is on the screen.</summary>
    public GridController Grid { get => Fight.Grid; set => Fight.Grid = value; }

    /// <summary>Where a place of the fight is seen, in units of the interface.</summary>
    public SKPoint OnStage(Vector2 place)
    {
        // The stage may narrow X for a big fish; without a stage the place is taken as it is. The
        // place (0, 0) lands at half the width and 0.42 of the height, so 420 on a stage 1000
        // high.
        var seen = stage?.OnScreen(place) ?? place;
        return new(Stage.Width / 2 + seen.X, water.Game.Stage.Height * ReelPhaseStage.MiddleOfFight + seen.Y);
    }

    /// <summary>Runs until the player has seen how the fight ended.</summary>
    public Job? Ending { get; private set; }

    /// <summary>The player still has to say what now.</summary>
    bool IsLost => fight is { Status: EndGameStatus.LineBreaks or EndGameStatus.FishEscapes } && FishingData.EndGameStatus == EndGameStatus.None;

    /// <summary>
    /// For code that can't go on without a fight. Handlers that may be called too early or too late
    /// test the field instead.
    /// </summary>
    ReelPhase Fight => fight ?? throw new InvalidOperationException("Nothing is on the hook.");

    (EventType, ListenerHandler)[] Listeners =>
    [
        (EventType.OnReceiveDistanceBonus, ShowFight), (EventType.OnFinishApplyDistanceBonus, StartFight), (EventType.Gameplay_OnComboIncrease, SoundCombo),
        (EventType.Gameplay_LineTensionStateChanged, SoundTension), (EventType.Gameplay_DistanceMeterStateChanged, SoundDistance),
        (EventType.Gameplay_OnBreakLine, OnBreakLine), (EventType.Gameplay_OnFishEscape, OnFishEscape), (EventType.Gameplay_OnCatchFish, OnCatchFish),
    ];

    /// <summary>
    /// Has to come before Enable, which reads the match from PhaseControllerData.
    /// </summary>
    public override void Configure(PhaseControllerData phaseControllerData, Action<FishingState> onCompletePhase) =>
        (PhaseControllerData, OnCompletePhase) = (phaseControllerData, onCompletePhase);

    public override void Enable()
    {
        var (match, setup) = (PhaseControllerData, PhaseControllerData.GameSetupData);
        (StartTime, wasReeling) = (Clock.Seconds, null);
        // Without a hooked fish this throws before a fight or a stage exists.
        hookedFish = Array.Find(match.AllFishes, static fish => fish.FishData.IsHooked) ?? throw new InvalidOperationException("Nothing is on the hook.");
        // The other fish leave the water, so that only the hooked one is left for the fight.
        foreach (var fish in match.AllFishes) if (fish != hookedFish && fish.Active) fish.Dispatch();
        initialDistance ??= GreenAreaDistanceMeter.GetInitialDistance(setup.ReelPhaseCfg.DistanceMeterStateCfg, Random);
        fight = new(EventSystem, setup, match.GameRemoteData.HookPhaseConfigsDto, hookedFish.FishData, match.SessionData.PlayerData.GearStats, Random, initialDistance.Value,
            statistics.GetStat(StatsKeys.ExpertModeActive, false))
        {
            UsesGrid = features.GetFeature(FeatureType.ReelPhaseGrid),
            WaitsForFirstPull = match.SessionData.PlayerData.Level <= NewcomersLevel ? NewcomersTime : 0,
        };
        line.ConnectToPointA(water.LineStart);
        line.ConnectToPointB(match.ActiveLureObject.LineTarget);
        // The input goes in as functions, so the stage reads the reel and the rod afresh whenever
        // it asks. Without a rod among the gear, model 1 is shown.
        stage = water.Add(new ReelPhaseStage(show, water, line, match.ActiveLureObject, hookedFish, fight, () => input.IsReeling, () => input.GetRodAxisX,
            match.SessionData.PlayerData.GetEquippedGear(GearType.Rod)?.ArtID ?? 1));
        StartFpsRecording("ReelPhase");
        OnEnable?.Invoke();
        EventSystem.Dispatch(EventType.OnConsumablesUse, ConsumableUsage.ReelPhase);
        tensionHint.ActiveReinforcement(Texts.GetTranslation("REINFORCEMENT_TENSION"), 1, () => GoOn(tensionHint));
        distanceHint.ActiveReinforcement(Texts.GetTranslation("REINFORCEMENT_DISTANCE"), 1, () => GoOn(distanceHint));
    }

    public override void PerformUpdate()
    {
        if (fight == null) return;
        bool isReeling = input.IsReeling;
        fight.InfinityMode = GameManager.InfinityMode;
        fight.Step(Clock.Delta, Clock.RealDelta, isReeling, new Vector2(input.GetRodAxisX, -input.GetRodAxisY));
        // The status is looked at after the step, so a fight that has just ended starts no new
        // loop. While the reel is held or left alone without a change, nothing is played again.
        if (fight is not { HasBegun: true, Status: EndGameStatus.None } || isReeling == wasReeling) return;
        wasReeling = isReeling;
        // The two loops exclude each other: the one for the former state is stopped before the
        // other starts.
        SoundController.StopClip(isReeling ? GameplaySfxType.SND_NTF_NOTREELING : GameplaySfxType.SND_FX_REELING, forceStopLoop: true);
        SoundController.PlayAudioClip(isReeling ? GameplaySfxType.SND_FX_REELING : GameplaySfxType.SND_NTF_NOTREELING);
        if (isReeling) Haptics.TriggerTaptic(HapticType.HEAVY);
    }

    /// <summary>The same fish once more, after the line broke or it got away.</summary>
    public void TryAgain()
    {
        if (!IsLost) return;
        SoundController.PlayAudioClip(GameplaySfxType.SND_FX_GODRAY);
        EventSystem.Dispatch(EventType.Gameplay_TryAgain, FishingData.MatchData.TripId, PhaseControllerData.TripManager.GetEventResponseItem?.EventId ?? 0L);
        hands.Keys.Release();
        Fight.TryAgain();
        // The old ending stops before the stage takes over the fish again; Show had switched the
        // stage off.
        ending?.End();
        line.ConnectToPointB(PhaseControllerData.ActiveLureObject.LineTarget); // a fish that got away has shaken it off
        stage!.Begin();
        (StartTime, wasReeling, GameManager.Paused) = (Clock.Seconds, null, false);
    }

    /// <summary>The player lets the lost fish go.</summary>
    public void LeaveGame()
    {
        if (!IsLost) return;
        AssemblePhaseData();
        // Has to follow AssemblePhaseData, which writes the bare status into the same field. A
        // broken line then reads "Quit|LineBreaks".
        FishingData.MatchData.FishingResults = $"Quit|{Fight.Status}";
        EndFight(Fight.Status, hookedFish!.FishID, totalTime: 0);
    }

    public override void AssemblePhaseData()
    {
        var measured = StopFpsRecording("ReelPhase");
        var (tension, area) = (Fight.LineTension, Fight.GreenArea);
        FishingData.MatchData.FishingResults = Fight.Status.ToString();
        FishingData.MatchData.SetReelPhaseData(StartTime, area.GreenAreaCombo.MaxCombo, tension.MaxTension, tension.ReelingTime, tension.AverageTension,
            Fight.DistanceMeter.DistanceLeftToCatch, area.TotalTimeInsideGreenArea, measured.AverageFPS, measured.Median);
    }

    public override void Dispatch()
    {
        if (fight == null) return;
        OnDispatch?.Invoke();
        // Ends the stage, which moves the fish, before the fish itself is dispatched. It also
        // clears the fight, so a second Dispatch returns at once.
        Release();
        PhaseControllerData.TripManager.AddFishToReplace(hookedFish!.FishID);
        if (hookedFish.Active) hookedFish.Dispatch();
        hookedFish = null;
        // Reports the end of the phase only while the game is still in it; if the state has moved
        // on, nobody is told.
        if (FishingData.FishingState == FishingState.Reel) OnCompletePhase(FishingState.None);
    }

    public void Dispose()
    {
        Release();
        // Listeners makes new delegates at each call, but two delegates for the same method of the
        // same object are equal.
        foreach (var (type, listener) in Listeners) EventSystem.RemoveListener(type, listener);
    }

    /// <summary>
    /// Shared by Dispatch and Dispose. It may run twice, because the fields are null after the
    /// first time.
    /// </summary>
    void Release()
    {
        fight?.Dispose();
        stage?.End();
        ending?.End();
        (fight, stage, ending) = (null, null, null);
        tensionHint.Deactivate();
        distanceHint.Deactivate();
        StopLoops();
    }

    /// <summary>The hook has been celebrated.</summary>
    void ShowFight(EventData data)
    {
        // The second condition and the inactive stage keep a repeated event from starting the
        // approach of the fish again.
        if (stage is { Active: false } && fight is { HasBegun: false }) stage.Begin();
    }

    /// <summary>The hook's bonus has drawn the fish nearer: as soon as time runs again, it fights.</summary>
    void StartFight(EventData data)
    {
        if (fight is not { HasBegun: false } || stage == null) return;
        float seconds = bulletTime.End();
        stage.After(seconds, () =>
        {
            // The fight may have been released or decided during the wait; a null fight fails this
            // test too.
            if (fight is not { Status: EndGameStatus.None }) return;
            SoundController.PlayAudioClip(MusicType.SND_MSC_REELPHASE);
            SoundController.PlayAudioClip(GameplaySfxType.SND_FX_TRANSITION);
            // Replaces the time set in Enable, so the celebration before the fight doesn't count.
            StartTime = Clock.Seconds;
            fight.HasBegun = true;
        }, real: true);
    }

    void OnBreakLine(EventData data)
    {
        SoundController.PlayAudioClip(GameplaySfxType.SND_FX_LINEBREAK);
        Lose(ending => ending.Snap());
    }

    void OnFishEscape(EventData data)
    {
        Lose(ending => ending.Lose());
    }

    /// <summary>The match stands still, but it is hushed only when the player has seen and heard what happened.</summary>
    void Lose(Func<ReelEnding, Task> play)
    {
        if (fight == null) return;
        // Comes before AssemblePhaseData, which reads the distance left from this meter.
        fight.DistanceMeter.SetRemainDistancePercentage(fight.Status);
        AssemblePhaseData();
        StopLoops();
        GameManager.Paused = true;
        SoundController.ChangeSnapshot(SoundSnapshot.Default, 0);
        Show(async ending =>
        {
            await play(ending);
            if (tutorial.FtueFinished) SoundController.ChangeSnapshot(SoundSnapshot.Pause, 0.8f);
            else LeaveGame(); // nobody asks a beginner to pay for another try
        });
    }

    void OnCatchFish(EventData data)
    {
        if (fight == null) return;
        fight.DistanceMeter.SetRemainDistancePercentage(fight.Status);
        AssemblePhaseData();
        StopLoops();
        // MathF.Round takes halves to the even number: 62.5 becomes 62, and 63.5 becomes 64.
        int totalTime = (int)MathF.Round(FishingData.MatchData.TotalTime);
        // The win is decided before the landing is played, and EndFight follows only after it.
        // Lose decides nothing at this point, since the player may still try again.
        GameManager.Decide(EndGameStatus.Win, hookedFish!.FishID, totalTime);
        Show(async ending =>
        {
            await ending.Land();
            EndFight(EndGameStatus.Win, hookedFish!.FishID, totalTime);
        });
    }

    void Show(Func<ReelEnding, Task> play)
    {
        tensionHint.Deactivate(); // too late for them
        distanceHint.Deactivate();
        // Keeps the stage from moving the fish while the ending plays, and sets the camera's
        // shaking, tilt and widening back to 0.
        stage!.Active = false;
        ending = water.Add(new ReelEnding(show, line, PhaseControllerData.ActiveLureObject, hookedFish!));
        Ending = ending.Run(() => play(ending));
    }

    void SoundTension(EventData data)
    {
        var (state, rises) = (data.GetParam<TensionState>(0), data.GetParam<bool>(1));
        // At most one of the two loops plays. Rising to High starts the second and stops the
        // first, rising to Dangerous does the reverse, and falling back to High stops both but
        // leaves the hint as it is.
        Sound(GameplaySfxType.SND_NTF_HIGHTENSION, rises && state == TensionState.Dangerous);
        Sound(GameplaySfxType.SND_NTF_LINETENSION, rises && state == TensionState.High);
        if (rises && state == TensionState.High && tutorial.FirstResultSectionComplete) Remind(tensionHint);
        else if (state < TensionState.High) Calm(tensionHint);
    }

    void SoundDistance(EventData data)
    {
        var state = data.GetParam<DistanceState>(0);
        // Bad brings up the hint and doesn't touch the alarm. Critical sounds the alarm and leaves
        // the hint alone; the remaining states stop the alarm and calm the hint.
        if (state == DistanceState.Bad) Remind(distanceHint);
        else Sound(GameplaySfxType.SND_NTF_ALERTESCAPE, state == DistanceState.Critical);
        if (state is not (DistanceState.Bad or DistanceState.Critical)) Calm(distanceHint);
    }

    void SoundCombo(EventData data)
    {
        // A combo of 0 or 1 is silent and resets the pitch for the next run; sound starts at 2.
        if (data.GetParam<byte>(0) >= 2) SoundController.PlayAudioClip(GameplaySfxType.SND_FX_REELING_COMBO);
        else SoundController.ResetPitch(GameplaySfxType.SND_FX_REELING_COMBO);
    }

    void Sound(GameplaySfxType loop, bool plays)
    {
        if (plays) SoundController.PlayAudioClip(loop);
        else SoundController.StopClip(loop, forceStopLoop: true);
    }

    void StopLoops()
    {
        foreach (var loop in Loops) SoundController.StopClip(loop, forceStopLoop: true);
    }

    // ---- hints for who doesn't react in time: while one is read, the fight stands still

    void Remind(ReinforcementObject hint)
    {
        hint.Pause = false;
        // A hint already handed over isn't handed over again when the same state is reported once
        // more.
        if (hint is { ReinforcementActived: true, IsHandedOver: false }) reinforcements.ActiveReinforcement(hint);
    }

    static void Calm(ReinforcementObject hint)
    {
        hint.Reset();
        // Holds the hint back until Remind lifts the pause.
        hint.Pause = true;
    }

    /// <summary>
    /// Runs when a hint is shown. GoOn must follow, or the game stays paused and the reel locked.
    /// </summary>
    void StandStill()
    {
        GameManager.Paused = true;
        input.LockReel(true);
    }

    void GoOn(ReinforcementObject hint)
    {
        GameManager.Paused = false;
        input.LockReel(false);
        // An answered hint is done with; Enable sets it up again for the next fight.
        hint.Deactivate();
    }
}
