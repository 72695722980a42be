/*
 * Renders one fish model into a square picture with a transparent ground, and derives a dark form
 * from such a picture. Draw paints at four times the final size into one render texture kept for
 * the object's life, Read copies its pixels out of graphics memory, and Centre fits the fish into
 * the final square. A raylib window must be open before construction, because the render texture
 * is created with the fields.
 */
using System.Numerics;
using Raylib_cs;
using SkiaSharp;
using static Raylib_cs.Raylib;

namespace Kestro.FishMaker;

/// <summary>Pictures of single fish with a transparent background, and their dark forms for the undiscovered.</summary>
public sealed class Thumbnails : IDisposable
{
    public const int Size = 512;
    const int Supersampling = 4;

    readonly FishInAir painter;
    readonly RenderTexture2D target = LoadRenderTexture(Size * Supersampling, Size * Supersampling);

    public Thumbnails(string shaderFolder)
    {
        painter = new FishInAir(shaderFolder);
        painter.SetSun(new Vector3(.25f, .85f, .75f));
        painter.SetPose(0, 0, -.55f, .15f);
    }

    public SKBitmap Draw(FishModel fish, float turn = -.58f, float lift = .20f)
    {
        var pose = Matrix4x4.CreateRotationY(turn);
        var eye = new Vector3(0, MathF.Sin(lift), MathF.Cos(lift)) * 6;
        // In an orthographic view 1.04 is the height seen in world units, so the distance of 6
        // does not change the size of the fish.
        var camera = new Camera3D(eye, Vector3.Zero, Vector3.UnitY, 1.04f, CameraProjection.Orthographic);
        BeginTextureMode(target);
        ClearBackground(Color.Blank);
        BeginMode3D(camera);
        // Colour as usual, but alpha must add up, or the fins would make holes in the body.
        Rlgl.SetBlendFactorsSeparate(0x0302, 0x0303, 1, 0x0303, 0x8006, 0x8006);
        // The factors above count only in this mode. A fin of alpha .5 over a body of alpha 1 now
        // gives .5 + 1 * .5 = 1, where the usual blending would give .5 * .5 + .5 = .75.
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        painter.Draw(fish, pose, eye);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        EndMode3D();
        EndTextureMode();
        return Centre(Read());
    }

    unsafe SKBitmap Read()
    {
        var image = LoadImageFromTexture(target.Texture);
        // OpenGL hands back the bottom row first.
        ImageFlipVertical(ref image);
        var pixels = new byte[image.Width * image.Height * 4];
        new Span<byte>(image.Data, pixels.Length).CopyTo(pixels);
        UnloadImage(image);
        // Blending over a blank ground has already multiplied the colours by their alpha, hence
        // Premul.
        return PngFile.ToBitmap(pixels, target.Texture.Width, target.Texture.Height, SKAlphaType.Premul);
    }

    /// <summary>Scales the fish to fill the picture, whatever its form.</summary>
    static SKBitmap Centre(SKBitmap large)
    {
        var box = Bounds(large);
        // Leaves 12 pixels on both sides of the longer dimension: a box of 1000 by 400 is scaled
        // by .488 to 488 by 195.
        float scale = (Size - 24f) / Math.Max(box.Width, box.Height);
        var small = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(small);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(Size / 2f, Size / 2f);
        canvas.Scale(scale);
        using var image = SKImage.FromBitmap(large);
        canvas.DrawImage(image, -box.MidX, -box.MidY, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        large.Dispose();
        return small;
    }

    /// <summary>
    /// Expects four bytes per pixel with alpha last, and at least one pixel with alpha above 8;
    /// fainter ones are ignored. Right and bottom lie one past the last pixel found.
    /// </summary>
    public static SKRectI Bounds(SKBitmap bitmap)
    {
        var pixels = bitmap.GetPixelSpan();
        int left = bitmap.Width, top = bitmap.Height, right = 0, bottom = 0;
        for (int y = 0; y < bitmap.Height; y++)
            for (int x = 0; x < bitmap.Width; x++)
                if (pixels[(y * bitmap.Width + x) * 4 + 3] > 8)
                    (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x), Math.Max(bottom, y));
        return new SKRectI(left, top, right + 1, bottom + 1);
    }

    /// <summary>The same form in dark blue with a faint light from above.</summary>
    public static SKBitmap Silhouette(SKBitmap picture)
    {
        var dark = new SKBitmap(picture.Info);
        using var canvas = new SKCanvas(dark);
        canvas.Clear(SKColors.Transparent);
        // Alpha .5 grows to .75 and then .875, while empty pixels stay empty.
        for (int i = 0; i < 3; i++) canvas.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default);      // makes the thin fins solid
        // SrcIn keeps the gradient only where the form has alpha, so the rectangle below does not
        // fill the ground.
        using var paint = new SKPaint { BlendMode = SKBlendMode.SrcIn };
        paint.Shader = SKShader.CreateLinearGradient(new(0, Size * .25f), new(0, Size * .75f), [new SKColor(0x2c, 0x4a, 0x68), new SKColor(0x12, 0x22, 0x38)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Size, Size, paint);
        return dark;
    }

    public void Dispose()
    {
        UnloadRenderTexture(target);
        painter.Dispose();
    }
}
