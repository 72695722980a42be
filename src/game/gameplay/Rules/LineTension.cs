namespace Kestro.Runtime.Gameplay;

public enum TensionState { Low, Optimal, High, Dangerous }

/// <summary>Reeling tightens the line, the more the heavier the fish; letting go relaxes it. At the end it breaks.</summary>
public sealed class LineTension(Numbers numbers, Gear gear, int grams)
{
    /// <summary>0 to 1: there it breaks.</summary>
    public float Part { get; private set; }
    public float Highest { get; private set; }
    public TensionState State => Part < numbers["optimal from"] ? TensionState.Low
        : Part < numbers["high from"] ? TensionState.Optimal
        : Part < numbers["dangerous from"] ? TensionState.High : TensionState.Dangerous;
    public bool IsBroken => Part >= 1;

    public void Step(float seconds, bool reeling, Gains gains)
    {
        float change = reeling ? grams / gear.Strength * gains.Tension : -gear.Recovery * gains.Recovery;
        Part = Math.Clamp(Part + change * seconds / numbers["line holds"], 0, 1);
        Highest = MathF.Max(Highest, Part);
    }
}

/// <summary>How well reel and line do at the moment.</summary>
public readonly record struct Gains(float Reel, float Tension, float Recovery);
