/*
 * Holds the views around the lake: a curtain for changes of the world, the controls under water,
 * and the popup with a fish's picture. Each describes its elements in Build and leaves what
 * happens on a touch to callbacks that its owner sets.
 */
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.App;

/// <summary>Covers the screen while the world changes, with a bar if that takes long.</summary>
sealed class Curtain(bool withBar = false) : View, IHidesWorld
{
    /// <summary>
    /// Kept in a field, so that Show can move the bar whether or not it is visible. Without withBar
    /// the whole column is hidden, picture and title included, and only the coloured panel covers
    /// the screen.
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

/// <summary>Under water: touch a fish to see it, go back to go home.</summary>
sealed class WaterView : View
{
    /// <summary>
    /// Build hands over the value it finds, so this has to be set before the view is built.
    /// </summary>
    public Action? OnTouch { get; set; }

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new TapArea(OnTouch) { Id = "water" },
            new RoundButton("house-fill", OnBack) { Id = "home", Align = Align.TopLeft, Margin = 14 },
            new Label("Touch a fish", Theme.Display) { Id = "hint", Align = Align.Bottom, Margin = new(0, 0, 0, 60) },
        ],
    };
}

/// <summary>
/// The picture is shown at 420 by 280, the size that Shoal's camera is made with. The button and
/// the frame both lead to OnBack.
/// </summary>
sealed class FishPopup(string name, SKImage picture) : View
{
    protected override Element Build() => new PopupFrame(name, OnBack)
    {
        Content = new Image(picture) { Id = "picture", Width = 420, Height = 280, Radius = Theme.Radius.Card, Align = Align.Center },
        Buttons = [new PrimaryButton("Lovely!", OnBack) { Id = "ok" }],
    };
}
