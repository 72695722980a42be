/*
 * Draws the quest page of the journal from one QuestBoardData: tabs, a streak banner, the switch
 * between daily and weekly, and a list of QuestCards. Build lays out the elements, and their Bind
 * callbacks copy the current values out of Data. Taps are only reported: the screen passes them to
 * its actions and hands OnCollect and OnSwap on to the cards through Prepare. The records can't be
 * changed once made, so a swap or a payment shows only when new data comes in.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>
/// Decides what a card offers: Running shows the countdown and the swap button, Ready the collect
/// button, Done and Missed a verdict on a faded card.
/// </summary>
public enum QuestState { Running, Ready, Done, Missed }

/// <summary>
/// Bonus isn't contained in Amount: 100 with a bonus of 20 reads "100 +20", and a bonus of zero
/// leaves the second label out.
/// </summary>
public sealed record QuestReward(string Icon, int Amount, int Bonus = 0);

/// <summary>
/// Count and Goal go to the meter as they are, so whoever fills this in has to keep Count within
/// Goal if the meter needs that.
/// </summary>
public sealed record QuestData(string Id, string Icon, string Title, string Text, int Count, int Goal, QuestState State)
{
    public IReadOnlyList<QuestReward> Rewards { get; init; } = [];
    /// <summary>
    /// In seconds; the card shows it only while the quest is Running.
    /// </summary>
    public double EndsIn { get; init; }
    /// <summary>
    /// At zero or less the swap button stays visible on a running quest but can't be pressed.
    /// </summary>
    public int SwapsLeft { get; init; }
    /// <summary>Waiting for the server: a swap or a reward.</summary>
    public bool IsBusy { get; init; }
}

/// <summary>
/// Bonus is a factor and not a percentage: 1.25 is shown as +25%, and 1 as +0%. List has to be one
/// of the tab ids, "daily" or "weekly".
/// </summary>
public sealed record QuestBoardData(string List, int Streak, float Bonus, IReadOnlyList<QuestData> Quests)
{
    /// <summary>
    /// In seconds, for the chip beside "New in".
    /// </summary>
    public double NextIn { get; init; }
    /// <summary>
    /// Reaches the badge as text, so zero arrives there as "0" and not as null.
    /// </summary>
    public int NewWeekly { get; init; }
}

/// <summary>Today's and this week's quests. What can be collected stands on top.</summary>
public sealed class QuestScreen : View<QuestBoardData>
{
    /// <summary>
    /// OnHome, OnSection, OnList and OnInfo are read while Build runs, and a handler set later
    /// doesn't reach the elements already made. OnCollect and OnSwap are read whenever a card is
    /// prepared.
    /// </summary>
    public Action? OnHome { get; set; }
    public Action<string>? OnSection { get; set; }
    public Action<string>? OnList { get; set; }
    public Action? OnInfo { get; set; }
    public Action<QuestData>? OnCollect { get; set; }
    public Action<QuestData>? OnSwap { get; set; }

    /// <summary>
    /// The list is sorted by state: Ready first, then Running, then Done and Missed together.
    /// OrderBy is stable, so quests of equal rank keep the order they have in Data: Done, Running
    /// A, Ready, Running B becomes Ready, Running A, Running B, Done.
    /// </summary>
    protected override Element Build() => new ScreenFrame("Journal", OnBack, OnHome)
    {
        Content =
        [
            new JournalTabs("quests") { OnSelect = OnSection },
            Streak(),
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new TabStrip(new("daily", "Today"), new("weekly", "This week")) { Width = 280, Height = 50, OnSelect = OnList }
                        .Bind(tabs =>
                        {
                            tabs.Selected = Data.List;
                            tabs.SetBadge("weekly", $"{Data.NewWeekly}");
                        }),
                    new Spacer(),
                    new Label("New in", Theme.Small),
                    new CountdownChip().Bind(chip => chip.SecondsLeft = Data.NextIn),
                ],
            },
            new ListView<QuestData, QuestCard>
            {
                Id = "quests", Grow = 1, RowHeight = 162, Gap = Theme.Space.M, Padding = new(2, 4, 2, 8),
                Prepare = card => (card.OnCollect, card.OnSwap) = (OnCollect, OnSwap),
            }.Bind(list => list.Items = [.. Data.Quests.OrderBy(quest =>
                quest.State switch { QuestState.Ready => 0, QuestState.Running => 1, _ => 2 })]),
        ],
    };

    /// <summary>
    /// The percentage comes from the factor in Data.Bonus: (1.25 - 1) * 100 gives 25, rounded to
    /// whole numbers by the format.
    /// </summary>
    Row Streak() => new()
    {
        Height = 76, Padding = new(14, 0, 12, 0), Gap = Theme.Space.M, Skin = Theme.Feature,
        Children =
        [
            new Image("fire", 48),
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(Theme.OnPicture.Sized(24)).Bind(label => label.Text = $"{Data.Streak} days in a row"),
                    new Label(Theme.Small with { Color = Theme.Mist })
                        .Bind(label => label.Text = $"All rewards <b>+{(Data.Bonus - 1) * 100:0}%</b>"),
                ],
            },
            new RoundButton("info-bold", OnInfo, 48, Theme.WhiteButton) { Id = "info" },
        ],
    };
}

/// <summary>The parts of the journal.</summary>
public sealed class JournalTabs : Panel
{
    readonly TabStrip tabs = new(new("quests", "Quests", "flag-checkered-fill"), new("story", "Story", "book-open-fill"),
        new("fish", "Fish", "fish-fill"));

    /// <summary>
    /// Selects the tab before any handler is there, since an object initializer that sets OnSelect
    /// runs only after the constructor. Opening a page therefore can't be reported as a tap.
    /// </summary>
    public JournalTabs(string open) => (tabs.Selected, Child) = (open, tabs);

    /// <summary>
    /// Goes straight to the strip and can't be read back; a second handler replaces the first.
    /// </summary>
    public Action<string>? OnSelect { set => tabs.OnSelect = value; }
}

/// <summary>A quest with its progress, its rewards and the one thing to do about it.</summary>
public sealed class QuestCard : View<QuestData>
{
    /// <summary>
    /// Both actions are looked up at the tap and not in Build, so Prepare may set or exchange them
    /// at any time; null makes the tap do nothing.
    /// </summary>
    public Action<QuestData>? OnCollect { get; set; }
    public Action<QuestData>? OnSwap { get; set; }

    /// <summary>
    /// Swap, Collect and Verdict all sit in the bottom row, and each binds its own visibility to
    /// the state. The three conditions don't overlap and cover all four states, so one of them
    /// shows at a time; a new state needs a place in one of them.
    /// </summary>
    protected override Element Build() => new Column
    {
        Padding = new(14, 12), Gap = Theme.Space.S,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M, Height = 56,
                Children =
                [
                    new IconPlate("fish", 56, Theme.Well with { Radius = 16 }).Bind(plate => plate.Icon = Data.Icon),
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Heading.Sized(21)).Bind(label => label.Text = Data.Title),
                            new Label(Theme.Small).Bind(label => label.Text = Data.Text),
                        ],
                    },
                    new CountdownChip { Align = new(Place.Auto, Place.Start) }
                        .Bind(chip => (chip.SecondsLeft, chip.Visible) = (Data.EndsIn, Data.State == QuestState.Running)),
                ],
            },
            new Meter().Bind(meter =>
            {
                // Everything but Running gets the leaf colour, a missed quest too.
                meter.Color = Data.State == QuestState.Running ? Theme.Gold : Theme.Leaf;
                meter.Set(Data.Count, Data.Goal);
            }),
            new Row
            {
                Gap = 14, Height = 48,
                Children = [new Row { Gap = 14, Grow = 1 }.Each(() => Data.Rewards, Reward), Swap(), Collect(), Verdict()],
            },
        ],
    }.Bind(card =>
    {
        // Skin and alpha are set for every state, not just the special ones, so a card that gets
        // another quest loses the look of the one before.
        card.Skin = Data.State == QuestState.Ready ? Theme.Card with { Border = Theme.Green, BorderWidth = 4 } : Theme.Card;
        card.Alpha = Data.State is QuestState.Done or QuestState.Missed ? 0.6f : 1;
    });

    static Row Reward(QuestReward reward) => new()
    {
        Gap = 3,
        Children =
        [
            new IconAmount(reward.Icon, $"{reward.Amount:N0}"),
            reward.Bonus > 0 ? new Label($"+{reward.Bonus:N0}", Theme.Strong.Sized(16)) { Color = Theme.Green } : null,
        ],
    };

    /// <summary>
    /// The id carries the quest's id, which tells the buttons of several cards apart. While the
    /// server is awaited the button stays in place but is disabled, so a second swap can't be asked
    /// for.
    /// </summary>
    Button Swap() => new Button(() => OnSwap?.Invoke(Data))
    {
        Height = 46, Padding = new(12, 0, 14, 5), Skin = Theme.WhiteButton with { Radius = 16, Lip = 4 },
        Child = new Row
        {
            Gap = 6, AlignItems = Align.Center,
            Children = [new Image("arrows-clockwise-bold", 22) { Tint = Theme.Ink },
                new Label(Theme.Strong.Sized(16)).Bind(label => label.Text = $"Swap {Data.SwapsLeft}")],
        },
    }.Bind(button => (button.Id, button.Visible, button.Enabled) = ($"swap-{Data.Id}", Data.State == QuestState.Running,
        Data.SwapsLeft > 0 && !Data.IsBusy));

    ActionButton Collect() => new PrimaryButton("Collect", () => OnCollect?.Invoke(Data)) { Width = 150, Height = 50, TextSize = 22 }
        .Bind(button => (button.Id, button.Visible, button.IsBusy) = ($"collect-{Data.Id}", Data.State == QuestState.Ready, Data.IsBusy));

    /// <summary>
    /// Both signs treat whatever isn't Done as missed. That holds only because the row is hidden
    /// for Running and Ready.
    /// </summary>
    Row Verdict() => new Row
    {
        Gap = 6,
        Children =
        [
            new Image("check-bold", 26)
                .Bind(sign => (sign.Icon, sign.Tint) = Data.State == QuestState.Done ? ("check-bold", Theme.Green) : ("x-bold", Theme.Red)),
            new Label(Theme.Strong).Bind(label => label.Text = Data.State == QuestState.Done ? "Done" : "Too late"),
        ],
    }.Bind(row => row.Visible = Data.State is QuestState.Done or QuestState.Missed);
}
