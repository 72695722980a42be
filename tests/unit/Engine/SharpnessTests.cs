/*
 * Feeds Sharpness with invented frame times and checks the scale it settles on, without a game or
 * a clock.
 */
using Kestro.Engine;
using Xunit;

namespace Kestro.Tests.Engine;

public sealed class SharpnessTests
{
    readonly Sharpness sharpness = new();

    /// <param name="cost">of a frame at full size, in seconds; a smaller one costs less</param>
    float Play(double cost, double seconds)
    {
        for (double time = 0; time < seconds;)
        {
            // The cost falls with the square of the scale, as pixels do, but no frame is shorter
            // than 1/60 second. At a cost of 0.030 the two meet near 0.75, within the range
            // expected below.
            double frame = Math.Max(0.0167, cost * sharpness.Scale * sharpness.Scale);
            sharpness.Learn(frame);
            time += frame;
        }
        return sharpness.Scale;
    }

    [Fact]
    public void A_slow_machine_gets_a_smaller_world_and_a_fast_one_keeps_its_own()
    {
        Assert.Equal(1, Play(cost: 0.012, seconds: 20));
        sharpness.Learn(3); // a place was loaded
        Assert.Equal(1, Play(cost: 0.012, seconds: 2));
        Assert.InRange(Play(cost: 0.030, seconds: 5), 0.69f, 0.86f);
        Assert.Equal(1, Play(cost: 0.008, seconds: 60), 0.01f);
    }

    [Fact]
    public void The_picture_does_not_change_all_the_time()
    {
        Play(cost: 0.024, seconds: 5);
        int changes = 0;
        float last = sharpness.Scale;
        // 600 rounds of half a second; a scale that swung around its balance would change far more
        // often.
        for (int i = 0; i < 600; i++)
        {
            Play(cost: 0.024, seconds: 0.5);
            if (sharpness.Scale != last) changes++;
            last = sharpness.Scale;
        }
        Assert.InRange(changes, 0, 14); // in five minutes
    }
}
