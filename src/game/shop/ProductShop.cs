/*
 * Shows goods of any kind in a grid, with a closer look at the chosen one, in two layouts built
 * from the same small methods. Build switches between Tall, where the details fold away below the
 * list, and Wide, where they have a page beside it. Nearly all that is seen comes from
 * ProductShopData through bindings, and taps go out through callbacks, so the owner must answer
 * with new data. Callbacks and the elements handed in should be set before Build, because several
 * are read while the layout is made. What the view was given as Belonging is disposed of when it
 * is detached.
 */
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Inventory;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>
/// A null Selected hides all the details in both layouts. Stats, Fish, Text, Warning and Inside
/// describe the chosen product, and each of them hides its own row when it is empty or null.
/// </summary>
public sealed record ProductShopData(IReadOnlyList<ProductData> Products, ProductData? Selected)
{
    /// <summary>What the player can't use yet, in a part of its own.</summary>
    public IReadOnlyList<ProductData> Later { get; init; } = [];
    /// <summary>What is for sale, such as "Lures".</summary>
    public Term Kind { get; init; } = "";
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    public IReadOnlyList<FishCardData> Fish { get; init; } = [];
    /// <summary>For what has no numbers: a sentence.</summary>
    public Term? Text { get; init; }
    /// <summary>Why it would be of no use on the trip that goes on.</summary>
    public Term? Warning { get; init; }
    /// <summary>What a gear box gives.</summary>
    public IReadOnlyList<Reward> Inside { get; init; } = [];
    /// <summary>Whom the lures are for, if the list shows no others.</summary>
    public string Filter { get; init; } = "";
    /// <summary>The player has left something out.</summary>
    public bool IsFiltered { get; init; }
    /// <summary>The parts of the tab, with the new things in each; nothing if it has only one.</summary>
    public IReadOnlyList<(Tab Tab, int News)> Parts { get; init; } = [];
    public string Part { get; init; } = "";
    /// <summary>What lessons call the button that buys.</summary>
    public UIElementIdentity BuyButton { get; init; }
}

/// <summary>Goods side by side, and below them a closer look at the chosen one.</summary>
public sealed class ProductShop : View<ProductShopData>
{
    public Action<ProductData>? OnSelect { get; set; }
    public Action<ProductData>? OnBuy { get; set; }
    /// <summary>
    /// Looked up at each tap, but its presence also decides whether the info button is visible at
    /// all, and that is settled when the button is made.
    /// </summary>
    public Action<ProductData>? OnInfo { get; set; }
    public Action<string>? OnPart { get; set; }
    public Action? OnFilter { get; set; }
    public Action? OnClearFilter { get; set; }
    /// <summary>The goods get more room, or less.</summary>
    public Action? OnExpand { get; set; }
    /// <summary>Shows the chosen piece from all sides. Without it there is its picture.</summary>
    public GearModelViewer? Model { get; init; }
    /// <summary>Stands beside the goods, to try them on.</summary>
    public Element? Figure { get; init; }
    /// <summary>Ends with the view.</summary>
    public IDisposable? Belonging { get; init; }
    /// <summary>Leads from an empty shelf to what the player has bought.</summary>
    public Action? OnWear { get; init; }

    /// <summary>
    /// Up to this many goods, with nothing for later, get larger cards in the wide layout: two
    /// columns, each row 1.5 × 174 = 261 high.
    /// </summary>
    const int FewGoods = 4;
    const float RowHeight = 174, WideRowHeight = 166, FigureWidth = 184;

    /// <summary>
    /// True once a list has been filled for the first time. It belongs to the view and not to the
    /// list, so a change of layout or new data doesn't scroll the player away again.
    /// </summary>
    bool isSeen;

    /// <summary>
    /// Goods for later count too: a shelf with only those is still a list, not an empty state.
    /// </summary>
    bool IsEmpty => Data.Products.Count + Data.Later.Count == 0;

    protected override Element Build() => new Panel().Switch(() => HasWideRoom, isWide =>
    {
        // There is one Figure for both layouts, so it is taken out of the old one before the new
        // one adopts it.
        if (Figure?.Parent is Container before) before.Remove(Figure);
        // Beside the list it keeps a fixed width of 184; on the wide page NaN stands for no fixed
        // width.
        if (Figure != null) (Figure.Width, Figure.Margin) = isWide ? (float.NaN, default) : (FigureWidth, new Edges(0, 10, 0, 8));
        return isWide ? Wide() : Tall();
    });

    /// <summary>
    /// With a figure beside it the list has two columns, otherwise three. The row around both is
    /// hidden when the shelf is empty, because the list hides only itself and the figure would be
    /// left standing alone.
    /// </summary>
    Column Tall() => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            Head(),
            Figure == null ? List(3) : new Row { Grow = 1, Gap = Theme.Space.S, AlignItems = Align.Fill, Children = [Figure, List(2)] }
                .Bind(row => row.Visible = !IsEmpty),
            Nothing(),
            new ExpandStoreUi(Chosen(), Line()) { OnToggle = OnExpand }.Bind(panel => panel.Visible = Data.Selected != null),
        ],
    };

    /// <summary>The chosen one has a page of its own.</summary>
    Spread Wide() => new(new Column { Gap = Theme.Space.S, Children = [Head(), List(3), Nothing()] }, new Column
    {
        Gap = Theme.Space.M, Children =
        [
            Stand(), Stats(), Text(), Warning(), Fish(96), Inside(), new Row { Gap = Theme.Space.L, AlignItems = Align.Center, Children = [Prices(), Buy()] },
        ],
    }.Bind(page => page.Visible = Data.Selected != null));

    /// <summary>The chosen one in its own light, or on the angler.</summary>
    Panel Stand()
    {
        // Lies over the figure or the model as the later child, and is touchable only if there is
        // an info button in it to press.
        var name = new Panel
        {
            Padding = new(20, 14, 14, 14), Touchable = OnInfo != null,
            Children =
            [
                new Column
                {
                    Align = Align.TopLeft, AlignItems = Align.TopLeft, Gap = 2, Children =
                    [
                        new Label(Theme.OnPicture.Sized(30)) { Id = "name" }.Bind(NameIt), new Label(Theme.Strong).Bind(label => RateIt(label, onDark: true)),
                    ],
                },
                Info(Align.TopRight),
            ],
        };
        // The figure stands on a plain panel. Without one, a showcase takes its light from the
        // rarity of the chosen product and falls back to the default rarity when nothing is
        // chosen.
        return Figure != null ? new Panel { Grow = 1, Children = [Figure, name] }
            : new Showcase(new InventoryModelView(Model).Bind(piece => piece.Show(Data.Selected?.Picture)), name) { Grow = 1, Room = new(24, 40, 24, 18), Reach = 340 }
                .Bind(stage => stage.Rarity = Data.Selected?.Rarity ?? default);
    }

    /// <summary>
    /// An owned product or no selection gives an empty list, so no price is left beside the button
    /// that can't be pressed then.
    /// </summary>
    Row Prices() => new Row { Id = "prices", Gap = Theme.Space.L }
        .Each(() => Data.Selected is { IsOwned: false } product ? product.Prices : [], price => ProductCard.Tag(price, 26));

    /// <summary>
    /// The view owns Belonging from the moment it is handed over: don't share it with anything that
    /// outlives the view.
    /// </summary>
    protected override void Detached()
    {
        base.Detached();
        Belonging?.Dispose();
    }

    /// <summary>
    /// Tabs or count is decided when the layout is built, not in a binding. The count leaves out
    /// the goods for later: 5 products and 2 in Later are announced as 5.
    /// </summary>
    Row Head() => new()
    {
        Gap = Theme.Space.S, Height = 48, Padding = new(4, 0), AlignItems = Align.Center,
        Children =
        [
            Data.Parts.Count > 0 ? Parts() : new Label(Theme.Strong) { Grow = 1, Color = Theme.InkSoft }
                .Bind(label => label.Term = Data.Filter == "" ? new("SV_COUNT", Data.Products.Count, Stage!.Translate(Data.Kind.Key))
                    : new("SV_COUNT_FOR", Data.Products.Count, Stage!.Translate(Data.Kind.Key), Data.Filter)),
            new RoundButton("x-bold", OnClearFilter, 44, Theme.RedButton) { Id = "clearFilter" }.Bind(button => button.Visible = Data.IsFiltered || Data.Filter != ""),
            new RoundButton("funnel-fill", OnFilter, 48, Theme.WhiteButton) { Id = "filter", Visible = OnFilter != null },
        ],
    };

    TabStrip Parts() => new TabStrip([.. Data.Parts.Select(part => part.Tab)]) { Grow = 1, Height = 46, OnSelect = id => OnPart?.Invoke(id) }.Bind(tabs =>
    {
        tabs.Selected = Data.Part;
        foreach (var (tab, news) in Data.Parts) tabs.SetBadge(tab.Id, $"{news}");
    });

    /// <summary>
    /// The number of columns is what the layout asks for; in wide room the binding may replace it,
    /// together with the row height. Later gets a section with a heading of its own, and only if
    /// there is something in it.
    /// </summary>
    ListView<ProductData, ProductCard> List(int columns) => new ListView<ProductData, ProductCard>
    {
        Id = "products", Grow = 1, Columns = columns, RowHeight = RowHeight, HeaderHeight = 26, Gap = 16, Padding = new(6, 18, 6, 8),
        Prepare = card => card.OnTap = OnSelect,
    }.Bind(list =>
    {
        if (HasWideRoom) (list.Columns, list.RowHeight) = Data.Products.Count <= FewGoods && Data.Later.Count == 0 ? (2, 1.5f * RowHeight) : (columns, WideRowHeight);
        list.Visible = !IsEmpty;
        list.Sections = Data.Later.Count == 0 ? [new(null, Data.Products)] : [new(null, Data.Products), new("SV_LATER", Data.Later)];
        if (isSeen) return;
        isSeen = true;
        // Read after Sections has been filled. If nothing is selected, FirstOrDefault gives the
        // default pair and so place 0, which means no scrolling.
        int place = list.Items.Index().FirstOrDefault(product => product.Item.IsSelected).Index;
        // With three columns, places 0 to 2 are in the first row and need no scrolling, while
        // place 7 is in the third. The animation changes nothing; it only serves as a wait of 0.3
        // seconds before the list moves.
        if (place >= columns) list.Animate("open", 0.3f, _ => { }).Then(() => list.ScrollToItem(place)); // the player has come for this one
    });

    /// <summary>
    /// An empty shelf has two causes, and each needs another way out: after a filter the player can
    /// show everything again, otherwise he is led to what he owns, if OnWear is set.
    /// </summary>
    Panel Nothing() => new Panel { Grow = 1 }
        .Switch(() => Data.IsFiltered || Data.Filter != "", isFiltered => isFiltered
            ? new EmptyState("perch", "SV_NOTHING_FITS", "SV_NOTHING_FITS_TEXT", new SecondaryButton("SV_SHOW_ALL", OnClearFilter) { Id = "showAll" }) { Host = "keeper-friendly" }
            : new EmptyState("stall", "SV_NOTHING_LEFT", "SV_NOTHING_LEFT_TEXT",
                OnWear == null ? null : new SecondaryButton("SV_WEAR", OnWear) { Id = "wear" }) { Host = "keeper-friendly" })
        .Bind(panel => panel.Visible = IsEmpty);

    /// <summary>
    /// With a figure, which already wears the piece, there is no picture, and the buy button moves
    /// up beside the name. The second row with fish and contents exists only without a figure.
    /// </summary>
    Column Chosen() => new Column
    {
        Skin = Theme.Card, Padding = 14, Gap = 10,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    Figure == null ? Piece() : null,
                    new Column { Grow = 1, Gap = Theme.Space.S, Children = [Name(), Stats(), Text(), Warning()] },
                    Figure == null ? null : Buy(),
                ],
            },
            Figure != null ? null : new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    Fish(84).With(fish => fish.Grow = 1), Inside().With(inside => inside.Grow = 1), Buy(),
                ],
            },
        ],
    };

    /// <summary>The chosen one when the list has the room.</summary>
    Row Line() => new()
    {
        Height = 74, Skin = Theme.Card, Padding = new(14, 0, 10, 0), Gap = Theme.Space.S, AlignItems = Align.Center,
        Children =
        [
            new Label(Theme.Heading) { Grow = 1 }.Bind(label => label.Text = Data.Selected?.Name ?? ""),
            new PrimaryButton("STR_BUY", () => OnBuy?.Invoke(Data.Selected!)) { Id = "buyAtOnce", Width = 140, Height = 54, TextSize = 24 }
                .Bind(button => button.Enabled = Data.Selected is { IsSoldOut: false, IsOwned: false }),
        ],
    };

    Panel Piece() => new()
    {
        Width = 122, Height = 116, Skin = Theme.Well, Clip = true,
        Child = new InventoryModelView(Model) { Margin = 6 }.Bind(piece => piece.Show(Data.Selected?.Picture)),
    };

    /// <summary>
    /// All fish are there, however many: the row scrolls sideways instead of cutting the list.
    /// </summary>
    ScrollView Fish(float width) => new ScrollView
    {
        Id = "fish", Horizontal = true, Padding = new(0, 2),
        Content = new Row { Gap = 10, AlignItems = Align.TopLeft }.Each(() => Data.Fish, fish => new FishCard(fish) { PictureWidth = width, HasLongName = true }),
    }.Bind(fish => fish.Visible = Data.Fish.Count > 0);

    Row Inside() => new Row { Gap = Theme.Space.S }.Each(() => Data.Inside, row => new GearBoxItemInfo(row.Icon, row.Name, row.Amount))
        .Bind(row => row.Visible = Data.Inside.Count > 0);

    Row Name() => new()
    {
        Gap = Theme.Space.S, Height = 44,
        Children =
        [
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(Theme.Heading with { LineHeight = 1.1f }) { Id = "name" }.Bind(NameIt),
                    new Label(Theme.Small).Bind(label => RateIt(label, onDark: false)),
                ],
            },
            Info(),
        ],
    };

    void NameIt(Label label) => label.Text = Data.Selected?.Name ?? "";

    /// <summary>
    /// Without a selection the label keeps its old term; the panel or page around it is hidden
    /// then.
    /// </summary>
    void RateIt(Label label, bool onDark)
    {
        if (Data.Selected is { } product) label.Term = Theme.Of(product.Rarity).ColouredName(onDark);
    }

    /// <summary>
    /// Passes Selected on without a check, which holds because both layouts hide their details
    /// while it is null.
    /// </summary>
    RoundButton Info(Align align = default) => new("info-bold", () => OnInfo?.Invoke(Data.Selected!), 46, Theme.WhiteButton)
    {
        Id = "info", Visible = OnInfo != null, Align = align,
    };

    Row Stats() => new Row { Id = "stats", Gap = 6, AlignItems = Align.Fill }
        .Each(() => Data.Stats, stat => new StatPill(stat.Sign, stat.Name, stat.Text, stat.Change) { Grow = 1 }).Bind(row => row.Visible = Data.Stats.Count > 0);

    Label Text() => new Label(Theme.Body) { Id = "text", Wrap = true, Color = Theme.InkSoft }.Bind(label => (label.Term, label.Visible) = (Data.Text, Data.Text != null));

    Row Warning() => new Row
    {
        Id = "warning", Gap = 6,
        Children =
        [
            new Image("warning-fill", 20) { Tint = Theme.Amber },
            new Label(Theme.Strong.Sized(15)) { Color = Theme.Coral }.Bind(label => label.Term = Data.Warning),
        ],
    }.Bind(row => row.Visible = Data.Warning != null);

    /// <summary>
    /// The pattern fails for null as well, so the button is disabled without a selection and for
    /// what is sold out or owned.
    /// </summary>
    ActionButton Buy() => new PrimaryButton("STR_BUY", () => OnBuy?.Invoke(Data.Selected!)) { Id = "buy", Width = 170 }.Bind(button =>
    {
        (button.Enabled, button.Identity) = (Data.Selected is { IsSoldOut: false, IsOwned: false }, (int)Data.BuyButton);
        // && binds before ||: the button is alone on every wide page, and in the tall layout only
        // without a figure, fish or contents. Then it grows over the row at height 66; otherwise
        // it is 170 by 78. One fish is enough to make it small again.
        bool isAlone = HasWideRoom || Figure == null && Data.Fish.Count + Data.Inside.Count == 0;
        (button.Grow, button.Width, button.Height) = isAlone ? (1, float.NaN, 66) : (0, 170, 78);
    });
}
