/*
 * Lists the gear of one kind in two sections, usable and not, above a card that describes the
 * chosen piece and offers to equip, favour or lock it. Bindings read everything from Data, and
 * taps only call the callbacks that the owner sets; what they change shows when new data arrives.
 * Updated compares the chosen piece with the one kept in shown from the update before, to
 * celebrate the moment it comes into use. Parts of the card without content, such as stats, fishes
 * or the lure warning, are hidden.
 */
using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Screens.Inventory;

/// <param name="AvailableGears">what the player can use here and now</param>
/// <param name="UnavailableGears">what needs a higher level, or attracts nobody at the spot</param>
public sealed record InventoryGearListViewData(IReadOnlyList<ItemData> AvailableGears, IReadOnlyList<ItemData> UnavailableGears, ItemData SelectedGear)
{
    /// <summary>What the chosen piece can do, and how much better that is than what is in use.</summary>
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    /// <summary>For a lure: whom it attracts.</summary>
    public IReadOnlyList<FishCardData> Fishes { get; init; } = [];
    /// <summary>No fish of the spot wants the chosen lure.</summary>
    public bool IsUselessLure { get; init; }
    /// <summary>
    /// Decides whether the equip button is enabled, except for a piece already in use.
    /// RequiredLevel changes only the button's words and look and doesn't disable it, so a piece
    /// above the player's level needs both.
    /// </summary>
    public bool CanEquip { get; init; } = true;
    /// <summary>The player's level is too low for the chosen piece: this one is needed.</summary>
    public int? RequiredLevel { get; init; }
    /// <summary>
    /// Stands apart from SelectedGear, while the favourite mark is read from SelectedGear itself.
    /// </summary>
    public bool IsLocked { get; init; }
    /// <summary>The gear is chosen for a certain spot.</summary>
    public bool HasSpot { get; init; }
}

/// <summary>All the player's gear of one kind, and the chosen piece with what can be done to it.</summary>
public sealed class InventoryGearListView : UIPrefabView<InventoryGearListViewData>
{
    /// <summary>A beginner's first pieces are shown large.</summary>
    const int FewGears = 6;

    readonly Sparks sparks = new();
    /// <summary>
    /// The chosen piece at the last update. Null before the first, so a piece that is in use when
    /// the view opens isn't greeted.
    /// </summary>
    ItemData? shown;

    /// <summary>
    /// Looked up at the tap, so these can be set after the view is built; null means that nothing
    /// happens.
    /// </summary>
    public Action? OnBackButton { get; set; }
    public Action<ItemData>? OnChangeSelectGear { get; set; }
    public Action? OnEquipClick { get; set; }
    public Action? OnFavoriteButtonClick { get; set; }
    public Action? OnLockButtonClick { get; set; }

    public override void OnBackKey() => OnBackButton?.Invoke();

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new Column { Gap = Theme.Space.M, Children = [List(), Chosen()] }.Bind(content => content.Margin = InventoryView.Content(Data.HasSpot)),
            sparks,
        ],
    };

    /// <summary>A piece that has just been put on the rod is greeted.</summary>
    protected override void Updated()
    {
        // True only if the same piece was chosen before, wasn't in use then and is now. Moving the
        // choice from a spare rod to the one in use fails on the id. The check needs a new
        // ItemData for each change: one altered in place would be compared with itself.
        bool isNowInUse = Data.SelectedGear.IsEquipped && shown is { IsEquipped: false } before && before.Id == Data.SelectedGear.Id;
        // Replaced before the early return below, so the next update compares with this one
        // whether or not there was a greeting.
        shown = Data.SelectedGear;
        if (!isNowInUse || Find("equip") is not { } button) return;
        button.PopIn();
        sparks.Burst(new(button.StageBounds.MidX, button.StageBounds.MidY), 40, Theme.Leaf.Top, speed: 460);
    }

    /// <summary>
    /// Both sections share one list, so column count and row height hold for both.
    /// </summary>
    ListView<ItemData, ItemCard> List() => new ListView<ItemData, ItemCard>
    {
        Id = "items", Grow = 1, Gap = 10, Padding = new(4, 8), HeaderHeight = 30,
        Prepare = card => card.OnTap = gear => OnChangeSelectGear?.Invoke(gear),
    }.Bind(list =>
    {
        // Counts both sections: three usable and three unusable pieces make 6 and still get three
        // columns with rows of 184; a seventh switches to four columns with rows of 136.
        bool hasFew = Data.AvailableGears.Count + Data.UnavailableGears.Count <= FewGears;
        (list.Columns, list.RowHeight) = hasFew ? (3, 184) : (4, 136);
        // An empty section is dropped, so its heading doesn't stand over nothing.
        list.Sections =
        [
            .. from section in (Section<ItemData>[])[new("IV_COMPATIBLE", Data.AvailableGears), new("IV_INCOMPATIBLE", Data.UnavailableGears)]
               where section.Items.Count > 0
               select section,
        ];
    });

    /// <summary>
    /// The card is bound to SelectedGear, which isn't nullable: unlike the helpers' card it has no
    /// state for nothing chosen.
    /// </summary>
    Column Chosen() => new()
    {
        Skin = Theme.Card, Padding = 14, Gap = Theme.Space.M,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.S, Height = 48,
                Children =
                [
                    new Column
                    {
                        // Takes the width left over, which pushes the two round buttons to the
                        // edge.
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Heading with { LineHeight = 1.1f }) { Id = "name" }.Bind(label => label.Text = Data.SelectedGear.Name),
                            new Label(Theme.Small).Bind(label =>
                            {
                                // One label holds a coloured rarity and a plain level, so the line
                                // is put together as text here and each half is translated by hand
                                // through Stage, which must be there when the binding runs. The
                                // key comes from the rarity's name: Rare would give R_RARE.
                                var rarity = Theme.Of(Data.SelectedGear.Rarity);
                                string name = Stage!.Translate("R_" + rarity.Name.ToUpperInvariant());
                                string level = new Term("IV_LEVEL", Data.SelectedGear.Level).In(Stage.Translate);
                                label.Text = $"<color={rarity.Color}><b>{name}</b></color>  ·  {level}";
                            }),
                        ],
                    },
                    Switch("favorite", "heart-fill", () => OnFavoriteButtonClick?.Invoke(), () => Data.SelectedGear.IsFavorite),
                    Switch("lock", "lock-key-fill", () => OnLockButtonClick?.Invoke(), () => Data.IsLocked),
                ],
            },
            new Grid { Columns = 2, Gap = Theme.Space.L }.Each(() => Data.Stats, stat => new StatRow(stat.Sign, stat.Name, stat.Value, stat.Change))
                .Bind(stats => stats.Visible = Data.Stats.Count > 0),
            new Row
            {
                Gap = 6, Align = Align.Left, AlignItems = Align.Center,
                Children = [new Image("tackle-fishing-lure", 18) { Tint = Theme.Green }, new Label(Theme.Strong.Sized(15)) { Term = "IV_LIKED_BY", Color = Theme.InkSoft }],
            }.Bind(caption => caption.Visible = Data.Fishes.Count > 0),
            new ScrollView
            {
                Horizontal = true, Height = 92, Margin = new(-14, 0), Padding = new(14, 2),
                Content = new Row { Gap = Theme.Space.M, AlignItems = Align.TopLeft }.Each(() => Data.Fishes, fish => new FishCard(fish) { PictureWidth = 86 }),
            }.Bind(fish => fish.Visible = Data.Fishes.Count > 0),
            new Row
            {
                Gap = 10, Height = 26,
                Children =
                [
                    new Image("warning-fill", 24) { Tint = Theme.Coral },
                    new Label(Theme.Strong.Sized(16)) { Term = "IV_USELESS_LURE", Color = Theme.Coral },
                ],
            }.Bind(warning => warning.Visible = Data.IsUselessLure),
            new PrimaryButton("", () => OnEquipClick?.Invoke()) 
            {
                Id = "equip", Identity = (int)UIElementIdentity.InventoryGearsEquipButton, Sound = "click_v2",
            }.Bind(button =>
            {
                // Being in use comes first, so a worn piece says so even if a level is required;
                // then the level that is missing, and only then the offer to equip.
                button.Term = Data.SelectedGear.IsEquipped ? "IUV_EQUIPPED" : Data.RequiredLevel is { } level ? new Term("IV_NEEDS_LEVEL", level) : "IUV_EQUIP";
                // A piece in use keeps the button enabled whatever CanEquip says, but takes its
                // touch away, so OnEquipClick isn't called for what is already on the rod.
                bool isEquipped = Data.SelectedGear.IsEquipped;
                (button.Enabled, button.Touchable, button.IsMain) = (isEquipped || Data.CanEquip, !isEquipped, !isEquipped);
                // Follows the same order as the words above: white for in use, dark for a missing
                // level, green for an offer. Keep the two in step.
                button.Look = isEquipped ? Theme.WhiteButton : Data.RequiredLevel == null ? Theme.GreenButton : Theme.DarkButton;
                (button.Icon, button.IconTint) = (isEquipped ? "check-bold" : null, Theme.Green);
            }),
        ],
    };

    /// <summary>
    /// Takes isOn as a function, so that the binding asks Data anew instead of keeping the value
    /// from when the button was built. A tap doesn't change the tint itself; red appears once the
    /// owner has sent data that says so.
    /// </summary>
    static RoundButton Switch(string id, string sign, Action onTap, Func<bool> isOn) =>
        new RoundButton(sign, onTap, 48, Theme.WhiteButton) { Id = id }.Bind(button => button.Tint = isOn() ? Theme.Red : Theme.InkSoft);
}
