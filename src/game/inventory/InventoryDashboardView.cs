/*
 * Shows one place of the tackle box at a time: a complete set, a set with gaps, or a place that is
 * for sale, where Set is null. Nearly all parts of the view follow from these three cases, the
 * pieces, the row of fish and the large button among them. Presses leave through callbacks, and
 * what they bring about comes back as new data in UpdateData, which compares it with the last data
 * to animate the stage and to end the naming. Only the naming is a state of the view's own.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Rod, reel, line and lure that are carried together. What is missing is a gap.</summary>
public sealed record GearSet(ItemData? Rod, ItemData? Reel, ItemData? Line, ItemData? Lure)
{
    /// <summary>Who likes the lure.</summary>
    public IReadOnlyList<FishCardData> Fish { get; init; } = [];

    /// <summary>
    /// One missing piece is enough. The view then offers to fill the set before it offers to equip
    /// it.
    /// </summary>
    public bool HasGaps => Rod == null || Reel == null || Line == null || Lure == null;
}

/// <param name="CurrentSet">the place on show; the one after the last set is for sale</param>
/// <param name="Places">how many there are to leaf through</param>
/// <param name="Set">null: this place is for sale</param>
public sealed record InventoryDashboardViewData(int CurrentSet, int Places, GearSet? Set)
{
    /// <summary>The player fishes with this set.</summary>
    public bool IsEquipped { get; init; }
    /// <summary>Of each type that the set lacks the player has something. Otherwise the store has.</summary>
    public bool CanFillGaps { get; init; }
    /// <summary>
    /// Also the key by which the view notices that a new name has been taken, see UpdateData.
    /// </summary>
    public string NameOfSet { get; init; } = "";
    public Price PriceOfSet { get; init; } = new("coin", 0);
    /// <summary>What the player lacks to pay it.</summary>
    public int MissingMoney { get; init; }
    /// <summary>What rod, reel and line in use do together. Another set on show doesn't change that.</summary>
    public IReadOnlyList<Stat> Totals { get; init; } = [];
    /// <summary>What the lure on show can do.</summary>
    public IReadOnlyList<Stat> LureStats { get; init; } = [];
    public bool HasSpot { get; init; }
    /// <summary>Shows the set live.</summary>
    public GearModelViewer? Model { get; init; }
}

/// <summary>The tackle box opens here: leaf through the sets, change a piece, and take one along.</summary>
public sealed class InventoryDashboardView : UIPrefabView<InventoryDashboardViewData>
{
    const int MostFish = 5;

    static readonly Skin Gap = Theme.Well with { Border = Theme.Red.WithAlpha(150), BorderWidth = 3 };

    readonly Sparks sparks = new();
    TextField name = null!;
    Showcase stage = null!;
    /// <summary>
    /// Turns the title into a text field. Edit sets it; an unchanged or blank name, another set or
    /// a changed name in the data resets it.
    /// </summary>
    bool isNaming;
    /// <summary>
    /// The data of the last update, null before the first one.
    /// </summary>
    InventoryDashboardViewData? shown;

    public Action? OnBackButton { get; set; }
    /// <summary>Called with -1 or 1.</summary>
    public Action<int>? ChangeSelectedSet { get; set; }
    public Action<GearType>? OnGearTypeButton { get; set; }
    public Action<string>? ChangeSetNameButtonClick { get; set; }
    public Action? EquipCurrentSet { get; set; }
    public Action? FillGaps { get; set; }
    public Action? BuyNewSet { get; set; }
    /// <summary>What do the numbers mean? Called with true for those of the lure.</summary>
    public Action<bool>? InfoButtonClick { get; set; }

    public override bool FillsWindow => true;

    public override void OnBackKey() => OnBackButton?.Invoke();

    /// <summary>
    /// Both layouts build the stage through Tackle, which sets the field that the animations use.
    /// With wide room the four pieces stand together beside it, otherwise two on either side of it.
    /// </summary>
    protected override Element Build() => new SafeArea
    {
        Children =
        [
            InventoryView.Part(new Panel().Switch(() => HasWideRoom, isWide => isWide
                ? new Spread(Tackle(), new Column { Gap = Theme.Space.L, Children = [Leaf(), Pieces(), .. Facts()] })
                : new Column { Gap = Theme.Space.M, Children = [Leaf(), PiecesAroundTackle(), .. Facts()] }), () => Data.HasSpot),
            sparks,
        ],
    };

    public override void UpdateData(InventoryDashboardViewData data)
    {
        var before = shown;
        shown = data;
        // On the first update there is nothing before, and null equals no number, so this is
        // false. Wherever isSame is true, before is therefore not null, which the later lines rely
        // on.
        bool isSame = before?.CurrentSet == data.CurrentSet;
        // A changed name means that the renaming has gone through. Other news about the same set,
        // such as a new total, leaves the field open with what the player has typed.
        if (!isSame || before!.NameOfSet != data.NameOfSet) isNaming = false;
        // Comes after the decision about the naming, since the bindings of the title read isNaming
        // along with the new data.
        base.UpdateData(data);
        // The first update animates nothing, and another place only changes the stage. On the same
        // place three things are greeted: the set is now in use, its last gap is filled, or it has
        // been bought. If place 3 was for sale, its Set goes from null to a set while CurrentSet
        // stays 3, which is the last case.
        if (before != null && !isSame) stage.Change();
        else if (isSame
            && (data.IsEquipped && !before!.IsEquipped || before!.Set is { HasGaps: true } && data.Set is { HasGaps: false } || data.Set != null && before!.Set == null)) Greet();
    }

    /// <summary>A set that has just been bought or put to use.</summary>
    void Greet()
    {
        stage.Greet();
        sparks.Burst(sparks.ToLocal(stage.Middle), 60, Theme.Leaf.Top, speed: 700);
    }

    Pager Leaf() => new(way => ChangeSelectedSet?.Invoke(way), Title());

    /// <summary>
    /// The keys of the two switches name what their content depends on. The one for the button
    /// takes from the set only whether it is there and whether it has gaps, because Button looks at
    /// nothing else in it.
    /// </summary>
    IEnumerable<Element> Facts() =>
    [
        Numbers("help", isLure: false, () => Data.Totals), Numbers("helpLure", isLure: true, () => Data.LureStats),
        new Panel { Height = 102 }.Switch(() => (Data.Set, Data.CanFillGaps, Data.MissingMoney), shown => Fish(shown.Set)),
        new Panel { Height = 70 }.Switch(() => (Data.Set != null, Data.Set?.HasGaps, Data.IsEquipped, Data.CanFillGaps, Data.PriceOfSet), _ => Button()),
    ];

    // ---- the name

    Column Title() => new()
    {
        Gap = 6,
        Children =
        [
            new Panel
            {
                // The name and the text field share this place, and isNaming shows one or the
                // other. A place for sale shows its name too, but without the pencil and without
                // reacting to a touch.
                Height = 48,
                Children =
                [
                    new Button(Edit)
                    {
                        Id = "name", Align = Align.Center, Height = 40,
                        Child = new Row
                        {
                            Gap = Theme.Space.S,
                            Children =
                            [
                                new Label(Theme.Heading.Sized(28)) { Markup = false }.Bind(label => label.Text = Data.NameOfSet),
                                new Image("pencil-simple-fill", 22) { Tint = Theme.InkSoft }.Bind(pencil => pencil.Visible = Data.Set != null),
                            ],
                        },
                    }.Bind(button => (button.Visible, button.Touchable) = (!isNaming, Data.Set != null)),
                    new Panel
                    {
                        Children =
                        [
                            new TextField { Id = "newName", Height = 48, MaxLength = PlayerData.MaxNameLength, OnSubmit = Rename }.Out(out name),
                            new RoundButton("check-bold", () => Rename(name.Text), 38, Theme.GreenButton) { Id = "rename", Align = Align.Right, Margin = new(0, 0, 5, 0) },
                        ],
                    }.Bind(field => field.Visible = isNaming),
                ],
            },
            new PageDots { Align = Align.Top }.Bind(dots => dots.Set(Data.CurrentSet, Data.Places)),
        ],
    };

    void Edit()
    {
        // The field has to be visible before it can take the focus, hence the Refresh in between.
        // The whole name is selected so that typing replaces it.
        isNaming = true;
        Refresh();
        name.Text = Data.NameOfSet;
        name.TakeFocus();
        name.Select(0, name.Text.Length);
    }

    /// <summary>What the player has typed stays until the server has taken it.</summary>
    void Rename(string to)
    {
        // A real change leaves isNaming as it is: the field closes in UpdateData when the new name
        // arrives, and after a failed request the text is still there to try again. A blank or
        // unchanged name is not sent and just closes the field.
        if (!string.IsNullOrWhiteSpace(to) && to != Data.NameOfSet) ChangeSetNameButtonClick?.Invoke(to);
        else
        {
            isNaming = false;
            Refresh();
        }
    }

    // ---- the gear

    Row PiecesAroundTackle() => new()
    {
        Grow = 1, Gap = 10, AlignItems = Align.Fill, Padding = new(2, 0),
        Children =
        [
            new Panel { Width = 118 }.Switch(() => Data.Set, set => new Column { Gap = 10, Children = [Piece(GearType.Rod, set?.Rod), Piece(GearType.Reel, set?.Reel)] }),
            Tackle(),
            new Panel { Width = 118 }.Switch(() => Data.Set, set => new Column { Gap = 10, Children = [Piece(GearType.Line, set?.Line), Piece(GearType.Lure, set?.Lure)] }),
        ],
    };

    Panel Pieces() => new Panel { Grow = 1 }.Switch(() => Data.Set, set => new GearPlaces
    {
        Children = [Piece(GearType.Rod, set?.Rod), Piece(GearType.Reel, set?.Reel), Piece(GearType.Line, set?.Line), Piece(GearType.Lure, set?.Lure)],
    });

    /// <summary>
    /// The model gets only the picture of the rod, null if there is none. While the place is for
    /// sale it is hidden and the toolbox stands in for it.
    /// </summary>
    Showcase Tackle() => stage = new Showcase(new Panel
    {
        Children =
        [
            new InventoryModelView(Data.Model).Bind(model =>
            {
                model.Visible = Data.Set != null;
                model.Show(Data.Set?.Rod?.Picture);
            }),
            new Image("toolbox-fill", 130) { Tint = Theme.White.WithAlpha(150), Align = Align.Center }.Bind(box => box.Visible = Data.Set == null),
        ],
    }) { Grow = 1, Room = 2 };

    Element Piece(GearType type, ItemData? item)
    {
        // GearType.Rod becomes "rod", which serves both as the id of the element and as the key
        // for its sign.
        string id = type.ToString().ToLowerInvariant();
        // An owned piece reports its own type, so that the player can swap it.
        if (item != null) return new ItemCard { Id = id, Grow = 1, Data = item, OnTap = _ => OnGearTypeButton?.Invoke(type) };
        var sign = new Image(TackleTabs.SignOf(id)!, 52) { Tint = Theme.InkSoft.WithAlpha(120), Align = Align.Center };
        // A place for sale gets a plain panel that can't be pressed. A gap in a set is a button,
        // but FillGaps carries no type, so pressing one gap asks for all of them to be filled.
        return Data.Set == null ? new Panel { Id = id, Grow = 1, Skin = Theme.Well, Child = sign } : new Button(() => FillGaps?.Invoke())
        {
            Id = id, Grow = 1, Skin = Gap,
            Children =
            [
                sign, new IconPlate("plus-bold", 34, Theme.GreenButton with { Radius = 17, Lip = 2 }) { Tint = Theme.White, Align = Align.TopRight, Margin = new(0, 8, 8, 0) },
                new Label((Term)"IV_MISSING", Theme.Tiny) { Color = Theme.Red, Align = Align.Bottom, Margin = new(0, 0, 0, 12) },
            ],
        };
    }

    // ---- what it can do

    Row Numbers(string help, bool isLure, Func<IReadOnlyList<Stat>> stats) => new()
    {
        Height = 50, Gap = 6, AlignItems = Align.MiddleBar,
        Children =
        [
            new RoundButton("question-bold", () => InfoButtonClick?.Invoke(isLure), 34) { Id = help },
            new Panel { Id = isLure ? "lureStats" : "totals", Grow = 1 }.Switch(stats, all => new Row
            {
                Gap = 6, Children = [.. all.Select(stat => new StatPill(stat.Sign, stat.Name, stat.Text) { Grow = 1 })],
            }),
        ],
    };

    /// <summary>Who likes the lure, unless there is something to explain.</summary>
    Element Fish(GearSet? set)
    {
        // Only a complete set shows its fish, the first five at most. From here on there is a gap,
        // or no set at all.
        if (set is { HasGaps: false })
            return new Row
            {
                Gap = 10, AlignItems = Align.TopLeft, Children = [.. set.Fish.Take(MostFish).Select(fish => new FishCard(fish) { PictureWidth = 88, HasLongName = true })],
            };
        // MissingMoney counts only while the place is for sale; for a set with gaps it is ignored.
        bool isPoor = set == null && Data.MissingMoney > 0;
        // The cases go from the narrowest to the widest: too little money, for sale, gaps that the
        // player can fill from what he owns, and gaps that need the store. A lack of 1250 is
        // written with separators for the thousands.
        Term text = isPoor ? new Term("CCV_MISSING", $"<sprite name={Data.PriceOfSet.Currency}> {Data.MissingMoney:N0}")
            : set == null ? "IV_SET_FOR_SALE" : Data.CanFillGaps ? "IV_GAPS" : "IV_GAPS_STORE";
        return new Label(text, isPoor ? Theme.Heading : Theme.Body) { Wrap = true, Align = Align.Center, Color = Theme.InkSoft, MaxWidth = 400 };
    }

    Element Button()
    {
        // For sale comes first, because the lines below read the set. The button stays visible
        // when the price is too high, but can't be pressed.
        if (Data.Set == null)
        {
            return new PrimaryButton("IV_BUY", () => BuyNewSet?.Invoke()) { Id = "buy", Enabled = Data.PriceOfSet.CanPay, Cost = Data.PriceOfSet, TextSize = 30 };
        }
        // Gaps go before IsEquipped, so a set in use that lacks a piece still offers to fill it.
        // CanFillGaps changes only the wording here, the callback is the same.
        if (Data.Set.HasGaps) return new PrimaryButton(Data.CanFillGaps ? "IV_FILL_GAPS" : "MM_STORE", () => FillGaps?.Invoke()) { Id = "fill", TextSize = 30 };
        // A set in use needs no action, so a plain row takes the place of the button.
        return Data.IsEquipped
            ? new Row
            {
                Id = "equipped", AlignItems = Align.Center, Gap = Theme.Space.S, Skin = Theme.Well with { Radius = 20 },
                Children = [new Spacer(), new Image("check-bold", 32) { Tint = Theme.Green }, new Label((Term)"IV_EQUIPPED", Theme.Heading), new Spacer()],
            }
            : new PrimaryButton("IV_EQUIP", () => EquipCurrentSet?.Invoke()) { Id = "equip", TextSize = 32 };
    }
}
