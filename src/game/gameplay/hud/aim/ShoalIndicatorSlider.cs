using Kestro.Ui;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>A heavy needle swings over the shoals until the cast stops it. Where it stands then, the lure will fall.</summary>
public sealed class ShoalIndicatorSlider : Element
{
    const float HalfAngle = 62, Radius = 188, Thickness = 66, Weight = 1.3f, DialWidth = 480;
    /// <summary>With room for what stands beyond the rim.</summary>
    const float DialHeight = 280;
    const int Joints = 14;

    static readonly SKImage Fish = MakeFish();

    float position = -1, angle = -HalfAngle, speed, lean, quiver, flash, time;
    bool isDecreasing, moves;
    int aimedAt = -1;
    float[] interest = [];

    public ShoalIndicatorSlider() => (Width, Height, Touchable) = (DialWidth, DialHeight, false);

    /// <summary>The needle turns round at an end.</summary>
    public Action? OnTurn { get; set; }
    /// <summary>The needle comes to another shoal, whose number it is.</summary>
    public Action<int>? OnAim { get; set; }
    public int ShoalsCount { get; private set; }
    /// <summary>Marked, because nobody there likes the lure.</summary>
    public IReadOnlyList<int> UselessShoals { get; set; } = [];

    /// <summary>Ignored while the needle swings.</summary>
    /// <param name="indicatorSpeed">degrees a second</param>
    public void Configure(int shoalsCount, float indicatorSpeed)
    {
        if (moves) return;
        ShoalsCount = Math.Max(1, shoalsCount);
        speed = indicatorSpeed;
        position = -1;
        isDecreasing = false;
        moves = true;
        interest = new float[ShoalsCount];
        EveryFrame("swing", MoveSlider);
    }

    /// <summary>The shoal under the needle.</summary>
    public int GetShoalIndex() => Math.Clamp((int)((angle + HalfAngle) / (2 * HalfAngle) * ShoalsCount), 0, ShoalsCount - 1);

    /// <summary>Where a shoal's fish stands on the dial.</summary>
    public SKPoint PlaceOf(int shoal) => Around(Hub, HalfAngle * ((2 * shoal + 1f) / ShoalsCount - 1), Radius);

    static SKPoint Hub => new(DialWidth / 2, DialHeight - 24);

    /// <summary>Above the dial's rim, for what is said of a shoal: the middle of the place where something of this size doesn't touch it.</summary>
    public SKPoint BeyondRim(int shoal, SKSize size)
    {
        const float rim = Radius + Thickness / 2 + 14;
        float x = PlaceOf(shoal).X + (PlaceOf(shoal).X - Hub.X) * 0.36f, nearest = Math.Clamp(MathF.Abs(x - Hub.X) - size.Width / 2, 0, rim);
        return new(x, Hub.Y - MathF.Sqrt(rim * rim - nearest * nearest) - size.Height / 2);
    }

    /// <summary>The needle stops with a quiver, and its shoal lights up.</summary>
    public void StopIndicator()
    {
        if (!moves) return;
        (moves, quiver, flash) = (false, isDecreasing ? -1 : 1, 1);
    }

    bool MoveSlider(float seconds)
    {
        Invalidate(Change.Paint);
        time += seconds;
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
        if (chosen != aimedAt) OnAim?.Invoke(aimedAt = chosen);
        for (int i = 0; i < interest.Length; i++)
            interest[i] += ((i == chosen ? 1 : 0) - interest[i]) * Math.Clamp(seconds * (i == chosen ? 16 : 10), 0, 1);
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
        Arc(-HalfAngle, HalfAngle, Brush.Line(Theme.Wave.Bottom, Thickness));
        float step = HalfAngle * 2 / ShoalsCount;
        for (int i = 0; i < ShoalsCount; i++)
        {
            float middle = -HalfAngle + step * (i + 0.5f), near = interest[i], edge = MathF.Max(1, step / 2 - 8);
            if (near > 0.05f) Arc(middle - edge * near, middle + edge * near, Brush.Line(Theme.Amber, (Thickness - 12) * near)); // it grows: half seen through, it would be green
            if (flash > 0.02f && i == GetShoalIndex())
                Arc(middle - edge, middle + edge, Brush.Line(Theme.White.WithAlpha((byte)(255 * flash)), Thickness - 12 + 40 * (1 - flash)));
            var at = Around(center, middle, Radius + 3 * near);
            float side = 60 + 8 * near;
            bool isCold = UselessShoals.Contains(i);
            PaintShoal(canvas, at, side, i, isCold);
            if (isCold) PaintCross(canvas, new(at.X + side * 0.42f, at.Y + side * 0.36f));
        }
        PaintNeedle(canvas, center);
    }

    /// <summary>The fish circle as they do in the water. Those that the lure leaves cold are pale.</summary>
    void PaintShoal(SKCanvas canvas, SKPoint at, float side, int shoal, bool isCold)
    {
        for (int i = 0; i < FishShadow.InShoal; i++)
        {
            var (place, way) = FishShadow.Swimmer(i, time + shoal * 1.9f);
            canvas.Save();
            canvas.Translate(at.X + place.X * side / 2, at.Y + place.Y * side / 2);
            canvas.RotateRadians(MathF.Atan2(way.Y, way.X));
            canvas.DrawImage(Fish, SKRect.Create(side * -0.27f, side * -0.2f, side * 0.54f, side * 0.4f), new SKSamplingOptions(SKFilterMode.Linear),
                Brush.Of(Theme.Night.WithAlpha(isCold ? (byte)95 : (byte)255)));
            canvas.Restore();
        }
    }

    /// <summary>As the shadow on the lake: only its shape, in any colour.</summary>
    static SKImage MakeFish()
    {
        const int width = 96, height = 56;
        using var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        var shape = pixels.GetPixelSpan();
        for (int i = 0; i < shape.Length; i++) shape[i] = (byte)(255 * FishShadow.At((i % width + .5f) / width * 2 - 1, (i / width + .5f) / height * 2 - 1));
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>The same sign as on the cards of fish that don't like the lure.</summary>
    static void PaintCross(SKCanvas canvas, SKPoint at)
    {
        const float arm = 5;
        canvas.DrawCircle(at, 15, Brush.Of(Theme.White));
        canvas.DrawCircle(at, 12.5f, Brush.Of(Theme.InkSoft));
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
