/*
 * Checks that Spline.Write passes through the points it is given and returns how many it wrote.
 */
using System.Numerics;
using Kestro.Runtime.Home;
using Xunit;

namespace Kestro.Tests.Home;

public class SplineTests
{
    static readonly Vector3[] Through = [new(0, 0, 0), new(1, 2, 0), new(4, 0, 1)];

    [Theory]
    [InlineData(2, 5, 5)]
    [InlineData(3, 5, 10)]
    [InlineData(3, 1, 3)]
    public void ALineRunsExactlyThroughAllItsPoints(int given, int resolution, int written)
    {
        var line = new Vector3[20];
        int count = Spline.Write(Through.AsSpan(0, given), resolution, line);
        Assert.Equal(written, count);
        for (int i = 0; i < given - 1; i++) Assert.Equal(Through[i], line[i * resolution]);
        // Three points at resolution 5 lie at 0, 5 and 9, since the last one closes its stretch.
        // At resolution 1 they lie at 0, 1 and 2.
        Assert.Equal(Through[given - 1], line[count - 1]);
    }
}
