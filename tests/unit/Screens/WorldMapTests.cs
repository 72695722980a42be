/*
 * Checks that the world map's layout depends on the window's present size and not on the sizes
 * before it, by comparing where one pin ends up.
 */
using Kestro.Core;
using Kestro.Runtime.Travel;
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Screens;

public sealed class WorldMapTests
{
    /// <summary>The map is opened in a window of the first size, which then gets the others.</summary>
    static SKRect PlaceOfPin(params (int Width, int Height)[] sizes)
    {
        using var stage = new Stage();
        using var surface = SKSurface.Create(new SKImageInfo(2048, 1261));
        using var picture = surface.Snapshot();
        var map = new WorldMapView { Data = new(picture, [new("1", "Mere", new(0.8f, 0.7f), Alignment.Top, DestinationStatusType.Open)], 0, 0) };
        stage.Resize(sizes[0].Width, sizes[0].Height);
        stage.Add(map);
        // The first size is set before the map joins the stage; each later one gets a step in
        // which the map can follow. With a single size the loop does nothing.
        foreach (var (width, height) in sizes[1..])
        {
            stage.Resize(width, height);
            stage.Step(0.02f);
        }
        return map.Find("pin1")!.StageBounds;
    }

    [Fact]
    public void A_window_that_grows_shows_the_same_as_one_that_was_as_large_before()
    {
        Assert.Equal(PlaceOfPin((1280, 720)), PlaceOfPin((540, 960), (1280, 720)));
        Assert.Equal(PlaceOfPin((2560, 900)), PlaceOfPin((540, 960), (1280, 720), (2560, 900)));
    }
}
