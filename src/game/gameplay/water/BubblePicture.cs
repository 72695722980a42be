/*
 * Paints a bubble of 64 by 64 pixels once for each instance and keeps it as a texture.
 */
using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>A drop of air with a light in it.</summary>
sealed class BubblePicture
{
    public Texture Texture { get; } = new(Paint());

    static SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 64, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        using var paint = new SKPaint { IsAntialias = true };
        SKColor[] skin = [SKColors.White.WithAlpha(20), SKColors.White.WithAlpha(50), SKColors.White.WithAlpha(230), SKColors.White.WithAlpha(0)];
        // The rim is brightest at 0.92 of the radius 29, about 26.7 pixels out, and fades to
        // nothing at 29, so the circle of 30 shows no hard edge.
        paint.Shader = SKShader.CreateRadialGradient(new(32, 32), 29, skin, [0, 0.7f, 0.92f, 1], SKShaderTileMode.Clamp);
        surface.Canvas.DrawCircle(32, 32, 30, paint);
        using var light = new SKPaint { IsAntialias = true, Color = SKColors.White };
        surface.Canvas.DrawOval(22, 21, 7, 5, light);
        return surface.Snapshot();
    }
}
