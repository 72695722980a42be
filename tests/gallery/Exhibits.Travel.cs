/*
 * Shows the map, the fishing spots, and the gear and consumable screens with their popups. The
 * selectors answer a press by building new data, while gear lists, gear sets and the bag are laid
 * in the frame that TackleBox puts over the lake. Help and LureWarning first call another helper
 * here for the screen beneath, then add their own view on top.
 */
using Kestro.Core;
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void Map(Stage stage, string current, string? trip = null, string? resting = null, Purse? money = null)
    {
        var data = Sample.Map(current, trip, resting);
        var view = new WorldMapView { Data = data with { Money = money ?? data.Money } };
        int places = view.Data.Destinations.Count;
        // Wraps one step past either end: with five places, -1 gives 4 and 5 gives 0. The list
        // must not be empty, or the remainder divides by zero.
        view.OnPinClick = place => view.UpdateData(view.Data with { CurrentDestination = (place + places) % places });
        stage.Show(view);
    }

    static void Spots(Stage stage, string id, DestinationStatusType status = DestinationStatusType.Open, int spot = 0, TimeOfDay time = TimeOfDay.Day,
        int tickets = 4, int locked = -1, Purse? money = null)
    {
        var place = Sample.Place(id, status);
        var data = Sample.Spots(place, spot, time, tickets, locked);
        var view = new FishingSpotSelectorView { Data = data with { Money = money ?? data.Money } };
        // Both callbacks assign to the captured parameters, which they share. Picking spot 1 and
        // then dusk therefore asks for spot 1 at dusk, not for the spot the screen opened with.
        view.OnSpotSelected = other => view.UpdateData(Sample.Spots(place, spot = other, time, tickets, locked));
        view.OnTimeOfDayChange = other => view.UpdateData(Sample.Spots(place, spot, time = other, tickets, locked));
        Show(stage, Lake, view);
    }

    static void Inventory(Stage stage, GearType type, InventoryGearListViewData data)
    {
        var list = new InventoryGearListView { Data = data };
        list.OnChangeSelectGear = item =>
        {
            // Run on both lists, because the chosen item may be in either and the old mark must go
            // from the other. Items match by Id.
            List<ItemData> Mark(IReadOnlyList<ItemData> items) => [.. items.Select(other => other with { IsSelected = other.Id == item.Id })];
            list.UpdateData(list.Data with
            {
                AvailableGears = Mark(list.Data.AvailableGears), UnavailableGears = Mark(list.Data.UnavailableGears), SelectedGear = item,
                Info = list.Data.Info with { Name = item.Name, Rarity = item.Rarity, Level = item.Level },
            });
        };
        // The callback above changes only the list; the frame around it keeps the gear type given
        // here. With hasStore the frame also gets balances and a store callback.
        TackleBox(stage, type, list, hasStore: true);
    }

    static void Help(Stage stage, bool isLure)
    {
        Inventory(stage, isLure ? GearType.Lure : GearType.Rod, isLure ? Sample.Gear(24) : Sample.Rods);
        stage.Show(new InventoryInfoView { Data = InventoryInfoViewController.GetData(isLure, new IconMapProxy(null!)) });
    }

    static void Item(Stage stage, GearInfoPopUpViewData data) => OverHub(stage, new GearInfoPopUpView { Data = data });

    static void Bag(Stage stage, InventoryConsumablesViewData data) => TackleBox(stage, GearType.Consumable, new InventoryConsumablesView { Data = data });

    /// <summary>
    /// A null type is what GearSets passes, as its screen belongs to no single gear type. Without
    /// hasStore the money list is empty and the store callback is null. The content goes on last,
    /// over the frame.
    /// </summary>
    static void TackleBox(Stage stage, GearType? type, View content, bool hasStore = false)
    {
        Show(stage, Lake, new InventoryView
        {
            Data = new(type, ("DESTINATION_2", "DESTINATION_2_0"))
            {
                NewGears = new Dictionary<GearType, int> { [GearType.Reel] = 2 }, Money = hasStore ? [("coin", 128_400), ("platinum", 1_260)] : [],
            },
            OnGotoStore = hasStore ? () => { } : null,
        });
        stage.Show(content);
    }

    static void LureWarning(Stage stage, Button_Type first, Button_Type second)
    {
        Spots(stage, "0");
        // The message is chosen from the pair in the order given, but the buttons are listed with
        // the second one first.
        stage.Show(new LureEquippedWarningView
        {
            Data = new(LureEquippedWarningViewController.MessageFor(first, second), [new(second, () => { }), new(first, () => { })], () => { })
            {
                // Kestro.Core has a Rarity as well, so the bare type name would be ambiguous here.
                EquippedLure = Art.Lure(13), Rarity = Ui.Rarity.Epic,
            },
        });
    }
}
