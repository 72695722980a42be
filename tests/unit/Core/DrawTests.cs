/*
 * Checks random draws and the geometry beside them: weighted choice, places in a ring or sphere,
 * and a sector seen from above. The random tests assert shares and bounds over many draws, and
 * exact results where nothing is left to chance.
 */
using System.Numerics;
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class DrawTests
{
    /// <summary>
    /// The fixed seed repeats the same draws in each run, and xUnit builds a new instance per test,
    /// so the order of tests doesn't shift them.
    /// </summary>
    readonly Random random = new(5);

    [Fact]
    public void Weights_are_shares_of_a_hundred_and_the_first_takes_the_rest()
    {
        // The weights sum to 90; the missing 10 go to the first item, so it gets 30 percent, or
        // 3000 of 10,000.
        int[] weights = [20, 30, 40], drawn = new int[3];
        for (int i = 0; i < 10_000; i++) drawn[random.RandomItemByProbability(weights, weight => weight)]++;
        // Rounding to the nearest 500 absorbs the scatter of the draws.
        Assert.Equal([3000, 3000, 4000], drawn.Select(count => (int)Math.Round(count / 500.0) * 500));
        Assert.Equal(0, random.RandomItemByProbability(Array.Empty<int>(), weight => weight));
    }

    [Fact]
    public void A_place_in_a_ring_goes_on_from_its_reference()
    {
        Vector3 center = new(1, 2, 3), before = center + Vector3.UnitZ * 9;
        // Without width and height the place is exact: the reference lies towards +Z, and a
        // quarter turn leads to -X at radius 4.
        var thin = random.GetPositionInsideRing(before, new(90, 0), default, center, radius: 4, width: 0, height: 0);
        Assert.Equal(0, Vector3.Distance(center + new Vector3(-4, 0, 0), thin), tolerance: 1e-4);
        for (int i = 0; i < 500; i++)
        {
            var place = random.GetPositionInsideRing(before, new(10, 40), default, center, radius: 4, width: 2, height: 1) - center;
            // Radius 4 and width 2 allow 3 to 5, and height 1 allows half a unit up or down; the
            // small surplus is for float rounding.
            Assert.InRange(new Vector2(place.X, place.Z).Length(), 3, 5.0001f);
            Assert.InRange(place.Y, -0.5f, 0.5f);
            Assert.InRange(VectorMathUtility.GetAngleBetweenPoints(default, place), 99.99f, 130.01f);
            Assert.InRange(Vector3.Distance(random.RandomPositionInsideSphere(center, 3), center), 0, 3.0001f);
        }
        Assert.Throws<ArgumentOutOfRangeException>(() => random.GenerateAngle(10, 5, center, before, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => random.GenerateAngle(0, 5, center, before, 20, 10));
    }

    /// <summary>
    /// The angle is the full opening, half to each side. The point (4, 1) lies about 14 degrees
    /// off, so 30 holds it (15 per side) and 26 doesn't (13). The rim at 5 and the apex count as
    /// inside.
    /// </summary>
    [Theory]
    [InlineData(5, 0, 20, true), InlineData(0, 5, 20, false), InlineData(4, 1, 30, true), InlineData(4, 1, 26, false), InlineData(0, 0, 1, true), InlineData(6, 0, 90, false)]
    public void A_sector_reaches_to_both_sides_of_its_direction(float x, float z, float angle, bool isInside) =>
        Assert.Equal(isInside, VectorMathUtility.IsInAngleRangeFromTopView(new(x, 0, z), default, 0, 5, Vector2.UnitX, angle));
}
