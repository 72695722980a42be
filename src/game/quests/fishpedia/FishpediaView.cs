using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Quests;

/// <summary>A fish family in the book.</summary>
public sealed record FishpediaFish(FishCardData Card)
{
    /// <summary>Of the best catch, as all that follows.</summary>
    public Rarity Rarity { get; init; }
    /// <summary>Empty: never landed.</summary>
    public string Weight { get; init; } = "";
    public string Time { get; init; } = "";
    public string Score { get; init; } = "";
}

/// <param name="Spots">all spots, in the order of the journey</param>
public sealed record FishpediaViewData(IReadOnlyList<DropDownOption> Spots, int Spot, IReadOnlyList<FishpediaFish> Fish, int Selected)
{
    /// <summary>Large, for the head of the page.</summary>
    public SKImage? Picture { get; init; }
    /// <summary>At all spots, as the journal's badge counts them.</summary>
    public int NewFish { get; init; }
    public bool IsInfoOpen { get; init; }
}

/// <summary>All fish of a spot: question marks, silhouettes and friends.</summary>
public sealed class FishpediaView : UIPrefabView<FishpediaViewData>
{
    static readonly Skin Ring = new() { Fill = Theme.Green, Radius = 22, Shadow = new(Theme.Green, 12) };

    readonly DropDownController spots = new() { Id = "spots" };

    public Action? OnClose { get; set; }
    public Action<int>? DestiantionDropAction { get; set; }
    public Action<int>? OnStep { get; set; }
    public Action<int>? OnFish { get; set; }
    public Action<bool>? OnInfoButton { get; set; }

    public override void OnBackKey()
    {
        if (spots.IsOpen) spots.Close();
        else if (Data.IsInfoOpen) OnInfoButton?.Invoke(false);
        else OnClose?.Invoke();
    }

    protected override Element Build() =>
        new JournalPage(Spot(), new Panel { Grow = 1, Children = [Fish(), Info()] },
            new Panel().Switch(() => Data.Fish[Data.Selected], Details).Bind(details => details.Visible = !Data.IsInfoOpen));

    Panel Spot()
    {
        spots.OnChange = spot => DestiantionDropAction?.Invoke(spot);
        spots.Bind(list => (list.Options, list.Value) = (Data.Spots, Data.Spot));
        spots.Children =
        [
            new Image { Fit = Fit.Cover, Radius = Theme.Radius.Card }.Bind(image => image.Source = Data.Picture),
            new Column
            {
                Align = Align.Bottom, Margin = new(0, 0, 0, 10), AlignItems = Align.Top, Width = 330,
                Children =
                [
                    new Row
                    {
                        Gap = 6,
                        Children =
                        [
                            new Label(Theme.Display.Sized(30)) { Id = "spot", MaxWidth = 290 }.Bind(label => label.Term = Data.Spots[Data.Spot].Text),
                            new Image("caret-down-bold", 26) { Tint = Theme.White },
                        ],
                    },
                    new Label(Theme.OnPicture.Sized(17)).Bind(label => label.Term = Data.Spots[Data.Spot].Note),
                    new Meter { Id = "caught", Width = 260, Margin = new(0, 4, 0, 0), Color = Theme.Leaf }.Bind(meter =>
                    {
                        int caught = Data.Fish.Count(fish => fish.Card.State == FishState.Caught);
                        meter.Value = caught / (float)Data.Fish.Count;
                        meter.Term = new("FP_CAUGHT", caught, Data.Fish.Count);
                    }),
                ],
            },
        ];
        return new()
        {
            Height = 150,
            Children =
            [
                spots,
                Arrow("previous", "caret-left-bold", -1, Align.Left), Arrow("next", "caret-right-bold", 1, Align.Right),
                new Badge { Id = "new", Align = Align.TopRight, Margin = new(0, -8, -4, 0) }.Bind(badge => badge.Text = $"{Data.NewFish}"),
                new RoundButton("info-bold", () => OnInfoButton?.Invoke(!Data.IsInfoOpen), 40, Theme.WhiteButton) { Id = "info", Align = Align.TopLeft, Margin = 8 },
            ],
        };
    }

    RoundButton Arrow(string id, string sign, int step, Align align) => new(sign, () => OnStep?.Invoke(step), 54, Theme.WhiteButton) { Id = id, Align = align, Margin = new(10, 0) };

    ScrollView Fish() => new ScrollView
    {
        Id = "fish", Padding = new(4, 10),
        Content = new Grid { Columns = 4, Gap = Theme.Space.M }
            .Each(() => Data.Fish.Index().Select(fish => (fish.Index, fish.Item, fish.Index == Data.Selected)), fish => Tile(fish.Index, fish.Item, fish.Item3)),
    }.Bind(list => list.Visible = !Data.IsInfoOpen);

    Button Tile(int index, FishpediaFish fish, bool isChosen) => new(() => OnFish?.Invoke(index))
    {
        Id = $"fish{index}",
        Children =
        [
            isChosen ? new Panel { Height = 92, Align = Align.TopBar, Margin = new(-5, -5, -5, 0), Skin = Ring } : null,
            new FishCard(fish.Card) { PictureWidth = 108 },
        ],
    };

    JournalInfo Info() => new JournalInfo(
        new Showcase(new Row
        {
            Gap = Theme.Space.M, Align = Align.Center, AlignItems = Align.Top,
            Children = [Explained(FishState.Unknown, "FP_UNKNOWN"), Explained(FishState.Seen, "FP_SEEN"), Explained(FishState.Caught, "FP_LANDED")],
        }),
        [new Label(new Term("FP_INFO"), Theme.Body.Sized(18)) { Wrap = true, Align = Align.Center }], () => OnInfoButton?.Invoke(false))
        .Bind(panel => panel.Visible = Data.IsInfoOpen);

    /// <summary>The page's own first fish, in each of its states.</summary>
    Column Explained(FishState state, string term) => new()
    {
        Width = 130, AlignItems = Align.Top,
        Children = [new FishCard(Data.Fish[0].Card with { State = state, IsNew = false, Name = "" }) { OnDark = true }, new Label(new Term(term), Theme.Small.OnDark) { Wrap = true, Align = Align.Top }],
    };

    static Row Details(FishpediaFish fish)
    {
        bool known = fish.Card.State != FishState.Unknown, caught = fish.Card.State == FishState.Caught;
        var rarity = Theme.Of(fish.Rarity);
        return new Row
        {
            Id = "details", Height = 172, Padding = Theme.Space.M, Gap = Theme.Space.L, Skin = Theme.Card, AlignItems = Align.Fill,
            Children =
            [
                new Panel
                {
                    Width = 190, Skin = caught ? rarity.Frame : Theme.Well,
                    Child = new Image(fish.Card.Picture) { Margin = 8, Tint = caught ? null : Theme.Night.WithAlpha(170) },
                },
                new Column
                {
                    Grow = 1, Gap = 5,
                    Children =
                    [
                        new Label(known ? fish.Card.Name : "???", Theme.Heading.Sized(25)),
                        caught ? new Label($"<color={rarity.Color}><b>{rarity.Name}</b></color>", Theme.Small.Sized(16))
                            : new Label(new Term(known ? "FP_NOT_CAUGHT" : "FP_NOT_MET"), Theme.Small.Sized(16)),
                        new Spacer(),
                        Fact("scales-fill", "FP_WEIGHT", fish.Weight), Fact("timer-fill", "FP_TIME", fish.Time), Fact("trophy-fill", "FP_SCORE", fish.Score),
                    ],
                },
            ],
        };
    }

    static Row Fact(string sign, string name, string value) => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Image(sign, 22) { Tint = Theme.Sky }, new Label(new Term(name), Theme.Body.Sized(17)) { Grow = 1, Color = Theme.InkSoft },
            new Label(value == "" ? "–" : value, Theme.Strong),
        ],
    };
}
