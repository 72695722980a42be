using System.Diagnostics;

namespace Kestro.Bench;

static class Measure
{
    /// <summary>Prints the microseconds that something takes when it is done over and over: the best of ten runs, in which nothing else disturbed it.</summary>
    public static void Micros(string name, int times, Action work)
    {
        double best = double.MaxValue;
        for (int run = 0; run < 10; run++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < times; i++) work();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMicroseconds / times);
        }
        Console.WriteLine($"  {name,-44}{best,9:0.000} \u00b5s");
    }

    /// <summary>Does something many times and prints half and most of the times: the median and the 95th percentile.</summary>
    public static async Task Times(string name, int times, Func<Task> work)
    {
        for (int i = 0; i < times / 10 + 1; i++) await work();
        var took = new double[times];
        for (int i = 0; i < times; i++)
        {
            long start = Stopwatch.GetTimestamp();
            await work();
            took[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(took);
        Console.WriteLine($"  {name,-44}{took[times / 2],9:0.000} ms{took[times * 95 / 100],12:0.000} ms (95%)");
    }
}
