/*
 * Draws a season pass from one SeasonPassData record: a banner, a list of PassRow rows and a
 * footer with the premium and collect buttons. Build makes the parts, and their Bind callbacks
 * read Data. A tap on a row's button passes its PassLevel through PassRow.OnCollect to the
 * callback that the screen was given. After an update the list scrolls to the first level not yet
 * collected.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Pass;

public enum PassState { Ahead, Ready, Collected }

/// <param name="Number">the season level</param>
/// <param name="Reward">what it brings</param>
/// <param name="IsFree">for everyone, not only with the premium pass</param>
/// <param name="State">how far the player is with it</param>
/// <param name="Progress">0 to 1: the way from the level before to this one</param>
public sealed record PassLevel(int Number, Reward Reward, bool IsFree, PassState State, float Progress)
{
    /// <summary>Needs the premium pass, which the player doesn't have.</summary>
    public bool IsLocked { get; init; }
}

public sealed record SeasonPassData(string Season, SKImage Picture, SKImage Hero, double EndsIn, int Level, int Xp, int XpNext)
{
    public IReadOnlyList<PassLevel> Levels { get; init; } = [];
    public bool IsPremium { get; init; }
    public Price PremiumPrice { get; init; } = new("gem-stone", 950);
    public int Coins { get; init; }
    public int Gems { get; init; }

    /// <summary>
    /// Locked levels are left out even if their XP is reached. With three Ready levels, one of them
    /// locked, the button says 2.
    /// </summary>
    public int Ready => Levels.Count(level => level is { State: PassState.Ready, IsLocked: false });
}

/// <summary>The season's rewards, one for each level, along a path that fills with experience.</summary>
public sealed class SeasonPassScreen : View<SeasonPassData>
{
    ListView<PassLevel, PassRow> list = null!;

    /// <summary>
    /// OnHome, OnCollectAll and OnPremium are handed over by value while Build runs, and OnCollect
    /// when a row is prepared. They have to be set before that, or the buttons keep null.
    /// </summary>
    public Action? OnHome { get; set; }
    public Action<PassLevel>? OnCollect { get; set; }
    public Action? OnCollectAll { get; set; }
    public Action? OnPremium { get; set; }

    protected override Element Build() => new ScreenFrame("Season Pass", OnBack, OnHome)
    {
        Content = [Banner(), List(), Footer()],
    }.Bind(frame => frame.Money = [("coin", Data.Coins), ("gem-stone", Data.Gems)]);

    /// <summary>
    /// The hero is 168 high in a banner of 156, so from the bottom edge it stands 12 above the top.
    /// </summary>
    Panel Banner() => new()
    {
        Height = 156,
        Children =
        [
            new Image(Data.Picture) { Fit = Fit.Cover, Radius = Theme.Radius.Card },
            new Image(Data.Hero) { Width = 150, Height = 168, Align = Align.BottomRight, Margin = new(0, 0, 8, 0) },
            new Column
            {
                Align = Align.BottomLeft, Width = 320, Margin = new(14, 0, 0, 12), Gap = 6, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label(Theme.Display.Sized(36)).Bind(label => label.Text = Data.Season),
                    new CountdownChip().Bind(chip => chip.SecondsLeft = Data.EndsIn),
                    new LevelBar { Width = 300 }.Bind(bar => bar.Set(Data.Level, Data.Xp, Data.XpNext)),
                ],
            },
        ],
    };

    /// <summary>
    /// Fills the list field that Updated needs. RowHeight 98 with Gap 0 lets the path pieces of
    /// neighbouring rows meet.
    /// </summary>
    ListView<PassLevel, PassRow> List() => list = new ListView<PassLevel, PassRow>
    {
        Id = "levels", Grow = 1, RowHeight = 98, Gap = 0, Padding = new(0, 4),
        Prepare = row => row.OnCollect = OnCollect,
    }.Bind(list => list.Items = Data.Levels);

    /// <summary>
    /// The premium button disappears once premium is owned, while the collect button stays in place
    /// and is only disabled when nothing is ready.
    /// </summary>
    Row Footer() => new()
    {
        Gap = Theme.Space.M, Height = 74, AlignItems = Align.Fill,
        Children =
        [
            new Button(OnPremium)
            {
                Id = "premium", Grow = 1, Skin = Theme.GoldButton, Padding = new(14, 0, 16, 6),
                Child = new Row
                {
                    Gap = 10,
                    Children =
                    [
                        new Image("crown-fill", 38) { Tint = Theme.White },
                        new Column
                        {
                            Grow = 1, Gap = -2,
                            Children =
                            [
                                new Label("Premium", Theme.ButtonText(Theme.GoldButton).Sized(24)),
                                new IconAmount("gem-stone", "", Theme.ButtonText(Theme.GoldButton).Sized(20))
                                    .Bind(price => price.Text = $"{Data.PremiumPrice.Amount}"),
                            ],
                        },
                    ],
                },
            }.Bind(button => button.Visible = !Data.IsPremium),
            new PrimaryButton("", OnCollectAll) { Id = "collectAll", Grow = 1 }
                .Bind(button => (button.Text, button.Enabled) = Data.Ready > 0 ? ($"Collect all {Data.Ready}", true) : ("All collected", false)),
        ],
    };

    protected override void Updated()
    {
        // With the first six levels collected, next is 6, the index of the seventh, and the list
        // scrolls to index 7, one row further, so the row after it comes into view too.
        int next = Data.Levels.Index().FirstOrDefault(level => level.Item.State != PassState.Collected).Index;
        // The animation changes nothing and serves as a pause of 0.3 seconds before scrolling.
        list.Animate("open", 0.3f, _ => { }).Then(() => list.ScrollToItem(next + 1));
    }
}

/// <summary>A level on the path, and its reward.</summary>
public sealed class PassRow : View<PassLevel>
{
    /// <summary>
    /// The radius is half of the medal's 52, which makes it round.
    /// </summary>
    static readonly Skin Reached = Theme.GoldButton with { Radius = 26, Lip = 4 }, Waiting = Theme.DarkButton with { Radius = 26, Lip = 4 };

    public Action<PassLevel>? OnCollect { get; set; }

    /// <summary>
    /// Path and medal share a narrow column, with the medal drawn over the path as the later child.
    /// The path's binding asks for a repaint, since PaintPath reads Data itself.
    /// </summary>
    protected override Element Build() => new Row
    {
        Gap = Theme.Space.M, AlignItems = Align.Fill,
        Children =
        [
            new Panel
            {
                Width = 60,
                Children =
                [
                    new Drawing(PaintPath).Bind(path => path.Invalidate(Change.Paint)),
                    new Panel
                    {
                        Width = 52, Height = 52, Align = Align.Center,
                        Child = new Label(Theme.OnPicture) { Align = Align.Center, Margin = new(0, 0, 0, 4) }
                            .Bind(label => label.Text = $"{Data.Number}"),
                    }.Bind(medal => medal.Skin = Data.State == PassState.Ahead ? Waiting : Reached),
                ],
            },
            Card(),
        ],
    };

    /// <summary>
    /// Draws this row's piece of the path: the empty track first, then the amber part over it.
    /// </summary>
    void PaintPath(SKCanvas canvas, SKSize size)
    {
        // Reaches 1 beyond the row at top and bottom, so that no gap shows between the pieces of
        // neighbouring rows.
        var track = SKRect.Create(size.Width / 2 - 8, -1, 16, size.Height + 2);
        (Theme.Track with { Radius = 0, Border = default }).Paint(canvas, track);
        if (Data.Progress <= 0) return;
        using var fill = new SKPaint { Color = Theme.Amber };
        // Unfinished progress fills only the upper half, up to the medal's centre: in a piece 98
        // high, 0.5 ends at 24.5. At 1 the fill runs through to 99 and meets the next row.
        float end = Data.Progress < 1 ? size.Height * 0.5f * Data.Progress : size.Height + 1;
        // The fill is 10 wide in a track of 16, which leaves 3 on either side. It starts at -1, so
        // the height needs 1 more to stop at end.
        canvas.DrawRect(SKRect.Create(track.Left + 3, -1, 10, end + 1), fill);
    }

    /// <summary>
    /// The tile gets a copy of the reward without its name, because the label beside it shows the
    /// name. A level that is Ready but locked has the lock and no Collect button.
    /// </summary>
    Row Card() => new Row
    {
        Grow = 1, Margin = new(0, 5), Padding = new(10, 0, 12, 0), Gap = Theme.Space.M,
        Children =
        [
            new RewardTile { Side = 68 }.Bind(tile => tile.Update(Data.Reward with { Name = "" })),
            new Column
            {
                Grow = 1, Gap = 2,
                Children =
                [
                    new Label(Theme.Heading.Sized(20)).Bind(label => label.Text = Data.Reward.Name),
                    new Row
                    {
                        Gap = 4,
                        Children =
                        [
                            new Image("crown", 18).Bind(crown => crown.Visible = !Data.IsFree),
                            new Label(Theme.Small).Bind(label => label.Text = Data.IsFree ? "Free" : "Premium"),
                        ],
                    },
                ],
            },
            new PrimaryButton("Collect", () => OnCollect?.Invoke(Data)) { Width = 124, Height = 54, TextSize = 22, Padding = new(8, 0) }
                .Bind(button => (button.Id, button.Visible) = ($"collect{Data.Number}", Data is { State: PassState.Ready, IsLocked: false })),
            new Image("check-bold", 34) { Tint = Theme.Green, Margin = new(0, 0, 10, 0) }
                .Bind(check => check.Visible = Data.State == PassState.Collected),
            new Image("lock-key-fill", 30) { Tint = Theme.InkSoft, Margin = new(0, 0, 10, 0) }.Bind(image => image.Visible = Data.IsLocked),
        ],
    }.Bind(card =>
    {
        card.Skin = Data.IsFree ? Theme.Card : Theme.GoldCard;
        // Set in both cases, so that a row used again for another level doesn't stay faded.
        card.Alpha = Data.State == PassState.Collected ? 0.6f : 1;
    });
}
