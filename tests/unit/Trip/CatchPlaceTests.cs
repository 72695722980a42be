/*
 * Checks CatchPlace.Of, which compares the slots before and after a catch to find where the new
 * fish stands and which one it pushed out.
 */
using Kestro.Core;
using Kestro.Runtime.Trip;
using Xunit;

namespace Kestro.Tests.Trip;

public sealed class CatchPlaceTests
{
    /// <summary>Fish are told apart by their scores here.</summary>
    [Theory]
    [InlineData(500, new int[0], new[] { 500 }, 0, null)]
    [InlineData(500, new[] { 700 }, new[] { 700, 500 }, 1, null)]
    [InlineData(500, new[] { 432, 700 }, new[] { 500, 700 }, 0, 432)]
    [InlineData(500, new[] { 700, 600 }, new[] { 700, 600 }, -1, null)]
    [InlineData(500, new[] { 500, 600 }, new[] { 500, 600 }, -1, null)] // one like it was there already
    [InlineData(500, new[] { 500, 432 }, new[] { 500, 500 }, 1, 432)]
    public void A_catch_stands_where_it_has_changed_something(int fish, int[] before, int[] after, int place, int? beaten)
    {
        var found = CatchPlace.Of(Fish(fish), [.. before.Select(Fish)], [.. after.Select(Fish)]);
        // With 500 caught, [500, 432] turning into [500, 500] gives index 1 and beats 432, as
        // index 0 is unchanged. Beaten is null both for a filled free place and for no change;
        // only -1 marks the latter.
        Assert.Equal((place, beaten), (found.Index, found.Beaten?.Score));

        static FishingSlotDto Fish(int score) => new() { Score = score };
    }
}
