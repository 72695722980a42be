using Autofac;

namespace Kestro.Runtime.Home;

/// <summary>Binds the shore: the angler, the cast, and what the player sees between two casts.</summary>
public sealed class HomeInstaller : Module
{
    protected override void Load(ContainerBuilder builder) => 
        builder.RegisterTypes(typeof(HomeController), typeof(EnvironmentManager), typeof(FishingSpotSceneryManager)).SingleInstance();
}
