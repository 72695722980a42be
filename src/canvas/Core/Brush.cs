using SkiaSharp;

namespace Kestro.Ui;

/// <summary>Paints for what is painted again and again. There is one for each thread: use it before you ask for the next.</summary>
static class Brush
{
    [ThreadStatic] static SKPaint? paint;

    static SKPaint Clean()
    {
        paint ??= new SKPaint();
        paint.Reset();
        return paint;
    }

    /// <summary>For pictures.</summary>
    public static SKPaint Faded(float alpha)
    {
        var brush = Clean();
        brush.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
        return brush;
    }

    public static SKPaint Of(SKColor color)
    {
        var brush = Clean();
        (brush.IsAntialias, brush.Color) = (true, color);
        return brush;
    }

    public static SKPaint Line(SKColor color, float width)
    {
        var brush = Of(color);
        (brush.Style, brush.StrokeWidth, brush.StrokeJoin) = (SKPaintStyle.Stroke, width, SKStrokeJoin.Round);
        return brush;
    }
}
