/*
 * Draws the fish page of the journal from a FishpediaViewData and passes clicks on through its
 * Action properties, so whoever owns the view decides what changes. Build lays out the tree; the
 * Bind and Switch callbacks read Data for what may change later. A banner for the spot stands
 * above a panel in which the fish grid and the info panel take turns, and the chosen fish has a
 * part of its own. That part is a Portrait in a wide room and a flat Details otherwise, both fed
 * by NameOf, StateOf and Facts. Data.Spot and Data.Selected are used as plain indices, so both
 * lists need entries and both indices must be in range.
 */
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
    /// <summary>
    /// Text ready to show, like the score. Left empty, it appears as a dash, see Fact.
    /// </summary>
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
    /// <summary>
    /// The info panel takes the place of the fish grid. In a narrow room the details of the chosen
    /// fish give way as well.
    /// </summary>
    public bool IsInfoOpen { get; init; }
}

/// <summary>All fish of a spot: question marks, silhouettes and friends.</summary>
public sealed class FishpediaView : UIPrefabView<FishpediaViewData>
{
    /// <summary>
    /// A filled shape, not an outline: Tile puts it before the card in its children and lets it
    /// stick out, so the rim is what remains to be seen.
    /// </summary>
    static readonly Skin Ring = new() { Fill = Theme.Green, Radius = 22, Shadow = new(Theme.Green, 12) };

    /// <summary>
    /// Kept as a field because OnBackKey has to know whether the list is open.
    /// </summary>
    readonly DropDownController spots = new() { Id = "spots" };

    public override bool FillsWindow => true;

    public Action? OnClose { get; set; }
    /// <summary>
    /// Gets the index in Data.Spots, not the index of a spot within its place.
    /// </summary>
    public Action<int>? DestiantionDropAction { get; set; }
    /// <summary>
    /// Gets a direction, -1 or 1. Finding the spot that lies there is left to the listener.
    /// </summary>
    public Action<int>? OnStep { get; set; }
    /// <summary>
    /// Gets the index in Data.Fish.
    /// </summary>
    public Action<int>? OnFish { get; set; }
    /// <summary>
    /// Gets the state that is wanted, not a mere toggle: the info button sends the opposite of the
    /// present state, while the back key and the panel's own button send false.
    /// </summary>
    public Action<bool>? OnInfoButton { get; set; }

    public override void OnBackKey()
    {
        // Back undoes one layer at a time. With the list and the info panel both open, the first
        // press closes the list, the second the panel, and the third leaves the page.
        if (spots.IsOpen) spots.Close();
        else if (Data.IsInfoOpen) OnInfoButton?.Invoke(false);
        else OnClose?.Invoke();
    }

    /// <summary>
    /// Fish and Info share one panel and have opposite visibility, so one of them shows at a time.
    /// The choice of layout depends on the fish and the room together, so a change of the window's
    /// width can swap Details for Portrait while the fish stays the same.
    /// </summary>
    protected override Element Build() =>
        new JournalPage(new(new Column { Grow = 1, Gap = Theme.Space.M, Children = [Spot(), new Panel { Grow = 1, Children = [Fish(), Info()] }] },
            new Panel().Switch(() => (Fish: Data.Fish[Data.Selected], HasWideRoom), chosen => chosen.HasWideRoom ? Portrait(chosen.Fish) : Details(chosen.Fish))
                .Bind(details => details.Visible = HasWideRoom || !Data.IsInfoOpen)));

    /// <summary>
    /// Picture, name and meter are children of the drop-down and so part of what opens it. Arrows,
    /// badge and info button are its siblings in the outer panel, which keeps their clicks apart
    /// from it.
    /// </summary>
    Panel Spot()
    {
        // The lambda looks up the action when a spot is chosen, so the action may be set after the
        // tree is built.
        spots.OnChange = spot => DestiantionDropAction?.Invoke(spot);
        // The tuple assigns from left to right: the options are in place before the value that
        // points into them.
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
                        // Seen fish don't count. With 3 of 12 caught the meter stands at 0.25 and
                        // its text gets 3 and 12. Without the cast to float the division would
                        // give 0 until the last fish is caught.
                        int caught = Data.Fish.Count(fish => fish.Card.State == FishState.Caught);
                        meter.Value = caught / (float)Data.Fish.Count;
                        meter.Term = new("FP_CAUGHT", caught, Data.Fish.Count);
                    }),
                ],
            },
        ];
        return new Panel
        {
            Children =
            [
                spots,
                Arrow("previous", "caret-left-bold", -1, Align.Left), Arrow("next", "caret-right-bold", 1, Align.Right),
                new Badge { Id = "new", Align = Align.TopRight, Margin = new(0, -8, -4, 0) }.Bind(badge => badge.Text = $"{Data.NewFish}"),
                new RoundButton("info-bold", () => OnInfoButton?.Invoke(!Data.IsInfoOpen), 40, Theme.WhiteButton) { Id = "info", Align = Align.TopLeft, Margin = 8 },
            ],
        }.BindToWindow(banner => banner.Height = HasWideRoom ? 216 : 150);
    }

    RoundButton Arrow(string id, string sign, int step, Align align) => new(sign, () => OnStep?.Invoke(step), 54, Theme.WhiteButton)
    {
        Id = id, Align = align, Margin = new(10, 0),
    };

    /// <summary>
    /// The tuple carries all that a tile depends on: index, fish, whether it is chosen, and the
    /// picture width of 124 or 108.
    /// </summary>
    ScrollView Fish() => new ScrollView
    {
        Id = "fish", Padding = new(4, 10),
        Content = new Grid { Columns = 4, Gap = Theme.Space.M }
            .Each(() => Data.Fish.Index().Select(fish => (fish.Index, fish.Item, fish.Index == Data.Selected, HasWideRoom ? 124 : 108)),
                fish => Tile(fish.Index, fish.Item, fish.Item3, fish.Item4)),
    }.Bind(list => list.Visible = !Data.IsInfoOpen);

    /// <summary>
    /// The ring reaches 5 beyond the card at the top and the sides. Of the 10 added to its height,
    /// 5 make up for that lift and 5 show below. A width of 124 gives 94 + 10 = 104, a width of 108
    /// gives 82 + 10 = 92.
    /// </summary>
    Button Tile(int index, FishpediaFish fish, bool isChosen, float width) => new(() => OnFish?.Invoke(index))
    {
        Id = $"fish{index}",
        Children =
        [
            isChosen ? new Panel { Height = MathF.Round(width * 0.76f) + 10, Align = Align.TopBar, Margin = new(-5, -5, -5, 0), Skin = Ring } : null,
            new FishCard(fish.Card) { PictureWidth = width, HasLongName = true },
        ],
    };

    /// <summary>
    /// The three samples are made from the first fish while the tree is built, not in a Bind, so
    /// they don't follow a later change of spot. Each is a copy with its own state and no name; the
    /// fish in Data stays as it is.
    /// </summary>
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
        Children =
        [
            new FishCard(Data.Fish[0].Card with { State = state, IsNew = false, Name = "" }) { OnDark = true },
            new Label(new Term(term), Theme.Small.OnDark) { Wrap = true, Align = Align.Top },
        ],
    };

    /// <summary>The fish has a page of its own.</summary>
    static Column Portrait(FishpediaFish fish)
    {
        // Rarity holds its default value until there is a catch, so it is passed on for a caught
        // fish alone. Any other gets the dark tint over its picture.
        bool isCaught = fish.Card.State == FishState.Caught;
        return new()
        {
            Id = "details", Gap = Theme.Space.M,
            Children =
            [
                new Showcase(new Image(fish.Card.Picture) { Tint = isCaught ? null : Theme.Night.WithAlpha(170) },
                    new Column
                    {
                        Padding = new(20, 14), Gap = 2, Children =
                        [
                            new Label(NameOf(fish), Theme.OnPicture.Sized(30)), new Label(StateOf(fish, onDark: true), Theme.Strong) { Color = Theme.Mist },
                        ],
                    })
                    { Grow = 1, Room = new(30, 70, 30, 30), Reach = 340, Rarity = isCaught ? fish.Rarity : default },
                new Column { Padding = new(20, 14), Gap = 10, Skin = Theme.Card, Children = [.. Facts(fish)] },
            ],
        };
    }

    /// <summary>
    /// A fish that was seen has its real name here, though its picture is still dark.
    /// </summary>
    static Term NameOf(FishpediaFish fish) => fish.Card.State == FishState.Unknown ? "???" : fish.Card.Name;

    /// <summary>
    /// The last arm serves caught fish and names their rarity. The flag onDark tells which ground
    /// the coloured name stands on: Portrait writes on the picture, Details on a card.
    /// </summary>
    static Term StateOf(FishpediaFish fish, bool onDark) => fish.Card.State switch
    {
        FishState.Unknown => new("FP_NOT_MET"), FishState.Seen => new("FP_NOT_CAUGHT"), _ => Theme.Of(fish.Rarity).ColouredName(onDark),
    };

    /// <summary>
    /// The same three rows in each state, so the layout doesn't change with the fish; missing
    /// values become dashes.
    /// </summary>
    static Row[] Facts(FishpediaFish fish) =>
        [Fact("scales-fill", "FP_WEIGHT", fish.Weight), Fact("timer-fill", "FP_TIME", fish.Time), Fact("trophy-fill", "FP_SCORE", fish.Score)];

    static Row Details(FishpediaFish fish)
    {
        bool caught = fish.Card.State == FishState.Caught;
        return new Row
        {
            Id = "details", Height = 172, Padding = Theme.Space.M, Gap = Theme.Space.L, Skin = Theme.Card, AlignItems = Align.Fill,
            Children =
            [
                new Panel
                {
                    // The frame shows the rarity of a caught fish; before that a neutral skin
                    // stands in, since the rarity isn't known yet.
                    Width = 190, Skin = caught ? Theme.Of(fish.Rarity).Frame : Theme.Well,
                    Child = new Image(fish.Card.Picture) { Margin = 8, Tint = caught ? null : Theme.Night.WithAlpha(170) },
                },
                new Column
                {
                    Grow = 1, Gap = 5,
                    Children =
                    [
                        new Label(NameOf(fish), Theme.Heading.Sized(25)), new Label(StateOf(fish, onDark: false), Theme.Small.Sized(16)), new Spacer(), .. Facts(fish),
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// The name is a key to translate, the value is finished text.
    /// </summary>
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
