/*
 * Draws the loading screen from BootData, with a full picture at the back, a dark fade at its foot
 * for the texts, and the logo and progress column on top. The meter and the step's words are read
 * from Data inside Bind, for they change while loading goes on. Picture, fish, tip and version are
 * read as Build runs.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

/// <param name="Picture">fills the screen</param>
/// <param name="Progress">0 to 1</param>
/// <param name="Step">what is being done, in the game's words</param>
/// <param name="Tip">something to read meanwhile</param>
/// <param name="Version">small, at the foot</param>
public sealed record BootData(SKImage Picture, float Progress, string Step, string Tip, string Version)
{
    /// <summary>Leaps over the game's name.</summary>
    public SKImage? Fish { get; init; }
}

/// <summary>The first thing a player sees.</summary>
public sealed class BootScreen : View<BootData>
{
    /// <summary>
    /// The percentage is cut off, not rounded: a Progress of 0.456 reads 45%, and 0.999 still reads
    /// 99%, so 100% appears only when Progress reaches 1.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Blocks = true,
        Children =
        [
            new Image(Data.Picture) { Fit = Fit.Cover },
            new Panel { Align = Align.BottomBar, Height = 360, Skin = new Skin { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(200)) } },
            new SafeArea
            {
                Children =
                [
                    new Logo(Data.Fish) { Align = Align.Top, Margin = new(0, 70, 0, 0) },
                    new Column
                    {
                        Align = Align.BottomBar, Padding = new(48, 0, 48, 26), Gap = 10, AlignItems = new(Place.Fill, Place.End),
                        Children =
                        [
                            new Label(Data.Tip, Theme.OnBar.Sized(18)) { Wrap = true, Align = Align.Top, MaxWidth = 400 },
                            new Meter(34) { Margin = new(0, 8, 0, 0) }
                                .Bind(meter => (meter.Value, meter.Text) = (Data.Progress, $"{(int)(Data.Progress * 100)}%")),
                            new Label(Theme.OnPicture.Sized(19)) { Align = Align.Top }.Bind(label => label.Text = Data.Step),
                            new Label($"Version {Data.Version}", Theme.Tiny)
                            {
                                Align = Align.Top, Color = Theme.Mist.WithAlpha(180), Margin = new(0, 14, 0, 0),
                            },
                        ],
                    },
                ],
            },
        ],
    };
}

/// <summary>The game's name, with a fish that leaps over it.</summary>
public sealed class Logo : Panel
{
    static readonly TextStyle Letters = Theme.Display with { Size = 116, Outline = Theme.Deep };

    /// <summary>
    /// The fish is handed straight to its Image, null included, and the logo keeps its fixed 460 by
    /// 290 either way, so the layout around it doesn't depend on the fish.
    /// </summary>
    public Logo(SKImage? fish)
    {
        (Width, Height, Touchable) = (460, 290, false);
        // Order matters, as later children lie over earlier ones. The name's label begins 34 above
        // the bottom and the plate is 46 high, so the plate overlaps the lowest 12 of the label's
        // box.
        Children =
        [
            new Image(fish) { Width = 230, Height = 130, Align = Align.Top, Margin = new(90, 18, 0, 0), Rotation = -24 },
            new Label("Kestro", Letters) { Align = Align.Bottom, Margin = new(0, 0, 0, 34) },
            new Panel
            {
                Width = 250, Height = 46, Align = Align.Bottom, Rotation = -2, Skin = Theme.Plate with { Radius = 16, Lip = 4 },
                Child = new Label("Gone fishing", Theme.Title.Sized(23)) { Align = Align.Center, Margin = new(0, 0, 0, 4) },
            },
        ];
    }
}
