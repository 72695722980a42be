using Autofac;
using Kestro.Runtime.App;

namespace Kestro.Runtime.Home;

/// <summary>Binds the shore: the angler, the cast, and what the player sees between two casts.</summary>
public sealed class HomeInstaller : Module
{
<<<<<<< HEAD
    protected override void Load(ContainerBuilder builder) => 
        builder.RegisterTypes(typeof(HomeController), typeof(EnvironmentManager), typeof(FishingSpotSceneryManager)).SingleInstance();
=======
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterScene<HomeScenario>(SceneName.HomeScenario);
        // The shore is open as long as the game runs, so what stands on it belongs to the game, and every screen can ask for it.
        builder.RegisterTypes(typeof(HomeController), typeof(EnvironmentManager), typeof(FishingSpotSceneryManager), typeof(ShoalsController),
            typeof(Character), typeof(CharacterRotator), typeof(CharacterAnimatorController), typeof(FishingRod), typeof(RodLine)).SingleInstance();
        builder.RegisterTypes(typeof(MainMenuStateController), typeof(CastController)).AsSelf().As<IHomeState>().SingleInstance();
    }
>>>>>>> 03ab1f8 (The shore holds the place of the trip, the angler as dressed, and the rod as equipped, which bends)
}
