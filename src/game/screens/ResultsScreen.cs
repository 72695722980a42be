/*
 * Shows one finished catch and plays its entrance. Build lays out the tree from Data and keeps the
 * animated parts in fields; Updated works on those fields, so it relies on Build having filled
 * them. The parts appear in turn: title and fish, the facts, the score counting up, then the level
 * bar with its gain. After a win the continue button stays disabled until that chain has ended.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

public sealed record CatchData(bool HasWon, string Title, string Fish, SKImage Picture, Rarity Rarity, int Score)
{
    public string Weight { get; init; } = "";
    public string Time { get; init; } = "";
    public bool IsWeightRecord { get; init; }
    public bool IsTimeRecord { get; init; }
    /// <summary>A running event may multiply the score.</summary>
    public int Multiplier { get; init; } = 1;
    public int Level { get; init; }
    public int XpBefore { get; init; }
    public int XpNow { get; init; }
    public int XpNext { get; init; }
    /// <summary>
    /// A null entry is a slot without a fish: KeptFish draws a faint plus there, so the length of
    /// the list sets how many slots are shown.
    /// </summary>
    public IReadOnlyList<SKImage?> Kept { get; init; } = [];
}

/// <summary>The catch, its records and what it brought. Each part enters after the one before.</summary>
public sealed class ResultsScreen : View<CatchData>
{
    Label title = null!, score = null!;
    Image fish = null!;
    Row facts = null!;
    LevelBar level = null!;
    ActionButton home = null!;

    /// <summary>
    /// Build hands the current value to the button, so this has to be set before Build runs.
    /// OnTurnFish is looked up at each drag and may be set later.
    /// </summary>
    public Action? OnContinue { get; set; }
    public Action<float>? OnTurnFish { get; set; }

    /// <summary>
    /// Rays gets a lambda because fish is assigned further down in this same expression and is
    /// still null when Rays is constructed.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Blocks = true, Skin = new Skin { Fill = (Theme.Night.WithAlpha(150), Theme.Night.WithAlpha(225)) },
        Children =
        [
            new Rays(() => fish) { Color = Theme.Of(Data.Rarity).Frame.Fill.Top },
            new SafeArea
            {
                Child = new Column
                {
                    Padding = new(24, 40, 24, 24), AlignItems = Align.Top, Gap = Theme.Space.M,
                    Children =
                    [
                        title = new Label(Data.Title, Theme.Display.Sized(56)),
                        new Panel
                        {
                            Height = 34, Padding = new(18, 0), Skin = Theme.Of(Data.Rarity).Frame with { Radius = 17, Lip = 0 },
                            Child = new Label(Theme.Of(Data.Rarity).Name, Theme.OnPicture.Sized(19)) { Align = Align.Center },
                        },
                        new DragArea
                        {
                            Id = "fish", Width = 440, Grow = 1, OnMove = by => OnTurnFish?.Invoke(by.X),
                            Child = fish = new Image(Data.Picture),
                        },
                        new Label(Data.Fish, Theme.Display.Sized(38)),
                        facts = new Row
                        {
                            Gap = Theme.Space.M, Width = 480,
                            Children =
                            [
                                Fact("scales-fill", "Weight", Data.Weight, Data.IsWeightRecord),
                                Data.HasWon ? Fact("timer-fill", "Time", Data.Time, Data.IsTimeRecord) : null,
                            ],
                        },
                        ScorePanel(),
                        level = new LevelBar { Width = 470 },
                        home = new PrimaryButton("Continue", OnContinue) { Id = "continue", Width = 300, Height = 80, TextSize = 34 },
                    ],
                },
            },
        ],
    };

    static Panel Fact(string sign, string name, string value, bool isRecord) => new()
    {
        Grow = 1, Height = 78, Skin = Theme.Glass,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M, Padding = new(16, 0),
                Children =
                [
                    new Image(sign, 34) { Tint = Theme.Mist },
                    new Column { Children = [new Label(name, Theme.Small) { Color = Theme.Mist }, new Label(value, Theme.OnPicture.Sized(25))] },
                ],
            },
            isRecord ? new Badge("New record")
            {
                Color = Theme.Sunset, Align = Align.BottomRight, Margin = new(0, 0, -5, -9), Rotation = -4,
            } : null,
        ],
    };

    /// <summary>
    /// The label starts at 0 and Updated counts it up to Data.Score. The multiplier is shown beside
    /// it from 2 upward and isn't applied to the number here.
    /// </summary>
    Row ScorePanel() => new()
    {
        Width = 480, Height = 84, Padding = new(16, 0), Gap = Theme.Space.S, Skin = Theme.Glass,
        Children =
        [
            new Image("glowing-star", 42),
            score = new Label("0", Theme.Display.Sized(44)),
            Data.Multiplier > 1 ? new Label($"<size=75%>×</size>{Data.Multiplier}", Theme.Display.Sized(36)) { Color = Theme.Amber } : null,
            new Spacer(),
            .. Data.Kept.Select(KeptFish),
        ],
    };

    static Panel KeptFish(SKImage? picture) => new()
    {
        Width = 40, Height = 40, Skin = Theme.Track with { Radius = 12 },
        Child = picture == null
            ? new Image("plus-bold", 18) { Tint = Theme.Mist.WithAlpha(120), Align = Align.Center }
            : new Image(picture) { Margin = 4 },
    };

    protected override async void Updated()
    {
        // Alpha is 0 from the reset below until the bar starts to fade in, so an update arriving
        // in that span returns instead of starting a second chain over the first.
        if (level.Alpha == 0) return;
        // After a loss the player can leave at once; after a win the button waits for the end of
        // the chain.
        home.Enabled = !Data.HasWon;
        // The bar is put at XpBefore while still unseen, since the gain at the end starts from
        // there.
        level.Set(Data.Level, Data.XpBefore, Data.XpNext);
        (facts.Alpha, level.Alpha) = (0, 0);
        // Not awaited, so the title pops in together with the fish. Each awaited step below holds
        // back the next.
        title.PopIn();
        await fish.PopIn().Done;
        await facts.FadeTo(1).Done;
        // The cast drops the fraction: a score of 1250 reads 625 at t = 0.5 and the full 1250 at t
        // = 1.
        await this.Animate("score", 0.9f, t => score.Text = ((int)(Data.Score * t)).ToString("N0")).Done;
        await level.FadeTo(1).Done;
        await level.Gain(Data.XpBefore, Data.XpNow, Data.XpNext).Done;
        home.Enabled = true;
        home.Pulse(0.03f);
    }
}
