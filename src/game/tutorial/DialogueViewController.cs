using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Shows one conversation at a time, phrase after phrase, and tells the bus how it goes.</summary>
public sealed class DialogueViewController(UIManager uiManager, TutorialScript script, ILocalizationService texts, Artwork art, IEventSystem events, SessionData session)
    : ScreenController<DialogueView, DialogueViewData>(uiManager, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    ConversationData? talk;
    int phrase;

    /// <summary>Somebody stands before the screen and speaks.</summary>
    public bool IsLarge => talk?.TemplateType == TemplateType.Big;

    /// <summary>Whoever spoke before falls silent.</summary>
    public void StartConversation(ConversationData conversation)
    {
        CloseDialogueView();
        (talk, phrase) = (conversation, 0);
        Open(GetData);
        Tell(EventType.Conversation_Started, conversation);
    }

    /// <summary>Takes the words away, read or not.</summary>
    public void CloseDialogueView()
    {
        CloseView();
        if (talk is not { } unread) return;
        talk = null;
        Tell(EventType.Conversation_Ended, unread);
    }

    /// <summary>Who speaks to the player by name says "{0}".</summary>
    DialogueViewData GetData()
    {
        var said = talk!.Phrases[phrase];
        var actor = script.Actors.First(actor => actor.id == said.Actor1);
        return new(texts.GetTranslation(actor.name), art.Picture(actor.icon), texts.GetTranslation(said.Text).Replace("{0}", session.PlayerData.Name))
        {
            Template = talk.TemplateType, Position = talk.Position, OnNext = talk.BlockFinalClick ? null : GoOn,
        };
    }

    void GoOn()
    {
        if (talk is not { } read) return;
        if (phrase + 1 < read.Phrases.Count)
        {
            phrase++;
            Tell(EventType.Conversation_Phrase_Next, read);
            Refresh();
            return;
        }
        talk = null;
        CloseView();
        Tell(EventType.Conversation_Ended, read, isRead: true);
    }

    void Tell(EventType type, ConversationData talk, bool isRead = false) => events.Dispatch(type, new ConversationEventData(talk.Id, isRead, talk.BlockFinalClick));
}
