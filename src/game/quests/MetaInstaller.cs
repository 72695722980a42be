using Autofac;

namespace Kestro.Runtime.Quests;

/// <summary>Binds what gives the fishing a reason: quests and the fish book.</summary>
public sealed class MetaInstaller : Module
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterTypes(typeof(DailyQuestController), typeof(WeeklyQuestController)).SingleInstance();
}
