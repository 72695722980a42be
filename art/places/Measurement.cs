using System.Diagnostics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Viewer;

/// <summary>What the places cost: time and memory of a frame at each quality, and whether leaving a place gives everything back.</summary>
sealed class Measurement(Studio studio)
{
    const int Frames = 40;
    const float FrameSeconds = 1 / 60f;

    readonly record struct Cost(double Milliseconds, double AllCores, long Bytes);

    GameLoop Game => studio.Game;

    /// <summary>The middle frame as the player waits for it, and in brackets the work of all cores together, which other programs disturb less.</summary>
    /// <param name="only">The name of one spot, or nothing for all.</param>
    public void Print(string? only)
    {
        foreach (bool below in new[] { false, true })
        {
            Console.WriteLine($"{(below ? "below" : "above"),-18}{"low",14}{"medium",14}{"high",14}{"bytes",8}");
            foreach (var destination in Atlas.Destinations)
                foreach (var spot in destination.Spots)
                {
                    if (only != null && spot.Name != only) continue;
                    Visit(destination, spot.Number, below);
                    var costs = Array.ConvertAll([Quality.Low, Quality.Medium, Quality.High], Measure);
                    Console.WriteLine($"{spot.Name,-18}{string.Concat(costs.Select(cost => $"{cost.Milliseconds,8:0} ({cost.AllCores,3:0})"))}{costs[1].Bytes,8}");
                }
        }
    }

    /// <summary>Leaves and enters places thirty times, above and below in turn.</summary>
    public void Travel()
    {
        for (int round = 0; round <= 30; round++)
        {
            var destination = Atlas.Destinations[round % Atlas.Destinations.Length];
            long begin = Stopwatch.GetTimestamp();
            Visit(destination, 0, below: false);
            Visit(destination, 0, below: true);
            double seconds = Stopwatch.GetElapsedTime(begin).TotalSeconds;
            long managed = GC.GetTotalMemory(true) >> 20;
            if (round % 5 == 0) Console.WriteLine($"after {round,2} visits: {Environment.WorkingSet >> 20} MB, {managed} MB of them managed; the last one took {seconds:0.00} s");
        }
    }

    void Visit(Destination destination, int spot, bool below) =>
        studio.Open(() => below ? new Diving(destination, spot) : new Ashore(destination, spot, withAngler: false));

    Cost Measure(Quality quality)
    {
        Game.Quality = quality;
        for (int i = 0; i < 8; i++) Game.Step(FrameSeconds);
        var times = new double[Frames];
        long bytes = 0;
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        for (int i = 0; i < Frames; i++)
        {
            long begin = Stopwatch.GetTimestamp();
            Game.Step(FrameSeconds);
            times[i] = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
            bytes += Game.Cost.WorkBytes + Game.Cost.DrawBytes;
        }
        var worked = Process.GetCurrentProcess().TotalProcessorTime - before;
        Array.Sort(times);
        return new(times[Frames / 2], worked.TotalMilliseconds / Frames, bytes / Frames);
    }
}
