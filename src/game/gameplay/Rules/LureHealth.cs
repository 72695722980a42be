namespace Kestro.Runtime.Gameplay;

/// <summary>What the lure can still take. Shields go first.</summary>
public sealed class LureHealth(int most, int shields = 0)
{
    int lost;

    public int Most => most;
    public int Left => most - lost;
    public int Shields { get; private set; } = shields;
    public bool IsLost => Left < 1;

    /// <summary>True if a shield took the blow.</summary>
    public bool Hit()
    {
        bool isShielded = Shields > 0;
        if (isShielded) Shields--;
        else lost++;
        return isShielded;
    }
}
