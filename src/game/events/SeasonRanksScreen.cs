/*
 * Shows the season's ranks for a chosen fishing spot, or a waiting page when no season is running.
 * The state picks the page; within a running season a second switch picks a loader or the board,
 * so the spots and the countdown stay outside of what a new set of ranks replaces. The board
 * splits the ranks by position, three for the podium and the rest for the list. The screen changes
 * no data itself: taps leave through its callbacks, and new data has to come from its owner.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <summary>
/// Only Running shows ranks. The other two share the waiting page and differ in its content.
/// </summary>
public enum SeasonState { Running, Upcoming, None }

/// <summary>
/// Spot is an index into Spots, counted from 0; if it lies outside, no button is highlighted.
/// SecondsLeft runs to the end of a running season, or to the start of an upcoming one.
/// </summary>
public sealed record SeasonRanksData(string Title, SeasonState State, double SecondsLeft, IReadOnlyList<string> Spots, int Spot)
{
    /// <summary>
    /// Must be sorted with the best first: the position in the list, not the Rank inside an entry,
    /// decides who stands on the podium.
    /// </summary>
    public IReadOnlyList<RankData> Ranks { get; init; } = [];
    /// <summary>
    /// Takes precedence over Ranks: while it is true the loader shows, even if ranks are there.
    /// </summary>
    public bool IsLoading { get; init; }
    /// <summary>
    /// Used only on the page for an upcoming season.
    /// </summary>
    public SKImage? Picture { get; init; }
}

/// <summary>The season's best at each spot: the first three on a podium, the others in a list.</summary>
public sealed class SeasonRanksScreen : View<SeasonRanksData>
{
    public Action? OnHome { get; set; }
    public Action<int>? OnSpot { get; set; }
    public Action? OnPrizes { get; set; }
    public Action? OnInfo { get; set; }
    public Action<RankData>? OnPlayer { get; set; }

    protected override Element Build() => new ScreenFrame("", OnBack, OnHome)
    {
        Corner = new RoundButton("info-bold", OnInfo, 50, Theme.WhiteButton) { Id = "info" },
        Content = [new Panel { Grow = 1 }.Switch(() => Data.State, state => state == SeasonState.Running ? Season() : Waiting(state))],
    }.Bind(frame => frame.Title = Data.Title);

    Column Season() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            Spots(),
            new Panel { Grow = 1 }.Switch(() => (Data.Ranks, Data.IsLoading), board => board.IsLoading ? new Loader() : Board()),
            new Row
            {
                Gap = Theme.Space.M, Height = 64,
                Children =
                [
                    new Image("clock-fill", 26) { Tint = Theme.InkSoft },
                    new Label("Ends in", Theme.Body) { Color = Theme.InkSoft },
                    new CountdownChip().Bind(chip => chip.SecondsLeft = Data.SecondsLeft),
                    new Spacer(),
                    new SecondaryButton("Prizes", OnPrizes) { Id = "prizes", Icon = "trophy", Width = 200, Height = 62 },
                ],
            },
        ],
    };

    /// <summary>
    /// The negative margin lets the strip reach 14 units past the content on both sides, and the
    /// padding of 14 brings the first button back in line. Chosen is part of each item, so a new
    /// Spot changes both the old and the new button's item.
    /// </summary>
    ScrollView Spots() => new()
    {
        Id = "spots", Horizontal = true, Height = 62, Margin = new(-14, 0), Padding = new(14, 2),
        Content = new Row { Gap = Theme.Space.S }
            .Each(() => Data.Spots.Index().Select(spot => (spot.Index, spot.Item, Chosen: spot.Index == Data.Spot)),
                spot => new Button(() => OnSpot?.Invoke(spot.Index))
        {
            Id = $"spot{spot.Index}", Height = 54, Padding = new(18, 0),
            Skin = spot.Chosen ? Theme.BlueButton with { Radius = 18, Lip = 4 } : Theme.Well with { Radius = 18 },
            Child = new Label(spot.Item, Theme.Strong) { Align = Align.Center, Color = spot.Chosen ? Theme.White : Theme.InkSoft },
        }),
    };

    /// <summary>
    /// With three ranks or fewer the list below is empty. It sees only the fourth entry onwards, so
    /// its gap lines are worked out among those alone.
    /// </summary>
    Column Board() => new()
    {
        Gap = Theme.Space.S,
        Children = [Podium(), new Ranking { Grow = 1, OnPlayer = OnPlayer, Data = [.. Data.Ranks.Skip(3)] }],
    };

    /// <summary>
    /// Within this class the name means this method, not the Podium view. It reads the ranks once
    /// for each board, and places without an entry are left out.
    /// </summary>
    Row Podium() => new()
    {
        Height = 240, AlignItems = Align.Bottom, Gap = 6,
        Children = [.. new[] { 1, 0, 2 }.Where(place => place < Data.Ranks.Count).Select(place => Step(Data.Ranks[place], place))],
    };

    /// <summary>
    /// Builds its own step with its own heights and colours: third place is Sunset here, and the
    /// player's step isn't marked. A change to the Podium view's skins doesn't reach it.
    /// </summary>
    Button Step(RankData rank, int place)
    {
        float height = place switch { 0 => 106, 1 => 84, _ => 68 }, face = place == 0 ? 92 : 76;
        Fill metal = place switch { 0 => Theme.Gold, 1 => Theme.Of(Rarity.Common).Frame.Fill, _ => Theme.Sunset };
        return new Button(() => OnPlayer?.Invoke(rank))
        {
            Id = $"place{place + 1}", Grow = 1,
            Child = new Column
            {
                AlignItems = Align.Top,
                Children =
                [
                    place == 0 ? new Image("crown", 40) { Margin = new(0, 0, 0, -10) } : null,
                    new PlayerFace(face, rank.Face) { Ring = metal },
                    new Panel
                    {
                        Width = 152, Height = height, Margin = new(0, -5, 0, 0),
                        Skin = new Skin
                        {
                            Fill = metal, Radius = 16, Border = Theme.White.WithAlpha(150), BorderWidth = 3, Shadow = Theme.Card.Shadow,
                        },
                        Child = new Column
                        {
                            AlignItems = Align.Center, Margin = new(8, 8, 8, 0), Gap = 2,
                            Children =
                            [
                                new Label(rank.Name, Theme.OnPicture.Sized(19)) { Markup = false },
                                new Label($"{rank.Score:N0}", Theme.OnPicture.Sized(18)),
                            ],
                        },
                    },
                ],
            },
        };
    }

    /// <summary>
    /// Running never gets here, because the switch in Build sends it to Season. Whatever isn't None
    /// gets the announcement, and so would a state added later.
    /// </summary>
    Element Waiting(SeasonState state) => state == SeasonState.None
        ? new EmptyState("trophy", "No season right now", "The next one will be announced in your inbox.")
        : new Column
        {
            Gap = Theme.Space.L, AlignItems = new(Place.Center, Place.Center),
            Children =
            [
                new Image(Data.Picture) { Width = 480, Height = 400, Fit = Fit.Cover, Radius = Theme.Radius.Sheet },
                new Label("A new season is coming", Theme.Heading.Sized(30)),
                new Label("Practise now: the same spots will count.", Theme.Body) { Color = Theme.InkSoft, Wrap = true, MaxWidth = 380 },
                new CountdownChip { SecondsLeft = Data.SecondsLeft, Scale = 1.5f, Margin = 12 },
            ],
        };
}
