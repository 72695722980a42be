/*
 * Prints how long the processor takes for a frame of the gear list at two sizes, 540 x 960 and
 * 1080 x 1920. Run builds a new stage and screen for each width, lets them settle, then has Report
 * time four kinds of change one after the other. They share the stage, so the last case draws the
 * list where scrolling has left it.
 */
using System.Diagnostics;
using Kestro.Gallery.Samples;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Gallery;

/// <summary>What a frame of the gear list costs on the processor, with thousands of items in it.</summary>
static class Measurement
{
    const int Items = 5000, Frames = 60;

    public static void Run()
    {
        foreach (int width in new[] { 540, 1080 })
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, width * 16 / 9));
            var stage = new Stage();
            stage.Resize(width, width * 16 / 9);
            var screen = new InventoryGearListView { Data = Sample.Gear(Items) };
            stage.Show(screen);
            Pictures.Settle(stage, 1);
            var list = (ScrollView)stage.Find("items")!;
            Console.WriteLine($"{width} x {width * 16 / 9}, {Items} items, {((ListView<ItemData, ItemCard>)list).Rows.Count()} rows made");
            Report("unchanged", stage, surface.Canvas, _ => { });
            Report("one label changed", stage, surface.Canvas, i => ((Label)screen.Find("name")!).Text = $"Lure {i}");
            Report("scrolling", stage, surface.Canvas, _ => list.Position += 9);
            Report("everything drawn again", stage, surface.Canvas, _ => stage.RedrawAll());
        }
    }

    /// <summary>
    /// Prints the median, times[30] of the 60 sorted times, so a few slow frames hardly count. The
    /// painted count is the one left by the last frame.
    /// </summary>
    static void Report(string name, Stage stage, SKCanvas canvas, Action<int> change)
    {
        var times = new double[Frames];
        for (int i = 0; i < Frames; i++)
        {
            // Before the clock starts, so that the change itself, such as a Find, isn't timed.
            change(i);
            var clock = Stopwatch.StartNew();
            stage.Step(1 / 60f);
            stage.Draw(canvas);
            times[i] = clock.Elapsed.TotalMilliseconds;
        }
        Array.Sort(times);
        Console.WriteLine($"  {name,-24}{times[Frames / 2],7:0.00} ms   {stage.PaintedElements} elements painted");
    }
}
