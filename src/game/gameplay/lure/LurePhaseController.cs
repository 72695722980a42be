/*
 * Runs the part of a match in which the lure is steered, joining the rules of LurePhase to input,
 * sound, camera, hints and effects. Begin adds the event listeners that Dispose removes. Configure
 * builds a new LurePhase with its callbacks and must come before Enable, which frees the lure and
 * starts sound, effects and hints. PerformUpdate then advances the rules and carries their result
 * over to the scene. A bite comes back through OnFishReachLure, which records the statistics and
 * completes the phase with FishingState.Catch; Dispatch puts hints, camera and effects away.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Gameplay;

/// <summary>The first phase of a match: the player steers the lure and calls the fish around it, until one of them bites.</summary>
public sealed class LurePhaseController(
    PhaseServices services, UnderwaterScenario scene, GesturePlayerInput playerInput, ILineConnectors fishingLine, LureCameraController phaseCameraController,
    LurePhaseBulletTime lurePhaseBulletTime, IBoostController boostController, LurePhaseEffects effects,
    ReinforcementController reinforcements) : PhaseControllerBase(services), IDisposable, IBegins
{
    readonly ReinforcementObject radialHint = new(), directedHint = new();
    bool wasReeling;

    void IBegins.Begin()
    {
        boostController.SetBoost(BoostType.Shield, 0);
        EventSystem.AddListener(EventType.Gameplay_LureCameraMove, ResetReinforcemenet);
        EventSystem.AddListener(EventType.OnShieldConsumableUsed, OnShieldConsumableUsed);
    }

    /// <summary>
    /// Null until Configure has run, so AttentionController, ForceWave and PerformUpdate can't be
    /// used before it; Dispatch allows for that with its null check.
    /// </summary>
    public LurePhase Phase { get; private set; } = null!;
    public AttentionController AttentionController => Phase.Attention;
    public SceneObject LureRoot => scene.LureRoot;
    /// <summary>The fish of the match, and again whenever others of them can be called.</summary>
    public Action<LurePhaseFish[]>? OnConfigureFishes { get; set; }
    /// <summary>A family is seen for the first time in this match.</summary>
    public Action<FishFamilyType>? OnUpdateFishcard { get; set; }

    public override void Configure(PhaseControllerData phaseControllerData, Action<FishingState> onCompletePhase)
    {
        Log.Info("Configure Lure Phase");
        (PhaseControllerData, OnCompletePhase) = (phaseControllerData, onCompletePhase);
        Phase = new(phaseControllerData.Shoal, phaseControllerData.LureStats, phaseControllerData.GameRemoteData) { OnBite = OnFishReachLure };
        AttentionController.IsInsideScreen = place => phaseControllerData.CameraRef.IsOnStage(place, 0.3f);
        AttentionController.OnWave = EmitWave;
        AttentionController.OnWaveFelt = fish => effects.Startle(fish, LureRoot.WorldPosition);
        AttentionController.OnFishAttracted = OnFishAttracted;
        OnConfigureFishes?.Invoke(Phase.Fish);
    }

    public override void Enable()
    {
        SoundController.StopClip(SoundController.EnvironmentAmbience, forceStopLoop: true);
        SoundController.PlayAudioClip(AmbienceType.SND_AMB_UNDERWATER);
        SoundController.PlayAudioClip(MusicType.SND_MSC_LUREPHASE);
        EventSystem.Dispatch(EventType.OnConsumablesUse, ConsumableUsage.LurePhase);
        OnEnable?.Invoke();
        // Clears Hooked; without this Phase.Update would return at once when the lure is let out
        // again after a bite.
        Phase.Enable();
        effects.Show(Phase);
        phaseCameraController.SetupCamera();
        ConfigureLure(PhaseControllerData.ActiveLureObject);
        StartFpsRecording("LurePhase");
        (StartTime, wasReeling) = (Clock.Seconds, false);
        ArmHints();
    }

    // ---- hints for who hesitates: first to call the fish, then, as soon as one listens, to call it by its side

    void ArmHints()
    {
        radialHint.ActiveReinforcement(Texts.GetTranslation("REINFORCEMENT_EMITRADIAL"), PhaseControllerData.GameRemoteData.GlobalConfigsDto.ReinforcementSystem.RadialWaveTime,
            () => { }, "finger_right");
        directedHint.ActiveReinforcement(Texts.GetTranslation("REINFORCEMENT_EMITDIRECTIONAL"), 10, GoOnWithRadialHint);
        // Only the radial hint is handed over at first. The pause marks this one as waiting, and
        // PerformUpdate looks for that mark before it calls ShowDirectedHint.
        directedHint.Pause = true;
        reinforcements.ActiveReinforcement(radialHint);
    }

    /// <summary>
    /// Clearing the pause also makes the test in PerformUpdate fail, so an attentive fish doesn't
    /// start this hint anew at each step.
    /// </summary>
    void ShowDirectedHint()
    {
        directedHint.Reset();
        (directedHint.Pause, radialHint.Pause) = (false, true);
        reinforcements.ActiveReinforcement(directedHint);
    }

    void GoOnWithRadialHint()
    {
        // Once the radial hint is no longer active, a late callback from the directed one can't
        // bring it back.
        if (!radialHint.ReinforcementActived) return;
        radialHint.Pause = false;
        radialHint.Reset();
        reinforcements.ActiveReinforcement(radialHint);
    }

    /// <summary>
    /// Starts both hints over, because the player is doing something. The optional argument lets
    /// one method serve as event listener and as a plain call while reeling.
    /// </summary>
    void ResetReinforcemenet(EventData? news = null)
    {
        radialHint.Reset();
        directedHint.Reset();
    }

    /// <summary>
    /// Puts the lure at zero offset and full size, facing -Z, the way MoveLure draws it home, and
    /// then ties the line between the scene's start point and the lure.
    /// </summary>
    void ConfigureLure(LureObject lure)
    {
        lure.SetAnimatorActive(true);
        (lure.Position, lure.WorldRotation, lure.Scale) = (default, Facing.Towards(-Vector3.UnitZ), Vector3.One);
        fishingLine.ConnectToPointA(scene.LineStart);
        fishingLine.ConnectToPointB(lure.LineTarget);
    }

    public override void Dispatch()
    {
        // Leaving while the player still reels gives PerformUpdate no release to react to, so the
        // looping sound has to be ended here.
        SoundController.StopClip(GameplaySfxType.SND_FX_REELING, forceStopLoop: true);
        OnDispatch?.Invoke();
        radialHint.Deactivate();
        directedHint.Deactivate();
        phaseCameraController.Dispatch();
        effects.Hide();
        // A fish that isn't hooked loses 0.3 of its attention here: one with 10 goes on with 7.
        Phase?.Dispatch();
    }

    public override void PerformUpdate()
    {
        var lure = PhaseControllerData.ActiveLureObject;
        bool isReeling = playerInput.IsReeling;
        // A bite calls OnFishReachLure, and through it OnCompletePhase, before Update returns. The
        // check of Hooked must follow directly, or this step would still move the lure and could
        // restart the reeling sound that the bite has just stopped.
        Phase.Update(Clock.Delta, isReeling, RodAxis, GameManager.StopInput);
        if (Phase.Hooked != null) return; // the next phase has begun
        LureRoot.WorldPosition = Phase.LurePosition;
        lure.PlayReelAnimation(isReeling);
        effects.AimWave(RodAxis);
        UpdateKnownFish();
        // The lured fish must face the lure and be near enough in time, not in distance: at a
        // speed of 4, a mouth 1 away needs 0.25 seconds, which counts if TimeToOpenMouth is at
        // least that.
        if (Phase.Attention.HasFishLured && Array.Exists(Phase.Fish, static fish => fish.ShouldOpenMouth)) lurePhaseBulletTime.Start();
        phaseCameraController.UpdateCamera();
        if (isReeling) ResetReinforcemenet();
        if (directedHint is { ReinforcementActived: true, Pause: true } && Array.Exists(Phase.Fish, static fish => fish.AttentionLevel == AttentionLevelType.Attentive))
            ShowDirectedHint();
        // The sound changes only when reeling begins or ends, not at each step. Enable sets
        // wasReeling to false, so reeling that is already going on at the first step counts as a
        // beginning.
        if (isReeling == wasReeling) return;
        wasReeling = isReeling;
        if (isReeling) SoundController.PlayAudioClip(GameplaySfxType.SND_FX_REELING);
        else SoundController.StopClip(GameplaySfxType.SND_FX_REELING, forceStopLoop: true);
    }

    /// <summary>The stick as seen from above: its right is the picture's right, and up leads into the picture.</summary>
    Vector2 RodAxis
    {
        // Flattens the camera's forward onto the ground and turns it a quarter for the right.
        // Looking along +Z gives into = (0, 1) and right = (-1, 0), so a stick pushed fully right
        // yields (-1, 0): the picture's right is then negative X.
        get
        {
            if (!playerInput.IsMovingRodInput) return default;
            var ahead = PhaseControllerData.CameraRef.Pose.Forward;
            var into = Vector2.Normalize(new(ahead.X, ahead.Z));
            return into * playerInput.GetRodAxisY + new Vector2(-into.Y, into.X) * playerInput.GetRodAxisX;
        }
    }

    void UpdateKnownFish()
    {
        foreach (var fish in Phase.Fish)
        {
            var family = fish.FishData.FamilyType;
            if (FishingData.KnownFishList.Contains(family) || !PhaseControllerData.CameraRef.IsOnStage(fish.Position)) continue;
            // Added before the callback and before the next fish is looked at, so two of one
            // family that appear in the same step are reported once.
            FishingData.KnownFishList.Add(family);
            OnUpdateFishcard?.Invoke(family);
        }
    }

    void EmitWave(AttentionWave wave)
    {
        EventSystem.Dispatch(wave.IsDirected ? EventType.Gameplay_OnDirectionalAttention : EventType.Gameplay_OnRadialAttention);
        SoundController.PlayAudioClip(wave.IsDirected ? GameplaySfxType.SND_FX_LUREWAVE_DIRECT : GameplaySfxType.SND_FX_LUREWAVE_RADIAL);
        effects.EmitWave(wave, Phase.Config.WaveSystem.DirectedWaveAngle);
        // The sign is turned because X runs against the picture's right in a view along +Z: a
        // direction with X = -1 is passed as 1.
        PhaseControllerData.ActiveLureObject.PlayPullAnimation(-wave.Direction.X);
    }

    void OnFishAttracted(LurePhaseFish fish)
    {
        SoundController.PlayAudioClip(GameplaySfxType.SND_FX_FISHSWOSH);
        EventSystem.Dispatch(EventType.Gameplay_OnMaxAttentionReached);
    }

    void OnFishReachLure(LurePhaseFish fish)
    {
        SoundController.StopClip(GameplaySfxType.SND_FX_REELING, forceStopLoop: true);
        SoundController.PlayAudioClip(GameplaySfxType.SND_FX_FISHCATCHLURE);
        // Wave counts and times are read before AttentionController.Reset below, so the record
        // doesn't depend on what Reset clears.
        AssemblePhaseData();
        FishingData.HookedFish = fish.FishData;
        AttentionController.Reset();
        EventSystem.Dispatch(EventType.Gameplay_OnHookFish, fish.FishData);
        // Comes last, so that the statistics and HookedFish are in place before control passes to
        // the next phase.
        OnCompletePhase(FishingState.Catch);
    }

    public override void AssemblePhaseData()
    {
        // Ends the recording that Enable began under the same name, so the frame figures cover
        // this phase only.
        var frames = StopFpsRecording("LurePhase");
        FishingData.MatchData.SetLurePhaseData(StartTime, AttentionController.RadialWaveCount, AttentionController.DirectionalWaveCount,
            AttentionController.TimeBeforeFirstWave, phaseCameraController.TimeMovingCamera, AttentionController.TimeEmittingWaves, frames.AverageFPS, frames.Median);
    }

    // ---- for lessons

    public void ForceWave(bool isRadial, bool forceAttention) => AttentionController.ForceWave(isRadial, RodAxis, forceAttention);

    /// <summary>Only fish of these names can be called, for as long as the list is used.</summary>
    public void ChangeFtueFishAttention(List<string> fishToAttract, bool useFtueFish)
    {
        AttentionController.ChangeFtueFishAttention(fishToAttract, useFtueFish);
        // Listeners get the whole array again, not just the fish named in the list.
        if (useFtueFish) OnConfigureFishes?.Invoke(Phase.Fish);
    }

    void OnShieldConsumableUsed(EventData data)
    {
        int shields = data.GetParam<int>(0);
        // The same number goes to the match data and to the boost, which Begin set to 0; using 2
        // shields adds 2 to each.
        PhaseControllerData.AddConsumableShields(shields);
        boostController.AddBoost(BoostType.Shield, shields);
    }

    public void Dispose()
    {
        EventSystem.RemoveListener(EventType.OnShieldConsumableUsed, OnShieldConsumableUsed);
        EventSystem.RemoveListener(EventType.Gameplay_LureCameraMove, ResetReinforcemenet);
    }
}
