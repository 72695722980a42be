using Kestro.Runtime.Boxes;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Home;

/// <summary>A button that leads somewhere.</summary>
/// <param name="SecondsLeft">for a countdown; 0 for none</param>
/// <param name="TimeText">the words before it</param>
/// <param name="OpensAt">the player's level at which the lock goes; 0 for an open door</param>
public sealed record MainMenuDoorData(MainMenuButton Button, string Badge = "", double SecondsLeft = 0, Term? TimeText = null, int OpensAt = 0)
{
    /// <summary>Something behind it would make the player stronger at once.</summary>
    public bool HasBetter { get; init; }
    /// <summary>The player sees it for the first time.</summary>
    public bool IsNew { get; init; }
    /// <summary>What he has just gained for it.</summary>
    public int Gain { get; init; }
}

/// <summary>Where the player is fishing.</summary>
/// <param name="IsUselessLureToSpot">no fish there likes the lure that is on the line</param>
public sealed record TripPanelData(string Destination, string Spot, string CastAmountText, bool IsUselessLureToSpot)
{
    /// <summary>The sky and the fish there; null during the lessons.</summary>
    public MenuSpotInfoData? SpotInfo { get; init; }
    /// <summary>Null if it isn't shown.</summary>
    public FishingSlotsViewData? Score { get; init; }
    /// <summary>Null where nobody counts.</summary>
    public CastsData? Casts { get; init; }
}

public sealed record MainMenuViewData(string Player, int Level, int Xp, int XpNext, SKImage? Portrait)
{
    /// <summary>The first lessons: a trip can't be ended, and its casts aren't counted.</summary>
    public bool IsInFtue { get; init; }
    public Purse Money { get; init; } = Purse.Empty;
    /// <summary>Null while the player is on no trip.</summary>
    public TripPanelData? Trip { get; init; }
    public GearboxSlotsViewData Boxes { get; init; } = new([]);
    public IReadOnlyList<MainMenuDoorData> Doors { get; init; } = [];

    public Action? OnPlayButton { get; init; }
    public Action? OnQuitTripButton { get; init; }
    public Action? OnTripScore { get; init; }
    public Action? OnBackKey { get; init; }
    public Action<MainMenuButton>? OnDoor { get; init; }
}

/// <summary>Home: everything is one press away, and the play button is the loudest thing.</summary>
public sealed class MainMenuView : UIPrefabView<MainMenuViewData>
{
    static readonly Dictionary<MainMenuButton, (string Icon, string Name, UIElementIdentity Identity)> Looks = new()
    {
        [MainMenuButton.DailyLogin] = ("tear-off-calendar", "MM_DAILY", default),
        [MainMenuButton.Journal] = ("green-book", "MM_JOURNAL", UIElementIdentity.MainMenuJournalButton),
        [MainMenuButton.Inbox] = ("envelope", "MM_INBOX", default),
        [MainMenuButton.Settings] = ("gear", "MM_SETTINGS", default),
        [MainMenuButton.Offer] = ("gift", "MM_OFFER", UIElementIdentity.MainMenuOfferButton),
        [MainMenuButton.Event] = ("trophy", "MM_EVENT", UIElementIdentity.EventButton),
        [MainMenuButton.SeasonLeaderboard] = ("crown", "MM_SEASON", default),
        [MainMenuButton.Film] = ("float", "MM_FILM", default),
        [MainMenuButton.Store] = ("stall", "MM_STORE", UIElementIdentity.MainMenuStoreButton),
        [MainMenuButton.Inventory] = ("tackle-box", "MM_GEAR", UIElementIdentity.HomeInventoryButton),
        [MainMenuButton.BattlePass] = ("sports-medal", "MM_TOUR", UIElementIdentity.MainMenuTourButton),
        [MainMenuButton.WorldMap] = ("world-map", "MM_MAP", UIElementIdentity.WorldMapSideButton),
    };

    const float CornerWidth = 420, NameWidth = 270, DockWidth = Stage.Width - 20, Edge = 14, NewDoorsWait = 0.5f;

    Button play = null!;

    public override bool FillsWindow => true;

    public override void OnBackKey() => Data.OnBackKey?.Invoke();

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            Magnifier.AtEdge(Magnifier.OverWorld(Top())), // the world leaves much room there, also in a window that is hardly wide
            new Magnifier { NeededWidth = DockWidth + 2 * (CornerWidth + 2 * Edge), Child = new Panel().Switch(() => Stage!.IsWide, isWide => isWide ? Corners() : Pile()) },
        ],
    };

    Panel Top() => new()
    {
        Margin = Edge,
        Children =
        [
            Header(),
            Side(Align.TopLeft, MainMenuButton.DailyLogin, MainMenuButton.Journal, MainMenuButton.Inbox, MainMenuButton.Settings),
            Side(Align.TopRight, MainMenuButton.Offer, MainMenuButton.Event, MainMenuButton.SeasonLeaderboard, MainMenuButton.Film),
            new Chip("warning-fill") { Id = "useless", IconTint = Theme.Amber, Align = Align.Top, Margin = new(0, 92, 0, 0), Term = "MM_USELESS_LURE" }
                .Bind(notice => notice.Visible = Data.Trip is { IsUselessLureToSpot: true }),
        ],
    };

    Column Pile() => new() { Align = Align.BottomBar, Width = Stage.Width, Gap = Theme.Space.M, Children = [Trip(), Boxes(), Navigation()] };

    /// <summary>In a wide window trip and boxes stand beside the dock: the angler is free.</summary>
    Panel Corners() => new()
    {
        Children =
        [
            Trip().With(trip => (trip.Align, trip.Margin) = (Align.BottomLeft, Edge))
                .Bind(trip => trip.Width = Data.IsInFtue ? NameWidth : CornerWidth), // the lessons show nothing there but where the player is
            Boxes().With(boxes => (boxes.Align, boxes.Width, boxes.Margin) = (Align.BottomRight, CornerWidth, Edge)),
            Navigation().With(dock => (dock.Align, dock.Width, dock.Margin) = (Align.Bottom, DockWidth, new Edges(0, 0, 0, Edge))),
        ],
    };

    Row Header() => new()
    {
        Align = Align.TopBar, Height = 68,
        Children =
        [
            new AvatarChip(() => Data.OnDoor?.Invoke(MainMenuButton.Profile)) { Id = "profile", Identity = (int)UIElementIdentity.PlayerInfo }
                .Bind(chip =>
                {
                    chip.Set(Data.Player, Data.Level, Data.Xp, Data.XpNext, Data.Portrait);
                    chip.Touchable = Data.Doors.Any(door => door.Button == MainMenuButton.Profile);
                }),
            new Spacer(),
            new CurrencyBar { IsBrief = true, Margin = new(Theme.Space.S, 0, 0, 0) }.Bind(bar => bar.Money = Data.Money),
        ],
    };

    /// <summary>A button is there only when something is behind it.</summary>
    MenuButton Door(MainMenuButton door, float width = 86)
    {
        var (icon, name, identity) = Looks[door];
        return new MenuButton(icon, name, () => Data.OnDoor?.Invoke(door)) { Id = $"{door}", Identity = (int)identity, Width = width }.Bind(button =>
        {
            var data = Data.Doors.FirstOrDefault(open => open.Button == door);
            button.Visible = data != null;
            if (data == null) return;
            button.Badge = data.Badge;
            button.HasBetter = data.HasBetter;
            button.SecondsLeft = data.SecondsLeft;
            button.IsLocked = data.OpensAt > 0;
            if (data.Gain > 0) button.ShowGain(data.Gain, after: 2 * NewDoorsWait);
            if (data.IsNew) button.PopIn().After(NewDoorsWait + 0.15f * Data.Doors.TakeWhile(door => door != data).Count(door => door.IsNew));
            button.TimeText = data.OpensAt > 0 ? new("FSV_UNLOCK_AT", data.OpensAt) : data.TimeText ?? "";
        });
    }

    Column Side(Align align, params MainMenuButton[] doors) => new()
    {
        Align = align, Margin = new(-10, 92, -10, 0), Gap = Theme.Space.M, Children = [.. doors.Select(door => Door(door, width: 108))],
    };

    Column Trip() => new Column
    {
        Margin = new(14, 0), Gap = Theme.Space.S,
        Children =
        [
            new FishingSlotsView(() => Data.OnTripScore?.Invoke()) { Id = "tripScore" }
                .Bind(score => (score.Data, score.Align) = (Data.Trip?.Score, Stage!.IsWide ? Align.Right : Align.Left)), // in a tall window the doors on the right reach further down
            new Column
            {
                Skin = Theme.Glass,
                Children =
                [
                    new Row
                    {
                        Height = 64, Padding = new(16, 0, 8, 0), Gap = Theme.Space.M,
                        Children =
                        [
                            new Image("jetty", 40),
                            new Column
                            {
                                Grow = 1,
                                Children =
                                [
                                    new Label(Theme.Strong.OnDark).Bind(label => label.Text = Data.Trip?.Destination ?? ""),
                                    new Label(Theme.Small with { Color = Theme.Mist }).Bind(label => label.Text = Data.Trip?.Spot ?? ""),
                                ],
                            },
                            new Label(Theme.OnPicture) { Id = "casts", Identity = (int)UIElementIdentity.MainMenuCastCountView }
                                .Bind(label => label.Text = Data.IsInFtue ? "" : Data.Trip?.CastAmountText ?? ""),
                            new RoundButton("flag-checkered-fill", () => Data.OnQuitTripButton?.Invoke(), 50, Theme.RedButton) { Id = "quitTrip" }
                                .Bind(button => button.Visible = !Data.IsInFtue),
                        ],
                    },
                    new CastsBar { Height = 9, Margin = new(12, 0, 12, 9) }.Bind(bar => bar.Data = Data.IsInFtue ? null : Data.Trip?.Casts),
                    new Panel { Padding = new(10, 0, 10, 8) }.Switch(() => Data.Trip?.SpotInfo, info => info == null ? new Panel() : new MenuSpotInfo(info))
                        .Bind(panel => panel.Visible = Data.Trip?.SpotInfo != null),
                ],
            },
        ],
    }.Bind(trip => trip.Visible = Data.Trip != null);

    GearboxSlotsView Boxes() => new GearboxSlotsView { Data = Data.Boxes, Margin = new(14, 0) }.Bind(boxes => boxes.Update(Data.Boxes));

    /// <summary>A dock that floats over the shore, in a window of any width. The play button takes all the room that the doors leave.</summary>
    Panel Navigation() => new()
    {
        Height = 124, Margin = new(10, 0, 10, 10),
        Children =
        [
            new Panel { Align = Align.BottomBar, Height = 100, Skin = Theme.Glass with { Radius = Theme.Radius.Sheet } },
            new Row
            {
                Align = Align.BottomBar, Margin = new(8, 0, 8, 10), Gap = 2, AlignItems = Align.Bottom,
                Children = [Door(MainMenuButton.Store), Door(MainMenuButton.Inventory), PlayButton(), Door(MainMenuButton.BattlePass), Door(MainMenuButton.WorldMap)],
            },
        ],
    };

    /// <summary>It breathes, to be pressed. The lessons keep it still while they point at something else.</summary>
    public void SetPlayButtonAnimActive(bool active)
    {
        if (active) play.Pulse(0.03f);
        else play.ScaleTo(1);
    }

    Button PlayButton()
    {
        play = new Button(() => Data.OnPlayButton?.Invoke())
        {
            Id = "play", IsMain = true, Identity = (int)UIElementIdentity.PlayButton, Grow = 1, Height = 106, Margin = new(6, 0),
            Skin = Theme.GreenButton with { Radius = 32, Lip = 9, BorderWidth = 4 },
            Children =
            [
                new Image("fishing-pole", 66) { Align = Align.Top, Margin = new(0, -18, 0, 0) },
                new Label(new Term("MM_FISH"), Theme.ButtonText(Theme.GreenButton).Sized(42)) { Align = Align.Bottom, Margin = new(0, 0, 0, 10) },
            ],
        };
        SetPlayButtonAnimActive(true);
        return play;
    }
}
