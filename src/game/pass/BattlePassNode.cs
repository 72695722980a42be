/*
 * Shows one level of the pass as a row: a medal on a vertical track at the left, and a card with
 * the reward at the right. Build creates the elements once, and their bindings read the current
 * model, so new data changes looks and visibility without a new row. PaintPath draws the track by
 * hand, which is why it has to be invalidated when data changes. The node claims nothing itself:
 * taps go out through two callbacks with the model, and the result comes back as a new model.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Pass;

/// <param name="Level">of the season</param>
/// <param name="Reward">what it brings</param>
public sealed record BattlePassNodeModel(int Level, Reward Reward)
{
    /// <summary>For everyone, not only with the premium pass.</summary>
    public bool IsFree { get; init; }

    /// <summary>The player has reached it.</summary>
    public bool IsComplete { get; init; }
    public bool IsClaimed { get; init; }

    /// <summary>Needs the premium pass, which the player doesn't have.</summary>
    public bool IsLocked { get; init; }

    /// <summary>0 to 1: the way from the level before to this one.</summary>
    public float NormalizedProgress { get; init; }

    /// <summary>For the reward after the last level: so many levels lie between two of it. 0 for a level.</summary>
    public int Every { get; init; }

    /// <summary>
    /// Reaching the level isn't enough: a completed premium level stays unready while IsLocked is
    /// set. IsLocked isn't derived from IsFree, so whoever makes the model must keep the two in
    /// agreement.
    /// </summary>
    public bool IsReady => IsComplete && !IsClaimed && !IsLocked;
}

/// <summary>A level on the path, and its reward.</summary>
public sealed class BattlePassNode : View<BattlePassNodeModel>
{
    /// <summary>
    /// A radius of 26 is half the medal's 52, which makes it round. Both skins share radius and
    /// lip, so reaching a level changes only the rest of the look.
    /// </summary>
    static readonly Skin Reached = Theme.GoldButton with { Radius = 26, Lip = 4 }, Waiting = Theme.DarkButton with { Radius = 26, Lip = 4 };

    /// <summary>
    /// Called with the model current at the moment of the tap; while it is null a tap does nothing.
    /// </summary>
    public Action<BattlePassNodeModel>? OnClaimClick { get; set; }
    public Action<BattlePassNodeModel>? OnRewardClick { get; set; }

    /// <summary>
    /// Number and arrows share the medal's middle and exclude each other: Every at 0 shows the
    /// number, above 0 the arrows.
    /// </summary>
    protected override Element Build() => new Row
    {
        Gap = Theme.Space.M, AlignItems = Align.Fill,
        Children =
        [
            new Panel
            {
                // Four wider than the medal on each side; the path is listed first, so the medal
                // lies over it.
                Width = 60,
                Children =
                [
                    new Drawing(PaintPath).Bind(path => path.Invalidate(Change.Paint)),
                    new Panel
                    {
                        Width = 52, Height = 52, Align = Align.Center,
                        Children =
                        [
                            new Label(Theme.OnPicture) { Align = Align.Center, Margin = new(0, 0, 0, 4) }
                                .Bind(label => (label.Text, label.Visible) = ($"{Data.Level}", Data.Every == 0)),
                            new Image("arrows-clockwise-bold", 28)
                            {
                                Tint = Theme.White, Align = Align.Center, Margin = new(0, 0, 0, 4),
                            }.Bind(sign => sign.Visible = Data.Every > 0),
                        ],
                    }.Bind(medal => medal.Skin = Data.IsComplete ? Reached : Waiting),
                ],
            },
            Card(),
        ],
    };

    void PaintPath(SKCanvas canvas, SKSize size)
    {
        // Centred: a width of 60 puts the track from 22 to 38. It reaches one unit past the top
        // and bottom, so the tracks of adjoining rows meet without a seam.
        var track = SKRect.Create(size.Width / 2 - 8, -1, 16, size.Height + 2);
        (Theme.Track with { Radius = 0, Border = default }).Paint(canvas, track);
        // Without progress only the empty track is left, even if IsComplete is set.
        if (Data.NormalizedProgress <= 0) return;
        using var fill = new SKPaint { Color = Theme.Amber };
        // The medal sits at half height, so an unfinished level fills at most to there: at height
        // 100 and progress 0.6 the bar ends at 30. A complete one runs to 101, past the lower edge
        // and on to the next row.
        float end = Data.IsComplete ? size.Height + 1 : size.Height * 0.5f * Data.NormalizedProgress;
        // Three in from each side of the 16 wide track leaves 10. Starting at −2 with a height of
        // end + 2 puts the lower edge exactly at end.
        canvas.DrawRect(SKRect.Create(track.Left + 3, -2, 10, end + 2), fill);
    }

    /// <summary>
    /// The tile gets a copy of the reward with an empty name, because the label beside it shows the
    /// name. IsReady rules out claimed and locked, so the claim button never stands beside the
    /// check or the lock.
    /// </summary>
    Button Card() => new Button(() => OnRewardClick?.Invoke(Data))
    {
        Grow = 1, Margin = new(0, 5), Padding = new(10, 0, 12, 0),
        Child = new Row
        {
            Gap = Theme.Space.M,
            Children =
            [
                new RewardTile { Side = 68 }.Bind(tile => tile.Update(Data.Reward with { Name = "" })),
                new Column
                {
                    Grow = 1, Gap = 2,
                    Children =
                    [
                        new Label(Theme.Heading.Sized(20) with { LineHeight = 1 }) { Wrap = true }.Bind(label => label.Text = Data.Reward.Name),
                        new Row
                        {
                            Gap = 4,
                            Children =
                            [
                                new Image("crown", 18).Bind(crown => crown.Visible = !Data.IsFree),
                                new Label(Theme.Small).Bind(label => label.Term =
                                    Data.Every > 0 ? new Term("BPV_EVERY", Data.Every) : Data.IsFree ? "BPV_FREE" : "BPV_PREMIUM"),
                            ],
                        },
                    ],
                },
                new PrimaryButton("BPV_CLAIM", () => OnClaimClick?.Invoke(Data)) { Width = 116, Height = 54, TextSize = 21, Padding = new(8, 0) }
                    .Bind(button => (button.Id, button.Visible) = ($"claim{Data.Level}", Data.IsReady)),
                new Image("check-bold", 34) { Tint = Theme.Green, Margin = new(0, 0, 10, 0) }.Bind(check => check.Visible = Data.IsClaimed),
                new Image("lock-key-fill", 30) { Tint = Theme.InkSoft, Margin = new(0, 0, 10, 0) }.Bind(image => image.Visible = Data.IsLocked),
            ],
        },
    }.Bind(card =>
    {
        // Follows the model's level, as the claim button's id does: level 12 gives level12 and
        // claim12. Ids stay distinct only while no two nodes share a level.
        card.Id = $"level{Data.Level}";
        card.Skin = Data.IsFree ? Theme.Card : Theme.GoldCard;
        card.Alpha = Data.IsClaimed ? 0.6f : 1;
    });
}
