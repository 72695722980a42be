/*
 * Draws the popup that tells what a gear box can hold. The view data brings the name, the picture,
 * the amounts and one entry for each pool; Build stacks the picture, a card for each entry and the
 * two amounts. The shares in an entry become chips in the colour of their rarity. The frame and
 * the back key both use OnBackKey, which leads to OnClose.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Boxes;

/// <summary>What a gear box draws from one of its pools.</summary>
/// <param name="Odds">the share of each rarity, 0 to 1</param>
public sealed record GearboxItemUIInfo(Term Title, Term Description, IReadOnlyList<(Rarity Rarity, float Share)> Odds);

public sealed record GearboxInfoViewData(Term Name, SKImage Picture, IReadOnlyList<GearboxItemUIInfo> Items)
{
    /// <summary>
    /// At zero the tile for this amount is hidden, and the same goes for the tickets.
    /// </summary>
    public int Coins { get; init; }
    public int Tickets { get; init; }
    public Action? OnClose { get; init; }
}

/// <summary>What a gear box can hold, with the odds.</summary>
public sealed class GearboxInfoView : PopupView<GearboxInfoViewData>
{
    public override void OnBackKey() => Data.OnClose?.Invoke();

    /// <summary>
    /// The picture shrinks from 190 to 150 as soon as there are three cards, which leaves them more
    /// height.
    /// </summary>
    protected override Element Build() => new PopupFrame(Data.Name, OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                new Showcase(new Image(Data.Picture)) { Height = Data.Items.Count > 2 ? 150 : 190, Room = new(0, 10, 0, 14) }.Swaying(),
                .. Data.Items.Select(Row),
                new Row
                {
                    Gap = Theme.Space.M,
                    Children = [Money("coin", "GBV_DROP_SC_TITLE", Data.Coins), Money("admission-tickets", "GBV_DROP_TICKETS_TITLE", Data.Tickets)],
                },
            ],
        },
    };

    static Column Row(GearboxItemUIInfo item) => new()
    {
        Padding = new(16, 12), Gap = 4, Skin = Theme.Card,
        Children =
        [
            new Label(item.Title, Theme.Heading.Sized(21)), new Label(item.Description, Theme.Small) { Wrap = true },
            new Row { Gap = 6, Margin = new(0, 4, 0, 0), Children = [.. item.Odds.Select(odds => Chance(odds.Rarity, odds.Share))] },
        ],
    };

    /// <summary>
    /// The share is a fraction and is multiplied by 100 here, with at most one decimal: 0.125 reads
    /// 12.5%, and 0.5 reads 50%.
    /// </summary>
    static Panel Chance(Rarity rarity, float share) => new()
    {
        Height = 28, Padding = new(9, 0), Skin = new Skin { Fill = Theme.Of(rarity).Color, Radius = 14 },
        Child = new Row
        {
            Gap = 5, AlignItems = Align.Center,
            Children = [new Label(Theme.Tiny.OnDark) { Term = $"R_{rarity}".ToUpperInvariant() }, new Label($"{share * 100:0.#}%", Theme.Tiny.OnDark)],
        },
    };

    static Row Money(string icon, string term, int amount) => new()
    {
        Grow = 1, Height = 52, Padding = new(12, 0), Gap = Theme.Space.S, Skin = Theme.Card, Visible = amount > 0,
        Children = [new Image(icon, 36), new Label(new Term(term, $"{amount:N0}"), Theme.Strong)],
    };
}
