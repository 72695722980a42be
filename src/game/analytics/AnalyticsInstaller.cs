using Autofac;

namespace Kestro.Runtime.Analytics;

/// <summary>Binds what watches the game for its makers.</summary>
public sealed class AnalyticsInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<KestroAnalytics>().As<IAnalytics>().SingleInstance();
        builder.RegisterTypes(typeof(NavigationRecorder), typeof(KestroMessaging), typeof(SocialEventsManager), typeof(AdsController)).SingleInstance();
    }
}
