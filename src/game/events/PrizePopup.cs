using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <param name="From">the best place that wins this</param>
/// <param name="To">the last place that does</param>
/// <param name="Rewards">what it brings</param>
public sealed record Prize(int From, int To, IReadOnlyList<Reward> Rewards);

/// <summary>What each place on a leaderboard wins.</summary>
public sealed class PrizePopup : View<IReadOnlyList<Prize>>
{
    static readonly string[] Medals = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];

    public PrizePopup() => (Modal, Transition, OnBack) = (true, Transition.Pop, () => Stage?.Hide(this));

    protected override Element Build() => new PopupFrame("Prizes", OnBack)
    {
        Content = new ScrollView
        {
            Height = 560, Padding = new(2, 4),
            Content = new Column { Gap = Theme.Space.S, Children = [.. Data.Select(Line)] },
        },
        Buttons = [],
    };

    static Row Line(Prize prize) => new()
    {
        Height = 92, Padding = new(12, 0), Gap = Theme.Space.M, Skin = prize.To <= 3 ? Theme.GoldCard : Theme.Card,
        Children =
        [
            prize.To <= 3
                ? new Image(Medals[prize.From - 1], 56)
                : new Label(prize.From == prize.To ? $"{prize.From}" : $"{prize.From}–{prize.To}", Theme.Heading) { Width = 74 },
            new Spacer(),
            .. prize.Rewards.Select(reward => new RewardTile(reward) { Side = 70 }),
        ],
    };
}
