namespace Kestro.Runtime.Gameplay;

public enum Vigour { Tired, Normal, Energized }

/// <summary>The hooked fish's strength and temper, and the speed that comes of them.</summary>
public sealed class FishMind(Numbers numbers, FishKind kind, Gear gear)
{
    float mood, calmFor = -1, refreshment;

    /// <summary>Metres a second: above 0 it gets away, below 0 it comes in.</summary>
    public float Speed { get; private set; }
    public float Stamina { get; private set; } = kind.Stamina;
    public float Part => Stamina / kind.Stamina;
    public bool IsAngry { get; private set; }
    public Vigour Vigour => Part < 0.25f ? Vigour.Tired : Part < 0.75f ? Vigour.Normal : Vigour.Energized;

    public void Step(float seconds, bool reeling, FishMove? move, Gains gains)
    {
        UpdateMood(seconds, reeling);
        Stamina += seconds * (reeling ? -numbers["tires"] : numbers["regains"]);
        if (move != null) Stamina += refreshment - move.Cost * seconds;
        refreshment = 0;
        Stamina = Math.Clamp(Stamina, 0, kind.Stamina);
        float wanted = (move?.Speed ?? 1) * kind.Speed * (1 - gear.Calms) - (reeling ? gear.Reel * gains.Reel : 0);
        Speed += (wanted - Speed) * Math.Clamp(seconds * 10, 0, 1);
    }

    /// <summary>Being reeled in makes it angry in the end, which gives it new strength; then it needs time to boil up again.</summary>
    void UpdateMood(float seconds, bool reeling)
    {
        bool boils = reeling && !IsAngry && calmFor < 0;
        mood = boils ? MathF.Min(mood + kind.Temper * seconds, 100) : MathF.Max(mood - numbers["calms down"] * seconds, 0);
        if (Stamina == 0) mood = 0;
        bool wasAngry = IsAngry;
        if (mood >= 100) IsAngry = true;
        if (mood == 0 && calmFor < 0)
        {
            if (IsAngry) calmFor = numbers["angry again after"];
            IsAngry = false;
        }
        calmFor = calmFor > 0 ? MathF.Max(calmFor - seconds, 0) : -1;
        if (IsAngry && !wasAngry) refreshment = numbers["anger refreshes"];
    }
}
