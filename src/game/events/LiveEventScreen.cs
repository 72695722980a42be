/*
 * Draws a live event: a banner with countdown and double fish, a track of milestones, the ranking,
 * and buttons for prizes and play. LiveEventScreen builds the parts once and feeds the changing
 * ones through Bind, Each and Switch. Steps turns the score into the filled share of each piece of
 * the track, which MilestoneStep draws together with its reward. Ranking checks on every frame
 * whether the player's row is in sight and pins a copy of it to the bottom if not. The views only
 * report presses through their callbacks.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

public enum MilestoneState { Locked, Ready, Collected }

/// <summary>
/// Score is the total needed since the event began, not the distance from the milestone before;
/// Steps works out that distance.
/// </summary>
public sealed record Milestone(int Score, Reward Reward, MilestoneState State);

/// <summary>A fish that counts double for a while; before that, only its shape is known.</summary>
public sealed record DoubleFish(string Name, SKImage Picture, bool HasStarted, double SecondsLeft);

/// <summary>
/// EndsIn goes to a countdown as seconds left. Milestones must be in rising order of score, since
/// Steps and Updated both walk through them from the lowest.
/// </summary>
public sealed record LiveEventData(string Title, string Place, string Spot, SKImage Picture, double EndsIn, int Score)
{
    public IReadOnlyList<Milestone> Milestones { get; init; } = [];
    public IReadOnlyList<RankData> Ranks { get; init; } = [];
    public DoubleFish? Double { get; init; }
}

/// <summary>An event at one spot: points for each catch, rewards on the way, and a race against the others.</summary>
public sealed class LiveEventScreen : View<LiveEventData>
{
    /// <summary>
    /// Set by Track during Build, and needed by Updated, which must therefore come later.
    /// </summary>
    ScrollView track = null!;

    public Action? OnHome { get; set; }
    public Action? OnPlay { get; set; }
    public Action? OnInfo { get; set; }
    public Action? OnPrizes { get; set; }
    public Action<Milestone>? OnCollect { get; set; }
    public Action<RankData>? OnPlayer { get; set; }

    /// <summary>
    /// The callbacks are handed to the buttons as they are at this moment, so they must be assigned
    /// before the screen is built. One that is set later wouldn't reach them.
    /// </summary>
    protected override Element Build() => new ScreenFrame(Data.Title, OnBack, OnHome)
    {
        Content =
        [
            Banner(), Track(), new Ranking { Grow = 1, OnPlayer = OnPlayer }.Bind(ranking => ranking.Update(Data.Ranks)),
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new SecondaryButton("Prizes", OnPrizes) { Id = "prizes", Icon = "trophy", Width = 190, Height = 74 },
                    new PrimaryButton("Fish here", OnPlay) { Id = "play", Grow = 1, Height = 74, TextSize = 32 },
                ],
            },
        ],
    };

    Panel Banner() => new()
    {
        Height = 170,
        Children =
        [
            new Image(Data.Picture) { Fit = Fit.Cover, Radius = Theme.Radius.Card },
            new Column
            {
                Align = Align.TopLeft, Margin = new(14, 12, 0, 0), Gap = 4, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label(Data.Spot, Theme.Display.Sized(34)),
                    new Row
                    {
                        Gap = 10, Children = [new Label(Data.Place, Theme.OnPicture.Sized(19)),
                            new CountdownChip().Bind(chip => chip.SecondsLeft = Data.EndsIn)],
                    },
                ],
            },
            new RoundButton("info-bold", OnInfo, 48, Theme.WhiteButton) { Id = "info", Align = Align.TopRight, Margin = 10 },
            new Panel().Switch(() => Data.Double, Double),
        ],
    };

    /// <summary>
    /// Before the start the picture is tinted to a mere shape and the name is replaced by a
    /// question. The one countdown serves both phases, with "in" before it while the fish is still
    /// to come.
    /// </summary>
    static Element Double(DoubleFish? fish) => fish == null ? new Spacer() : new Row
    {
        Align = Align.BottomBar, Height = 56, Margin = 8, Padding = new(10, 0, 14, 0), Gap = 10, Skin = Theme.Glass with { Radius = 16 },
        Children =
        [
            new Image(fish.Picture) { Width = 76, Height = 46, Tint = fish.HasStarted ? null : Theme.Mist },
            new Label(fish.HasStarted ? fish.Name : "Which fish is it?", Theme.Strong.OnDark) { Grow = 1 },
            new Label("Points ×2", Theme.OnPicture.Sized(20)) { Color = Theme.Amber },
            new Label(fish.HasStarted ? "" : "in", Theme.Small.OnDark) { Visible = !fish.HasStarted },
            new CountdownChip { SecondsLeft = fish.SecondsLeft },
        ],
    };

    /// <summary>
    /// The margin of -14 and the padding of 14 cancel out for the first step, while the track
    /// itself reaches past the content on both sides.
    /// </summary>
    ScrollView Track() => track = new ScrollView
    {
        Id = "milestones", Horizontal = true, Height = 138, Margin = new(-14, 0), Padding = new(14, 8, 14, 0),
        Content = new Row { AlignItems = Align.TopLeft }.Each(() => Steps(), step => new MilestoneStep { Data = step, OnCollect = OnCollect }),
    };

    /// <summary>
    /// Gives each milestone the filled share of its own piece, from 0 to 1. With milestones at 100,
    /// 250 and 500 and a score of 175, the shares are 1, then 75 / 150 = 0.5, then 0, as the clamp
    /// catches the negative value. Scores must rise strictly from above zero, or a piece has no
    /// length to divide by.
    /// </summary>
    IEnumerable<(Milestone, float)> Steps()
    {
        int before = 0;
        foreach (var milestone in Data.Milestones)
        {
            // The cast comes before the division; whole numbers would cut each share down to 0 or
            // more full lengths.
            yield return (milestone, Math.Clamp((Data.Score - before) / (float)(milestone.Score - before), 0, 1));
            before = milestone.Score;
        }
    }

    protected override void Updated()
    {
        // Counts the milestones reached, which is also the index of the next one; a score that
        // exactly equals a milestone has reached it.
        int next = Data.Milestones.TakeWhile(milestone => milestone.Score <= Data.Score).Count();
        // Goes to one and a half steps before the next milestone, so the last one reached stays in
        // sight. With three reached that is 1.5 × 124 = 186, while the next step begins at 3 × 124
        // = 372.
        track.Animate("open", 0.3f, _ => { }).Then(() => track.ScrollTo((next - 1.5f) * MilestoneStep.Length));
    }
}

/// <summary>A reward and the piece of the bar that leads to it.</summary>
public sealed class MilestoneStep : View<(Milestone Milestone, float Progress)>
{
    /// <summary>
    /// The width of a step, from which LiveEventScreen also works out where to scroll. The steps
    /// stand in a row without a gap; adding one would shift that sum.
    /// </summary>
    public const float Length = 124;

    public Action<Milestone>? OnCollect { get; set; }

    protected override Element Build()
    {
        var (milestone, progress) = Data;
        bool ready = milestone.State == MilestoneState.Ready;
        // Only a collected milestone is disabled. A locked one can still be pressed and reaches
        // OnCollect, so the handler has to look at State.
        var tile = new Button(() => OnCollect?.Invoke(milestone))
        {
            Id = $"milestone{milestone.Score}", Align = Align.TopRight, Width = 82, Height = 82,
            Enabled = milestone.State != MilestoneState.Collected,
            Children =
            [
                ready ? new Panel { Margin = -5, Skin = new Skin { Fill = Theme.Green, Radius = 21, Shadow = new(Theme.Green, 14) } } : null,
                new RewardTile(milestone.Reward with { Name = "" }) { Side = 82 },
                ready ? new Badge("Collect") { Color = Theme.Leaf, Align = Align.Top, Margin = new(0, -12, 0, 0) } : null,
                milestone.State == MilestoneState.Collected ? new Image("check-bold", 46) { Tint = Theme.White, Align = Align.Center } : null,
            ],
        };
        // The bar's right margin of -6 lets it run on into the next step, so the pieces look like
        // one bar. The score's plate is as wide as the tile above it and turns green when the
        // piece is full.
        return new Panel
        {
            Width = Length, Height = 124,
            Children =
            [
                new ProgressBar { Height = 16, Value = progress, Align = Align.BottomBar, Margin = new(0, 0, -6, 10), Color = Theme.Leaf },
                new Panel
                {
                    Align = Align.BottomRight, Width = 82, Height = 30, Margin = new(0, 0, 0, 3),
                    Skin = new Skin { Fill = progress >= 1 ? Theme.Leaf : Theme.Deep, Border = Theme.White, BorderWidth = 2.5f, Radius = 15 },
                    Child = new Label($"{milestone.Score:N0}", Theme.OnBar) { Align = Align.Center },
                },
                tile,
            ],
        };
    }
}

/// <summary>A leaderboard that keeps the player's own line in sight.</summary>
public sealed class Ranking : View<IReadOnlyList<RankData>>
{
    /// <summary>
    /// A second row for the player, laid over the bottom of the list. It starts hidden, until the
    /// check on each frame has found whether it is needed.
    /// </summary>
    readonly RankRow own = new() { Align = Align.BottomBar, Height = 60, Visible = false };
    ListView<RankData, RankRow> list = null!;

    public Action<RankData>? OnPlayer { get; set; }

    protected override Element Build()
    {
        // OnPlayer is taken over here and in the list's Prepare, so it has to be set before the
        // ranking is built.
        own.OnTap = OnPlayer;
        own.EveryFrame("follow", _ =>
        {
            // The row must be wholly in sight. In a list 600 high, scrolled to 120, a row from 660
            // to 720 fails, since 720 - 120 isn't below 600, and the pinned copy shows.
            bool inSight = list.Rows.Any(row =>
                row.Visible && row.Data.IsPlayer && row.Frame.Bottom - list.Position < list.Size.Height && row.Frame.Top >= list.Position);
            // The second test is for a board without the player, where the row holds a placeholder
            // instead of his rank.
            own.Visible = !inSight && own.Data.IsPlayer;
            return true;
        });
        return new Panel
        {
            Children =
            [
                list = new ListView<RankData, RankRow>
                {
                    Id = "ranks", RowHeight = 60, Gap = 6, Padding = new(2, 4), Prepare = row => row.OnTap = OnPlayer,
                }
                    .Bind(list => list.Items = Data),
                own.Bind(row => row.Update(Data.FirstOrDefault(rank => rank.IsPlayer) ?? new RankData(0, "", 0))),
            ],
        };
    }
}
