/*
 * Shows the end of a lost fight: a title and text, how much of the way was left, and buttons to
 * try again or leave. Build reads Data directly and binds nothing, so the record must be there
 * before Build runs, and a later one doesn't change what is already built.
 */
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <param name="Left">how much of the way was left, 0 to 1: so near!</param>
/// <param name="Price">of a new try with the same fish; null if it has had enough</param>
sealed record LostScreenData(Term Title, Term Text, SKImage Fish, float Left, int? Price);

/// <summary>The fish is gone. The same one can be fought again, for a price.</summary>
sealed class LostScreen : View<LostScreenData>
{
    /// <summary>
    /// Both handlers must be set before Build, which passes their current values to the buttons.
    /// </summary>
    public Action? OnAgain { get; set; }
    public Action? OnLeave { get; set; }

    /// <summary>
    /// Price has three cases: null leaves out the button for a new try, 0 shows it without a coin
    /// chip, and another number adds the chip.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Blocks = true, Skin = new Skin { Fill = (Theme.Night.WithAlpha(40), Theme.Night.WithAlpha(215)) },
        Child = new SafeArea
        {
            Child = new Column
            {
                Align = Align.BottomBar, Margin = new(36, 0, 36, 60), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                Children =
                [
                    new Label(Theme.Display.Sized(64)) { Term = Data.Title },
                    new Label(Theme.OnPicture.Sized(24)) { Term = Data.Text, Wrap = true },
                    WayLeft(),
                    Data.Price is not { } price ? null : new Panel
                    {
                        Children =
                        [
                            new PrimaryButton("", OnAgain) { Id = "again", Term = "UW_FIGHT_AGAIN", Width = 340, Height = 88, TextSize = 38 },
                            price == 0 ? null : new Chip("coin", $"{price}") { Align = Align.TopRight, Margin = new(0, -14, -10, 0), Touchable = false },
                        ],
                    },
                    new QuietButton("", OnLeave) { Id = "leave", Term = "CP_LETS_GO", Width = 220 },
                ],
            },
        },
    };

    /// <summary>
    /// The fish moves along the bar with Left: its left edge is at 52 for 0, at 192 for 0.5 and at
    /// 332 for 1, where its 88 still fit into the 440.
    /// </summary>
    Panel WayLeft() => new()
    {
        Width = 440, Height = 84, Skin = Theme.Glass,
        Children =
        [
            new ProgressBar { Height = 20, Margin = new(72, 0, 24, 0), Align = Align.MiddleBar, Value = Data.Left, Color = Theme.Ember },
            new IconPlate("tackle-fishing-pole", 62, Theme.DarkButton with { Radius = 18, Lip = 0 }) { Align = Align.Left, Margin = new(10, 0, 0, 0) },
            new Image(Data.Fish) { Width = 88, Height = 60, Align = Align.Left, Offset = new(52 + Data.Left * 280, 0) },
        ],
    };
}
