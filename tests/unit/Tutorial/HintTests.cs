/*
 * Arms a hint with a delay and a callback, lets the game run in small steps, and looks at two
 * things: the words in the dialogue view and how often the callback ran. The constructor starts
 * the game, which builds its container with the module from Replace. The test framework makes a
 * new object for each test, so the hint and the count begin afresh.
 */
using Autofac;
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

/// <summary>What the captain says to who hesitates. Whoever waits for the end of it always hears of it.</summary>
public sealed class HintTests : AppTest
{
    readonly ReinforcementObject hint = new();
    int read;

    public HintTests() => Begin();

    /// <summary>
    /// The first answer is true for each section but TutorialScript.Finish, the second is false
    /// whatever is asked.
    /// </summary>
    protected override void Replace(ContainerBuilder builder) => builder.RegisterInstance(new FtueGeneralModule(section => section != TutorialScript.Finish, _ => false));

    ReinforcementController Hints => Get<ReinforcementController>();
    string? Words => Get<UIManager>().Find<DialogueView>()?.Data.Text;

    void Arm(string text = "Reel!", float seconds = 1)
    {
        hint.ActiveReinforcement(text, seconds, () => read++, "finger_right");
        Hints.ActiveReinforcement(hint);
    }

    [Fact]
    public void A_hint_comes_when_nothing_was_done_and_goes_when_it_is_read()
    {
        Arm();
        Wait(0.9);
        Assert.Null(Words);
        Wait(0.5);
        Assert.Equal("Reel!", Words);
        Assert.NotNull(Get<UIManager>().Find<TutorialView>());
        Game.Stage.Tap("read");
        Game.Stage.Tap("read"); // the first one has only shown all letters
        Wait(1);
        Assert.Equal((null, 1), (Words, read));
        Assert.Null(Get<UIManager>().Find<TutorialView>());
    }

    [Fact]
    public void Who_does_it_is_told_nothing_or_nothing_more()
    {
        Arm();
        // Thirty rounds of about 0.1 seconds are three times the delay, yet each Reset begins the
        // waiting anew, so the hint never falls due.
        for (int i = 0; i < 30; i++)
        {
            hint.Reset();
            Wait(0.1);
        }
        Assert.Null(Words);
        Wait(1.5);
        Assert.Equal("Reel!", Words);
        // Once the words are shown, Reset takes them away and the callback runs, as if they had
        // been read.
        hint.Reset();
        Wait(1);
        Assert.Equal((null, 1), (Words, read));
    }

    [Fact]
    public void Somebody_elses_words_end_a_hint_and_whoever_waits_goes_on()
    {
        Arm();
        Wait(1.5);
        var talk = new ConversationData { Id = "talk", Phrases = [new() { Text = "Ahoy", Actor1 = "npc1" }] };
        Get<IDialogueManager>().StartConversation("talk", Get<Database>().With(talk));
        // Counted before the next frame: the callback runs while the other conversation is being
        // started.
        Assert.Equal(1, read);
        Wait(1);
        Assert.Equal("Ahoy", Words);
    }

    [Fact]
    public void A_hint_that_comes_while_there_are_none_is_given_back()
    {
        Get<IEventSystem>().Dispatch(EventType.Video_Tutorial_Open, false);
        Arm();
        Assert.False(hint.ReinforcementActived);
        Get<IEventSystem>().Dispatch(EventType.Video_Tutorial_Close, true);
        Arm();
        Assert.True(hint.ReinforcementActived);
        // Unlike a Reset of shown words, this ends the hint without the callback, so the count
        // stays 0.
        hint.Deactivate(); // the phase is over
        Wait(2);
        Assert.Equal((null, 0), (Words, read));
    }

    void Wait(double seconds)
    {
        // Adding up 0.02 isn't exact, so there can be one step more than expected. The tests keep
        // clear of the very moment when a hint is due.
        for (double passed = 0; passed < seconds; passed += 0.02) Step(seconds: 0.02);
    }
}
