/*
 * Draws twelve square pictures, one for each name in the table, and saves them as numbered PNG
 * files. Each starts from an empty surface; PaintTin lays down the tin in the colours of its kind,
 * and PaintPicture sets an SVG icon on top. The paths are relative, so the working folder must be
 * the project's.
 */
#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
#:package Svg.Skia
#:property PublishAot=false
// Paints the tins of helpers, a colour for each kind and a picture for each tier. All other pictures of the shop come from art/posters.
//   dotnet run art/shop/paint.cs        (from the project's folder)
using SkiaSharp;
using Svg.Skia;

(string Light, string Dark, string[] Pictures)[] kinds =
[
    ("#7fd6ff", "#2b78d6", ["shield", "spiral-shell", "blowfish", "squid"]),
    ("#ffd166", "#f0702c", ["shrimp", "fish", "tropical-fish", "rocket"]),
    ("#d7a6ff", "#7a45d1", ["light-bulb", "scroll", "open-book", "green-book"]),
];

// Runs on through all kinds, so the order of the table decides the file names: the first kind gets
// 1 to 4, and the rocket is 8. Moving an entry renumbers those after it.
int number = 0;
foreach (var (light, dark, pictures) in kinds)
    foreach (string picture in pictures)
        Save($"assets/helpers/{++number}.png", canvas =>
        {
            PaintTin(canvas, SKColor.Parse(light), SKColor.Parse(dark));
            // 128, 115 is the middle of the tin's top face, which spans 36 to 220 and 34 to 196.
            PaintPicture(canvas, picture, 128, 115, 124);
        });

static void Save(string file, Action<SKCanvas> paint)
{
    using var surface = SKSurface.Create(new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Premul));
    paint(surface.Canvas);
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    using var stream = File.Create(file);
    surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100).SaveTo(stream);
}

// Paints from back to front: shadow, side, lid, top face, rim. Each layer covers part of the one
// before, so the order matters.
static void PaintTin(SKCanvas canvas, SKColor light, SKColor dark)
{
    var side = new SKRoundRect(new SKRect(24, 44, 232, 236), 58);
    var lid = new SKRoundRect(new SKRect(18, 18, 238, 214), 62);
    var top = new SKRoundRect(new SKRect(36, 34, 220, 196), 48);
    using var shade = new SKPaint { IsAntialias = true, Color = new SKColor(20, 30, 70, 70), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
    canvas.DrawRoundRect(new SKRoundRect(new SKRect(28, 60, 228, 242), 56), shade);
    using var paint = new SKPaint { IsAntialias = true, Color = Mix(dark, SKColors.Black, .25f) };
    canvas.DrawRoundRect(side, paint);
    paint.Shader = Slope(18, 214, light, dark);
    canvas.DrawRoundRect(lid, paint);
    paint.Shader = Slope(34, 196, Mix(light, SKColors.White, .75f), Mix(light, SKColors.White, .35f));
    canvas.DrawRoundRect(top, paint);
    // A light from above, along the rim.
    using var rim = new SKPaint
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 5, Shader = Slope(18, 110, SKColors.White, SKColors.White.WithAlpha(0)),
    };
    // Shrinks the lid itself, so it must come after the lid was filled. The stroke of 5 then lies
    // wholly inside the lid's edge.
    lid.Deflate(5, 5);
    canvas.DrawRoundRect(lid, rim);
}

static void PaintPicture(SKCanvas canvas, string name, float x, float y, float size)
{
    using var svg = new SKSvg();
    var picture = svg.Load($"assets/icons/{name}.svg")!;
    var box = picture.CullRect;
    // The longer side gets the full size and the proportions stay: 32 x 24 becomes 124 x 93.
    float scale = size / Math.Max(box.Width, box.Height);
    using var shadow = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 4, 3, 3, new SKColor(20, 30, 70, 80)) };
    // The layer gathers the whole icon, and Restore draws it with one shadow; otherwise its shapes
    // would have no common outline to cast it.
    canvas.SaveLayer(shadow);
    canvas.Translate(x, y);
    canvas.Scale(scale);
    // Transforms act on the picture in reverse order: its middle moves to the origin, then it is
    // scaled, then carried to x, y.
    canvas.Translate(-box.MidX, -box.MidY);
    canvas.DrawPicture(picture);
    canvas.Restore();
}

static SKShader Slope(float from, float to, SKColor a, SKColor b) =>
    SKShader.CreateLinearGradient(new SKPoint(0, from), new SKPoint(0, to), [a, b], SKShaderTileMode.Clamp);

// Share 0 gives a and 1 gives b, with fractions cut off: red 43 mixed with .25 black is 32.25, so
// 32. The result is opaque, whatever the alpha of a and b.
static SKColor Mix(SKColor a, SKColor b, float share) =>
    new((byte)(a.Red + (b.Red - a.Red) * share), (byte)(a.Green + (b.Green - a.Green) * share), (byte)(a.Blue + (b.Blue - a.Blue) * share));
