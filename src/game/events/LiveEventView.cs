/*
 * Draws the live event screen from one LiveEventViewData record and reports presses through
 * callbacks. Build chooses between three contents: the notice for when no event runs, the panel
 * that tells what is on, and the race with its board. Lambdas given to Bind copy Data into
 * elements that already exist, while builders such as Double and NoEvent read their values at the
 * moment they are called. TimedPoster and NextCompetition are parts that take plain values and
 * don't know the view, and Covering gives the competition pictures here the same crop and corners.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

public enum LiveEventPanel { Event, Leaderboard }

/// <summary>A fish that counts double for a while; before that, only its shape is known.</summary>
/// <param name="SecondsLeft">until it begins, or until it is over</param>
public sealed record DoubleFish(Term Name, SKImage? Picture, bool HasStarted, double SecondsLeft);

/// <param name="Title">of the event, or what stands in its place while none runs</param>
public sealed record LiveEventViewData(Term Title, LiveEventPanel Panel, SKImage? Picture)
{
    /// <summary>
    /// True by default, so the data of a running event can leave it out. Data for the time without
    /// an event has to set it to false, or Build would go by Panel and show an event that isn't
    /// there.
    /// </summary>
    public bool IsRunning { get; init; } = true;
    public Term Description { get; init; } = "";
    /// <summary>The destination, and the spot there.</summary>
    public Term Place { get; init; } = "";
    public Term Spot { get; init; } = "";
    public SKImage? SpotPicture { get; init; }
    /// <summary>Seconds to the end, or while no event runs, to the next one.</summary>
    public double SecondsLeft { get; init; }
    /// <summary>
    /// An int, though the event's own count can be larger: the controller caps it at int.MaxValue
    /// before it gets here.
    /// </summary>
    public int Score { get; init; }
    /// <summary>
    /// Null while no fish is announced or counts double. The first panel then hides its strip, and
    /// the banner of the race gets an empty one.
    /// </summary>
    public DoubleFish? Double { get; init; }
    /// <summary>
    /// Has to come in rising order of score. OwnScore takes the first one above the player's score
    /// as the next goal, and the first panel takes the end of the list as the highest rewards.
    /// </summary>
    public IReadOnlyList<Milestone> Milestones { get; init; } = [];
    /// <summary>
    /// While this is empty, Board shows an EmptyState in place of the Ranking.
    /// </summary>
    public IReadOnlyList<RankData> Ranks { get; init; } = [];
    /// <summary>Of an event that is still to come.</summary>
    public IReadOnlyList<Prize> Prizes { get; init; } = [];
    public Purse Money { get; init; } = Purse.Empty;
}

/// <summary>
/// An event at one spot. Its first panel tells what is on; behind it lies the race: points for each catch, rewards on the way, and the others on the board.
/// </summary>
public sealed class LiveEventView : CompetitionView<LiveEventViewData>
{
    /// <summary>So many of the prizes on the way have room on the first panel.</summary>
    const int MostTiles = 5;

    public override bool FillsWindow => true;

    /// <summary>
    /// This callback and those below it are called from lambdas with a null check, so they are
    /// looked up at the press: they may be set after the elements are built, and a missing one
    /// makes the press do nothing.
    /// </summary>
    public Action? OnEnterButton { get; set; }
    public Action? OnPlayButton { get; set; }
    public Action? OnLeaderboardInfo { get; set; }
    public Action? OnMilestoneInfo { get; set; }
    public Action? On2XFishInfo { get; set; }
    /// <summary>
    /// Called when the countdown on the double fish runs out. The record in Data is then out of
    /// date, so the owner has to supply new data; the controller does it with Refresh, which picks
    /// the fish and its time window again.
    /// </summary>
    public Action? On2XFishEnd { get; set; }
    /// <summary>
    /// Also gets the pressed element, so that the controller can put a tooltip beside it.
    /// </summary>
    public Action<Milestone, Element>? OnMilestone { get; set; }

    /// <summary>
    /// The key of the switch is the panel while an event runs and null otherwise. LiveEventPanel
    /// has two values, both with an arm of their own, so null is what ends in the last arm. OnBack
    /// and OnHomeButton are handed to the frame directly, not through a lambda, so they need their
    /// values before this runs.
    /// </summary>
    protected override Element Build() => new ScreenFrame("", OnBack, OnHomeButton)
    {
        Content =
        [
            new Panel { Grow = 1 }.Switch(() => Data.IsRunning ? (LiveEventPanel?)Data.Panel : null, panel => panel switch
            {
                LiveEventPanel.Event => EventPanel(),
                LiveEventPanel.Leaderboard => LeaderboardPanel(),
                _ => NoEvent(),
            }),
        ],
    }.Bind(frame => (frame.Title, frame.Money) = (Data.Title, Data.Money));

    // ---- what is on

    Spread EventPanel() => new(WhatIsOn(), WhatItBrings()) { TallGap = 14 };

    /// <summary>
    /// Poster, description and the card of the spot. The texts and pictures are bound, so new data
    /// changes them in place; the pictures may be null.
    /// </summary>
    Column WhatIsOn() => new()
    {
        Grow = 1, Gap = 14,
        Children =
        [
            new TimedPoster("LE_ACTIVE_FOR") { Grow = 1 }.Bind(poster => (poster.Picture, poster.SecondsLeft) = (Data.Picture, Data.SecondsLeft)),
            new Label(Theme.Body.Sized(21)) { Wrap = true, Align = Align.Center, MaxWidth = 440 }.Bind(label => label.Term = Data.Description),
            new Row
            {
                Height = 104, Padding = new(12, 0, 18, 4), Gap = Theme.Space.L, Skin = Theme.Card,
                Children =
                [
                    new Image { Width = 124, Height = 80, Fit = Fit.Cover, Radius = Theme.Radius.Small }.Bind(image => image.Source = Data.SpotPicture),
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Small) { Color = Theme.InkSoft }.Bind(label => label.Term = Data.Place),
                            new Label(Theme.Heading) { Id = "spot" }.Bind(label => label.Term = Data.Spot),
                        ],
                    },
                    new Image("compass", 46),
                ],
            },
        ],
    };

    /// <summary>
    /// TakeLast keeps the highest rewards and their order: of eight milestones the fourth to the
    /// eighth are shown, of three all three. The strip for the double fish has a fixed height, so
    /// it is also made invisible when there is no fish; otherwise its 60 would stay as a gap.
    /// </summary>
    Column WhatItBrings() => new()
    {
        Gap = 14,
        Children =
        [
            new Panel { Height = 60 }.Switch(() => Data.Double, fish => Double(fish)).Bind(room => room.Visible = Data.Double != null),
            new SectionHeader("LE_INFO_MILESTONES_TITLE") { Margin = new(0, -4) },
            new Row { Gap = Theme.Space.M, AlignItems = Align.Center, Align = Align.Top }
                .Each(() => Data.Milestones.TakeLast(MostTiles), milestone => new RewardButton(milestone.Reward, 84, reward => OnReward?.Invoke(reward))),
            Podium(), Spread.Air(),
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new SecondaryButton("LE_PRIZES", () => OnRankRewardsEnter?.Invoke()) { Id = "prizes", Icon = "trophy", Width = 190 },
                    new PrimaryButton("LE_ENTER", () => OnEnterButton?.Invoke()) { Id = "enter", Grow = 1 },
                ],
            },
        ],
    };

    /// <summary>What the best win, where there is room to say it at once.</summary>
    Panel Podium() => new Panel().Switch(() => Data.Prizes, prizes => new Column
    {
        Gap = Theme.Space.M, Children = [new SectionHeader("LE_PRIZES"), new PrizePodium(prizes, reward => OnReward?.Invoke(reward))],
    }).Bind(podium => podium.Visible = HasWideRoom && Data.Prizes.Count > 0);

    /// <summary>What comes next, and what there will be to win.</summary>
    Column NoEvent() => Data.SecondsLeft <= 0 ? new EmptyState("trophy", "LE_NONE_TITLE", "LE_NONE") { Host = "announcer-worried" }
        : new NextCompetition(Data.Picture, Data.SecondsLeft, "LE_SOON", Data.Description, Data.Prizes)
        {
            OnReward = reward => OnReward?.Invoke(reward), OnAllPrizes = () => OnRankRewardsEnter?.Invoke(),
        };

    // ---- the race

    Spread LeaderboardPanel() => new(OwnRace(), Board());

    /// <summary>
    /// The track gets score and milestones in one record through Update, because its progress bars
    /// and its scroll position are worked out from both together.
    /// </summary>
    Column OwnRace() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            Banner(), OwnScore(), new MilestoneTrack { OnMilestone = (milestone, at) => OnMilestone?.Invoke(milestone, at), OnReward = reward => OnReward?.Invoke(reward) }
                .Bind(track => track.Update(new(Data.Score, Data.Milestones))),
        ],
    };

    /// <summary>
    /// The key only tells whether there are ranks at all; the rows themselves reach the Ranking
    /// through Update. OnPlayer is tested while the Ranking is being built, and a missing one is
    /// passed on as null instead of as a handler that does nothing. It therefore has to be set
    /// before then.
    /// </summary>
    Column Board() => new()
    {
        Grow = 1, Gap = Theme.Space.M,
        Children =
        [
            new Panel { Grow = 1 }.Switch(() => Data.Ranks.Count > 0, hasRanks => hasRanks
                ? new Ranking { OnPlayer = OnPlayer == null ? null : player => OnPlayer(player) }.Bind(ranking => ranking.Update(Data.Ranks))
                : new EmptyState("trophy", "SLB_EMPTY_TITLE", "LE_EMPTY_BOARD") { IsSmall = true }),
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new SecondaryButton("LE_PRIZES", () => OnRankRewardsEnter?.Invoke()) { Id = "prizes", Icon = "trophy", Width = 190 },
                    new PrimaryButton("LE_PLAY", () => OnPlayButton?.Invoke()) { Id = "play", Grow = 1 },
                ],
            },
        ],
    };

    /// <summary>
    /// The picture comes first among the children, so that texts, button and fish strip lie over
    /// it. The size depends on the window: with wide room the height is NaN and the banner grows,
    /// otherwise it is fixed at 160 and doesn't grow.
    /// </summary>
    Panel Banner() => new Panel
    {
        Children =
        [
            new Image().Bind(poster => poster.Source = Data.Picture).Covering(),
            new Column
            {
                Align = Align.TopLeft, Margin = new(14, 10, 0, 0), Gap = 4, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label(Theme.Display.Sized(32)).Bind(label => label.Term = Data.Spot),
                    new Row
                    {
                        Gap = 10,
                        Children =
                        [
                            new Label(Theme.OnPicture.Sized(19)).Bind(label => label.Term = Data.Place),
                            new CountdownChip { Id = "time" }.Bind(chip => chip.SecondsLeft = Data.SecondsLeft),
                        ],
                    },
                ],
            },
            new RoundButton("info-bold", () => OnLeaderboardInfo?.Invoke(), 48, Theme.WhiteButton) { Id = "info", Align = Align.TopRight, Margin = 10 },
            new Panel { Align = Align.BottomBar, Height = 56, Margin = 8 }.Switch(() => Data.Double, fish => Double(fish)),
        ],
    }.BindToWindow(banner => (banner.Height, banner.Grow) = HasWideRoom ? (float.NaN, 1) : (160, 0));

    /// <summary>
    /// Without a fish this is an empty panel that takes no touches. Before the start the picture is
    /// tinted, "LE_WHICH_FISH" stands in for the name and "LE_IN" comes before the time; with 90
    /// seconds left, the chip then counts the 90 seconds to the start. Once started, name and
    /// picture are shown plainly and the same chip counts to the end. It gets its seconds once, on
    /// being built, so a new time needs a new call.
    /// </summary>
    Element Double(DoubleFish? fish) => fish == null ? new Panel { Touchable = false } : new Button(() => On2XFishInfo?.Invoke())
    {
        Id = "double", Skin = Theme.Glass with { Radius = 16 },
        Child = new Row
        {
            Padding = new(10, 0, 14, 0), Gap = 10,
            Children =
            [
                new Image(fish.Picture) { Width = 76, Height = 46, Tint = fish.HasStarted ? null : Theme.Mist },
                new Label(fish.HasStarted ? fish.Name : "LE_WHICH_FISH", Theme.Strong.OnDark) { Grow = 1 },
                new Label(new Term("LE_DOUBLE"), Theme.OnPicture.Sized(20)) { Color = Theme.Amber },
                fish.HasStarted ? null : new Label(new Term("LE_IN"), Theme.Small.OnDark),
                new CountdownChip { SecondsLeft = fish.SecondsLeft, OnEnd = () => On2XFishEnd?.Invoke() },
            ],
        },
    };

    /// <summary>
    /// The next goal is the first milestone with a score strictly above the player's. With
    /// milestones at 100, 250 and 500 and a score of 250, that is 500, and 250 are still to go. If
    /// none is higher, "LE_ALL_REACHED" is shown, which is also the case for an empty list.
    /// </summary>
    Row OwnScore() => new()
    {
        Height = 32, Gap = Theme.Space.S,
        Children =
        [
            new IconAmount("glowing-star", "", Theme.Heading.Sized(24)) { Id = "score" }.Bind(score => score.Text = $"{Data.Score:N0}"),
            new Label(Theme.Small) { Grow = 1, Color = Theme.InkSoft }.Bind(label => label.Term =
                Data.Milestones.FirstOrDefault(milestone => milestone.Score > Data.Score) is { } next ? new Term("LE_TO_GO", $"{next.Score - Data.Score:N0}") : "LE_ALL_REACHED"),
            new RoundButton("question-bold", () => OnMilestoneInfo?.Invoke(), 32, Theme.WhiteButton) { Id = "milestoneInfo" },
        ],
    };
}

/// <summary>The picture of a competition, and how long it is still on or still to come.</summary>
public sealed class TimedPoster : Panel
{
    /// <summary>
    /// Kept as a field, as is the countdown, because the setters below change it after the
    /// constructor has built the row around it.
    /// </summary>
    readonly Image picture = new Image().Covering();
    readonly CountdownChip time = new() { Id = "time" };

    /// <param name="words">stand before the time</param>
    public TimedPoster(Term words)
    {
        // The fill lies behind the picture and gives the card a face while Picture is null.
        Skin = new Skin { Fill = Theme.Wave, Radius = Theme.Radius.Card, Shadow = Theme.Card.Shadow };
        Children =
        [
            picture,
            new Row
            {
                Align = Align.BottomLeft, Margin = 12, Height = 40, Padding = new(14, 0, 8, 0), Gap = Theme.Space.S, Skin = Theme.Glass with { Radius = 20 },
                Children = [new Label(words, Theme.Strong.OnDark), time],
            },
        ];
    }

    public SKImage? Picture { set => picture.Source = value; }
    public double SecondsLeft { set => time.SecondsLeft = value; }
}

/// <summary>An event or a season that is still to come: its picture, when it begins, and what the best will win.</summary>
public sealed class NextCompetition : Column
{
    /// <summary>
    /// Takes picture, time, texts and prizes as they are now and binds none of them to later data;
    /// only the podium is made anew by the window binding, since its size depends on HasWideRoom.
    /// </summary>
    public NextCompetition(SKImage? picture, double secondsLeft, Term title, Term text, IReadOnlyList<Prize> prizes)
    {
        Children =
        [
            new Spread(new Column
            {
                Grow = 1, Gap = Theme.Space.M,
                Children =
                [
                    new TimedPoster("LE_STARTS_IN") { Grow = 1, Picture = picture, SecondsLeft = secondsLeft },
                    new Label(title, Theme.Heading.Sized(28)) { Align = Align.Top },
                    new Label(text, Theme.Small) { Align = Align.Top, Wrap = true, MaxWidth = 440 },
                ],
            }, new Column
            {
                Gap = Theme.Space.M,
                Children =
                [
                    Spread.Air(),
                    new SectionHeader("LE_PRIZES"),
                    new Panel().BindToWindow(room => room.Child = new PrizePodium(prizes, reward => OnReward?.Invoke(reward), isLarge: room.HasWideRoom)),
                    Spread.Air(),
                    new SecondaryButton("SLB_ALL_PRIZES", () => OnAllPrizes?.Invoke()) { Id = "prizes", Icon = "trophy" },
                ],
            }),
        ];
    }

    /// <summary>
    /// An init property gets its value after the constructor has run. That is why the constructor
    /// wraps it, and OnAllPrizes too, in lambdas: read directly there, both would still be null.
    /// </summary>
    public Action<Reward>? OnReward { get; init; }
    public Action? OnAllPrizes { get; init; }
}

static class PosterExtensions
{
    /// <summary>Fills a card with a competition's picture. Its fish swims to the right, and a narrow card still shows the head.</summary>
    public static Image Covering(this Image picture)
    {
        (picture.Fit, picture.CropX, picture.Radius) = (Fit.Cover, 0.9f, Theme.Radius.Card);
        // Hands back the same image, so that the call can stand inside a field initializer or a
        // list of children.
        return picture;
    }
}
