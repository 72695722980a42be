using Kestro.Ui;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>
/// Paints the interface in memory, only when it has changed, and lays it over the world as one picture. Where there is no
/// graphics card, that is quicker than asking for one, and takes 200 MB less.
/// </summary>
sealed unsafe class ProcessorPainter(Stage stage) : InterfacePainter
{
    SKBitmap pixels = new();
    SKSurface? surface;
    Texture2D texture;

    public override void Resize(int width, int height)
    {
        Close();
        pixels = new(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul)); // in any other order Skia takes ten times as long
        surface = SKSurface.Create(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
        texture = new()
        {
            Id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1),
            Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        };
        if (pixels.ColorType == SKColorType.Bgra8888) SwapRedAndBlue();
        stage.Changed = true;
    }

    /// <summary>Whoever reads the texture sees its first colour as the third one, and the other way round.</summary>
    void SwapRedAndBlue()
    {
        const uint target = 0x0DE1, redFrom = 0x8E42, blueFrom = 0x8E44;
        const int red = 0x1903, blue = 0x1905;
        var set = (delegate* unmanaged<uint, uint, int, void>)Driver.Find("glTexParameteri");
        Rlgl.EnableTexture(texture.Id);
        set(target, redFrom, blue);
        set(target, blueFrom, red);
        Rlgl.DisableTexture();
    }

    public override void Prepare()
    {
        if (!stage.Changed) return;
        surface!.Canvas.Clear();
        stage.Draw(surface.Canvas);
        Rlgl.UpdateTexture(texture.Id, 0, 0, texture.Width, texture.Height, texture.Format, (void*)pixels.GetPixels());
    }

    public override void Show()
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Raylib.DrawTexture(texture, 0, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public override SKImage See(RenderTexture2D drawn, SKAlphaType alpha, SKImage? before)
    {
        before?.Dispose();
        var info = new SKImageInfo(drawn.Texture.Width, drawn.Texture.Height, SKColorType.Rgba8888, alpha);
        byte* rows = (byte*)Rlgl.ReadTexturePixels(drawn.Texture.Id, info.Width, info.Height, PixelFormat.UncompressedR8G8B8A8);
        using var upright = new SKBitmap(info);
        for (int row = 0; row < info.Height; row++) // a texture's first row is the lowest
            Buffer.MemoryCopy(rows + row * info.RowBytes, (byte*)upright.GetPixels() + (info.Height - 1 - row) * info.RowBytes, info.RowBytes, info.RowBytes);
        Raylib.MemFree(rows);
        upright.SetImmutable();
        return SKImage.FromBitmap(upright);
    }

    public override SKImage Keep(SKImage seen, int width, int height)
    {
        using var still = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        return Copy(still, seen, width, height);
    }

    public override void Close()
    {
        surface?.Dispose();
        pixels.Dispose();
        if (texture.Id != 0) Rlgl.UnloadTexture(texture.Id);
    }
}
