/*
 * Checks the order in which DialogueManager shows phrases and sends its conversation events.
 * Phrases and events are written into one list, story, so each test can compare the whole course
 * at once. The constructor connects both before a test starts a conversation.
 */
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class DialogueTests
{
    /// <summary>
    /// Talk numbers the phrases from 1: conversation a has only a1, b has b1 and b2.
    /// </summary>
    static readonly Database People = new() { Actors = [new() { id = "npc1" }], Conversations = [Talk("a", 1), Talk("b", 2)] };

    readonly EventSystem events = new();
    readonly List<string> story = [];
    readonly DialogueManager dialogues;

    public DialogueTests()
    {
        dialogues = new(People, events);
        dialogues.OnInitiateDialogue += dialogue =>
        {
            dialogue.OnShowPhrase += (phrase, isLast) => story.Add($"{phrase.Text}{(isLast ? "." : "")}");
            // Asks for the first phrase while the dialogue is still being set up, which is why b1
            // stands before "Started b" in the story.
            dialogue.NextPhrase();
        };
        // Cuts off the 13 characters of "Conversation_", so Conversation_Ended becomes "Ended".
        // The second parameter adds "read" when a conversation was heard to its end.
        foreach (var type in (EventType[])[EventType.Conversation_Started, EventType.Conversation_Skipped, EventType.Conversation_Ended, EventType.Conversation_Phrase_Next])
            events.AddListener(type, news => story.Add($"{type.ToString()[13..]} {news.GetParam<string>(0)}{(news.GetParam<bool>(1) ? " read" : "")}"));
    }

    static ConversationData Talk(string id, int phrases) => new()
    {
        Id = id, Phrases = [.. Enumerable.Range(1, phrases).Select(i => new Phrase { Text = $"{id}{i}", Actor1 = "npc1" })],
    };

    [Fact]
    public void A_conversation_is_told_phrase_by_phrase()
    {
        dialogues.StartConversation("b");
        dialogues.ForceNext();
        dialogues.ForceNext();
        dialogues.ForceNext(); // nobody speaks any more
        Assert.Equal(["b1", "Started b", "Phrase_Next b", "b2.", "Ended b read"], story);
    }

    [Fact]
    public void Whoever_speaks_now_ends_what_was_said_before()
    {
        dialogues.StartConversation("b");
        dialogues.StartConversation("a");
        dialogues.StopConversation();
        dialogues.StopConversation();
        // Starting a ends b without "read". The first stop tells both Ended and Skipped, and the
        // second finds nothing left to stop.
        Assert.Equal(["b1", "Started b", "Ended b", "a1.", "Started a", "Ended a", "Skipped a"], story);
    }

    [Fact]
    public void Words_that_are_taken_away_tell_of_no_end_and_other_people_stay()
    {
        // Nobody knows c, so it must leave no trace in the story.
        dialogues.StartConversation("c");
        dialogues.StartConversation("d", People.With(Talk("d", 1)));
        dialogues.CloseDialogueView();
        dialogues.ForceNext();
        dialogues.StartConversation("a"); // isn't in the book that was opened last
        Assert.Equal(["d1.", "Started d"], story);
    }
}
