using Autofac;
using Kestro.Core;

namespace Kestro.Runtime.Services;

/// <summary>Binds what every screen uses. Loaders and icons are one for each consumer, the rest one for the game.</summary>
public sealed class ServicesInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterTypes(typeof(EventSystem), typeof(SceneManager), typeof(ZKServerTime), typeof(LocalizationService), typeof(SoundController),
            typeof(HapticFeedbackController), typeof(FPSMeasurerUtility), typeof(AssetIndex))
            .AsSelf().AsImplementedInterfaces().SingleInstance();
        builder.RegisterTypes(typeof(AssetLoader), typeof(IconMapProxy)).AsImplementedInterfaces();
        builder.RegisterType<ImageDownloaderUtility>().SingleInstance();
        builder.RegisterInstance(new ContentServer());
    }
}
