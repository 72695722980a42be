using Kestro.Studio.Catalogue;
using Kestro.Studio.Score;
using Kestro.Studio.Signal;
using static Kestro.Studio.Effects.Struck;
using static Kestro.Studio.Signal.Shaping;

namespace Kestro.Studio.Effects.Gameplay;

/// <summary>
/// What a fish is about to do, a second before it does. Each has a rhythm and a direction of its own, so that it is known without looking:
/// a leap climbs, a dive falls, a run races off, a shake rattles, a dart is over at once, and a great fish draws breath.
/// </summary>
public static class CueSounds
{
    public static IEnumerable<Recipe> All() =>
    [
        Effect.Once("SND_FX_CUE_RUN", Run) with { Volume = 1.5, Preload = true },
        Effect.Once("SND_FX_CUE_LEAP", Leap) with { Volume = 1.5, Preload = true },
        Effect.Once("SND_FX_CUE_DIVE", Dive) with { Volume = 1.7, Preload = true },
        Effect.Once("SND_FX_CUE_SHAKE", Shake) with { Volume = 1.5, Preload = true },
        Effect.Once("SND_FX_CUE_DART", Dart) with { Volume = 1.6, Preload = true },
        Effect.Once("SND_FX_CUE_GREAT", Great) with { Volume = 1.7, Preload = true },
    ];

    /// <summary>Line leaves the spool, faster and faster.</summary>
    private static float[] Run()
    {
        var teeth = new List<float[]>();
        for (double t = 0, wait = 0.075; t < 0.6; t += wait, wait = Math.Max(0.022, wait * 0.85))
            teeth.Add(Hit(Material.Brass, Curve.Glide(1150, 2300, t / 0.6), 0.04).At(t, 0.5 + t));
        return Mix([Air.Whoosh(0.7, 500, 2600, 1800, seed: 71, peak: 0.8, focus: 2.4).Scale(0.5), .. teeth]);
    }

    /// <summary>Bubbles that climb to the surface.</summary>
    private static float[] Leap() => Mix(
        Struck.Run(Material.Marimba, "F4 A4 C5 F5 A5", every: 0.07, 0.35, 0.1),
        Water.Bubble(420, rise: 1.4).At(0.02, 0.8), Water.Bubble(640, rise: 1.4).At(0.14, 0.8), Water.Bubble(900, rise: 1.4).At(0.26, 0.8));

    /// <summary>Something heavy goes down.</summary>
    private static float[] Dive()
    {
        const double seconds = 0.75;
        double phase = 0;
        var fall = new float[Samples(seconds)];
        for (int i = 0; i < fall.Length; i++)
        {
            double t = (double)i / Sound.Rate;
            phase += 2 * Math.PI * Curve.Glide(620, 130, t / seconds) / Sound.Rate;
            fall[i] = (float)((Math.Sin(phase) + 0.45 * Math.Sin(2 * phase) + 0.2 * Math.Sin(3 * phase)) * Curve.Swell(t, seconds, 0.12));
        }
        return Mix(fall.Saturate(1.4), Air.Thump(85, 0.3).At(0.45));
    }

    /// <summary>A head thrown from side to side.</summary>
    private static float[] Shake() => Mix(Enumerable.Range(0, 8).Select(i =>
        Hit(Material.Wood, i % 2 == 0 ? 880 : 660, 0.06).At(i * 0.075, i % 2 == 0 ? 1 : 0.8)));

    /// <summary>One flick of the tail.</summary>
    private static float[] Dart() => Mix(
        Hit(Material.Glass, "F6", 0.14), Hit(Material.Glass, "C7", 0.16).At(0.05),
        Air.Whoosh(0.13, 1500, 3200, 2400, seed: 73, peak: 0.3).Scale(0.5));

    /// <summary>A deep breath, and a bell below the water.</summary>
    private static float[] Great() => Mix(
        Air.Glow(Pitch.Frequency("D3"), 1, 0.5), Air.Glow(Pitch.Frequency("A3"), 1, 0.55).Scale(0.8), Air.Glow(Pitch.Frequency("D4"), 1, 0.6).Scale(0.6),
        Hit(Material.Brass, "D4", 0.9, 0.4).Scale(0.9));
}
