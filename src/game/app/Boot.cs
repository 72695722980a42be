/*
 * Takes the start through its steps and decides what a failure means. Each list has a method here
 * that finds the step's object by name and hands its work to Execute, which repeats Try until the
 * step is settled. Try runs the work as a job with a time limit and catches what it throws. A step
 * that isn't needed is settled even if it fails; a needed one is tried again after its error has
 * been shown, unless the failure is one that closes the game.
 */
using Autofac;
using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Server.Storage;

namespace Kestro.Runtime.App;

/// <summary>
/// Leads from the first frame to the shore, one step after the other, and tells everybody how far it is. The steps stand in <see cref="BootSteps"/>.
/// </summary>
public sealed class Boot(GameLoop game, ILifetimeScope services, IEventSystem eventSystem, IBackendHost host) : IStart
{
    const double PauseBeforeRetry = 1;

    public async Task Run()
    {
        game.Platform.Hurries = true;
        await ExecutePreSteps();
        await ExecuteMainSteps();
        await ExecutePostSteps();
        game.Platform.Hurries = false;
        eventSystem.Dispatch(EventType.GameFullLoadComplete, "GameFullLoadComplete");
    }

    /// <summary>Only the backend and the words, for a program that shows something else in the game's place.</summary>
    public async Task Prepare()
    {
        // Find is called inside the work, here and in the other lists, so a step that can't even
        // be made fails within Try like one that fails while running.
        foreach (var step in BootSteps.Ground) await Execute(step, () => Find<IMainBootStep>(step).MainInitialization());
    }

    async Task ExecutePreSteps()
    {
        foreach (var step in BootSteps.Pre) await Execute(step, () => Find<IPreBootStep>(step).PreInitialization());
    }

    async Task ExecuteMainSteps()
    {
        var steps = BootSteps.Main;
        for (int i = 0; i < steps.Count; i++)
        {
            var step = steps[i];
            double start = game.Clock.Seconds;
            // Sent once for each step, however many attempts it takes. TotalSteps is the last
            // index and not the count: of five steps the last has index 4 of 4, a full bar.
            eventSystem.Dispatch(EventType.GameLoadingStepChange, new LoadingStepData { Index = i, TotalSteps = steps.Count - 1, DescriptionKey = step.Identifier });
            await Execute(step, () => Find<IMainBootStep>(step).MainInitialization());
            float seconds = (float)(game.Clock.Seconds - start);
            eventSystem.Dispatch(EventType.GameLoadStep, new GameLoadData { StepName = step.Identifier, StepTime = seconds });
            // The fraction is cut off: 2.9 seconds are recorded as 2.
            eventSystem.Dispatch(EventType.RecordPlayerSteps, new RecordPlayerStepData { StepName = "LoadingSteps", StepId = step.Identifier, TimeInSeconds = (int)seconds });
        }
    }

    async Task ExecutePostSteps()
    {
        foreach (var step in BootSteps.Post) await Execute(step, () => Find<IPostBootStep>(step).PostInitialization());
    }

    /// <summary>Made when its turn comes, so that no frame has to make the whole game at once.</summary>
    T Find<T>(BootStep step) => (T)services.ResolveNamed<object>(step.Name);

    async Task Execute(BootStep step, Func<Task> work)
    {
        double start = game.Clock.RealSeconds;
        while (!await Try(step, work)) await Wait.RealSeconds(PauseBeforeRetry);
        // The time includes failed attempts and the pauses between them.
        game.Log.Info($"Step : {step.Name} took: {game.Clock.RealSeconds - start:0.00}");
    }

    /// <summary>False if a step has to be tried again.</summary>
    async Task<bool> Try(BootStep step, Func<Task> work)
    {
        Exception? failure = null;
        var errors = services.Resolve<ErrorUtility>();
        errors.IsQuiet = !step.IsNeeded;
        var job = game.App.Run(async () =>
        {
            try
            {
                await work();
            }
            catch (Exception error) when (!Job.Current.IsStopped)
            {
                // Not reached once the job has been stopped: what a step throws on being stopped
                // isn't a failure of the step.
                failure = error;
            }
        }, name: step.Name);
        // Without a limit this is infinity, and the wait below ends only with the job. With a
        // patience of 10 at second 42 it ends at 52 at the latest.
        double end = game.Clock.RealSeconds + step.Patience;
        await Wait.Until(() => !job.IsRunning || game.Clock.RealSeconds >= end);
        errors.IsQuiet = false;
        if (job.IsRunning)
        {
            // No failure has been noted at this point, so the step counts as settled and isn't
            // tried again.
            job.Stop();
            game.Log.Warn($"{step.Name} has no end: the game starts without it");
        }
        if (failure == null) return true;
        if (failure is StorageException) game.Log.Warn(failure.Message);
        else host.LogError($"{step.Name} has failed", failure);
        if (!step.IsNeeded) return true;
        await Show(failure, errors);
        return false;
    }

    async Task Show(Exception failure, ErrorUtility errors)
    {
        // The first two cases end the game. The base exception is looked at for the second because
        // the cause may be wrapped in others, as the container does when a step can't be made.
        if (failure is StorageException { Trouble: var trouble, Place: var place }) await End($"BOOT_STORAGE_{trouble}".ToUpperInvariant(), place, "anchor");
        else if (failure.GetBaseException() is OpenWayException { Server: var server }) await End("BOOT_OPEN_WAY", server, "key");
        else if (!failure.WasShown())
            await errors.ShowError(failure is BackendException refusal ? refusal.Status : ResponseStatusType.Generic_NoConnection);
    }

    /// <summary>No other attempt could help. The player reads why, and the game closes.</summary>
    async Task End(string words, string place, string picture)
    {
        await services.Resolve<GenericPopupViewController>().Ask(
            new(GenericPopupType.Info, $"{words}_TITLE", new($"{words}_DESC", place)) { PopupSprite = picture, OverrideSortingOrder = true });
        game.Quit();
    }
}
