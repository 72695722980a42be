/*
 * Shows a leaderboard as a scrolling list or as a podium, both fed with ranks sorted from the best
 * down. The list takes its rows from the bound ranks, with gap lines put in between, while a
 * callback run each frame compares the player's row with the scroll position and shows or hides a
 * copy docked at the bottom. The podium takes at most the first three entries and offers its
 * heights and skins to other callers. A tap in either goes out through OnPlayer.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <summary>A leaderboard that keeps the player's own line in sight. Where ranks are left out, a line says so.</summary>
public sealed class Ranking : View<IReadOnlyList<RankData>>
{
    const float Gap = 6, Tall = 60;

    /// <summary>
    /// A second row for the player, apart from the list's own rows. It starts hidden, and only the
    /// "follow" callback decides when it shows.
    /// </summary>
    readonly RankRow own = new() { Align = Align.BottomBar, Height = Tall, Visible = false };
    ListView<RankData, RankRow> list = null!;

    public Action<RankData>? OnPlayer { get; set; }

    protected override Element Build()
    {
        own.OnTap = OnPlayer;
        own.EveryFrame("follow", _ =>
        {
            // The whole row must lie inside the view. With Position 100 and a height of 400, a row
            // from 430 to 490 ends at 390 and counts, but one from 445 to 505 ends at 405 and
            // doesn't.
            bool inSight = list.Rows.Any(row =>
                row.Visible && row.Data.IsPlayer && row.Frame.Bottom - list.Position < Size.Height && row.Frame.Top >= list.Position);
            own.Visible = !inSight && own.Data.IsPlayer;
            // The list gives up the docked row's height and some space, so that its last ranks
            // don't end up underneath.
            list.Margin = new(0, 0, 0, own.Visible ? Tall + Theme.Space.M : 0);
            return true;
        });
        return new Panel
        {
            Children =
            [
                list = new ListView<RankData, RankRow>
                {
                    Id = "ranks", RowHeight = Tall, Gap = Gap, Padding = new(2, 4), Prepare = row => row.OnTap = OnPlayer,
                }
                    .Bind(list => list.Items = [.. WithGaps(Data)]),
                own.Bind(row => row.Update(Data.FirstOrDefault(rank => rank.IsPlayer) ?? RankData.Gap)),
            ],
        };
    }

    static IEnumerable<RankData> WithGaps(IReadOnlyList<RankData> ranks)
    {
        for (int i = 0; i < ranks.Count; i++)
        {
            // Ranks 3 and 50 side by side get a gap line, since 50 > 4; ties and neighbours don't.
            // The first entry has nothing before it to compare with, so a list that begins at rank
            // 4 opens without one.
            if (i > 0 && ranks[i].Rank > ranks[i - 1].Rank + 1) yield return RankData.Gap;
            yield return ranks[i];
        }
    }
}

/// <summary>The first three of a leaderboard.</summary>
public sealed class Podium : View<IReadOnlyList<RankData>>
{
    public Action<RankData>? OnPlayer { get; set; }

    /// <summary>
    /// Second place stands on the left, the winner in the middle, third on the right. Places beyond
    /// the count drop out: two entries give only 1 and 0.
    /// </summary>
    protected override Element Build() => new Row { Height = 240, AlignItems = Align.Bottom, Gap = 6 }
        .Each(() => new[] { 1, 0, 2 }.Where(place => place < Data.Count).Select(place => (Data[place], place)), step => Step(step.Item1, step.place));

    public static float HeightOf(int place) => place switch { 0 => 106, 1 => 84, _ => 68 };

    public static Skin SkinOf(int place) => new()
    {
        Fill = place switch { 0 => Theme.Gold, 1 => Theme.Of(Rarity.Common).Frame.Fill, _ => Theme.Bronze }, Radius = 16, Border = Theme.White.WithAlpha(150), BorderWidth = 3,
        Shadow = Theme.Card.Shadow,
    };

    /// <summary>
    /// The place counts from 0, the Id from 1: the winner's button is "place1".
    /// </summary>
    Button Step(RankData rank, int place)
    {
        var metal = SkinOf(place);
        return new Button(() => OnPlayer?.Invoke(rank))
        {
            Id = $"place{place + 1}", Grow = 1, Enabled = true,
            Child = new Column
            {
                AlignItems = Align.Top,
                Children =
                [
                    place == 0 ? new Image("crown", 40) { Margin = new(0, 0, 0, -10) } : null,
                    new PlayerFace(place == 0 ? 92 : 76, rank.Face) { Ring = rank.IsPlayer ? Theme.Green : metal.Fill },
                    new Panel
                    {
                        Height = HeightOf(place), Align = Align.TopBar, Margin = new(2, -5, 2, 0), Skin = rank.IsPlayer ? metal with { Border = Theme.Green } : metal,
                        Child = new Column
                        {
                            AlignItems = Align.Center, Margin = new(6, 8, 6, 0), Gap = 2,
                            Children =
                            [
                                new Label(rank.Name, Theme.OnPicture.Sized(18)) { Markup = false, MaxWidth = 136 },
                                new Label($"{rank.Score:N0}", Theme.OnPicture.Sized(18)),
                            ],
                        },
                    },
                ],
            },
        };
    }
}
