/*
 * Particles live in one fixed array that is used as a ring. Bursts and the steady flow both put
 * sparks in through Add, Fly ages and moves them each frame, and Paint draws those whose life
 * isn't over. Fly's result says whether there is still something to animate.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>Little lights that fly off and fade: a shield that bursts, a perfect moment. It draws over its edges and takes no room of its own.</summary>
public sealed class Sparks : Element
{
    /// <summary>
    /// Speed is per second, Age and Life are in seconds. An untouched slot has both at 0 and so
    /// counts as burnt out.
    /// </summary>
    struct Spark
    {
        public SKPoint At, Speed;
        public float Age, Life, Size;
        public SKColor Color;
    }

    /// <summary>
    /// When all 72 are in use, the next spark replaces the oldest, even if that still glows.
    /// </summary>
    readonly Spark[] sparks = new Spark[72];
    readonly Random random = new(5);
    int next;
    /// <summary>
    /// The part of a spark left over between frames: a Flow of 20 at 0.016 s adds 0.32, so the
    /// first comes in the fourth frame.
    /// </summary>
    float owed;

    public Sparks() => Touchable = false;

    /// <summary>So many a second rise from the whole width; 0 lets the last ones fade.</summary>
    public float Flow { get; set { field = value; if (value > 0) EveryFrame("fly", Fly); } }
    public SKColor Color { get; set; } = Theme.Gold.Top;

    /// <summary>All at once, in all directions.</summary>
    /// <param name="from">in the element's own space</param>
    public void Burst(SKPoint from, int count, SKColor color, float speed = 300)
    {
        for (int i = 0; i < count; i++)
        {
            // Each spark has its own slice of the circle, 30 degrees for 12, and a random place
            // within it, so no side stays empty.
            var (sin, cos) = MathF.SinCos((i + random.NextSingle()) * MathF.Tau / count);
            float fast = speed * (0.35f + 0.65f * random.NextSingle());
            Add(from, new(cos * fast, sin * fast), 0.45f + 0.35f * random.NextSingle(), 3 + 5 * random.NextSingle(), color);
        }
        EveryFrame("fly", Fly);
    }

    void Add(SKPoint at, SKPoint speed, float life, float size, SKColor color)
    {
        sparks[next] = new() { At = at, Speed = speed, Life = life, Size = size, Color = color };
        next = (next + 1) % sparks.Length;
    }

    bool Fly(float seconds)
    {
        for (owed += Flow * seconds; owed >= 1; owed--)
            Add(new(random.NextSingle() * Size.Width, random.NextSingle() * Size.Height), new(0, -60 - 60 * random.NextSingle()),
                0.5f + 0.5f * random.NextSingle(), 2 + 4 * random.NextSingle(), Color);
        bool flies = Flow > 0;
        for (int i = 0; i < sparks.Length; i++)
        {
            ref var spark = ref sparks[i];
            if (spark.Age >= spark.Life) continue;
            spark.Age += seconds;
            spark.At += new SKSize(spark.Speed.X * seconds, spark.Speed.Y * seconds);
            // Exponential, so that the slowing doesn't depend on the frame rate.
            float slower = MathF.Exp(-seconds * 2.5f);
            spark.Speed = new(spark.Speed.X * slower, spark.Speed.Y * slower);
            flies = true;
        }
        Invalidate(Change.Paint);
        return flies;
    }

    protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

    protected override void Paint(SKCanvas canvas)
    {
        for (int i = 0; i < sparks.Length; i++)
        {
            ref var spark = ref sparks[i];
            float left = 1 - spark.Age / spark.Life;
            // Written as a negation because an unused slot gives 0 / 0: NaN fails the comparison
            // and is skipped too.
            if (!(left > 0)) continue;
            // Full colour for the first half of its life, then it fades: with a quarter left,
            // alpha is 127.
            canvas.DrawCircle(spark.At, spark.Size * (0.4f + 0.6f * left), Brush.Of(spark.Color.WithAlpha((byte)(255 * Math.Min(1, left * 2)))));
            canvas.DrawCircle(spark.At, spark.Size * 0.4f * left, Brush.Of(Theme.White.WithAlpha((byte)(255 * left))));
        }
    }
}
