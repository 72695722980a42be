/*
 * Draws one gear set at a time and hands the player's taps to the On... actions; it changes no
 * data itself. Build lays out the fixed frame, and its Switch parts choose pieces, facts and the
 * bottom button from GearSetsData. Set is the hinge: it is null when Shown points past the last
 * set, and then the same parts draw empty places, an offer text and a price button.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <summary>Rod, reel, line and lure that are carried together.</summary>
public sealed record GearSet(string Name, ItemData Rod, ItemData Reel, ItemData Line, ItemData Lure)
{
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    public IReadOnlyList<FishCardData> Fish { get; init; } = [];
}

/// <param name="Sets">the player's sets</param>
/// <param name="Shown">the set on show; the one after the last is for sale</param>
/// <param name="Current">the set the player fishes with</param>
public sealed record GearSetsData(IReadOnlyList<GearSet> Sets, int Shown, int Current)
{
    public SKImage? Figure { get; init; }
    public Price NextSet { get; init; } = new("coin", 300);
    public int Coins { get; init; }
    public int Gems { get; init; }

    /// <summary>
    /// With three sets, Shown 2 gives the last one and Shown 3 gives null, the place for sale.
    /// Shown must not be negative, as only the upper end is checked.
    /// </summary>
    public GearSet? Set => Shown < Sets.Count ? Sets[Shown] : null;
}

/// <summary>The tackle box opens here: leaf through the sets, change a piece, and take one along.</summary>
public sealed class GearSetsScreen : View<GearSetsData>
{
    /// <summary>
    /// OnHome, OnTab, OnStep, OnEquip and OnBuy are passed on by value while the elements are
    /// built, so they must be set before that. OnRename and OnPiece are looked up at the tap.
    /// </summary>
    public Action? OnHome { get; set; }
    public Action<string>? OnTab { get; set; }
    public Action<int>? OnStep { get; set; }
    /// <summary>Called with "rods", "reels", "lines" or "lures".</summary>
    public Action<string>? OnPiece { get; set; }
    /// <summary>
    /// Called with the name that the set has now, not with a new one.
    /// </summary>
    public Action<string>? OnRename { get; set; }
    public Action? OnEquip { get; set; }
    public Action? OnBuy { get; set; }

    /// <summary>
    /// Pieces and Facts are given the set itself, while the bottom panel is given just two flags,
    /// owned and in use, because its choice of button depends on nothing else.
    /// </summary>
    protected override Element Build() => new ScreenFrame("Tackle Box", OnBack, OnHome)
    {
        Content =
        [
            new TackleTabs { OnSelect = OnTab },
            new Pager(OnStep, Title()),
            new Panel { Grow = 1 }.Switch(() => Data.Set, Pieces),
            new Column { Gap = Theme.Space.M }.Switch(() => Data.Set, Facts),
            new Panel { Height = 76 }.Switch(() => (Data.Set != null, Data.Shown == Data.Current), state => Action(state.Item1, state.Item2)),
        ],
    }.Bind(frame => frame.Money = [("coin", Data.Coins), ("gem-stone", Data.Gems)]);

    /// <summary>
    /// There is one dot more than there are sets, for the place for sale: three sets give four
    /// dots. Markup is off for the name, so that its characters are shown as they are written.
    /// </summary>
    Column Title() => new()
    {
        AlignItems = Align.Top, Gap = 6,
        Children =
        [
            new Button(() => OnRename?.Invoke(Data.Set!.Name))
            {
                Id = "rename", Height = 34,
                Child = new Row
                {
                    Gap = Theme.Space.S,
                    Children =
                    [
                        new Label(Theme.Heading.Sized(28)) { Markup = false }.Bind(label => label.Text = Data.Set?.Name ?? "New set"),
                        new Image("pencil-simple-fill", 22) { Tint = Theme.InkSoft }.Bind(pencil => pencil.Visible = Data.Set != null),
                    ],
                },
            },
            new PageDots().Bind(dots => dots.Set(Data.Shown, Data.Sets.Count + 1)),
        ],
    };

    /// <summary>
    /// A null set keeps the same layout: all four pieces become empty places, and the figure
    /// between them is tinted dark.
    /// </summary>
    Row Pieces(GearSet? set) => new()
    {
        Height = 356, Align = Align.MiddleBar, Gap = 10, AlignItems = Align.Fill, Padding = new(2, 0),
        Children =
        [
            Pair(("rods", "Rod", set?.Rod), ("reels", "Reel", set?.Reel)),
            new Panel
            {
                Grow = 1, Skin = Theme.Feature, Clip = true,
                Children =
                [
                    new Image(Data.Figure) { Margin = new(8, 16, 8, 10), Tint = set == null ? Theme.Night.WithAlpha(110) : null },
                ],
            },
            Pair(("lines", "Line", set?.Line), ("lures", "Lure", set?.Lure)),
        ],
    };

    /// <summary>
    /// Both pieces grow by the same factor and so share the height of the column. The name is shown
    /// only where a piece is missing.
    /// </summary>
    Column Pair(params (string Kind, string Name, ItemData? Item)[] pieces) => new()
    {
        Width = 128, Gap = 10, Children = [.. pieces.Select(piece => Piece(piece.Kind, piece.Name, piece.Item))],
    };

    Element Piece(string kind, string name, ItemData? item)
    {
        // The kind serves both as the card's id and as the argument of OnPiece, so whoever listens
        // depends on these exact words. A missing piece gets a plain column without a tap action.
        if (item != null) return new ItemCard { Id = kind, Grow = 1, Data = item, OnTap = _ => OnPiece?.Invoke(kind) };
        return new Column
        {
            Grow = 1, Skin = Theme.Well, AlignItems = Align.Center,
            Children = [new Image("plus-bold", 34) { Tint = Theme.InkSoft.WithAlpha(120) },
                new Label(name, Theme.Strong) { Color = Theme.InkSoft }],
        };
    }

    /// <summary>
    /// Needs nothing but the set, hence static. Only the first five fish are shown: five pictures
    /// of 88 with four gaps of 10 take 480 in width.
    /// </summary>
    static Element Facts(GearSet? set) => set == null
        ? new Label("One more set: another rod, reel, line and lure, ready for another place.", Theme.Body)
        {
            Wrap = true, Align = Align.Top, Color = Theme.InkSoft, MaxWidth = 400,
        }
        : new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                new Row
                {
                    // The pills grow alike, so they divide the row evenly however many stats there
                    // are.
                    Gap = Theme.Space.S, Children = [.. set.Stats.Select(stat => new StatPill(stat.Sign, stat.Name, stat.Value) { Grow = 1 })],
                },
                new Row
                {
                    Gap = 10, AlignItems = Align.TopLeft, Children = [.. set.Fish.Take(5).Select(fish => new FishCard(fish) { PictureWidth = 88 })],
                },
            ],
        };

    /// <summary>
    /// Ownership is tested first, since a place for sale has no set that could be equipped. With
    /// three sets, Shown 3 and Current 1, both flags are false and the price button appears.
    /// </summary>
    Element Action(bool isOwned, bool isCurrent)
    {
        if (!isOwned)
            return new PriceButton(Data.NextSet.Currency, Data.NextSet.Amount, OnBuy) { Id = "buy", Enabled = Data.NextSet.CanPay, TextSize = 32 };
        // The set in use gets a plain row with no action, so it can't be equipped a second time.
        return isCurrent
            ? new Row
            {
                AlignItems = Align.Center, Gap = Theme.Space.S, Skin = Theme.Well with { Radius = 20 },
                Children = [new Image("check-bold", 32) { Tint = Theme.Green }, new Label("Equipped", Theme.Heading)],
            }
            : new PrimaryButton("Equip", OnEquip) { Id = "equip", TextSize = 32 };
    }
}
