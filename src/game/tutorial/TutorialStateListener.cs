using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>
/// Joins the lessons and the game: what lessons wait for reaches them from the bus, with the time, and what they do is told there. It also says when the back
/// key leads nowhere.
/// </summary>
public sealed class TutorialStateListener(TutorialManager lessons, IEventSystem events, UIManager screens, GameLoop game) : IBegins
{
    /// <summary>Who is through the first lessons is led by the hand again in these.</summary>
    static readonly string[] Led =
        [TutorialScript.UpgradeLine, TutorialScript.UpgradeHome, TutorialScript.EquipLure, TutorialScript.EquipLureHome, TutorialScript.Consumables, TutorialScript.LureBuy];

    readonly Dictionary<EventType, ListenerHandler> listeners = [];
    /// <summary>What the running ones of them point at.</summary>
    readonly Dictionary<string, UIElementIdentity> pointed = [];
    bool isNew;

    void IBegins.Begin()
    {
        lessons.AddOnInitialize(Update);
        lessons.OnSectionStarted += name => Tell(EventType.TutorialSectionStarted, name);
        lessons.OnSectionFailed += name => Tell(EventType.TutorialSectionFailed, name);
        lessons.OnSectionFinished += name =>
        {
            Update();
            Tell(EventType.TutorialSectionFinished, name);
        };
        lessons.OnStepStarted += (section, place, step, number, _) => Tell(EventType.TutorialStepStarted, section, place, step, number);
        lessons.OnStepFinished += (section, place, step, number, _) => Tell(EventType.TutorialStepFinished, section, place, step, number);
        lessons.OnStepStarted += (section, _, _, step, _) =>
        {
            if (Led.Contains(section)) pointed[section] = lessons.GetStepData(section, step).DataModules.OverlayModule.Target;
        };
        lessons.OnStepLeft += (section, _) => pointed.Remove(section);
        game.App.EachFrame(_ =>
        {
            lessons.Tick(game.Clock.RealDelta);
            screens.IsInFTUE = isNew || pointed.Count > 0 && pointed.Values.Any(IsSeen);
        });
    }

    /// <summary>Who has gone elsewhere, or is led home, finds his way back with the same key as ever.</summary>
    bool IsSeen(UIElementIdentity element) => element is not (UIElementIdentity.None or UIElementIdentity.InventoryHomeButton) && game.Stage.FindAll((int)element).Any();

    void Update()
    {
        isNew = !lessons.HasCompletedSection(TutorialScript.Travelling);
        UpdateEvents();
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
