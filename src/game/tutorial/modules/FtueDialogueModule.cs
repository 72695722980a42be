using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <summary>Who says what. Words that a step has left standing go with it.</summary>
public sealed class FtueDialogueModule(DialogueViewController dialogue) : TutorialModule<TutorialDialogueModuleData>
{
    string speaksFor = "";

    public override bool IsSeen => true;

    protected override void Do(TutorialDialogueModuleData step, string section)
    {
        if (step.ConversationData.Phrases.Count == 0) return;
        speaksFor = section;
        dialogue.StartConversation(step.ConversationData);
    }

    protected override void Left(string section)
    {
        if (section == speaksFor) dialogue.CloseDialogueView();
    }
}
