using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>Measures how long a newcomer needs for each step of the lessons.</summary>
public sealed class FtueStepRecorder(GameLoop game, IEventSystem events) : IBegins
{
    /// <summary>When the steps that are being done have begun.</summary>
    readonly Dictionary<(string Section, int Step), double> running = [];

    void IBegins.Begin()
    {
        events.AddListener(EventType.TutorialStepStarted, news => running[KeyOf(news.ParseData<TutorialEventData>())] = game.Clock.Seconds);
        events.AddListener(EventType.TutorialStepFinished, news => Finish(news.ParseData<TutorialEventData>()));
    }

    static (string, int) KeyOf(TutorialEventData step) => (step.SectionName, step.StepIndex);

    /// <summary>One whose beginning nobody has seen is told as a beginning.</summary>
    void Finish(TutorialEventData step)
    {
        if (step.IsBack && running.ContainsKey(KeyOf(step))) return;
        bool wasSeen = running.Remove(KeyOf(step), out double since);
        events.Dispatch(EventType.FtueRecordPlayerSteps, new FtuePlayerStepData
        {
            SectionName = step.SectionName, SectionId = $"{step.SectionIndex + 1}", StepName = step.StepName, StepId = $"{step.StepIndex + 1}",
            TimeInSeconds = wasSeen ? (int)(game.Clock.Seconds - since) : 0, IsStartEvent = !wasSeen,
        });
    }
}
