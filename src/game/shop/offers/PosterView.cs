/*
 * Lays out a single offer as a popup, with rays behind the poster and a round close button at its
 * corner. The controller passes in a PosterViewData; the view only draws it and reports closing
 * through OnClose. Both popups share this layout and differ in type alone, which gives each
 * controller a view class of its own.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

public sealed record PosterViewData(OfferData Offer)
{
    /// <summary>
    /// Called by the back key and the close button alike; if null, neither does anything.
    /// </summary>
    public Action? OnClose { get; init; }
    /// <summary>For the layout that shows the best piece from all sides.</summary>
    public OfferStar? Star { get; init; }
}

/// <summary>One offer over the screen: to be bought, or closed with one press.</summary>
public abstract class PosterView : PopupView<PosterViewData>
{
    public override void OnBackKey() => Data.OnClose?.Invoke();

    protected override Element Build()
    {
        // The rays come before the poster in the list, so they get a lambda that reads this
        // variable once it is set.
        OfferPoster poster = null!;
        return new Panel
        {
            Children =
            [
                new Rays(() => poster) { Reach = 560, Alpha = 0.8f },
                new Magnifier
                {
                    Child = new Panel
                    {
                        Child = new Panel
                        {
                            Width = 500, Align = Align.Center, Blocks = true,
                            Children =
                            [
                                poster = new OfferPoster { IsPopup = true, Star = Data.Star }.Bind(poster => poster.Update(Data.Offer)),
                                new RoundButton("x-bold", OnBackKey, 58, Theme.RedButton) { Id = "close", Align = Align.TopRight, Margin = new(0, -22, -8, 0) },
                            ],
                        },
                    },
                },
            ],
        };
    }
}

/// <summary>The starter pack.</summary>
public sealed class OfferPopupView : PosterView;

/// <summary>A promotion.</summary>
public sealed class PromotionalView : PosterView;
