/*
 * Plays the stage with the keyboard and checks which button answers. Buttons from Make write their
 * names to pressed, so the order in that list is what nearly every test compares. Press sends a
 * key down and up within one frame and steps once. Tests wait some steps after showing a view,
 * because one that has just appeared doesn't answer the keys yet.
 */
using Kestro.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Engine;

/// <summary>The interface without a mouse.</summary>
public sealed class KeyFocusTests : GameTest
{
    readonly List<string> pressed = [];

    /// <summary>
    /// The margins place the button's top left corner at x, y, so a test decides which neighbour an
    /// arrow finds.
    /// </summary>
    Button Make(string name, float x, float y) => new(() => pressed.Add(name))
    {
        Id = name, Width = 80, Height = 50, Align = Align.TopLeft, Margin = new(x, y, 0, 0),
    };

    void Press(Key key)
    {
        Game.Input.KeyDown(key);
        Game.Input.KeyUp(key);
        Step();
    }

    /// <summary>
    /// LeavesArrows hands the keys to the game: a button here answers only after Tab has begun a
    /// choice.
    /// </summary>
    sealed class Match(params Element[] content) : Screen(content)
    {
        public override bool LeavesArrows => true;
    }

    class Screen(params Element[] content) : View
    {
        protected override Element Build() => new Panel { Children = content };
    }

    [Fact]
    public void One_key_presses_the_main_button_of_what_is_on_top_but_not_before_it_can_be_read()
    {
        Game.Stage.Show(new Screen(Make("below", 20, 20).With(button => button.IsMain = true)), Transition.None);
        Step(10);
        Press(Key.Space);
        Game.Stage.Show(new Screen(new TapArea(() => { }), Make("above", 20, 200).With(button => button.IsMain = true)), Transition.None);
        // Too early: this press is lost and doesn't fall through to "below" either. After ten
        // steps, one second, the same key works.
        Press(Key.Space);
        Step(10);
        Press(Key.Space);
        Assert.Equal(["below", "above"], pressed);
    }

    /// <summary>What lies behind something else is left alone, whoever points at it.</summary>
    [Fact]
    public void The_keys_reach_first_what_somebody_points_at()
    {
        // The panel is pointed at, not the button, so the search has to go down into it. Once it
        // is hidden, Space falls back to the main button.
        var pointed = new Panel { Width = 200, Height = 60, Align = Align.TopLeft, Child = Make("pointed", 20, 5) };
        Game.Stage.Show(new Screen(pointed, Make("main", 200, 400).With(button => button.IsMain = true)), Transition.None);
        Game.Stage.Pointed = () => [pointed];
        Step(10);
        Press(Key.Space);
        pointed.Visible = false;
        Press(Key.Space);
        Assert.Equal(["pointed", "main"], pressed);
    }

    [Fact]
    public void A_key_does_what_is_written_on_a_button_also_when_somebody_points_elsewhere()
    {
        var pointed = Make("pointed", 20, 5);
        // The key cap shares a panel with the main button and so claims Space for it. Enter is
        // written nowhere and goes to the button pointed at.
        var main = new Panel { Children = [Make("main", 200, 400).With(button => button.IsMain = true), new KeyCap("KEY_SPACE")] };
        Game.Stage.Show(new Screen(pointed, main), Transition.None);
        Game.Stage.Pointed = () => [pointed];
        Step(10);
        Press(Key.Space);
        Press(Key.Enter);
        Assert.Equal(["main", "pointed"], pressed);
    }

    [Fact]
    public void Arrows_choose_the_nearest_button_and_a_finger_ends_that()
    {
        // The disabled button lies between "main" and "up" and has to be skipped on the way.
        Game.Stage.Show(new Screen(Make("main", 200, 400).With(button => button.IsMain = true), Make("left", 40, 410), Make("up", 210, 100),
            Make("off", 200, 300).With(button => button.Enabled = false)),
            Transition.None);
        Step(10);
        Press(Key.Up); // to the main one first
        Press(Key.Up);
        Press(Key.Enter);
        Press(Key.Down);
        Press(Key.Left);
        Press(Key.Enter);
        // The finger touches no button, yet it ends the choice of "left", so the next Enter goes
        // to the main button again.
        Game.Input.Press(0, new(5, 5));
        Game.Input.Release(0, new(5, 5));
        Step();
        Press(Key.Enter);
        Assert.Equal(["up", "left", "main"], pressed);
    }

    [Fact]
    public void While_nothing_waits_for_an_answer_the_keys_steer_the_game()
    {
        Game.Stage.Show(new Match(Make("home", 20, 20)), Transition.None);
        Step(10);
        Press(Key.Left);
        Press(Key.Space);
        Press(Key.Enter);
        Assert.Empty(pressed);
        Press(Key.Tab);
        Press(Key.Enter);
        Assert.Equal(["home"], pressed);
    }

    [Fact]
    public void Arrows_find_their_way_into_a_popup_and_to_its_switches() // neither has a main button
    {
        var music = new Toggle { Id = "music", Align = Align.TopLeft, Margin = new(300, 300, 0, 0) };
        Game.Stage.Show(new Screen(Make("below", 20, 20).With(button => button.IsMain = true)), Transition.None);
        Step(10);
        // Chooses "below" before the popup covers it; that choice must not survive, or Enter would
        // press a button behind a modal view.
        Press(Key.Down);
        Game.Stage.Show(new Screen(new Panel { Touchable = true }, Make("close", 300, 200), music) { Modal = true }, Transition.None);
        // The notice lies on top but has nothing to choose, so the keys go on to the popup under
        // it.
        Game.Stage.Show(new Screen { Id = "a notice" }, Transition.None);
        Step(10);
        // One press takes the choice into the popup and the next takes it down to the switch,
        // which lies 100 below "close".
        Press(Key.Down);
        Press(Key.Down);
        Press(Key.Enter);
        Assert.True(music.IsOn);
        Assert.Empty(pressed);
    }

    [Fact]
    public void A_list_follows_the_choice_to_its_end_and_back()
    {
        // Twelve rows of 60 with gaps of 10 make 830, while the view shows 260, so the list has to
        // scroll along with the choice.
        var rows = Enumerable.Range(0, 12).Select(i => new Button(() => pressed.Add($"{i}")) { Height = 60, Width = 300 });
        Game.Stage.Show(new Screen(new ScrollView
        {
            Height = 260, Width = 320, Align = Align.Top, Content = new Column { Gap = 10, Children = [.. rows] },
        }, Make("below", 20, 600)), Transition.None);
        Step(10);
        // The first Down chooses row 0, so twelve end at row 11 and one more leaves the list. On
        // the way back the first Up enters at 11 and the twelfth reaches 0.
        foreach (var (key, times) in new[] { (Key.Down, 12), (Key.Enter, 1), (Key.Down, 1), (Key.Enter, 1), (Key.Up, 12), (Key.Enter, 1) })
            for (int i = 0; i < times; i++)
            {
                Press(key);
                Step(12);
            }
        Assert.Equal(["11", "below", "0"], pressed);
    }

    [Fact]
    public void The_choice_outlasts_a_list_that_is_made_anew()
    {
        var list = new Column { Align = Align.Top };
        // A press replaces all buttons while its own handler still runs. The new ones have the
        // same ids, by which the choice can be found again: after "1" one Down leads to "2".
        void Fill() => list.Children = [.. Enumerable.Range(0, 3).Select(i => new Button(() => { pressed.Add($"{i}"); Fill(); }) { Id = $"{i}", Height = 60, Width = 300 })];
        Fill();
        Game.Stage.Show(new Screen(list), Transition.None);
        Step(10);
        foreach (var key in new[] { Key.Down, Key.Down, Key.Enter, Key.Down, Key.Enter })
        {
            Press(key);
            Game.Stage.Draw(new(new SkiaSharp.SKBitmap(54, 96)));
        }
        Assert.Equal(["1", "2"], pressed);
    }
}
