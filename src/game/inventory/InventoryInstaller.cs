/*
 * Registers the tackle box classes with Autofac, nearly all as single instances, so that the
 * screens share one state, such as one GearList.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Inventory;

/// <summary>Binds what shows gear, in the tackle box and everywhere else.</summary>
public sealed class InventoryInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(
            typeof(InventoryGearInfoViewController), typeof(GearCards), typeof(GearWorkshop), typeof(BetterGear), typeof(FilterUtil), typeof(TackleBox), typeof(GearSets),
            typeof(GearList), typeof(HelpersForSale), typeof(InventoryStateController)).SingleInstance();
        builder.RegisterType<InventoryFilterViewController>().SingleInstance().AutoActivate(); // opened by an event
        // Without SingleInstance Autofac makes a new one for each resolve, so its users don't
        // share it.
        builder.RegisterType<BagPacking>();
        builder.RegisterType<InventoryDoor>().As<IMainMenuDoor>().SingleInstance();
    }
}
