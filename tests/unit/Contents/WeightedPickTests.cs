/*
 * Tests the weighted pick in two steps: SetRatio turns weights into shares of the total, and
 * PickRandomItem walks their running sum until it reaches the draw. Draws replaces the random
 * generator with a fixed number, so limits can be hit exactly.
 */
using Kestro.LiveOpsContents;
using Xunit;

namespace Kestro.Tests.Contents;

public class WeightedPickTests
{
    [Theory]
    [InlineData(0.6, "B")]
    [InlineData(0.75, "B")]
    [InlineData(0.8, "A")]
    [InlineData(0, "B")]
    [InlineData(0.9999999999, "A")]
    public void The_pick_is_the_first_whose_running_sum_reaches_the_draw(double draw, string expected) =>
        Assert.Equal(expected, SortUtility.PickRandomItem(SortUtility.SetRatio([("B", 3f), ("A", 1f)]), new Draws(draw)));

    [Fact]
    public void The_pick_never_leaves_the_list_nor_takes_what_has_no_weight()
    {
        // Ten tenths in single precision: rounding leaves some of the largest draw after the last one.
        var tenths = SortUtility.SetRatio([.. Enumerable.Range(0, 10).Select(i => (i, 0.1f)), (10, 0f)]);
        Assert.Equal(9, SortUtility.PickRandomItem([.. tenths.Select(one => (one.Item, one.Ratio * 0.9f))], new Draws(0.99999)));
        // A running sum of 0 already reaches a draw of 0, yet the weightless first item must be
        // skipped. If nothing has weight, the first item is taken.
        Assert.Equal(2, SortUtility.PickRandomItem(SortUtility.SetRatio([(1, 0f), (2, 1f)]), new Draws(0)));
        Assert.Equal(1, SortUtility.PickRandomItem(SortUtility.SetRatio([(1, 0f), (2, 0f)]), new Draws(0.5)));
        Assert.Throws<ArgumentException>(() => SortUtility.PickRandomItem<int>([], new Draws(0.5)));
    }

    sealed class Draws(double value) : Random
    {
        public override double NextDouble() => value;
    }
}
