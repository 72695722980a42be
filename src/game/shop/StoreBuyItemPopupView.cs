using Kestro.Runtime.Boxes;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Shop;

/// <param name="Product">as on its card in the store</param>
/// <param name="Text">a sentence about it</param>
public sealed record StoreBuyItemPopupViewData(ProductData Product, Term Text)
{
    /// <summary>What is in a gear box.</summary>
    public IReadOnlyList<Reward> Inside { get; init; } = [];
    /// <summary>The currency whose button waits for the server's answer; the others wait with it.</summary>
    public string? Paying { get; init; }
    /// <summary>Above 0: the player's level from which he can use it.</summary>
    public int UsableFrom { get; init; }
    /// <summary>It isn't on sale any more, or not today.</summary>
    public bool IsSoldOut { get; init; }
}

/// <summary>The last look before paying: one button for each currency that buys it.</summary>
public sealed class StoreBuyItemPopupView : PopupView<StoreBuyItemPopupViewData>
{
    public Action<Price>? BuyButtonAction { get; set; }
    public Action? CloseButtonAction { get; set; }

    public override void OnBackKey()
    {
        if (Data.Paying == null) CloseButtonAction?.Invoke();
    }

    protected override Element Build() => new PopupFrame(Data.Product.Name, OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M, AlignItems = Align.Top,
            Children =
            [
                new Showcase(Picture(), Signs()) { Width = 428, Height = 230, Reach = 330, Rarity = Data.Product.Rarity }.Swaying(),
                new Label(Data.Text, Theme.Body.Sized(19) with { Color = Theme.InkSoft }) { Id = "text", Wrap = true, Align = Align.Center },
                Data.Inside.Count == 0 ? null : new Row
                {
                    Gap = Theme.Space.S, Children = [.. Data.Inside.Select(row => new GearBoxItemInfo(row.Icon, row.Name, row.Amount))],
                },
                new Chip("lock-key-fill") { Id = "level", IconTint = Theme.Amber }
                    .Bind(chip => (chip.Text, chip.Visible) = (string.Format(Stage!.Translate("BPV_USABLE_FROM"), Data.UsableFrom), Data.UsableFrom > 0)),
            ],
        },
        Buttons = Data.IsSoldOut ? [new QuietButton("BPV_SOLD_OUT") { Id = "soldOut", Enabled = false }] : [.. Data.Product.Prices.Select(PayButton)],
    };

    Image Picture() => new Image().Bind(image => (image.Source, image.Icon) = (Data.Product.Picture, Data.Product.Icon));

    Panel Signs() => new()
    {
        Touchable = false,
        Children =
        [
            new Label(Theme.Of(Data.Product.Rarity).Name, Theme.OnPicture.Sized(18))
            {
                Align = Align.TopLeft, Margin = new(16, 12, 0, 0), Visible = Data.Product.Rarity > Rarity.Common,
            },
            new AmountLabel(Data.Product.Count) { Visible = Data.Product.Count > 1, TextSize = 34, Margin = new(0, 0, 18, 10) },
            new Badge { Term = Data.Product.IsNew ? (Term)"LU_NEW" : null, Align = Align.TopRight, Margin = new(0, 12, 14, 0) },
        ],
    };

    /// <summary>Who can't pay may press all the same: then he is shown how he could.</summary>
    ActionButton PayButton(Price price, int index)
    {
        ActionButton button = price.Amount == 0
            ? new PrimaryButton("STR_COLLECT", () => BuyButtonAction?.Invoke(price))
            : new PriceButton(price, () => BuyButtonAction?.Invoke(price)) { IsMain = index == 0 };
        (button.Id, button.Identity) = (price.Currency, (int)(price.Currency == "coin" ? UIElementIdentity.LureSoftCurrencyButton : UIElementIdentity.None));
        return button.Bind(self =>
        {
            self.IsBusy = Data.Paying == price.Currency;
            self.Enabled = Data.Paying == null || self.IsBusy;
            if (price.Amount > 0) self.Cost = Data.Product.Prices.FirstOrDefault(now => now.Currency == price.Currency) ?? price;
        });
    }
}
