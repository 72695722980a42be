using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;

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

/// <summary>From the main menu to the tackle box.</summary>
sealed class InventoryDoor(InventoryStateController inventory, HomeWay way, INotificationSystem badges) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Inventory;
    public string Badge => badges.HasNewItems ? $"{badges.NewItemsCount}" : "";

    public void Open(MainMenuViewController menu) => way.Enter(inventory);
}
