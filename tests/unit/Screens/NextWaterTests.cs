using Kestro.Core;
using Kestro.Runtime.Travel;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>Where the map sends who looks at a place in which he can't fish.</summary>
public sealed class NextWaterTests
{
    /// <summary>Four places in a row: O open, F the player's trip, L locked, or the minutes that one still rests.</summary>
    [Theory]
    [InlineData("L O L O", 2, 1)]
    [InlineData("L 9 5 7", 0, 2)]
    [InlineData("9 5 L L", 1, -1)]
    [InlineData("9 L L O", 0, 3)]
    [InlineData("O L L F", 1, 3)]
    [InlineData("O L L L", 0, -1)]
    [InlineData("L L L L", 0, -1)]
    public void It_is_the_nearest_open_one_or_the_first_to_open(string places, int looksAt, int next)
    {
        MapDestination[] all = [.. places.Split(' ').Select((sign, i) => new MapDestination($"{i}", $"{i}", new(i, 0), Alignment.Top, sign switch
        {
            "O" => DestinationStatusType.Open, "F" => DestinationStatusType.Fishing, "L" => DestinationStatusType.Locked, _ => DestinationStatusType.Closed,
        }) { ReopensIn = int.TryParse(sign, out int minutes) ? minutes * 60 : 0 })];
        Assert.Equal(next, new WorldMapViewData(null!, all, looksAt, 0).NextWater);
    }
}
