/*
 * Shows the moment of the bite: a cursor on a bar with two centred zones, and buttons to hook the
 * fish or let it go. The zones' widths and the grade come from the TimingBar, but the cursor's
 * place comes from Data, so the picture fits the grade only while both stand for the same moment.
 * Updated marks the perfect moment, and ShowHit lets the owner burst one end of the bar. Both use
 * fields that Build fills.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Screens;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <param name="Catch">what is on the lure: kind and weight, so that letting go is a real choice</param>
sealed record HookScreenData(LureData Lure, FishCardData Fish, string Catch, float Cursor, bool CanRelease);

/// <summary>A fish has bitten: press when the cursor is in the middle.</summary>
sealed class HookScreen(TimingBar bar) : View<HookScreenData>
{
    const float BarWidth = 496;

    static readonly Term Bite = "UW_BITE", Now = "UW_NOW";

    static readonly Skin Track = Theme.Track with { Border = Theme.White, BorderWidth = 5, Radius = 34, Shadow = Theme.Plate.Shadow };
    static readonly Skin Cursor = new() { Fill = Theme.Sunset, Border = Theme.White, BorderWidth = 4, Radius = 10, Shadow = Theme.Plate.Shadow };

    Panel timing = null!, perfect = null!, cursor = null!;
    Label title = null!;
    Drawing[] cracks = null!;

    /// <summary>
    /// Set both handlers before Build runs: it hands their current values to the buttons, and one
    /// set later would not reach them.
    /// </summary>
    public Action? OnHook { get; set; }
    public Action? OnRelease { get; set; }

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new LurePanel { Align = Align.Top, Margin = 14 }.Bind(panel => panel.Update(Data.Lure)),
            new FishPanel { Align = Align.TopRight, Margin = 14 }.Bind(panel => panel.Fish = Data.Fish),
            new Slide
            {
                Align = Align.BottomBar, Margin = new(22, 0, 22, 34), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                Children =
                [
                    title = new Label(Theme.Display.Sized(62)) { Id = "title" },
                    new Label(Theme.OnPicture.Sized(22)) { Id = "catch" }.Bind(label => label.Text = Data.Catch),
                    timing = TimingBar(),
                    new Row
                    {
                        Gap = Theme.Space.M, Width = BarWidth,
                        Children =
                        [
                            WithKey("Esc", new DangerButton("", OnRelease) { Id = "release", Term = "CP_RELEASE", Height = 96, Width = 166 }, price: "-1")
                                .Bind(button => button.Visible = Data.CanRelease),
                            WithKey("Space", new PrimaryButton("", OnHook) { Id = "hook", Term = "CP_HOOK", Height = 96, TextSize = 50 }, grow: 1),
                        ],
                    },
                ],
            },
        ],
    };

    /// <param name="price">what the lure loses by it</param>
    static Panel WithKey(string key, Element button, float grow = 0, string price = "") => new()
    {
        Grow = grow,
        Children =
        [
            button,
            new KeyCap(key) { Align = Align.Top, Margin = new(0, -13, 0, 0) },
            new Badge(price) { Align = Align.TopRight, Margin = new(0, -10, -6, 0) },
        ],
    };

    /// <summary>
    /// The cursor is 18 wide, so it travels 496 - 18 = 478. At 0 and 1 it touches the ends without
    /// leaving the bar, and at 0.5 its middle lies on the bar's middle.
    /// </summary>
    Panel TimingBar() => new()
    {
        Id = "timingBar", Width = BarWidth, Height = 88,
        Children =
        [
            new Panel { Height = 68, Align = Align.MiddleBar, Skin = Track },
            Zone(Theme.Leaf, bar.WidthOf(HookPrecision.Great), 54),
            perfect = Zone(Theme.Gold, bar.WidthOf(HookPrecision.Perfect), 66),
            .. cracks = [Crack(Align.Left), Crack(Align.Right)],
            cursor = new Panel { Width = 18, Height = 98, Margin = new(0, -5), Align = Align.Left, Skin = Cursor }
                .Bind(cursor => cursor.Offset = new(Data.Cursor * (BarWidth - 18), 0)),
        ],
    };

    /// <summary>
    /// The width is a part of the cursor's way plus the cursor itself, so the whole cursor lies
    /// inside exactly while its value is in that part. For 0.2 the zone is 113.6 wide and starts at
    /// 191.2, which is where the cursor stands at 0.4; at 0.6 their right edges meet.
    /// </summary>
    static Panel Zone(Fill color, float part, float height) => new()
    {
        Height = height, Width = (BarWidth - 18) * part + 18, Align = Align.Center,
        Skin = new Skin { Fill = color, Border = Theme.White, BorderWidth = 3, Radius = 13, Gloss = Theme.White.WithAlpha(120) },
    };

    /// <summary>The end that was hit bursts.</summary>
    static Drawing Crack(Align side) => new(static (canvas, size) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 5, StrokeCap = SKStrokeCap.Round, Color = Theme.Ember.Top };
        for (int i = 0; i < 9; i++)
        {
            // Nine rays, 40 degrees apart, start 22 from the middle. Even ones reach 46 and odd
            // ones 36; as 8 and 0 are both even, two long rays are neighbours.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            SKPoint At(float away) => new(size.Width / 2 + cos * away, size.Height / 2 + sin * away);
            canvas.DrawLine(At(22), At(i % 2 == 0 ? 46 : 36), paint);
        }
    }) { Width = 96, Height = 96, Margin = new(-36, 0), Align = side, Alpha = 0, Touchable = false };

    protected override void Updated()
    {
        // Asks the bar for its grade instead of working it out from Data.Cursor, so the limits of
        // Perfect stay in one place.
        bool inMiddle = bar.GetGrade() == HookPrecision.Perfect;
        title.Term = inMiddle ? Now : Bite;
        title.Color = inMiddle ? Theme.Gold.Top : Theme.White;
        perfect.Scale = inMiddle ? 1.12f : 1;
    }

    public void ShowHit(bool right)
    {
        // The index relies on TimingBar listing the left crack first and the right one second.
        var crack = cracks[right ? 1 : 0];
        // Grows from half size to one and a half while fading to nothing, so the crack ends unseen
        // and needs no cleaning up.
        crack.Animate("burst", 0.45f, t => (crack.Alpha, crack.Scale) = (1 - t, 0.5f + t));
        // Starts 16 towards the side that was hit and swings with a shrinking reach; at t = 1 the
        // factor 1 - t is 0, which leaves the bar in its place.
        timing.Animate("shake", 0.35f, t => timing.Offset = new((right ? 1 : -1) * 16 * (1 - t) * MathF.Cos(t * 22), 0), Theme.Ease.Linear);
    }
}
