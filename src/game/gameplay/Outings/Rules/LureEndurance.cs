namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>What the lure can still take in this match. Shields go first.</summary>
public sealed class LureEndurance(int endurance, int shields = 0)
{
    public int Most { get; } = endurance;
    public int Current { get; private set; } = endurance;
    public int Shields { get; private set; } = shields;
    public bool IsLost => Current < 1;

    /// <summary>True if a shield took the blow.</summary>
    public bool Hit()
    {
        bool isShielded = Shields > 0;
        if (isShielded) Shields--;
        else Current--;
        return isShielded;
    }
}
