/*
 * Drives the gallery's scene scripts frame by frame with fixed time steps, so that patrol order,
 * frame rate smoothing and grid counting give repeatable results without a running scene.
 */
using System.Numerics;
using Kestro.Gallery.Samples;
using Xunit;

namespace Kestro.Tests.Developer;

/// <summary>The scripts of the gallery's scenes.</summary>
public sealed class SceneScriptTests
{
    [Fact]
    public void A_patrol_goes_round()
    {
        var patrol = new Patrol([Vector3.Zero, new(0.2f, 0, 0)]);
        var visited = new List<int>();
        // The limit of 3600 frames, one minute, ends the loop if the patrol gets stuck.
        for (int frame = 0; frame < 60 * 60 && visited.Count < 5; frame++)
        {
            int before = patrol.Current;
            patrol.Step(1 / 60f);
            if (patrol.Current != before) visited.Add(before);
        }
        Assert.Equal([0, 1, 0, 1, 0], visited);
    }

    [Fact]
    public void The_frame_rate_follows_slowly_and_a_break_point_keeps_it()
    {
        var benchmark = new Benchmark(new BenchmarkBreakPoint("Lake", 1.5f));
        for (int frame = 0; frame < 66; frame++) benchmark.Step(1 / 60f);
        // One slow frame moves the rate by a tenth: 60 * 0.9 + 30 * 0.1 = 57. Only about 1.13
        // seconds have passed, so the break point at 1.5 is still empty.
        benchmark.Step(1 / 30f);
        Assert.Equal(57, benchmark.Fps, 0.01f);
        Assert.Equal(("fps: 57", ""), (benchmark.FpsLabel, benchmark.BreakpointsText));
        for (int frame = 0; frame < 600; frame++) benchmark.Step(1 / 60f);
        // The later drop to 20 must not alter the recorded 60.
        for (int frame = 0; frame < 600; frame++) benchmark.Step(1 / 20f);
        Assert.Equal("Lake:60\n", benchmark.BreakpointsText);
    }

    /// <summary>
    /// Four cells and three gaps take 460; a fifth cell would need 580.
    /// </summary>
    [Fact]
    public void Cells_are_counted_with_the_room_between_them() => Assert.Equal(4, DynamicGridSize.CountIn(500, 100, 20));
}
