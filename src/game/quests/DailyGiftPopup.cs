/*
 * Shows the week of daily gifts: a headline for the streak, six small cards and a wide one for the
 * seventh day, hearts for the days that may be missed, and a button to collect. The popup only
 * draws its DailyGiftData and reports the press through OnCollect; whoever opened it does the
 * collecting and brings new data. Loading and collecting are two separate flags, one for the cards
 * and one for the button.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>
/// Ready is what enables the collect button, and Collected fades a small card and puts a check on
/// it. The small cards draw Ready and Ahead alike.
/// </summary>
public enum DayState { Collected, Ready, Ahead }

/// <summary>
/// State and IsToday are independent: a gift can be today's and already collected, and its card
/// then shows both.
/// </summary>
public sealed record DailyGift(int Day, Reward Reward, DayState State)
{
    /// <summary>The day the player has reached.</summary>
    public bool IsToday { get; init; }
    /// <summary>Icons of what comes along with it.</summary>
    public IReadOnlyList<string> Extras { get; init; } = [];
}

/// <summary>
/// Breaks is the number of hearts, BreaksUsed how many of them are pale. A Streak of 0 or 1 isn't
/// counted out to the player, who gets an invitation to come back instead.
/// </summary>
public sealed record DailyGiftData(IReadOnlyList<DailyGift> Days, int Streak, int BreaksUsed, int Breaks)
{
    /// <summary>
    /// Hides the week through its Alpha and shows the loader in its place. The week is still there,
    /// so Days has to be filled in this state too.
    /// </summary>
    public bool IsLoading { get; init; }
    /// <summary>
    /// Only makes the button busy; its text and whether it is enabled still come from Days.
    /// </summary>
    public bool IsCollecting { get; init; }
}

/// <summary>A gift for each day of the week, the largest on the last.</summary>
public sealed class DailyGiftPopup : View<DailyGiftData>
{
    /// <summary>
    /// Marks the day the player has reached, on the small cards as well as on the wide one.
    /// </summary>
    static readonly Skin Today = Theme.GoldCard with { Border = Theme.Amber, BorderWidth = 5, Shadow = new(Theme.Amber.WithAlpha(190), 22) };

    /// <summary>
    /// Sets OnBack before Build passes it to the frame. A press hides the popup, and does nothing
    /// while it has no stage.
    /// </summary>
    public DailyGiftPopup() => (Modal, Transition, OnBack) = (true, Transition.Pop, () => Stage?.Hide(this));

    public Action? OnCollect { get; set; }

    protected override Element Build() => new PopupFrame("Daily Gift", OnBack)
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Label(Theme.Heading) { Align = Align.Top }.Bind(label =>
                    label.Text = Data.Streak > 1 ? $"<sprite name=fire> {Data.Streak} days in a row!" : "Come back every day!"),
                new Panel
                {
                    Children =
                    [
                        new Column { Gap = Theme.Space.M }.Switch(() => Data.Days, Week).Bind(week => week.Alpha = Data.IsLoading ? 0 : 1),
                        new Loader().Bind(loader => loader.Visible = Data.IsLoading),
                    ],
                },
                Breaks(),
            ],
        },
        Buttons =
        [
            new PrimaryButton("", () => OnCollect?.Invoke()) { Id = "collect", Height = 76, TextSize = 32 }.Bind(button =>
            {
                // One Ready day anywhere in the week is enough to enable the button. If there is
                // none, it also explains why nothing can be collected.
                button.IsBusy = Data.IsCollecting;
                (button.Text, button.Enabled) = Data.Days.Any(day => day.State == DayState.Ready) ? ("Collect", true)
                    : ("Come back tomorrow", false);
            }),
        ],
    };

    /// <summary>
    /// Needs at least seven days, because days[6] is read without a check. The first six fill two
    /// rows of three, the seventh gets the wide row, and further ones wouldn't be shown.
    /// </summary>
    static Column Week(IReadOnlyList<DailyGift> days) => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new Grid { Columns = 3, Gap = Theme.Space.M, CellHeight = 138, Children = [.. days.Take(6).Select(Card)] },
            LastDay(days[6]),
        ],
    };

    /// <summary>
    /// Names the reward by Reward.Name alone. Card can fall back to the amount, this row can't, so
    /// the last gift needs a name.
    /// </summary>
    static Row LastDay(DailyGift gift) => new()
    {
        Height = 132, Padding = new(26, 0), Gap = 22, Skin = gift.IsToday ? Today : Theme.GoldCard, AlignItems = Align.Center,
        Children =
        [
            new Image(gift.Reward.Picture) { Width = 150, Height = 112 },
            new Column
            {
                Gap = 4, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label($"Day {gift.Day}", Theme.Tiny.Sized(15)) { Color = gift.IsToday ? Theme.Coral : Theme.InkSoft },
                    new Label(gift.Reward.Name, Theme.Heading),
                    new Row
                    {
                        Gap = 6, Children = [new Image("plus-bold", 16) { Tint = Theme.InkSoft },
                            .. gift.Extras.Select(icon => new Image(icon, 28))],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// A reward without a name shows its amount with grouped digits, so 1500 reads 1,500 where the
    /// culture groups that way.
    /// </summary>
    static Panel Card(DailyGift gift)
    {
        bool collected = gift.State == DayState.Collected;
        return new Panel
        {
            Skin = gift.IsToday ? Today : Theme.Card,
            Children =
            [
                new Panel
                {
                    // The fading belongs to this inner panel. The check mark is its sibling in the
                    // outer one and so keeps its full strength.
                    Alpha = collected ? 0.45f : 1,
                    Children =
                    [
                        new Label($"Day {gift.Day}", Theme.Tiny.Sized(15))
                        {
                            Align = Align.Top, Margin = new(0, 8, 0, 0), Color = gift.IsToday ? Theme.Coral : Theme.InkSoft,
                        },
                        new Image(gift.Reward.Picture)
                        {
                            Icon = gift.Reward.Icon, Width = 86, Height = 66, Align = Align.Center, Margin = new(0, 0, 0, 4),
                        },
                        new Row
                        {
                            Align = Align.Bottom, Margin = new(0, 0, 0, 7), Gap = 5,
                            Children =
                            [
                                new Label(gift.Reward.Name != "" ? gift.Reward.Name : $"{gift.Reward.Amount:N0}", Theme.Heading.Sized(20)),
                                .. gift.Extras.Select(icon => new Image(icon, 22)),
                            ],
                        },
                    ],
                },
                collected ? new IconPlate("check-bold", 46, Theme.GreenButton with { Radius = 23, Lip = 0 })
                {
                    Tint = Theme.White, Align = Align.Center,
                } : null,
            ],
        };
    }

    /// <summary>
    /// The label is the first child and stays. Each Bind removes everything behind it, from the
    /// end, and adds the hearts anew, so that repeated updates don't pile them up.
    /// </summary>
    Row Breaks() => new Row
    {
        Gap = 6, Align = Align.Top, Height = 26,
        Children = [new Label("Days you may miss", Theme.Small) { Margin = new(0, 0, 4, 0) }],
    }.Bind(row =>
    {
        while (row.Children.Count > 1) row.Remove(row.Children[^1]!);
        // Full hearts come first. With Breaks = 3 and BreaksUsed = 1 the limit is 2, so hearts 0
        // and 1 are red and heart 2 is pale.
        for (int i = 0; i < Data.Breaks; i++)
            row.Add(new Image("heart-fill", 24) { Tint = i < Data.Breaks - Data.BreaksUsed ? Theme.Red : Theme.InkSoft.WithAlpha(90) });
    });
}
