using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Packs the bag. What the player changes stays here until he leaves; then the server hears of it once.</summary>
public sealed class InventoryConsumablesViewController(
    UIManager uiManager, Artwork art, SessionData session, TripSpot here, ILocalizationService texts, IIconMapProxy icons, ISoundController sounds,
    IPlayerService players, Requests requests, INotificationSystem badges, NavigationRecorder navigation, IEventSystem events)
    : ScreenController<InventoryConsumablesView, InventoryConsumablesViewData>(uiManager)
{
    /// <summary>The ids in the places that the player has; empty for a free one.</summary>
    List<string> equipped = [], initial = [];
    ConsumableViewData? selected;
    int? slot;

    public Action? OnBackKey { get; set; }

    ConsumableSlots Slots => session.PlayerData.ConsumableSlots;

    List<ConsumableViewData> Available => ConsumableViewData.Group(session.PlayerData.Inventory.Consumables);

    public void OpenView()
    {
        if (!IsViewOpen()) UIManager.Run(Pack);
    }

    /// <summary>Ends when the player has left, and what he has changed is kept.</summary>
    async Task Pack()
    {
        navigation.Record(nameof(InventoryConsumablesViewController));
        initial = [.. Slots.Slots.Take(Slots.AvailableSlots).Select(place => place.Id ?? "")];
        (equipped, selected, slot) = ([.. initial], null, null);
        await Open(GetData, view =>
        {
            view.OnBackButton = () => OnBackKey?.Invoke();
            (view.BagSlotButton, view.ConsumableSlotButton) = (OnBagSlotButtonClick, OnConsumableSlotButtonClick);
            (view.EquipButton, view.RemoveButton) = (OnEquipButtonClick, OnRemoveButtonClick);
        }).HasClosed();
        if (!equipped.SequenceEqual(initial)) await requests.Do(() => players.EquipConsumable(equipped)); // refused: the bag stays as the server has it
    }

    // ---- what the player does

    void OnBagSlotButtonClick(int index)
    {
        slot = slot == index ? null : index;
        if (slot != null) Select(Available.Find(item => item.Id == equipped[index]));
        Refresh();
    }

    void OnConsumableSlotButtonClick(ItemData item)
    {
        Select(selected?.Id == item.Id ? null : Available.Find(other => other.Id == item.Id));
        slot = selected != null && equipped.IndexOf(selected.Id) is var place and >= 0 ? place : null;
        Refresh();
    }

    void Select(ConsumableViewData? item)
    {
        selected = item;
        events.Dispatch(EventType.Inventory_OnChangeSelectedConsumable, selected);
    }

    void OnEquipButtonClick()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_APPLYCONS);
        slot = equipped.IndexOf("");
        equipped[slot.Value] = selected!.Id;
        Refresh();
    }

    void OnRemoveButtonClick()
    {
        equipped[equipped.IndexOf(selected!.Id)] = "";
        slot = null;
        Refresh();
    }

    // ---- what it shows

    InventoryConsumablesViewData GetData()
    {
        var available = Available;
        return new([.. available.Select(Item)],
        [
            .. from place in equipped.Index()
               let packed = available.Find(item => item.Id == place.Item)
               select new BagSlot(packed == null ? null : Item(packed), IsSelected: slot == place.Index),
            .. Enumerable.Repeat(new BagSlot(null, IsLocked: true), Math.Max(0, Slots.MaxSlots - equipped.Count)),
        ])
        {
            SelectedConsumable = selected == null ? null : Item(selected), Effect = selected == null ? "" : EffectOf(selected.Consumable),
            State = selected == null ? default : StateOf(selected, available), HasSpot = here.Wanted != null,
        };
    }

    /// <summary>One of each kind may come along.</summary>
    PackingState StateOf(ConsumableViewData item, List<ConsumableViewData> available) =>
        equipped.Contains(item.Id) ? PackingState.Packed
        : available.Exists(other => equipped.Contains(other.Id) && other.Consumable.Type == item.Consumable.Type) ? PackingState.SameKindPacked
        : equipped.Contains("") ? PackingState.Free : PackingState.BagIsFull;

    static Term EffectOf(Consumable item) => new($"CE_{item.Type.ToString().ToUpperInvariant()}", item.Value);

    ItemData Item(ConsumableViewData item) => new(
        item.Id, texts.GetTranslation(LocalizationTexts.GetConsumableLocalizationKey(item.Id)), 0, icons.GetItemRarity((Core.Rarity)(item.Consumable.Tier - 1)))
    {
        Picture = art.Helper(item.Consumable), Count = item.Count, IsEquipped = equipped.Contains(item.Id), IsSelected = selected?.Id == item.Id,
        IsNew = badges.NewEntities.IsNewConsumable(item.Id),
    };
}
