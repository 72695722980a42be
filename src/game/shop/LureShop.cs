/*
 * Draws the lures for sale as a grid, with a line for the fish filter above it and a card for the
 * chosen lure below. The view keeps no state of its own: Build lays out one tree, and the bound
 * parts take their text and visibility from the current LureShopData. A tap only calls a callback,
 * so the owner has to answer a selection or a filter with new data.
 */
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

public sealed record LureShopData(IReadOnlyList<ProductData> Products, ProductData? Selected)
{
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    public IReadOnlyList<FishCardData> Fish { get; init; } = [];
    /// <summary>The fish by which the list is filtered; empty shows all lures.</summary>
    public string Filter { get; init; } = "";
}

/// <summary>The store's lures, and which fish the chosen one is for.</summary>
public sealed class LureShop : View<LureShopData>
{
    public Action<ProductData>? OnSelect { get; set; }
    public Action<ProductData>? OnBuy { get; set; }
    public Action<ProductData>? OnInfo { get; set; }
    /// <summary>
    /// Handed to its button by value while Build runs, as OnClearFilter is, so both must be set
    /// before that. OnBuy and OnInfo are looked up at each tap.
    /// </summary>
    public Action? OnFilter { get; set; }
    public Action? OnClearFilter { get; set; }

    protected override Element Build() => new Column
    {
        Gap = Theme.Space.S,
        Children = [FilterLine(), List(), Nothing(), Chosen()],
    };

    /// <summary>
    /// Products has to come already narrowed, for Filter only changes the words here: 12 products
    /// without a filter read "12 lures", 3 with the filter "Pike" read "3 lures for Pike" and bring
    /// the red button.
    /// </summary>
    Row FilterLine() => new()
    {
        Gap = Theme.Space.S, Height = 48, Padding = new(4, 0),
        Children =
        [
            new Label(Theme.Strong) { Grow = 1, Color = Theme.InkSoft }.Bind(label =>
                label.Text = Data.Filter == "" ? $"{Data.Products.Count} lures" : $"{Data.Products.Count} lures for {Data.Filter}"),
            new RoundButton("x-bold", OnClearFilter, 44, Theme.RedButton) { Id = "clearFilter" }.Bind(button => button.Visible = Data.Filter != ""),
            new RoundButton("funnel-fill", OnFilter, 48, Theme.WhiteButton) { Id = "filter" },
        ],
    };

    /// <summary>
    /// Tests the same count as Nothing, the opposite way, so just one of the two fills the room
    /// above the card.
    /// </summary>
    ListView<ProductData, ProductCard> List() => new ListView<ProductData, ProductCard>
    {
        Id = "products", Grow = 1, Columns = 3, RowHeight = 174, Gap = 14, Padding = new(6, 10, 6, 8),
        Prepare = card => card.OnTap = OnSelect,
    }.Bind(list => (list.Items, list.Visible) = (Data.Products, Data.Products.Count > 0));

    Panel Nothing() => new Panel
    {
        Grow = 1,
        Child = new EmptyState("tropical-fish", "No lure for this fish", "New lures come every day.",
            new SecondaryButton("Show all", OnClearFilter)),
    }.Bind(panel => panel.Visible = Data.Products.Count == 0);

    /// <summary>
    /// Visible only with a selection and a list that isn't empty; the info and buy buttons rely on
    /// that when they pass Data.Selected on. With five fish in Data.Fish, the last two are left
    /// out.
    /// </summary>
    Column Chosen() => new Column
    {
        Skin = Theme.Card, Padding = 14, Gap = 10,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.S, Height = 44,
                Children =
                [
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Heading with { LineHeight = 1.1f }).Bind(label => label.Text = Data.Selected?.Name ?? ""),
                            new Label(Theme.Small).Bind(label =>
                            {
                                // Without a selection the old text stays, but the whole card is
                                // hidden then.
                                if (Data.Selected is not { } product) return;
                                var rarity = Theme.Of(product.Rarity);
                                label.Text = $"<color={rarity.Color}><b>{rarity.Name}</b></color>  ·  {product.Count} in a pack";
                            }),
                        ],
                    },
                    new RoundButton("info-bold", () => OnInfo?.Invoke(Data.Selected!), 46, Theme.WhiteButton) { Id = "info" },
                ],
            },
            new Row { Gap = Theme.Space.S }.Each(() => Data.Stats, stat => new StatPill(stat.Sign, stat.Name, stat.Value) { Grow = 1 }),
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new Row { Gap = 10, Grow = 1, AlignItems = Align.TopLeft }
                        .Each(() => Data.Fish.Take(3), fish => new FishCard(fish) { PictureWidth = 84 }),
                    new PrimaryButton("Buy", () => OnBuy?.Invoke(Data.Selected!)) { Id = "buy", Width = 170, Height = 78, TextSize = 32 },
                ],
            },
        ],
    }.Bind(panel => panel.Visible = Data.Selected != null && Data.Products.Count > 0);
}
