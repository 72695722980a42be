using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>How far out the fish is, in the same units as its speed. At 0 it is caught, at the other end it is gone.</summary>
public sealed class GreenAreaDistanceMeter : IDisposable
{
    /// <summary>As the player reads it: a fish is gone at 30 metres.</summary>
    public const float UnitsAMetre = 6;

    /// <summary>Seconds from a warning to the reel.</summary>
    const float SlowHand = 1.7f;
    const float WithinReach = 0.7f;

    readonly IEventSystem events;
    readonly FishData fish;
    readonly DistanceMeterStateCfg config;
    readonly HookPhaseConfig hookPhaseConfig;
    readonly HookPhaseConfigsDto hookPhaseConfigs;
    readonly float initialDistance;
    HookPrecision grade;
    float bonus, bonusGiven, bonusSeconds, bonusDuration;
    int? fishSpeed;
    bool neverWins;

    /// <param name="initialDistance">from <see cref="GetInitialDistance"/>: a new try with the same fish begins at the same place</param>
    public GreenAreaDistanceMeter(IEventSystem events, FishData fish, GameSetupData setup, HookPhaseConfigsDto hookPhaseConfigs, float initialDistance)
    {
        this.events = events;
        this.fish = fish;
        this.hookPhaseConfigs = hookPhaseConfigs;
        this.initialDistance = initialDistance;
        (config, hookPhaseConfig, FishDistance) = (setup.ReelPhaseCfg.DistanceMeterStateCfg, setup.HookPhaseConfig, initialDistance);
        State = StateOf(GetNormalizedFishDistance());
        events.AddListener(EventType.Gameplay_ForceNeverWin, ForceNeverWin);
        events.AddListener(EventType.OnReceiveDistanceBonus, ReceiveDistanceBonus);
        events.AddListener(EventType.OnFishingDistanceConsumableUsed, UseConsumable);
        events.AddListener(EventType.Ftue_ChangeFishSpeed, ChangeFishSpeed);
    }

    public float FishDistance { get; private set; }
    public int Metres => (int)MathF.Ceiling(FishDistance / UnitsAMetre);
    public DistanceState State { get; private set; }
    /// <summary>Percent of the way that were left when the fish was lost.</summary>
    public float DistanceLeftToCatch { get; private set; }
    public bool CanEscape => FishDistance >= config.FleeDistance;
    public bool CanCatch => FishDistance <= 0;
    /// <summary>If it goes on like this, it is gone before a slow hand has answered.</summary>
    public bool EscapesSoon => config.FleeDistance - FishDistance < Speed * SlowHand;

    /// <summary>0 landed, 1 gone.</summary>
    public float GetNormalizedFishDistance() => config.FleeDistance > 0 ? Math.Clamp(FishDistance / config.FleeDistance, 0, 1) : 0;

    public static float GetInitialDistance(DistanceMeterStateCfg config, Random random) => config.StartFishDistance.Random(random) * config.FleeDistance;

    /// <summary>A fish that is fought again keeps what the hook has given, and is within reach: a try that is paid for has to be one.</summary>
    public void Initialize() => FishDistance = Math.Clamp(initialDistance - BonusOf(grade), 0, WithinReach * config.FleeDistance);

    /// <param name="realSeconds">for the hook's bonus, which slow motion doesn't hold up</param>
    public void Tick(float seconds, float realSeconds)
    {
        float distance = FishDistance + Speed * seconds - DrawNearer(realSeconds);
        FishDistance = Math.Clamp(distance, neverWins ? config.FleeDistance / 4f : 0, config.FleeDistance);
        var state = StateOf(GetNormalizedFishDistance());
        if (state != State)
        {
            State = state;
            events.Dispatch(EventType.Gameplay_DistanceMeterStateChanged, state);
        }
        if (bonusDuration == 0 || bonusSeconds < bonusDuration) return;
        bonusDuration = 0;
        events.Dispatch(EventType.OnFinishApplyDistanceBonus);
    }

    public void SetRemainDistancePercentage(EndGameStatus status) => DistanceLeftToCatch =
        status is EndGameStatus.LineBreaks or EndGameStatus.FishEscapes && initialDistance > 0 ? MathF.Min(FishDistance / initialDistance, 1) * 100 : 0;

    public void Dispose()
    {
        events.RemoveListener(EventType.Gameplay_ForceNeverWin, ForceNeverWin);
        events.RemoveListener(EventType.OnReceiveDistanceBonus, ReceiveDistanceBonus);
        events.RemoveListener(EventType.OnFishingDistanceConsumableUsed, UseConsumable);
        events.RemoveListener(EventType.Ftue_ChangeFishSpeed, ChangeFishSpeed);
    }

    float Speed => fishSpeed ?? fish.Speed;

    float BonusOf(HookPrecision grade) => (hookPhaseConfigs.GetBonusConfig(grade)?.DistanceBonus ?? 0) * config.FleeDistance;

    /// <summary>Once for each fish.</summary>
    void ReceiveDistanceBonus(EventData data)
    {
        if (bonusSeconds > 0) return;
        grade = (HookPrecision)data.GetParam<int>(0);
        (bonus, bonusGiven, bonusSeconds) = (BonusOf(grade), 0, 0);
        bonusDuration = MathF.Max(hookPhaseConfig.GetPrecisionConfig(grade)?.AttributionDuration ?? 0, 0.01f);
    }

    /// <summary>What the hook's bonus gives in this frame.</summary>
    float DrawNearer(float realSeconds)
    {
        if (bonusDuration == 0) return 0;
        bonusSeconds += realSeconds;
        float before = bonusGiven;
        bonusGiven = bonus * Ease.OutQuad(MathF.Min(bonusSeconds / bonusDuration, 1));
        return bonusGiven - before;
    }

    DistanceState StateOf(float distance)
    {
        foreach (var (state, range) in config.States) if (range.IsInsideRange(distance)) return state;
        return DistanceState.Critical;
    }

    void ForceNeverWin(EventData data) => neverWins = data.GetParam<bool>(0);

    void UseConsumable(EventData data) =>
        FishDistance = MathF.Max(FishDistance - Math.Clamp(Math.Abs(data.GetParam<int>(0)) / 100f, 0, 1) * config.FleeDistance, 0);

    /// <summary>The tutorial's fish is as fast as the lesson needs it.</summary>
    void ChangeFishSpeed(EventData data) => fishSpeed = data.GetParam<int>(0);
}
