/*
 * Draws the fish journal for one fishing spot: a header with picture and progress, a grid of fish
 * cards, and the details of the selected fish below. The screen keeps no state of its own; the
 * selection is a position in FishBookData.Fish. Presses on tiles, arrows and the spot go out
 * through the actions, and their owner answers with new data. How much is revealed about a fish
 * depends on its card's state: unknown, seen or caught.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Quests;

/// <summary>
/// The records here are texts ready to show. An empty one means there is none yet, and Fact turns
/// it into a dash.
/// </summary>
public sealed record FishEntry(FishCardData Card)
{
    /// <summary>
    /// Only shown once the fish is caught; until then Details leaves name and colour of the rarity
    /// out.
    /// </summary>
    public Rarity Rarity { get; init; }
    /// <summary>Empty: never weighed.</summary>
    public string BestWeight { get; init; } = "";
    public string BestTime { get; init; } = "";
    public int Caught { get; init; }
}

/// <summary>
/// Fish must hold at least one entry and Selected must lie within it, since Chosen reads
/// Fish[Selected] without a check.
/// </summary>
public sealed record FishBookData(string Place, string Spot, SKImage Picture, IReadOnlyList<FishEntry> Fish, int Selected)
{
    public int Page { get; init; }
    public int Pages { get; init; } = 1;
    /// <summary>New entries at other spots.</summary>
    public int NewElsewhere { get; init; }
    public string LockText { get; init; } = "";
}

/// <summary>All fish of a spot: question marks, silhouettes and friends.</summary>
public sealed class FishBookScreen : View<FishBookData>
{
    /// <summary>
    /// Drawn by Tile around the selected card, slightly larger than the card itself.
    /// </summary>
    static readonly Skin Ring = new() { Fill = Theme.Green, Radius = 22, Shadow = new(Theme.Green, 12) };

    /// <summary>
    /// OnHome, OnSection and OnChooseSpot are handed over as values during Build, so they must be
    /// set before it; a later change wouldn't reach the buttons. OnStep and OnFish are looked up at
    /// each press.
    /// </summary>
    public Action? OnHome { get; set; }
    public Action<string>? OnSection { get; set; }
    /// <summary>
    /// Gets -1 for the previous spot and 1 for the next. What happens at either end is up to the
    /// listener, as both arrows are always offered.
    /// </summary>
    public Action<int>? OnStep { get; set; }
    public Action? OnChooseSpot { get; set; }
    /// <summary>
    /// Gets the position in Data.Fish, the same count that Selected uses.
    /// </summary>
    public Action<int>? OnFish { get; set; }

    protected override Element Build() => new ScreenFrame("Journal", OnBack, OnHome)
    {
        Content = [new JournalTabs("fish") { OnSelect = OnSection }, Spot(), Fish(), Chosen()],
    };

    /// <summary>
    /// The picture is one large button for choosing a spot, and the arrows are its siblings, not
    /// its children, so each has its own press. The meter's cast to float matters: 3 caught of 12
    /// gives 0.25, where whole numbers would give 0.
    /// </summary>
    Panel Spot() => new()
    {
        Height = 150,
        Children =
        [
            new Button(OnChooseSpot)
            {
                Id = "spots",
                Children =
                [
                    new Image { Fit = Fit.Cover, Radius = Theme.Radius.Card }.Bind(image => image.Source = Data.Picture),
                    new Column
                    {
                        Align = Align.Bottom, Margin = new(0, 0, 0, 10), AlignItems = Align.Top, Width = 330,
                        Children =
                        [
                            new Label(Theme.Display.Sized(32)).Bind(label => label.Text = Data.Spot),
                            new Label(Theme.OnPicture.Sized(17)).Bind(label => label.Text = Data.Place),
                            new Meter { Width = 260, Margin = new(0, 4, 0, 0), Color = Theme.Leaf }
                                .Bind(meter => (meter.Value, meter.Text) = (Caught / (float)Data.Fish.Count,
                                    $"{Caught} of {Data.Fish.Count} caught")),
                        ],
                    },
                ],
            },
            new RoundButton("caret-left-bold", () => OnStep?.Invoke(-1), 54, Theme.WhiteButton)
            {
                Id = "previous", Align = Align.Left, Margin = new(10, 0),
            },
            new RoundButton("caret-right-bold", () => OnStep?.Invoke(1), 54, Theme.WhiteButton)
            {
                Id = "next", Align = Align.Right, Margin = new(10, 0),
            },
            new Badge { Align = Align.Right, Margin = new(0, 0, 4, 50) }.Bind(badge => badge.Text = $"{Data.NewElsewhere}"),
        ],
    };

    /// <summary>
    /// Counts anew at each read, so the meter's value and its text come from the same list. Fish
    /// that were merely seen don't count.
    /// </summary>
    int Caught => Data.Fish.Count(fish => fish.Card.State == FishState.Caught);

    /// <summary>
    /// Each tile's data carries its position, the entry and whether it is selected. With Selected =
    /// 2 the third is (2, fish, true), so a new selection changes the data of the old tile and of
    /// the new one.
    /// </summary>
    ScrollView Fish() => new()
    {
        Id = "fish", Grow = 1, Padding = new(4, 10),
        Content = new Grid { Columns = 4, Gap = Theme.Space.M }
            .Each(() => Data.Fish.Index().Select(fish => (fish.Index, fish.Item, fish.Index == Data.Selected)),
                fish => Tile(fish.Index, fish.Item, fish.Item3)),
    };

    /// <summary>
    /// The ring stands before the card among the children, and its negative margins let it reach 5
    /// beyond the card at the top and the sides.
    /// </summary>
    Button Tile(int index, FishEntry fish, bool chosen) => new(() => OnFish?.Invoke(index))
    {
        Id = $"fish{index}",
        Children =
        [
            chosen ? new Panel { Height = 92, Align = Align.TopBar, Margin = new(-5, -5, -5, 0), Skin = Ring } : null,
            new FishCard(fish.Card) { PictureWidth = 108 },
        ],
    };

    /// <summary>
    /// The panel's content follows the selected entry and is made by Details.
    /// </summary>
    Panel Chosen() => new Panel().Switch(() => Data.Fish[Data.Selected], Details);

    static Row Details(FishEntry fish)
    {
        // Two flags for three stages, as caught implies known. Unknown shows question marks and a
        // hint, seen adds the name, caught adds rarity and count.
        bool known = fish.Card.State != FishState.Unknown, caught = fish.Card.State == FishState.Caught;
        var rarity = Theme.Of(fish.Rarity);
        return new Row
        {
            Height = 178, Padding = Theme.Space.M, Gap = Theme.Space.L, Skin = Theme.Card, AlignItems = Align.Fill,
            Children =
            [
                new Panel
                {
                    // Seen and unknown fish look alike here: a dark tint makes the picture a
                    // silhouette, and the plain well doesn't betray the rarity.
                    Width = 196, Skin = caught ? rarity.Frame : Theme.Well,
                    Child = new Image(fish.Card.Picture) { Margin = 8, Tint = caught ? null : Theme.Night.WithAlpha(170) },
                },
                new Column
                {
                    Grow = 1, Gap = 5,
                    Children =
                    [
                        new Label(known ? fish.Card.Name : "???", Theme.Heading.Sized(26)),
                        new Label(caught ? $"<color={rarity.Color}><b>{rarity.Name}</b></color>" : known ? "Seen, not caught yet"
                            : "Keep fishing to meet it", Theme.Small.Sized(16)),
                        new Spacer(),
                        Fact("scales-fill", "Heaviest", fish.BestWeight), Fact("timer-fill", "Fastest", fish.BestTime),
                        Fact("fish-fill", "Caught", caught ? $"{fish.Caught}" : ""),
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// Callers pass an empty value for what isn't known. Details does so with the count of a fish
    /// that wasn't caught, which shows a dash and not a zero.
    /// </summary>
    static Row Fact(string sign, string name, string value) => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Image(sign, 22) { Tint = Theme.Sky }, new Label(name, Theme.Body.Sized(17)) { Grow = 1, Color = Theme.InkSoft },
            new Label(value == "" ? "–" : value, Theme.Strong),
        ],
    };
}
