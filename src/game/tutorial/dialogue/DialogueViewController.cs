/*
 * Puts the running conversation on the screen. Begin hooks into the dialogue manager; when a
 * conversation begins, InitiateDialogue keeps it, listens for its phrases and asks for the first.
 * Each phrase is stored and opens the view with what GetData builds from the two fields. That data
 * carries the dialogue's own methods as callbacks, so a press asks the dialogue for the next
 * phrase and the round starts again. The manager's end and close events take the view away.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Shows what is said, and turns the player's presses into the next phrase.</summary>
public sealed class DialogueViewController(ScreenServices services, IDialogueManager dialogues, SessionData session, GameManager match)
    : ScreenController<DialogueView, DialogueViewData>(services, ViewType.AutoManaged, ViewPresetType.Overlay), IBegins
{
    const string EventIntroduction = "LE_NPC2_EVENT_INTRO";

    /// <summary>
    /// Both fields are filled before this class opens the view. ShownConversation asks IsViewOpen
    /// first for that reason, as there is no dialogue to read until then.
    /// </summary>
    IDialogue dialogue = null!;
    Phrase phrase = null!;

    void IBegins.Begin()
    {
        dialogues.OnInitiateDialogue += InitiateDialogue;
        dialogues.OnEndConversation += EndConversation;
        dialogues.OnCloseDialogueView += CloseView;
    }

    /// <summary>Somebody stands before the screen and speaks.</summary>
    public bool IsLarge => dialogues.Current?.ConversationData.TemplateType == TemplateType.Big;

    /// <summary>Whose words stand on the screen, said or still being said; empty for none.</summary>
    public string ShownConversation => IsViewOpen() ? dialogue.Id : "";

    void InitiateDialogue(IDialogue begun)
    {
        CloseView(); // a fresh panel for whoever speaks now
        dialogue = begun;
        dialogue.OnShowPhrase += (next, _) =>
        {
            phrase = next;
            Open(GetData);
        };
        // Has to follow the subscription: the first phrase comes through OnShowPhrase too, and
        // would be lost without a listener.
        dialogue.NextPhrase();
    }

    void EndConversation(string id, bool finishedCorrectly, bool blocksClick)
    {
        // The last words stay only if both flags are true; a conversation broken off closes even
        // when it blocks the click.
        if (!blocksClick || !finishedCorrectly) CloseView();
    }

    public void ShowFx() => View?.ShowFx();
    public void CloseFx() => View?.CloseFx();

    DialogueViewData GetData()
    {
        var (shown, talk) = (dialogue, dialogue.ConversationData);
        bool isOnNewLevel = UIManager.Find<LevelUpView>() != null;
        var actor = dialogues.GetActor(phrase.talkerIsActor2 ? phrase.Actor2 : phrase.Actor1);
        return new(Translate(actor.name, actor.useLocalization), Art.Picture(actor.icon), GetText())
        {
            Template = talk.TemplateType, Position = phrase.OverridePosition == DialoguePosition.Default ? talk.Position : phrase.OverridePosition,
            Offset = new(phrase.Offset.X, phrase.Offset.Y),
            IsBelowCatch = UIManager.Find<ResultsView>() is { HoldsFish: true } && !isOnNewLevel, // which covers the fish
            IsAtEdge = isOnNewLevel,
            Color = Colors.Of(actor.nameColor), StaysAfterLast = talk.BlockFinalClick, HoldsGame = match.Paused,
            LeavesWhenRead = talk.BlockFinalClick && !match.Paused && UIManager.Game.Scenes.All.OfType<UnderwaterScenario>().Any(),
            OnEndToWritePhrase = shown.OnEndToWritePhrase, ClickToShowNextPhrase = shown.NextPhrase,
        };
    }

    /// <summary>Who speaks to the player by name says "{0}".</summary>
    string GetText()
    {
        // A missing response, a missing list and an empty one all fail the pattern, and the
        // introduction then becomes LE_NPC2_EVENT_INTRO_NO_EVENT.
        string key = phrase.Text == EventIntroduction && session.EventResponseDTO?.EventList is not { Count: > 0 } ? EventIntroduction + "_NO_EVENT" : phrase.Text;
        // The name goes in after translating, because the translated text may hold the
        // placeholder.
        return Translate(key, phrase.useLocalization).Replace("{0}", session.PlayerData.Name);
    }

    string Translate(string text, bool isTerm) => isTerm ? Texts.GetTranslation(text) : text;
}
