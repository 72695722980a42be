using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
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
    IEventSystem events) : ScreenController<InventoryGearListView, InventoryGearListViewData>(uiManager)
{
    List<GearViewData> gears = [];
    GearViewData selected = null!;
    GearModelViewer? model;

    public GearType GearType { get; private set; }
    public Action? OnBackKey { get; set; }
    /// <summary>Change the mark of a piece.</summary>
    public Action<GearViewData>? OnFavoriteButtonClick { get; set; }
    public Action<GearViewData>? OnLockButtonClick { get; set; }

    GearBase? Equipped => session.PlayerData.GetEquippedGear(GearType);

    /// <summary>Shows other gear, or the same after a change; then what was selected stays so.</summary>
    public void Show(GearType type, List<GearViewData> owned)
    {
        bool isOther = type != GearType || !IsViewOpen();
        (GearType, gears) = (type, owned);
        if (owned.Count == 0) return; // a player always has some of each
        var before = isOther ? Equipped : selected.Gear;
        selected = owned.Find(gear => before != null && gear.IsGroupItem(before.Id, before.Level)) ?? owned[0];
        if (isOther) events.Dispatch(EventType.Inventory_OnGearListTabClick, type, selected);
        if (IsViewOpen()) Refresh();
        else OpenView();
    }

    void OpenView()
    {
        model = game.Scenes.Lasting.Add(new GearModelViewer());
        Open(GetData, view =>
        {
            view.OnBackButton = () => OnBackKey?.Invoke();
            (view.OnChangeSelectGear, view.OnEquipClick) = (OnChangeSelectGear, UIManager.Once(OnEquipClick));
            view.OnHelp = () => help.OpenView(GearType == GearType.Lure);
            (view.OnFavoriteButtonClick, view.OnLockButtonClick) = (() => ChangeTag(OnFavoriteButtonClick), () => ChangeTag(OnLockButtonClick));
        }, model);
    }

    // ---- what the player does

    void OnChangeSelectGear(ItemData item)
    {
        selected = gears.Find(gear => IdOf(gear) == item.Id) ?? selected;
        sounds.PlayAudioClip(GearType switch
        {
            GearType.Rod => UISfxType.SND_FX_SELECTROD,
            GearType.Line => UISfxType.SND_FX_SELECTLINE,
            GearType.Lure => UISfxType.SND_FX_SELECTLURE,
            _ => UISfxType.SND_FX_SELECTREEL,
        });
        Refresh();
        events.Dispatch(EventType.Inventory_OnChangeSelectedGear, selected, !IsTooGood(selected));
    }

    void ChangeTag(Action<GearViewData>? change)
    {
        change?.Invoke(selected);
        Refresh();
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
        events.Dispatch(EventType.Inventory_OnEquipGear, GearType, gear.Id, gear.InstanceId);
    }

    // ---- what it shows

    /// <summary>Another one of the same counts, too.</summary>
    bool IsEquipped(GearViewData gear) => Equipped is { } equipped && gear.IsGroupItem(equipped.Id, equipped.Level);

    bool IsTooGood(GearViewData gear) => session.PlayerData.Level < gear.Gear.RequiredLevel;

    bool Catches(GearViewData gear) => gear.Gear is not Lure lure || here.Attracts(lure);

    static string IdOf(GearViewData gear) => $"{gear.Id}-{gear.Gear.Level}";

    InventoryGearListViewData GetData()
    {
        var byUse = gears.OrderByDescending(IsEquipped).ThenByDescending(gear => gear.Gear is Lure lure ? here.WorthOf(lure) : 0)
            .ThenByDescending(gear => gear.Gear.Rarity).ThenByDescending(gear => gear.Gear.Level).ToLookup(gear => !IsTooGood(gear) && Catches(gear), Item);
        bool isUseless = !Catches(selected);
        model?.Show(selected.Gear);
        events.Dispatch(EventType.Inventory_OnGearListTabOpened, GearType, selected, gears.Count);
        return new([.. byUse[true]], [.. byUse[false]], Item(selected))
        {
            Info = info.GetData(selected), CanEquip = tutorial.FtueFinished || !isUseless,
            RequiredLevel = IsTooGood(selected) ? selected.Gear.RequiredLevel : null, IsLocked = selected.IsLocked, HasSpot = here.Wanted != null,
            Sign = TackleTabs.SignOf(GearType.ToString().ToLowerInvariant()), Model = model,
        };
    }

    ItemData Item(GearViewData gear) => new(IdOf(gear), texts.GetTranslation(gear.Gear.Name), gear.Gear.Level, icons.GetItemRarity(gear.Gear.Rarity))
    {
        Picture = art.Gear(gear.Gear), Count = gear.Count, IsFavorite = gear.IsFavorite, IsSelected = gear == selected,
        IsEquipped = IsEquipped(gear), IsUsable = !IsTooGood(gear) && Catches(gear),
        IsNew = badges.NewEntities.IsNewGear(GearType, gear.Id),
    };
}
