/*
 * Draws the question whether a quest should be replaced and reports the answer through OnChoose.
 * CanPay and HasAds decide which buttons stand there, and the popup leaves closing to whoever set
 * OnChoose.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Quests;

/// <param name="Message">what the player gets for it</param>
/// <param name="Used">how often it was done here</param>
public sealed record RefreshPopupData(SKImage Picture, Term Message, Term Used, string Currency, int Price)
{
    public bool CanPay { get; init; }
    /// <summary>An advertisement can pay for it.</summary>
    public bool HasAds { get; init; }
}

/// <summary>
/// RefreshPopupController acts on these: Refresh and Ads can go back to the journal page as ways to
/// pay, while AddFunds leads to a purchase first and Abandon ends the question.
/// </summary>
public enum RefreshChoice { Abandon, Refresh, AddFunds, Ads }

/// <summary>Asks whether a quest shall give way to another one, and what pays for it.</summary>
public sealed class RefreshPopup : PopupView<RefreshPopupData>
{
    public Action<RefreshChoice>? OnChoose { get; set; }

    /// <summary>
    /// Going back counts as an answer, so it takes the same way as the buttons.
    /// </summary>
    public override void OnBackKey() => OnChoose?.Invoke(RefreshChoice.Abandon);

    /// <summary>
    /// Reads Data directly and not through Bind, so Data must be set before this runs. CanPay swaps
    /// the red price and the funds button for a button that carries the price. HasAds puts the
    /// advertisement where the cancel button would be, and leaving is then up to the frame's OnBack
    /// or the back key.
    /// </summary>
    protected override Element Build() => new PopupFrame("Q_REFRESH_TITLE", OnBack)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Center,
            Children =
            [
                new Showcase(new Image(Data.Picture)) { Width = 428, Height = 176 }.Swaying(),
                new Label(Data.Message, Theme.Body.Sized(20)) { Id = "message", Wrap = true, Align = Align.Center },
                Data.CanPay ? null : new IconAmount(Data.Currency, $"{Data.Price:N0}", Theme.Heading.Sized(26)) { Id = "price", Color = Theme.Red },
                new Label(Data.Used, Theme.Small) { Id = "used" },
            ],
        },
        Buttons =
        [
            Data.HasAds ? new SecondaryButton("Q_REFRESH_ADS", () => OnChoose?.Invoke(RefreshChoice.Ads)) { Id = "ads", Icon = "monitor-play-fill" }
                : new QuietButton("UI_GENERIC_CANCEL_TEXT", OnBack) { Id = "no" },
            Data.CanPay ? new PriceButton(new(Data.Currency, Data.Price), () => OnChoose?.Invoke(RefreshChoice.Refresh)) { Id = "yes", IsMain = true }
                : new SecondaryButton("Q_REFRESH_ADD_FUNDS", () => OnChoose?.Invoke(RefreshChoice.AddFunds)) { Id = "funds" },
        ],
    };
}
