using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>One fish as it is seen.</summary>
sealed class FishBody : FishSwarm
{
    readonly float murk;

    public FishBody(FishFamilyType family, float length, WaterLook water) : base(ModelOf(family), 1, length)
    {
        murk = water.Murk;
        Glow(SKColors.White, 0);
    }

    /// <summary>The name of a family's model and picture. The tutorial's fish look like those that they stand for.</summary>
    public static string ModelOf(FishFamilyType family)
    {
        var look = family switch
        {
            FishFamilyType.Ftue or FishFamilyType.Ftue_SpottedBass => FishFamilyType.SpottedBass,
            FishFamilyType.FTUE2 or FishFamilyType.Ftue_YellowPerch => FishFamilyType.YellowPerch,
            FishFamilyType.Ftue_BlackCrappie => FishFamilyType.BlackCrappie,
            FishFamilyType.Ftue_Muskelunge => FishFamilyType.SpottedMuskellunge,
            _ => family,
        };
        return $"{(int)look:00}-{look}";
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
