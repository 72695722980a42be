using Raylib_cs;
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>Brings the interface over the picture of the world.</summary>
abstract class InterfacePainter
{
    public abstract void Resize(int width, int height);
    /// <summary>What can be painted while the world is still being drawn.</summary>
    public virtual void Prepare() { }
    /// <summary>Paints over what stands in the window.</summary>
    public abstract void Show();
    /// <summary>What a second camera has drawn, for the interface.</summary>
    /// <param name="before">what this has returned for the last frame</param>
    public abstract SKImage See(RenderTexture2D drawn, SKAlphaType alpha, SKImage? before);
    /// <summary>A picture that stays, whatever the camera sees next.</summary>
    public abstract SKImage Keep(SKImage seen, int width, int height);
    public abstract void Close();

    protected static SKImage Copy(SKSurface surface, SKImage seen, int width, int height)
    {
        surface.Canvas.Clear();
        surface.Canvas.DrawImage(seen, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        var copy = surface.Snapshot();
        var kept = copy.ToRasterImage(true);
        if (kept != copy) copy.Dispose(); // what was painted in memory comes back itself
        return kept;
    }
}
