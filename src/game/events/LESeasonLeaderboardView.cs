/*
 * Draws the season screen in one of three states: a running season with tabs and a board, an
 * upcoming one with its countdown and prizes, or a poster if there is none. Build switches the
 * content by state and by room, and Best switches again between loader, failed read and board.
 * Rows and countdown get their news through Bind, apart from those switches. Presses leave through
 * callbacks, and the open tab changes only when new data arrives with another Spot. Updated then
 * scrolls the tabs to it.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

public enum SeasonState { Running, Upcoming, None }

/// <summary>A tab: the board of a spot.</summary>
/// <param name="Title">the destination, and which of its spots</param>
public sealed record DestinationTitledata(string Title, int Destination, int FishingSpot)
{
    /// <summary>The spot's own.</summary>
    public Term Name { get; init; } = "";
    public SKImage? Picture { get; init; }
}

/// <summary>
/// Spot is an index into Spots: Tabs compares it with each position to mark the open tab, and
/// Updated looks the tab up by it.
/// </summary>
public sealed record LESeasonLeaderboardViewData(Term Title, SeasonState State)
{
    /// <summary>To the end, or to the beginning.</summary>
    public double SecondsLeft { get; init; }
    public IReadOnlyList<DestinationTitledata> Spots { get; init; } = [];
    /// <summary>The tab that is open.</summary>
    public int Spot { get; init; }
    public IReadOnlyList<RankData> Ranks { get; init; } = [];
    public Purse Money { get; init; } = Purse.Empty;
    public bool IsLoading { get; init; }
    /// <summary>The open tab's board couldn't be had.</summary>
    public bool IsUnread { get; init; }
    public SKImage? Picture { get; init; }
    /// <summary>Of a season that is still to come: when it begins, and what there will be to win.</summary>
    public Term Message { get; init; } = "";
    public IReadOnlyList<Prize> Prizes { get; init; } = [];
}

/// <summary>The season's best at each spot: the first three on a podium, the others in a list.</summary>
public sealed class LESeasonLeaderboardView : CompetitionView<LESeasonLeaderboardViewData>
{
    static readonly Skin TabShade = new() { Fill = (Theme.Night.WithAlpha(20), Theme.Night.WithAlpha(190)), Radius = 15 };

    public override bool FillsWindow => true;

    /// <summary>
    /// Set by AllSpots or Spots, whichever was built last, so that Updated scrolls the tabs of the
    /// present layout. There is nothing in it before a running season has been built.
    /// </summary>
    ScrollView tabs = null!;
    /// <summary>
    /// The index that was last scrolled to. It is null at first, so the first update of a running
    /// season scrolls too.
    /// </summary>
    int? shown;

    public Action<DestinationTitledata>? OnDestinationClick { get; set; }
    public Action? OnInfo { get; set; }
    public Action? OnTryAgain { get; set; }

    /// <summary>
    /// Only the state and the room decide which content is built. Ranks and seconds are left out of
    /// that choice, because they change far more often and reach their elements through Bind.
    /// </summary>
    protected override Element Build() => new ScreenFrame("", OnBack, OnHomeButton)
    {
        Corner = new RoundButton("info-bold", () => OnInfo?.Invoke(), 50, Theme.WhiteButton) { Id = "info" },
        Content = [new Panel { Grow = 1 }.Switch(() => (Data.State, HasWideRoom), at => at.State == SeasonState.Running ? Season(at.HasWideRoom) : Waiting(at.State))],
    }.Bind(frame => (frame.Title, frame.Money) = (Data.Title, Data.Money));

    /// <summary>
    /// With wide room the tabs stand in a grid above the footer, and the board goes beside them.
    /// Otherwise all three are stacked, with the tabs in a single strip that scrolls sideways.
    /// </summary>
    Column Season(bool isWide) => new()
    {
        Gap = Theme.Space.M,
        Children = isWide ? [new Spread(new Column { Gap = Theme.Space.M, Children = [AllSpots(), Footer()] }, Best())] : [Spots(), Best(), Footer()],
    };

    /// <summary>
    /// The order of the tests matters. While a board is being read, and after a failed read, Ranks
    /// is empty as well, so testing IsEmpty first would claim that nobody has scored. Empty and
    /// loading gives the loader, empty and unread the retry, and empty alone the poster.
    /// </summary>
    Panel Best() => new Panel { Grow = 1 }.Switch(() => (IsEmpty: Data.Ranks.Count == 0, Data.IsLoading, Data.IsUnread),
        board => board.IsLoading ? new Loader() : board.IsUnread ? Unread() : Board(board.IsEmpty));

    Row Footer() => new()
    {
        Gap = Theme.Space.M, Height = 64,
        Children =
        [
            new Image("clock-fill", 26) { Tint = Theme.InkSoft },
            new Label(new Term("LE_ENDS_IN"), Theme.Body) { Color = Theme.InkSoft },
            new CountdownChip { Id = "time" }.Bind(chip => chip.SecondsLeft = Data.SecondsLeft),
            new Spacer(),
            new SecondaryButton("LE_PRIZES", () => OnRankRewardsEnter?.Invoke()) { Id = "prizes", Icon = "trophy", Width = 200, Height = 62 },
        ],
    };

    /// <summary>Beside the board there is room for all of them.</summary>
    ScrollView AllSpots() => tabs = new() { Id = "spots", Grow = 1, Padding = new(4, 5), Content = Tabs(new Grid { Columns = 2, Gap = Theme.Space.M }, float.NaN, 132) };

    /// <summary>
    /// The margin of -14 lets the strip reach past the content on both sides, and the padding of 14
    /// moves the first tab back in line with the rest. Change the two together.
    /// </summary>
    ScrollView Spots() => tabs = new()
    {
        Id = "spots", Horizontal = true, Height = 92, Margin = new(-14, -6, -14, 0), Padding = new(14, 5), Content = Tabs(new Row { Gap = Theme.Space.S }, 157, 82),
    };

    /// <summary>
    /// Each tab is paired with whether it is chosen. When Spot goes from 2 to 5, just the pairs at
    /// 2 and 5 differ from before.
    /// </summary>
    Container Tabs(Container tabs, float width, float height) =>
        tabs.Each(() => Data.Spots.Index().Select(spot => (spot.Item, IsChosen: spot.Index == Data.Spot)),
            tab => Tab(tab.Item, tab.IsChosen).With(button => (button.Width, button.Height) = (width, height)));

    /// <summary>
    /// Updated finds the tab by this Id, so both must build it alike: destination 12 with spot 0 is
    /// "spot12-0".
    /// </summary>
    Button Tab(DestinationTitledata spot, bool isChosen) => new(() => OnDestinationClick?.Invoke(spot))
    {
        Id = $"spot{spot.Destination}-{spot.FishingSpot}", Skin = isChosen ? Theme.ChosenCard : Theme.CardButton,
        Children =
        [
            new Panel { Margin = new(4, 4, 4, 8), Children = [new Image(spot.Picture) { Fit = Fit.Cover, Radius = 14 }, new Panel { Skin = TabShade }] },
            new Column
            {
                Align = Align.BottomBar, Margin = new(12, 0, 8, 10),
                Children = [new Label(spot.Name, Theme.OnPicture.Sized(19)), new Label(spot.Title, Theme.Tiny.OnDark)],
            },
        ],
    };

    /// <summary>It stays where it was scrolled to when there are news.</summary>
    Element Board(bool isEmpty) => isEmpty
        ? Poster("SLB_EMPTY_TITLE", "SLB_EMPTY")
        : new Column
        {
            Gap = Theme.Space.S,
            Children =
            [
                new Podium { Data = [], OnPlayer = OnPlayer }.Bind(podium => podium.Update([.. Data.Ranks.Take(3)])),
                new Ranking { Grow = 1, OnPlayer = OnPlayer, Data = [] }.Bind(ranking => ranking.Update([.. Data.Ranks.Skip(3)])),
            ],
        };

    EmptyState Unread() => new("crown", "SLB_UNREAD_TITLE", "SLB_UNREAD", new SecondaryButton("UI_TRY_AGAIN", () => OnTryAgain?.Invoke()) { Id = "tryAgain" });

    /// <summary>
    /// The values for the next season are handed over when this is built, not through Bind.
    /// </summary>
    Column Waiting(SeasonState state) => state == SeasonState.None ? Poster("SLB_NONE_TITLE", "SLB_NONE")
        : new NextCompetition(Data.Picture, Data.SecondsLeft, "SLB_SOON", Data.Message, Data.Prizes)
        {
            OnReward = reward => OnReward?.Invoke(reward), OnAllPrizes = () => OnRankRewardsEnter?.Invoke(),
        };

    /// <summary>
    /// With a picture, that becomes the scene and the icon stays blank; without one, the trophy
    /// fills in.
    /// </summary>
    EmptyState Poster(Term title, Term text) => new(Data.Picture == null ? new Image("trophy") : new Image(), title, text) { Scene = Data.Picture };

    /// <summary>The open tab is in sight.</summary>
    protected override void Updated()
    {
        // Outside a running season there may be no tabs to scroll, and if the tab is unchanged,
        // the player's own scrolling is left alone.
        if (Data.State != SeasonState.Running || shown == Data.Spot) return;
        shown = Data.Spot;
        // The animation does nothing but wait. Data is read again afterwards, so if another tab
        // was opened meanwhile, the scrolling goes to that one.
        tabs.Animate("open", 0.15f, _ => { }).Then(() =>
        {
            if (tabs.Find($"spot{Data.Spots[Data.Spot].Destination}-{Data.Spots[Data.Spot].FishingSpot}") is { } tab) tabs.ScrollTo(tab);
        });
    }
}
