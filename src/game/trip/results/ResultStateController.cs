using System.Numerics;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>What both ends of a match share: a camera and a timeline on the shore, whose mark makes the match's one report and opens the results.</summary>
public abstract class ResultStateController(ResultStateController.Surroundings around, string name, Timeline timeline)
    : HomeState(new SpotCamera(name, around.Scenery, Portrait) { BlendSeconds = 0 }), IBegins
{
    /// <summary>What a result asks of the rest of the game.</summary>
    public sealed record Surroundings(FishingSpotSceneryManager Scenery, FishingData FishingData, IEventSystem EventSystem, ISoundController Sounds,
        IProgressionSystem ProgressionSystem, ResultsViewController Results, IErrorUtility Errors, UniversalLoaderViewController Loader,
        Lazy<HomeController> HomeController, NavigationRecorder Navigation);

    protected Surroundings Around => around;
    protected ISoundController Sounds => around.Sounds;
    protected FishData Fish => around.FishingData.HookedFish!;

    /// <summary>Its marks say when things happen.</summary>
    protected Timeline Timeline => timeline;

    void IBegins.Begin()
    {
        timeline.Marks.On("ShowFish", ShowFish);
        timeline.Marks.On("ShowUISignal", () => Game.App.Run(ShowUI)); // the report is made even if the player is quicker than the screen
        Begin();
    }

    protected virtual void Begin() { }

    /// <summary>The angler in the upper half, above the results.</summary>
    static Home.Shot Portrait(HomePlan plan)
    {
        var towards = Vector3.Normalize((plan.Eye - plan.Stand) with { Y = 0 });
        return new(plan.Stand + towards * 3.7f + new Vector3(0, 1.15f, 0), plan.Stand + new Vector3(0, 0.48f, 0), 40);
    }

    public override void EnterState()
    {
        around.Navigation.Record(GetType().Name);
        Sounds.PlayAudioClip(Sounds.EnvironmentAmbience);
        Sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        around.EventSystem.Dispatch(EventType.OnShoalsVisualizationStateChanged, false, -1);
        Show();
        timeline.Play(this);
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
            var (_, response) = await around.Loader.Behind(around.ProgressionSystem.FinishFishing);
            around.EventSystem.Dispatch(EventType.OnConsumablesUse, ConsumableUsage.ResultScreen);
            around.Results.OpenView(response, around.ProgressionSystem.SeasonGain);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            if (failure.IsFailedRequest()) await around.Errors.ShowError(failure);
            else Game.Log.Error("The result can't be shown: the player goes home without it", failure);
            around.FishingData.ResetData();
            around.HomeController.Value.Reset();
        }
    }

    public override void ExitState()
    {
        timeline.Stop();
        base.ExitState();
    }
}
