using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The bag while the player packs it. What he changes stays here until he leaves; then the server hears of it once.</summary>
public sealed class BagPacking(
    SessionData session, Artwork art, ILocalizationService texts, IIconMapProxy icons, INotificationSystem badges, IPlayerService players, Requests requests)
{
    /// <summary>The ids in the places that the player has; empty for a free one.</summary>
    List<string> equipped = [], initial = [];

    public ConsumableViewData? Selected { get; set; }
    /// <summary>The place that is marked.</summary>
    public int? Place { get; set; }

    ConsumableSlots Slots => session.PlayerData.ConsumableSlots;

    public List<ConsumableViewData> Owned => ConsumableViewData.Group(session.PlayerData.Inventory.Consumables);
    public int? FreePlace => PlaceOf("");

    public void Begin()
    {
        initial = [.. Slots.Slots.Take(Slots.AvailableSlots).Select(place => place.Id ?? "")];
        (equipped, Selected, Place) = ([.. initial], null, null);
    }

    /// <summary>Refused: the player knows, and the bag stays as the server has it.</summary>
    public async Task Save()
    {
        if (equipped.SequenceEqual(initial)) return;
        List<string> all = [.. equipped, .. Enumerable.Repeat("", Math.Max(0, Slots.MaxSlots - equipped.Count))]; // also the places that are still to come
        await requests.Do(() => players.EquipConsumable(all));
    }

    public ConsumableViewData? In(int place) => Owned.Find(item => item.Id == equipped[place]);

    public int? PlaceOf(string id) => equipped.IndexOf(id) is >= 0 and var place ? place : null;

    /// <summary>One of each kind may come along.</summary>
    public int? PlaceOfKind(ConsumableType kind) => Owned.Find(item => item.Type == kind && equipped.Contains(item.Id)) is { } packed ? PlaceOf(packed.Id) : null;

    /// <summary>Packs the selected one: in place of what lies there, and of another one of its kind. Without a place it stays out.</summary>
    public void Put(int? place)
    {
        if (place is not { } free || Selected is not { } item) return;
        if (PlaceOfKind(item.Type) is { } other) equipped[other] = "";
        (equipped[free], Place) = (item.Id, free);
    }

    /// <summary>Takes out the selected one, if it is packed.</summary>
    public void TakeOut()
    {
        if (Selected is { } item && PlaceOf(item.Id) is { } place) equipped[place] = "";
    }

    /// <param name="model">shows the chosen one</param>
    public InventoryConsumablesViewData GetData(IEnumerable<ConsumableViewData> shown, GearModelViewer? model, PackingState state)
    {
        var owned = Owned;
        model?.Show(Selected);
        return new([.. shown.Select(Item)],
        [
            .. from place in equipped.Index()
               let packed = owned.Find(item => item.Id == place.Item)
               select new BagSlot(packed == null ? null : Item(packed), IsSelected: Place == place.Index),
            .. Enumerable.Repeat(new BagSlot(null, IsLocked: true), Math.Max(0, Slots.MaxSlots - equipped.Count)),
        ])
        {
            SelectedConsumable = Selected == null ? null : Item(Selected), State = state, Model = model,
            Effect = Selected == null ? "" : new Term($"CE_{Selected.Type}".ToUpperInvariant(), Selected.Value),
        };
    }

    ItemData Item(ConsumableViewData item) => new(
        item.Id, texts.GetTranslation(LocalizationTexts.GetConsumableLocalizationKey(item.Id)), 0, icons.GetItemRarity(item.Rarity))
    {
        Picture = art.Helper(item.Consumable), Count = item.Count, IsEquipped = equipped.Contains(item.Id), IsSelected = Selected?.Id == item.Id,
        IsNew = badges.NewEntities.IsNewConsumable(item.Id),
    };
}
