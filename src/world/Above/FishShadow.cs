using System.Numerics;

namespace Kestro.World;

/// <summary>Fish as one sees them from above the water: on the lake, and wherever the interface means the same shoals.</summary>
public static class FishShadow
{
    public const int InShoal = 5;

    /// <summary>0 to 1: how dark a point of a fish is.</summary>
    /// <param name="x">-1 is the tail's end, 1 the head</param>
    /// <param name="y">-1 to 1, across</param>
    public static float At(float x, float y)
    {
        float along = Math.Clamp((x + .62f) / 1.57f, 0, 1), beside = MathF.Abs(y);
        float body = .05f + .66f * MathF.Pow(along, .8f) * MathF.Pow(1 - along, .42f);
        float tail = x < -.5f ? .05f + (-.5f - x) * .95f : 0, fork = (-.74f - x) * 1.7f;
        float fin = x is > -.02f and < .3f ? .62f - (.3f - x) * 1.1f : 0;
        float whole = Paint.Smooth(-.99f, -.88f, x) * Paint.Smooth(.07f, -.07f, beside - MathF.Max(x > -.62f && x < .95f ? body : 0, tail));
        float fins = fin > 0 ? .75f * Paint.Smooth(fin, fin - .14f, beside) : 0;
        return MathF.Max(whole * Paint.Smooth(fork - .06f, fork + .06f, beside), fins);
    }

    /// <summary>Where one of a shoal is, within a circle of 1, and which way it swims.</summary>
    public static (Vector2 At, Vector2 Way) Swimmer(int number, float time)
    {
        float angle = time * .55f + number * MathF.Tau / InShoal, reach = (number % 2 == 0 ? .84f : .34f) + .07f * MathF.Sin(number * 2.3f + time * .6f);
        var (sin, cos) = MathF.SinCos(angle);
        return (new Vector2(cos, sin) * reach, new(-sin, cos));
    }
}
