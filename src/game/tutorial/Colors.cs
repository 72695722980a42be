using System.Numerics;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <summary>Colours as the lessons' tables keep them.</summary>
static class Colors
{
    public static SKColor Of(Vector4 color) => (SKColor)new SKColorF(color.X, color.Y, color.Z, color.W);
}
