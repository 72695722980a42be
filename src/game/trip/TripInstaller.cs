using Autofac;

namespace Kestro.Runtime.Trip;

/// <summary>Binds the trip: its places, slots, score and rewards.</summary>
public sealed class TripInstaller : Module
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterTypes(typeof(FishingTripManager), typeof(ProgressionSystem), typeof(CachedPlayerStats)).AsSelf().AsImplementedInterfaces().SingleInstance();
}
