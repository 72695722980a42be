using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>Counts the hints of the phases down, and has the captain say those whose time is up. Who is through the lessons gets none.</summary>
public sealed class ReinforcementController(
    IEventSystem events, IDialogueManager dialogues, Database people, TutorialViewController screen, FtueGeneralModule tutorial, GameLoop game, DialogueViewController speech)
        : IBegins
{
    const string Speaker = "npc1";
    const float SecondsToRead = 1.3f, Patience = 7;

    readonly List<ReinforcementObject> hints = [];
    ReinforcementObject? shown;
    TutorialViewData? hand;
    float readFor;

    /// <summary>While it is off, all countdowns hold, and no new one begins.</summary>
    public bool EnableReinforcement { get => field && !tutorial.FtueFinished; set; } = true;

    void IBegins.Begin()
    {
        events.AddListener(EventType.Video_Tutorial_Open, PauseState);
        events.AddListener(EventType.Video_Tutorial_Close, PauseState);
        events.AddListener(EventType.TutorialSectionFinished, OnTutorialSectionFinisedEvent);
        dialogues.OnEndConversation += (_, _, _) => Close();
        game.App.EachFrame(_ => Tick(game.Clock.RealDelta));
    }

    /// <summary>Takes an armed hint over. While hints are off it is taken back at once: whoever waited for its end would wait for ever.</summary>
    public void ActiveReinforcement(ReinforcementObject hint)
    {
        if (!EnableReinforcement)
        {
            hint.Deactivate();
            return;
        }
        hint.OnDeactivate = () => Show(hint);
        hints.Add(hint);
    }

    /// <summary>One frame, in real time: a hint is as quick while the match is slow.</summary>
    public void Tick(float seconds)
    {
        readFor += seconds;
        if (shown is { IsShown: false } || HasAnswered) TakeAway(); // done, or the phase is over
        if (hints.Count == 0 || !EnableReinforcement) return;
        for (int i = 0; i < hints.Count; i++) hints[i].Update(seconds); // one that is shown may bring the next
        hints.RemoveAll(hint => !hint.ReinforcementActived);
    }

    /// <summary>What is asked for can be done at once, and nobody who does nothing waits for ever.</summary>
    bool HasAnswered => shown is { Answer: not HintAnswer.None } hint && readFor > SecondsToRead && (readFor > Patience || game.Input.IsAtWork == (hint.Answer == HintAnswer.Hold));

    void Show(ReinforcementObject hint)
    {
        hint.OnShown?.Invoke();
        dialogues.StartConversation(hint.Dialog, people.With(new()
        {
            Id = hint.Dialog, TemplateType = TemplateType.Reinforcement, Phrases = [new() { Text = hint.Dialog, Actor1 = Speaker }],
        }));
        (shown, readFor) = (hint, 0);
        if (hint.ScreenName != "") screen.OpenView(hand = new(hint.ScreenName));
    }

    /// <summary>Read, or interrupted by somebody else.</summary>
    void Close()
    {
        if (shown is not { } read) return;
        shown = null;
        if (hand != null) screen.CloseView(hand);
        hand = null;
        if (read.IsShown) read.OnDialogueboxClose();
    }

    void TakeAway()
    {
        if (speech.ShownConversation == shown!.Dialog) dialogues.StopConversation();
        else Close();
    }

    void PauseState(EventData news) => EnableReinforcement = news.GetParam<bool>(0);

    void OnTutorialSectionFinisedEvent(EventData news)
    {
        if (news.GetParam<string>(0) is not (TutorialScript.Finish or TutorialScript.SecondFreePlay)) return;
        EnableReinforcement = false;
        events.RemoveListener(EventType.TutorialSectionFinished, OnTutorialSectionFinisedEvent);
    }
}
