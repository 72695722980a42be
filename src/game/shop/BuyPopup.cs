/*
 * Shows one product with its picture, text and contents, and a button for each of its prices.
 * Build reads the product and Inside while it makes the elements, whereas Missing and Paying are
 * read in Bind callbacks. A click hands the chosen Price to OnPay; the popup itself neither pays
 * nor closes after it.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

public sealed record PurchaseData(ProductData Product, string Text)
{
    /// <summary>What is in a gear box.</summary>
    public IReadOnlyList<Reward> Inside { get; init; } = [];
    /// <summary>The currency whose button waits for the server's answer.</summary>
    public string? Paying { get; init; }
    /// <summary>What the player lacks, such as "160 gems".</summary>
    public string Missing { get; init; } = "";
}

/// <summary>The last look before paying: one button for each currency that buys it.</summary>
public sealed class BuyPopup : View<PurchaseData>
{
    public BuyPopup() => (Modal, Transition, OnBack) = (true, Transition.Pop, Close);

    public Action<Price>? OnPay { get; set; }

    void Close() => Stage?.Hide(this);

    /// <summary>
    /// An empty Inside gives the title "Buy" and no row of tiles; a single reward in it is enough
    /// for "Gear box" and the row.
    /// </summary>
    protected override Element Build() => new PopupFrame(Data.Inside.Count > 0 ? "Gear box" : "Buy", Close)
    {
        Content = new Column
        {
            Gap = Theme.Space.M, AlignItems = Align.Top,
            Children =
            [
                Picture(),
                new Label(Data.Product.Name, Theme.Heading.Sized(30)),
                new Label(Data.Text, Theme.Body with { Color = Theme.InkSoft }) { Wrap = true, Align = Align.Top },
                Data.Inside.Count == 0 ? null : new Row
                {
                    Gap = Theme.Space.M, Children = [.. Data.Inside.Select(reward => new RewardTile(reward) { Side = 84 })],
                },
                new Chip("warning-fill") { IconTint = Theme.Amber }
                    .Bind(chip => (chip.Text, chip.Visible) = ($"You need {Data.Missing} more", Data.Missing != "")),
            ],
        },
        Buttons = [.. Data.Product.Prices.Select(PayButton)],
    };

    Panel Picture() => new()
    {
        Width = 200, Height = 180, Skin = Theme.Of(Data.Product.Rarity).Frame,
        Children =
        [
            new Image(Data.Product.Picture) { Margin = new(16, 12, 16, 20) },
            new AmountLabel(Data.Product.Count) { Visible = Data.Product.Count > 1, TextSize = 28 },
        ],
    };

    /// <summary>
    /// An amount of 0 makes a "Collect" button instead of one with a price. It goes through OnPay
    /// as well, so the handler must expect a price of zero.
    /// </summary>
    ActionButton PayButton(Price price)
    {
        ActionButton button = price.Amount == 0
            ? new PrimaryButton("Collect", () => OnPay?.Invoke(price))
            : new PriceButton(price.Currency, price.Amount, () => OnPay?.Invoke(price));
        button.Id = price.Currency;
        // With Paying null no button is busy and all are enabled. Once it names a currency, that
        // button is busy and those of other currencies are disabled, so no second payment starts
        // from them. Missing plays no part here: it shows the warning but locks nothing.
        return button.Bind(self => (self.IsBusy, self.Enabled) = (Data.Paying == price.Currency,
            Data.Paying == null || Data.Paying == price.Currency));
    }
}
