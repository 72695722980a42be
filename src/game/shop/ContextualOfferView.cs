/*
 * Draws a popup with a card for each offered platinum pack, or an empty state when there are none.
 * ContextualOfferView lays out the frame and makes one ContextualCardHandler per ContextualCard.
 * The handler draws the card and, on a click, awaits the card's own Buy function, with its button
 * busy meanwhile. Neither class closes the popup after a purchase: that is left to whoever
 * supplied Buy.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

/// <summary>A pack of platinum on its card.</summary>
/// <param name="Quantity">how much platinum it gives</param>
/// <param name="Buy">ends when the purchase has ended, however it ended</param>
public sealed record ContextualCard(Term Title, int Quantity, Price Price, Func<Task> Buy)
{
    public SKImage? Picture { get; init; }
    /// <summary>In percent; 0 hides it.</summary>
    public int Bonus { get; init; }
    /// <summary>The one that gives more for the money.</summary>
    public bool IsBest { get; init; }
}

public sealed record ContextualOfferViewData(IReadOnlyList<ContextualCard> Offers)
{
    public Action? CloseEvent { get; init; }
}

/// <summary>Too little platinum: one pack that is just enough, and a bigger one that is the better bargain.</summary>
public sealed class ContextualOfferView : PopupView<ContextualOfferViewData>
{
    /// <summary>
    /// Build also hands this to the frame as its close action, so both ways out end in CloseEvent.
    /// If that is null, nothing happens.
    /// </summary>
    public override void OnBackKey() => Data.CloseEvent?.Invoke();

    /// <summary>
    /// The number of offers is read here to hide the message and the row and to add the empty
    /// state, so the list should be complete before the view is built.
    /// </summary>
    protected override Element Build() => new PopupFrame("COV_TITLE", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Label(new Term("COV_MESSAGE"), Theme.Body.Sized(20)) { Wrap = true, Align = Align.Center, Visible = Data.Offers.Count > 0 },
                new Row { Gap = Theme.Space.L, AlignItems = Align.Top, Visible = Data.Offers.Count > 0 }.Each(() => Data.Offers, offer => new ContextualCardHandler(offer)),
                Data.Offers.Count > 0 ? null : new EmptyState("platinum-bars", "COV_NONE", "COV_NONE_DESC") { IsSmall = true, Host = "keeper-worried" },
            ],
        },
        Buttons = [],
    };
}

/// <summary>One of the two packs.</summary>
public sealed class ContextualCardHandler : Panel
{
    static readonly Skin Best = Theme.Feature with { Fill = (new SKColor(255, 214, 92), new SKColor(240, 122, 24)), Border = new SKColor(255, 246, 203) };

    readonly PriceButton button;
    bool isBuying;

    public ContextualCardHandler(ContextualCard offer)
    {
        (Width, Height) = (206, 330);
        // Made ahead of the children because two of them need it: the column shows it, and Rays
        // gets it through a function.
        var picture = new Image(offer.Picture) { Width = 150, Height = 138 };
        Skin = offer.IsBest ? Best : Theme.Feature;
        Children =
        [
            new Panel
            {
                // The margin of 3 leaves the card's edge free, and the radius shrinks by the same
                // 3 so that the inner corners run parallel to the outer ones.
                Margin = 3, Clip = true, Skin = new Skin { Radius = Theme.Radius.Card - 3 }, Child = new Rays(() => picture)
                {
                    Reach = 190, Alpha = 0.6f, Color = offer.IsBest ? Theme.White : Theme.Wave.Top,
                },
            },
            new Column
            {
                Padding = new(12, 14, 12, 14), Gap = Theme.Space.S, AlignItems = Align.Top,
                Children =
                [
                    new Label(offer.Title, Theme.OnPicture.Sized(20)),
                    picture,
                    new IconAmount("platinum", $"{offer.Quantity:N0}", Theme.OnPicture.Sized(34)),
                    new Spacer(),
                    button = new PriceButton(offer.Price, () => Buy(offer)) { Id = offer.IsBest ? "more" : "enough", Width = 178, Height = 66, TextSize = 25 },
                ],
            },
            new Burst(offer.Bonus > 0 ? $"+{offer.Bonus}%" : "", 78) { Align = Align.TopRight, Margin = new(0, 108, -14, 0), Visible = offer.Bonus > 0 },
        ];
    }

    /// <summary>
    /// Nothing awaits this: it is started by the button's click action. An exception from the
    /// card's Buy is not caught here and leaves the method once the finally block has run.
    /// </summary>
    async void Buy(ContextualCard offer)
    {
        // Drops clicks that come while this card's purchase is running. The flag belongs to one
        // card, not to the whole popup.
        if (isBuying) return;
        isBuying = button.IsBusy = true;
        try
        {
            await offer.Buy();
        }
        finally
        {
            // Done in finally so that the button can be used again after a purchase that was
            // cancelled or failed, when the popup is still open.
            isBuying = button.IsBusy = false;
        }
    }
}
