using Kestro.Ui;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>Paints the interface with the graphics card, straight into the window.</summary>
sealed class CardPainter : InterfacePainter
{
    const uint Rgba8 = 0x8058, Texture2DTarget = 0x0DE1;
    const long MostBytes = 64 << 20; // Skia alone would keep four times as much of what it may need again

    readonly Stage stage;
    readonly GRContext context = GRContext.CreateGl(GRGlInterface.Create());
    readonly TextureUnits units = new();
    GRBackendRenderTarget? target;
    SKSurface? surface;
    int width, height;

    public CardPainter(Stage stage)
    {
        this.stage = stage;
        context.SetResourceCacheLimit(MostBytes);
        stage.MakeSurface = info => SKSurface.Create(context, true, info.WithColorType(SKColorType.Rgba8888));
    }

    public override void Resize(int width, int height)
    {
        (this.width, this.height) = (width, height);
        surface?.Dispose();
        target?.Dispose();
        target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    public override void Show()
    {
        context.ResetContext();
        stage.Draw(surface!.Canvas);
        surface.Canvas.Flush();
        context.Flush();
        GiveBack();
    }

    public override SKImage See(RenderTexture2D drawn, SKAlphaType alpha, SKImage? before)
    {
        if (before != null) return before; // it shows what the texture holds
        var texture = new GRBackendTexture(drawn.Texture.Width, drawn.Texture.Height, false, new GRGlTextureInfo(Texture2DTarget, drawn.Texture.Id, Rgba8));
        var image = SKImage.FromTexture(context, texture, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, alpha);
        GiveBack();
        return image;
    }

    public override SKImage Keep(SKImage seen, int width, int height)
    {
        context.ResetContext();
        using var still = SKSurface.Create(context, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var copy = Copy(still, seen, width, height);
        context.Flush();
        GiveBack();
        return copy;
    }

    public override void Close()
    {
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
    }

    /// <summary>Skia leaves the card as it likes; raylib believes that it is as raylib left it.</summary>
    void GiveBack()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.DisableScissorTest();
        Rlgl.DisableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.ActiveTextureSlot(0);
        units.Free();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Additive); // raylib skips a mode that it believes is set
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }
}
