/*
 * Puts views and labels on a stage and judges them by what comes out: measured bounds, drawn
 * pixels, texts, or the callbacks that a press sets off. Most tests build their elements, show
 * them without a transition, step the game so that layout has run, and only then read StageBounds
 * or press a point. Screen and Words wrap loose elements as views, and the test keeps its own
 * references to those elements to measure them afterwards. Where a property answers at once, as
 * with a price or visibility, no stage is used.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Tests.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Ui;

public sealed class WidgetTests : GameTest
{
    [Theory]
    [InlineData(0), InlineData(21), InlineData(39)]
    public void The_gear_in_use_is_in_sight_when_its_list_opens(int inUse)
    {
        // Exactly one of the forty lures is both selected and equipped. The first thirty go into
        // one list and the last ten into the other, so 0 and 21 test the first list and 39 the
        // very end of the second.
        ItemData[] lures = [.. Enumerable.Range(0, 40).Select(i => new ItemData($"lure{i}", "", 1, default) { IsSelected = i == inUse, IsEquipped = i == inUse })];
        var view = new InventoryGearListView();
        view.UpdateData(new(lures[..30], lures[30..], lures[inUse]) { Info = new("", default) });
        Game.Stage.Show(view, Transition.None);
        Step(10);
        var card = view.Find($"lure{inUse}");
        Assert.NotNull(card);
        // Contains asks for the whole card within the bounds of "items"; a card cut off at the
        // edge fails too.
        Assert.True(view.Find("items")!.StageBounds.Contains(card.StageBounds), "it lies outside the part that can be seen");
    }

    sealed class Screen(Element content) : View
    {
        protected override Element Build() => content;
    }

    /// <summary>
    /// A row sets the labels side by side, so that the widths of two texts can be compared within
    /// one layout.
    /// </summary>
    sealed class Words(params Label[] labels) : View
    {
        protected override Element Build() => new Row { Children = [.. labels] };
    }

    /// <summary>What a font lacks is drawn as a box, and all boxes are as wide.</summary>
    [Theory]
    [InlineData("Ш", "І"), InlineData("Ń", "Ł"), InlineData("Я\n·", "І\n·"), InlineData("Я ∑ Ω ♜", "І ∑ Ω ♜")]
    public void Titles_have_the_letters_of_other_languages(string wide, string narrow)
    {
        // Each pair differs only in its first letter, so any further signs add the same width to
        // both. Were that letter missing from the font, two equal boxes would give equal widths;
        // the margin of 2 keeps rounding from passing as a difference.
        Label[] labels = [new(Theme.Title) { Text = wide }, new(Theme.Title) { Text = narrow }];
        Game.Stage.Show(new Words(labels), Transition.None);
        Step();
        Assert.True(labels[0].StageBounds.Width > labels[1].StageBounds.Width + 2);
    }

    [Theory]
    [InlineData("Lake <link=x>Rod</link>", 0.9f), InlineData("אגם <link=x>חכה</link>", 0.1f), InlineData("Rod אגם <link=x>חכה</link> Lake", 0.4f),
        InlineData("אגם Rod <link=x>Lake</link> חכה", 0.6f)]
    public void Words_stand_in_the_order_in_which_their_script_is_read(string text, float place)
    {
        // The place is a fraction of the label's width, counted from the left. The first word sets
        // the direction of the line: in the third case the Hebrew pair swaps within a line read
        // from the left, which puts the link second of four, at 0.4. In the fourth the line runs
        // from the right but "Rod Lake" keeps its order, which puts the link third from the left,
        // at 0.6.
        string pressed = "";
        var label = new Label(text) { OnLink = link => pressed = link, Align = Align.TopLeft };
        Game.Stage.Show(new Words(label), Transition.None);
        Step();
        var at = new SkiaSharp.SKPoint(label.StageBounds.Left + place * label.StageBounds.Width, label.StageBounds.MidY);
        Game.Stage.Press(0, at);
        Game.Stage.Release(0, at);
        Assert.Equal("x", pressed);
    }

    [Theory]
    [InlineData("16ש", "<color=#ffffff>16</color>ש"), InlineData("ש1,250", "ש<color=#ffffff>1,250</color>")]
    public void A_number_in_a_word_that_runs_from_right_to_left_does_not(string time, string inParts)
    {
        // The tag gives the digits the white they already have, so it changes no colour and only
        // sets the number apart as a piece of its own. Equal bytes therefore mean that the
        // untagged number is drawn in the same order and place, comma included.
        Assert.Equal(Picture(inParts), Picture(time));

        static byte[] Picture(string text)
        {
            // Each picture gets a stage of its own, of fixed size, so two calls differ in nothing
            // but the text. Layout is called directly, as no game steps this stage.
            using var stage = new Stage();
            stage.Resize(540, 960);
            stage.Show(new Words(new Label(text, Theme.Body with { Color = SkiaSharp.SKColors.White })), Transition.None);
            stage.Layout();
            using var picture = new SkiaSharp.SKBitmap(540, 960);
            using var canvas = new SkiaSharp.SKCanvas(picture);
            stage.Draw(canvas);
            return picture.Bytes;
        }
    }

    [Theory]
    [InlineData("<color=lagoon>Hello</color>"), InlineData("<size=large>Hello</size>"), InlineData("<size=-9%>Hello"), InlineData("</b>Hello<"),
        InlineData("<sprite name=../nothing>Hello")]
    public void A_slip_in_a_tag_costs_no_more_than_the_tag(string text)
    {
        Label[] labels = [new(text), new("Hello")];
        Game.Stage.Show(new Words(labels), Transition.None);
        Step(2);
        // The plain label is the measure. A broken tag may stay visible and make the text wider,
        // but a narrower one would have lost letters of "Hello" or shrunk them.
        Assert.True(labels[0].StageBounds.Width >= labels[1].StageBounds.Width);
    }

    /// <summary>Once its end was looked for letter by letter, which took minutes.</summary>
    [Fact]
    public void A_word_may_be_as_long_as_it_likes()
    {
        var word = new Label(new string('W', 200_000));
        Game.Stage.Show(new Words([word]), Transition.None);
        Step();
        // Without a space there is nowhere to break, yet the width must stay within the stage. The
        // time taken is not asserted; a slow search shows only in how long the test runs.
        Assert.InRange(word.StageBounds.Width, 1, Stage.Width);
    }

    [Fact]
    public void No_word_is_left_alone_below_centred_lines()
    {
        var label = new Label("The jury sits in the front row. With umbrellas.") { Wrap = true, Width = 380, Align = Align.Top };
        Game.Stage.Show(new Words(label), Transition.None);
        Step();
        // Spaces are not counted: "The jury sits in the front" has 21 letters and "row. With
        // umbrellas." has 18, full stops included. With "umbrellas." left alone the last count
        // would be 10.
        Assert.Equal([21, 18], label.LettersOfLines.Select(line => line.Count));
    }

    /// <summary>Numbers below names stand in one line, though some names have to shrink.</summary>
    [Fact]
    public void A_name_that_shrinks_takes_as_much_room_as_its_neighbour()
    {
        Label[] names = [new("Smallmouth Bass") { MaxWidth = 110 }, new("Perch") { MaxWidth = 110 }];
        Game.Stage.Show(new Words(names), Transition.None);
        Step();
        Assert.Equal(names[1].Size.Height, names[0].Size.Height);
    }

    /// <summary>Another finger may have taken away what it was for.</summary>
    [Fact]
    public void A_button_that_goes_while_it_is_held_is_not_pressed()
    {
        int pressed = 0;
        var button = new PrimaryButton("Pack", () => pressed++) { Width = 200, Height = 100 };
        Game.Stage.Show(new Screen(button), Transition.None);
        Step(10);
        var (x, y) = (button.StageBounds.MidX, button.StageBounds.MidY);
        // The first round leaves the button in place and must count, which proves that the point
        // hits it. The second hides it between press and release and must add nothing, so the
        // total is 1. The order matters, since the button stays hidden after the second round.
        foreach (bool stays in (bool[])[true, false])
        {
            Game.Stage.Press(0, new(x, y));
            button.Visible = stays;
            Game.Stage.Release(0, new(x, y));
        }
        Assert.Equal(1, pressed);
    }

    /// <summary>Another part of the shop may open while a finger is on the last card, and while the list still leads there.</summary>
    [Fact]
    public void A_list_that_gets_shorter_has_forgotten_at_once_what_is_gone()
    {
        ProductData[] goods = [.. Enumerable.Range(0, 4).Select(i => new ProductData($"rod{i}", "", default, []))];
        List<string> pressed = [];
        var list = new ListView<ProductData, ProductCard> { Columns = 2, RowHeight = 200, Items = goods, Prepare = card => card.OnTap = product => pressed.Add(product.Id) };
        Game.Stage.Show(new Screen(list), Transition.None);
        Step(10);
        var last = list.Find("rod3")!.StageBounds;
        // With 3 the pressed card, the fourth, is gone before the release and nothing may be
        // reported; with 4 it is still there and "rod3" is reported once. No step runs in between,
        // so the list has to act on its new items at once.
        foreach (int count in (int[])[3, 4])
        {
            list.Items = goods;
            Game.Stage.Press(0, new(last.MidX, last.MidY));
            list.Items = goods[..count];
            // In the round with three items this index lies past the end, and the call has to bear
            // that.
            list.ScrollToItem(3);
            Game.Stage.Release(0, new(last.MidX, last.MidY));
        }
        Assert.Equal(["rod3"], pressed);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void What_somebody_else_has_withheld_looks_afterwards_as_its_screen_wants_it(bool wanted)
    {
        var button = new PrimaryButton("Release") { IsWithheld = true };
        // Set while the button is withheld, the wish must not show yet, but must be remembered:
        // Visible reads false until IsWithheld is lifted, then gives back what was set here.
        button.Visible = wanted;
        Assert.False(button.Visible);
        button.IsWithheld = false;
        Assert.Equal(wanted, button.Visible);
    }

    [Theory]
    [InlineData(DialoguePosition.Up, true), InlineData(DialoguePosition.Down, false)]
    public void A_toast_covers_no_words(DialoguePosition position, bool isBeneath)
    {
        var talk = new DialogueView { Data = new("Barnaby", null!, "Your lure hums.") { Template = TemplateType.Small, Position = position } };
        Game.Stage.Show(talk, Transition.None);
        Step();
        // The words are laid out before the toast comes, so it has a place to keep clear of.
        Toast.Show(Game.Stage, "No way back from here");
        Step();
        var toast = Game.Stage.Views.OfType<Toast>().Single().Find("line")!.StageBounds;
        Assert.False(toast.IntersectsWith(talk.Words));
        // No overlap alone would allow either side; this settles that the toast goes below words
        // at the top and above words at the bottom.
        Assert.Equal(isBeneath, toast.Top > talk.Words.Bottom);
    }

    /// <summary>A bubble lies over the screen that it speaks of.</summary>
    [Fact]
    public void Words_hide_neither_the_name_of_a_catch_nor_what_is_to_be_done()
    {
        var juno = new DialogueViewData("Juno", null!, "Ooh, a bass! Mine was bigger, but it had an appointment.") { Position = DialoguePosition.Up };
        foreach (var (view, hidden, words) in new (View, string, DialogueViewData)[]
        {
            (new ResultsView
            {
                Data = new("Great catch!", true, "Spotted Bass", default) { HasSlots = false },
            }, "name", juno with { Template = TemplateType.Small, IsBelowCatch = true }),
            (new FTUEobjectivePopupView { Data = new("", [new("Hold until the ring closes", 0, 1)]) }, "tasks", juno with { Template = TemplateType.Reinforcement }),
        })
        {
            var talk = new DialogueView { Data = words };
            Game.Stage.Show(view, Transition.None);
            // Shown after the view, so that the bubble lies on top and could really cover the
            // named element.
            Game.Stage.Show(talk, Transition.None);
            Step(30);
            Assert.False(view.Find(hidden)!.StageBounds.IntersectsWith(talk.Words), $"{view.Find(hidden)!.StageBounds} {talk.Words}");
            // Both go before the next case, which is to be measured without them.
            Game.Stage.Hide(view);
            Game.Stage.Hide(talk);
        }
    }

    [Fact]
    public void A_long_word_before_a_price_shrinks_and_not_the_price()
    {
        // Width and cost are the same, so only the word can make the prices differ.
        var buttons = Array.ConvertAll((string[])["Buy", "Weiterkämpfen mit aller Kraft"], word => new PrimaryButton(word) { Width = 300, Cost = new("coin", 12345) });
        foreach (var button in buttons) Game.Stage.Show(new Screen(button), Transition.None);
        Step();
        Assert.Equal(WidthOfPrice(buttons[0]), WidthOfPrice(buttons[1]), 0.1f);

        static float WidthOfPrice(Button button) => button.Find("price")!.StageBounds.Width;
    }

    [Fact]
    public void A_number_stays_whole_behind_a_word_that_is_empty()
    {
        Label alone = new("55"), behind = new("55");
        Game.Stage.Show(new Screen(new Row { Align = Align.Center, Children = [alone] }), Transition.None);
        Game.Stage.Show(new Screen(new Row { Align = Align.Center, Gap = 8, Children = [new Label(""), behind] }), Transition.None);
        Step();
        // Neither the empty label nor the gap of 8 before the number may take width from it.
        Assert.Equal(alone.StageBounds.Width, behind.StageBounds.Width);
    }

    /// <summary>Who reads the number must also see that he can't pay, on whatever kind of button.</summary>
    [Fact]
    public void A_button_shows_its_price_and_whether_the_player_has_enough()
    {
        var button = new PrimaryButton("Travel") { Cost = new("admission-tickets", 1_200) };
        // Kept from before the cost changes, to compare with the skin of a button that can't be
        // paid for.
        var rich = button.Skin;
        Assert.Equal("1,200", ((Label)((IconAmount)button.Find("price")!).Children[1]!).Text);
        button.Cost = new("admission-tickets", 1_200) { CanPay = false };
        Assert.NotEqual(rich, button.Skin);
        button.Cost = null;
        // Without a cost the price is hidden but not removed, as Find still has to return it.
        Assert.False(button.Find("price")!.Visible);
    }

    /// <summary>Paying may already have taken the money, and the button another colour.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void While_a_price_is_being_paid_the_turning_ring_is_seen(bool canPay)
    {
        var button = new PriceButton(new("coin", 1_200) { CanPay = canPay }) { Width = 300, IsBusy = true };
        Game.Stage.Show(new Screen(button), Transition.None);
        Step();
        using var shot = Game.Platform.Shot();
        using var picture = SkiaSharp.SKBitmap.FromImage(shot);
        // Takes 38 pixels in a row across the middle of the button, from -19 to 18. A plain face
        // would be almost equally light throughout, while the ring crossing it gives a spread;
        // lightness runs from 0 to 100. Stage coordinates serve as pixel coordinates here, so the
        // shot must have the stage's scale.
        float[] light = [.. Enumerable.Range(-19, 38).Select(x => LightAt(button.StageBounds.MidX + x, button.StageBounds.MidY))];
        Assert.True(light.Max() - light.Min() > 30, $"all is {light.Min()} to {light.Max()} light");

        float LightAt(float x, float y)
        {
            picture.GetPixel((int)x, (int)y).ToHsl(out _, out _, out float light);
            return light;
        }
    }
}
