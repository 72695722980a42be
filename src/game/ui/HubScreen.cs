/*
 * Builds the home screen from one HubData and reports presses through four callbacks, without
 * acting on them itself. Build puts the header and two side columns into a panel with a margin,
 * and stacks the trip, the boxes and the navigation at the bottom. Values that change are read
 * from Data inside Bind or Each, while the buttons themselves are made as Build runs. Most buttons
 * come from Menu and share OnOpen, told apart by their id; playing, finishing a trip and the boxes
 * have callbacks of their own.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

/// <summary>
/// Box draws Empty in its own way, and BoxText shows "Open!" for whatever is neither Opening nor
/// Waiting. A new state would therefore look ready unless both are extended.
/// </summary>
public enum BoxState { Empty, Waiting, Opening, Ready }

/// <summary>
/// SecondsLeft is shown only for Waiting and Opening, and Rarity and Picture only for a slot that
/// isn't empty.
/// </summary>
public sealed record BoxSlot(BoxState State, Rarity Rarity = Rarity.Common, double SecondsLeft = 0)
{
    public SKImage? Picture { get; init; }
}

public sealed record TripInfo(string Destination, string Spot, int CastsLeft, int CastsTotal, bool LureIsUseless);

public sealed record HubData(string Player, int Level, float LevelProgress, SKImage? Portrait, int Coins, int Gems)
{
    /// <summary>
    /// Null hides the whole trip column, its lure notice included.
    /// </summary>
    public TripInfo? Trip { get; init; }
    public IReadOnlyList<BoxSlot> Boxes { get; init; } = [];
    public int NewItems { get; init; }
    public int NewJournal { get; init; }
    public int NewMail { get; init; }
    public bool DailyGiftWaits { get; init; }
    /// <summary>
    /// The offer's button is visible only while this is above 0.
    /// </summary>
    public double OfferEndsIn { get; init; }
    public double EventEndsIn { get; init; }
    public double SeasonEndsIn { get; init; }
}

/// <summary>Home: everything is one press away, and the play button is the loudest thing.</summary>
public sealed class HubScreen : View<HubData>
{
    /// <summary>
    /// Has to be set before Build runs: PlayButton hands over the delegate itself, so a later
    /// assignment doesn't reach a button that has been made.
    /// </summary>
    public Action? OnPlay { get; set; }
    /// <summary>
    /// Handed over as Build runs, like OnPlay, so it has to be set before then too.
    /// </summary>
    public Action? OnFinishTrip { get; set; }
    /// <summary>
    /// Gets the slot's position in Data.Boxes, counted from 0, for empty slots as well. It is
    /// looked up at the press, so it may be set after the screen is built.
    /// </summary>
    public Action<int>? OnBox { get; set; }
    /// <summary>Called with the id of the menu button: "store", "gear", "map", "tour", "daily" and so on.</summary>
    public Action<string>? OnOpen { get; set; }

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new Panel { Margin = 14, Children = [Header(), Left(), Right()] },
            new Column { Align = Align.BottomBar, Gap = Theme.Space.M, Children = [Trip(), Boxes(), Navigation()] },
        ],
    };

    /// <summary>
    /// The buy button ignores which currency was pressed: coins and gems both lead to "store". The
    /// portrait's id, "profile", also goes through OnOpen.
    /// </summary>
    Row Header() => new()
    {
        Align = Align.TopBar, Height = 68,
        Children =
        [
            new AvatarChip(() => OnOpen?.Invoke("profile")) { Id = "profile" }
                .Bind(chip => chip.Set(Data.Player, Data.Level, Data.LevelProgress, Data.Portrait)),
            new Spacer(),
            new CurrencyBar { OnBuy = _ => OnOpen?.Invoke("store") }
                .Bind(bar => bar.Amounts = [("coin", Data.Coins), ("gem-stone", Data.Gems)]),
        ],
    };

    /// <summary>
    /// One id serves twice, as the element's Id and as the word that OnOpen gets, so renaming it
    /// changes both. OnOpen is read at the press, and nothing happens while it is null.
    /// </summary>
    MenuButton Menu(string id, string icon, string name) => new(icon, name, () => OnOpen?.Invoke(id)) { Id = id };

    /// <summary>
    /// The daily gift's badge is "!" or an empty text, whereas journal and inbox pass their count
    /// as text, "0" for none.
    /// </summary>
    Column Left() => new()
    {
        Align = Align.TopLeft, Margin = new(0, 92, 0, 0), Gap = Theme.Space.M,
        Children =
        [
            Menu("daily", "tear-off-calendar", "Daily").Bind(button => button.Badge = Data.DailyGiftWaits ? "!" : ""),
            Menu("journal", "green-book", "Journal").Bind(button => button.Badge = $"{Data.NewJournal}"),
            Menu("inbox", "envelope", "Inbox").Bind(button => button.Badge = $"{Data.NewMail}"),
            Menu("settings", "gear", "Settings"),
        ],
    };

    /// <summary>
    /// Only the offer ties its visibility to its time; event and season just pass their seconds on
    /// to the button.
    /// </summary>
    Column Right() => new()
    {
        Align = Align.TopRight, Margin = new(0, 92, 0, 0), Gap = Theme.Space.M,
        Children =
        [
            Menu("offer", "wrapped-gift", "Offer")
                .Bind(button => (button.SecondsLeft, button.Visible) = (Data.OfferEndsIn, Data.OfferEndsIn > 0)),
            Menu("event", "trophy", "Event").Bind(button => button.SecondsLeft = Data.EventEndsIn),
            Menu("season", "crown", "Season").Bind(button => button.SecondsLeft = Data.SeasonEndsIn),
        ],
    };

    /// <summary>
    /// The column is built even when there is no trip, so that it can appear later without a new
    /// Build. That is why the labels reach through a Trip that may be null; the last Bind hides the
    /// column then. With 3 of 10 casts left, the label reads "3/10 casts", all after the 3 in
    /// smaller letters.
    /// </summary>
    Column Trip() => new Column
    {
        Margin = new(14, 0), Gap = Theme.Space.S,
        Children =
        [
            new Chip("warning-fill", "No fish here likes your lure") { IconTint = Theme.Amber, Align = Align.Center }
                .Bind(notice => notice.Visible = Data.Trip is { LureIsUseless: true }),
            new Row
            {
                Height = 64, Padding = new(16, 0, 8, 0), Gap = Theme.Space.M, Skin = Theme.Glass,
                Children =
                [
                    new Image("desert-island", 40),
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Strong.OnDark).Bind(label => label.Text = Data.Trip?.Destination ?? ""),
                            new Label(Theme.Small with { Color = Theme.Mist }).Bind(label => label.Text = Data.Trip?.Spot ?? ""),
                        ],
                    },
                    new Label(Theme.OnPicture)
                        .Bind(label => label.Text = $"{Data.Trip?.CastsLeft}<size=70%>/{Data.Trip?.CastsTotal} casts</size>"),
                    new RoundButton("flag-checkered-fill", OnFinishTrip, 50, Theme.RedButton) { Id = "finishTrip" },
                ],
            },
        ],
    }.Bind(trip => trip.Visible = Data.Trip != null);

    /// <summary>
    /// Index pairs each slot with its position, which Box needs for its id and for OnBox.
    /// </summary>
    Row Boxes() => new Row { Margin = new(14, 0), Gap = Theme.Space.S }.Each(() => Data.Boxes.Index(), box => Box(box.Index, box.Item));

    /// <summary>
    /// The slot is fixed when the button is made, as nothing in here is bound: a slot whose state
    /// has changed needs another call of Box to look different. The third slot gets the id "box2"
    /// and reports 2.
    /// </summary>
    Button Box(int index, BoxSlot box)
    {
        bool empty = box.State == BoxState.Empty;
        return new Button(() => OnBox?.Invoke(index))
        {
            Id = $"box{index}", Grow = 1, Height = 92,
            Skin = empty ? Theme.Glass with { Shadow = default, Radius = 18 } : Theme.Of(box.Rarity).Frame,
            Children =
            [
                empty ? new Image("treasure-chest-fill", 44) { Tint = Theme.Mist.WithAlpha(90), Align = Align.Top, Margin = new(0, 13, 0, 0) }
                    : new Image(box.Picture) { Width = 76, Height = 60, Align = Align.Top, Margin = new(0, 3, 0, 0) },
                empty ? new Label("Empty", Theme.Small) { Color = Theme.Mist, Align = Align.Bottom, Margin = new(0, 0, 0, 10) } : BoxText(box),
            ],
        };
    }

    /// <summary>
    /// A waiting box shows its time as plain text, formatted once, while an opening one gives its
    /// seconds to a CountdownChip. Position and margin are set after the switch, so that all kinds
    /// of text sit at the same height.
    /// </summary>
    static Element BoxText(BoxSlot box)
    {
        Element text = box.State switch
        {
            BoxState.Opening => new CountdownChip { SecondsLeft = box.SecondsLeft },
            BoxState.Waiting => new Label(CountdownChip.Format(box.SecondsLeft), Theme.OnPicture.Sized(18)),
            _ => new Label("Open!", Theme.OnPicture),
        };
        (text.Align, text.Margin) = (Align.Bottom, new(0, 0, 0, 7));
        return text;
    }

    /// <summary>
    /// The glass comes first, to lie behind the buttons, and its negative margins push it past the
    /// sides and the bottom. The panel is 124 high though the glass is only 96: the play button,
    /// 106 high on a row raised by 10, reaches up to 116 and so stands out above the glass.
    /// </summary>
    Panel Navigation() => new()
    {
        Height = 124,
        Children =
        [
            new Panel { Align = Align.BottomBar, Height = 96, Margin = new(-4, 0, -4, -4), Skin = Theme.Glass with { Radius = 0 } },
            new Row
            {
                Align = Align.BottomBar, Margin = new(10, 0, 10, 10), AlignItems = Align.Bottom,
                Children =
                [
                    Menu("store", "convenience-store", "Store"),
                    Menu("gear", "backpack", "Gear").Bind(button => button.Badge = $"{Data.NewItems}"),
                    PlayButton(),
                    Menu("tour", "sports-medal", "Tour"),
                    Menu("map", "world-map", "Map"),
                ],
            },
        ],
    };

    /// <summary>
    /// The negative top margin lets the fishing pole rise 32 above the button's edge, which leaves
    /// room for the large word below it.
    /// </summary>
    Button PlayButton()
    {
        var play = new Button(OnPlay)
        {
            Id = "play", Width = 168, Height = 106, Margin = new(8, 0),
            Skin = Theme.GreenButton with { Radius = 32, Lip = 9, BorderWidth = 4 },
            Children =
            [
                new Image("fishing-pole", 78) { Align = Align.Top, Margin = new(0, -32, 0, 0) },
                new Label("Fish!", Theme.ButtonText(Theme.GreenButton).Sized(42)) { Align = Align.Bottom, Margin = new(0, 0, 0, 10) },
            ],
        };
        play.Pulse(0.03f);
        return play;
    }
}
