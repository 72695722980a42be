/*
 * Shows the week's seven gifts in a popup, with the streak above, the breaks below and one button
 * that claims what is due. Week puts six days into a grid and the seventh on a wide card beneath;
 * BringForward lets today's card grow. The cards are built from CardsData, and hasTodayCome
 * carries over to cards built later, so the growing isn't played again. Clicks leave through the
 * Action properties. While IsCollecting is set, the button is busy and the back key does nothing.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>
/// Skipped also covers days that are still to come: the controller gives it to each uncollected
/// card at or past the streak. With a streak of 3 and day 1 collected, days 2 and 3 are ToCollect
/// and days 4 to 7 are Skipped.
/// </summary>
public enum CardStateEnum { ToCollect, Collected, Skipped }

/// <summary>A day of the week and what it gives.</summary>
/// <param name="CardID">the day, from 0</param>
public sealed record DailyCardData(int CardID, CardStateEnum CardState, Reward Reward)
{
    /// <summary>The day that the player has reached.</summary>
    public bool IsToday { get; init; }
    /// <summary>It comes tomorrow, and today's is collected.</summary>
    public bool IsNext { get; init; }
    /// <summary>What comes along with it.</summary>
    public IReadOnlyList<(string Icon, int Amount)> Extras { get; init; } = [];
}

/// <summary>
/// CardsData must hold all seven days in order, as Week reads the last one by its index.
/// </summary>
public sealed record DailyLoginViewData(IReadOnlyList<DailyCardData> CardsData, int CurrentStreak, int BreaksUsed, int Breaks)
{
    public Term StreakMsg { get; init; } = "";
    /// <summary>
    /// Set from the claim until the server's answer, whether that is a success or not.
    /// </summary>
    public bool IsCollecting { get; init; }

    /// <summary>
    /// Collected and skipped days alike leave nothing to claim; the button is then disabled and
    /// speaks of tomorrow.
    /// </summary>
    public bool NoRewardsAvailable => CardsData.All(card => card.CardState != CardStateEnum.ToCollect);
}

/// <summary>A gift for each day of the week, the largest on the last.</summary>
public sealed class DailyLoginView : PopupView<DailyLoginViewData>
{
    static readonly Skin Tomorrow = Theme.ChosenCard;
    /// <summary>
    /// Stands in for a card's usual skin, so on the last day too the border and glow mark today.
    /// </summary>
    static readonly Skin Today = Theme.GoldCard with { Border = Theme.Amber, BorderWidth = 5, Shadow = new(Theme.Amber.WithAlpha(190), 22) };

    /// <summary>The day of today comes forward.</summary>
    const float Forward = 1.1f, LastForward = 1.03f, ForwardSeconds = 0.5f;

    /// <summary>
    /// Belongs to the view, not to a certain day. If midnight brings a new today while the popup is
    /// open, that card has its full size at once, without sound or movement.
    /// </summary>
    bool hasTodayCome;

    public Action? OnClickClaimButton { get; set; }
    public Action? CloseButton { get; set; }
    /// <summary>Today's gift comes forward.</summary>
    public Action? OnToday { get; set; }

    /// <summary>
    /// IsBuilt comes first so that Data isn't read before the view is built.
    /// </summary>
    public override bool HoldsBackKey => IsBuilt && Data.IsCollecting;

    public override void OnBackKey()
    {
        // Closing waits until the answer to a claim is in.
        if (!Data.IsCollecting) CloseButton?.Invoke();
    }

    protected override Element Build() => new PopupFrame("DL_TITLE", OnBack)
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Row
                {
                    Gap = Theme.Space.S, Align = Align.Top,
                    Children = [new Image("fire", 30), new Label(Theme.Heading) { Id = "streak" }.Bind(label => label.Term = Data.StreakMsg)],
                },
                new Column { Gap = Theme.Space.M }.Switch(() => Data.CardsData, Week),
                Breaks(),
            ],
        },
        Buttons =
        [
            new PrimaryButton("", () => OnClickClaimButton?.Invoke()) { Id = "claim" }.Bind(button =>
            {
                // Busy and enabled are separate: during a claim the gifts are still due, so the
                // button stays enabled and shows that it is at work.
                button.IsBusy = Data.IsCollecting;
                (button.Term, button.Enabled) = Data.NoRewardsAvailable ? ("DL_TOMORROW", false) : ("DL_COLLECT", true);
            }),
        ],
    };

    /// <summary>
    /// The first six days fill two rows of three. The last card spans the whole width, so it grows
    /// by 3 percent where the small ones grow by 10.
    /// </summary>
    Column Week(IReadOnlyList<DailyCardData> days) => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new Grid { Columns = 3, Gap = Theme.Space.M, CellHeight = 138, Children = [.. days.Take(6).Select(day => BringForward(Card(day), day, Forward))] },
            BringForward(LastDay(days[6]), days[6], LastForward),
        ],
    };

    /// <summary>Once; from then on it stays there.</summary>
    Panel BringForward(Panel card, DailyCardData day, float scale)
    {
        // Any other day's card goes back unchanged.
        if (!day.IsToday) return card;
        // The animation does nothing itself and serves as a timer: the card waits half a second,
        // then takes another half to grow.
        if (hasTodayCome) card.Scale = scale;
        else card.Animate("today", 0, _ => { }).After(ForwardSeconds).Then(() =>
        {
            // Set when the wait is over, not when it starts. A card built anew within that first
            // half second therefore still gets its own entrance.
            hasTodayCome = true;
            OnToday?.Invoke();
            card.ScaleTo(scale, ForwardSeconds);
        });
        return card;
    }

    /// <summary>
    /// CardID counts from 0, so card 0 reads as day 1. Tomorrow's card has a text of its own in
    /// place of the number.
    /// </summary>
    static Label DayOf(DailyCardData card) =>
        new(card.IsNext ? "DL_NEXT_DAY" : new Term("DL_DAY", card.CardID + 1), Theme.Tiny.Sized(15))
        {
            Color = card.IsNext ? Theme.Green : card.IsToday ? Theme.Coral : Theme.InkSoft,
        };

    /// <summary>
    /// Tomorrow and today replace the usual skin, which is gold for the last day and plain for the
    /// others.
    /// </summary>
    static Skin SkinOf(DailyCardData card, Skin usual) => card.IsNext ? Tomorrow : card.IsToday ? Today : usual;

    /// <summary>
    /// The tick has its own panel beside the row, so it doesn't fade with a collected gift. Its
    /// width of 150 and left margin of 22 repeat the picture's width and the row's padding, which
    /// centres the tick on the picture.
    /// </summary>
    static Panel LastDay(DailyCardData card) => new()
    {
        Id = $"day{card.CardID + 1}", Height = 132, Skin = SkinOf(card, Theme.GoldCard),
        Children =
        [
            new Row
            {
                Padding = new(22, 0), Gap = 20, AlignItems = Align.Center, Alpha = card.CardState == CardStateEnum.Collected ? 0.45f : 1,
                Children =
                [
                    new Image(card.Reward.Picture) { Width = 150, Height = 116 },
                    new Column
                    {
                        Gap = 4, AlignItems = Align.TopLeft, Grow = 1,
                        Children =
                        [
                            DayOf(card), new Label(card.Reward.Name, Theme.Heading.Sized(22)) { MaxWidth = 200 },
                            card.Extras.Count == 0 ? null : new Row
                            {
                                Gap = 6, Children =
                                [
                                    new Image("plus-bold", 16) { Tint = Theme.InkSoft },
                                    .. card.Extras.Select(extra => new IconAmount(extra.Icon, $"{extra.Amount}", Theme.Heading.Sized(20))),
                                ],
                            },
                        ],
                    },
                ],
            },
            new Panel { Align = Align.Left, Width = 150, Margin = new(22, 0, 0, 0), Child = Tick(card) },
        ],
    };

    /// <summary>
    /// A gift without a name shows its amount instead, in larger type: 1500 appears with the digit
    /// grouping of the current culture.
    /// </summary>
    static Panel Card(DailyCardData card) => new()
    {
        Id = $"day{card.CardID + 1}", Skin = SkinOf(card, Theme.Card),
        Children =
        [
            new Panel
            {
                // The fading sits on this inner panel and not on the card, so the tick and the
                // card's skin keep their full strength.
                Alpha = card.CardState == CardStateEnum.Collected ? 0.45f : 1,
                Children =
                [
                    new Panel { Align = Align.Top, Margin = new(0, 8, 0, 0), Child = DayOf(card) },
                    new Image(card.Reward.Picture) { Width = 92, Height = 74, Align = Align.Center, Margin = new(0, 0, 0, 6) },
                    new Row
                    {
                        Align = Align.Bottom, Margin = new(0, 0, 0, 7), Gap = 5,
                        Children =
                        [
                            new Label(card.Reward.Name != "" ? card.Reward.Name : $"{card.Reward.Amount:N0}",
                                Theme.Heading.Sized(card.Reward.Name != "" ? 15 : 20)) { MaxWidth = 112 },
                            .. card.Extras.Select(extra => new IconAmount(extra.Icon, $"{extra.Amount}", Theme.Heading.Sized(16))),
                        ],
                    },
                ],
            },
            Tick(card),
        ],
    };

    /// <summary>
    /// Null unless the gift is collected; both cards put the result straight among their children.
    /// </summary>
    static IconPlate? Tick(DailyCardData card) => card.CardState != CardStateEnum.Collected ? null
        : new IconPlate("check-bold", 46, Theme.GreenButton with { Radius = 23, Lip = 0 }) { Tint = Theme.White, Align = Align.Center };

    /// <summary>
    /// The number of breaks comes from Data, so the hearts are made in the Bind. It first removes
    /// everything behind the label, or the hearts would pile up with each run.
    /// </summary>
    Row Breaks() => new Row
    {
        Gap = 6, Align = Align.Top, Height = 26,
        Children = [new Label(new Term("DL_BREAKS"), Theme.Small) { Margin = new(0, 0, 4, 0) }],
    }.Bind(row =>
    {
        while (row.Children.Count > 1) row.Remove(row.Children[^1]!);
        // The hearts that are left come first. With 3 breaks and 1 used, hearts 0 and 1 are red
        // and heart 2 is pale.
        for (int i = 0; i < Data.Breaks; i++)
            row.Add(new Image("heart-fill", 24) { Tint = i < Data.Breaks - Data.BreaksUsed ? Theme.Red : Theme.InkSoft.WithAlpha(90) });
    });
}
