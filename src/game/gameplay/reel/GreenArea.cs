using System.Numerics;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>How well the player keeps the rod on the fish.</summary>
public enum RodIndicatorState
{
    Default = 0,
    Great = 1,
    Perfect = 2,
    Bad = 3,
}

/// <summary>
/// Experts keep a mark on the fish with the rod. The fish pushes it about; outside of the green area the reel is weaker and the line suffers. For
/// everybody else the mark is hidden, which counts as inside. Places are those of the <see cref="VirtualPlayableGrid"/>.
/// </summary>
public sealed class GreenArea : IDisposable
{
    /// <summary>Of the rectangle over the fish.</summary>
    public static readonly Vector2 Size = new(176, 132);

    const float ForcedMove = 0.25f;

    readonly IEventSystem events;
    readonly FishData fish;
    readonly EquipmentStats player;
    readonly ReelPhaseCfg config;
    readonly Random random;
    Vector2 fishForceDirection, noise, targetNoise, forcedFrom, forcedTo;
    float newRodTargetCooldown, noiseInterpolation, reelTimer, outOfAreaTimer, forcedSeconds = ForcedMove;
    bool canAutoClampRod = true;

    public GreenArea(IEventSystem events, FishData fish, EquipmentStats player, ReelPhaseCfg config, Random random, bool isExpertModeActive)
    {
        this.events = events;
        this.fish = fish;
        this.player = player;
        this.config = config;
        this.random = random;
        (GreenAreaCombo, IsExpertModeActive) = (new(events), isExpertModeActive);
        events.AddListener(EventType.GameplaySetRodIndicatorPosition, ForceRodPosition);
    }

    public bool IsExpertModeActive { get; }
    /// <summary>The middle of the rectangle: where the fish is.</summary>
    public Vector2 Place { get; private set; }
    /// <summary>The mark that the rod steers.</summary>
    public Vector2 RodIndicator { get; private set; }
    public bool InsideArea { get; private set; } = true;
    /// <summary>The mark has been away from the fish for a while, and nobody steers it.</summary>
    public bool IsRodIdle { get; private set; }
    public RodIndicatorState RodState { get; private set; }
    public GreenAreaCombo GreenAreaCombo { get; }
    /// <summary>How fast the fish comes in and the line tightens or recovers at the moment.</summary>
    public InsideOutsideAreaValues Result { get; private set; } = new();
    /// <summary>The fish comes in.</summary>
    public bool IsReeling => fish.Speed < 0;
    public float ReelingSpeed => fish.Speed;
    public float TotalTimeInsideGreenArea { get; private set; }

    public void Initialize()
    {
        GreenAreaCombo.Reset();
        (TotalTimeInsideGreenArea, reelTimer, outOfAreaTimer) = (0, 0, 0);
        SetRodIdle(false);
    }

    /// <param name="rod">-1 to 1 each, right and down</param>
    /// <param name="fishPlace">where the fish is on the screen</param>
    public void Tick(float seconds, bool isReeling, Vector2 rod, Vector2 fishPlace)
    {
        Place = fishPlace;
        if (IsExpertModeActive) MoveRodIndicator(seconds, rod);
        if (InsideArea) TotalTimeInsideGreenArea += seconds;
        outOfAreaTimer = InsideArea || rod != default ? 0 : outOfAreaTimer + seconds;
        SetRodIdle(outOfAreaTimer > config.MaxTimeOutOfArea && IsFar());
        if (InsideArea && isReeling) GreenAreaCombo.Increase((int)MathF.Ceiling(reelTimer += seconds));
        else
        {
            reelTimer = 0;
            GreenAreaCombo.Reset();
        }
        fish.RodAndReelGain = Result = GainOf(isReeling);
        SetRodState(!isReeling ? RodIndicatorState.Default
            : !InsideArea ? RodIndicatorState.Bad
            : GreenAreaCombo.ComboCount >= config.ComboSystem.ComboForPerfect ? RodIndicatorState.Perfect
            : GreenAreaCombo.ComboCount >= config.ComboSystem.ComboForGreat ? RodIndicatorState.Great : RodIndicatorState.Default);
    }

    public void Dispose() => events.RemoveListener(EventType.GameplaySetRodIndicatorPosition, ForceRodPosition);

    InsideOutsideAreaValues GainOf(bool isReeling) => (isReeling, InsideArea, IsExpertModeActive) switch
    {
        (true, true, true) => config.RodAndReelGainCfg.ReelInsideArea,
        (true, true, false) => config.RodAndReelGainCfg.ReelInsideAreaBasicMode,
        (true, false, _) => config.RodAndReelGainCfg.ReelOutsideArea,
        (false, _, true) => config.RodAndReelGainCfg.NotReelingInsideAreaBasicMode,
        (false, true, false) => config.RodAndReelGainCfg.NotReelingInsideArea,
        (false, false, false) => config.RodAndReelGainCfg.NotReelingOutsideArea,
    };

    void MoveRodIndicator(float seconds, Vector2 rod)
    {
        var place = GetNewRodIndicatorPosition(seconds, rod * player.PlayerForce);
        if (forcedSeconds < ForcedMove)
        {
            forcedSeconds += seconds;
            place = Vector2.Lerp(forcedFrom, forcedTo, Ease.InOutCubic(MathF.Min(forcedSeconds / ForcedMove, 1)));
        }
        RodIndicator = Vector2.Clamp(place, -VirtualPlayableGrid.PlayableArea / 2, VirtualPlayableGrid.PlayableArea / 2);
        var gap = Vector2.Abs(RodIndicator - Place);
        bool isInside = gap.X <= Size.X / 2 && gap.Y <= Size.Y / 2;
        if (isInside == InsideArea) return;
        InsideArea = isInside;
        events.Dispatch(isInside ? EventType.Gameplay_OnEnterGreenArea : EventType.Gameplay_OnExitGreenArea);
    }

    Vector2 GetNewRodIndicatorPosition(float seconds, Vector2 playerForce)
    {
        var indicator = config.RodIndicatorCfg;
        if (newRodTargetCooldown <= 0)
        {
            newRodTargetCooldown = indicator.NewTargetCooldown.Random(random);
            fishForceDirection = Vector2.Distance(Place, RodIndicator) <= 0.00001f ? default : Vector2.Normalize(Place - RodIndicator);
            targetNoise = new(random.Between(-indicator.Noise, indicator.Noise), random.Between(-indicator.Noise, indicator.Noise));
            noiseInterpolation = 0;
        }
        noiseInterpolation += indicator.NoiseSpeed * seconds;
        noise = Vector2.Lerp(noise, targetNoise, Math.Clamp(noiseInterpolation, 0, 1));
        newRodTargetCooldown -= seconds;
        float pull = fish.Force * (1 - player.FishForceReduction);
        var velocity = playerForce * indicator.RodSpeed + fishForceDirection * (new Vector2(pull) + noise);
        return ClampRodArea(RodIndicator + velocity * seconds, playerForce, indicator.MaxRodRadiusFromGreenArea);
    }

    /// <summary>A mark that the player steers never gets far from the fish, until the fish acts and nobody steers.</summary>
    Vector2 ClampRodArea(Vector2 candidate, Vector2 playerForce, float radius)
    {
        var gap = candidate - Place;
        if (playerForce != default && gap.Length() <= radius) canAutoClampRod = true;
        if (playerForce == default && !fish.IsRunningIdleAction) canAutoClampRod = false;
        return canAutoClampRod && gap.Length() > radius ? Place + Vector2.Normalize(gap) * radius : candidate;
    }

    /// <summary>So far that the player needs to be shown where the fish is.</summary>
    bool IsFar()
    {
        var gap = Vector2.Abs(RodIndicator - Place) - Size / 2;
        return gap.X > config.DistToShowTargetIndicator || gap.Y > config.DistToShowTargetIndicator;
    }

    void SetRodIdle(bool isIdle)
    {
        if (isIdle == IsRodIdle) return;
        IsRodIdle = isIdle;
        events.Dispatch(EventType.Gameplay_OnRodIdleStateChange, isIdle);
    }

    void SetRodState(RodIndicatorState state)
    {
        if (state == RodState) return;
        RodState = state;
        events.Dispatch(EventType.Gameplay_OnComboStateChanged, state);
    }

    void ForceRodPosition(EventData data) => (forcedFrom, forcedTo, forcedSeconds) = (RodIndicator, data.ParseData<Vector2EventData>().Vector2Data, 0);
}

/// <summary>Whole seconds of reeling without a pause and with the rod on the fish, begun ones too.</summary>
public sealed class GreenAreaCombo(IEventSystem events)
{
    public int ComboCount { get; private set; }
    /// <summary>The highest of this run.</summary>
    public int MaxCombo { get; private set; }

    public void Increase(int second)
    {
        if (second == ComboCount) return;
        ComboCount = second;
        MaxCombo = Math.Max(MaxCombo, ComboCount);
        events.Dispatch(EventType.Gameplay_OnComboIncrease, (byte)Math.Min(ComboCount, byte.MaxValue));
    }

    public void Reset() => (ComboCount, MaxCombo) = (0, 0);
}
