/*
 * Lays a sheet with three tabs over a figure and hands each tap, drag and choice to callbacks that
 * the opener sets. The screen keeps no choice itself: what is tapped goes out, and what is marked
 * as chosen comes back in LooksData. Build makes the tree once and ties its changing parts to Data
 * and to the shape of the window. Sheet picks the content by tab, and the button below it wears
 * the selected item or leads to the store.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

/// <param name="Tab">"body", "head" or "outfit"</param>
/// <param name="Items">heads or outfits; those not owned are locked</param>
/// <param name="Selected">what the figure tries on</param>
public sealed record LooksData(string Tab, IReadOnlyList<ItemData> Items, ItemData? Selected)
{
    /// <summary>
    /// Only the "body" tab shows Builds and Skins; the other tabs show Items.
    /// </summary>
    public IReadOnlyList<CustomizeSlotViewData> Builds { get; init; } = [];
    public IReadOnlyList<CustomizeSlotViewData> Skins { get; init; } = [];
    /// <summary>The ids of those that the figure shows.</summary>
    public string Build { get; init; } = "";
    public string Skin { get; init; } = "";
    /// <summary>The choice is what the player wears already.</summary>
    public bool IsWorn { get; init; }
}

/// <summary>Another look for the figure in the 3D scene behind. All can be tried on, what is owned can be kept.</summary>
public sealed class LooksScreen : UIPrefabView<LooksData>
{
    /// <summary>
    /// Used in a narrow window only, for the sheet and for the chip above it. The sheet has a
    /// margin of 12 below, so it ends at 432; the chip's margin is 420 + 24 = 444, which leaves 12
    /// between them.
    /// </summary>
    const float SheetHeight = 420;

    /// <summary>
    /// Each callback here is called with a null check, so one that isn't set makes its control do
    /// nothing.
    /// </summary>
    public Action? OnBackButton { get; set; }
    public Action? OnHome { get; set; }
    public Action<string>? OnTab { get; set; }
    public Action<float>? OnTurnFigure { get; set; }
    public Action<ItemData>? OnTry { get; set; }
    public Action<CustomizeSlotViewData>? OnBuild { get; set; }
    public Action<CustomizeSlotViewData>? OnSkin { get; set; }
    public Action? OnWear { get; set; }
    public Action? OnStore { get; set; }

    public override bool FillsWindow => true;

    public override void OnBackKey() => OnBackButton?.Invoke();

    /// <summary>
    /// Only the sideways part of a drag reaches OnTurnFigure. In a wide window the chip is moved
    /// sideways by a share of the stage's height, so that the shift grows with the window.
    /// </summary>
    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new DragArea { Id = "figure", OnMove = by => OnTurnFigure?.Invoke(by.X) },
            Magnifier.AtEdge(
                new RoundButton("arrow-left-bold", OnBackKey, 56) { Id = "back", Align = Align.TopLeft, Margin = 14 },
                new RoundButton("house-fill", () => OnHome?.Invoke(), 56) { Id = "home" }
                    .BindToWindow(home => (home.Align, home.Margin) = HasWideRoom ? (Align.TopLeft, new Edges(82, 14, 0, 0)) : (Align.TopRight, 14))),
            new Chip("arrows-clockwise-bold") { Term = "PC_TURN", IconTint = Theme.Mist, Align = Align.Bottom }
                .BindToWindow(chip => (chip.Offset, chip.Margin) = HasWideRoom
                    ? (new SkiaSharp.SKPoint(-CustomizationStateController.Aside * Stage!.Height, 0), new Edges(0, 0, 0, 24))
                    : (default(SkiaSharp.SKPoint), new Edges(0, 0, 0, SheetHeight + 24))),
            new Magnifier { Child = Sheet() }.BindToWindow(room =>
            {
                // All four values are set in both cases, since the window can change its shape
                // while the screen is open and a value left out would stay from before. In a
                // narrow window the width is 24 less than the stage, which is 12 for each side.
                room.Align = HasWideRoom ? Align.RightBar : Align.Bottom;
                room.Width = HasWideRoom ? ProfileScreen.WidthBesideFigure : Stage.Width - 24;
                room.Height = HasWideRoom ? float.NaN : SheetHeight;
                room.Margin = HasWideRoom ? new Edges(0, 40, 60, 40) : new Edges(0, 0, 0, 12);
            }),
        ],
    };

    /// <summary>
    /// The middle panel takes the space that is left between tabs and button. "body" gets its own
    /// content, and any other tab falls to the item list, so "head" and "outfit" differ only in
    /// what Data.Items holds.
    /// </summary>
    Column Sheet() => new()
    {
        Padding = 14, Gap = Theme.Space.M, Skin = Theme.Sheet, Blocks = true,
        Children =
        [
            new TabStrip(new("body", "PC_BODY", "smiley-fill"), new("head", CustomizationUtility.HeadKey, "baseball-cap-fill"),
                new("outfit", CustomizationUtility.OutfitKey, "t-shirt-fill"))
            {
                // Only reports the tab. Which one is marked follows from Data.Tab, so the opener
                // has to answer with new data.
                OnSelect = tab => OnTab?.Invoke(tab),
            }
                .Bind(tabs => tabs.Selected = Data.Tab),
            new Panel { Grow = 1 }.Switch(() => Data.Tab, tab => tab == "body" ? Body() : Items()),
            Wear(),
        ],
    };

    /// <summary>
    /// The tap is attached in Prepare and goes to OnTry without asking whether the item is locked,
    /// as a locked one can be tried on, too.
    /// </summary>
    ListView<ItemData, ItemCard> Items() => new ListView<ItemData, ItemCard>
    {
        Id = "items", Columns = 4, RowHeight = 138, Gap = 10, Padding = new(4, 8), Prepare = card => card.OnTap = item => OnTry?.Invoke(item),
    }.Bind(list => list.Items = Data.Items);

    /// <summary>
    /// Whether a build is chosen travels with it in a pair, because the button's skin and the
    /// picture's margin are set from that pair when the button is made.
    /// </summary>
    Column Body() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new Row { Gap = Theme.Space.M, AlignItems = Align.Fill }.BindToWindow(builds => builds.Height = HasWideRoom ? 380 : 128)
                .Each(() => Data.Builds.Select(build => (Build: build, IsChosen: build.ID == Data.Build)), item => new Button(() => OnBuild?.Invoke(item.Build))
            {
                Id = item.Build.ID, Grow = 1, Skin = item.IsChosen ? Theme.ChosenCard : Theme.CardButton,
                Child = new Image(item.Build.SlotIcon) { Margin = new(8, 6, 8, item.IsChosen ? 4 : 2) }, // stands on the rim
            }),
            new Magnifier { Most = 1.4f, Child = Skins() },
        ],
    };

    /// <summary>
    /// The numbers make circles: a button of 86 has the radius 43, and a picture with a margin of 5
    /// is 76 wide and has the radius 38.
    /// </summary>
    Row Skins() => new Row { Gap = Theme.Space.L, AlignItems = Align.Center, Height = 92 }
        .Each(() => Data.Skins.Select(skin => (Skin: skin, IsChosen: skin.ID == Data.Skin)), item => new Button(() => OnSkin?.Invoke(item.Skin))
    {
        Id = item.Skin.ID, Width = 86, Height = 86,
        Skin = Theme.CardButton with { Fill = Theme.Wave, Radius = 43, Border = item.IsChosen ? Theme.Green : Theme.White, BorderWidth = item.IsChosen ? 7 : 4, Lip = 0 },
        Child = new Image(item.Skin.SlotIcon) { Fit = Fit.Cover, Radius = 38, Margin = 5 },
    });

    /// <summary>
    /// Label and press read the same data and must agree. What is worn already comes first and
    /// turns the button off, even if it were locked. A locked item that isn't worn shows
    /// PC_SEE_STORE and calls OnStore. All else, also no selection at all, shows the use label and
    /// calls OnWear.
    /// </summary>
    ActionButton Wear() => new PrimaryButton("", () => (Data.Selected is { IsLocked: true } ? OnStore : OnWear)?.Invoke())
    {
        Id = "wear",
    }
        .Bind(button => (button.Term, button.Enabled, button.Look) = (Data.IsWorn, Data.Selected?.IsLocked) switch
        {
            (true, _) => (CustomizationUtility.UsingButtonKey, false, Theme.GreenButton),
            (_, true) => ("PC_SEE_STORE", true, Theme.BlueButton),
            _ => (CustomizationUtility.UseButtonKey, true, Theme.GreenButton),
        });
}
