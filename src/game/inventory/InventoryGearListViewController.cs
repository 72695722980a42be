using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Shows the player's gear of one type, and puts a chosen piece on the rod.</summary>
public sealed class InventoryGearListViewController(
    UIManager uiManager, GameLoop game, Artwork art, SessionData session, TripSpot here, FtueGeneralModule tutorial, ILocalizationService texts, IIconMapProxy icons,
    InventoryGearInfoViewController info, InventoryInfoViewController help, ISoundController sounds, IPlayerService players, IErrorUtility errors, Requests requests, INotificationSystem badges,
    NavigationRecorder navigation, IEventSystem events, FilterUtil filter) : ScreenController<InventoryGearListView, InventoryGearListViewData>(uiManager)
{
    IReadOnlyList<GearViewData> gears = [], shown = [];
    GearViewData selected = null!;
    GearModelViewer? model;
    bool isFilterOpen;

    public GearType GearType { get; private set; }
    /// <summary>Also for who comes back later.</summary>
    public GearViewData Selected => selected;
    public Action? OnBackKey { get; set; }
    /// <summary>Make a piece stronger. Null while nobody can.</summary>
    public Action<GearViewData>? OnEnhance { get; set; }
    /// <summary>To the lures in the store. Null while there is none.</summary>
    public Action? OnStore { get; set; }

    GearBase? Equipped => session.PlayerData.GetEquippedGear(GearType);

    /// <summary>Shows other gear, or the same after a change; then what was selected stays so.</summary>
    /// <param name="select">the piece to open on; null for the one in use</param>
    public void Show(GearType type, IReadOnlyList<GearViewData> owned, GearViewData? select = null)
    {
        bool isOther = type != GearType || !IsViewOpen();
        (GearType, gears) = (type, owned);
        var before = select?.Gear ?? (isOther ? Equipped : selected.Gear);
        selected = owned.FirstOrDefault(gear => before != null && gear.IsGroupItem(before.Id, before.Level)) ?? owned[0];
        shown = filter.FilterGearList(type, owned);
        if (isOther) events.Dispatch(EventType.Inventory_OnGearListTabClick, new GearListTabEventData { GearType = type, Gear = selected });
        if (IsViewOpen()) Refresh();
        else OpenView();
        if (isOther) SendUpdateInfoEvent();
    }

    void SendUpdateInfoEvent() => events.Dispatch(EventType.Inventory_OpenGearInfoView, new GearInfoEventData
    {
        Gear = selected, EquippedGear = gears.FirstOrDefault(IsEquipped),
    });

    void OpenView()
    {
        navigation.Record("InventoryGearListViewData");
        isFilterOpen = false;
        model = game.Scenes.Lasting.Add(new GearModelViewer());
        Open(GetData, view =>
        {
            view.OnBackButton = () => OnBackKey?.Invoke();
            (view.OnChangeSelectGear, view.OnEquipClick) = (OnChangeSelectGear, UIManager.Once(OnEquipClick));
            view.OnHelp = () => help.OpenView(GearType == GearType.Lure);
            view.OnFavoriteButtonClick = () => Mark(EventType.Inventory_FavoriteButtonClick, !selected.IsFavorite);
            view.OnLockButtonClick = () => Mark(EventType.Inventory_LockButtonClick, !selected.IsLocked);
            if (OnEnhance != null) view.OnEnhanceClick = () => OnEnhance(selected);
            (view.OnFilterButtonClick, view.OnClearFilter) = (OnFilterButtonClick, ClearFilter);
            (view.OnStoreClick, view.OnExpandeChange) = (OnStore, OnExpandChange);
            view.Listen(events, EventType.Inventory_OnChangeFilterData, _ => Filter());
        }, model);
    }

    // ---- what the player does

    void OnChangeSelectGear(ItemData item)
    {
        selected = gears.FirstOrDefault(gear => IdOf(gear) == item.Id) ?? selected;
        sounds.PlayAudioClip(GearType switch
        {
            GearType.Rod => UISfxType.SND_FX_SELECTROD,
            GearType.Line => UISfxType.SND_FX_SELECTLINE,
            GearType.Lure => UISfxType.SND_FX_SELECTLURE,
            _ => UISfxType.SND_FX_SELECTREEL,
        });
        Refresh();
        events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new SelectedGearEventData { Gear = selected, IsAvailable = !IsTooGood(selected) });
        SendUpdateInfoEvent();
    }

    void Mark(EventType type, bool isOn)
    {
        events.Dispatch(type, new MarkGearEventData { Gear = selected, IsOn = isOn });
        Filter();
    }

    /// <summary>The order is made anew only when it must be: what is no news any more by being looked at stays where it is.</summary>
    void Filter()
    {
        shown = filter.FilterGearList(GearType, gears);
        Refresh();
    }

    void ClearFilter()
    {
        var all = new FilterData();
        filter.SetData(GearType, all);
        events.Dispatch(EventType.Inventory_OnChangeFilterData, all);
    }

    /// <summary>Nothing is filtered without the list.</summary>
    public override void CloseView()
    {
        if (isFilterOpen) OnFilterButtonClick();
        base.CloseView();
    }

    /// <summary>Opens the filters, or closes them; they call it, too.</summary>
    public void OnFilterButtonClick()
    {
        isFilterOpen = !isFilterOpen;
        events.Dispatch(EventType.Inventory_ChangeFilterView, isFilterOpen);
        if (!isFilterOpen) SendUpdateInfoEvent();
    }

    void OnExpandChange(float extraSize, bool isExpanded)
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        events.Dispatch(EventType.Inventory_OnExpandChange, new ExpandChangeEventData { ExtraSize = extraSize, IsExpanded = isExpanded });
    }

    async Task OnEquipClick()
    {
        var gear = selected.Gear;
        if (IsTooGood(selected))
        {
            await errors.ShowError(ResponseStatusType.Gear_Not_Enough_Level, null, gear.RequiredLevel);
            return;
        }
        if (!await requests.Do(() => players.EquipGear(gear.Id, gear.InstanceId))) return;
        sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS);
        model?.Rejoice();
        events.Dispatch(EventType.Inventory_OnEquipGear, new EquipGearEventData { GearType = GearType, Id = gear.Id, InstanceId = gear.InstanceId });
    }

    // ---- what it shows

    /// <summary>Another one of the same counts, too.</summary>
    bool IsEquipped(GearViewData gear) => Equipped is { } equipped && gear.IsGroupItem(equipped.Id, equipped.Level);

    bool IsTooGood(GearViewData gear) => session.PlayerData.Level < gear.Gear.RequiredLevel;

    bool Catches(GearViewData gear) => gear.Gear is not Lure lure || here.Attracts(lure);

    bool IsUsable(GearViewData gear) => !IsTooGood(gear) && Catches(gear);

    static string KindOf(GearType type) => type switch
    {
        GearType.Rod => "STR_EQUIP_ROD_TITLE", GearType.Line => "STR_EQUIP_LINE_TITLE", GearType.Lure => "STR_LURES_TAB_TITLE", _ => "STR_EQUIP_REEL_TITLE",
    };

    static string IdOf(GearViewData gear) => $"{gear.Id}-{gear.Gear.Level}";

    InventoryGearListViewData GetData()
    {
        var choice = filter.GetData(GearType);
        var byUse = shown.ToLookup(IsUsable, Item);
        List<ItemData> usable = [.. byUse[true]], others = [.. byUse[false]];
        var first = usable.Count > 0 ? usable : others;
        if (first.Count > 0) first[0] = first[0] with { Identity = (int)UIElementIdentity.InventorySlotFirst };
        bool isUseless = !Catches(selected);
        model?.Show(selected.Gear);
        events.Dispatch(EventType.Inventory_OnGearListTabOpened, new GearListOpenedEventData { GearType = GearType, SelectedGear = selected, Count = shown.Count });
        return new(usable, others, Item(selected))
        {
            Info = info.GetData(selected), CanEquip = tutorial.FtueFinished || !isUseless,
            RequiredLevel = IsTooGood(selected) ? selected.Gear.RequiredLevel : null, IsLocked = selected.IsLocked, IsMaxLevel = selected.IsMaxLevel,
            Kind = texts.GetTranslation(KindOf(GearType)), HasSpot = here.Wanted != null,
            Filter = !filter.HasAnyFilterAdded(GearType) ? null : choice.LockFilter ? "IV_NO_LOCKED" : choice.FavoriteFilter ? "IV_NO_FAVORITE" : "SV_NOTHING_FITS",
            Sign = TackleTabs.SignOf(GearType.ToString().ToLowerInvariant()), Model = model,
        };
    }

    ItemData Item(GearViewData gear) => new(IdOf(gear), texts.GetTranslation(gear.Gear.Name), gear.Gear.Level, icons.GetItemRarity(gear.Gear.Rarity))
    {
        Picture = art.Gear(gear.Gear), Count = gear.Count, IsFavorite = gear.IsFavorite, IsSelected = gear == selected,
        IsEquipped = IsEquipped(gear), IsUsable = IsUsable(gear),
        IsNew = badges.NewEntities.IsNewGear(GearType, gear.Id),
    };
}
