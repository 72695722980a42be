/*
 * Registers the analytics and advertising classes with Autofac as single instances, so what they
 * hold, such as the day's advertisement counts, is shared by whoever resolves them.
 */
using Autofac;

namespace Kestro.Runtime.Analytics;

/// <summary>Binds what watches the game for its makers.</summary>
public sealed class AnalyticsInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<KestroAnalytics>().As<IAnalytics>().SingleInstance();
        // These share one interface, so a new catalogue has to join the list to be resolved among
        // them.
        builder.RegisterTypes(typeof(FishingEvents), typeof(TripEvents), typeof(PlainEvents), typeof(RecorderEvents), typeof(LessonEvents), typeof(DiaryEvents),
            typeof(PlayerEvents),
            typeof(MoneyEvents), typeof(ItemEvents)).As<IEventCatalogue>().SingleInstance();
        builder.RegisterType<EventFile>().As<IEventSink>().SingleInstance();
        // AutoActivate creates these when the container is built, even if nothing asks for them.
        builder.RegisterTypes(typeof(ErrorRecorder), typeof(FtueStepRecorder), typeof(PlayerMilestones), typeof(RateUsPopupViewController)).SingleInstance().AutoActivate();
        builder.RegisterTypes(typeof(EventGate), typeof(Moment), typeof(Transactions), typeof(Belongings), typeof(GameplayTime), typeof(KestroMessaging),
            typeof(KestroAttribution), typeof(SocialEventsManager), typeof(AdsController), typeof(AdsDay)).SingleInstance();
    }
}
