namespace Kestro.FishMaker;

/// <summary>A smooth curve through evenly spaced values, read with 0..1.</summary>
public sealed class Curve(params float[] values)
{
    public float At(float position)
    {
        float scaled = Math.Clamp(position, 0, 1) * (values.Length - 1);
        int i = Math.Min((int)scaled, values.Length - 2);
        float f = scaled - i;
        float p1 = values[i], p2 = values[i + 1];
        float p0 = i > 0 ? values[i - 1] : 2 * p1 - p2;
        float p3 = i + 2 < values.Length ? values[i + 2] : 2 * p2 - p1;
        return p1 + .5f * f * (p2 - p0 + f * (2 * p0 - 5 * p1 + 4 * p2 - p3 + f * (3 * (p1 - p2) + p3 - p0)));
    }
}

public static class Ease
{
    public static float Mix(float a, float b, float t) => a + (b - a) * t;

    /// <summary>0 below <paramref name="from"/>, 1 above <paramref name="to"/>, smooth between; also works downwards.</summary>
    public static float Step(float from, float to, float x)
    {
        float t = Math.Clamp((x - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
