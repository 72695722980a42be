using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Edits the filters of the gear that is listed. Each change is kept at once, and told to the list.</summary>
public sealed class InventoryFilterViewController(ScreenServices services, FilterUtil filter, InventoryGearListViewController gearList)
    : ScreenController<InventoryFilterView, InventoryFilterViewData>(services, ViewType.PopUp), IBegins
{
    GearType gearType;
    IReadOnlyList<(FishFamilyType, FishCardData)> families = [];

    void IBegins.Begin()
    {
        Events.AddListener(EventType.Inventory_DataLoaded, OnDataLoad);
        Events.AddListener(EventType.Inventory_OnGearListTabClick, news =>
        {
            gearType = news.ParseData<GearListTabEventData>().GearType;
            if (IsViewOpen()) gearList.OnFilterButtonClick(); // they were for other gear
        });
        Events.AddListener(EventType.Inventory_ChangeFilterView, news =>
        {
            if (!news.GetParam<bool>(0)) CloseView();
            else if (!IsViewOpen()) Open(GetData, view => (view.OnClose, view.OnFilterChanged) = (gearList.OnFilterButtonClick, ChangeFilterData));
        });
    }

    /// <summary>Who can be at the spot; away from one, all that the player's lures are for.</summary>
    void OnDataLoad(EventData news) => families =
    [
        .. from fish in news.ParseData<InventoryDataLoadedEventData>().AllFishFamilies.Values
           where fish.InCurrentSpot && !PlayerRecordsDto.IsFTUEFishFamily(fish.FishFamilyType)
           orderby fish.DisplayName
           select (fish.FishFamilyType, new FishCardData(fish.DisplayName, fish.Icon)),
    ];

    InventoryFilterViewData GetData() => new(filter.GetData(gearType), gearType == GearType.Lure ? families : []);

    void ChangeFilterData(FilterData choice)
    {
        filter.SetData(gearType, choice);
        Refresh();
        Events.Dispatch(EventType.Inventory_OnChangeFilterData, choice);
    }
}
