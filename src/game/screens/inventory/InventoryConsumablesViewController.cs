/*
 * Lets the player pack and unpack helpers on a local copy of the bag and sends the result when the
 * view closes. OpenView copies the open places into initial and equipped; the click handlers
 * change equipped, selected and slot, and each ends in UpdateDataView, which builds the view's
 * data anew from these fields. CloseView compares equipped with initial and saves only if they
 * differ. The session's own slots are read here but not written.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.App;
using Kestro.Runtime.Screens.Travel;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Screens.Inventory;

/// <summary>Packs the bag. What the player changes stays here until he leaves; then the server hears of it once.</summary>
public sealed class InventoryConsumablesViewController(
    UIManager uiManager, Artwork art, SessionData session, TripSpot here, ILocalizationService texts, IIconMapProxy icons, ISoundController sounds,
    IPlayerService players, IErrorUtility errors, INotificationSystem badges, IEventSystem events) : BaseViewController(uiManager)
{
    /// <summary>The ids in the places that the player has; empty for a free one.</summary>
    List<string> equipped = [], initial = [];
    /// <summary>
    /// The chosen helper and the marked place, an index into equipped. Either can be set without
    /// the other: a helper that isn't packed has no place, and a free place has no helper.
    /// </summary>
    ConsumableViewData? selected;
    int? slot;
    InventoryConsumablesView? view;

    public Action? OnBackKey { get; set; }

    ConsumableSlots Slots => session.PlayerData.ConsumableSlots;

    /// <summary>Equal ones are one, with their number.</summary>
    List<ConsumableViewData> Available =>
    [
        .. from item in session.PlayerData.Inventory.Consumables
           group item by item.Id into same
           select new ConsumableViewData(same.First()) { Count = same.Count() },
    ];

    public void OpenView()
    {
        if (view != null) return;
        // Take leaves out the places that are still locked, and a null id becomes "". With three
        // open places holding a, nothing and b this gives ["a", "", "b"], so an index here is also
        // the index of the slot on screen.
        initial = [.. Slots.Slots.Take(Slots.AvailableSlots).Select(place => place.Id ?? "")];
        (equipped, selected, slot) = ([.. initial], null, null);
        UIManager.OpenAdditiveView<InventoryConsumablesView>(ViewType.View, ViewPresetType.Default).RegisterOnLoadViewScene(loaded =>
        {
            view = loaded;
            loaded.OnBackButton = () => OnBackKey?.Invoke();
            (loaded.BagSlotButton, loaded.ConsumableSlotButton) = (OnBagSlotButtonClick, OnConsumableSlotButtonClick);
            (loaded.EquipButton, loaded.RemoveButton) = (OnEquipButtonClick, OnRemoveButtonClick);
            // Comes after view is set, since UpdateDataView passes its data to that field and does
            // nothing for null.
            UpdateDataView();
        });
    }

    public void CloseView()
    {
        if (view == null) return;
        UIManager.CloseView(view);
        view = null;
        // Compares place by place. Taking a helper out and putting it back where it was sends
        // nothing, but ["a", "b"] turned into ["b", "a"] counts as a change.
        if (!equipped.SequenceEqual(initial)) UIManager.Run(SaveModifiedEquippedConsumables);
    }

    async Task SaveModifiedEquippedConsumables()
    {
        try
        {
            // Sends the whole list with "" for free places, not just what has changed.
            await players.EquipConsumable(equipped);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure); // the bag stays as the server has it
        }
    }

    // ---- what the player does

    void OnBagSlotButtonClick(int index)
    {
        // A second tap on the marked slot only takes the mark away and leaves the selection. A tap
        // on another slot selects what it holds; for a free one Find matches nothing, so the
        // selection is cleared.
        slot = slot == index ? null : index;
        if (slot != null) Select(Available.Find(item => item.Id == equipped[index]));
        UpdateDataView();
    }

    void OnConsumableSlotButtonClick(ItemData item)
    {
        // Tapping the chosen helper again lets go of it.
        Select(selected?.Id == item.Id ? null : Available.Find(other => other.Id == item.Id));
        // Marks the helper's place if it is packed. IndexOf gives -1 for one that isn't, which
        // fails the pattern and leaves slot null.
        slot = selected != null && equipped.IndexOf(selected.Id) is var place and >= 0 ? place : null;
        UpdateDataView();
    }

    /// <summary>
    /// Listeners hear of a cleared selection too, with null.
    /// </summary>
    void Select(ConsumableViewData? item)
    {
        selected = item;
        events.Dispatch(EventType.Inventory_OnChangeSelectedConsumable, selected);
    }

    void OnEquipButtonClick()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_APPLYCONS);
        // The first free place, whichever slot was marked. One has to exist, or the index would be
        // -1: the button is enabled only for Free, which StateOf returns only when equipped
        // contains "".
        slot = equipped.IndexOf("");
        equipped[slot.Value] = selected!.Id;
        UpdateDataView();
    }

    void OnRemoveButtonClick()
    {
        // The helper stays selected, so the same button can pack it again at once.
        equipped[equipped.IndexOf(selected!.Id)] = "";
        slot = null;
        UpdateDataView();
    }

    // ---- what it shows

    void UpdateDataView()
    {
        // Read once for the whole update, because each read of the property groups the inventory
        // again. The bag gets one slot for each entry of equipped, then locked ones up to
        // MaxSlots: three open of five add two. Max keeps Repeat from throwing on a negative
        // count.
        var available = Available;
        view?.UpdateData(new([.. available.Select(Item)],
        [
            .. from place in equipped.Index()
               let packed = available.Find(item => item.Id == place.Item)
               select new BagSlot(packed == null ? null : Item(packed), IsSelected: slot == place.Index),
            .. Enumerable.Repeat(new BagSlot(null, IsLocked: true), Math.Max(0, Slots.MaxSlots - equipped.Count)),
        ])
        {
            // StateOf's order matters: a packed helper also matches its own type, so Packed is
            // tested before SameKindPacked, and a full bag is named only when the kind isn't the
            // obstacle.
            SelectedConsumable = selected == null ? null : Item(selected), Effect = selected == null ? "" : EffectOf(selected.Consumable),
            State = selected == null ? default : StateOf(selected, available), HasSpot = here.Wanted != null,
        });
    }

    /// <summary>One of each kind may come along.</summary>
    PackingState StateOf(ConsumableViewData item, List<ConsumableViewData> available) =>
        equipped.Contains(item.Id) ? PackingState.Packed
        : available.Exists(other => equipped.Contains(other.Id) && other.Consumable.Type == item.Consumable.Type) ? PackingState.SameKindPacked
        : equipped.Contains("") ? PackingState.Free : PackingState.BagIsFull;

    static Term EffectOf(Consumable item) => new($"CE_{item.Type.ToString().ToUpperInvariant()}", item.Value);

    /// <summary>
    /// Tiers count from 1 and the rarity's values from 0, so tier 1 becomes value 0.
    /// </summary>
    ItemData Item(ConsumableViewData item) => new(
        item.Id, texts.GetTranslation(LocalizationTexts.GetConsumableLocalizationKey(item.Id)), 0, icons.GetItemRarity((Core.Rarity)(item.Consumable.Tier - 1)))
    {
        Picture = art.Helper(item.Consumable), Count = item.Count, IsEquipped = equipped.Contains(item.Id), IsSelected = selected?.Id == item.Id,
        IsNew = badges.NewEntities.IsNewConsumable(item.Id),
    };
}
