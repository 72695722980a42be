/*
 * Runs one conversation at a time and tells of its course twice, through its own events and on the
 * event bus. StartConversation looks up the id, ends whatever is running and makes a Dialogue, but
 * shows no phrase yet: that takes a call of NextPhrase or ForceNext. The Dialogue counts its
 * phrases and reports to the manager, whose End clears Current and announces the end.
 */
using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

public sealed class DialogueManager : IDialogueManager
{
    readonly IEventSystem events;
    Database? database;
    Dictionary<string, ConversationData> conversations = [];
    Dictionary<string, Actor> actors = [];

    public DialogueManager(Database database, IEventSystem events)
    {
        this.events = events;
        SetDatabase(database);
    }

    public event Action<IDialogue>? OnInitiateDialogue;
    public event Action<string>? OnStartConversation;
    public event Action<string, bool, bool>? OnEndWritePhrase;
    public event ConversationEndHandler? OnEndConversation;
    public event Action? OnCloseDialogueView;

    public IDialogue? Current { get; private set; }

    public void SetDatabase(Database? database)
    {
        // The same object again costs nothing; null empties both tables. Ids must be unique within
        // each list, or ToDictionary throws.
        if (database != null && database == this.database) return;
        this.database = database;
        conversations = database?.Conversations.ToDictionary(conversation => conversation.Id) ?? [];
        actors = database?.Actors.ToDictionary(actor => actor.id) ?? [];
    }

    public Actor GetActor(string id) => actors[id];

    public void StartConversation(string id, Database? overrideDatabase = null)
    {
        // The override stays in use for later conversations and for GetActor as well.
        if (overrideDatabase != null) SetDatabase(overrideDatabase);
        if (!conversations.TryGetValue(id, out var conversation))
        {
            Util.DebugLogError($"Conversation not exists: {id}");
            return;
        }
        // Ended while it is still Current. Were the new one assigned first, End would take the old
        // one for gone and never announce its end.
        Current?.ForceEnd();
        Current = new Dialogue(this, conversation);
        OnInitiateDialogue?.Invoke(Current);
        OnStartConversation?.Invoke(id);
        Tell(EventType.Conversation_Started, conversation);
    }

    public void StopConversation()
    {
        if (Current is not { } stopped)
        {
            Util.DebugLog("Trying stop conversation without starts one");
            return;
        }
        // Clears Current, hence the local copy. The bus hears Conversation_Ended with false first,
        // then Conversation_Skipped.
        stopped.ForceEnd();
        Tell(EventType.Conversation_Skipped, stopped.ConversationData);
    }

    public void CloseDialogueView()
    {
        // No end is announced here, and a later End from the dropped dialogue is ignored because
        // it is no longer Current.
        Current = null;
        OnCloseDialogueView?.Invoke();
    }

    public void ForceNext() => Current?.NextPhrase();

    void Tell(EventType type, ConversationData conversation, bool finishedCorrectly = false) =>
        events.Dispatch(type, new ConversationEventData(conversation.Id, finishedCorrectly, conversation.BlockFinalClick));

    void End(Dialogue dialogue, bool finishedCorrectly)
    {
        if (Current != dialogue) return; // it has gone already
        // Cleared before anyone is told, so a handler can start the next conversation at once
        // without this one being ended again.
        Current = null;
        OnEndConversation?.Invoke(dialogue.Id, finishedCorrectly, dialogue.ConversationData.BlockFinalClick);
        Tell(EventType.Conversation_Ended, dialogue.ConversationData, finishedCorrectly);
    }

    /// <summary>Steps through the phrases.</summary>
    sealed class Dialogue(DialogueManager manager, ConversationData conversation) : IDialogue
    {
        int phrase = -1;

        public event Action<Phrase, bool>? OnShowPhrase;

        public string Id => conversation.Id;
        public ConversationData ConversationData => conversation;

        /// <summary>
        /// With two phrases, the first call of NextPhrase shows phrase 0 as not last, the second
        /// shows phrase 1 as last, and the third ends the conversation. Without phrases the first
        /// call ends it.
        /// </summary>
        bool IsLast => phrase + 1 >= conversation.Phrases.Count;

        public void NextPhrase()
        {
            if (IsLast)
            {
                manager.End(this, finishedCorrectly: true);
                return;
            }
            // Left out before the first phrase, as nothing has been read yet.
            if (phrase >= 0) manager.Tell(EventType.Conversation_Phrase_Next, conversation);
            phrase++;
            OnShowPhrase?.Invoke(conversation.Phrases[phrase], IsLast);
        }

        public void OnEndToWritePhrase()
        {
            manager.OnEndWritePhrase?.Invoke(Id, IsLast, conversation.BlockFinalClick);
            manager.Tell(EventType.Conversation_Phrase_Written, conversation);
        }

        public void ForceEnd()
        {
            // Past the end, so a late NextPhrase shows nothing more and only reaches End, which
            // ignores it.
            phrase = conversation.Phrases.Count;
            manager.End(this, finishedCorrectly: false);
        }
    }
}
