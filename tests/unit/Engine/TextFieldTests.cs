/*
 * Types into a text field that has the focus and checks text, caret, selection and clipboard. Play
 * turns a short script into key and text events, sends them all within one frame and steps once,
 * so the field has to keep them in order.
 */
using Kestro.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Engine;

public sealed class TextFieldTests : GameTest
{
    sealed class Form(TextField field) : View
    {
        protected override Element Build() => new Panel { Children = [field] };
    }

    /// <summary>
    /// The limit counts UTF-16 units: after the 11 of "twelve lett" one is free, but the fish needs
    /// two and is left out whole.
    /// </summary>
    readonly TextField field = new() { Width = 300, Align = Align.TopLeft, MaxLength = 12 };

    public TextFieldTests()
    {
        Game.Stage.Show(new Form(field), Transition.None);
        field.TakeFocus();
    }

    /// <summary>Keys by name, held ones joined by +, and 'letters' in quotes.</summary>
    void Play(string keys)
    {
        foreach (string word in keys.Split(' '))
        {
            // Words are split at spaces, so an underscore stands for a space within typed text.
            if (word[0] == '\'') { Game.Input.Type(word.Trim('\'').Replace('_', ' ')); continue; }
            Key[] chord = [.. word.Split('+').Select(Enum.Parse<Key>)];
            // All keys of a chord go down before any comes up, so the first is still held when the
            // next arrives.
            foreach (var key in chord) Game.Input.KeyDown(key);
            foreach (var key in chord) Game.Input.KeyUp(key);
        }
        Step();
    }

    [Theory]
    [InlineData("'big_fish' Home 'a_'", "a |big fish")]
    [InlineData("'big_fish' LeftControl+Left 'old_'", "big old |fish")]
    [InlineData("'big_fish' LeftControl+Backspace", "big |")]
    [InlineData("'big_fish' Home LeftControl+Delete", "| fish")]
    [InlineData("'fish' LeftShift+Left LeftShift+Left Backspace", "fi|")]
    [InlineData("'fish' LeftShift+Left LeftShift+Left Left", "fi|sh")]
    [InlineData("'fish' LeftShift+Home 'eel'", "eel|")]
    [InlineData("'pike' LeftControl+A LeftControl+C End LeftControl+V", "pikepike|")]
    [InlineData("'pike' LeftControl+A LeftControl+X LeftControl+V LeftControl+V", "pikepike|")]
    [InlineData("'pike' Home RightShift+Right LeftControl+X End LeftControl+V", "ikep|")]
    [InlineData("'twelve_letters_are_all'", "twelve lette|")]
    [InlineData("'twelve_lett' '🐟'", "twelve lett|")] // half a fish would be none
    [InlineData("'a🐟b' Left Backspace", "a|b")]
    public void It_edits_as_players_know_it(string keys, string expected)
    {
        Play(keys);
        // The bar marks the caret, so one string checks both text and place.
        Assert.Equal(expected, field.Text.Insert(field.Caret, "|"));
    }

    [Fact]
    public void A_finger_sets_the_caret_and_selects()
    {
        Play("'perch'");
        void Drag(float from, float to)
        {
            Game.Input.Press(0, new(from, 30));
            Game.Input.Move(0, new(to, 30));
            Game.Input.Release(0, new(to, 30));
            Step();
        }
        // 250 lies right of the word's end, so dragging to 0 selects all of it.
        Drag(250, 0);
        Assert.Equal("perch", field.Selected);
        Drag(250, 250);
        Assert.Equal(("", 5), (field.Selected, field.Caret));
        Drag(250, 250); // a double click takes the word
        Assert.Equal("perch", field.Selected);
    }

    [Fact]
    public void A_password_stays_out_of_the_clipboard_and_typing_out_of_the_game()
    {
        field.IsPassword = true;
        Game.Platform.Clipboard = "old";
        // Cutting a password must neither reach the clipboard nor remove the text, so both old
        // values remain.
        Play("'secret' LeftControl+A LeftControl+X LeftControl+C");
        Assert.Equal(("old", "secret"), (Game.Platform.Clipboard, field.Text));
        bool steers = false;
        Game.App.EachFrame(_ => steers |= Game.Input.IsDown(Key.A));
        Play("A");
        Assert.False(steers);
        // Enter gives up the focus, so the A after it reaches the game although both arrive in the
        // same frame.
        Play("Enter A");
        Assert.True(steers);
    }

    [Fact]
    public void What_is_pasted_is_one_plain_line()
    {
        // The line break of two characters becomes one space and so does the tab, while the bell
        // leaves nothing.
        Game.Platform.Clipboard = "a\r\nb\u0007\tc";
        Play("LeftControl+V");
        Assert.Equal("a b c", field.Text);
    }
}
