namespace Kestro.Studio.Signal;

/// <summary>What an ear makes out of a sound while others play: how far it stands out of them, in which pitches and when.</summary>
public sealed class Hearing
{
    private const int Window = 2048, Hop = 1024, Bands = 18;
    private const double Lowest = 110, Step = 1.26; // a third of an octave

    private readonly double[] bed;

    /// <param name="others">What plays meanwhile; loops are heard all the time.</param>
    public Hearing(IEnumerable<Sound> others)
    {
        bed = new double[Bands];
        foreach (double[][] picture in others.Select(Listen))
            for (int band = 0; band < Bands; band++) bed[band] += picture.Select(moment => moment[band]).Order().ElementAt(picture.Length * 3 / 4);
    }

    /// <summary>Decibels above the bed, moment by moment and band by band; what drowns in it is 0.</summary>
    public double[][] Hear(Sound sound) =>
        [.. Listen(sound).Select(moment => moment.Select((power, band) => Math.Max(0, 10 * Math.Log10((power + 1e-9) / (bed[band] + 1e-9)))).ToArray())];

    /// <summary>How far it stands out in the clearest fifth of a second.</summary>
    public static double Clearness(double[][] heard)
    {
        double[] moments = [.. heard.Select(moment => moment.Max())];
        int length = Math.Min(moments.Length, Shaping.Samples(0.2) / Hop);
        return Enumerable.Range(0, moments.Length - length + 1).Max(start => moments.Skip(start).Take(length).Average());
    }

    /// <summary>1 for two that nobody can tell apart, 0 for two that have nothing in common.</summary>
    public static double Likeness(double[][] one, double[][] other)
    {
        double both = 0, first = 0, second = 0;
        for (int t = 0; t < Math.Max(one.Length, other.Length); t++)
            for (int band = 0; band < Bands; band++)
            {
                double a = t < one.Length ? one[t][band] : 0, b = t < other.Length ? other[t][band] : 0;
                (both, first, second) = (both + a * b, first + a * a, second + b * b);
            }
        return both / Math.Sqrt(first * second + 1e-9);
    }

    private static double[][] Listen(Sound sound)
    {
        float[] mono = sound.ToMono();
        if (mono.Length < Window) Array.Resize(ref mono, Window);
        var picture = new double[(mono.Length - Window) / Hop + 1][];
        for (int t = 0; t < picture.Length; t++)
        {
            var (re, im) = (new double[Window], new double[Window]);
            for (int i = 0; i < Window; i++) re[i] = mono[t * Hop + i] * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / Window));
            Fft.Forward(re, im);
            picture[t] = new double[Bands];
            for (int bin = 1; bin < Window / 2; bin++)
            {
                double band = Math.Log((double)bin * Sound.Rate / Window / Lowest) / Math.Log(Step);
                if (band > -0.5 && band < Bands - 0.5) picture[t][(int)Math.Round(band)] += re[bin] * re[bin] + im[bin] * im[bin];
            }
        }
        return picture;
    }
}
