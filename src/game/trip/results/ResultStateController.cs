using System.Numerics;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>What both ends of a match share: a camera and a timeline on the shore, whose mark makes the match's one report and opens the results.</summary>
public abstract class ResultStateController : HomeState
{
    readonly FishingData fishingData;
    readonly IEventSystem eventSystem;
    readonly ISoundController sounds;
    readonly IProgressionSystem progressionSystem;
    readonly ResultsViewController results;
    readonly IErrorUtility errors;
    readonly UniversalLoaderViewController loader;
    readonly Lazy<HomeController> home;
    readonly NavigationRecorder navigation;

    /// <summary>What a result asks of the rest of the game.</summary>
    public sealed record Surroundings(FishingSpotSceneryManager Scenery, FishingData FishingData, IEventSystem EventSystem, ISoundController Sounds,
        IProgressionSystem ProgressionSystem, ResultsViewController Results, IErrorUtility Errors, UniversalLoaderViewController Loader,
        Lazy<HomeController> HomeController, NavigationRecorder Navigation);

    /// <summary>The angler in the upper half, above the results.</summary>
    protected static Home.Shot Portrait(HomePlan plan)
    {
        var towards = Vector3.Normalize((plan.Eye - plan.Stand) with { Y = 0 });
        return new(plan.Stand + towards * 3.7f + new Vector3(0, 1.15f, 0), plan.Stand + new Vector3(0, 0.48f, 0), 40);
    }

    protected ResultStateController(Surroundings around, SpotCamera camera, Timeline timeline) : base(camera)
    {
        (fishingData, eventSystem, sounds, progressionSystem) = (around.FishingData, around.EventSystem, around.Sounds, around.ProgressionSystem);
        (results, errors, loader, home, navigation, Timeline) = (around.Results, around.Errors, around.Loader, around.HomeController, around.Navigation, timeline);
        camera.BlendSeconds = 0;
        timeline.Marks.On("ShowFish", ShowFish);
        timeline.Marks.On("ShowUISignal", () => Game.App.Run(ShowUI)); // the report is made even if the player is quicker than the screen
    }

    /// <summary>Its marks say when things happen.</summary>
    protected Timeline Timeline { get; }
    protected ISoundController Sounds => sounds;
    protected FishData Fish => fishingData.HookedFish!;

    public override void EnterState()
    {
        navigation.Record(GetType().Name);
        sounds.PlayAudioClip(sounds.EnvironmentAmbience);
        sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        eventSystem.Dispatch(EventType.OnShoalsVisualizationStateChanged, false, -1);
        Show();
        Timeline.Play(this);
    }

    protected abstract void ShowFish();

    /// <summary>
    /// Reports the match and shows the results. If the server can't be told, the player goes home: the report waits, and the fish
    /// isn't lost.
    /// </summary>
    async Task ShowUI()
    {
        try
        {
            var (_, response) = await loader.Behind(progressionSystem.FinishFishing);
            eventSystem.Dispatch(EventType.OnConsumablesUse, ConsumableUsage.ResultScreen);
            results.OpenView(response, progressionSystem.SeasonGain);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            if (failure.IsFailedRequest()) await errors.ShowError(failure);
            else Game.Log.Error("The result can't be shown: the player goes home without it", failure);
            fishingData.ResetData();
            home.Value.Reset();
        }
    }

    public override void ExitState()
    {
        Timeline.Stop();
        base.ExitState();
    }
}
