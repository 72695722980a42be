using System.Numerics;

namespace Kestro.Runtime.Home;

/// <summary>A soft curve through given points.</summary>
public static class Spline
{
    /// <param name="resolution">points written for each stretch between two given ones; with 1 only the given ones are</param>
    /// <returns>how many were written</returns>
    public static int Write(ReadOnlySpan<Vector3> through, int resolution, Span<Vector3> line)
    {
        if (resolution <= 1 || through.Length < 2)
        {
            through.CopyTo(line);
            return through.Length;
        }
        int last = through.Length - 2;
        for (int i = 0; i <= last; i++)
        {
            var (from, to) = (through[i], through[i + 1]);
            var out1 = i > 0 ? (to - through[i - 1]) / 2 : to - from;
            var in2 = i < last ? (through[i + 2] - from) / 2 : to - from;
            for (int j = 0; j < resolution; j++)
            {
                float t = j / (i < last ? resolution : resolution - 1f), t2 = t * t, t3 = t2 * t; // it ends exactly on the last point
                line[i * resolution + j] = (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * out1 + (3 * t2 - 2 * t3) * to + (t3 - t2) * in2;
            }
        }
        return resolution * (last + 1);
    }
}
