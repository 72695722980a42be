/*
 * Holds the two small panels that the screens on the water share, one for the lure and one for the
 * fish. LurePanel is a view that gets its LureData through Update and fills its parts in bindings.
 * FishPanel is a plain panel around one card and passes on what is set as its Fish.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>
/// MaxEndurance divides the bar's value, so it must be above zero. Shields is the number of icons
/// drawn and must not be negative, as Enumerable.Range throws on that.
/// </summary>
public sealed record LureData(string Name, SKImage Picture, Rarity Rarity, int Endurance, int MaxEndurance, int Shields);

/// <summary>The lure in the water and how much it can still take.</summary>
public sealed class LurePanel : View<LureData>
{
    protected override Element Build() => new Row
    {
        Gap = 10, Padding = new(8, 8, 16, 8), Skin = Theme.Glass, Width = 250, Height = 82,
        Children =
        [
            new Panel
            {
                Width = 66, Height = 66,
                Child = new Image { Margin = new(7, 5, 7, 10) }.Bind(image => image.Source = Data.Picture),
            }.Bind(frame => frame.Skin = Theme.Of(Data.Rarity).Frame with { Radius = 15 }),
            new Column
            {
                Grow = 1, Gap = 4,
                Children =
                [
                    new Label(Theme.Strong.OnDark.Sized(16)).Bind(label => label.Text = Data.Name),
                    new Panel
                    {
                        Id = "endurance", Height = 22,
                        Children =
                        [
                            new ProgressBar { Height = 22 }.Bind(bar =>
                            {
                                // The cast keeps this from being a whole-number division, where 3
                                // of 4 would give 0 instead of 0.75.
                                bar.Value = Data.Endurance / (float)Data.MaxEndurance;
                                // The limit is a count and not a share: 2 left shows ember whether
                                // the maximum is 3 or 10.
                                bar.Color = Data.Endurance > 2 ? Theme.Leaf : Theme.Ember;
                            }),
                            new Label(Theme.Tiny.OnDark) { Align = Align.Center }
                                .Bind(label => label.Text = $"{Data.Endurance}/{Data.MaxEndurance}"),
                        ],
                    },
                    new Row { Gap = 2 }.Each(() => Enumerable.Range(0, Data.Shields), _ => new Image("shield-fill", 16) { Tint = Theme.Amber }),
                ],
            },
        ],
    };
}

/// <summary>The fish on the line.</summary>
public sealed class FishPanel : Panel
{
    readonly FishCard card = new() { OnDark = true };

    public FishPanel() => (Skin, Padding, Child) = (Theme.Glass, new(8, 8, 8, 4), card);

    /// <summary>
    /// Updates the one card instead of making a new one, which suits screens that set it again and
    /// again.
    /// </summary>
    public FishCardData Fish { set => card.Update(value); }
}
