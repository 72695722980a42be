/*
 * Draws the quest page from one QuestViewData and reports what the player does through its
 * callbacks; it changes no quest itself. Build lays out the streak, the tabs, the rows, the empty
 * state and two copies of the info panel, and their Bind steps read Data to set texts and
 * visibility. Which info copy is seen depends on the window's width and on IsInfoOpen, and
 * HidesList is the shared rule that keeps the narrow copy and the rows from showing together.
 */
using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

public sealed record QuestViewData(QuestJournalType JournalTypeSelected, IReadOnlyList<QuestItemData> Quests)
{
    public int Streak { get; init; }
    /// <summary>The streak has just grown by so much.</summary>
    public int StreakChange { get; init; }
    /// <summary>Of all rewards, in percent.</summary>
    public int Bonus { get; init; }
    /// <summary>Until the player's next day begins.</summary>
    public double DayEndsIn { get; init; }
    /// <summary>Rewards that wait in the other list.</summary>
    public int Elsewhere { get; init; }
    /// <summary>
    /// Matters in a narrow window, where the info takes the place of the list. In a wide one the
    /// info stands beside the list whatever this says.
    /// </summary>
    public bool IsInfoOpen { get; init; }
    public Term SpawnInfo { get; init; } = "";
    public Term StreakInfo { get; init; } = "";
}

/// <summary>The quests of today or of this week. What can be claimed stands on top.</summary>
public sealed class QuestView : UIPrefabView<QuestViewData>
{
    /// <summary>
    /// Gives the order of the tabs. The names of these values are also the tabs' ids and part of
    /// their text keys.
    /// </summary>
    static readonly QuestJournalType[] Lists = [QuestJournalType.Daily, QuestJournalType.Weekly];

    Label? streak;
    /// <summary>
    /// -1 means that no streak was shown yet, so the first data doesn't make the number jump.
    /// </summary>
    int shownStreak = -1;

    public QuestView() => Transition = Transition.Fade;

    public override bool FillsWindow => true;

    public Action? OnClose { get; set; }
    public Action<QuestJournalType>? ShowQuest { get; set; }
    public Action<bool>? OnInfoButton { get; set; }
    public Action<string>? OnClaim { get; set; }
    public Action<string>? OnRefresh { get; set; }
    /// <summary>The quests couldn't be had so far.</summary>
    public Action? OnTryAgain { get; set; }
    /// <summary>A quest's time is over.</summary>
    public Action<string>? OnExpire { get; set; }

    public override void OnBackKey()
    {
        // The first press closes the info, the next one leaves the page.
        if (Data.IsInfoOpen) OnInfoButton?.Invoke(false);
        else OnClose?.Invoke();
    }

    /// <summary>Where there is room, how it works stands beside the list.</summary>
    protected override Element Build() => new JournalPage(new(
        new Column { Gap = Theme.Space.M, Children = [Streak(), ListTabs(), Info(stays: true)] },
        new Panel { Grow = 1, Children = [Rows(), Missing(), Info(stays: false)] }));

    /// <summary>
    /// True just when the info covers the list. Rows, Missing and the narrow info panel all use it,
    /// so a change here moves all three together.
    /// </summary>
    bool HidesList => Data.IsInfoOpen && !HasWideRoom;

    /// <summary>The flame jumps when the streak has grown.</summary>
    protected override void Updated()
    {
        // Compares with the number shown last, so this must come before shownStreak is
        // overwritten. Going from 4 to 5 jumps; a repeated 5 or a fall to 0 doesn't.
        if (shownStreak >= 0 && Data.Streak > shownStreak) streak?.PopIn();
        shownStreak = Data.Streak;
    }

    Row Streak() => new()
    {
        Height = 76, Padding = new(14, 0, 12, 0), Gap = Theme.Space.M, Skin = Theme.Feature,
        Children =
        [
            new Image("fire", 48).Bind(flame => flame.Alpha = Data.Streak > 0 ? 1 : 0.35f),
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Row
                    {
                        Gap = Theme.Space.S,
                        Children =
                        [
                            streak = new Label(Theme.OnPicture.Sized(24)) { Id = "streak" }.Bind(label =>
                            {
                                string key = $"Q_STREAK_{Data.JournalTypeSelected}".ToUpperInvariant();
                                // Streaks of 0 and 1 have texts of their own, larger ones share a
                                // text with the number in it: a daily streak of 0 uses
                                // Q_STREAK_DAILY_0, one of 5 uses Q_STREAK_DAILY with 5.
                                label.Term = Data.Streak > 1 ? new Term(key, Data.Streak) : $"{key}_{Data.Streak}";
                            }),
                            new Badge { Color = Theme.Leaf }.Bind(badge => badge.Text = Data.StreakChange > 0 ? $"+{Data.StreakChange}" : ""),
                        ],
                    },
                    new Label(Theme.Small with { Color = Theme.Mist })
                        .Bind(label => label.Term = Data.Bonus > 0 ? new Term("Q_BONUS", Data.Bonus) : "Q_BONUS_0"),
                ],
            },
            new RoundButton("info-bold", () => OnInfoButton?.Invoke(!Data.IsInfoOpen), 48, Theme.WhiteButton) { Id = "info" }.BindToWindow(info => info.Visible = !HasWideRoom),
        ],
    };

    Row ListTabs() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new TabStrip([.. Lists.Select(list => new Tab($"{list}", $"Q_LIST_{list}".ToUpperInvariant()))])
            {
                // Parse relies on the tab's id being the exact name of the enum value. An id of
                // any other form would throw here.
                Width = 270, Height = 50, OnSelect = list => ShowQuest?.Invoke(Enum.Parse<QuestJournalType>(list)),
            }.Bind(tabs =>
            {
                tabs.Selected = $"{Data.JournalTypeSelected}";
                // Elsewhere counts the rewards of the list that isn't shown, so the badge goes on
                // the other tab and the selected one is cleared.
                foreach (var list in Lists) tabs.SetBadge($"{list}", list == Data.JournalTypeSelected ? "" : $"{Data.Elsewhere}");
            }),
            new Spacer(),
            new Label(new Term("Q_NEXT_DAY"), Theme.Small),
            new CountdownChip().Bind(chip => chip.SecondsLeft = Data.DayEndsIn),
        ],
    };

    /// <summary>
    /// The rows get lambdas that look up the view's callbacks when pressed, not when prepared. So a
    /// callback set after a row was prepared still works.
    /// </summary>
    ListView<QuestItemData, QuestItem> Rows() => new ListView<QuestItemData, QuestItem>
    {
        Id = "quests", HeightOf = QuestItem.HeightOf, Gap = Theme.Space.M, Padding = new(2, 4, 2, 8),
        Prepare = row => (row.OnClaim, row.OnRefresh, row.OnExpire) = (id => OnClaim?.Invoke(id), id => OnRefresh?.Invoke(id), id => OnExpire?.Invoke(id)),
    }.Bind(list => (list.Items, list.Visible) = (Data.Quests, !HidesList));

    /// <summary>
    /// Stands in the same panel as the rows and appears when there are no quests, unless the narrow
    /// info covers that place.
    /// </summary>
    EmptyState Missing() =>
        new EmptyState("quests", "Q_NONE", "Q_NONE_DESC", new SecondaryButton("UI_TRY_AGAIN", () => OnTryAgain?.Invoke()) { Id = "tryAgain" }) { Host = "captain-worried" }
        .Bind(empty => empty.Visible = Data.Quests.Count == 0 && !HidesList);

    /// <summary>
    /// Build calls this twice. With stays true the panel sits in the left column and takes the free
    /// height in a wide window; with false it lies over the list and shows while HidesList is true.
    /// </summary>
    JournalInfo Info(bool stays) => new JournalInfo(new Showcase(new Image("quests")).Swaying(),
        [Fact("tear-off-calendar", label => label.Term = Data.SpawnInfo), Fact("fire", label => label.Term = Data.StreakInfo)], () => OnInfoButton?.Invoke(false))
        {
            Stays = stays,
        }.Bind(panel => (panel.Visible, panel.Grow) = stays ? (HasWideRoom, HasWideRoom ? 1 : 0) : (HidesList, 0));

    static Row Fact(string icon, Action<Label> text) => new()
    {
        Gap = Theme.Space.L, Children = [new Image(icon, 56), new Label(Theme.Body.Sized(19)) { Grow = 1, Wrap = true }.Bind(text)],
    };
}
