/*
 * Shows the moment of the bite: lure and fish in the upper corners, and a timing bar above the
 * buttons. Nothing here moves the cursor or judges the press. The caller feeds HookData with new
 * cursor values, and OnHook carries no position, so its receiver must decide whether the hit was
 * great or perfect. Both callbacks are read while Build runs and must be set before it.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Screens;

/// <param name="Lure">the lure in the fish's mouth</param>
/// <param name="Fish">the fish on it</param>
/// <param name="Cursor">0 to 1 along the bar</param>
/// <param name="GreatWidth">the part of the bar that counts as great</param>
/// <param name="PerfectWidth">the part that counts as perfect</param>
public sealed record HookData(LureData Lure, FishCardData Fish, float Cursor, float GreatWidth, float PerfectWidth)
{
    /// <summary>
    /// True unless the data says otherwise; false takes the Release button away.
    /// </summary>
    public bool CanRelease { get; init; } = true;
}

/// <summary>A fish has bitten: press when the cursor is in the middle.</summary>
public sealed class HookHud : View<HookData>
{
    /// <summary>
    /// Also the scale for the zones and the width of the button row, so a change here moves them
    /// together.
    /// </summary>
    const float BarWidth = 480;

    static readonly Skin Bar = Theme.Track with { Border = Theme.White, BorderWidth = 5, Radius = 28, Shadow = Theme.Plate.Shadow };
    static readonly Skin Cursor = new() { Fill = Theme.Sunset, Border = Theme.White, BorderWidth = 4, Radius = 9, Shadow = Theme.Plate.Shadow };

    public Action? OnHook { get; set; }
    public Action? OnRelease { get; set; }

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new LurePanel { Align = Align.TopLeft, Margin = 14 }.Bind(panel => panel.Update(Data.Lure)),
            new FishPanel { Align = Align.TopRight, Margin = 14 }.Bind(panel => panel.Fish = Data.Fish),
            new Column
            {
                Align = Align.BottomBar, Margin = new(24, 0, 24, 40), Gap = Theme.Space.XL, AlignItems = Align.Bottom,
                Children =
                [
                    new Label("A bite!", Theme.Display.Sized(60)),
                    TimingBar(),
                    new Row
                    {
                        Gap = Theme.Space.L, Width = BarWidth,
                        Children =
                        [
                            new DangerButton("Release", OnRelease) { Id = "release", Height = 104, Width = 160 }
                                .Bind(button => button.Visible = Data.CanRelease),
                            new PrimaryButton("Hook!", OnHook) { Id = "hook", Height = 104, Grow = 1, TextSize = 50 },
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// The order of the children matters: bar, great zone, perfect zone, cursor, each over the one
    /// before. With GreatWidth 0.4 and PerfectWidth 0.1 the zones are 192 and 48 wide around the
    /// same middle. The cursor's left edge runs from 20 to 442; at 0.5 it is at 231, and half its
    /// width of 18 puts its centre at 240, the middle of the bar. Its margin of -5 above and below
    /// lets it be 82 high in a panel of 72.
    /// </summary>
    Panel TimingBar() => new()
    {
        Id = "timingBar", Width = BarWidth, Height = 72,
        Children =
        [
            new Panel { Height = 56, Align = Align.MiddleBar, Skin = Bar },
            Zone(Theme.Leaf).Bind(zone => zone.Width = BarWidth * Data.GreatWidth),
            Zone(Theme.Gold).Bind(zone => zone.Width = BarWidth * Data.PerfectWidth),
            new Panel { Width = 18, Height = 82, Margin = new(0, -5), Align = Align.Left, Skin = Cursor }
                .Bind(cursor => cursor.Offset = new(20 + Data.Cursor * (BarWidth - 58), 0)),
        ],
    };

    /// <summary>
    /// Sets no width; the caller binds it to the data. Centring makes a zone grow evenly to both
    /// sides.
    /// </summary>
    static Panel Zone(Fill color) => new()
    {
        Height = 46, Align = Align.Center,
        Skin = new Skin { Fill = color, Border = Theme.White.WithAlpha(200), BorderWidth = 2.5f, Radius = 10 },
    };
}
