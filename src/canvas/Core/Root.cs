using SkiaSharp;

namespace Kestro.Ui;

/// <summary>The views of a stage and the shades behind them. Shades and some views lie over the whole window, the others on the stage in its middle.</summary>
sealed class Root : Panel
{
    public static bool Fills(Element child) => child is not View view || view.FillsWindow;

    public static SKRect FilledBy(Stage stage) => new(-stage.SideWidth, 0, Stage.Width + stage.SideWidth, stage.Height);

    protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

    protected override void ArrangeContent(SKSize size)
    {
        var (middle, window) = (SKRect.Create(size), FilledBy(Stage!));
        foreach (var child in Inner) child.Arrange(Fills(child) ? window : middle, Align.Fill);
    }

    /// <summary>Whether an element of a view on the stage hides another one beside it, for it belongs to a view further up.</summary>
    public bool Covers(Element element, Element other)
    {
        var (above, below) = (ChildWith(element), ChildWith(other));
        return !Fills(above) && Inner.TakeWhile(child => child != above).Contains(below);
    }

    Element ChildWith(Element element) => element.Parent == this ? element : ChildWith(element.Parent!);
}
