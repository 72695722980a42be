using Kestro.Ui;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>
/// Paints the interface in memory, only when it has changed, and lays what isn't empty of it over the world. Where there is no
/// graphics card, that is quicker than asking for one, and takes 200 MB less.
/// </summary>
sealed unsafe class ProcessorPainter(Stage stage) : InterfacePainter
{
    const int PieceSize = 32;

    readonly List<SKRectI> pieces = [];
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
        FindPieces();
        if (pieces.Count == 0) return;
        int top = pieces[0].Top, bottom = pieces[^1].Bottom;
        Rlgl.UpdateTexture(texture.Id, 0, top, texture.Width, bottom - top, texture.Format, (void*)pixels.GetAddress(0, top));
    }

    /// <summary>Over the water hardly anything but the edges is painted on: the rest would only be mixed with nothing, pixel by pixel.</summary>
    void FindPieces()
    {
        pieces.Clear();
        for (int top = 0; top < texture.Height; top += PieceSize)
        {
            int bottom = Math.Min(top + PieceSize, texture.Height), begin = -1;
            for (int left = 0; left < texture.Width; left += PieceSize)
            {
                bool isEmpty = IsEmpty(left, top, Math.Min(left + PieceSize, texture.Width), bottom);
                if (!isEmpty && begin < 0) begin = left;
                if (isEmpty && begin >= 0) End(left);
            }
            if (begin >= 0) End(texture.Width);

            void End(int right)
            {
                pieces.Add(new(begin, top, right, bottom));
                begin = -1;
            }
        }
    }

    bool IsEmpty(int left, int top, int right, int bottom)
    {
        for (int y = top; y < bottom; y++)
            if (new ReadOnlySpan<uint>((void*)pixels.GetAddress(left, y), right - left).ContainsAnyExcept(0u)) return false;
        return true;
    }

    public override void Show()
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        foreach (var piece in pieces) Raylib.DrawTextureRec(texture, new(piece.Left, piece.Top, piece.Width, piece.Height), new(piece.Left, piece.Top), Color.White);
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
