/*
 * Runs the screen on which the player packs the bag. Each click changes the BagPacking, which
 * holds the choice and the place, and Refresh then has GetData turn it into new view data. Begin
 * comes before the view opens, and Save once after it has closed, so the clicks in between save
 * nothing themselves.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Packs the bag at home, for the next casts.</summary>
public sealed class InventoryConsumablesViewController(ScreenServices services, BagPacking bag, TripSpot here)
    : ScreenController<InventoryConsumablesView, InventoryConsumablesViewData>(services)
{
    GearModelViewer? model;

    public Action? OnBackKey { get; set; }

    public void OpenView()
    {
        if (!IsViewOpen()) UIManager.Run(Pack);
    }

    /// <summary>Ends when the player has left, and what he has changed is kept.</summary>
    async Task Pack()
    {
        Navigation.Record(nameof(InventoryConsumablesViewController));
        bag.Begin();
        // Has to be set before Open, because GetData passes the field on to the view.
        model = Game.Scenes.Lasting.Add(new GearModelViewer());
        await Open(GetData, view =>
        {
            view.OnBackButton = () => OnBackKey?.Invoke();
            (view.BagSlotButton, view.ConsumableSlotButton) = (OnBagSlotButtonClick, OnConsumableSlotButtonClick);
            (view.EquipButton, view.RemoveButton) = (OnEquipButtonClick, OnRemoveButtonClick);
        }, model).HasClosed();
        await bag.Save();
    }

    void OnBagSlotButtonClick(int index)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SLOT);
        // A second press on the same slot lets go of it but leaves the chosen helper as it is.
        bag.Place = bag.Place == index ? null : index;
        if (bag.Place != null) bag.Selected = bag.In(index);
        ShowSelected();
    }

    void OnConsumableSlotButtonClick(ItemData item)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        // Tapping the chosen helper again drops the choice. Otherwise the bag's own entry with
        // that id is taken, not the item from the view.
        bag.Selected = bag.Selected?.Id == item.Id ? null : bag.Owned.Find(other => other.Id == item.Id);
        bag.Place = bag.Selected == null ? null : bag.PlaceOf(item.Id);
        ShowSelected();
    }

    void ShowSelected()
    {
        Events.Dispatch(EventType.Inventory_OnChangeSelectedConsumable, bag.Selected);
        Refresh();
    }

    void OnEquipButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_APPLYCONS);
        bag.Put(bag.FreePlace);
        Refresh();
    }

    void OnRemoveButtonClick()
    {
        bag.TakeOut();
        // With no place marked, the next press on the emptied slot marks it instead of letting go
        // of it.
        bag.Place = null;
        Refresh();
    }

    /// <summary>
    /// The order decides: a helper in the bag is Packed whatever else holds, and one whose kind is
    /// in a full bag is SameKindPacked, not BagIsFull. No choice gives the default, Free.
    /// </summary>
    InventoryConsumablesViewData GetData() => bag.GetData(bag.Owned, model, bag.Selected is not { } item ? default
        : bag.PlaceOf(item.Id) != null ? PackingState.Packed
        : bag.PlaceOfKind(item.Type) != null ? PackingState.SameKindPacked
        : bag.FreePlace != null ? PackingState.Free : PackingState.BagIsFull) with { HasSpot = here.Wanted != null };
}
