using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.App.Steps;

/// <summary>Tells in the end how long the whole start has taken. The frame rate is measured from here to the end of the run.</summary>
sealed class LoadingStatusBootStep(GameLoop game, IEventSystem eventSystem, FPSMeasurerUtility frames) : IPreBootStep, IPostBootStep
{
    double start;

    public Task PreInitialization()
    {
        start = game.Clock.Seconds;
        frames.StartProfile("GameFPS");
        game.Platform.KeepsDisplayOn = true;
        return Task.CompletedTask;
    }

    public Task PostInitialization()
    {
        eventSystem.Dispatch(EventType.GameLoadComplete, new GameLoadData { StepName = "All", StepTime = (float)(game.Clock.Seconds - start) });
        return Task.CompletedTask;
    }
}

/// <summary>The loading screen stands from the first step to the last.</summary>
sealed class LoadingViewBootStep(BootLoadingViewController loading, NavigationRecorder navigation) : IPreBootStep, IPostBootStep
{
    public Task PreInitialization()
    {
        navigation.Record(nameof(BootLoadingViewController));
        return loading.OpenView();
    }

    public Task PostInitialization()
    {
        loading.CloseView();
        return Task.CompletedTask;
    }
}

/// <summary>The sounds are decoded beside the other steps; the last ones wait for them.</summary>
sealed class SoundControllerBootStep(ISoundController sounds) : IPreBootStep, IMainBootStep
{
    public Task PreInitialization()
    {
        sounds.Init();
        return Task.CompletedTask;
    }

    public Task MainInitialization() => Wait.For(sounds.WaitInitialization());
}

/// <summary>A trip that is still running finds its place again.</summary>
sealed class FishingTripInitializationBootStep(FishingTripManager trip) : IMainBootStep
{
    public Task MainInitialization() => trip.IsOnTrip ? trip.ConfigureScenery() : Task.CompletedTask;
}

sealed class HomeBootStep(HomeController home) : IMainBootStep
{
    public Task MainInitialization() => home.Initialize();
}

/// <summary>Stands unseen over everything from now on, ready to cover the way under water and back.</summary>
sealed class BubblesTransitionBootStep(BubblesLoadingViewController bubbles) : IMainBootStep
{
    public Task MainInitialization() => bubbles.OpenView();
}

sealed class ProgressionSystemBootStep(IProgressionSystem progression) : IPostBootStep
{
    public Task PostInitialization() => progression.Initialize();
}

sealed class CachedPlayerStatsBootStep(ICachedPlayerStats records) : IPostBootStep
{
    public Task PostInitialization() => records.Initialize();
}

/// <summary>Finds out how far the player is in the lessons. From here on they hear what happens.</summary>
sealed class TutorialManagerBootStep(TutorialManager lessons, TutorialStateListener listener, Lazy<TutorialModulesController> modules) : IMainBootStep
{
    public async Task MainInitialization()
    {
        _ = (listener, modules.Value); // they have begun to listen by being made
        await lessons.Initialize();
    }
}

/// <summary>Hands over to the shore, or to the lessons of a player who has never landed a fish.</summary>
sealed class FtueInitializationBootStep(
    HomeController home, TutorialManager lessons, FishingTripManager trip, IEventSystem eventSystem, NavigationRecorder navigation) : IPostBootStep
{
    const int FirstSpot = 2;

    public async Task PostInitialization()
    {
        navigation.Record(nameof(FtueGameplayController));
        var sections = lessons.GetTutorialData().Sections;
        bool isLesson = sections.Length > 1 && !lessons.HasCompletedSection(sections[1].Name);
        if (isLesson)
        {
            eventSystem.Dispatch(EventType.Ftue_InitializeTutorialSections);
            await Wait.Until(() => lessons.HasCompletedSection(sections[0].Name));
            await trip.ChangeDestination(LessonPlace.Id, FirstSpot);
            trip.SelectedShoal = 0;
        }
        home.SetEnvironmentActive(true);
        home.SetCharacterActive(true);
        if (!isLesson) home.StartView();
    }
}
