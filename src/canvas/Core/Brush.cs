/*
 * Sets up one reusable paint per thread and keeps the costly shaders and blur filters in caches,
 * also per thread. Each public method starts from Clean, directly or through Of, so its call wipes
 * what the previous caller got. Callers must therefore draw first, and neither keep nor dispose
 * the paint.
 */
using SkiaSharp;

namespace Kestro.Ui;

/// <summary>Paints for what is painted again and again. There is one for each thread: use it before you ask for the next.</summary>
public static class Brush
{
    /// <summary>
    /// Checked before adding, so a cache reaches 301 entries; the next call empties it whole.
    /// </summary>
    const int Kept = 300;

    /// <summary>
    /// Initializers of thread-static fields run on one thread only, hence the null checks at each
    /// use.
    /// </summary>
    [ThreadStatic] static SKPaint? paint;
    [ThreadStatic] static Dictionary<(SKColor, SKColor, float, float, SKShaderTileMode), SKShader>? gradients;
    [ThreadStatic] static Dictionary<float, SKMaskFilter>? blurs;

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
        // Alpha must lie between 0 and 1, as the cast doesn't clamp; 0.5 gives 127.
        brush.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
        return brush;
    }

    public static SKPaint Of(SKColor color)
    {
        var brush = Clean();
        (brush.IsAntialias, brush.Color) = (true, color);
        return brush;
    }

    /// <summary>From one colour at a height to another below it.</summary>
    public static SKPaint Gradient(SKColor top, SKColor bottom, float from, float to, SKShaderTileMode beyond = SKShaderTileMode.Clamp)
    {
        gradients ??= [];
        if (gradients.Count > Kept) gradients.Clear();
        // The heights are part of the key, so the same colours elsewhere need another shader.
        if (!gradients.TryGetValue((top, bottom, from, to, beyond), out var shader))
            gradients[(top, bottom, from, to, beyond)] = shader = SKShader.CreateLinearGradient(new(0, from), new(0, to), [top, bottom], beyond);
        // The paint's opacity scales the shader's, so an opaque colour leaves the gradient
        // unchanged.
        var brush = Of(SKColors.Black);
        brush.Shader = shader;
        return brush;
    }

    public static SKPaint Blurred(SKColor color, float blur)
    {
        blurs ??= [];
        if (blurs.Count > Kept) blurs.Clear();
        if (!blurs.TryGetValue(blur, out var filter)) blurs[blur] = filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        var brush = Of(color);
        brush.MaskFilter = filter;
        return brush;
    }

    public static SKPaint Line(SKColor color, float width)
    {
        var brush = Of(color);
        brush.Style = SKPaintStyle.Stroke;
        brush.StrokeWidth = width;
        brush.StrokeJoin = SKStrokeJoin.Round;
        brush.StrokeCap = SKStrokeCap.Round;
        return brush;
    }
}
