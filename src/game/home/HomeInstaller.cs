using Autofac;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>Binds the shore: the angler, the cast, and what the player sees between two casts.</summary>
public sealed class HomeInstaller : Module
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterScene<HomeScenario>(SceneName.HomeScenario);
        // The shore is open as long as the game runs, so what stands on it belongs to the game, and every screen can ask for it.
        builder.RegisterTypes(
            typeof(HomeController), typeof(HomeWay), typeof(HomeScreenServices), typeof(LaunchSequence), typeof(DailyVisit), typeof(LessonRecords), typeof(MainMenuDoors),
            typeof(RunningTrip), typeof(Outfitter), typeof(Angler), typeof(Dive), typeof(MatchEnds), typeof(EnvironmentManager), typeof(FishingSpotSceneryManager),
            typeof(Wardrobe), typeof(Character), typeof(CharacterRotator), typeof(CharacterAnimatorController), typeof(FishingRod),
            typeof(RodLine)).SingleInstance();
        builder.RegisterType<ShoalsController>().SingleInstance().AutoActivate(); // the first spot may be announced before anyone asks for it
        builder.RegisterType<CastDoor>().As<IMainMenuDoor>();
        builder.RegisterTypes(typeof(MainMenuStateController), typeof(CastController)).AsSelf().As<IHomeState>().SingleInstance();
    }
}
