using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <param name="Fish">the one that waits</param>
public sealed record AwayViewData(SKImage? Fish);

/// <summary>Lies over a match whose player looks at another window: nothing is lost meanwhile, and a press goes on. That press is for nothing else.</summary>
public sealed class AwayView : UIPrefabView<AwayViewData>
{
    static readonly Skin Dusk = new() { Fill = (Theme.Deep.WithAlpha(120), Theme.Night.WithAlpha(205)) };
    static readonly Skin Bubble = new() { Fill = (Theme.White.WithAlpha(30), Theme.Shine.WithAlpha(95)), Border = Theme.White.WithAlpha(200), BorderWidth = 3, Radius = 99 };
    static readonly Skin Light = new() { Fill = (Theme.White.WithAlpha(210), Theme.White.WithAlpha(120)), Radius = 99 };

    protected override Element Build() => new TapArea
    {
        Id = "goOn", Skin = Dusk,
        Child = new Column
        {
            Align = Align.Center, AlignItems = Align.Center, Gap = Theme.Space.L, Touchable = false,
            Children =
            [
                Fish(),
                new Label(new Term("UW_AWAY"), Theme.Display.Sized(50)) { MaxWidth = 500 },
                new Label(new Term("LU_GO_ON"), Theme.Body.OnDark.Sized(22)).With(hint => hint.Pulse(0.04f)),
            ],
        },
    };

    /// <summary>One of them, dozing in its bubble.</summary>
    Panel Fish()
    {
        var fish = new Image { Width = 210, Height = 150, Margin = -20, Align = Align.Center }.Bind(image => image.Source = Data.Fish);
        var bubbles = new Panel
        {
            Width = 250, Height = 210,
            Children =
            [
                Ball(184, new(34, 20, 0, 0), fish), Ball(40, new(196, 6, 0, 0)), Ball(22, new(226, 52, 0, 0)),
            ],
        };
        bubbles.Animate("doze", 2.6f, t => (bubbles.Offset, fish.Rotation) = (new(0, 7 - 14 * t), 5 - 10 * t), Theme.Ease.InOut).Repeat(backAndForth: true);
        return bubbles;
    }

    static Panel Ball(float size, Edges place, Element? content = null) => new()
    {
        Width = size, Height = size, Align = Align.TopLeft, Margin = place, Skin = Bubble,
        Children = [content, new Panel
        {
            Width = size * 0.2f, Height = size * 0.12f, Align = Align.TopLeft, Margin = new(size * 0.2f, size * 0.16f, 0, 0), Rotation = -38, Skin = Light,
        }],
    };
}
