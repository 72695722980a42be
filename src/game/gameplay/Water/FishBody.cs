using System.Numerics;
using Kestro.Engine;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>One fish as it is seen.</summary>
sealed class FishBody : FishSwarm
{
    readonly float murk;

    public FishBody(string model, float length, WaterLook water) : base(model, 1, length)
    {
        murk = water.Murk;
        Glow(SKColors.White, 0);
    }

    ref Swimmer Body => ref Fish[0];
    /// <summary>1 is the water's own; more hides it sooner.</summary>
    public float Haze { set => Material["murk"] = murk * value; }
    public Vector3 At => Body.Position;
    public Vector3 Direction => Body.Direction;
    public float Length => Body.Length;
    public Vector3 Mouth => Body.Position + Body.Direction * Body.Length * 0.49f;
    public Vector3 AboveHead => Body.Position + Body.Direction * Body.Length * 0.25f + new Vector3(0, Body.Length * 0.24f + 0.1f, 0);

    /// <summary>Light along its outline.</summary>
    public void Glow(SKColor color, float strength, float thinness = 1.6f) =>
        (Body.Glow, Material["_rimColor"], Material["_Falloff"]) = (strength, color, thinness);

    public void Swim(float seconds, Vector3 to, Vector3 direction, SwimMood mood)
    {
        (Body.Position, Body.Direction) = (to, Vector3.Normalize(direction));
        Body.Advance(seconds, mood);
    }
}
