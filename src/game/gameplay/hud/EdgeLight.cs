using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>Light at both sides of the window: something is wrong, and what happens in the middle can still be seen. Give it the whole window.</summary>
public sealed class EdgeLight : Element
{
    public float Light { get; set => Set(ref field, MathF.Round(value * 20) / 20, Change.Paint); }
    public SKColor Color { get; set => Set(ref field, value, Change.Paint); } = Theme.Red;

    protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

    /// <summary>The kept gradients run from top to bottom, so each side is painted lying down.</summary>
    protected override void Paint(SKCanvas canvas)
    {
        if (Light <= 0) return;
        for (int side = 0; side < 2; side++)
        {
            canvas.Save();
            canvas.Translate(side * Size.Width, side * Size.Height);
            canvas.RotateDegrees(side == 0 ? -90 : 90);
            canvas.Translate(-Size.Height, 0);
            canvas.DrawRect(SKRect.Create(0, 0, Size.Height, 90), Brush.Gradient(Color.WithAlpha((byte)(230 * Light)), Color.WithAlpha(0), 0, 90));
            canvas.Restore();
        }
    }
}
