using System.Numerics;

namespace Kestro.Core;

public static class MathUtility
{
    /// <summary>The value's place in one range, carried over to another. It may lie outside both.</summary>
    public static float Remap(float value, float inMin, float inMax, float outMin, float outMax) =>
        (value - inMin) * (outMax - outMin) / (inMax - inMin) + outMin;

    public static float InverseLerpUnclamped(float a, float b, float value) => (value - a) / (b - a);

    /// <summary>Both ends belong to the range.</summary>
    public static bool IsBInsideRange(float value, float min, float max) => min <= value && value <= max;

    /// <summary>Both ends belong to the range.</summary>
    public static bool IsInsideRange(int value, int min, int max) => min <= value && value <= max;
}

/// <summary>Vectors from the arrays that configuration writes.</summary>
public static class GenericUtility
{
    public static Vector3 ArrayToVector3(float[] array) => new(Exactly(3, array));

    public static Vector2 ArrayToVector2(float[] array) => new(Exactly(2, array));

    static float[] Exactly(int count, float[] array) => array.Length == count ? array
        : throw new ArgumentOutOfRangeException(nameof(array), $"Invalid Array. The array have {array.Length} items, but it needs exactly {count} items");
}

public static class ListExtensionUtility
{
    /// <summary>Any element, each as likely as the others.</summary>
    public static T GetRandomElement<T>(this IReadOnlyList<T> list, Random random) => list[random.Next(list.Count)];
}
