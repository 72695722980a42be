using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <param name="Waiting">the fish on the lure, or before the bite the lure</param>
/// <param name="IsBack">the player looks at the game again, and a press goes on</param>
public sealed record GameplayPauseViewData(SKImage? Waiting, bool IsBack);

/// <summary>Lies over a match whose player has looked at another window, as still as everything below it.</summary>
public sealed class GameplayPauseView : UIPrefabView<GameplayPauseViewData>
{
    static readonly Skin Dusk = new() { Fill = (Theme.Deep.WithAlpha(120), Theme.Night.WithAlpha(205)) };
    static readonly Skin Bubble = new() { Fill = (Theme.White.WithAlpha(30), Theme.Shine.WithAlpha(95)), Border = Theme.White.WithAlpha(200), BorderWidth = 3, Radius = 99 };
    static readonly Skin Light = new() { Fill = Theme.White.WithAlpha(170), Radius = 99 };

    /// <summary>At once: from then on nothing moves.</summary>
    protected override Timeline ShowTimeline() => new(0);

    protected override Element Build() => new Panel
    {
        Skin = Dusk,
        Child = new Column
        {
            Align = Align.Center, AlignItems = Align.Center, Gap = Theme.Space.L,
            Children =
            [
                Bubbles(),
                new Label(new Term("UW_AWAY"), Theme.Display.Sized(50)) { MaxWidth = 500 },
                new Label(new Term("LU_GO_ON"), Theme.Body.OnDark.Sized(22)) { Id = "goOn" }.Bind(hint => hint.Alpha = Data.IsBack ? 1 : 0),
            ],
        },
    };

    Panel Bubbles() => new()
    {
        Width = 250, Height = 210,
        Children =
        [
            Ball(184, new(34, 20, 0, 0), new Image { Width = 210, Height = 150, Margin = -20, Align = Align.Center, Rotation = 5 }.Bind(image => image.Source = Data.Waiting)),
            Ball(40, new(196, 6, 0, 0)), Ball(22, new(226, 52, 0, 0)),
        ],
    };

    static Panel Ball(float size, Edges place, Element? content = null) => new()
    {
        Width = size, Height = size, Align = Align.TopLeft, Margin = place, Skin = Bubble,
        Children = [content, new Panel
        {
            Width = size * 0.19f, Height = size * 0.075f, Align = Align.TopLeft, Margin = new(size * 0.2f, size * 0.16f, 0, 0), Rotation = -38, Skin = Light,
        }],
    };
}
