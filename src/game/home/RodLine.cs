using System.Numerics;
using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Home;

/// <summary>The line from the reel through the rings of the rod to the lure: straight while it is tight, a curve while it runs out.</summary>
public sealed class RodLine : LineStrip
{
    public const float Thin = 0.006f;
    const int Curved = 16, Stretched = 1, MostPoints = 16;

    /// <summary>By the line's art number.</summary>
    static readonly SKColor[] Colors = [new(0xFFF4FBFF), new(0xFFF4FBFF), new(0xFFB6EE7C), new(0xFFFF8AC2), new(0xFF9BFBF4)];

    int resolution = Stretched;

    public RodLine() : base(Curved * MostPoints) => Width = Thin;

    public int Art { set => From = To = Colors[value < Colors.Length ? value : 0]; }

    public void SetCurvedLine() => resolution = Curved;
    public void SetStretchedLine() => resolution = Stretched;

    public void Lead(ReadOnlySpan<Vector3> through) => Count = Spline.Write(through, resolution, Points);
}
