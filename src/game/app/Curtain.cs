/*
 * Fills its panel with two colours and, if a bar is wanted, shows a picture, a line of text and
 * the progress last given to Show.
 */
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.App;

/// <summary>Covers the screen while the world changes, with a bar if that takes long.</summary>
sealed class Curtain(bool withBar = false) : View, IHidesWorld
{
    /// <summary>
    /// Made with the view and not in Build, so Show can be called at any time.
    /// </summary>
    readonly ProgressBar bar = new() { Id = "bar", Height = 26 };

    public void Show(float progress) => bar.Value = progress;

    protected override Element Build() => new Panel
    {
        Blocks = true, Skin = new Skin { Fill = (Theme.Sky, Theme.Deep) },
        Child = new Column
        {
            Width = 360, Align = Align.Center, Gap = Theme.Space.L, Visible = withBar,
            Children = [new Image("fishing-pole", 150) { Align = Align.Center }, new Label("Off to the lake", Theme.Display) { Align = Align.Center }, bar],
        },
    };
}
