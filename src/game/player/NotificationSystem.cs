using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Player;

/// <summary>Knows what the player has got and not yet looked at. The server keeps the list; what was looked at is told to it when a screen closes.</summary>
public interface INotificationSystem
{
    /// <summary>What is still new. A change is told as <see cref="EventType.NewEntities_OnChange"/>.</summary>
    NotificationListData NewEntities { get; }

    bool HasNewItems { get; }
    /// <summary>Several of the same item count once.</summary>
    int NewItemsCount { get; }
    bool HasNewGearOfType(GearType type);
    bool IsNewGear(GearType type, string id);

    bool HasNewItemsShop { get; }
    /// <param name="type">null: of all that is sold</param>
    int NewItemsCountShop(StoreProductType? type = null);
    bool IsNewGearShop(StoreProductType type, string id);
    bool HasNewBattlePassItem { get; }

    /// <summary>Reads the list. If that fails it stays as it was: nobody waits for badges.</summary>
    Task LoadData();

    /// <summary>Tells the server what was looked at. If that fails, it goes with the next time.</summary>
    Task UploadData();

    /// <summary>The server's word counts. An answer without a list changes nothing.</summary>
    void UpdateFromDto(NotificationListDto? lists);
}

/// <summary>What a screen shows of an item that can be new: its kind ("Rod", "Consumable", "GearBox") and its id.</summary>
public interface INewItem
{
    string Type { get; }
    string Id { get; }
}

public sealed class NotificationSystem(IPlayerService players, IEventSystem eventSystem, IBackendHost host) : INotificationSystem, IBegins
{
    NotificationListDto viewed = new();

    void IBegins.Begin()
    {
        On(EventType.Inventory_OnGearListTabClick, news => SetItemAsViewed(lists => lists.Items, news.GetParam<INewItem>(1)));
        On(EventType.Inventory_OnChangeSelectedGear, news => SetItemAsViewed(lists => lists.Items, news.GetParam<INewItem>(0)));
        On(EventType.Inventory_OnChangeSelectedConsumable, news => SetItemAsViewed(lists => lists.Items, news.GetParam<INewItem>(0)));
        On(EventType.Store_Item_Click, news => SetItemAsViewed(lists => lists.ShopItems, news.GetParam<INewItem>(0)));
        On(EventType.BattlePass_ClaimItem, news => SetItemAsViewed(lists => lists.BattlePassItems, item => item.Id == news.GetParam(0, "")));
        On(EventType.BattlePass_ClaimAllItems, _ => SetItemAsViewed(lists => lists.BattlePassItems, _ => true));
        On(EventType.Player_UpdateNewEntities, news => UpdateFromDto(news.GetParam<NotificationListDto>(0)));
        foreach (var closing in (EventType[])[EventType.Inventory_OnHomeButtonClick, EventType.Inventory_OnBackButtonClick, EventType.Inventory_OnUpgradeTabClick,
            EventType.Store_CloseView])
            On(closing, _ => host.Run(UploadData));

        void On(EventType type, ListenerHandler listener) => eventSystem.AddListener(type, listener);
    }

    public NotificationListData NewEntities { get; private set; } = new(new());

    public bool HasNewItems => NewEntities.Items.Count > 0;
    public int NewItemsCount => NotificationListData.CountDistinct(NewEntities.Items);
    public bool HasNewGearOfType(GearType type) => NewEntities.HasNewGearOfType(type);
    public bool IsNewGear(GearType type, string id) => NewEntities.IsNewGear(type, id);

    public bool HasNewItemsShop => NewEntities.ShopItems.Count > 0;
    public int NewItemsCountShop(StoreProductType? type) => NotificationListData.CountDistinct(NewEntities.ShopItems, type?.ToString());
    public bool IsNewGearShop(StoreProductType type, string id) => NewEntities.IsNewGearShop(type, id);
    public bool HasNewBattlePassItem => NewEntities.HasNewBattlePassItem;

    public async Task LoadData()
    {
        try
        {
            UpdateFromDto(await players.GetNewEntities());
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            host.LogError("What is new to the player isn't known: there are no badges until an answer brings them", failure);
        }
    }

    public async Task UploadData() => UpdateFromDto(await players.ViewNewEntities(viewed));

    public void UpdateFromDto(NotificationListDto? lists)
    {
        if (lists == null) return;
        (viewed, NewEntities) = (new(), new(lists));
        eventSystem.Dispatch(EventType.NewEntities_OnChange, NewEntities);
    }

    void SetItemAsViewed(Func<NotificationListDto, List<NotificationDto>> list, INewItem? seen)
    {
        if (seen != null) SetItemAsViewed(list, item => item.Type == seen.Type && item.Id == seen.Id);
    }

    void SetItemAsViewed(Func<NotificationListDto, List<NotificationDto>> list, Predicate<NotificationDto> isSeen)
    {
        var found = list(NewEntities.Lists).FindAll(isSeen);
        if (found.Count == 0) return;
        list(viewed).AddRange(found);
        list(NewEntities.Lists).RemoveAll(isSeen);
        eventSystem.Dispatch(EventType.NewEntities_OnChange, NewEntities);
    }
}

/// <summary>The new items by where they are shown.</summary>
public sealed class NotificationListData(NotificationListDto lists)
{
    const string ConsumableType = "Consumable";

    internal NotificationListDto Lists => lists;

    public IReadOnlyList<NotificationDto> Items => lists.Items;
    public IReadOnlyList<NotificationDto> BattlePassNotifications => lists.BattlePassItems;
    public IReadOnlyList<NotificationDto> ShopItems => lists.ShopItems;

    public bool IsNewGear(GearType type, string id) => IsNew(Items, $"{type}", id);
    public bool IsNewConsumable(string id) => IsNew(Items, ConsumableType, id);
    public bool IsNewGearShop(StoreProductType type, string id) => IsNew(ShopItems, $"{type}", id);
    /// <summary>For a badge on each helper in the store; its tab counts them together.</summary>
    public bool IsNewConsumableShop(string id) => IsNew(ShopItems, ConsumableType, id);

    public bool HasNewGearOfType(GearType type) => CountGearsOfType(type) > 0;
    /// <summary>For whoever needs no count.</summary>
    public bool HasNewConsumable => GetNewConsumablesCount() > 0;
    /// <summary>For whoever needs no count.</summary>
    public bool HasNewGearOfTypeShop(StoreProductType type) => CountGearsOfTypeShop(type) > 0;
    /// <summary>For whoever needs no count.</summary>
    public bool HasNewConsumableShop => GetNewConsumablesCountShop() > 0;
    public bool HasNewBattlePassItem => BattlePassNotifications.Count > 0;

    public int CountGearsOfType(GearType type) => CountDistinct(Items, $"{type}");
    public int GetNewConsumablesCount() => CountDistinct(Items, ConsumableType);
    public int CountGearsOfTypeShop(StoreProductType type) => CountDistinct(ShopItems, $"{type}");
    public int GetNewConsumablesCountShop() => CountDistinct(ShopItems, ConsumableType);

    static bool IsNew(IEnumerable<NotificationDto> items, string type, string id) => items.Any(item => item.Type == type && item.Id == id);

    /// <summary>Units of one id count once, under the type of the first.</summary>
    /// <param name="type">null for all types</param>
    internal static int CountDistinct(IEnumerable<NotificationDto> items, string? type = null) => items.DistinctBy(item => item.Id)
        .Count(item => type == null || item.Type == type);
}
