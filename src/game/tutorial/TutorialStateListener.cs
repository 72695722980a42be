using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>Joins the lessons and the game: what lessons wait for reaches them from the bus, with the time, and what they do is told there.</summary>
public sealed class TutorialStateListener(TutorialManager lessons, IEventSystem events, GameLoop game) : IBegins
{
    readonly Dictionary<EventType, ListenerHandler> listeners = [];

    void IBegins.Begin()
    {
        lessons.AddOnInitialize(UpdateEvents);
        lessons.SectionStarted += name => Tell(EventType.TutorialSectionStarted, name);
        lessons.SectionFailed += name => Tell(EventType.TutorialSectionFailed, name);
        lessons.SectionFinished += name =>
        {
            UpdateEvents();
            Tell(EventType.TutorialSectionFinished, name);
        };
        lessons.StepStarted += (section, place, step, number, _) => Tell(EventType.TutorialStepStarted, section, place, step, number);
        lessons.StepFinished += (section, place, step, number, _) => Tell(EventType.TutorialStepFinished, section, place, step, number);
        game.App.EachFrame(_ => lessons.Tick(game.Clock.RealDelta));
    }

    /// <summary>Only what somebody still waits for is listened to.</summary>
    void UpdateEvents()
    {
        var wanted = lessons.GetTutorialData().Sections.Where(section => !lessons.HasCompletedSection(section.Name)).SelectMany(EventsOf).ToHashSet();
        foreach (var type in listeners.Keys.Except(wanted).ToList())
        {
            events.RemoveListener(type, listeners[type]);
            listeners.Remove(type);
        }
        foreach (var type in wanted.Except(listeners.Keys).ToList()) events.AddListener(type, listeners[type] = news => lessons.SendCommand(type, news.GetParams()));
    }

    static IEnumerable<EventType> EventsOf(SectionData section) =>
        section.Steps.SelectMany(step => new[] { step.FinishTrigger, step.BackTrigger }).Concat([section.StartTrigger, section.FinishTrigger, section.FailTrigger])
            .SelectMany(trigger => trigger.Commands).Select(command => command.Command);

    void Tell(EventType type, string section, int place = 0, string step = "", int number = 0)
    {
        if (section == TutorialScript.ChangeName && step == "") return; // its end is the hub's own business
        events.Dispatch(type, new TutorialEventData { SectionName = section, SectionIndex = place, StepName = step, StepIndex = number });
    }
}
