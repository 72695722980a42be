using System.Numerics;

namespace Kestro.Core;

/// <summary>Draws of numbers, places and things. Angles are in degrees around the vertical axis, from X towards Z.</summary>
public static class RandomUtility
{
    const float Radians = MathF.PI / 180;

    public static float Between(this Random random, float from, float to) => from + (to - from) * random.NextSingle();

    public static Vector3 RandomPositionInsideSphere(this Random random, Vector3 position, float radius)
    {
        float height = random.Between(-1, 1), flat = MathF.Sqrt(1 - height * height);
        var (sin, cos) = MathF.SinCos(random.Between(0, MathF.Tau));
        return position + new Vector3(cos * flat, height, sin * flat) * radius * MathF.Cbrt(random.NextSingle());
    }

    public static Vector3 RandomPositionInsideBox(this Random random, Vector3 center, Vector3 size) =>
        center + new Vector3(random.Between(-0.5f, 0.5f), random.Between(-0.5f, 0.5f), random.Between(-0.5f, 0.5f)) * size;

    /// <summary>A place in a flat ring, further round than a reference.</summary>
    /// <param name="width">how thick the ring is</param>
    public static Vector3 GetPositionInsideRing(
        this Random random, Vector3 referencePosition, Vector2 angleToIncrementRange, Vector2 angleRange, Vector3 center, float radius, float width, float height)
    {
        float angle = random.GenerateAngle(angleRange.X, angleRange.Y, center, referencePosition, angleToIncrementRange.X, angleToIncrementRange.Y);
        float up = random.Between(-0.5f, 0.5f) * height;
        var flat = random.GeneratePositionInside2DRing(angle, radius - width / 2, radius + width / 2);
        return center + new Vector3(flat.X, up, flat.Y);
    }

    /// <summary>The reference's angle and a little more. A reference in the centre has no angle: then any of the range.</summary>
    /// <param name="angleToIncrementMax">0 for no more than <paramref name="angleToIncrementMin"/></param>
    public static float GenerateAngle(
        this Random random, float angleMinRange, float angleMaxRange, Vector3 center, Vector3 referencePoint, float angleToIncrementMin, float angleToIncrementMax = 0)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(angleMinRange, angleMaxRange);
        if (angleToIncrementMax == 0) angleToIncrementMax = angleToIncrementMin;
        ArgumentOutOfRangeException.ThrowIfGreaterThan(angleToIncrementMin, angleToIncrementMax);
        float from = Vector3.DistanceSquared(center, referencePoint) < 1e-10f
            ? random.Between(angleMinRange, angleMaxRange) : VectorMathUtility.GetAngleBetweenPoints(center, referencePoint);
        return (from + random.Between(angleToIncrementMin, angleToIncrementMax)) % 360;
    }

    public static Vector2 GeneratePositionInside2DRing(this Random random, float angle, float lowerRadius, float greaterRadius)
    {
        var (sin, cos) = MathF.SinCos(angle * Radians);
        return new Vector2(cos, sin) * random.Between(lowerRadius, greaterRadius);
    }

    /// <summary>An index by weights in percent. What they leave of 100 goes to the first one.</summary>
    public static int RandomItemByProbability<T>(this Random random, IReadOnlyList<T> items, Func<T, int> probability)
    {
        int draw = random.Next(100), sum = 0;
        for (int i = 0; i < items.Count; i++)
            if (draw < (sum += probability(items[i]))) return i;
        return 0;
    }
}
