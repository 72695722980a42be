/*
 * Registers the gear box manager and its view controllers under their own types, one shared
 * instance each per container.
 */
using Autofac;

namespace Kestro.Runtime.Economy;

/// <summary>Binds the gear boxes.</summary>
public sealed class EconomyInstaller : Module
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterTypes(typeof(GearBoxManager), typeof(GearboxSlotsViewController), typeof(GearboxViewController), typeof(GearboxInfoViewController))
            .SingleInstance();
}
