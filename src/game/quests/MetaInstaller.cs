using Autofac;
using Kestro.Runtime.Events;

namespace Kestro.Runtime.Quests;

/// <summary>Binds what gives the fishing a reason: quests, live events, seasons, the fish book.</summary>
public sealed class MetaInstaller : Module
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterTypes(typeof(DailyQuestController), typeof(WeeklyQuestController), typeof(LiveEventController), typeof(LESeasonController)).SingleInstance();
}
