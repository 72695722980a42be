namespace Kestro.Runtime.Gameplay;

/// <summary>What a fish can be told to play.</summary>
public enum FishAnimationHashes
{
    None,
    Reeling,
    NotReeling,
    Action,
    Patrol,
    Lured,
    Catch,
    Win,
    Lose,
    HookFeedback,
}

/// <summary>How a fish moves its body, as the phases ask for it. Whoever draws the fish reads it in every frame.</summary>
public sealed class FishAnimatorController
{
    /// <summary>Units a second.</summary>
    public float FishSpeed { get; set; }
    /// <summary>-1 to 1: how hard it turns, to its left and to its right.</summary>
    public float TurnX { get; set; }
    public float TurnY { get; set; }
    public float Mood { get; set; }
    public bool MoodAngry { get; set; }
    public bool Win { get; set; }
    /// <summary>From 0, tired, to 2.</summary>
    public float Stamina { get; private set; } = 1;

    public FishAnimationHashes LastTrigger { get; private set; }
    /// <summary>Counts what was started, so that the same thing can be seen twice.</summary>
    public int Triggers { get; private set; }

    /// <summary>Bends into a turn, and straightens again.</summary>
    /// <param name="rate">radians a second, to the right</param>
    public void Turn(float rate, float seconds) => TurnX += (Math.Clamp(rate * 0.45f, -1, 1) - TurnX) * Math.Clamp(seconds * 6, 0, 1);

    /// <summary>Nothing tires or recovers at a blow.</summary>
    public void SetStaminaValue(float value, float seconds) => Stamina += (value - Stamina) * Math.Clamp(2 * seconds, 0, 1);

    /// <summary>What plays already isn't started again, unless it is forced.</summary>
    public void SetTrigger(FishAnimationHashes trigger, bool forceTrigger = false)
    {
        if (trigger == LastTrigger && !forceTrigger) return;
        LastTrigger = trigger;
        Triggers++;
    }

    public void Reset()
    {
        (FishSpeed, TurnX, TurnY, Mood, Stamina) = (0, 0, 0, 0, 1);
        (MoodAngry, Win, LastTrigger) = (false, false, FishAnimationHashes.None);
    }
}
