/*
 * Draws a moving picture without a 3D scene: points in space are projected through a lens and
 * painted as flat circles. Updated moves patrol, camera and benchmark once per frame, writes the
 * figures label and asks for a repaint. Scene keeps no state of its own; its Paint reads the
 * camera and patrol from the sample that owns it.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Gallery.Samples;

/// <summary>The scene scripts at work: a float drifts from buoy to buoy, the camera turns in their midst, and the frame rate is written down.</summary>
sealed class ShowcaseSample : View
{
    /// <summary>
    /// Sixteen points on a ring at height 0, with radius 3.2 for even and 5 for odd indices. Index
    /// 0 gives (0, 0, 3.2), index 1 about (1.91, 0, 4.62).
    /// </summary>
    static readonly Vector3[] Marks =
        [.. Enumerable.Range(0, 16).Select(i => new Vector3(MathF.Sin(i * MathF.Tau / 16), 0, MathF.Cos(i * MathF.Tau / 16)) * (i % 2 == 0 ? 3.2f : 5))];

    readonly Patrol patrol = new(Marks);
    readonly Turntable camera = new(new(0, 0.9f, 0), speed: 14, translateSpeed: 1, heightDisplace: 0.25f);
    readonly Benchmark benchmark = new(new("First second", 1), new("Third second", 3));
    readonly Label figures = new(Theme.Strong.OnDark) { Wrap = true };

    protected override Element Build() => new Panel
    {
        Children =
        [
            new Scene(this),
            new Panel { Align = Align.TopLeft, Margin = 16, Padding = 14, Skin = Theme.Glass, Child = figures },
        ],
    };

    protected override void Updated() => EveryFrame("scene", seconds =>
    {
        patrol.Step(seconds);
        camera.Step(seconds);
        benchmark.Step(seconds);
        // TrimEnd drops the line break that would be left over while there are no breakpoints to
        // show.
        figures.Text = $"{benchmark.FpsLabel}\n{benchmark.BreakpointsText}".TrimEnd();
        Invalidate(Change.Paint);
        return true;
    });

    sealed class Scene(ShowcaseSample sample) : Element
    {
        protected override SKSize MeasureContent(SKSize room) => room;

        protected override void Paint(SKCanvas canvas)
        {
            float horizon = Size.Height / 2;
            canvas.DrawRect(Bounds, Brush.Gradient(Theme.Sky, Theme.Shine, 0, horizon));
            // The last two numbers are the right and bottom edges, not a width and height, so the
            // water reaches from the horizon to the lower edge.
            canvas.DrawRect(new(0, horizon, Size.Width, Size.Height), Brush.Gradient(new(70, 190, 225), Theme.Deep, horizon, Size.Height));
            var lens = new Lens(new(sample.camera.Position, sample.camera.Rotation, 75), (int)Size.Width, (int)Size.Height);
            // The farthest comes first, so that nearer buoys are painted over it. The patrol's
            // ball stays outside this sort and lies over the marks at any depth.
            foreach (var mark in Marks.OrderByDescending(mark => lens.ToPicture(mark).Z)) Buoy(canvas, lens, mark, 0.32f, Theme.Coral);
            Buoy(canvas, lens, sample.patrol.Position, 0.2f, Theme.Amber);
        }

        /// <summary>A striped ball on its own shadow.</summary>
        static void Buoy(SKCanvas canvas, Lens lens, Vector3 at, float size, SKColor color)
        {
            var seen = lens.ToPicture(at);
            // Leaves before a scale is asked for, so a point at a depth of 0.1 or less paints
            // neither ball nor shadow.
            if (seen.Z <= 0.1f) return;
            float radius = size * lens.ScaleAt(at);
            canvas.DrawOval(seen.X, seen.Y + radius * 0.55f, radius * 1.5f, radius * 0.3f, Brush.Of(Theme.Night.WithAlpha(60)));
            // The blend takes only a tenth of the radius and ends at the ball's centre, which
            // makes a white upper half and a coloured lower half with a nearly sharp edge.
            canvas.DrawCircle(seen.X, seen.Y - radius * 0.3f, radius, Brush.Gradient(Theme.White, color, seen.Y - radius * 0.4f, seen.Y - radius * 0.3f));
            canvas.DrawCircle(seen.X, seen.Y - radius * 0.3f, radius, Brush.Line(Theme.White.WithAlpha(120), radius * 0.08f));
        }
    }
}
