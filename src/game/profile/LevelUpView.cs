using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

/// <summary>Something new that a level brings, worth a page of its own.</summary>
/// <param name="Details">the spots of a new place</param>
public sealed record Unlock(Term Title, Term Name, IReadOnlyList<string> Details)
{
    /// <summary>Of a place or a gear box; other things have an icon.</summary>
    public SKImage? Picture { get; init; }
    public string Icon { get; init; } = "star";
    /// <summary>Not a view that fills the card, but a thing that stands on it.</summary>
    public bool IsThing { get; init; }
}

public sealed record LevelUpViewData(int Level, IReadOnlyList<Reward> Rewards)
{
    public Action? OnChangePage { get; init; }
    public Action? OnClose { get; init; }
    public IReadOnlyList<Unlock> Unlocks { get; init; } = [];
    /// <summary>What the player can look forward to; null if everything is open.</summary>
    public Term? Next { get; init; }
    /// <summary>Makes a picture of the player's angler, cheering, for each page that shows him.</summary>
    public Func<Element>? Figure { get; init; }
}

/// <summary>A new level: first what it gives, then, page by page, what it opens.</summary>
public sealed class LevelUpView : UIPrefabView<LevelUpViewData>, IHidesWorld
{
    const float ReadingSeconds = 0.4f; // a double click doesn't turn two pages
    const int MaxItemsPerPage = 5;

    Panel page = null!, star = null!;
    Label next = null!;
    PageDots dots = null!;
    int current;
    bool canGoToNextPage;

    public override bool FillsWindow => true;
    public override void OnBackKey() => GoOn();

    /// <summary>All of a page stand in one row, or beside the angler where there is room.</summary>
    float Side => Data.Rewards.Count switch { < 3 => 124, < 5 => 108, _ => 90 };
    int RewardPages => Math.Max(1, (Data.Rewards.Count + MaxItemsPerPage - 1) / MaxItemsPerPage);
    int Pages => RewardPages + Data.Unlocks.Count;

    protected override Element Build() => new TapArea(GoOn)
    {
        Id = "goOn", IsMain = true, Skin = new Skin { Fill = Theme.Feature.Fill },
        Children =
        [
            new Rays(() => star) { Reach = 620 }, new Confetti(),
            new SafeArea
            {
                Child = new Magnifier
                {
                    Child = new Column
                    {
                        Padding = new(24, 40, 24, 28), Gap = Theme.Space.L, AlignItems = Align.Top,
                        Children =
                        [
                            new Label(new Term("PV_LEVEL_UP"), Theme.Display.Sized(64)),
                            page = new Panel { Grow = 1 }.BindToWindow(page => page.Width = page.HasWideRoom ? 1200 : 490),
                            next = new Label(Theme.OnPicture.Sized(20)) { Id = "next", Term = Data.Next, Color = Theme.Amber },
                            dots = new PageDots { OnDark = true, Visible = Pages > 1 },
                            Hint(),
                        ],
                    },
                },
            },
        ],
    };

    static Label Hint()
    {
        var hint = new Label(new Term("LU_GO_ON"), Theme.Body.OnDark.Sized(20));
        hint.Pulse(0.04f);
        return hint;
    }

    protected override void Updated() => Open(0);

    void GoOn()
    {
        if (!canGoToNextPage) return;
        canGoToNextPage = false;
        if (current + 1 >= Pages)
        {
            Data.OnClose?.Invoke();
            return;
        }
        Data.OnChangePage?.Invoke();
        Open(current + 1);
    }

    void Open(int index)
    {
        current = index;
        dots.Set(index, Pages);
        next.Visible = index == Pages - 1 && Data.Next != null;
        page.Child = index < RewardPages ? Rewards([.. Data.Rewards.Skip(index * MaxItemsPerPage).Take(MaxItemsPerPage)]) : Card(Data.Unlocks[index - RewardPages]);
        page.PopIn();
        page.Animate("reading", ReadingSeconds, _ => { }).Then(() => canGoToNextPage = true);
    }

    Column Rewards(IReadOnlyList<Reward> rewards) => new()
    {
        Gap = Theme.Space.XL, AlignItems = new(Place.Center, Place.Center), LiesWhenWide = true,
        Children =
        [
            star = Data.Figure == null ? new GoldStar(400, $"{Data.Level}") : Angler(Data.Figure()),
            new Magnifier
            {
                Most = 1.6f, Child = new Flow
                {
                    Gap = Theme.Space.M, Centered = true, Children = [.. rewards.Select(reward => new RewardTile(reward) { OnDark = true, Side = Side })],
                }.BindToWindow(tiles => tiles.Width = tiles.HasWideRoom ? (rewards.Count is 3 or 5 ? 3 : 2) * (Side + Theme.Space.M) : 500),
            },
        ],
    };

    /// <summary>He stands behind what he is glad about.</summary>
    Panel Angler(Element figure) => new Panel
    {
        Height = 600, Margin = new(0, -64, 0, 0), Touchable = false, // he jumps up to the title
        Children =
        [
            new Panel { Margin = new(0, 0, 0, 56), Child = figure },
            new GoldStar(184, $"{Data.Level}") { Align = Align.Bottom },
        ],
    }.BindToWindow(place => place.Width = place.HasWideRoom ? 420 : 500);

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
                        PictureOf(unlock),
                        new Label(unlock.Name, Theme.Heading.Sized(34)) { Align = Align.Top },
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

    static Element PictureOf(Unlock unlock)
    {
        if (unlock is { Picture: { } view, IsThing: false }) return new Image(view) { Grow = 1, Fit = Fit.Cover, Radius = Theme.Radius.Card };
        var thing = unlock.Picture == null ? new Image(unlock.Icon) { Outline = Theme.White } : new Image(unlock.Picture);
        return new Showcase(thing) { Grow = 1 }.Swaying();
    }
}
