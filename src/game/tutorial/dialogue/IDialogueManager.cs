using Kestro.Core;

namespace Kestro.Runtime.Tutorial;

/// <param name="finishedCorrectly">the player has heard it to its end</param>
/// <param name="blocksClick">its last words stay where they are</param>
public delegate void ConversationEndHandler(string id, bool finishedCorrectly, bool blocksClick);

/// <summary>Has one conversation at a time, and tells everybody how it goes.</summary>
public interface IDialogueManager
{
    /// <summary>Whoever shows conversations takes over here, and asks for the first phrase.</summary>
    event Action<IDialogue>? OnInitiateDialogue;
    event Action<string>? OnStartConversation;
    /// <summary>Id, whether it was the last phrase, whether its last words stay. Once for each page.</summary>
    event Action<string, bool, bool>? OnEndWritePhrase;
    event ConversationEndHandler? OnEndConversation;
    event Action? OnCloseDialogueView;

    /// <summary>What is being said; null while nobody speaks.</summary>
    IDialogue? Current { get; }

    void SetDatabase(Database? database);
    Actor GetActor(string id);

    /// <summary>Whoever spoke before falls silent.</summary>
    /// <param name="overrideDatabase">takes the place of the one before, and stays</param>
    void StartConversation(string id, Database? overrideDatabase = null);
    void StopConversation();
    /// <summary>Takes the words away, without any end being told.</summary>
    void CloseDialogueView();
    /// <summary>On to the next phrase, read or not.</summary>
    void ForceNext();
}

/// <summary>A conversation that is being had.</summary>
public interface IDialogue
{
    /// <summary>A phrase, and whether it is the last one.</summary>
    event Action<Phrase, bool>? OnShowPhrase;

    string Id { get; }
    ConversationData ConversationData { get; }

    void NextPhrase();
    /// <summary>A page of the phrase can be read as a whole.</summary>
    void OnEndToWritePhrase();
    void ForceEnd();
}
