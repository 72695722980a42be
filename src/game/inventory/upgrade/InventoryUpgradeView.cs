using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <param name="Item">as it is now</param>
/// <param name="Info">what it can do, and how much more it will; without a new level how it is</param>
/// <param name="NewLevel">that it reaches, or the next one</param>
public sealed record InventoryUpgradeViewData(ItemData Item, InventoryGearInfoViewData Info, int NewLevel)
{
    /// <summary>What the piece has, what it will have, and between which points its bar runs.</summary>
    public int Points { get; init; }
    public int NewPoints { get; init; }
    public int From { get; init; }
    public int Goal { get; init; }
    public bool IsUpgrading { get; init; }
    public bool IsMaxLevel { get; init; }
    /// <summary>From the player's word until more of the same lies in the places.</summary>
    public bool IsMelting { get; init; }
    /// <summary>Four places; null is empty.</summary>
    public IReadOnlyList<ItemData?> Chosen { get; init; } = [null, null, null, null];
    /// <summary>What the player would miss of it; null for ordinary gear.</summary>
    public Term? Warning { get; init; }
    public IReadOnlyList<ItemData> Materials { get; init; } = [];
    /// <summary>The place that the next material goes to; −1 when none is open: then the piece itself is on show.</summary>
    public int Slot { get; init; } = -1;
    public int Cost { get; init; }
    public int MissingCoins { get; init; }
    public Purse Money { get; init; } = Purse.Empty;
    /// <summary>A lesson points at the first material: it stays where it is.</summary>
    public bool LockScroll { get; init; }
    public GearModelViewer? Model { get; init; }

    /// <summary>How far the bar is with so many points.</summary>
    public float ProgressOf(int points) => Goal == From ? 1 : Math.Clamp((points - From) / (float)(Goal - From), 0, 1);
}

/// <summary>Gear that isn't needed is melted down and makes another piece stronger. All that would change is shown before.</summary>
public sealed class InventoryUpgradeView : HomeScreenView<InventoryUpgradeViewData>
{
    const int Columns = 4;
    const float FillSeconds = 1, MaterialHeight = 130;

    readonly Sparks sparks = new();
    Meter progress = null!;
    Showcase stage = null!;
    float preview = -1;

    public Action<int>? OnMergeSlotClick { get; set; }
    public Action<ItemData>? OnMaterialSlotClick { get; set; }
    public Action? EnhanceButtonClick { get; set; }
    /// <summary>To the gear boxes in the store: the main button leads there while there is nothing to melt down. Null while the lessons keep the player from the store.</summary>
    public Action? OnGearBoxes { get; set; }

    bool HasNothingToSpare => Data.Materials.Count == 0 && !Data.IsMaxLevel;
    bool IsBoxNeeded => HasNothingToSpare && OnGearBoxes != null;

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel
    {
        Children =
        [
            new ScreenFrame("IUV_ENHANCE", OnBackKey, () => OnHomeButton?.Invoke())
            {
                Ways = (0, (int)UIElementIdentity.InventoryHomeButton),
                Content =
                [
                    new Panel { Grow = 1 }.Switch(() => HasWideRoom && !Data.IsMaxLevel, isWide => isWide
                        ? new Spread(Page(Item(), Piece()), Page(Slots(), new Panel { Grow = 1, Children = [FreePlaces(), Materials(), Nothing()] }, Footer()))
                        : Page(Item(), Slots(), new Panel { Grow = 1, Children = [Piece(), Materials(), Nothing()] }, Footer())),
                ],
            }
                .Bind(frame => frame.Money = Data.Money),
            sparks,
        ],
    };

    static Column Page(params Element[] parts) => new() { Gap = Theme.Space.M, Children = parts };

    /// <summary>The paler part of the bar grows to where the points will reach.</summary>
    protected override void Updated()
    {
        float before = preview, reached = preview = Data.IsUpgrading ? 1 : Data.ProgressOf(Data.NewPoints);
        if (before < 0 || before == reached) progress.Preview = reached;
        else progress.Animate("preview", FillSeconds, t => progress.Preview = before + (reached - before) * t);
    }

    /// <summary>Where the piece is seen that gets better.</summary>
    public SKPoint PieceOnStage => stage.Middle;

    /// <summary>The merge is done.</summary>
    public void Celebrate(int levels)
    {
        stage.Greet(levels > 0 ? new Label((Term)"PV_LEVEL_UP", Theme.Display) { Align = Align.Center } : null);
        sparks.Burst(sparks.ToLocal(stage.Middle), levels > 0 ? 60 : 24, Theme.Leaf.Top, speed: 560);
    }

    // ---- the piece

    Column Item() => new()
    {
        Padding = 14, Gap = Theme.Space.M, Skin = Theme.Card,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.L,
                Children =
                [
                    new ItemCard { Width = 124, Height = 146 }.Bind(card => card.Update(Data.Item)),
                    new Column { Grow = 1, Gap = Theme.Space.S, Children = [Levels(), Points(), Stats()] },
                ],
            },
            new ScrollView
            {
                Horizontal = true,
                Content = new Row { Gap = 8, AlignItems = Align.TopLeft }.Each(() => Data.Info.Fishes, fish => new FishCard(fish) { PictureWidth = 85, HasLongName = true }),
            }.Bind(fish => fish.Visible = Data.Info.Fishes.Count > 0),
        ],
    };

    Row Levels() => new()
    {
        Gap = 10,
        Children =
        [
            Level(Theme.DarkButton).Bind(badge => ((Label)badge.Child!).Term = LevelText(Data.Item.Level)),
            new Image("caret-right-bold", 26) { Tint = Theme.InkSoft }.Bind(arrow => arrow.Visible = !Data.IsMaxLevel),
            Level(Theme.GreenButton).Bind(badge =>
            {
                (badge.Visible, badge.Alpha) = (!Data.IsMaxLevel, Data.IsUpgrading ? 1 : 0.55f);
                ((Label)badge.Child!).Term = LevelText(Data.NewLevel);
            }),
            new Label(Theme.Heading.Sized(19)) { Id = "feedback", Grow = 1 }.Bind(label =>
                (label.Term, label.Color) = (Data.IsMaxLevel ? "IUV_MAXLEVEL" : "IUV_IMPROVE", Data.IsUpgrading || Data.IsMaxLevel ? Theme.Green : Theme.InkSoft)),
        ],
    };

    static Term LevelText(int level) => new("UI_LEVEL_SHORT", level);

    static Panel Level(Skin skin) => new()
    {
        Width = 66, Height = 46, Skin = skin with { Radius = 16, Lip = 0 }, Child = new Label(Theme.OnPicture.Sized(19)) { Align = Align.Center },
    };

    Meter Points() => progress = new Meter(28) { Id = "progress", Color = Theme.Leaf, Preview = MathF.Max(0, preview) }.Bind(meter =>
    {
        meter.Value = Data.ProgressOf(Data.Points);
        int gained = Data.NewPoints - Data.Points;
        meter.Text = Data.IsMaxLevel ? "" : $"{Data.Points - Data.From:N0}{(gained > 0 ? $" +{gained:N0}" : "")} / {Data.Goal - Data.From:N0}"; // as the bar: from the last level
    });

    Grid Stats() => new Grid { Id = "stats", Columns = 2, Gap = 6 }.Each(() => Data.Info.Stats, stat => new Row
    {
        Gap = 5, Height = 26,
        Children =
        [
            new Image(stat.Sign, 21) { Tint = Theme.Sky },
            new Label(stat.Text, Theme.Strong.Sized(19)) { Color = stat.Change > 0 ? Theme.Green : Theme.Ink },
            stat.Change == 0 ? null : new Badge($"{(stat.Change > 0 ? "+" : "−")}{MathF.Abs(stat.Change):#,0.#}") { Color = stat.Change > 0 ? Theme.Leaf : Theme.Ember },
        ],
    });

    // ---- what is melted down for it

    Column Slots() => new Column
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Label((Term)"IUV_MELT_DOWN", Theme.Heading.Sized(20)) { Align = Align.Top, Color = Theme.InkSoft },
            new Row
            {
                Gap = Theme.Space.M, Height = 104, AlignItems = Align.Fill, Identity = (int)UIElementIdentity.InventoryUpgradeSlotsPanel,
                Children = [.. Enumerable.Range(0, GearMerge.Places).Select(Slot)],
            },
        ],
    }.Bind(slots => slots.Visible = !Data.IsMaxLevel);

    Button Slot(int index) => new Button(() => OnMergeSlotClick?.Invoke(index))
    {
        Id = $"slot{index}", Grow = 1,
        Children =
        [
            new Image("plus-bold", 38) { Align = Align.Center }
                .Bind(plus => (plus.Visible, plus.Tint) = (Data.Chosen[index] == null, Data.Slot == index ? Theme.Green : Theme.InkSoft.WithAlpha(120))),
            new Panel().With(inside => inside.Switch(() => Data.Chosen[index], item => item == null ? Emptied(inside) : Material(item).With(piece => piece.PopIn()))),
        ],
    }.Bind(place =>
    {
        var (item, isOpen) = (Data.Chosen[index], Data.Slot == index);
        place.Skin = (item == null ? Theme.Well : Theme.Of(item.Rarity).Frame) with
        {
            Border = isOpen ? Theme.Green : item == null ? default : Theme.White, BorderWidth = isOpen ? 5 : 3,
        };
        place.Identity = index == 0 && item == null && Data.Slot < 0 ? (int)UIElementIdentity.InventorySlotFirst : 0;
    });

    /// <summary>What was melted down leaves some sparks.</summary>
    Panel Emptied(Element place)
    {
        if (Data.IsMelting) sparks.Burst(sparks.ToLocal(new(place.StageBounds.MidX, place.StageBounds.MidY)), 9, Theme.Gold.Top, speed: 260);
        return new();
    }

    static Panel Material(ItemData item) => new()
    {
        Children =
        [
            new Image(item.Picture) { Margin = new(10, 8, 10, 14) },
            new Label(LevelText(item.Level), Theme.OnPicture.Sized(15)) { Align = Align.BottomLeft, Margin = new(9, 0, 0, 7) },
        ],
    };

    /// <summary>The piece itself. In a tall window it makes room for what can go into an open place.</summary>
    Showcase Piece() => stage = new Showcase(new InventoryModelView(Data.Model).Bind(place => place.Show(Data.Item.Picture)),
        new Panel
        {
            Padding = new(16, 12), Touchable = false,
            Child = new Label(Theme.Body.OnDark.Sized(17)) { Align = Align.Bottom, Wrap = true }.Bind(label =>
                label.Term = Data.IsMaxLevel ? "IUV_MAXLEVEL" : HasNothingToSpare ? "IUV_NOTHING_TO_SPARE_TEXT" : Data.Cost > 0 || Data.IsMelting ? "" : "IUV_CHOOSE_MATERIAL"),
        }) { Grow = 1, Reach = 300 }
        .Bind(stage => (stage.Rarity, stage.Visible, stage.Room) = (Data.Item.Rarity, HasWideRoom || Data.Slot < 0,
            HasNothingToSpare ? new(14, 10, 14, 62) : Data.Info.IsLure ? new(14, -6, 14, 12) : new(14, 10, 14, 34)));

    /// <summary>Beside the piece they are always there, and go to the first free place unless another one is open.</summary>
    ListView<ItemData, ItemCard> Materials() => new ListView<ItemData, ItemCard>
    {
        Id = "materials", Columns = Columns, RowHeight = MaterialHeight, Gap = 10, Padding = new(4, 8), Prepare = card => card.OnTap = Melt,
    }.Bind(list => (list.Items, list.IsHeld, list.Visible) = (Data.Materials, Data.LockScroll, (HasWideRoom || Data.Slot >= 0) && Data.Materials.Count > 0 && !Data.IsMaxLevel));

    /// <summary>Behind a single line of them: there will be more.</summary>
    Grid FreePlaces() => new Grid { Align = Align.TopBar, Columns = Columns, Gap = 10, Padding = new(4, 8) }.Each(
        () => Data.Materials.Count is > 0 and <= Columns ? Enumerable.Range(0, 3 * Columns).Select(i => i < Data.Materials.Count) : [],
        isTaken => ItemShelf.FreePlace(null, isTaken, MaterialHeight));

    void Melt(ItemData material)
    {
        if (Data.Slot < 0)
        {
            int free = Data.Chosen.ToList().IndexOf(null);
            if (free < 0) return;
            OnMergeSlotClick?.Invoke(free);
        }
        OnMaterialSlotClick?.Invoke(material);
    }

    EmptyState Nothing() => new EmptyState("tackle-box", "IUV_NOTHING_TO_SPARE", "IUV_NOTHING_TO_SPARE_TEXT") { IsSmall = true }
        .Bind(empty => empty.Visible = (HasWideRoom || Data.Slot >= 0) && HasNothingToSpare);

    Row Footer() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new QuietButton("IUV_CANCEL", OnBackKey) { Id = "cancel", Width = 160 },
            new PrimaryButton("IUV_ENHANCE", () => (IsBoxNeeded ? OnGearBoxes : EnhanceButtonClick)?.Invoke())
            {
                Id = "enhance", Grow = 1, Identity = (int)UIElementIdentity.InventoryUpgradeConfirmButton,
            }.Bind(button =>
            {
                button.Touchable = !Data.IsMelting;
                if (Data.IsMelting) return; // it doesn't flicker between two merges
                button.Enabled = IsBoxNeeded || Data.Cost > 0 && !Data.IsMaxLevel;
                (button.Look, button.Cost) = (IsBoxNeeded ? Theme.BlueButton : Theme.GreenButton, Data.Cost > 0 ? new("coin", Data.Cost) { CanPay = Data.MissingCoins == 0 } : null);
                button.Term = Data.IsMaxLevel ? "IUV_MAXLEVEL" : IsBoxNeeded ? "IUV_GET_BOXES" : "IUV_ENHANCE";
            }),
        ],
    };
}
