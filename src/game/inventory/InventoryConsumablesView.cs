/*
 * Shows the bag's slots, the chosen helper with its effect and one button, and the shelf of
 * helpers, all from a single data record. Build lays the same four parts out in two columns or in
 * one, and bindings fill them from Data. Presses go out through the callbacks, and the view
 * changes neither bag nor choice itself. When new data comes in, Updated compares it with the id
 * and state it kept from the last time, to choose the animation. A derived view can replace only
 * the frame, through Surround.
 */
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>What can be done with the chosen helper.</summary>
public enum PackingState { Free, Packed, SameKindPacked, BagIsFull, ForSale }

/// <param name="AvailableConsumables">all that the player owns</param>
public sealed record InventoryConsumablesViewData(IReadOnlyList<ItemData> AvailableConsumables, IReadOnlyList<BagSlot> Bag)
{
    /// <summary>
    /// Null while nothing is chosen. The stage then tells the player what to do here, and the
    /// button is hidden.
    /// </summary>
    public ItemData? SelectedConsumable { get; init; }
    public Term Effect { get; init; } = "";
    /// <summary>
    /// Free when it isn't set, as the first value of the enum.
    /// </summary>
    public PackingState State { get; init; }
    public bool HasSpot { get; init; }
    /// <summary>Shows the chosen helper live.</summary>
    public GearModelViewer? Model { get; init; }
}

/// <summary>The bag that comes along on every cast, the chosen helper on a stage with what it does, and below it all that the player has.</summary>
public class InventoryConsumablesView : UIPrefabView<InventoryConsumablesViewData>
{
    /// <summary>
    /// LongList is both the height above which the shelf counts as long and the height it gets in
    /// the narrow layout.
    /// </summary>
    const float LongList = 200, SmallStage = 128;

    readonly Sparks sparks = new();
    Showcase stage = null!;
    ItemShelf list = null!;
    /// <summary>
    /// The id that the last update showed, null for none. Together with state it tells another
    /// choice from a change to the same helper.
    /// </summary>
    string? shown;
    PackingState state;
    bool isResting;

    public Action? OnBackButton { get; set; }
    public Action<int>? BagSlotButton { get; set; }
    public Action<ItemData>? ConsumableSlotButton { get; set; }
    public Action? EquipButton { get; set; }
    public Action? RemoveButton { get; set; }
    /// <summary>Buys what the player hasn't got. Null where nothing is for sale.</summary>
    public Action? UnlockButton { get; set; }

    public override bool FillsWindow => true;

    public override void OnBackKey() => OnBackButton?.Invoke();

    /// <summary>
    /// Only the narrow layout has to save height. There a shelf that needs more than 200 makes the
    /// stage shrink to 128, while one of exactly 200 leaves it large.
    /// </summary>
    bool IsListLong => !HasWideRoom && ItemShelf.HeightOf(isTitled: false, Data.AvailableConsumables) > LongList;

    protected sealed override Element Build() => new SafeArea { Children = [Surround(new Panel { Grow = 1 }.Switch(() => HasWideRoom, isWide => isWide
        ? new Spread(new Column { Gap = Theme.Space.M, Children = [Bag(), List()] }, new Column { Gap = Theme.Space.M, Children = [Chosen(), Pack()] })
        : new Column { Gap = Theme.Space.M, Children = [Bag(), Chosen(), List(), Pack()] })), sparks] };

    /// <summary>The tackle box has a frame already.</summary>
    protected virtual Element Surround(Element content) => InventoryView.Part(content, () => Data.HasSpot);

    /// <summary>What has just been packed flies up, and another one comes in.</summary>
    protected override void Updated()
    {
        // The old state has to be taken here, before the fields are overwritten. On a first update
        // with nothing chosen null equals null and the state is still Free, so nothing moves.
        var (chosen, before) = (Data.SelectedConsumable?.Id, state);
        bool isSame = chosen == shown;
        (shown, state) = (chosen, Data.State);
        if (!isSame)
        {
            stage.Change();
            list.Reveal();
        }
        else if (before == PackingState.Free && state == PackingState.Packed)
        {
            // Only the step from Free to Packed on the same helper is celebrated. Going from a
            // free helper to one that is already packed changes the state in the same way, but the
            // id differs, so it ends in the branch above.
            stage.Greet();
            sparks.Burst(sparks.ToLocal(stage.Middle), 40, Theme.Leaf.Top, speed: 520);
        }
    }

    Column Bag() => new()
    {
        Padding = new(14, 10, 14, 14), Gap = Theme.Space.S, Skin = Theme.Feature,
        Children =
        [
            new Row
            {
                // The counter sets filled slots against unlocked ones: five slots, two of them
                // locked and one filled, give "1 / 3".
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

    ItemShelf List() => list = new ItemShelf("helpers", item => ConsumableSlotButton?.Invoke(item)) { Identity = (int)UIElementIdentity.InventoryConsumablesGrid }
        .Bind(shelf => shelf.Show(HasWideRoom ? 0 : LongList, TackleTabs.SignOf("consumable"), isTitled: false, Data.AvailableConsumables, [], lines: HasWideRoom ? 3 : 1));

    /// <summary>The name of the chosen helper and what it does, or what to do here.</summary>
    (Term Name, Term Text) About => Data.SelectedConsumable != null ? (Data.SelectedConsumable.Name, Data.Effect)
        : Data.AvailableConsumables.Count > 0 ? ("IUV_CHOOSE_HELPER", "IUV_CHOOSE_HELPER_TEXT") : ("IUV_NO_HELPERS", "IUV_NO_HELPERS_TEXT");

    /// <summary>
    /// Kept in stage because Updated animates it. With a long list the text moves beside the model,
    /// and its left margin is SmallStage, as much as the stage is high, which leaves the model a
    /// square.
    /// </summary>
    Showcase Chosen() => stage = new Showcase(
        new InventoryModelView(Data.Model).Bind(model => model.Show(Data.SelectedConsumable?.Picture, Data.SelectedConsumable == null ? "helper" : null)),
        new Column
        {
            Padding = new(16, 12), Gap = 2,
            Children =
            [
                new Label(Theme.OnPicture.Sized(25)) { Id = "name" }.Bind(label => label.Term = About.Name),
                new Label(Theme.Body.OnDark.Sized(17)) { Wrap = true, MaxLines = 3 }.Bind(label => label.Term = About.Text),
            ],
        }.Bind(text => (text.Align, text.Margin) = IsListLong ? (Align.MiddleBar, new Edges(SmallStage, 0, 0, 0)) : (Align.BottomBar, default)))
        .Bind(stage =>
        {
            stage.Rarity = Data.SelectedConsumable?.Rarity ?? default;
            (stage.Grow, stage.Height, stage.Reach) = IsListLong ? (0, SmallStage, 140) : (1, float.NaN, 300);
            // With the small stage the third value is 488 - 128 = 360, which keeps the model to
            // the left of the text.
            stage.Room = IsListLong ? new(12, 12, 488 - SmallStage, 12) : new(14, 18, 14, 92);
        });

    /// <summary>The first press changes what the button offers. The second one of a double click isn't meant for that.</summary>
    void Press()
    {
        // Packing turns the button into the one that removes, so without this pause a double click
        // would pack the helper and take it out again.
        if (isResting) return;
        isResting = true;
        // The animation draws nothing and serves as a clock: when it ends, the button listens
        // again.
        this.Animate("rest", Theme.Time.Normal, _ => { }).Then(() => isResting = false);
        (Data.State switch { PackingState.Packed => RemoveButton, PackingState.ForSale => UnlockButton, _ => EquipButton })?.Invoke();
    }

    PrimaryButton Pack() => new PrimaryButton("", Press) { Id = "pack" }.Bind(button =>
    {
        // Without a choice the state below still comes out as Free, so it is this line that keeps
        // the button for packing away. The two disabled states never reach the EquipButton that
        // Press would pick for them.
        button.Visible = Data.SelectedConsumable != null;
        (button.Term, button.Enabled, button.Look) = Data.State switch
        {
            PackingState.Packed => ("IUV_REMOVE", true, Theme.WhiteButton),
            PackingState.SameKindPacked => ("IUV_SAME_TYPE_EQUIPPED", false, Theme.GreenButton),
            PackingState.BagIsFull => ("IUV_BAG_FULL", false, Theme.GreenButton),
            PackingState.ForSale => ("STR_BUY", true, Theme.GoldButton),
            _ => ("IUV_PACK", true, Theme.GreenButton),
        };
    });
}
