using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>Small helpers for things that swim.</summary>
public static class Swimming
{
    /// <summary>Degrees around a centre as seen from above, 0 to 360. 90 is away from the angler.</summary>
    public static float AngleAround(Vector3 centre, Vector3 point)
    {
        float angle = MathF.Atan2(point.Z - centre.Z, point.X - centre.X) * 180 / MathF.PI;
        return angle < 0 ? angle + 360 : angle;
    }

    public static Vector3 Unit(Vector3 way) => way.LengthSquared() < 1e-10f ? default : Vector3.Normalize(way);

    public static float Flat(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    /// <summary>Goes to a goal like a damped spring, without shooting over it.</summary>
    public static Vector3 SmoothDamp(Vector3 from, Vector3 to, ref Vector3 rate, float smoothing, float seconds)
    {
        float omega = 2 / MathF.Max(smoothing, 0.0001f), x = omega * seconds, rest = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var gap = from - to;
        var pull = (rate + omega * gap) * seconds;
        rate = (rate - omega * pull) * rest;
        return to + (gap + pull) * rest;
    }
}
