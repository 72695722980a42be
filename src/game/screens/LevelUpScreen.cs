/*
 * Celebrates a new level as a row of pages: the rewards first, then one card for each unlock.
 * Build makes the frame with an empty page panel; Updated then opens page 0, and each tap anywhere
 * goes on by one until the last page calls OnClose. Open is the one place that changes the page,
 * and keeps current, the dots and the content in step. Both page builders also set star, which the
 * rays ask for through a function.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>Something new that a level opens.</summary>
public sealed record Unlock(string Title, string Name, SKImage Picture, IReadOnlyList<string> Details);

public sealed record LevelUpData(int Level, IReadOnlyList<Reward> Rewards)
{
    public IReadOnlyList<Unlock> Unlocks { get; init; } = [];
    public SKImage? Figure { get; init; }
}

/// <summary>A new level: first what it brings, then, page by page, what it opens.</summary>
public sealed class LevelUpScreen : View<LevelUpData>
{
    /// <summary>
    /// Build sets page and dots, so Open can only run after it. The star field is replaced with
    /// every page, and Rays gets a function instead of the panel so that it finds the present one.
    /// </summary>
    Panel page = null!, star = null!;
    PageDots dots = null!;
    /// <summary>
    /// Counts from 0: page 0 is the rewards and page i shows Unlocks[i - 1].
    /// </summary>
    int current;

    public Action? OnClose { get; set; }

    /// <summary>
    /// Never below 1, as the rewards have a page even when nothing is unlocked. Two unlocks make 3
    /// pages, numbered 0 to 2.
    /// </summary>
    int Pages => 1 + Data.Unlocks.Count;

    protected override Element Build() => new TapArea(GoOn)
    {
        Id = "goOn", Skin = new Skin { Fill = (Theme.Deep.WithAlpha(200), Theme.Night.WithAlpha(240)) },
        Children =
        [
            new Rays(() => star) { Reach = 460 }, new Confetti(),
            new SafeArea
            {
                Child = new Column
                {
                    Padding = new(24, 40, 24, 28), Gap = Theme.Space.L, AlignItems = Align.Top,
                    Children =
                    [
                        new Label("Level up!", Theme.Display.Sized(64)),
                        page = new Panel { Grow = 1, Width = 490 },
                        dots = new PageDots { OnDark = true, Visible = Pages > 1 },
                        Hint(),
                    ],
                },
            },
        ],
    };

    static Label Hint()
    {
        var hint = new Label("Tap to go on", Theme.Body.OnDark.Sized(20));
        hint.Pulse(0.04f);
        return hint;
    }

    /// <summary>
    /// New data starts over at the rewards, whatever page was open.
    /// </summary>
    protected override void Updated() => Open(0);

    void GoOn()
    {
        // Without unlocks the first tap closes. With 2 unlocks, taps open pages 1 and 2 and the
        // third closes.
        if (current + 1 < Pages) Open(current + 1); else OnClose?.Invoke();
    }

    void Open(int index)
    {
        current = index;
        dots.Set(index, Pages);
        // The content is swapped inside a panel that stays, so the same panel can play PopIn each
        // time.
        page.Child = index == 0 ? Rewards() : Card(Data.Unlocks[index - 1]);
        page.PopIn();
    }

    Column Rewards() => new()
    {
        Gap = Theme.Space.XL, AlignItems = new(Place.Center, Place.Center),
        Children =
        [
            new Panel
            {
                // The star fills 0 to 330 from the top and the figure 90 to 430, so they overlap
                // by 240. The figure comes later among the children to stand in front of the star,
                // and the level plate after it to lie over both.
                Width = 420, Height = 430,
                Children =
                [
                    star = new Panel
                    {
                        Width = 330, Height = 330, Align = Align.Top,
                        Children = [new Image("star", 330)],
                    },
                    new Image(Data.Figure) { Width = 250, Height = 340, Align = Align.Bottom },
                    new Panel
                    {
                        Width = 128, Height = 96, Align = Align.BottomRight, Margin = new(0, 0, 20, 0), Rotation = -5, Skin = Theme.Plate,
                        Child = new Label($"{Data.Level}", Theme.Title.Sized(62)) { Align = Align.Center, Margin = new(0, 0, 0, 6) },
                    },
                ],
            },
            new Flow
            {
                Gap = Theme.Space.L, Centered = true, Width = 480,
                Children = [.. Data.Rewards.Select(reward => new RewardTile(reward) { OnDark = true })],
            },
        ],
    };

    /// <summary>
    /// Here star is the whole card and not a picture of a star, so that the rays have the card to
    /// go by on these pages. Leaving it out would keep them tied to the panel of the page before.
    /// </summary>
    Column Card(Unlock unlock) => new()
    {
        Gap = Theme.Space.L, AlignItems = new(Place.Center, Place.Center),
        Children =
        [
            new Label(unlock.Title, Theme.OnPicture.Sized(28)) { Color = Theme.Amber },
            star = new Panel
            {
                Width = 420, Height = 420, Padding = 14, Skin = Theme.Sheet,
                Child = new Column
                {
                    Gap = Theme.Space.M,
                    Children =
                    [
                        new Image(unlock.Picture) { Grow = 1, Fit = Fit.Cover, Radius = Theme.Radius.Card },
                        new Label(unlock.Name, Theme.Heading.Sized(36)) { Align = Align.Top },
                        new Flow
                        {
                            Gap = Theme.Space.S, Centered = true,
                            Children = [.. unlock.Details.Select(detail => new Chip("anchor-fill", detail) { IconTint = Theme.Mist })],
                        },
                    ],
                },
            },
        ],
    };
}
