using SkiaSharp;

namespace Kestro.Ui;

/// <summary>In a window wider than the stage, what covers the stage from edge to edge goes on beside it, so that the window is one picture.</summary>
static class Sides
{
    /// <param name="window">in the element's space</param>
    public static void Paint(SKCanvas canvas, Element element, SKRect window)
    {
        if (!element.Visible || element.Alpha < 0.004f) return;
        window.Offset(-element.Frame.Left - element.Offset.X, -element.Frame.Top - element.Offset.Y);
        if (element.Frame.Width > Stage.Width)
        {
            element.Draw(canvas); // it reaches beyond the stage by itself
            return;
        }
        bool reachesTheEdges = element.Frame.Width == Stage.Width && element is not Container { Clip: true };
        if (!reachesTheEdges) return;
        int before = canvas.Save();
        canvas.Translate(element.Frame.Left + element.Offset.X, element.Frame.Top + element.Offset.Y);
        if (element.Alpha < 1) canvas.SaveLayer(window, Brush.Faded(element.Alpha));
        element.PaintSides(canvas, window);
        var inner = element.Inner;
        for (int i = 0; i < inner.Count; i++) Paint(canvas, inner[i], window);
        canvas.RestoreToCount(before);
    }
}
