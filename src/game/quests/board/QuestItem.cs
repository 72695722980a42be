/*
 * Shows one quest as a card and reports claims, swaps and the end of its time by the quest's id.
 * Build lays the card out, and the Bind callbacks fill it from Data, where the state picks between
 * swap button, claim button and verdict. Updated plays the entrance of a new quest. HeightOf tells
 * the height from the data alone, so it has to change together with the layout in Build.
 */
using Kestro.Core;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Quests;

/// <param name="Bonus">of the streak, while it is still news</param>
public sealed record QuestItemReward(string Icon, int Amount, int Bonus = 0);

/// <summary>A fish that a quest names.</summary>
public sealed record QuestItemFish(SKImage Picture, bool IsCaught);

/// <summary>
/// Count and Target are sums over the objectives when QuestCards makes this, so the card shows one
/// meter however many objectives there are.
/// </summary>
public sealed record QuestItemData(string Id, SKImage Picture, string Title, string Text, int Count, int Target, QuestState State)
{
    public IReadOnlyList<QuestItemReward> Rewards { get; init; } = [];
    public IReadOnlyList<QuestItemFish> Fishes { get; init; } = [];
    /// <summary>
    /// In seconds; QuestCards takes it from the quest's remaining time.
    /// </summary>
    public double EndsIn { get; init; }
    /// <summary>
    /// The allowed swaps less those used, which QuestCards doesn't cap at zero; the button needs it
    /// above zero.
    /// </summary>
    public int RefreshesLeft { get; init; }
    /// <summary>Waiting for the server: another quest or the reward.</summary>
    public bool IsBusy { get; init; }
    /// <summary>It has just taken another one's place.</summary>
    public bool IsNew { get; init; }
}

/// <summary>A quest with its progress, its rewards and the one thing to do about it.</summary>
public sealed class QuestItem : View<QuestItemData>
{
    /// <summary>
    /// WholeHeight is the card without the fish row. FishHeight is used both by HeightOf and by the
    /// row itself, which keeps the two in step.
    /// </summary>
    const float WholeHeight = 166, FishHeight = 46;

    static readonly Skin Ready = Theme.Card with { Border = Theme.Green, BorderWidth = 4 };
    static readonly Skin Hollow = Theme.Well with { Radius = 13 };

    /// <summary>
    /// The id at the last update, which keeps the entrance from playing again for the same quest.
    /// </summary>
    string shown = "";

    /// <summary>
    /// The actions are looked up when they are needed, so they may be set after Build; without a
    /// handler nothing happens.
    /// </summary>
    public Action<string>? OnClaim { get; set; }
    public Action<string>? OnRefresh { get; set; }
    /// <summary>
    /// Called when the countdown chip ends, with the id of the quest that the card holds at that
    /// moment.
    /// </summary>
    public Action<string>? OnExpire { get; set; }

    /// <summary>
    /// The fish row is one more child of the column, so it costs its own height and one more gap:
    /// 166 + 46 + Theme.Space.S.
    /// </summary>
    public static float HeightOf(QuestItemData quest) => quest.Fishes.Count > 0 ? WholeHeight + FishHeight + Theme.Space.S : WholeHeight;

    /// <summary>
    /// Compares by the order of the enum's members: Ongoing and whatever stands before it count as
    /// open. A member put in or moved there changes the countdown, the meter's colour and the swap
    /// button.
    /// </summary>
    bool IsOpen => Data.State <= QuestState.Ongoing;

    protected override void Updated()
    {
        // IsNew may still be set when the same quest is updated again, for instance as it becomes
        // busy. The id then equals the one remembered, and nothing pops in. The id has to be
        // stored after this test, or the entrance would never play.
        if (Data.IsNew && shown != Data.Id) this.PopIn();
        shown = Data.Id;
    }

    /// <summary>
    /// The fish row is hidden when the quest names no fish, which is the same condition by which
    /// HeightOf leaves out its height.
    /// </summary>
    protected override Element Build() => new Column
    {
        Padding = new(14, 12), Gap = Theme.Space.S,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M, Height = 60,
                Children =
                [
                    new Panel { Width = 64, Skin = Hollow, Child = new Image { Margin = -3 }.Bind(image => image.Source = Data.Picture) },
                    new Column
                    {
                        Grow = 1, Gap = 2,
                        Children =
                        [
                            new Row
                            {
                                Gap = Theme.Space.S, Height = 28,
                                Children =
                                [
                                    new Label(Theme.Heading.Sized(20)) { Id = "text", Grow = 1 }.Bind(label => label.Text = Data.Text),
                                    new CountdownChip { OnEnd = () => OnExpire?.Invoke(Data.Id) }
                                        .Bind(chip => (chip.SecondsLeft, chip.Visible) = (Data.EndsIn, IsOpen)),
                                ],
                            },
                            new Label(Theme.Small.Sized(15)) { Id = "title" }.Bind(label => label.Text = Data.Title),
                        ],
                    },
                ],
            },
            new Row { Gap = 6, Height = FishHeight }.Each(() => Data.Fishes, Fish).Bind(row => row.Visible = Data.Fishes.Count > 0),
            new Meter { Id = "progress" }.Bind(meter =>
            {
                meter.Color = IsOpen ? Theme.Gold : Theme.Leaf;
                // Capped once more for data whose sum exceeds the target: 12 of 10 fills the meter
                // like 10 of 10.
                meter.Set(Math.Min(Data.Count, Data.Target), Data.Target);
            }),
            new Row
            {
                Gap = 14, Height = 48,
                Children = [new Row { Gap = 14, Grow = 1 }.Each(() => Data.Rewards, Reward), Swap(), Claim(), Verdict()],
            },
        ],
    }.Bind(card =>
    {
        // Both properties are assigned in every state, so a card that goes from Completed to Done
        // drops the green border and fades.
        card.Skin = Data.State == QuestState.Completed ? Ready : Theme.Card;
        card.Alpha = Data.State is QuestState.Done or QuestState.Failed ? 0.6f : 1;
    });

    /// <summary>
    /// A fish not yet caught is darkened by a half-transparent tint; a caught one has no tint and
    /// gets a check in the corner.
    /// </summary>
    static Panel Fish(QuestItemFish fish) => new()
    {
        Width = 62, Skin = Hollow,
        Children =
        [
            new Image(fish.Picture) { Margin = 4, Tint = fish.IsCaught ? null : Theme.Night.WithAlpha(150) },
            fish.IsCaught ? new IconPlate("check-bold", 20, Theme.GreenButton with { Radius = 10, Lip = 0 }) { Tint = Theme.White, Align = Align.BottomRight } : null,
        ],
    };

    /// <summary>
    /// The green number comes on top of the first: 100 and +20 mean 120 in all. Once the streak is
    /// no longer news, QuestCards puts the whole sum into Amount and leaves Bonus at zero.
    /// </summary>
    static Row Reward(QuestItemReward reward) => new()
    {
        Gap = 3,
        Children =
        [
            new IconAmount(reward.Icon, $"{reward.Amount:N0}"),
            reward.Bonus > 0 ? new Label($"+{reward.Bonus:N0}", Theme.Strong.Sized(16)) { Color = Theme.Green } : null,
        ],
    };

    /// <summary>
    /// The label gets a term with the number of swaps left as its argument, not finished text.
    /// Swapping needs an open quest, a swap left and no request under way.
    /// </summary>
    Button Swap() => new Button(() => OnRefresh?.Invoke(Data.Id))
    {
        Height = 46, Padding = new(12, 0, 14, 5), Skin = Theme.WhiteButton with { Radius = 16, Lip = 4 },
        Child = new Row
        {
            Gap = 6, AlignItems = Align.Center,
            Children =
            [
                new Image("arrows-clockwise-bold", 22) { Tint = Theme.Ink },
                new Label(Theme.Strong.Sized(16)).Bind(label => label.Term = new("Q_SWAP", Data.RefreshesLeft)),
            ],
        },
    }.Bind(button => (button.Id, button.Visible, button.Enabled) = ($"swap-{Data.Id}", IsOpen, Data.RefreshesLeft > 0 && !Data.IsBusy));

    /// <summary>
    /// Shown only for a Completed quest; the data's IsBusy is passed on to the button while the
    /// server is awaited.
    /// </summary>
    ActionButton Claim() => new PrimaryButton("Q_CLAIM_NOW", () => OnClaim?.Invoke(Data.Id)) { Width = 150, Height = 50, TextSize = 22 }
        .Bind(button => (button.Id, button.Visible, button.IsBusy) = ($"claim-{Data.Id}", Data.State == QuestState.Completed, Data.IsBusy));

    /// <summary>
    /// Anything but Done reads as failed here, which is right only as long as the row stays hidden
    /// in the other states.
    /// </summary>
    Row Verdict() => new Row
    {
        Gap = 6,
        Children =
        [
            new Image("check-bold", 26)
                .Bind(sign => (sign.Icon, sign.Tint) = Data.State == QuestState.Done ? ("check-bold", Theme.Green) : ("x-bold", Theme.Red)),
            new Label(Theme.Strong).Bind(label => label.Term = Data.State == QuestState.Done ? "Q_DONE" : "Q_FAILED"),
        ],
    }.Bind(row => row.Visible = Data.State is QuestState.Done or QuestState.Failed);
}
