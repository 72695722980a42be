/*
 * Registers the controllers, menu doors and popups of both competitions with Autofac, as single
 * shared instances.
 */
using Autofac;
using Kestro.Runtime.Home;

namespace Kestro.Runtime.Events;

/// <summary>Binds live events and leaderboard seasons.</summary>
public sealed class EventsInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(
            typeof(LeaderBoardController), typeof(LiveEventController), typeof(LESeasonController), typeof(BoardRows), typeof(CompetitionServices), typeof(CompetitionNews),
            typeof(EventJourney)).SingleInstance();
        // Naming a service replaces the default one, so these resolve as IMainMenuDoor and not by
        // their own types.
        builder.RegisterTypes(typeof(EventDoor), typeof(SeasonDoor)).As<IMainMenuDoor>().SingleInstance();
        // AsSelf keeps the concrete types resolvable beside ILaunchPopup; both ways lead to the
        // same instance.
        builder.RegisterTypes(
            typeof(EventEndPopupViewController), typeof(LESeasonEndPopupViewController), typeof(LESeasonStartPopupViewController),
            typeof(EventStartPopupViewController)).AsSelf().As<ILaunchPopup>().SingleInstance();
    }
}
