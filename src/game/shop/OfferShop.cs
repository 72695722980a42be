/*
 * Shows offers in a scrolling column, the first as a large poster and the rest as smaller cards.
 * OfferShop makes a StarOffer or an OfferCard for each OfferData and hands its own OnBuy on to it,
 * so a tap on any buy button ends in the owner's callback with that offer. Both kinds share
 * OfferCard.BuyButton, which turns the offer's state into the button's text and decides whether it
 * can be pressed. The order of the list is the owner's: nothing is sorted here.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

/// <summary>
/// Active comes first and so is the default: an offer made without a State can be bought.
/// </summary>
public enum OfferState { Active, Bought, Expired }

public sealed record OfferData(string Id, string Title, string Price, IReadOnlyList<Reward> Rewards)
{
    public OfferState State { get; init; }
    /// <summary>What it would cost without the discount.</summary>
    public string OldPrice { get; init; } = "";
    /// <summary>On the seal, such as "−40%" or "+25%".</summary>
    public string Seal { get; init; } = "";
    public SKImage? Picture { get; init; }
    /// <summary>
    /// In seconds. At 0 or below, the countdown is hidden; that alone doesn't close the offer,
    /// since only State does.
    /// </summary>
    public double EndsIn { get; init; }
    public int Bought { get; init; }
    /// <summary>
    /// The count is shown only above 1: with Bought 1 and Limit 3 it reads "1 of 3 bought", while
    /// an offer with the default limit says nothing.
    /// </summary>
    public int Limit { get; init; } = 1;
    public bool IsBuying { get; init; }
}

/// <summary>Bundles for a limited time. The first is the star, the others follow in a list.</summary>
public sealed class OfferShop : View<IReadOnlyList<OfferData>>
{
    /// <summary>
    /// Read while the cards are being made, so it must be set before the view is built.
    /// </summary>
    public Action<OfferData>? OnBuy { get; set; }

    protected override Element Build() => new ScrollView
    {
        Id = "offers", Padding = new(4, 10, 4, 10),
        Content = new Column { Gap = 18 }.Each(() => Data.Index(), offer =>
            offer.Index == 0 ? new StarOffer { Data = offer.Item, OnBuy = OnBuy } : new OfferCard { Data = offer.Item, OnBuy = OnBuy }),
    };
}

/// <summary>The offer of the day, as large as a poster.</summary>
public sealed class StarOffer : View<OfferData>
{
    public Action<OfferData>? OnBuy { get; set; }

    /// <summary>
    /// Set within Build, after the Rays that point at it have been made. That is why Rays takes a
    /// function and not the image itself, which would still be null at that moment.
    /// </summary>
    Image picture = null!;

    protected override Element Build() => new Panel
    {
        Height = 326, Skin = Theme.Feature with { Radius = 24 },
        Children =
        [
            new Panel
            {
                // Only this inner panel clips, to the same radius as the skin around it, so rays
                // and picture end at the rounded corners. The seal is a child of the outer panel
                // because its negative margins let it stick out over the edge.
                Clip = true, Skin = new Skin { Radius = 24 },
                Children = [new Rays(() => picture) { Reach = 260 },
                    picture = new Image(Data.Picture) { Width = 196, Height = 180, Align = Align.TopRight, Margin = new(0, 26, 44, 0) }],
            },
            new Column
            {
                Align = Align.TopLeft, Margin = new(18, 16, 0, 0), Gap = Theme.Space.S, Width = 240, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label(Data.Title, Theme.Display.Sized(34)) { Wrap = true },
                    new CountdownChip { SecondsLeft = Data.EndsIn, Visible = Data.EndsIn > 0 },
                    Data.Limit > 1 ? new Label($"{Data.Bought} of {Data.Limit} bought", Theme.Small.OnDark) : null,
                ],
            },
            new Column
            {
                Align = Align.BottomBar, Padding = new(16, 0, 16, 16), Gap = Theme.Space.M,
                Children =
                [
                    new Row { Gap = Theme.Space.M, Children = [.. Data.Rewards.Select(reward => new RewardTile(reward) { Side = 68 })] },
                    OfferCard.BuyButton(() => Data, () => OnBuy?.Invoke(Data), 66),
                ],
            },
            new Burst(Data.Seal, 92) { Align = Align.TopRight, Margin = new(0, -12, -8, 0), Visible = Data.Seal != "" },
        ],
    };
}

/// <summary>One of the smaller offers.</summary>
public sealed class OfferCard : View<OfferData>
{
    public Action<OfferData>? OnBuy { get; set; }

    /// <summary>
    /// The room is small, so only the first four rewards are shown, where the poster shows them
    /// all. Bought and expired offers stay in the list but are dimmed to 0.75.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Height = 148, Skin = Theme.Card,
        Children =
        [
            new Row
            {
                // A padding of 12 above and below leaves 148 − 24 = 124, just the height of the
                // picture's frame.
                Padding = 12, Gap = 14,
                Children =
                [
                    new Panel { Width = 124, Height = 124, Skin = Theme.Well, Child = new Image(Data.Picture) { Margin = 8 } },
                    new Column
                    {
                        Grow = 1, Gap = 5,
                        Children =
                        [
                            new Label(Data.Title, Theme.Heading.Sized(22)),
                            new Row { Gap = Theme.Space.M, Children = [.. Data.Rewards.Take(4).Select(Small)] },
                            new Spacer(),
                            new CountdownChip { SecondsLeft = Data.EndsIn, Visible = Data.EndsIn > 0, Align = Align.TopLeft },
                            Data.Limit > 1 ? new Label($"{Data.Bought} of {Data.Limit} bought", Theme.Tiny) : null,
                        ],
                    },
                ],
            },
            BuyButton(() => Data, () => OnBuy?.Invoke(Data), 54).With(button =>
                (button.Align, button.Width, button.Margin) = (Align.BottomRight, 160, new(0, 0, 12, 10))),
            new Burst(Data.Seal, 70) { Align = Align.TopRight, Margin = new(0, -10, -6, 0), Visible = Data.Seal != "" },
        ],
    }.Bind(card => card.Alpha = Data.State == OfferState.Active ? 1 : 0.75f);

    static IconAmount Small(Reward reward) => new(reward.Icon, $"{reward.Amount:N0}", Theme.Strong.Sized(16));

    /// <summary>The price, or why there is none.</summary>
    internal static ActionButton BuyButton(Func<OfferData> data, Action onTap, float height)
    {
        // The text grows with the button: a height of 66 gives size 26.4, a height of 54 gives
        // 21.6. The id is taken once, here, while look, text and state are read through the
        // function whenever the binding runs.
        return new PrimaryButton("", onTap) { Id = $"buy-{data().Id}", Height = height, TextSize = height * 0.4f }.Bind(button =>
        {
            var offer = data();
            button.Look = Theme.GoldButton;
            button.IsBusy = offer.IsBuying;
            (button.Text, button.Enabled) = offer.State switch
            {
                OfferState.Bought => ("<sprite name=check-bold> Bought", false),
                OfferState.Expired => ("Over", false),
                _ => (offer.Price, true),
            };
        });
    }
}
