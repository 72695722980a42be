#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
#:package Svg.Skia
#:property PublishAot=false
// Paints what the shop sells and no model shows: tins of helpers, a colour for each kind and a picture for each tier, and piles of currencies.
//   dotnet run art/shop/paint.cs        (from the project's folder)
using SkiaSharp;
using Svg.Skia;

(string Light, string Dark, string[] Pictures)[] kinds =
[
    ("#7fd6ff", "#2b78d6", ["shield", "spiral-shell", "blowfish", "squid"]),
    ("#ffd166", "#f0702c", ["shrimp", "fish", "tropical-fish", "rocket"]),
    ("#d7a6ff", "#7a45d1", ["light-bulb", "scroll", "open-book", "green-book"]),
];
(string Name, string Picture, int Pieces)[] packs =
[
    ("sc_pack_1", "coin", 3), ("sc_pack_2", "coin", 6), ("sc_pack_3", "coin", 15),
    ("hc_pack_1", "gem-stone", 3), ("hc_pack_2", "gem-stone", 10),
    ("ticket_pack_1", "admission-tickets", 1), ("ticket_pack_2", "admission-tickets", 5),
    ("bundle_platinum_1", "gem-stone", 1), ("bundle_platinum_2", "gem-stone", 3), ("bundle_platinum_3", "gem-stone", 6),
    ("bundle_platinum_4", "gem-stone", 10), ("bundle_platinum_5", "gem-stone", 15),
];

int number = 0;
foreach (var (light, dark, pictures) in kinds)
    foreach (string picture in pictures)
        Save($"assets/helpers/{++number}.png", canvas =>
        {
            PaintTin(canvas, SKColor.Parse(light), SKColor.Parse(dark));
            PaintPicture(canvas, picture, 128, 115, 124, 0);
        });
foreach (var (name, picture, pieces) in packs) Save($"assets/packs/{name}.png", canvas => PaintPile(canvas, picture, pieces));

static void Save(string file, Action<SKCanvas> paint)
{
    using var surface = SKSurface.Create(new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Premul));
    paint(surface.Canvas);
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    using var stream = File.Create(file);
    surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100).SaveTo(stream);
}

// Rows from the back to the front, each a piece longer than the one behind it.
static void PaintPile(SKCanvas canvas, string picture, int pieces)
{
    var rows = new List<int>();
    int front = 1;
    while (front * (front + 1) / 2 < pieces) front++;
    for (int left = pieces, row = front; left > 0; left -= row--) rows.Insert(0, Math.Min(row, left));
    float size = 224f / (1 + (rows[^1] - 1) * .62f), step = size * .62f, rise = size * .46f;
    size = Math.Min(size, 180);
    float bottom = 128 + (rows.Count - 1) * rise / 2;
    var random = new Random(pieces);
    for (int row = 0; row < rows.Count; row++)
        for (int i = 0; i < rows[row]; i++)
            PaintPicture(canvas, picture, 128 + (i - (rows[row] - 1) / 2f) * step, bottom - (rows.Count - 1 - row) * rise, size, random.Next(-14, 15));
}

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
    lid.Deflate(5, 5);
    canvas.DrawRoundRect(lid, rim);
}

static void PaintPicture(SKCanvas canvas, string name, float x, float y, float size, float turn)
{
    using var svg = new SKSvg();
    var picture = svg.Load($"assets/icons/{name}.svg")!;
    var box = picture.CullRect;
    float scale = size / Math.Max(box.Width, box.Height);
    using var shadow = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 4, 3, 3, new SKColor(20, 30, 70, 80)) };
    canvas.SaveLayer(shadow);
    canvas.Translate(x, y);
    canvas.RotateDegrees(turn);
    canvas.Scale(scale);
    canvas.Translate(-box.MidX, -box.MidY);
    canvas.DrawPicture(picture);
    canvas.Restore();
}

static SKShader Slope(float from, float to, SKColor a, SKColor b) =>
    SKShader.CreateLinearGradient(new SKPoint(0, from), new SKPoint(0, to), [a, b], SKShaderTileMode.Clamp);

static SKColor Mix(SKColor a, SKColor b, float share) =>
    new((byte)(a.Red + (b.Red - a.Red) * share), (byte)(a.Green + (b.Green - a.Green) * share), (byte)(a.Blue + (b.Blue - a.Blue) * share));
