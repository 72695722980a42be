/*
 * Shows a swap of platinum for a currency that is missing: the shortfall, what goes and what
 * comes, the platinum balance and any ways to earn more. The view calculates no prices: for 95
 * missing coins, Conversion.ToCoins supplies 95, a price of 10 and 100 coins in return. Clicks
 * leave through CovertButton and CloseEvent, which CurrencyConverterPopViewController sets when it
 * opens the view.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <param name="Icon">of the currency that is missing</param>
/// <param name="CurrencyValue">what is missing of it</param>
/// <param name="HardCurrencyValue">what the swap costs</param>
/// <param name="SoftCurrencyValue">what it brings</param>
public sealed record CurrencyConverterPopViewData(string Icon, int CurrencyValue, int HardCurrencyValue, int SoftCurrencyValue)
{
    /// <summary>The player's platinum.</summary>
    public int Balance { get; init; }
    /// <summary>What helps who has too little of that, too.</summary>
    public IReadOnlyList<EarningWay> Ways { get; init; } = [];
}

/// <summary>A little money is missing: platinum makes it good on the spot.</summary>
public sealed class CurrencyConverterPopView : PopupView<CurrencyConverterPopViewData>
{
    const string Platinum = "platinum";

    /// <summary>
    /// Invoked without a look at the balance: the controller compares it with the price again and,
    /// when it falls short, goes on to another popup instead of swapping.
    /// </summary>
    public Action? CovertButton { get; set; }
    public Action? CloseEvent { get; set; }

    public override void OnBackKey() => CloseEvent?.Invoke();

    protected override Element Build() => new PopupFrame("STR_NOT_ENOUGH_CURRENCY_POPUP_TITLE", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Label(Theme.Body.Sized(22)) { Id = "missing" }.Bind(label => label.Term = new("CCV_MISSING", Amount(Data.Icon, Data.CurrencyValue))),
                new Showcase(new Panel(), Swap()) { Width = 428, Height = 196, Reach = 300 },
                new BalanceLine(Platinum).Bind(line => (line.Amount, line.IsShort) = (Data.Balance, Data.Balance < Data.HardCurrencyValue)),
                new Panel { Align = Align.TopBar }.Switch(() => Data.Ways.Count, _ => new EarningTiles(Data.Ways)).Bind(ways => ways.Visible = Data.Ways.Count > 0),
            ],
        },
        Buttons =
        [
            new PrimaryButton("", () => CovertButton?.Invoke()) { Id = "convert" }
                .Bind(button =>
                {
                    button.Term = "CCV_SWAP";
                    // A balance equal to the price is enough. The balance line above uses the
                    // exact opposite for IsShort, so the two comparisons have to change together.
                    button.Cost = new(Platinum, Data.HardCurrencyValue) { CanPay = Data.Balance >= Data.HardCurrencyValue };
                }),
        ],
    };

    /// <summary>
    /// Size of the larger picture in the swap, and the height that Side pads the smaller one to.
    /// </summary>
    const float Tallest = 122;

    static string Amount(string icon, int amount) => $"<sprite name={icon}> <b>{amount:N0}</b>";

    /// <summary>What goes and what comes, with the way between them.</summary>
    Row Swap()
    {
        // The left arrow, turned by 180 degrees, points right, from the platinum to what it buys.
        // A radius of 31 is half of 62, which makes the plate round.
        var arrow = new IconPlate("arrow-left-bold", 62, Theme.GreenButton with { Radius = 31, Lip = 4 }) { Tint = Theme.White, Rotation = 180 };
        arrow.Pulse(0.1f, 0.6f);
        return new Row
        {
            Align = Align.Center, Gap = 26,
            Children = [Side(Platinum, () => Data.HardCurrencyValue, 92), arrow, Side(null, () => Data.SoftCurrencyValue, Tallest)],
        };
    }

    /// <summary>
    /// A null icon stands for the missing currency in Data.Icon; "coin" is just a start value that
    /// Bind replaces. The margin evens out the heights: a size of 92 gets 15 above and 15 below,
    /// 122 in all, so the numbers under both pictures stand level. A size above Tallest would turn
    /// the margin negative.
    /// </summary>
    Column Side(string? icon, Func<int> amount, float size) => new()
    {
        Width = 124, Gap = 2, AlignItems = new(Place.Center, Place.Center),
        Children =
        [
            new Image("coin", size) { Outline = Theme.White, Margin = new(0, (Tallest - size) / 2) }.Bind(image => image.Icon = icon ?? Data.Icon),
            new Label(Theme.OnPicture.Sized(32)).Bind(label => label.Text = $"{amount():N0}"),
        ],
    };
}
