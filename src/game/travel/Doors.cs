/*
 * Each door pairs a main menu button with what a press on it opens, and two of them turn
 * notification counts into a badge text. They are registered as single instances of IMainMenuDoor,
 * so badges and hints are worked out anew at each read and never stored.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Travel;

/// <summary>From the main menu to the world map.</summary>
sealed class WorldMapDoor(WorldMapViewController map, IEventSystem events, ISoundController sounds) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.WorldMap;

    public void Open(MainMenuViewController menu)
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_LOADING_SPOT);
        map.Open();
        events.Dispatch(EventType.UI_ButtonMainMenuSpot);
    }
}

/// <summary>From the main menu to the store.</summary>
sealed class StoreDoor(INotificationSystem badges) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Store;
    public string Badge => badges.HasNewItemsShop ? $"{badges.NewItemsCountShop()}" : "";

    public void Open(MainMenuViewController menu) => menu.OpenStore();
}

/// <summary>From the main menu to the tackle box.</summary>
sealed class InventoryDoor(InventoryStateController inventory, HomeWay way, INotificationSystem badges, BetterGear better) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Inventory;
    public string Badge => badges.HasNewItems ? $"{badges.NewItemsCount}" : "";
    /// <summary>
    /// Only whether the search finds something counts here; the search runs at each read, so the
    /// hint follows what the player owns and wears.
    /// </summary>
    public bool HasBetter => better.Find() != null;

    public void Open(MainMenuViewController menu) => way.Enter(inventory);
}
