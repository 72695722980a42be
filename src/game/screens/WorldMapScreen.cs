/*
 * Shows a draggable map with a pin for each destination and a panel about the selected one. Pins
 * and arrows only report an index through OnSelect; the selection itself lives in Data. When Data
 * changes, the bound parts refresh and Updated glides the map to the selected place. Dragging and
 * gliding both pass their offset through Inside, which keeps the map within its limits.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>
/// Pin, Status and the enter button each switch on this. Locked falls into the default branch of
/// the first two, while the button's default covers Open and Closed, so a new state needs a look at
/// all three.
/// </summary>
public enum PlaceState { Open, Fishing, Closed, Locked }

/// <param name="Id">the destination's id</param>
/// <param name="Name">as shown to the player</param>
/// <param name="At">its place on the map picture, as a fraction of its size</param>
/// <param name="State">what the player can do there</param>
/// <param name="RecommendedScore">the gear score that makes fishing there fair</param>
public sealed record Destination(string Id, string Name, SKPoint At, PlaceState State, int RecommendedScore)
{
    public SKImage? Picture { get; init; }
    public IReadOnlyList<FishCardData> Fish { get; init; } = [];
    /// <summary>
    /// Seconds for the countdown chip, which is visible only while the state is Closed.
    /// </summary>
    public double ReopensIn { get; init; }
    /// <summary>
    /// Becomes the text of the disabled enter button when the place is Locked.
    /// </summary>
    public string LockText { get; init; } = "";
    public bool HasEvent { get; init; }
}

/// <summary>
/// Places must not be empty and Selected must be a valid index: Current indexes unchecked, and Step
/// divides by the count.
/// </summary>
public sealed record WorldMapData(IReadOnlyList<Destination> Places, int Selected, int GearScore, SKImage Map, int Coins, int Gems)
{
    public Destination Current => Places[Selected];
}

/// <summary>The sea with all destinations, and a panel about the chosen one within thumb's reach.</summary>
public sealed class WorldMapScreen : View<WorldMapData>
{
    /// <summary>
    /// Pins, centring and limits all compute with the map size, so it has to match the size the map
    /// panel gets. PanelHeight also places the arrows and sets how far up the map can go.
    /// </summary>
    const float MapWidth = 1080, MapHeight = 1400, PanelHeight = 384;

    static readonly Skin TopShade = new() { Fill = (Theme.Night.WithAlpha(150), Theme.Night.WithAlpha(0)) };

    Panel map = null!;

    public Action? OnHome { get; set; }
    public Action<int>? OnSelect { get; set; }
    public Action<Destination>? OnEnter { get; set; }

    /// <summary>
    /// The shade over the top is not touchable, so a drag that starts on it isn't taken by it. The
    /// drag handler adds each movement to the map's present offset.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Children =
        [
            new DragArea { OnMove = by => MoveMap(map.Offset + by), Child = Map() },
            new Panel { Height = 120, Align = Align.TopBar, Touchable = false, Skin = TopShade },
            new SafeArea
            {
                Children =
                [
                    new ScreenHeader(OnBack, OnHome)
                        .Bind(header => header.Money = [("coin", Data.Coins), ("gem-stone", Data.Gems)]),
                    Details(),
                    Arrow("previous", "caret-left-bold", Align.BottomLeft, -1),
                    Arrow("next", "caret-right-bold", Align.BottomRight, 1),
                ],
            },
        ],
    };

    /// <summary>
    /// The pins are children of the map panel, so they move along with its offset and need no
    /// update during a drag.
    /// </summary>
    Panel Map() => map = new Panel
    {
        Width = MapWidth, Height = MapHeight, Align = Align.TopLeft,
        Children = [new Image(Data.Map) { Fit = Fit.Stretch }, Pins()],
    };

    Panel Pins() => new Panel().Each(() => Data.Places.Index(), place => Pin(place.Index, place.Item));

    Button Pin(int index, Destination place)
    {
        // The state is read when the pin is made; only the enlarged head of the selected pin is
        // bound to Data.
        var (icon, skin) = place.State switch
        {
            PlaceState.Open => ("anchor-fill", Theme.BlueButton),
            PlaceState.Fishing => ("fish-fill", Theme.GreenButton),
            PlaceState.Closed => ("clock-fill", Theme.GoldButton),
            _ => ("lock-key-fill", Theme.DarkButton),
        };
        // Half the button's size is taken off so that its centre lies on the place: At (0.5, 0.5)
        // is the point (540, 700) and gives the margins 465 and 648.
        return new Button(() => OnSelect?.Invoke(index))
        {
            Id = $"pin{place.Id}", Width = 150, Height = 104, Align = Align.TopLeft,
            Margin = new(place.At.X * MapWidth - 75, place.At.Y * MapHeight - 52, 0, 0),
            Children =
            [
                new IconPlate(icon, 66, skin with { Radius = 33 }) { Tint = Theme.White, Align = Align.Top }
                    .Bind(head => head.Scale = Data.Selected == index ? 1.25f : 1),
                place.HasEvent ? new Image("trophy", 34) { Align = Align.Top, Margin = new(58, -6, 0, 0) } : null,
                new Label(place.Name, Theme.OnPicture.Sized(20)) { Align = Align.Bottom },
            ],
        };
    }

    /// <summary>
    /// Blocks stops touches on the panel from reaching the map behind it.
    /// </summary>
    Column Details() => new()
    {
        Align = Align.BottomBar, Height = PanelHeight, Margin = new(12, 0, 12, 12), Padding = new(18, 16), Gap = Theme.Space.M,
        Skin = Theme.Sheet, Blocks = true,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M, Height = 108,
                Children =
                [
                    new Image { Width = 148, Height = 108, Fit = Fit.Cover, Radius = 18 }
                        .Bind(image => image.Source = Data.Current.Picture),
                    new Column
                    {
                        Grow = 1, Gap = 6,
                        Children =
                        [
                            new Label(Theme.Heading.Sized(30)).Bind(label => label.Text = Data.Current.Name),
                            Status(),
                            Score(),
                        ],
                    },
                ],
            },
            new Label("Your lure's power against the fish here", Theme.Small),
            new ScrollView
            {
                Horizontal = true, Height = 112, Margin = new(-18, 0), Padding = new(18, 4),
                Content = new Row { Gap = Theme.Space.M, AlignItems = Align.TopLeft }.Each(() => Data.Current.Fish, fish => new FishCard(fish)),
            },
            new Spacer(),
            new PrimaryButton("", () => OnEnter?.Invoke(Data.Current)) { Id = "enter" }.Bind(button =>
                (button.Text, button.Enabled, button.Icon) = Data.Current.State switch
                {
                    PlaceState.Fishing => ("Back to the trip", true, null),
                    PlaceState.Locked => (Data.Current.LockText, false, "locked"),
                    _ => ("Choose a spot", true, null),
                }),
        ],
    };

    /// <summary>
    /// The bottom margin is 384 + 28 = 412. The panel with its own margin of 12 ends at 396, which
    /// leaves the arrow 16 above it.
    /// </summary>
    RoundButton Arrow(string id, string sign, Align align, int step) =>
        new(sign, () => Step(step), 62, Theme.WhiteButton) { Id = id, Align = align, Margin = new(16, 0, 16, PanelHeight + 28) };

    Row Status() => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Label(Theme.Strong.Sized(17)).Bind(label => (label.Text, label.Color) = Data.Current.State switch
            {
                PlaceState.Open => ("Open", Theme.Green),
                PlaceState.Fishing => ("You fish here", Theme.Green),
                PlaceState.Closed => ("Resting", Theme.Coral),
                _ => ("Locked", Theme.InkSoft),
            }),
            new CountdownChip()
                .Bind(chip => (chip.SecondsLeft, chip.Visible) = (Data.Current.ReopensIn, Data.Current.State == PlaceState.Closed)),
        ],
    };

    Row Score() => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Image("barbell-fill", 20) { Tint = Theme.InkSoft },
            new Label(Theme.Body.Sized(17)).Bind(label =>
            {
                int wanted = Data.Current.RecommendedScore;
                // Reaching the wanted score exactly already counts as enough and shows green.
                var color = Data.GearScore >= wanted ? Theme.Green : Theme.Red;
                label.Text = $"Gear score <b><color={color}>{Data.GearScore}</color></b> <size=85%>/ {wanted}</size>";
            }),
        ],
    };

    /// <summary>
    /// Wraps around at both ends. Adding the count first keeps the remainder from going negative:
    /// with 5 places, 0 - 1 + 5 gives 4, and 4 + 1 + 5 = 10 gives 0.
    /// </summary>
    void Step(int by) => OnSelect?.Invoke((Data.Selected + by + Data.Places.Count) % Data.Places.Count);

    /// <summary>
    /// Runs on each update, so new data also brings a map the player has dragged away back to the
    /// selected place.
    /// </summary>
    protected override void Updated()
    {
        // The offset that puts the place in the middle of the stage's width and 330 from the top.
        // With a stage 540 wide, At.X = 0.5 gives 270 - 540 = -270, while At.X = 0.1 gives 162,
        // which Inside cuts to 0.
        var target = new SKPoint(Stage.Width / 2 - Data.Current.At.X * MapWidth, 330 - Data.Current.At.Y * MapHeight);
        map.MoveTo(Inside(target), Theme.Time.Slow, Theme.Ease.InOut);
    }

    /// <summary>
    /// Sets the offset at once, without easing, so that the map keeps up with the finger.
    /// </summary>
    void MoveMap(SKPoint offset) => map.Offset = Inside(offset);

    /// <summary>
    /// An offset of 0 shows the left or top edge, and the lower limits show the opposite ones.
    /// Vertically the limit is 960 - 384 - 1400 = -824, where the map's bottom edge lies at 576.
    /// Math.Clamp throws if the minimum exceeds the maximum, so the stage must not be wider than
    /// MapWidth.
    /// </summary>
    SKPoint Inside(SKPoint offset) => new(
        Math.Clamp(offset.X, Stage.Width - MapWidth, 0),
        Math.Clamp(offset.Y, 960 - PanelHeight - MapHeight, 0));
}
