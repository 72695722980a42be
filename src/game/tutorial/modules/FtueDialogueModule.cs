/*
 * Speaks the conversation of a step as it starts and keeps its id under the section, so that
 * leaving the section closes the dialogue view only while that very conversation is still shown.
 */
using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>Who says what. Words that a step has left standing go with it.</summary>
public sealed class FtueDialogueModule(IDialogueManager dialogues, Database people, DialogueViewController speech) : TutorialModule<TutorialDialogueModuleData>
{
    readonly Dictionary<string, string> spoken = [];

    public override bool IsSeen => true;

    protected override void Do(TutorialDialogueModuleData step, string section)
    {
        if (step.ShowFx) speech.ShowFx();
        // Closing comes before StartConversation below: a step may clear away the old words and
        // speak its own, which the other order would close again.
        if (step.Close) dialogues.CloseDialogueView();
        if (step.CloseFx) speech.CloseFx();
        if (step.NextPhrase) dialogues.ForceNext();
        if (step.ConversationData is not { Phrases.Count: > 0 } words) return;
        spoken[section] = words.Id;
        dialogues.StartConversation(words.Id, people.With(words));
    }

    /// <summary>Whoever has spoken since then goes on.</summary>
    protected override void Left(string section)
    {
        if (spoken.Remove(section, out string? words) && speech.ShownConversation == words) dialogues.CloseDialogueView();
    }
}
