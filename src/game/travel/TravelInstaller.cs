/*
 * Registers TripSpot and SpotChoice under their own types and WorldMapDoor just as IMainMenuDoor,
 * each as one shared instance.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Travel;

/// <summary>Binds the map and the places.</summary>
public sealed class TravelInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(TripSpot), typeof(SpotChoice)).SingleInstance();
        builder.RegisterType<WorldMapDoor>().As<IMainMenuDoor>().SingleInstance();
    }
}
