/*
 * Shows the season pass as a banner, a list of level rows and a footer with up to two buttons.
 * Build lays these out for a wide or a narrow window, and the Bind callbacks fill them from the
 * current Data. Taps and the end of the countdown go out through callbacks that the controller
 * sets. Updated scrolls the list one time, guarded by isScrolled, and Celebrate lifts that guard
 * to scroll again after an upgrade.
 */
using Kestro.Runtime.Home;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Pass;

public sealed record BattlePassViewData(Term SeasonName, SKImage Picture, SKImage Hero)
{
    /// <summary>Seconds until the season is over.</summary>
    public double EndTime { get; init; }
    public int CurrentLevel { get; init; }

    /// <summary>Of the way from this level to the next one.</summary>
    public int CurrentXp { get; init; }
    /// <summary>
    /// The whole length of that way, counted from the start of the level like CurrentXp. If this
    /// level needs 1,000 XP in total and the next 1,500, a player with 1,200 has CurrentXp 200 and
    /// NextXp 500.
    /// </summary>
    public int NextXp { get; init; }
    public IReadOnlyList<(string Currency, int Amount)> Money { get; init; } = [];
    public bool IsPremium { get; init; }
    public bool IsElite { get; init; }
    public Term ButtonBuyText { get; init; } = "";
    public Term BuyDescriptionText { get; init; } = "";

    /// <summary>One for each level, and the reward that comes again and again after the last one.</summary>
    public IReadOnlyList<BattlePassNodeModel> Items { get; init; } = [];

    /// <summary>
    /// Counts nodes and not rewards: the repeating reward is one node, however many of it are due.
    /// </summary>
    public int Ready => Items.Count(node => node.IsReady);
}

/// <summary>The season's rewards, one for each level, along a path that fills with experience.</summary>
public sealed class BattlePassView : HomeScreenView<BattlePassViewData>
{
    const float PartySeconds = 4;

    ListView<BattlePassNodeModel, BattlePassNode> list = null!;
    /// <summary>
    /// Lies over the pages as the later child, so it must not take touches, or the list beneath
    /// could not be used during the confetti.
    /// </summary>
    readonly Panel party = new() { Touchable = false };
    bool isScrolled;

    public override bool FillsWindow => true;

    /// <summary>
    /// Build wraps these callbacks in lambdas that look them up at the tap, so they may be set or
    /// changed after the elements exist.
    /// </summary>
    public Action<BattlePassNodeModel>? OnRewardClick { get; set; }
    public Action<BattlePassNodeModel>? OnClaimClick { get; set; }
    public Action? OnButtonClaimAll { get; set; }
    public Action? OnYellowButton { get; set; }

    /// <summary>The season is over.</summary>
    public Action? OnEnd { get; set; }

    protected override Element Build() => new Panel { Children = [Pages(), party] };

    /// <summary>
    /// A wide window puts banner and footer beside the list, a narrow one stacks them with the list
    /// between. Both layouts call the same three methods, so a change in those shows in both.
    /// </summary>
    ScreenFrame Pages() => new ScreenFrame("BPV_TITLE", OnBackKey, () => OnHomeButton?.Invoke())
    {
        Content =
        [
            new Panel { Grow = 1 }.Switch(() => HasWideRoom, isWide => isWide
                ? new Spread(new Column { Gap = Theme.Space.M, Children = [Banner(isPoster: true), Footer()] }, List())
                : new Column { Gap = Theme.Space.M, Children = [Banner(isPoster: false), List(), Footer()] }),
        ],
    }.Bind(frame => frame.Money = Data.Money);

    /// <param name="isPoster">with the room of a page</param>
    Panel Banner(bool isPoster)
    {
        // The narrow banner is 168 high and the hero 180, so it stands 12 above the edge, which
        // works because Clip is off there. On the poster the margin of -26 pushes it below the
        // edge, and Clip cuts it.
        float hero = isPoster ? 430 : 180;
        return new()
        {
            Height = isPoster ? float.NaN : 168, Grow = isPoster ? 1 : 0, Clip = isPoster, Skin = isPoster ? new() { Radius = Theme.Radius.Card } : null,
            Children =
            [
                new Image(Data.Picture) { Fit = Fit.Cover, Radius = Theme.Radius.Card },
                new Panel { Skin = new Skin { Fill = (Theme.Night.WithAlpha(20), Theme.Night.WithAlpha(170)), Radius = Theme.Radius.Card } },
                new Image(Data.Hero) { Width = hero, Height = hero, Align = Align.BottomRight, Margin = new(0, 0, 0, isPoster ? -26 : 0) },
                new Column
                {
                    Align = isPoster ? Align.TopLeft : Align.BottomLeft, Width = isPoster ? 440 : 330, Margin = isPoster ? new(20, 16, 0, 0) : new(14, 0, 0, 12),
                    Gap = isPoster ? 10 : 6, AlignItems = Align.TopLeft,
                    Children =
                    [
                        new Label(Theme.Display.Sized(isPoster ? 42 : 30) with { LineHeight = 0.95f }) { Id = "season", Wrap = true }.Bind(label => label.Term = Data.SeasonName),
                        new CountdownChip { Id = "ends", OnEnd = () => OnEnd?.Invoke() }.Bind(chip => chip.SecondsLeft = Data.EndTime),
                        new LevelBar { Id = "level", Width = 300 }.Bind(bar => bar.Set(Data.CurrentLevel, Data.CurrentXp, Data.NextXp)),
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// Also stores the list in the field. The two layouts make their own lists, and Updated must
    /// scroll the one made last.
    /// </summary>
    ListView<BattlePassNodeModel, BattlePassNode> List() => list = new ListView<BattlePassNodeModel, BattlePassNode>
    {
        Id = "levels", Grow = 1, RowHeight = 98, Gap = 0, Padding = new(0, 4),
        Prepare = row => (row.OnClaimClick, row.OnRewardClick) = (node => OnClaimClick?.Invoke(node), node => OnRewardClick?.Invoke(node)),
    }.Bind(list => list.Items = Data.Items);

    /// <summary>What can be bought, and, if more than one reward is due, one button for all. With neither, the path has the room.</summary>
    Row Footer() => new Row
    {
        Gap = Theme.Space.M, Height = 74, AlignItems = Align.Fill,
        Children =
        [
            new Button(() => OnYellowButton?.Invoke())
            {
                // Only IsElite hides this button. A premium player still sees it, with a star in
                // place of the crown, because the elite pass is left to buy.
                Id = "buy", Grow = 1, Skin = Theme.GoldButton, Padding = new(12, 0, 14, 6),
                Child = new Row
                {
                    Gap = 10, Align = Align.Center,
                    Children =
                    [
                        new Image("crown-fill", 36) { Tint = Theme.White }.Bind(sign => sign.Icon = Data.IsPremium ? "star-fill" : "crown-fill"),
                        new Column
                        {
                            Gap = -1,
                            Children =
                            [
                                new Label(Theme.ButtonText(Theme.GoldButton).Sized(23)).Bind(label => label.Term = Data.ButtonBuyText),
                                new Label(Theme.Strong.Sized(14)) { Color = Theme.Ink }.Bind(label => label.Term = Data.BuyDescriptionText),
                            ],
                        },
                    ],
                },
            }.Bind(button => button.Visible = !Data.IsElite),
            new PrimaryButton("", () => OnButtonClaimAll?.Invoke()) { Id = "claimAll", Grow = 1, TextSize = 25 }
                .Bind(button => (button.Term, button.Visible) = (new("BPV_CLAIM_ALL", Data.Ready), Data.Ready > 1)),
        ],
    }.Bind(footer => footer.Visible = !Data.IsElite || Data.Ready > 1);

    /// <summary>More levels are the player's: the list runs to the first that he can collect.</summary>
    public void Celebrate()
    {
        // An earlier party ends with Alpha at 0, so it has to be set back before new confetti can
        // be seen.
        party.Alpha = 1;
        party.Child = new Confetti();
        // The formula stays at 1 until t is 0.75, which is 3 of the 4 seconds, and then falls to
        // 0; at t = 0.9 it gives 0.4. The confetti is taken out at the end.
        party.Animate("party", PartySeconds, t => party.Alpha = Math.Min(1, 4 * (1 - t)), Theme.Ease.Linear).Then(() => party.Child = null);
        // Updated returns at once while this is true. Data should be refreshed before Celebrate,
        // since the new target is looked up there.
        isScrolled = false;
        Updated();
    }

    /// <summary>Once, to what waits for the player, or to where he stands.</summary>
    protected override void Updated()
    {
        if (isScrolled) return;
        isScrolled = true;
        // The default of -1 tells "nothing is ready" from a ready first node, whose index is 0.
        int ready = Data.Items.Index().FirstOrDefault(node => node.Item.IsReady, (-1, null!)).Index;
        // A level number is used as an index here. With levels numbered from 1 without gaps, index
        // 7 is level 8, the one a player at level 7 is working on.
        int target = ready >= 0 ? ready : Data.CurrentLevel;
        // The first rows need no scrolling. The empty animation is only a pause of 0.3 seconds,
        // and Math.Min keeps the index in the list: with 31 items and target 30, it stays 30.
        if (target > 2) list.Animate("open", 0.3f, _ => { }).Then(() => list.ScrollToItem(Math.Min(target + 1, Data.Items.Count - 1)));
    }
}
