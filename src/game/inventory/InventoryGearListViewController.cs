/*
 * Runs the list of gear of one type: Show loads the pieces into GearList, which holds the type and
 * the selection, and GetData draws the view from there. What the player does in the view either
 * changes that list and ends in Refresh, or goes out as an event or callback for others to act on.
 * Equipping asks the player service first and tells the rest only once that has worked.
 * InventoryStateController sets the callbacks and decides when the list opens and closes.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Shows the player's gear of one type, and puts a chosen piece on the rod.</summary>
public sealed class InventoryGearListViewController(
    ScreenServices services, GearList list, FilterUtil filter, InventoryInfoViewController help, IPlayerService players)
    : ScreenController<InventoryGearListView, InventoryGearListViewData>(services)
{
    GearModelViewer? model;
    bool isFilterOpen;

    public GearType GearType => list.GearType;
    /// <summary>Also for who comes back later.</summary>
    public GearViewData Selected => list.Selected;
    public Action? OnBackKey { get; set; }
    /// <summary>Make a piece stronger.</summary>
    public Action<GearViewData>? OnEnhance { get; set; }
    /// <summary>To the lures in the store.</summary>
    public Action? OnStore { get; set; }

    /// <summary>Shows other gear, or the same after a change; then what was selected stays so.</summary>
    /// <param name="select">the piece to open on; null for the one in use</param>
    public void Show(GearType type, IReadOnlyList<GearViewData> owned, GearViewData? select = null)
    {
        // Settled before Load, since GearType reads from the list that Load fills. Rods shown
        // again while the view is open are not other gear; rods after lures are, and so are rods
        // when the view was closed.
        bool isOther = type != GearType || !IsViewOpen();
        // The piece asked for comes first. Without one, other gear starts with null, and the same
        // gear keeps its selection, so fresh data doesn't move the player to another piece.
        list.Load(type, owned, select?.Gear ?? (isOther ? null : Selected.Gear));
        if (isOther) Events.Dispatch(EventType.Inventory_OnGearListTabClick, new GearListTabEventData { GearType = type, Gear = Selected });
        if (IsViewOpen()) Refresh();
        else OpenView();
        if (isOther) SendUpdateInfoEvent();
    }

    void SendUpdateInfoEvent() => Events.Dispatch(EventType.Inventory_OpenGearInfoView, new GearInfoEventData
    {
        Gear = Selected, EquippedGear = list.Equipped,
    });

    void OpenView()
    {
        Navigation.Record("InventoryGearListViewData");
        isFilterOpen = false;
        model = Game.Scenes.Lasting.Add(new GearModelViewer());
        Open(GetData, view =>
        {
            view.OnBackButton = () => OnBackKey?.Invoke();
            (view.OnChangeSelectGear, view.OnEquipClick) = (OnChangeSelectGear, UIManager.Once(OnEquipClick));
            view.OnHelp = () => help.OpenView(GearType == GearType.Lure);
            view.OnFavoriteButtonClick = () => Mark(EventType.Inventory_FavoriteButtonClick, !Selected.IsFavorite);
            view.OnLockButtonClick = () => Mark(EventType.Inventory_LockButtonClick, !Selected.IsLocked);
            view.OnEnhanceClick = () => OnEnhance?.Invoke(Selected);
            (view.OnFilterButtonClick, view.OnClearFilter) = (OnFilterButtonClick, ClearFilter);
            (view.OnStoreClick, view.OnExpandeChange) = (OnStore, OnExpandChange);
            view.Listen(Events, EventType.Inventory_OnChangeFilterData, _ => Filter());
        }, model);
    }

    // ---- what the player does

    void OnChangeSelectGear(ItemData item)
    {
        list.Select(item.Id);
        Sounds.PlayAudioClip(GearType switch
        {
            GearType.Rod => UISfxType.SND_FX_SELECTROD,
            GearType.Line => UISfxType.SND_FX_SELECTLINE,
            GearType.Lure => UISfxType.SND_FX_SELECTLURE,
            _ => UISfxType.SND_FX_SELECTREEL,
        });
        Refresh();
        Events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new SelectedGearEventData { Gear = Selected, IsAvailable = !list.IsTooGood(Selected) });
        SendUpdateInfoEvent();
    }

    void Mark(EventType type, bool isOn)
    {
        // The event goes first: InventoryStateController answers it by setting the flag on the
        // piece, and the filter after it can then go by the new flag.
        Events.Dispatch(type, new MarkGearEventData { Gear = Selected, IsOn = isOn });
        Filter();
    }

    void Filter()
    {
        list.Filter();
        Refresh();
    }

    void ClearFilter()
    {
        var all = new FilterData();
        filter.SetData(GearType, all);
        // OpenView ties this event to Filter, so the list isn't filtered here as well.
        Events.Dispatch(EventType.Inventory_OnChangeFilterData, all);
    }

    /// <summary>Nothing is filtered without the list.</summary>
    public override void CloseView()
    {
        // OnFilterButtonClick switches over, so it may be called here only while the filters are
        // open; otherwise closing the list would open them.
        if (isFilterOpen) OnFilterButtonClick();
        base.CloseView();
    }

    /// <summary>Opens the filters, or closes them; they call it, too.</summary>
    public void OnFilterButtonClick()
    {
        isFilterOpen = !isFilterOpen;
        Events.Dispatch(EventType.Inventory_ChangeFilterView, isFilterOpen);
        if (!isFilterOpen) SendUpdateInfoEvent();
    }

    void OnExpandChange(float extraSize, bool isExpanded)
    {
        Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        Events.Dispatch(EventType.Inventory_OnExpandChange, new ExpandChangeEventData { ExtraSize = extraSize, IsExpanded = isExpanded });
    }

    async Task OnEquipClick()
    {
        // Kept before the first await: the selection can change while the answer is on its way,
        // and the event below must name the piece that was put on.
        var gear = Selected.Gear;
        if (list.IsTooGood(Selected))
        {
            await Requests.Refuse(ResponseStatusType.Gear_Not_Enough_Level, gear.RequiredLevel);
            return;
        }
        if (!await Requests.Do(() => players.EquipGear(gear.Id, gear.InstanceId))) return;
        Sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS);
        model?.Rejoice();
        Events.Dispatch(EventType.Inventory_OnEquipGear, new EquipGearEventData { GearType = GearType, Id = gear.Id, InstanceId = gear.InstanceId });
    }

    // ---- what it shows

    InventoryGearListViewData GetData()
    {
        // GetData does more than read: each call puts the selected piece on the model viewer and
        // sends the opened event, so an extra call is heard by the listeners.
        model?.Show(Selected.Gear);
        Events.Dispatch(EventType.Inventory_OnGearListTabOpened, new GearListOpenedEventData { GearType = GearType, SelectedGear = Selected, Count = list.Count });
        return list.GetData() with { Model = model };
    }
}
