/*
 * Registers the gear box classes with Autofac as single instances, so that all users share one
 * state; the opener also resolves as a launch popup.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Boxes;

/// <summary>Binds the gear boxes.</summary>
public sealed class BoxesInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(GearBoxManager), typeof(GearBoxTimer), typeof(UnseenGearBox), typeof(NewGearboxViewController)).SingleInstance();
        builder.RegisterType<GearBoxOpener>().AsSelf().As<ILaunchPopup>().SingleInstance();
    }
}
