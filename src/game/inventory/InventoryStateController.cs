using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The tackle box as a state of the shore. Back leads to where the player came from.</summary>
public sealed class InventoryStateController : IHomeState
{
    readonly InventoryViewController root;
    readonly InventoryGearListViewController gearList;
    readonly InventoryConsumablesViewController consumables;
    readonly SessionData session;
    readonly ISoundController sounds;
    readonly NavigationRecorder navigation;
    readonly IEventSystem events;
    readonly Store device;
    readonly TripSpot here;

    public InventoryStateController(
        InventoryViewController root, InventoryGearListViewController gearList, InventoryConsumablesViewController consumables, SessionData session,
        ISoundController sounds, NavigationRecorder navigation, IEventSystem events, Store device, HomeWay way, TripSpot here)
    {
        (this.root, this.gearList, this.consumables, this.here) = (root, gearList, consumables, here);
        (this.session, this.sounds, this.navigation, this.events, this.device) = (session, sounds, navigation, events, device);
        (root.OnHomeButton, root.OnBackButton) = (way.GoHome, way.Back);
        root.OnGearTypeButton = OpenTab;
        gearList.OnBackKey = consumables.OnBackKey = root.GoBack;
        (gearList.OnFavoriteButtonClick, gearList.OnLockButtonClick) = (gear => ChangeTag(gear, ChangeFavoriteState), gear => ChangeTag(gear, ChangeLockState));
    }

    public void EnterState()
    {
        navigation.Record(nameof(InventoryStateController));
        events.Dispatch(EventType.Inventory_OnOpeningView);
        sounds.PlayAudioClip(MusicType.SND_MSC_GEARPHASE);
        sounds.StopClip(sounds.EnvironmentAmbience, forceStopLoop: true);
        events.AddListener(EventType.Player_UpdateData, Reload);
        var first = root.FirstTab;
        root.OpenView(first);
        gearList.Show(first, LoadGear(first));
    }

    public void ExitState()
    {
        events.RemoveListener(EventType.Player_UpdateData, Reload);
        here.Wanted = null; // whoever comes for another spot says so again
        gearList.CloseView();
        consumables.CloseView();
        root.CloseView();
    }

    void OpenTab(GearType type)
    {
        if (type == GearType.Consumable)
        {
            gearList.CloseView();
            consumables.OpenView();
            events.Dispatch(EventType.Inventory_OnConsumablesTabClick);
        }
        else
        {
            consumables.CloseView();
            gearList.Show(type, LoadGear(type));
        }
    }

    void Reload(EventData news)
    {
        if (gearList.IsViewOpen()) gearList.Show(gearList.GearType, LoadGear(gearList.GearType));
    }

    List<GearViewData> LoadGear(GearType type)
    {
        var groups = GearViewData.Group(session.PlayerData.Inventory.AllGear.Where(gear => gear.GearType == type));
        foreach (var group in groups)
            (group.IsFavorite, group.IsLocked) = (device.Has(GetFavoriteKey(group.Gear)), device.Has(GetLockKey(group.Gear)));
        return groups;
    }

    // ---- what the player has marked

    static string GetFavoriteKey(GearBase gear) => $"favorite-{gear.Id}-{gear.InstanceId}";
    static string GetLockKey(GearBase gear) => $"lock-{gear.Id}-{gear.InstanceId}";

    void ChangeFavoriteState(GearViewData gear)
    {
        gear.IsFavorite = !gear.IsFavorite;
        Keep(GetFavoriteKey(gear.Gear), gear.IsFavorite);
    }

    void ChangeLockState(GearViewData gear)
    {
        gear.IsLocked = !gear.IsLocked;
        Keep(GetLockKey(gear.Gear), gear.IsLocked);
    }

    void ChangeTag(GearViewData gear, Action<GearViewData> change)
    {
        var before = new GearViewData(gear.Gear) { IsFavorite = gear.IsFavorite, IsLocked = gear.IsLocked };
        change(gear);
        events.Dispatch(EventType.OnTagApply, before, gear);
    }

    void Keep(string key, bool isSet)
    {
        if (isSet) device.Set(key, 1);
        else device.Delete(key);
        device.Save();
    }
}
