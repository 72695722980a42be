using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <param name="Rank">the last place that wins this; the first three stand alone</param>
/// <param name="Name">whom it is for</param>
public sealed record Prize(int Rank, Term Name, IReadOnlyList<Reward> Rewards);

public sealed record PrizePopupData(IReadOnlyList<Prize> Prizes);

/// <summary>What each place on a leaderboard wins.</summary>
public sealed class PrizePopup : UIPrefabView<PrizePopupData>
{
    static readonly string[] Medals = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];

    public PrizePopup() => (Modal, Transition) = (true, Transition.Pop);

    public Action? OnClose { get; set; }

    public override void OnBackKey() => OnClose?.Invoke();

    protected override Element Build() => new PopupFrame("LE_PRIZES", () => OnClose?.Invoke())
    {
        Content = new Column { Gap = Theme.Space.S, Children = [.. Data.Prizes.Select(Line)] },
        Buttons = [],
    };

    static Row Line(Prize prize, int place) => new()
    {
        Height = 88, Padding = new(14, 0), Gap = Theme.Space.M, Skin = place < Medals.Length ? Theme.GoldCard : Theme.Card,
        Children =
        [
            place < Medals.Length ? new Image(Medals[place], 56) : new Image("trophy", 40) { Margin = new(8, 0) },
            new Label(prize.Name, Theme.Heading.Sized(22)) { Grow = 1 },
            .. prize.Rewards.Select(reward => new RewardTile(reward with { Name = "" }) { Side = 66 }),
        ],
    };
}

/// <summary>Shows what the ranks of an event or a season win.</summary>
public sealed class PrizePopupController(UIManager uiManager, BoardRows rows) : ScreenController<PrizePopup, PrizePopupData>(uiManager, ViewType.PopUp)
{
    public async Task OpenView(IReadOnlyList<RankRewardDto> prizes)
    {
        var data = new PrizePopupData(await rows.GetPrizes(prizes));
        Open(() => data, view => view.OnClose = CloseView);
    }
}
