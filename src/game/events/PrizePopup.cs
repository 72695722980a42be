/*
 * Shows what the places on a leaderboard win. The controller turns the server's rewards into Prize
 * records and opens the popup with them; the popup gives the first three to a PrizePodium and the
 * rest a line each. The podium also stands alone on the event screen, so it takes its prizes and
 * its callback as arguments. The prizes have to come in order of rank, because steps and medals go
 * by position in the list and not by Rank.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <param name="Rank">the last place that wins this; the first three stand alone</param>
/// <param name="Name">whom it is for</param>
public sealed record Prize(int Rank, Term Name, IReadOnlyList<Reward> Rewards);

public sealed record PrizePopupData(IReadOnlyList<Prize> Prizes)
{
    public Action<Reward>? OnReward { get; init; }
}

/// <summary>What each place on a leaderboard wins.</summary>
public sealed class PrizePopup : PopupView<PrizePopupData>
{
    public Action? OnClose { get; set; }

    public override void OnBackKey() => OnClose?.Invoke();

    /// <summary>
    /// Skip continues where the podium ends: five prizes give three steps and two lines, three or
    /// fewer give no lines.
    /// </summary>
    protected override Element Build() => new PopupFrame("LE_PRIZES", () => OnClose?.Invoke())
    {
        Content = new Column
        {
            Gap = Theme.Space.M, Children =
            [
                new PrizePodium(Data.Prizes, Data.OnReward) { Margin = new(0, 0, 0, Theme.Space.S) }, .. Data.Prizes.Skip(PrizePodium.Steps).Select(Line),
                new Label(new Term("LE_PRIZES_GROW"), Theme.Small) { Align = Align.Top },
            ],
        },
        Buttons = [],
    };

    Row Line(Prize prize) => new()
    {
        Height = 92, Padding = new(20, 0, 14, 0), Gap = Theme.Space.M, Skin = Theme.Card,
        Children = [new Label(prize.Name, Theme.Heading) { Grow = 1 }, .. prize.Rewards.Select(reward => new RewardButton(reward, 72, Data.OnReward))],
    };
}

/// <summary>What the first three win, each on his step.</summary>
public sealed class PrizePodium : Row
{
    public const int Steps = 3;

    /// <summary>
    /// By place counted from 0, one for each of the Steps.
    /// </summary>
    static readonly string[] Medals = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];

    /// <param name="isLarge">has a page for itself</param>
    public PrizePodium(IReadOnlyList<Prize> prizes, Action<Reward>? onReward, bool isLarge = false)
    {
        (Gap, AlignItems) = (6, Align.Bottom);
        // Puts the winner in the middle, the second on the left and the third on the right. Places
        // without a prize drop out: two prizes leave second and first, none leaves an empty row.
        Children = [.. new[] { 1, 0, 2 }.Where(place => place < prizes.Count).Select(place => Step(prizes[place], place, onReward, isLarge ? 1.4f : 1))];
    }

    static Column Step(Prize prize, int place, Action<Reward>? onReward, float larger)
    {
        // Several rewards share a step, so their tiles are smaller. A single one for the winner on
        // a large podium gets 1.4 * 108 = 151.2, two get 89.6 each.
        float tile = larger * (prize.Rewards.Count > 1 ? 64 : place == 0 ? 108 : 92);
        return new()
        {
            Grow = 1, AlignItems = Align.Top, Gap = Theme.Space.S,
            Children =
            [
                new Row { Gap = Theme.Space.XS, Children = [.. prize.Rewards.Select(reward => new RewardButton(reward, tile, onReward))] },
                new Panel
                {
                    Height = larger * larger * (Podium.HeightOf(place) + 14), Align = Align.TopBar, Skin = Podium.SkinOf(place),
                    Child = new Column
                    {
                        AlignItems = Align.Center, Align = Align.Center, Children =
                        [
                            new Image(Medals[place], larger * 46), new Label(prize.Name, Theme.OnPicture.Sized(larger * 19)),
                        ],
                    },
                },
            ],
        };
    }
}

/// <summary>Shows what the ranks of an event or a season win.</summary>
public sealed class PrizePopupController(ScreenServices services, BoardRows rows, GearInfoPopUpViewController facts)
    : ScreenController<PrizePopup, PrizePopupData>(services, ViewType.PopUp)
{
    public async Task OpenView(IReadOnlyList<RankRewardDto> prizes)
    {
        // Awaited before Open, so the popup appears with its prizes complete, and the lambda below
        // returns this same record each time.
        var data = new PrizePopupData(await rows.GetPrizes(prizes)) { OnReward = facts.OpenView };
        Open(() => data, view => view.OnClose = CloseView);
    }
}
