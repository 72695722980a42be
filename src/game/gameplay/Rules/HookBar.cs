namespace Kestro.Runtime.Gameplay;

public enum Grade { Good, Great, Perfect }

/// <summary>A cursor runs to and fro; the nearer to the middle the hook is set, the better. Each end it touches costs the lure.</summary>
public sealed class HookBar(Numbers numbers)
{
    bool runsRight = true;

    /// <summary>0 to 1 along the bar.</summary>
    public float Cursor { get; private set; } = 0.25f;
    public float GreatWidth => numbers["great width"];
    public float PerfectWidth => numbers["perfect width"];
    public Grade Grade => IsWithin(PerfectWidth) && IsWithin(GreatWidth) ? Grade.Perfect : IsWithin(GreatWidth) ? Grade.Great : Grade.Good;

    /// <summary>Part of the way out that a grade saves.</summary>
    public static float Bonus(Numbers numbers, Grade grade) => numbers[$"{grade} bonus".ToLowerInvariant()];

    /// <summary>Real seconds: slow motion doesn't help. True if the cursor has hit an end.</summary>
    public bool Step(float realSeconds)
    {
        Cursor = Math.Clamp(Cursor + (runsRight ? 1 : -1) * numbers["cursor speed"] * realSeconds, 0, 1);
        bool hit = Cursor is <= 0 or >= 1;
        if (hit) runsRight = Cursor <= 0;
        return hit;
    }

    bool IsWithin(float width) => Cursor >= 0.5f - width / 2 && Cursor < 0.5f + width / 2;
}
