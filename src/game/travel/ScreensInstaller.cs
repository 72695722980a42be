using Autofac;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Shop;

namespace Kestro.Runtime.Travel;

/// <summary>Binds the map, the places and the gear screens.</summary>
public sealed class ScreensInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(TripSpot), typeof(SpotChoice), typeof(Wallet), typeof(InventoryStateController)).SingleInstance();
        builder.RegisterTypes(typeof(WorldMapDoor), typeof(InventoryDoor), typeof(StoreDoor)).As<IMainMenuDoor>().SingleInstance();
    }
}
