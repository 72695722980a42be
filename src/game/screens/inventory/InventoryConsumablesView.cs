/*
 * Lays out the bag, the list of helpers and a card for the chosen one, with bindings that read
 * everything from Data. The list and the empty state fill the same space and are visible in turn,
 * depending on whether the player owns anything. The view decides nothing about packing: State
 * tells it what the card's button says and does, and taps go out through callbacks that its owner
 * sets.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Screens.Inventory;

/// <summary>What can be done with the chosen helper.</summary>
public enum PackingState { Free, Packed, SameKindPacked, BagIsFull }

/// <param name="AvailableConsumables">all that the player owns</param>
public sealed record InventoryConsumablesViewData(IReadOnlyList<ItemData> AvailableConsumables, IReadOnlyList<BagSlot> Bag)
{
    /// <summary>
    /// Null hides the whole card with the pack button, so the equip and remove callbacks can count
    /// on a chosen helper.
    /// </summary>
    public ItemData? SelectedConsumable { get; init; }
    public Term Effect { get; init; } = "";
    /// <summary>
    /// Means something only together with SelectedConsumable. Left out, it is Free, the first value
    /// of the enum.
    /// </summary>
    public PackingState State { get; init; }
    public bool HasSpot { get; init; }
}

/// <summary>The player's helpers, and the bag they come along in.</summary>
public sealed class InventoryConsumablesView : UIPrefabView<InventoryConsumablesViewData>
{
    /// <summary>
    /// The callbacks are looked up at the moment of the tap, so they can be set after the view has
    /// been built; one that is null is passed over.
    /// </summary>
    public Action? OnBackButton { get; set; }
    public Action<int>? BagSlotButton { get; set; }
    public Action<ItemData>? ConsumableSlotButton { get; set; }
    public Action? EquipButton { get; set; }
    public Action? RemoveButton { get; set; }

    public override void OnBackKey() => OnBackButton?.Invoke();

    protected override Element Build() => new SafeArea
    {
        Child = new Column { Gap = Theme.Space.M, Children = [Bag(), List(), Nothing(), Chosen()] }
            .Bind(content => content.Margin = InventoryView.Content(Data.HasSpot)),
    };

    Column Bag() => new()
    {
        Padding = new(14, 10, 14, 14), Gap = Theme.Space.S, Skin = Theme.Feature,
        Children =
        [
            new Row
            {
                // The counter compares filled slots with open ones: five slots, two of them locked
                // and one filled, give "1 / 3".
                Children =
                [
                    new Label(Theme.OnPicture.Sized(21)) { Term = "IUV_BAG", Grow = 1 },
                    new Label(Theme.Small with { Color = Theme.Mist })
                        .Bind(label => label.Text = $"{Data.Bag.Count(slot => slot.Item != null)} / {Data.Bag.Count(slot => !slot.IsLocked)}"),
                ],
            },
            new BagSlotsSelectionContainer { OnSlot = slot => BagSlotButton?.Invoke(slot) }.Bind(row => row.Slots = Data.Bag),
        ],
    };

    /// <summary>
    /// Shows itself only with at least one helper. Its condition and that of Nothing are exact
    /// opposites; change both together, or the two share the space or leave it blank.
    /// </summary>
    ListView<ItemData, ItemCard> List() => new ListView<ItemData, ItemCard>
    {
        Id = "helpers", Grow = 1, Columns = 4, RowHeight = 130, Gap = 10, Padding = new(4, 8),
        Prepare = card => card.OnTap = item => ConsumableSlotButton?.Invoke(item),
    }.Bind(list => (list.Items, list.Visible) = (Data.AvailableConsumables, Data.AvailableConsumables.Count > 0));

    Panel Nothing() => new Panel { Grow = 1, Child = new EmptyState("backpack", "IUV_NO_HELPERS", "IUV_NO_HELPERS_TEXT") }
        .Bind(panel => panel.Visible = Data.AvailableConsumables.Count == 0);

    Row Chosen() => new Row
    {
        Padding = 14, Gap = Theme.Space.M, Skin = Theme.Card,
        Children =
        [
            new Column
            {
                // The text takes the width that the button leaves. The button calls RemoveButton
                // when State is Packed and EquipButton otherwise, but SameKindPacked and BagIsFull
                // disable it, so in practice a tap equips only when State is Free.
                Grow = 1, Gap = 2,
                Children =
                [
                    new Label(Theme.Heading) { Id = "name" }.Bind(label => label.Text = Data.SelectedConsumable?.Name ?? ""),
                    new Label(Theme.Body.Sized(17)) { Wrap = true, MaxLines = 3, Color = Theme.InkSoft }.Bind(label => label.Term = Data.Effect),
                ],
            },
            new PrimaryButton("", () => (Data.State == PackingState.Packed ? RemoveButton : EquipButton)?.Invoke())
            {
                Id = "pack", Width = 190, Height = 76,
            }.Bind(button => (button.Term, button.Enabled, button.Look) = Data.State switch
                {
                    PackingState.Packed => ("IUV_REMOVE", true, Theme.WhiteButton),
                    PackingState.SameKindPacked => ("IUV_SAME_TYPE_EQUIPPED", false, Theme.GreenButton),
                    PackingState.BagIsFull => ("IUV_BAG_FULL", false, Theme.GreenButton),
                    _ => ("IUV_PACK", true, Theme.GreenButton),
                }),
        ],
    }.Bind(panel => panel.Visible = Data.SelectedConsumable != null);
}
