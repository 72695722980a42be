/*
 * Checks what a player sees and touches: the order of views, taps and drags, painting, text layout
 * and the memory a frame costs. A test puts views on Game.Stage, mostly through Show, sends
 * fingers through Tap or Game.Input, and lets Step take them up. Results come from counters in
 * callbacks, from the order of ids in OnScreen, from what the elements report about themselves, or
 * from the pixels of a painted picture. The points fit a picture of 540 by 960, whose middle is
 * 270, 480.
 */
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Engine;

public sealed class InterfaceTests : GameTest
{
    /// <summary>
    /// Show gives the same id to the view and to its panel, which is why paths in the log name it
    /// twice, as in stage/screen/screen/map.
    /// </summary>
    sealed class Sheet(string id, params Element[] content) : View
    {
        protected override Element Build() => new Panel { Id = id, Children = content };
    }

    sealed class Broken : View
    {
        protected override Element Build() => throw new InvalidOperationException("no such picture");
    }

    /// <summary>
    /// Without a transition the view is there at once, so a test can tap it or read its place
    /// straight away. It is returned because many tests change it while it is open.
    /// </summary>
    Sheet Show(string id, SortingLayer layer = SortingLayer.Default, int order = 0, bool modal = false, params Element[] content)
    {
        var sheet = new Sheet(id, content) { Id = id, Layer = layer, Order = order, Modal = modal };
        Game.Stage.Show(sheet, Transition.None);
        return sheet;
    }

    /// <summary>
    /// Runs from the lowest view to the topmost, so the last word is what lies in front.
    /// </summary>
    string OnScreen => string.Join(" ", Game.Stage.Views.Select(view => view.Id));

    /// <summary>
    /// Press and release come before the one step, so the whole tap happens within a single frame;
    /// the counts of steps in the tests include this one.
    /// </summary>
    void Tap(SKPoint at, int finger = 0)
    {
        Game.Input.Press(finger, at);
        Game.Input.Release(finger, at);
        Step();
    }

    [Fact]
    public void Loaders_and_errors_stay_above_whatever_is_shown_later()
    {
        // The views are shown nearly in reverse of the order expected: the layer decides first,
        // then Order within the layer, and only then the time of showing.
        Show("error", SortingLayer.Overlay, View.Topmost, modal: true);
        Show("loader", SortingLayer.Overlay, View.Topmost - 1);
        var late = Show("popup", SortingLayer.Overlay);
        Show("screen");
        Show("backdrop", SortingLayer.Background);
        Assert.Equal("backdrop screen popup loader error", OnScreen);

        int taps = 0;
        // The popup now equals the loader, yet stays beneath it although it was shown later: a
        // view that rises to an order already taken goes under the one that has it. The same
        // happens with the error below.
        late.Order = View.Topmost - 1; // an open view may rise
        Assert.Equal("backdrop screen popup loader error", OnScreen);
        late.Order = View.Topmost;
        Assert.Equal("backdrop screen loader popup error", OnScreen);
        Show("button", SortingLayer.Overlay, content: new TapArea(() => taps++));
        Tap(new(270, 480));
        Assert.Equal(0, taps); // the error's shade covers it
    }

    [Fact]
    public void A_picture_that_is_kept_outlives_the_one_it_was_made_of()
    {
        using var surface = SKSurface.Create(new SKImageInfo(2, 2));
        surface.Canvas.Clear(SKColors.Red);
        var seen = surface.Snapshot();
        var kept = new ProcessorPainter(Game.Stage).Keep(seen, 4, 4);
        // The source goes before the copy is read. A disposed image has a handle of zero, so the
        // next check fails if both were the same object.
        seen.Dispose();
        Assert.NotEqual(0, kept.Handle);
        using var pixels = SKBitmap.FromImage(kept);
        // The pixel 3, 3 exists only in the enlarged picture, as the source is 2 by 2.
        Assert.Equal(SKColors.Red, pixels.GetPixel(3, 3));
    }

    [Theory]
    [InlineData(0, 0), InlineData(0.5f, 1), InlineData(1, 2)]
    public void A_picture_in_a_narrow_place_shows_the_part_that_counts(float cropX, int part)
    {
        SKColor[] parts = [SKColors.Red, SKColors.Lime, SKColors.Blue];
        using var surface = SKSurface.Create(new SKImageInfo(300, 100));
        for (int i = 0; i < parts.Length; i++) surface.Canvas.DrawRect(100 * i, 0, 100, 100, new SKPaint { Color = parts[i] });
        // The picture is 300 by 100 and its place 100 by 100, so Cover leaves 200 to cut. CropX
        // says how much of that goes on the left: 0 starts at red, 0.5 at 100 with lime, 1 at 200
        // with blue.
        Show("poster", content: new Image(surface.Snapshot()) { Fit = Fit.Cover, CropX = cropX, Width = 100, Height = 100, Align = Align.TopLeft });
        using var seen = SKBitmap.FromImage(Game.Platform.Shot());
        Assert.Equal(parts[part], seen.GetPixel(50, 50));
    }

    [Fact]
    public void A_group_that_is_switched_off_answers_nothing_and_lets_nothing_through()
    {
        var taps = new List<string>();
        Show("behind", content: new TapArea(() => taps.Add("behind")));
        var front = Show("front", content: new TapArea(() => taps.Add("front")));
        var at = new SKPoint(100, 100);
        Tap(at);
        // The press lands while the view still answers and the release when it doesn't, so this
        // tap counts for nobody. The whole tap after it is swallowed too, and "behind" hears
        // nothing.
        Game.Input.Press(0, at);
        Step();
        front.Interactable = false; // with the finger still down
        Game.Input.Release(0, at);
        Tap(at);
        Assert.Equal(["front"], taps);
        // Vanishing differs from being switched off: once the view has faded, in five steps of 0.1
        // seconds, the finger reaches what lies behind.
        front.Vanish();
        Step(5);
        Tap(at);
        front.Interactable = true;
        front.Appear();
        Step(5);
        Tap(at);
        Assert.Equal(["front", "behind", "front"], taps);
    }

    [Fact]
    public void One_finger_steers_while_another_taps()
    {
        int taps = 0;
        float pulled = 0;
        Show("hud", content: [
            new DragArea { Width = 200, Height = 200, Align = Align.TopLeft, OnMove = by => pulled += by.X },
            new TapArea(() => taps++) { Width = 200, Height = 200, Align = Align.BottomRight }]);
        Game.Input.Press(0, new(100, 100));
        Game.Input.Press(1, new(500, 900));
        Game.Input.Press(2, new(110, 100)); // the area listens to its first finger alone
        // This one lands between the two areas, so it is the only finger that isn't on the
        // interface.
        Game.Input.Press(3, new(270, 480));
        Step();
        Assert.Equal([true, true, true, false], Game.Input.Fingers.Select(finger => finger.IsOnInterface));
        // Finger 0 moves twice within one step, by 50 and then by 10, and both parts must add up
        // to 60. The 290 that finger 2 travels in the same area stay out of the sum.
        Game.Input.Move(0, new(150, 100));
        Game.Input.Move(2, new(400, 100));
        Game.Input.Release(1, new(500, 900));
        Game.Input.Move(0, new(160, 100));
        Step();
        Assert.Equal((1, 60f), (taps, pulled));
    }

    [Fact]
    public void A_second_press_on_a_closing_view_does_nothing()
    {
        int closed = 0, behind = 0;
        Show("behind", content: new TapArea(() => behind++));
        Sheet popup = null!;
        popup = Show("popup", modal: true);
        // Set only after showing, so the popup opens at once but takes time to leave. The second
        // tap must find it still closing.
        popup.Transition = Transition.Pop;
        popup.OnBack = () => { closed++; Game.Stage.Hide(popup); };
        // The taps hit the shade of the modal view, which calls OnBack. The first starts the
        // closing; the second neither closes again nor falls through to "behind".
        for (int i = 0; i < 2; i++) Tap(new(20, 20));
        Assert.Equal((1, 0), (closed, behind));
        Game.Stage.Show(popup); // again, while it still leaves
        Step(10);
        Assert.Equal("behind popup", OnScreen);
        Assert.Throws<InvalidOperationException>(() => Game.Stage.Show(popup)); // and is not harmed by a third time
        Tap(new(20, 20));
        Assert.Equal(2, closed);
        // After a second the popup is gone and its shade with it, so the next tap reaches "behind"
        // for the first time.
        Step(10);
        Tap(new(20, 20));
        Assert.Equal(1, behind);
    }

    [Fact]
    public void What_fails_in_the_interface_is_named_and_harms_nothing_else()
    {
        int taps = 0, steps = 0;
        Show("screen", content: [
            new Drawing((_, _) => throw new InvalidOperationException("no brush")) { Id = "map" },
            new TapArea(() => { taps++; throw new InvalidOperationException("no offer"); }) { Id = "buy" }]);
        // A motion that throws is stopped and logged once, though three more steps follow. The one
        // beside it returns true to go on and is counted 4 times: three steps and the one within
        // Tap.
        Game.Stage.Find("map")!.EveryFrame("turn", _ => throw new InvalidOperationException("no angle"));
        Game.Stage.Find("buy")!.EveryFrame("count", _ => ++steps > 0);
        // A failure while building goes to the caller of Show and not to the log, so the list
        // below has no line for it.
        Assert.Throws<InvalidOperationException>(() => Game.Stage.Show(new Broken { Modal = true }));
        Step(3);
        Tap(new(100, 100));
        Game.Platform.Shot().Dispose();
        Assert.Equal((1, 4), (taps, steps));
        Assert.Equal("screen", OnScreen); // and no shade is left of what couldn't be built
        Assert.Equal(["stage/screen/screen/map stopped its motion 'turn'", "stage/screen/screen/buy failed to answer a finger", "stage/screen/screen/map can't be painted"],
            Logged);
    }

    [Fact]
    public void Words_follow_the_language_until_another_text_is_set()
    {
        // The label keeps the key and its argument rather than the finished text, so the 3 can
        // move from the end to the front when the language changes.
        var left = new Label(new Term("LEFT", 3), Theme.Body);
        var renamed = new Label("PLAY", Theme.Body) { Term = "PLAY" };
        Show("screen", content: [new PrimaryButton("PLAY") { Id = "play" }, new TitlePlate("Mere {1}"), left, renamed]);
        // Takes the first quoted text of each line in the stage's description, in the order of the
        // elements.
        string Said() => string.Join(", ", Game.Stage.Describe().Split('\n').Where(line => line.Contains('"')).Select(line => line.Split('"')[1]));
        Game.Stage.Translate = key => key switch { "PLAY" => "Los!", "LEFT" => "noch {0}", _ => key };
        // "Mere {1}" is no known key and comes back as it is; its braces are not filled, as no
        // argument belongs to it.
        Assert.Equal("Los!, Mere {1}, noch 3, Los!", Said());
        // Setting the text cuts the tie to the term even when the words are the same, so this
        // label stays PLAY while the button turns to "Go!".
        renamed.Text = "PLAY";
        Game.Stage.Translate = key => key switch { "PLAY" => "Go!", "LEFT" => "{0} left", _ => key };
        Assert.Equal("Go!, Mere {1}, 3 left, PLAY", Said());
    }

    [Fact]
    public void A_long_text_is_shown_page_by_page()
    {
        // Paints a label alone on the stage, from the given line on if that isn't the first. The
        // view is hidden and stepped away before returning, or it would show in the next picture.
        SKBitmap Draw(string text, int firstLine)
        {
            var label = new Label(text, Theme.Body) { Wrap = true, Width = 200, Height = 200, Align = Align.TopLeft };
            var view = Show("page", content: label);
            if (firstLine > 0) (label.FirstVisible, label.VisibleCount) = label.LettersOfLines[firstLine];
            var picture = SKBitmap.FromImage(Game.Platform.Shot());
            Game.Stage.Hide(view);
            Step(3);
            return picture;
        }
        using var second = Draw("one\ntwo <b>b</b>\nthree", 1);
        using var alone = Draw("two <b>b</b>", 0);
        // The pictures are equal only if the second line moves up to the top and keeps its bold
        // letters; at its old place it would lie one line lower.
        Assert.Equal(alone.Bytes, second.Bytes);
    }

    /// <summary>In a label that has room for nothing, a line ends wherever it may.</summary>
    [Theory]
    [InlineData("「大鱼」很好。|a", "「大|鱼」|很|好。|"), InlineData("リールを巻く！|a", "リー|ル|を|巻|く！|"), InlineData("ปลาใหญ่|a", "ปลา|ใหญ่|"), InlineData("Angel\u200Bhaken|a", "Angel|haken|"),
        InlineData("one-two|a", "one-two|")]
    public void Languages_without_spaces_have_their_lines(string text, string lines)
    {
        var label = new Label(text.Replace('|', '\n'), Theme.Body) { Wrap = true, Width = 1, Height = 400, Align = Align.TopLeft };
        Show("lines", content: label);
        // Line breaks and zero-width spaces are not counted as letters, so they must go before
        // First and Count can be used as places in the text.
        string letters = text.Replace("\u200B", "").Replace("|", "");
        // The last line, the "a" after the forced break, is left out of the comparison.
        Assert.Equal(lines, string.Concat(label.LettersOfLines.SkipLast(1).Select(line => letters.Substring(line.First, line.Count) + "|")));
    }

    [Fact]
    public void Steps_shift_each_child_or_line_further_than_the_one_before()
    {
        Panel[] Boxes(int count) => [.. Enumerable.Range(0, count).Select(_ => new Panel { Width = 100, Height = 40 })];
        var row = Boxes(3);
        var flow = Boxes(4);
        Show("steps", content: [
            new Row { Children = row, Stagger = 10, Align = Align.TopLeft },
            new Flow { Children = flow, Stagger = 25, Width = 225, Align = Align.TopLeft }]);
        Assert.Equal([0, 10, 20], row.Select(box => box.Frame.Top));
        // Two boxes of 100 fit into 225 and a third doesn't, so the flow breaks after two. The
        // second line lies 40 lower and is shifted by 25, which fills the width exactly.
        Assert.Equal([(0, 0), (100, 0), (25, 40), (125, 40)], flow.Select(box => ((int)box.Frame.Left, (int)box.Frame.Top)));
    }

    [Fact]
    public void A_view_that_still_fades_out_does_not_paint_what_its_camera_has_seen()
    {
        static SKImage Plain(SKColor color)
        {
            using var surface = SKSurface.Create(new SKImageInfo(20, 20));
            surface.Canvas.Clear(color);
            return surface.Snapshot();
        }
        using var window = SKSurface.Create(new SKImageInfo(540, 960));
        SKColor Middle()
        {
            Step();
            Game.Stage.Draw(window.Canvas);
            using var picture = SKBitmap.FromImage(window.Snapshot());
            return picture.GetPixel(270, 480);
        }
        using var still = Plain(SKColors.Blue);
        var camera = Game.Scenes.Lasting.Add(new CameraPicture(20, 20));
        Show("shop", content: new PictureOf(camera) { Still = still });
        Assert.Equal(SKColors.Blue, Middle()); // nothing seen yet
        // The red picture is disposed when the block ends, so End has to come first; a view that
        // went on painting it would use a picture that is gone.
        using (camera.Current = Plain(SKColors.Red))
        {
            Assert.Equal(SKColors.Red, Middle());
            camera.End();
        }
        Assert.Equal(SKColors.Blue, Middle());
    }

    [Fact]
    public void What_moves_costs_no_memory()
    {
        Show("hud", content: [
            new Chip("fish-fill", "Big one!"),
            new Image("coin", 40) { Align = Align.Bottom }.With(coin => coin.Pulse()),
            new Label("Pull!", Theme.Display) { Align = Align.Center }.With(label => label.Animate("drift", 2, t => label.Offset = new(0, t * 90)).Repeat(backAndForth: true))]);
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        void Play(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                Step(seconds: 1 / 60.0);
                Game.Stage.Draw(surface.Canvas);
            }
        }
        // Two seconds go by uncounted, so that what is made once and then kept doesn't weigh on
        // the measurement.
        Play(120);
        // The smallest of three runs counts: one run of 300 frames without any allocation is
        // enough. Only this thread is measured, so stepping and drawing have to happen on it.
        Assert.Equal(0, Enumerable.Range(0, 3).Min(_ => // the runtime takes some now and then for itself
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Play(300);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }
}
