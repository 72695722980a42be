using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Shop;

namespace Kestro.Runtime.Travel;

/// <summary>From the main menu to the world map.</summary>
sealed class WorldMapDoor(WorldMapViewController map, IEventSystem events) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.WorldMap;

    public void Open(MainMenuViewController menu)
    {
        map.Open();
        events.Dispatch(EventType.UI_ButtonMainMenuSpot);
    }
}

/// <summary>From the main menu to the store, as soon as there is one.</summary>
sealed class StoreDoor(INotificationSystem badges, Lazy<IShop>? shop = null) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Store;
    public bool IsOpen => shop != null;
    public string Badge => badges.HasNewItemsShop ? $"{badges.NewItemsCountShop()}" : "";

    public void Open(MainMenuViewController menu) => menu.OpenStore();
}

/// <summary>From the main menu to the tackle box.</summary>
sealed class InventoryDoor(InventoryStateController inventory, HomeWay way, INotificationSystem badges, BetterGear better) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Inventory;
    public string Badge => badges.HasNewItems ? $"{badges.NewItemsCount}" : "";
    public bool HasBetter => better.Find() != null;

    public void Open(MainMenuViewController menu) => way.Enter(inventory);
}
