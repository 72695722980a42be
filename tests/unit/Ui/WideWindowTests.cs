/*
 * Presses, draws and resizes a stage in windows of many shapes and checks what happens beside it,
 * at the window's edges and when the layout changes. The constructor gives each test a fresh stage
 * in a 1920 by 1080 window. A test then adds one or more of the nested views, whose buttons report
 * into pressed, and compares that list, the elements' StageBounds or the drawn pixels. Bounds and
 * presses are in stage units, and FromPixels turns window pixels into them, so the left edge of a
 * wide window has a negative x.
 */
using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Ui;

/// <summary>A window wider than the stage.</summary>
public sealed class WideWindowTests : IDisposable
{
    readonly Stage stage = new();
    readonly List<string> pressed = [];

    public WideWindowTests() => stage.Resize(1920, 1080);

    public void Dispose() => stage.Dispose();

    /// <summary>A map that is wider than the stage, with a pin far to the right of it.</summary>
    sealed class Map(Action onPin) : View
    {
        protected override Element Build() => new Panel
        {
            Skin = new() { Fill = Theme.Sky },
            Child = new Panel
            {
                Width = 1600, Align = Align.TopLeft,
                Child = new Button(onPin) { Width = 60, Height = 60, Align = Align.TopLeft, Margin = new(700, 400, 0, 0), Skin = new() { Fill = Theme.Red } },
            },
        };
    }

    sealed class Question : View
    {
        protected override Element Build() => new Panel { Width = 300, Height = 200, Align = Align.Center, Blocks = true };
    }

    /// <summary>A button at each side, and one in the middle.</summary>
    sealed class Menu(Action<string> press) : View
    {
        /// <summary>
        /// Lets the left and right buttons stand at the edges of the window, not at those of the
        /// stage.
        /// </summary>
        public override bool FillsWindow => true;

        protected override Element Build() => new Panel { Children = [Button("left", Align.TopLeft), Button("play", Align.Bottom), Button("right", Align.TopRight)] };

        Button Button(string id, Align align) => new(() => press(id)) { Id = id, Align = align, Width = 80, Height = 80, IsMain = id == "play" };
    }

    /// <summary>A meter that goes to the corner when there is room.</summary>
    sealed class Fight : View
    {
        public override bool FillsWindow => true;

        /// <summary>
        /// The alignment is bound rather than set once, so the meter can move when the window
        /// changes without the view being added again.
        /// </summary>
        protected override Element Build() => new Panel
        {
            Child = new Panel { Id = "meter", Width = 80, Height = 80 }.Bind(meter => meter.Align = Stage!.IsWide ? Align.BottomRight : Align.Bottom),
        };
    }

    /// <summary>A list and the chosen thing, with another view inside, as most great screens are.</summary>
    sealed class Shop(Action<string> press) : View
    {
        public override bool FillsWindow => true;

        protected override Element Build() => new ScreenFrame("Shop", () => press("back"), () => press("home"))
        {
            Money = [("coin", 100)], Content = [Button("tab"), new Spread(new Shelf(press) { Grow = 1 }, new Column { Children = [Button("name"), Button("buy")] })],
        };

        Button Button(string id) => new(() => press(id)) { Id = id, Height = 60 };
    }

    sealed class Shelf(Action<string> press) : View
    {
        /// <summary>
        /// The alpha has no meaning of its own: 1 or 0.5 shows a test whether this inner view has
        /// heard of the wide layout.
        /// </summary>
        protected override Element Build() => new ScrollView
        {
            Id = "goods", Content = new Column { Children = [.. Enumerable.Range(0, 12).Select(i => new Button(() => press($"{i}")) { Id = $"{i}", Height = 100 })] },
        }.Bind(list => list.Alpha = HasWideRoom ? 1 : 0.5f);
    }

    sealed class Letter : View
    {
        readonly float height;
        readonly Action onRead;

        /// <summary>
        /// Modal is inherited and set here along with the fields that Build reads later.
        /// </summary>
        public Letter(float height, Action onRead) => (Modal, this.height, this.onRead) = (true, height, onRead);

        protected override Element Build() => new PopupFrame("Letter")
        {
            Id = "letter", Content = new Panel { Height = height }, Buttons = [new PrimaryButton("Read", onRead) { Id = "read" }],
        };
    }

    sealed class Party(bool fillsWindow) : View
    {
        public override bool FillsWindow => fillsWindow;

        protected override Element Build() => new Confetti();
    }

    /// <summary>As a full screen covers the stage.</summary>
    sealed class Cover : View
    {
        /// <summary>
        /// This view does not ask to fill the window, yet its blocking panel has to stop presses at
        /// the window's edge, too.
        /// </summary>
        protected override Element Build() => new Panel { Blocks = true };
    }

    /// <summary>
    /// Middle of the Map's button: 700 + 60 / 2 and 400 + 60 / 2.
    /// </summary>
    static readonly SKPoint Pin = new(730, 430);

    void Press() => Press(Pin);

    void Press(SKPoint at)
    {
        stage.Press(0, at);
        stage.Release(0, at);
    }

    /// <summary>
    /// Aims at the middle of where the element stands on the stage now, so enlarging or moving it
    /// is taken into account.
    /// </summary>
    void Press(Element element) => Press(new SKPoint(element.StageBounds.MidX, element.StageBounds.MidY));

    [Fact]
    public void What_is_beside_the_stage_is_seen_and_can_be_pressed()
    {
        stage.Add(new Map(() => pressed.Add("pin")));
        using var window = SKSurface.Create(new SKImageInfo(1920, 1080));
        stage.Draw(window.Canvas);
        using var picture = SKBitmap.FromImage(window.Snapshot());
        Assert.Equal(Theme.Sky, picture.GetPixel(20, 500));
        // The stage lies in the middle of the window, so x is counted from 960, half of 1920, and
        // scaled, while y is scaled from the top edge.
        Assert.Equal(Theme.Red, picture.GetPixel(960 + (int)((Pin.X - Stage.Width / 2) * stage.Scale), (int)(Pin.Y * stage.Scale)));
        Press();
        Assert.Equal(["pin"], pressed);
    }

    [Theory]
    [InlineData(1400, 840), InlineData(1366, 768), InlineData(1921, 1081)]
    public void A_shade_has_no_seams(int width, int height)
    {
        stage.Resize(width, height);
        stage.Add(new Question { Modal = true });
        stage.Step(1);
        using var window = SKSurface.Create(new SKImageInfo(width, height));
        window.Canvas.Clear(SKColors.White);
        stage.Draw(window.Canvas);
        using var picture = SKBitmap.FromImage(window.Snapshot());
        // One row near the bottom and one column near the left, both clear of the question in the
        // middle, may each hold a single colour; the white ground would show through a gap as a
        // second one.
        Assert.Single(Enumerable.Range(0, width).Select(x => picture.GetPixel(x, height - 20)).Distinct());
        Assert.Single(Enumerable.Range(0, height).Select(y => picture.GetPixel(20, y)).Distinct());
    }

    sealed class TapToGoOn(Action goOn) : View
    {
        protected override Element Build() => new TapArea(goOn);
    }

    [Fact]
    public void What_covers_the_stage_from_edge_to_edge_feels_a_press_beside_it()
    {
        stage.Add(new TapToGoOn(() => pressed.Add("on")));
        // The return value says whether the stage took the press.
        Assert.True(stage.Press(0, Pin), "the game would take it for its own");
        stage.Release(0, Pin);
        Assert.Equal(["on"], pressed);
    }

    [Fact]
    public void A_popup_covers_what_is_beside_the_stage()
    {
        stage.Add(new Map(() => pressed.Add("pin")));
        stage.Add(new Question { Modal = true });
        // The pin lies outside the question's own 300 by 200 panel, so it is Modal that must stop
        // the press.
        Press();
        Assert.Empty(pressed);
    }

    [Theory]
    [InlineData(540, 960, 300, 1), InlineData(1280, 720, 300, 1.2f), InlineData(1920, 1080, 690, 1.02f), InlineData(1920, 1080, 740, 1)]
    public void A_popup_is_as_large_as_the_sheet_behind_it_if_the_window_can_hold_it(int width, int height, float content, float larger)
    {
        stage.Resize(width, height);
        var letter = new Letter(content, () => pressed.Add("read"));
        stage.Add(letter);
        var frame = letter.Find("letter")!;
        // StageBounds holds the size as shown and Size the size as laid out, so their ratio is the
        // enlargement: 1.2 with room to spare, 1.02 when 690 of content nearly fills the window,
        // and 1 at 740.
        Assert.Equal(larger, frame.StageBounds.Width / frame.Size.Width, 0.01f);
        Assert.InRange(frame.StageBounds.Top, 0, stage.Height - frame.StageBounds.Height);
        Press(letter.Find("read")!);
        Assert.Equal(["read"], pressed);
    }

    [Theory]
    [InlineData(540, 960), InlineData(540, 1200), InlineData(800, 900), InlineData(1280, 720), InlineData(1920, 1080)]
    public void A_view_may_lie_over_the_whole_window(int width, int height)
    {
        stage.Resize(width, height);
        var menu = new Menu(pressed.Add);
        stage.Add(menu);
        SKRect Place(string id) => menu.Find(id)!.StageBounds;
        // The outer buttons stick to the window's edges, given in stage units, while play keeps to
        // the middle of the stage.
        Assert.Equal(stage.FromPixels(0, 0).X, Place("left").Left, 0.01f);
        Assert.Equal(stage.FromPixels(width, 0).X, Place("right").Right, 0.01f);
        Assert.Equal(Stage.Width / 2, Place("play").MidX, 0.01f);
        foreach (string id in (string[])["left", "play", "right"]) Press(menu.Find(id)!);
        Assert.Equal(["left", "play", "right"], pressed);
    }

    [Theory]
    [InlineData(540, 960), InlineData(1366, 768), InlineData(1920, 1080)]
    public void A_view_over_the_whole_window_is_painted_only_when_it_changes(int width, int height)
    {
        stage.Resize(width, height);
        stage.Add(new Shop(pressed.Add));
        using var window = SKSurface.Create(new SKImageInfo(width, height));
        stage.Draw(window.Canvas);
        // Proves that the count works: without this the low figure after the second draw would
        // mean little.
        Assert.True(stage.PaintedElements > 10);
        stage.Draw(window.Canvas);
        Assert.InRange(stage.PaintedElements, 0, 1); // the ground under all views
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void What_stands_at_the_windows_edge_can_be_pressed_unless_something_covers_it(bool isCovered)
    {
        var (menu, cover) = (new Menu(pressed.Add), new Cover());
        // Only the order of adding differs: the later view lies on top.
        if (!isCovered) stage.Add(cover);
        stage.Add(menu);
        if (isCovered) stage.Add(cover);
        Press(menu.Find("right")!);
        stage.Tap("left");
        stage.ChooseNext();
        stage.PressChosen();
        // Right comes from the press and the first left from Tap; ChooseNext then picks the first
        // button, left, and PressChosen gives the second one.
        Assert.Equal(isCovered ? [] : ["right", "left", "left"], pressed);
    }

    [Fact]
    public void What_has_another_place_in_a_wide_window_goes_there_when_the_window_changes()
    {
        var fight = new Fight();
        stage.Add(fight);
        foreach (var (width, height, isWide) in new[] { (1440, 900, true), (540, 960, false), (1280, 1024, true), (1000, 900, false), (1920, 1080, true) })
        {
            stage.Resize(width, height);
            stage.Layout();
            // 40 is half of the meter's width of 80, so its middle stands that far from the
            // window's right edge.
            Assert.Equal(isWide ? stage.FromPixels(width, 0).X - 40 : Stage.Width / 2, fight.Find("meter")!.StageBounds.MidX, 0.01f);
        }
    }

    [Fact]
    public void A_great_screen_lies_open_like_a_book_and_closes_again()
    {
        var shop = new Shop(pressed.Add);
        stage.Add(shop);
        SKRect Place(string id) => shop.Find(id)!.StageBounds;
        foreach (var (width, height, isWide) in new[] { (1600, 900, true), (540, 960, false), (1280, 1024, true), (1000, 900, false), (1280, 720, true) })
        {
            stage.Resize(width, height);
            stage.Layout();
            Assert.Equal(isWide, Place("buy").Left > Place("goods").Right);
            Assert.Equal(!isWide, Place("buy").Top > Place("goods").Bottom);
            // A button of 60 is enlarged by 1.2 in the wide layout, which gives 72.
            Assert.Equal(isWide ? 72 : 60, Place("buy").Height, 0.01f);
            Assert.Equal(isWide ? 1 : 0.5f, shop.Find("goods")!.Alpha); // a view inside hears of it, too
            var window = new SKRect(stage.FromPixels(0, 0).X, 0, stage.FromPixels(width, 0).X, stage.Height);
            foreach (string id in (string[])["back", "home", "tab", "goods", "buy"]) Assert.True(window.Contains(Place(id)), $"{id} in {width}x{height}");
            foreach (string id in (string[])["back", "home", "tab", "2", "buy"]) Press(shop.Find(id)!);
            Assert.Equal(["back", "home", "tab", "2", "buy"], pressed);
            // Each size starts with an empty list, or the presses of the last one would count
            // again.
            pressed.Clear();
        }
    }

    /// <summary>Its shelf is built anew for the other layout, where the goods stand otherwise.</summary>
    sealed class Shelves : View
    {
        public override bool FillsWindow => true;

        /// <summary>
        /// 80 goods make 20 rows of four or 40 rows of two. Counted from zero, number 40 opens row
        /// 10 or row 20, half way down in either, so the same share of the way shows the same
        /// goods.
        /// </summary>
        protected override Element Build() => new Panel().Switch(() => HasWideRoom, isWide => new ScrollView
        {
            Id = "goods", Content = new Grid { Columns = isWide ? 4 : 2, Children = [.. Enumerable.Range(0, 80).Select(i => new Panel { Id = $"{i}", Height = 100 })] },
        });
    }

    [Theory]
    [InlineData(0, "0"), InlineData(0.5f, "40"), InlineData(1, "79")]
    public void A_scrolled_list_shows_the_same_after_the_window_has_changed(float share, string seen)
    {
        var shelves = new Shelves();
        stage.Add(shelves);
        stage.Layout();
        var goods = (ScrollView)shelves.Find("goods")!;
        goods.ScrollTo(share * goods.End, seconds: 0);
        foreach (var (width, height) in new[] { (540, 960), (1280, 1024), (1000, 900), (1920, 1080) })
        {
            stage.Resize(width, height);
            stage.Layout();
            // Both are looked up again for each size, because the list may have been replaced by a
            // new one.
            Assert.True(shelves.Find("goods")!.StageBounds.IntersectsWith(shelves.Find(seen)!.StageBounds), $"{seen} is out of sight in {width}x{height}");
        }
    }

    [Fact]
    public void A_larger_list_stays_under_the_finger()
    {
        var shop = new Shop(pressed.Add);
        stage.Add(shop);
        stage.Layout();
        var third = shop.Find("3")!;
        var from = new SKPoint(third.StageBounds.MidX, third.StageBounds.MidY);
        stage.Press(0, from);
        // The first 20 only get the drag going; what is measured is the further 100.
        stage.Move(0, from + new SKPoint(0, -20));
        float before = third.StageBounds.MidY;
        stage.Move(0, from + new SKPoint(0, -120));
        // The row has to move by as much as the finger does in stage units; on a list enlarged by
        // 1.2, a scroll that was not converted would carry it 120.
        Assert.Equal(before - 100, third.StageBounds.MidY, 0.5f);
    }

    [Fact]
    public void Tab_reads_one_page_after_the_other()
    {
        stage.Add(new Shop(pressed.Add));
        for (int i = 0; i < 9; i++, stage.Step(1)) // the money tells something, too
        {
            stage.ChooseNext();
            stage.PressChosen();
        }
        // Nine stops but eight entries, since the stop at the money presses nothing.
        Assert.Equal(["back", "home", "tab", "0", "1", "2", "3", "4"], pressed);
        // From number 4 on the left page, a step to the right must land on the right page, on
        // either of its two buttons.
        stage.ChooseTowards(right: 1, down: 0);
        stage.PressChosen();
        Assert.Contains(pressed[^1], (string[])["name", "buy"]);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Confetti_rains_from_edge_to_edge(bool fillsWindow)
    {
        stage.Add(new Party(fillsWindow));
        using var window = SKSurface.Create(new SKImageInfo(1920, 1080));
        stage.Draw(window.Canvas);
        using var picture = SKBitmap.FromImage(window.Snapshot());
        // Three strips 200 pixels wide, at the left edge, in the middle and at the right edge; at
        // counts through a strip row by row, so 201 is x 1 in row 1.
        foreach (int left in (int[])[0, 860, 1720])
            Assert.Contains(Enumerable.Range(0, 200 * 1080), at => picture.GetPixel(left + at % 200, at / 200).Alpha > 0);
    }

    /// <summary>A lesson darkens the window but for a button at its edge.</summary>
    [Fact]
    public void What_a_lesson_lights_up_can_be_pressed()
    {
        var menu = new Menu(pressed.Add);
        stage.Add(menu);
        // The overlay lies over the menu and swallows presses except at its hole, so only right
        // gets through.
        stage.Add(new OverlayView { Data = new() { HoleType = HoleType.Square, HoleTargets = [menu.Find("right")!] } });
        foreach (string id in (string[])["left", "play", "right"]) Press(menu.Find(id)!);
        Assert.Equal(["right"], pressed);
    }
}
