using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

public enum SeasonState { Running, Upcoming, None }

/// <summary>A tab: the board of a spot.</summary>
public sealed record DestinationTitledata(string Title, int Destination, int FishingSpot);

public sealed record LESeasonLeaderboardViewData(Term Title, SeasonState State)
{
    /// <summary>To the end, or to the beginning.</summary>
    public double SecondsLeft { get; init; }
    public IReadOnlyList<DestinationTitledata> Spots { get; init; } = [];
    /// <summary>The tab that is open.</summary>
    public int Spot { get; init; }
    public IReadOnlyList<RankData> Ranks { get; init; } = [];
    public IReadOnlyList<(string Currency, int Amount)> Money { get; init; } = [];
    public bool IsLoading { get; init; }
    public SKImage? Picture { get; init; }
    public Term Message { get; init; } = "";
}

/// <summary>The season's best at each spot: the first three on a podium, the others in a list.</summary>
public sealed class LESeasonLeaderboardView : CompetitionView<LESeasonLeaderboardViewData>
{
    const float TabGap = Theme.Space.S;

    ScrollView tabs = null!;
    int? shown;

    public Action<DestinationTitledata>? OnDestinationClick { get; set; }
    public Action? OnInfo { get; set; }

    protected override Element Build() => new ScreenFrame("", () => OnBackButton?.Invoke(), () => OnHomeButton?.Invoke())
    {
        Corner = new RoundButton("info-bold", () => OnInfo?.Invoke(), 50, Theme.WhiteButton) { Id = "info" },
        Content = [new Panel { Grow = 1 }.Switch(() => Data.State, state => state == SeasonState.Running ? Season() : Waiting(state))],
    }.Bind(frame => (frame.Title, frame.Money) = (Data.Title, Data.Money));

    Column Season() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            Spots(),
            new Panel { Grow = 1 }.Switch(() => (IsEmpty: Data.Ranks.Count == 0, Data.IsLoading), board => board.IsLoading ? new Loader() : Board(board.IsEmpty)),
            new Row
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
            },
        ],
    };

    ScrollView Spots() => tabs = new()
    {
        Id = "spots", Horizontal = true, Height = 62, Margin = new(-14, 0), Padding = new(14, 2),
        Content = new Row { Gap = TabGap }.Each(() => Data.Spots.Index().Select(spot => (spot.Index, spot.Item, Chosen: spot.Index == Data.Spot)),
            spot => new Button(() => OnDestinationClick?.Invoke(spot.Item))
            {
                Id = $"spot{spot.Item.Destination}-{spot.Item.FishingSpot}", Height = 54, Padding = new(18, 0),
                Skin = spot.Chosen ? Theme.BlueButton with { Radius = 18, Lip = 4 } : Theme.Well with { Radius = 18 },
                Child = new Label(spot.Item.Title, Theme.Strong) { Align = Align.Center, Color = spot.Chosen ? Theme.White : Theme.InkSoft },
            }),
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

    Element Waiting(SeasonState state) => state == SeasonState.None
        ? Poster("SLB_NONE_TITLE", "SLB_NONE")
        : Poster("SLB_SOON", Data.Message, new CountdownChip { SecondsLeft = Data.SecondsLeft, Scale = 1.3f, Margin = 12 });

    EmptyState Poster(Term title, Term text, Element? wayOut = null) =>
        new(Data.Picture == null ? new Image("trophy") : new Image(), title, text, wayOut) { Scene = Data.Picture };

    /// <summary>The open tab is in sight.</summary>
    protected override void Updated()
    {
        if (Data.State != SeasonState.Running || shown == Data.Spot) return;
        shown = Data.Spot;
        tabs.Animate("open", 0.15f, _ => { }).Then(() =>
        {
            if (tabs.Find($"spot{Data.Spots[Data.Spot].Destination}-{Data.Spots[Data.Spot].FishingSpot}") is { } tab) tabs.ScrollTo(tab);
        });
    }
}
