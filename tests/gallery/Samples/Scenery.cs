/*
 * Paints backdrops with Skia from hex colours, gradients and simple shapes: a lake in four kinds
 * of light, a sea map with islands, and a figure on a jetty. Lake, Map and Home hand Keep a key
 * and a paint action; Keep paints once per key and returns the stored image after that. Lake and
 * Home share PaintLake, which layers its helpers from back to front. Random numbers come from
 * fixed seeds, so the same arguments give the same picture. Images from Cache are shared, so
 * callers must not dispose them.
 */
using SkiaSharp;

namespace Kestro.Gallery.Samples;

/// <summary>Painted places that stand in for the game's 3D scenes.</summary>
static class Scenery
{
    sealed record Light(string SkyTop, string SkyLow, string Sun, string Far, string Near, string Water, string WaterLow);

    static readonly Dictionary<string, Light> Lights = new()
    {
        ["day"] = new("#3FA9F2", "#D4F4FF", "#FFFBE0", "#8CC9E8", "#3FA06B", "#7FDCF0", "#1578B8"),
        ["dawn"] = new("#6C8BE8", "#FFD9B8", "#FFF0C9", "#B79CD6", "#4E7F8C", "#F5C6B4", "#4A76B8"),
        ["dusk"] = new("#5A4FB5", "#FF9E6B", "#FFE08A", "#9C6AAE", "#4B4C86", "#FF9F7C", "#3A3F90"),
        ["night"] = new("#0C1F52", "#3D6BB5", "#F3F7FF", "#2F4F93", "#173463", "#2C5CA8", "#0A1D4A"),
    };

    static readonly Dictionary<string, SKImage> Cache = [];

    /// <summary>
    /// The caller owns the paint and disposes it. Clamp carries the end colours on beyond top and
    /// bottom, for shapes that reach past the gradient.
    /// </summary>
    static SKPaint Gradient(float top, float bottom, string from, string to) => new()
    {
        IsAntialias = true,
        Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), [SKColor.Parse(from), SKColor.Parse(to)], SKShaderTileMode.Clamp),
    };

    /// <summary>
    /// The key has to name each input that changes the picture, or a call would get an image
    /// painted for other arguments. An image is stored after paint has returned, so a failed paint
    /// leaves nothing in Cache.
    /// </summary>
    static SKImage Keep(string key, int width, int height, Action<SKCanvas> paint)
    {
        if (Cache.TryGetValue(key, out var image)) return image;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        paint(surface.Canvas);
        // The snapshot stays valid after the surface is disposed at the end of this method.
        return Cache[key] = surface.Snapshot();
    }

    public static SKImage Underwater => Art.Get("underwater.jpg");

    /// <summary>A lake between hills, with a jetty when <paramref name="jetty"/> is set.</summary>
    public static SKImage Lake(int width, int height, string time = "day", bool jetty = false) =>
        Keep($"lake {width} {height} {time} {jetty}", width, height, canvas => PaintLake(canvas, width, height, Lights[time], jetty));

    static void PaintLake(SKCanvas canvas, float w, float h, Light light, bool jetty)
    {
        float horizon = h * 0.46f;
        // Two extra pixels run under the water, so a horizon between two pixels leaves no gap.
        using (var sky = Gradient(0, horizon, light.SkyTop, light.SkyLow)) canvas.DrawRect(0, 0, w, horizon + 2, sky);
        // Glints centres its light on the same 0.7 of the width; move both together.
        Sun(canvas, new SKPoint(w * 0.7f, horizon * 0.5f), w * 0.6f, SKColor.Parse(light.Sun));
        Cloud(canvas, w * 0.22f, horizon * 0.42f, w * 0.10f);
        Cloud(canvas, w * 0.86f, horizon * 0.26f, w * 0.07f);
        Cloud(canvas, w * 0.52f, horizon * 0.70f, w * 0.05f);
        Hills(canvas, w, horizon, h * 0.13f, 2.1f, 0.6f, light.Far, light.SkyLow);
        Hills(canvas, w, horizon, h * 0.075f, 3.4f, 2.2f, light.Near, light.Far);
        Trees(canvas, w, horizon, h * 0.05f, light.Near);
        using (var water = Gradient(horizon, h, light.Water, light.WaterLow)) canvas.DrawRect(0, horizon, w, h - horizon, water);
        using (var mirror = Gradient(horizon, horizon + h * 0.07f, light.Near, light.Water))
        {
            // With a shader set, Skia takes just the alpha from this colour: the reflection lies
            // over the water at 80 of 255, about 31 percent.
            mirror.Color = SKColors.Black.WithAlpha(80);
            canvas.DrawRect(0, horizon, w, h * 0.07f, mirror);
        }
        Glints(canvas, w, h, horizon, light.Sun);
        if (jetty) Jetty(canvas, w, h);
    }

    static void Sun(SKCanvas canvas, SKPoint center, float reach, SKColor color)
    {
        SKColor[] colors = [color, color.WithAlpha(90), color.WithAlpha(0)];
        using var glow = new SKPaint { IsAntialias = true };
        // Solid colour up to 12 percent of the reach, a quick drop to alpha 90 at 16 percent, then
        // a fade to nothing at the rim, so the circle shows no edge. A reach of 324 gives a disc
        // about 39 in radius.
        glow.Shader = SKShader.CreateRadialGradient(center, reach, colors, [0.12f, 0.16f, 1], SKShaderTileMode.Clamp);
        canvas.DrawCircle(center, reach, glow);
    }

    static void Cloud(SKCanvas canvas, float x, float y, float r)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(225) };
        canvas.DrawCircle(x - r, y, r * 0.6f, paint);
        canvas.DrawCircle(x, y - r * 0.35f, r * 0.85f, paint);
        canvas.DrawCircle(x + r, y, r * 0.65f, paint);
        canvas.DrawRoundRect(SKRect.Create(x - r * 1.6f, y, r * 3.3f, r * 0.65f), r * 0.33f, r * 0.33f, paint);
    }

    static void Hills(SKCanvas canvas, float w, float ground, float height, float waves, float shift, string color, string haze)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, ground + 1);
        // Sine times cosine stays within -1 and 1, so the ridge lies between 0.24 and 1.0 of
        // height above the ground. Adding w / 90 may miss w by rounding; the LineTo after the loop
        // still takes the outline to the right edge.
        for (float x = 0; x <= w; x += w / 90)
            builder.LineTo(x, ground - height * (0.62f + 0.38f * MathF.Sin(x / w * waves * MathF.PI + shift) * MathF.Cos(x / w * 2.3f + shift)));
        builder.LineTo(w, ground + 1);
        builder.Close();
        using var path = builder.Detach();
        using var paint = Gradient(ground - height, ground + height * 0.4f, color, haze);
        canvas.DrawPath(path, paint);
    }

    static void Trees(SKCanvas canvas, float w, float ground, float size, string color)
    {
        var random = new Random(5);
        for (int i = 0; i < 26; i++)
        {
            float x = w * i / 25, s = size * (0.5f + (float)random.NextDouble() * 0.6f);
            // Leaves a gap from about 0.48 to 0.76 of the width, under the sun. The random size is
            // drawn before the skip, so changing the gap doesn't resize the other trees.
            if (MathF.Abs(x / w - 0.62f) < 0.14f) continue;
            using var paint = Gradient(ground - s, ground, color, "#1E6B5A");
            for (int k = 0; k < 3; k++)
            {
                float half = s * (0.2f + k * 0.09f), top = ground - s + k * s * 0.24f;
                float bottom = top + s * 0.5f;
                // Path data needs a decimal point, hence the invariant culture; a decimal comma
                // from the local culture would split the numbers.
                using var tier = SKPath.ParseSvgPathData(FormattableString.Invariant($"M{x} {top} L{x + half} {bottom} L{x - half} {bottom} Z"))!;
                canvas.DrawPath(tier, paint);
            }
        }
    }

    static void Glints(SKCanvas canvas, float w, float h, float horizon, string sun)
    {
        var random = new Random(3);
        for (int i = 0; i < 70; i++)
        {
            // The power pushes values towards 0, so glints crowd near the horizon: 0.5 becomes
            // about 0.38.
            float depth = MathF.Pow((float)random.NextDouble(), 1.4f), y = horizon + 4 + depth * (h - horizon);
            // Nearer glints are longer and spread wider, up to 0.95 w to either side, so some fall
            // outside the canvas and are clipped.
            float length = w * (0.03f + depth * 0.14f), x = w * 0.7f + ((float)random.NextDouble() - 0.5f) * w * (0.3f + depth * 1.6f);
            using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse(sun).WithAlpha((byte)(120 - depth * 80)) };
            canvas.DrawRoundRect(SKRect.Create(x - length / 2, y, length, 1.5f + depth * 4), 3, 3, paint);
        }
    }

    static void Jetty(SKCanvas canvas, float w, float h)
    {
        float far = h * 0.60f, near = h;
        // Half the deck's width at height y: 0.055 w at the far end, growing evenly to 0.355 w at
        // the bottom edge.
        float Half(float y) => w * (0.055f + 0.30f * (y - far) / (near - far));
        using var post = Gradient(far, near, "#8A5A34", "#5A3420");
        foreach (float y in new[] { h * 0.62f, h * 0.70f, h * 0.82f })
            foreach (int side in new[] { -1, 1 })
            {
                float thick = w * 0.012f + Half(y) * 0.09f;
                var box = SKRect.Create(w / 2 + side * Half(y) * 1.04f - thick / 2, y - thick * 2.4f, thick, thick * 6);
                canvas.DrawRoundRect(box, thick / 3, thick / 3, post);
            }
        float at = far;
        for (int i = 0; at < near; i++)
        {
            // Planks grow towards the viewer: with h = 960 the first is 7.68 and the second about
            // 8.33. The constant part keeps the first step above zero; without it the loop would
            // stay at far and not end.
            float thick = h * 0.008f + (at - far) * 0.085f;
            using var plank = Gradient(at, at + thick, i % 2 == 0 ? "#E2A868" : "#D79A5B", i % 2 == 0 ? "#C48747" : "#B97B40");
            float middle = w / 2, back = Half(at), front = Half(at + thick), end = at + thick * 0.92f;
            using var path = SKPath.ParseSvgPathData(FormattableString.Invariant(
                $"M{middle - back} {at} L{middle + back} {at} L{middle + front} {end} L{middle - front} {end} Z"))!;
            canvas.DrawPath(path, plank);
            at += thick;
        }
    }

    /// <summary>The sea with its islands, seen from above.</summary>
    public static SKImage Map(int width, int height) => Keep($"map {width} {height}", width, height, canvas =>
    {
        using (var sea = Gradient(0, height, "#4CC9EE", "#1B7FCB")) canvas.DrawRect(0, 0, width, height, sea);
        // One generator serves the waves and then the islands' seeds, so changing the number of
        // waves can reshape the islands as well.
        var random = new Random(11);
        using (var wave = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = SKColors.White.WithAlpha(70) })
            for (int i = 0; i < 90; i++)
            {
                float x = random.Next(width), y = random.Next(height);
                using var path = SKPath.ParseSvgPathData($"M{x} {y} q8 -8 16 0 q8 8 16 0")!;
                canvas.DrawPath(path, wave);
            }
        foreach (var (x, y, size, ground, peak) in Islands) Island(canvas, x * width, y * height, size * width, ground, peak, random.Next());
    });

    /// <summary>
    /// X and Y are fractions of the map's width and height, Size a fraction of its width. The order
    /// decides which seed an island gets, so adding new ones at the end keeps the others' shapes.
    /// </summary>
    public static readonly (float X, float Y, float Size, string Ground, string Peak)[] Islands =
    [
        (0.26f, 0.24f, 0.100f, "#7CCB5A", "#3E9A55"), (0.64f, 0.17f, 0.095f, "#F3F9FF", "#9CC7E6"),
        (0.50f, 0.41f, 0.125f, "#8FD75B", "#47A65B"), (0.24f, 0.55f, 0.095f, "#F0C27A", "#C98445"),
        (0.77f, 0.50f, 0.105f, "#6CCB8C", "#2F8E72"), (0.50f, 0.66f, 0.110f, "#9BDB62", "#4FAE52"),
    ];

    static void Island(SKCanvas canvas, float x, float y, float size, string ground, string peak, int seed)
    {
        void Blob(float radius, SKPaint paint, float dy = 0)
        {
            using var builder = new SKPathBuilder();
            for (int i = 0; i <= 48; i++)
            {
                float a = i / 48f * MathF.Tau;
                // Whole multiples of the angle make the outline meet itself at the end. The radius
                // varies by at most 16 percent, and the seed just shifts the waves, so the layers
                // of one island share one outline.
                float r = radius * (1 + 0.10f * MathF.Sin(a * 3 + seed % 7) + 0.06f * MathF.Sin(a * 5 + seed % 5));
                var p = new SKPoint(x + MathF.Cos(a) * r, y + dy + MathF.Sin(a) * r * 0.72f);
                if (i == 0) builder.MoveTo(p); else builder.LineTo(p);
            }
            using var path = builder.Detach();
            canvas.DrawPath(path, paint);
        }
        using (var shallow = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#9FF0F5").WithAlpha(150) }) Blob(size * 1.28f, shallow,
            size * 0.05f);
        using (var cliff = Gradient(y, y + size, "#D9A866", "#A8713C")) Blob(size * 1.04f, cliff, size * 0.10f);
        using (var sand = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#FFE6A8") }) Blob(size * 1.02f, sand);
        using (var grass = Gradient(y - size, y + size, ground, peak)) Blob(size * 0.86f, grass, -size * 0.02f);
        var random = new Random(seed);
        for (int i = 0; i < 7; i++)
        {
            // The feet lie at most 0.60 of size out, inside the grass even where its outline dips
            // to 0.86 * 0.84 = 0.72.
            float a = (float)random.NextDouble() * MathF.Tau, r = size * (0.25f + (float)random.NextDouble() * 0.35f);
            float tx = x + MathF.Cos(a) * r, ty = y + MathF.Sin(a) * r * 0.6f, s = size * 0.16f;
            using var crown = Gradient(ty - s * 2, ty, ground, peak);
            using var shadow = new SKPaint { IsAntialias = true, Color = SKColors.Black.WithAlpha(40) };
            canvas.DrawOval(tx + s * 0.3f, ty, s, s * 0.5f, shadow);
            canvas.DrawCircle(tx, ty - s * 0.8f, s, crown);
        }
    }

    /// <summary>The jetty at home with the player on it.</summary>
    /// <param name="person">a whole figure among the people's pictures</param>
    /// <param name="feet">where it stands, from the top</param>
    /// <param name="height">how tall it is</param>
    public static SKImage Home(string person, float feet, float height) => Keep($"home {person} {feet} {height}", 540, 960, canvas =>
    {
        PaintLake(canvas, 540, 960, Lights["day"], jetty: true);
        var figure = Art.Person(person);
        float width = height * figure.Width / figure.Height;
        using (var shade = new SKPaint { IsAntialias = true, Color = SKColors.Black.WithAlpha(70),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6) })
            canvas.DrawOval(270, feet - 4, height * 0.17f, height * 0.035f, shade);
        canvas.DrawImage(figure, SKRect.Create(270 - width / 2, feet - height, width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    });
}
