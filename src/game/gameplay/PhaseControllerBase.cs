using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>What every phase uses.</summary>
public sealed record PhaseServices(GameLoop Game, ISoundController SoundController, IEventSystem EventSystem, FPSMeasurerUtility FpsMeasurerUtility,
    GameManager GameManager, FishingData FishingData, MatchWays Ways, IHapticFeedbackController Haptics, ILocalizationService Texts);

/// <summary>
/// A phase of the match. There is one controller of each kind for each match; it tells <see cref="OnCompletePhase"/> which phase follows.
/// Time comes from <see cref="Clock"/> and chance from <see cref="Random"/> alone, so that a match can be played without a window, as fast as the computer can.
/// </summary>
public abstract class PhaseControllerBase(PhaseServices services) : IController
{
    protected ISoundController SoundController => services.SoundController;
    protected IEventSystem EventSystem => services.EventSystem;
    protected GameManager GameManager => services.GameManager;
    protected FishingData FishingData => services.FishingData;
    protected IHapticFeedbackController Haptics => services.Haptics;
    protected ILocalizationService Texts => services.Texts;
    protected Clock Clock => services.Game.Clock;
    protected Random Random => services.Game.Random;
    protected Log Log => services.Game.Log;

    protected PhaseControllerData PhaseControllerData { get; set; } = null!;
    protected Action<FishingState> OnCompletePhase { get; set; } = null!;
    /// <summary>Game time at which the phase began.</summary>
    public double StartTime { get; protected set; }

    public Action? OnEnable { get; set; }
    public Action? OnDispatch { get; set; }

    public abstract void Configure(PhaseControllerData phaseControllerData, Action<FishingState> onCompletePhase);
    public abstract void Dispatch();
    public virtual void Enable() { }

    public virtual void PerformUpdate()
    {
        PerformUpdateDirection();
        PerformUpdateMovement();
    }

    public virtual void PerformUpdateDirection() { }
    public virtual void PerformUpdateMovement() { }

    /// <summary>Writes the phase's part of the match record.</summary>
    public abstract void AssemblePhaseData();

    /// <summary>The player has had enough and goes home.</summary>
    public void SurrenderGame() => services.Ways.SurrenderGame(this);

    /// <summary>Reports the match and leaves it.</summary>
    protected void EndFight(EndGameStatus status, string fishId, int totalTime) => services.Ways.EndFight(this, status, fishId, totalTime);

    protected void StartFpsRecording(string profileName) => services.FpsMeasurerUtility.StartProfile(profileName);

    /// <summary>An empty one if none was running.</summary>
    protected FPSMeasurerResult StopFpsRecording(string profileName) => services.FpsMeasurerUtility.EndAndLogProfile(profileName) ?? new(Clock.RealSeconds);
}
