using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>Reeling tightens the line, the more the heavier the fish; letting go relaxes it. At the end it breaks.</summary>
public sealed class LineTensionHandler : IDisposable
{
    readonly IEventSystem events;
    readonly EquipmentStats player;
    readonly GreenArea greenArea;
    readonly TensionStateCfg config;
    float tension, tensionSum;
    int tensionCounter, fishWeight;
    bool wasReeling;

    public LineTensionHandler(IEventSystem events, FishData fish, EquipmentStats player, GreenArea greenArea, TensionStateCfg config)
    {
        this.events = events;
        this.player = player;
        this.greenArea = greenArea;
        this.config = config;
        fishWeight = fish.Weight;
        events.AddListener(EventType.Ftue_ForceTensionHigh, ForceTensionHigh);
        events.AddListener(EventType.Ftue_ChangeFishWeight, ChangeFishWeight);
    }

    /// <summary>0 to 1: there it breaks.</summary>
    public float PercentageTension => config.MaxTension > 0 ? tension / config.MaxTension : 0;
    public TensionState State { get; private set; }
    /// <summary>The highest since the fight began.</summary>
    public float MaxTension { get; private set; }
    /// <summary>Seconds with the reel held, in all fights with this fish.</summary>
    public float ReelingTime { get; private set; }
    /// <summary>Over the moments at which the reel was let go.</summary>
    public float AverageTension => tensionCounter == 0 ? 0 : tensionSum / tensionCounter;

    public void Initialize()
    {
        State = TensionState.Low;
        MaxTension = 0;
        tension = 0;
        tensionSum = 0;
        tensionCounter = 0;
        wasReeling = false;
    }

    public void Tick(float seconds, bool isReeling)
    {
        if (isReeling) ReelingTime += seconds;
        events.Dispatch(EventType.Input_Reeling, isReeling);
        if (wasReeling && !isReeling)
        {
            tensionSum += tension;
            tensionCounter++;
        }
        wasReeling = isReeling;
        var gain = greenArea.Result;
        float change = isReeling ? fishWeight / MathF.Max(player.Strength, 1) * gain.TensionGain : -player.Recovery * gain.TensionRecovery;
        tension = Math.Clamp(tension + change * seconds, 0, config.MaxTension);
        MaxTension = MathF.Max(MaxTension, tension);
        SetState(StateOf(PercentageTension));
    }

    public void Dispose()
    {
        events.RemoveListener(EventType.Ftue_ForceTensionHigh, ForceTensionHigh);
        events.RemoveListener(EventType.Ftue_ChangeFishWeight, ChangeFishWeight);
    }

    TensionState StateOf(float percentage)
    {
        foreach (var (state, range) in config.States) if (range.IsInsideRange(percentage)) return state;
        return TensionState.Dangerous;
    }

    void SetState(TensionState state)
    {
        if (state == State) return;
        bool rises = state > State;
        State = state;
        events.Dispatch(EventType.Gameplay_LineTensionStateChanged, state, rises);
    }

    void ForceTensionHigh(EventData data) => SetState(TensionState.Dangerous);

    /// <summary>The tutorial's fish is as heavy as the lesson needs it.</summary>
    void ChangeFishWeight(EventData data) => fishWeight = data.GetParam<int>(0);
}
