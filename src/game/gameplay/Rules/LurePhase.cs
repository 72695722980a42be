using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>A wave from the lure. Without a direction it goes to all sides.</summary>
public readonly record struct Wave(Vector3 From, Vector2 Direction, float Reach)
{
    public bool IsDirected => Direction != default;
}

/// <summary>
/// Steering the lure. Reeling draws it home and charges a wave; every wave that reaches a fish makes it more curious,
/// until one goes for the lure and bites. The angler stands where Z is smaller.
/// </summary>
public sealed class LurePhase
{
    float depth;

    public LurePhase(Numbers numbers, Gear gear, Random chance, Vector3 lure)
    {
        (Numbers, Gear, Chance, Lure) = (numbers, gear, chance, lure);
        depth = lure.Y;
    }

    public Numbers Numbers { get; set; }
    public Gear Gear { get; }
    public Random Chance { get; }
    public List<ShoalFish> Fish { get; } = [];
    public Vector3 Lure { get; private set; }
    public float LureSpeed { get; private set; }
    /// <summary>0 to 1: then the wave goes out.</summary>
    public float Charge { get; private set; }
    public ShoalFish? Lured { get; private set; }
    public ShoalFish? Bitten { get; private set; }
    /// <summary>Only what the player sees can be called.</summary>
    public Func<Vector3, bool> IsSeen { get; set; } = _ => true;

    public Action<Wave>? WaveSent { get; set; }
    public Action<ShoalFish>? WaveFelt { get; set; }

    public void Add(FishKind kind, int orbit)
    {
        var fish = new ShoalFish(kind, kind.RandomGrams(Chance), orbit, this);
        Fish.Add(fish);
        fish.Begin();
    }

    /// <param name="aim">right and away from the angler, as seen from above; or nothing</param>
    public void Step(float seconds, bool reeling, Vector2 aim)
    {
        foreach (var fish in Fish) fish.Turn(seconds);
        foreach (var fish in Fish) fish.Swim(seconds);
        if (Lured != null) return;
        Glide(seconds, reeling);
        Charge = reeling ? Charge + seconds / Gear.WaveEvery : 0;
        if (Charge >= 1)
        {
            Charge = 0;
            Send(aim.LengthSquared() < 0.04f ? default : Vector2.Normalize(aim));
        }
        foreach (var fish in Fish) fish.Forget(seconds);
    }

    /// <summary>Reeled in it hurries home and rises; left alone it glides on a little and sinks.</summary>
    void Glide(float seconds, bool reeling)
    {
        if (reeling) LureSpeed = MathF.Min(LureSpeed + Numbers["lure gains"] * seconds, Numbers["lure speed"]);
        else LureSpeed = MathF.Max(LureSpeed - Numbers["lure loses"] * seconds, 0);
        float height = depth + (reeling ? Numbers["lure rises"] : -Numbers["lure sinks"]);
        Lure = new(Lure.X, float.Lerp(Lure.Y, height, 1 - MathF.Exp(-1.1f * seconds)), Lure.Z - LureSpeed * seconds);
    }

    void Send(Vector2 direction)
    {
        var wave = new Wave(Lure, direction, Gear.WaveRange * (direction == default ? 1 : 1 + Numbers["aimed reaches"]));
        WaveSent?.Invoke(wave);
        foreach (var fish in Fish)
        {
            if (fish.Kind != Fish[0].Kind || !IsSeen(fish.Position) || !Reaches(wave, fish.Position)) continue;
            float power = Gear.Power * (wave.IsDirected ? Numbers["aimed power"] : 1) * (1 + Chance.Between(-1, 1) * Numbers["power spread"]);
            bool lured = fish.Notice(power);
            WaveFelt?.Invoke(fish);
            if (!lured) continue;
            Lured = fish;
            return; // one is enough: the others have to wait
        }
    }

    /// <summary>Makes a fish go for the lure without any wave.</summary>
    public void Tempt(ShoalFish fish)
    {
        fish.Notice(float.MaxValue);
        Lured = fish;
    }

    bool Reaches(Wave wave, Vector3 fish)
    {
        if (Vector3.Distance(fish, Lure) > wave.Reach) return false;
        if (!wave.IsDirected) return true;
        var way = new Vector2(fish.X - Lure.X, fish.Z - Lure.Z);
        float cosine = Vector2.Dot(way, wave.Direction) / MathF.Max(way.Length(), 0.0001f);
        return cosine >= MathF.Cos(Numbers["aimed angle"] / 2 * MathF.PI / 180);
    }

    internal void Bite(ShoalFish fish)
    {
        if (Bitten != null) return;
        fish.LoseAppetite();
        fish.IsHooked = true;
        Bitten = fish;
    }

    /// <summary>The fish was let go, or has torn itself free: the others are still there.</summary>
    public void Release()
    {
        if (Bitten != null) Bitten.IsHooked = false;
        (Bitten, Lured, Charge) = (null, null, 0);
    }
}
