using Autofac;

namespace Kestro.Runtime.Analytics;

/// <summary>Binds what watches the game for its makers.</summary>
public sealed class AnalyticsInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<KestroAnalytics>().As<IAnalytics>().SingleInstance();
        builder.RegisterTypes(typeof(FishingEvents), typeof(TripEvents), typeof(PlainEvents), typeof(RecorderEvents)).As<IEventCatalogue>().SingleInstance();
        builder.RegisterType<EventFile>().As<IEventSink>().SingleInstance();
        builder.RegisterType<ErrorRecorder>().SingleInstance().AutoActivate();
        builder.RegisterTypes(typeof(EventGate), typeof(Moment), typeof(NavigationRecorder), typeof(KestroMessaging), typeof(SocialEventsManager), typeof(AdsController)).SingleInstance();
    }
}
