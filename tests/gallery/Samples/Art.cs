using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Gallery.Samples;

/// <summary>Pictures of the game's own models, made small for the gallery.</summary>
static class Art
{
    static readonly Dictionary<string, SKImage> Faces = [];

    static readonly Dictionary<string, SKImage> Pictures = [];

    /// <summary>A picture of the game's, or one that only the gallery has.</summary>
    public static SKImage Title => Get("places/title.jpg");

    public static SKImage Get(string file)
    {
        if (Pictures.TryGetValue(file, out var picture)) return picture;
        string own = Path.Combine(AppContext.BaseDirectory, "Pictures", file);
        return Pictures[file] = SKImage.FromEncodedData(File.Exists(own) ? own : Assets.PathOf(file)) ?? throw new FileNotFoundException(file);
    }

    public static SKImage Fish(string name) =>
        Get(Path.GetRelativePath(Assets.Folder, Directory.GetFiles(Assets.PathOf("fish/thumbnails"), $"*-*{name.Replace(" ", "")}.png").Order().First()));
    public static SKImage Lure(int number) => Gear("lure", number);
    /// <param name="kind">rod, reel, line, lure, outfit or head</param>
    /// <param name="number">as in the models' tables</param>
    public static SKImage Gear(string kind, int number) => Get($"angler/thumbs/{kind}s/{number}.png");
    public static SKImage Box(int number, bool open = false) => Get(open ? $"{number}-open.png" : $"angler/thumbs/chests/{number}.png");
    public static SKImage Person(string name) => Get($"{name}.png");

    /// <summary>A person before a summer sky, for the round frames.</summary>
    public static SKImage Face(string name)
    {
        if (Faces.TryGetValue(name, out var face)) return face;
        using var surface = SKSurface.Create(new SKImageInfo(200, 200, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.DrawPaint(Theme.Wave.ToPaint(SKRect.Create(200, 200)));
        surface.Canvas.DrawImage(Person(name), SKRect.Create(4, 2, 192, 211), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return Faces[name] = surface.Snapshot();
    }
}
