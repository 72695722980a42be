/*
 * Draws achievements in two ways: a popup that lists them with their progress, and a banner that
 * drops in for a single new one. Both draw a finished AchievementItem, so counting and unlocking
 * are settled before anything gets here. The popup is closed through the OnClose of its data. The
 * banner has no timer, so whoever shows it must also hide it.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Account;

/// <summary>
/// IsUnlocked is handed in and not worked out from the numbers, and Amount may exceed Target.
/// </summary>
public sealed record AchievementItem(string Id, Term Title, Term Text, SKImage Medal, int Amount, int Target, bool IsUnlocked);

public sealed record AchievementsViewData(IReadOnlyList<AchievementItem> Achievements)
{
    public Action? OnClose { get; init; }
}

/// <summary>The player's medals, and how far the others are.</summary>
public sealed class AchievementsView : PopupView<AchievementsViewData>
{
    const float Pale = 0.38f;

    public override void OnBackKey() => Data.OnClose?.Invoke();

    protected override Element Build() => new PopupFrame("ACH_TITLE", OnBackKey)
    {
        Content = new Column { Gap = 10 }.Each(() => Data.Achievements, Row),
        Buttons = [],
    };

    /// <summary>
    /// The meter is left out once the medal is won, and for a target of 1, where it could only be
    /// empty or full. An amount beyond the target is cut: 14 of 10 shows as 10.
    /// </summary>
    static Row Row(AchievementItem item) => new()
    {
        Id = item.Id, Height = 104, Gap = Theme.Space.M, Padding = new(10, 8, 16, 8), Skin = item.IsUnlocked ? Theme.GoldCard : Theme.Card,
        Children =
        [
            new Panel
            {
                // A locked medal is drawn twice, as a tinted shape and as a faint picture.
                Width = 84, Height = 84,
                Children = item.IsUnlocked ? [new Image(item.Medal)] : [new Image(item.Medal) { Tint = Theme.InkSoft.WithAlpha(110) }, new Image(item.Medal) { Alpha = Pale }],
            },
            new Column
            {
                Grow = 1, Gap = 4,
                Children =
                [
                    new Label(item.Title, Theme.Heading.Sized(20)), new Label(item.Text, Theme.Small) { Wrap = true, MaxLines = 2 },
                    item.IsUnlocked || item.Target == 1 ? null : new Meter(20) { Color = Theme.Leaf }.With(meter => meter.Set(Math.Min(item.Amount, item.Target), item.Target)),
                ],
            },
            item.IsUnlocked ? new Image("check-bold", 30) { Tint = Theme.Green } : null,
        ],
    };
}

/// <summary>A new medal comes down from the upper edge. The banner takes no presses, so it may come at any time: it lies over a screen's money, and leaves its title free.</summary>
public sealed class AchievementBanner : View<AchievementItem>
{
    internal static readonly Skin Plate = Theme.Feature with { Radius = 30 };

    /// <summary>
    /// Used where the window has wide room; elsewhere the banner takes the stage's width less its
    /// two side margins of 10.
    /// </summary>
    const float WideWidth = 480;

    public AchievementBanner() => (Touchable, Layer, Order) = (false, SortingLayer.Overlay, Topmost);

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        // Declared ahead because the rays refer to it in a lambda that is written before the medal
        // exists. That lambda mustn't run until the tree is built.
        Panel medal = null!;
        var banner = new Panel
        {
            Height = 78, Margin = new(10, 5, 10, 0), Skin = Plate,
            Children =
            [
                new Panel { Margin = 3, Clip = true, Skin = new Skin { Radius = 27 }, Child = new Rays(() => medal!) { Reach = 240, Alpha = 0.6f } },
                medal = new Panel { Width = 104, Height = 104, Align = Align.TopLeft, Margin = new(12, 2, 0, 0), Child = new Image(Data.Medal) }, // it hangs over the edge
                new Column
                {
                    Align = new(Place.Fill, Place.Center), Margin = new(132, 0, 20, 4),
                    Children = [new Label(new Term("ACH_NEW"), Theme.Strong.OnDark.Sized(17)) { Color = Theme.Amber }, new Label(Data.Title, Theme.OnPicture.Sized(28))],
                },
            ],
        }.BindToWindow(plate => (plate.Align, plate.Width) = plate.HasWideRoom ? (Align.TopRight, WideWidth) : (Align.Top, Stage.Width - 20));
        // Starts 170 above its place and ends on it. The medal reaches 106 below the plate's top,
        // so it is lifted clear of that line too.
        banner.Animate("fall", Theme.Time.Slow, t => banner.Offset = new(0, -170 * (1 - t)), Theme.Ease.Back);
        medal.PopIn(0.9f);
        return new SafeArea { Child = banner };
    }
}
