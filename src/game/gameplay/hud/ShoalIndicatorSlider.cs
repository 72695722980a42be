using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>A heavy needle swings over the shoals until the cast stops it. Where it stands then, the lure will fall.</summary>
public sealed class ShoalIndicatorSlider : Element
{
    const float HalfAngle = 62, Radius = 188, Thickness = 66, Weight = 1.3f, DialWidth = 480, DialHeight = 252;
    const int Joints = 14;

    float position = -1, angle = -HalfAngle, speed, lean, quiver, flash;
    bool isDecreasing, moves;
    float[] interest = [];

    public ShoalIndicatorSlider() => (Width, Height, Touchable) = (DialWidth, DialHeight, false);

    /// <summary>The needle turns round at an end.</summary>
    public Action? OnTurn { get; set; }
    public int ShoalsCount { get; private set; }
    /// <summary>Marked, because nobody there likes the lure.</summary>
    public IReadOnlyList<int> UselessShoals { get; set; } = [];

    /// <summary>Ignored while the needle swings.</summary>
    /// <param name="indicatorSpeed">degrees a second</param>
    public void Configure(int shoalsCount, float indicatorSpeed)
    {
        if (moves) return;
        (ShoalsCount, speed, position, isDecreasing, moves) = (Math.Max(1, shoalsCount), indicatorSpeed, -1, false, true);
        interest = new float[ShoalsCount];
        EveryFrame("swing", MoveSlider);
    }

    /// <summary>The shoal under the needle.</summary>
    public int GetShoalIndex() => Math.Clamp((int)((angle + HalfAngle) / (2 * HalfAngle) * ShoalsCount), 0, ShoalsCount - 1);

    /// <summary>Where a shoal's fish stands on the dial.</summary>
    public SKPoint PlaceOf(int shoal) => Around(new(DialWidth / 2, DialHeight - 24), HalfAngle * ((2 * shoal + 1f) / ShoalsCount - 1), Radius);

    /// <summary>The needle stops with a quiver, and its shoal lights up.</summary>
    public void StopIndicator()
    {
        if (!moves) return;
        (moves, quiver, flash) = (false, isDecreasing ? -1 : 1, 1);
    }

    bool MoveSlider(float seconds)
    {
        Invalidate(Change.Paint);
        float before = angle;
        if (moves)
        {
            position += (isDecreasing ? -1 : 1) * speed * seconds / HalfAngle;
            if (MathF.Abs(position) >= 1)
            {
                (position, isDecreasing) = (Math.Clamp(position, -1, 1), position > 0);
                OnTurn?.Invoke();
            }
            // Heavy things don't turn round at once: it hurries through the middle and lingers at the ends.
            angle = HalfAngle * MathF.Sin(position * Weight) / MathF.Sin(Weight);
        }
        lean += ((seconds > 0 ? (angle - before) / seconds : 0) * 0.045f - lean) * Math.Clamp(seconds * 12, 0, 1);
        quiver *= MathF.Exp(-seconds * 5);
        flash *= MathF.Exp(-seconds * 2.5f);
        int chosen = GetShoalIndex();
        for (int i = 0; i < interest.Length; i++)
            interest[i] += ((i == chosen ? 1 : 0) - interest[i]) * Math.Clamp(seconds * (i == chosen ? 16 : 5), 0, 1);
        return moves || flash > 0.01f;
    }

    protected override SKSize MeasureContent(SKSize room) => new(DialWidth, DialHeight);

    protected override void Paint(SKCanvas canvas)
    {
        var center = new SKPoint(DialWidth / 2, DialHeight - 24);
        var ring = SKRect.Create(center.X - Radius, center.Y - Radius, Radius * 2, Radius * 2);
        void Arc(float from, float to, SKPaint brush) => canvas.DrawArc(ring, from - 90, to - from, false, brush);

        Arc(-HalfAngle, HalfAngle, Brush.Line(Theme.Night.WithAlpha(70), Thickness + 26));
        Arc(-HalfAngle, HalfAngle, Brush.Line(Theme.White, Thickness + 12));
        Arc(-HalfAngle, HalfAngle, Brush.Line(Theme.Deep, Thickness));
        float step = HalfAngle * 2 / ShoalsCount;
        for (int i = 0; i < ShoalsCount; i++)
        {
            float middle = -HalfAngle + step * (i + 0.5f), near = interest[i], edge = MathF.Max(1, step / 2 - 8);
            if (near > 0.02f) Arc(middle - edge, middle + edge, Brush.Line(Theme.Amber.WithAlpha((byte)(255 * near)), Thickness - 12));
            if (flash > 0.02f && i == GetShoalIndex())
                Arc(middle - edge, middle + edge, Brush.Line(Theme.White.WithAlpha((byte)(255 * flash)), Thickness - 12 + 40 * (1 - flash)));
            var at = Around(center, middle, Radius + 3 * near);
            float side = 40 + 16 * near;
            canvas.DrawImage(Assets.Icon("tropical-fish", 112), SKRect.Create(at.X - side / 2, at.Y - side / 2, side, side),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), Brush.Faded(0.65f + 0.35f * near));
            if (UselessShoals.Contains(i)) PaintCross(canvas, new(at.X + side * 0.42f, at.Y + side * 0.36f));
        }
        PaintNeedle(canvas, center);
    }

    /// <summary>The same sign as on the cards of fish that don't like the lure.</summary>
    static void PaintCross(SKCanvas canvas, SKPoint at)
    {
        const float arm = 5;
        canvas.DrawCircle(at, 15, Brush.Of(Theme.White));
        canvas.DrawCircle(at, 12.5f, Brush.Of(Theme.Ember.Bottom));
        canvas.DrawLine(at.X - arm, at.Y - arm, at.X + arm, at.Y + arm, Brush.Line(Theme.White, 4));
        canvas.DrawLine(at.X - arm, at.Y + arm, at.X + arm, at.Y - arm, Brush.Line(Theme.White, 4));
    }

    /// <summary>Thick at the hub and thin at the tip; its tail is what makes it heavy.</summary>
    void PaintNeedle(SKCanvas canvas, SKPoint center)
    {
        float shown = angle + 5 * quiver * MathF.Sin(quiver * quiver * 40);
        for (int pass = 0; pass < 3; pass++)
        {
            var color = pass switch { 0 => Theme.Night.WithAlpha(80), 1 => Theme.White, _ => Theme.Coral };
            float rim = pass < 2 ? 9 : 0, drop = pass == 0 ? 6 : 0;
            var from = center;
            for (int i = 1; i <= Joints; i++) // it bends a little against its own speed
            {
                float along = i / (float)Joints;
                var to = Around(center, shown - lean * along * along, along * (Radius - 36));
                canvas.DrawLine(from.X, from.Y + drop, to.X, to.Y + drop, Brush.Line(color, 25 - 17 * along + rim));
                from = to;
            }
            canvas.DrawCircle(center.X, center.Y + drop, 22 + rim / 2, Brush.Of(color));
        }
        canvas.DrawCircle(center, 9, Brush.Of(Theme.White));
    }

    static SKPoint Around(SKPoint center, float degrees, float distance)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(center.X + sin * distance, center.Y - cos * distance);
    }
}
