/*
 * Registers the trip's services with Autofac as single instances, so that screens and states share
 * the same objects.
 */
using Autofac;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>Binds the trip: its places, slots, score and rewards.</summary>
public sealed class TripInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<FishingTripManager>().AsSelf().AsImplementedInterfaces().SingleInstance();
        builder.RegisterTypes(typeof(SlotViews), typeof(TripScore), typeof(TripReward), typeof(TripCount), typeof(CatchReport), typeof(ResultStateController.Surroundings))
            .SingleInstance();
        // Both ends answer to IHomeState, and also to their own types, because MatchEnds asks for
        // each by its class.
        builder.RegisterTypes(typeof(WinResultStateController), typeof(LoseResultStateController)).AsSelf().As<IHomeState>().SingleInstance();
    }
}
