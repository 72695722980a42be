using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Travel;

/// <summary>Binds the map and the places, and the main menu's ways out of the harbour.</summary>
public sealed class ScreensInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(TripSpot), typeof(SpotChoice)).SingleInstance();
        builder.RegisterTypes(typeof(WorldMapDoor), typeof(InventoryDoor), typeof(StoreDoor)).As<IMainMenuDoor>().SingleInstance();
    }
}
