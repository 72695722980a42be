/*
 * Holds the tackle box together: it loads what the player owns, keeps which part is open and
 * closes the other parts when one is shown. Begin ties buttons and events to its methods, so it
 * has to run before the first EnterState. From there Enter loads the data and OpenTab shows a
 * part; ExitState closes the views again. Going to the store leaves the state and remembers the
 * place in left, while making a piece stronger only swaps the view inside the frame. InventoryDoor
 * leads here from the main menu.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;
using SpotGoal = Kestro.Runtime.Travel.SpotInfoCardData;

namespace Kestro.Runtime.Inventory;

/// <summary>
/// The tackle box as a state of the shore. It counts what the player owns, anew after each change, and tells all its screens
/// (<see cref="EventType.Inventory_DataLoaded"/>). Back leads to where he came from.
/// </summary>
public sealed class InventoryStateController(
    HomeScreenServices services, InventoryViewController root, InventoryDashboardViewController sets, InventoryGearListViewController gearList,
    InventoryConsumablesViewController consumables, TackleBox contents, TripSpot here, Store device, InventoryUpgradeViewController upgrade, IShop shop) : IHomeState, IBegins
{
    readonly IEventSystem events = services.Screen.Events;
    readonly ISoundController sounds = services.Screen.Sounds;

    InventoryDataLoadedEventData data = new();
    bool isOpen;
    /// <summary>Null for the gear sets.</summary>
    GearType? tab;
    /// <summary>Where the player was when he went to the store.</summary>
    (GearType? Tab, GearViewData? Piece, SpotGoal? Spot) left;

    void IBegins.Begin()
    {
        (root.OnHomeButton, root.OnBackButton, sets.OnBackButton) = (services.Way.GoHome, GoBack, root.GoBack);
        root.OnGearTypeButton = type => OpenTab(type);
        sets.OnGearTypeButton = type => OpenTab(type);
        // Back goes through root.GoBack, which sends its event and then calls GoBack of this
        // class, set above as root.OnBackButton.
        gearList.OnBackKey = consumables.OnBackKey = root.GoBack;
        gearList.OnEnhance = Enhance;
        (root.OnGotoStore, gearList.OnStore) = (() => GotoStore(StoreProductType.Currencies), () => GotoStore(StoreProductType.Lure));
        events.AddListener(EventType.Inventory_OnEquipGear, _ => events.Dispatch(EventType.Inventory_DataLoaded, data)); // counted anew already, with the server's answer
        events.AddListener(EventType.Inventory_FavoriteButtonClick, news => ChangeTag(news, isFavorite: true));
        events.AddListener(EventType.Inventory_LockButtonClick, news => ChangeTag(news, isFavorite: false));
        events.AddListener(EventType.Inventory_OnCloseViews, _ => Leave());
        events.AddListener(EventType.Inventory_OnOpenView, _ => Return());
    }

    public void EnterState()
    {
        var (first, piece) = root.First;
        Enter(first, piece);
    }

    void Enter(GearType? first, GearViewData? select = null)
    {
        // Entering again while open only changes the part: a second pass would add the Reload
        // listener twice and load without need.
        if (!isOpen)
        {
            isOpen = true;
            events.Dispatch(EventType.Inventory_OnOpeningView);
            sounds.PlayAudioClip(MusicType.SND_MSC_GEARPHASE);
            sounds.StopClip(sounds.EnvironmentAmbience, forceStopLoop: true);
            events.AddListener(EventType.Player_UpdateData, Reload);
            // Has to come before OpenTab, which looks up the pieces in data.
            LoadData();
        }
        root.OpenView(first);
        OpenTab(first, select);
    }

    public void ExitState()
    {
        isOpen = false;
        sounds.PlayAboveWater(here.IsOnTrip);
        // Takes off what Enter added, so that player updates don't reload the tackle box while it
        // is closed.
        events.RemoveListener(EventType.Player_UpdateData, Reload);
        here.Goal = null; // whoever comes for another spot says so again
        sets.CloseView();
        gearList.CloseView();
        consumables.CloseView();
        upgrade.CloseView();
        root.CloseView();
    }

    /// <param name="type">null for the gear sets</param>
    /// <param name="select">the piece to open on; null for the one in use</param>
    public void OpenTab(GearType? type, GearViewData? select = null)
    {
        // A type with an empty list leads to the store's goods of the same name, and Enum.Parse
        // throws if StoreProductType has no such member: Reel needs a Reel there. The tab is not
        // changed yet, so the player returns from the store to the part that was open before.
        if (type is { } wanted && data.Gears.GetValueOrDefault(wanted) is { Count: 0 })
        {
            GotoStore(Enum.Parse<StoreProductType>($"{wanted}")); // nothing to choose from
            return;
        }
        tab = type;
        root.ShowTab(type);
        if (type is not { } kind)
        {
            gearList.CloseView();
            consumables.CloseView();
            sets.OpenView();
            events.Dispatch(EventType.Inventory_OnDashboardTabClick);
            return;
        }
        sets.CloseView();
        if (kind == GearType.Consumable)
        {
            gearList.CloseView();
            consumables.OpenView();
            events.Dispatch(EventType.Inventory_OnConsumablesTabClick);
        }
        else
        {
            consumables.CloseView();
            gearList.Show(kind, data.Gears[kind], select);
        }
    }

    // ---- ways out and back

    /// <summary>From a list to the sets, and from there out.</summary>
    void GoBack()
    {
        if (tab == null) services.Way.Back();
        else OpenTab(null);
    }

    void GotoStore(StoreProductType goods)
    {
        // Its listener, Leave, notes the place and closes the views before the store opens; the
        // event on return brings the player back through Return.
        events.Dispatch(EventType.Inventory_OnCloseViews);
        shop.Open(goods, onReturn: () => events.Dispatch(EventType.Inventory_OnOpenView));
    }

    void Leave()
    {
        // Noted before ExitState, which clears here.Goal. The selected piece is noted whatever
        // part is open, but OpenTab uses it only for a gear list.
        left = (tab, gearList.Selected, here.Goal);
        ExitState();
    }

    void Return()
    {
        here.Goal = left.Spot;
        Enter(left.Tab, left.Piece);
    }

    void Enhance(GearViewData gear)
    {
        events.Dispatch(EventType.Inventory_OnUpgradeTabClick, gear);
        gearList.CloseView();
        root.ShowMenu(false);
        upgrade.OpenView(gear, onReturn: improved =>
        {
            root.ShowMenu(true);
            // The list was closed above, so Show treats this as other gear and opens the view
            // anew, on the improved piece.
            OpenTab(improved.GearType, improved);
        });
    }

    // ---- what the player owns

    void Reload(EventData news)
    {
        LoadData();
        // No piece is named, so the list keeps its selection across the new data.
        if (gearList.IsViewOpen()) gearList.Show(gearList.GearType, data.Gears[gearList.GearType]);
    }

    void LoadData()
    {
        data = contents.Load();
        // A group is marked as soon as one of its pieces is: with three equal lures, one key on
        // the device is enough.
        foreach (var group in data.Gears.Values.SelectMany(gears => gears))
        {
            (group.IsFavorite, group.IsLocked) =
                (group.Gears.Exists(gear => IsFavorite(gear.Id, gear.InstanceId)), group.Gears.Exists(gear => IsLock(gear.Id, gear.InstanceId)));
        }
        events.Dispatch(EventType.Inventory_DataLoaded, data);
    }

    /// <summary>Away from a trip every lure will do.</summary>
    public bool IsValidLureToSpot() => !here.IsUselessLureToSpot;

    // ---- what the player has marked: it stays on this device

    public static string GetFavoriteKey(string id, long instanceId) => $"favorite-{id}-{instanceId}";
    /// <summary>
    /// For the id "rod" and the instance 12 this gives "lock-rod-12". Marks are found by this text
    /// alone, so another format would lose those already on the device.
    /// </summary>
    public static string GetLockKey(string id, long instanceId) => $"lock-{id}-{instanceId}";

    public bool IsFavorite(string id, long instanceId) => device.Has(GetFavoriteKey(id, instanceId));
    public bool IsLock(string id, long instanceId) => device.Has(GetLockKey(id, instanceId));

    public void ChangeFavoriteState(string id, long instanceId, bool isOn) => Keep(GetFavoriteKey(id, instanceId), isOn);
    public void ChangeLockState(string id, long instanceId, bool isOn) => Keep(GetLockKey(id, instanceId), isOn);

    /// <summary>
    /// Having the key is the mark, as IsFavorite and IsLock only ask whether it is there. Taking a
    /// mark off must therefore delete the key; setting it to 0 would leave the piece marked.
    /// </summary>
    void Keep(string key, bool isSet)
    {
        if (isSet) device.Set(key, 1);
        else device.Delete(key);
        device.Save();
    }

    /// <summary>Equal pieces are one to the player: all of them are marked, and all are freed.</summary>
    void ChangeTag(EventData news, bool isFavorite)
    {
        var mark = news.ParseData<MarkGearEventData>();
        if (mark.Gear is not { } gear) return;
        // Copied before the change, as gear itself is altered below and goes out as After; without
        // the copy both would show the new flags.
        var before = gear.Clone();
        (before.IsFavorite, before.IsLocked) = (gear.IsFavorite, gear.IsLocked);
        if (isFavorite)
        {
            gear.IsFavorite = mark.IsOn;
            foreach (var unit in gear.Gears) ChangeFavoriteState(unit.Id, unit.InstanceId, mark.IsOn);
        }
        else
        {
            gear.IsLocked = mark.IsOn;
            foreach (var unit in gear.Gears) ChangeLockState(unit.Id, unit.InstanceId, mark.IsOn);
        }
        events.Dispatch(EventType.OnTagApply, new TagApplyEventData { Before = before, After = gear });
    }
}

/// <summary>From the main menu to the tackle box.</summary>
sealed class InventoryDoor(InventoryStateController inventory, HomeWay way, INotificationSystem badges, BetterGear better) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Inventory;
    public string Badge => badges.HasNewItems ? $"{badges.NewItemsCount}" : "";
    public bool HasBetter => better.Find() != null;

    /// <summary>
    /// HomeWay gets the state, not a view: which part opens first is settled by root.First in
    /// EnterState.
    /// </summary>
    public void Open(MainMenuViewController menu) => way.Enter(inventory);
}
