using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>Where each part lies in a fish's texture. The body takes the upper part, both sides share it.</summary>
public readonly record struct Cell(float X, float Y, float Width, float Height)
{
    public const int TextureWidth = 1024, TextureHeight = 512;

    public static readonly Cell Body = new(0, 0, 1024, 320);
    public static readonly Cell Dorsal = new(0, 320, 512, 96);
    public static readonly Cell Dorsal2 = new(512, 320, 256, 96);
    public static readonly Cell Anal = new(768, 320, 256, 96);
    public static readonly Cell Tail = new(0, 416, 384, 96);
    public static readonly Cell Pectoral = new(384, 416, 256, 96);
    public static readonly Cell Pelvic = new(640, 416, 192, 96);
    public static readonly Cell Eye = new(832, 416, 96, 96);
    public static readonly Cell Barbel = new(928, 416, 48, 96);
    public static readonly Cell Tooth = new(976, 416, 48, 96);

    const float Margin = 4;

    /// <summary>A place in the cell, 0..1 both ways, as a place in the texture.</summary>
    public Vector2 At(float u, float v) => new(
        (X + Margin + u * (Width - 2 * Margin)) / TextureWidth,
        (Y + Margin + v * (Height - 2 * Margin)) / TextureHeight);

    /// <summary>The reverse, for a pixel; the margin repeats the cell's edge.</summary>
    public Vector2 Inside(int x, int y) => new(
        Math.Clamp((x + .5f - X - Margin) / (Width - 2 * Margin), 0, 1),
        Math.Clamp((y + .5f - Y - Margin) / (Height - 2 * Margin), 0, 1));
}
