/*
 * Shows the reel fight from a FightScreenData record: the distance, the line's tension, the reel
 * and a call to the player. Build lays out the elements and binds most of them to Data, while
 * Updated handles what needs a memory or a motion: the turning handle, the shaking bar, the metres
 * and the pop of a new call. RodMarks stands apart from the record; it reads the green area and
 * the grid itself and repaints each frame.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.Runtime.Screens;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <param name="Distance">0 landed, 1 gone</param>
/// <param name="Line">how tight it is: at 1 it breaks</param>
/// <param name="Call">what the player is told to do</param>
sealed record FightScreenData(FishCardData Fish, float Distance, int Metres, DistanceState Far, float Line, TensionState Tension,
    bool Reels, int Combo, string Call);

/// <summary>The fight. Everything that matters lies in one column under the fish: what to do, how tight the line is, the reel.</summary>
sealed class FightScreen(GreenArea area, FishActionController grid, Func<Vector2, Vector2> onScreen) : View<FightScreenData>
{
    const float MeterWidth = 372, TensionWidth = 452, ReelSize = 168;

    static readonly Skin RestingReel = Theme.Glass with { Radius = ReelSize, Border = Theme.White.WithAlpha(150), BorderWidth = 6 };
    static readonly SKColor Warning = new(255, 122, 106), Praise = new(255, 225, 105);

    /// <summary>
    /// Build fills these, so Updated can use them only once the tree exists.
    /// </summary>
    Image handle = null!;
    Label call = null!, metres = null!;
    Panel tension = null!;
    string called = "";
    /// <summary>
    /// No count of zero or more equals -1, so the first Updated writes the metres label, which is
    /// created without a text.
    /// </summary>
    int shownMetres = -1;

    /// <summary>
    /// The expert marks are chosen while the tree is built, not bound: a later change of
    /// IsExpertModeActive neither adds nor removes them.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Touchable = false,
        Children =
        [
            area.IsExpertModeActive ? new RodMarks(area, grid, onScreen) : null,
            new SafeArea
            {
                Children =
                [
                    DistanceMeter(),
                    new FishPanel { Align = Align.TopRight, Margin = 14 }.Bind(panel => panel.Fish = Data.Fish),
                    new Slide
                    {
                        Align = Align.BottomBar, Margin = new(20, 0, 20, 22), Gap = Theme.Space.M, AlignItems = Align.Bottom,
                        Children =
                        [
                            call = new Label(Theme.Display.Sized(46)) { Id = "call" }
                                .Bind(label => (label.Text, label.Color) = (Data.Call == "" ? " " : Data.Call, CallColor)),
                            tension = TensionBar(),
                            Reel(),
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// The first match wins, so danger hides the rest: with Dangerous tension and a combo of 5 the
    /// call is in Warning, not Praise. The test on Far relies on the order of the enum's values,
    /// with Bad and those above it counting as bad.
    /// </summary>
    SKColor CallColor => Data switch
    {
        { Tension: TensionState.Dangerous } => Warning,
        { Far: >= DistanceState.Bad } => Theme.Amber,
        { Combo: > 2 } => Praise,
        _ => Theme.White,
    };

    /// <summary>The way home: the angler at one end, the fish on the line.</summary>
    Panel DistanceMeter() => new()
    {
        Id = "distance", Width = MeterWidth, Height = 76, Align = Align.TopLeft, Margin = 14, Skin = Theme.Glass,
        Children =
        [
            new ProgressBar { Height = 20, Margin = new(64, 14, 20, 0), Align = Align.MiddleBar }
                .Bind(bar => (bar.Value, bar.Color) = (Data.Distance, Data.Far switch
                {
                    DistanceState.Great => Theme.Gold,
                    DistanceState.Neutral => Theme.Leaf,
                    _ => Theme.Ember,
                })),
            new IconPlate("tackle-fishing-pole", 58, Theme.DarkButton with { Radius = 18, Lip = 0 }) { Align = Align.Left, Margin = new(8, 0, 0, 0) },
            new Image { Width = 80, Height = 54, Align = Align.Left, Margin = new(0, 14, 0, 0) }
                .Bind(fish => (fish.Source, fish.Offset) = (Data.Fish.Picture, new SKPoint(46 + Data.Distance * (MeterWidth - 140), 0))),
            metres = new Label(Theme.OnPicture.Sized(19)) { Id = "metres", Align = Align.TopRight, Margin = new(0, 7, 20, 0) },
        ],
    };

    /// <summary>The line, pulled at both ends. Where it turns red it will break.</summary>
    Panel TensionBar() => new()
    {
        Id = "tension", Width = TensionWidth + 20, Height = 50,
        Skin = Theme.Track with { Border = Theme.White, BorderWidth = 4, Shadow = Theme.Plate.Shadow },
        Children =
        [
            new Drawing(PaintRedEnds) { Margin = 8 },
            new Panel { Height = 34, Align = Align.Center }.Bind(fill =>
            {
                var color = Data.Tension switch
                {
                    TensionState.Low => Theme.Wave,
                    TensionState.Optimal => Theme.Leaf,
                    TensionState.High => Theme.Gold,
                    _ => Theme.Ember,
                };
                // The fill is centred, so it grows towards both ends. At 0 it is 34 wide, as wide
                // as it is high, which with radius 17 makes a circle; at 0.5 it is 34 + 213 = 247,
                // and at 1 it is 460 of the bar's 472.
                fill.Width = 34 + Data.Line * (TensionWidth - 26);
                fill.Skin = new Skin { Fill = color, Radius = 17, BorderWidth = 0, Gloss = Theme.White.WithAlpha(110) };
            }),
            new Label(Theme.OnPicture.Sized(19)) { Term = "UW_TENSION", Align = Align.Center },
        ],
    };

    static void PaintRedEnds(SKCanvas canvas, SKSize size)
    {
        // Clipping to half the height as radius gives the red the round ends of the bar; the
        // rectangle drawn below would otherwise show square corners.
        canvas.ClipRoundRect(new SKRoundRect(SKRect.Create(size), size.Height / 2), antialias: true);
        using var paint = new SKPaint { IsAntialias = true };
        SKColor dark = Theme.Red.WithAlpha(235), pale = Theme.Red.WithAlpha(110), none = Theme.Red.WithAlpha(0);
        // Stops that share a position make a hard edge. From each end the red fades from dark to
        // pale over a tenth of the width and then drops to nothing, so at a width of 400 the outer
        // 40 on both sides are red and the 320 between stay clear.
        paint.Shader = SKShader.CreateLinearGradient(default, new(size.Width, 0), [dark, pale, none, none, pale, dark], [0, 0.1f, 0.1f, 0.9f, 0.9f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(SKRect.Create(size), paint);
    }

    Panel Reel() => new Panel
    {
        Id = "reel", Width = ReelSize, Height = ReelSize,
        Children =
        [
            handle = new Image("tackle-film-spool", 92) { Align = Align.Center, Tint = Theme.White, Margin = new(0, 0, 0, 14) },
            new KeyCap("Space") { Align = Align.Bottom, Margin = new(0, 0, 0, 16) },
        ],
    }.Bind(reel =>
    {
        // Rest goes before tension: while the player doesn't reel, the border keeps its pale
        // colour even if the line is Dangerous.
        reel.Skin = RestingReel with { Border = !Data.Reels ? RestingReel.Border : Data.Tension == TensionState.Dangerous ? Theme.Red : Theme.Green };
        reel.Scale = Data.Reels ? 0.94f : 1;
    });

    protected override void Updated()
    {
        // The step looks at Data.Reels anew each frame, and its result ends the turning when the
        // player lets go. A frame of 0.02 seconds turns the handle by 11.2.
        if (Data.Reels) handle.EveryFrame("turn", seconds => { handle.Rotation -= 560 * seconds; return Data.Reels; });
        // The shake comes from the tension, not from a clock: a change of about 0.0035 in Line
        // swings the bar to the opposite side, at most 3 from its place, and a steady Line holds
        // it still. Any other state puts it back.
        tension.Offset = Data.Tension == TensionState.Dangerous ? new(3 * MathF.Sin(Data.Line * 900), 0) : default;
        // The assignment inside the argument remembers the number as it is shown, so the term is
        // made anew only when the metres change.
        if (Data.Metres != shownMetres) metres.Term = new("UW_METRES", shownMetres = Data.Metres);
        if (Data.Call == called) return;
        // An empty call is remembered too, though it doesn't pop. That lets the same words pop
        // again after a pause: "A", "", "A" pops twice, while "A", "A" pops once.
        called = Data.Call;
        if (called != "") call.Animate("pop", 0.4f, t => call.Scale = 0.7f + 0.3f * t, Theme.Ease.Bounce);
    }
}

/// <summary>For experts: the green area on the fish, and the rod's mark to keep in it.</summary>
sealed class RodMarks(GreenArea rod, FishActionController grid, Func<Vector2, Vector2> onScreen) : Element
{
    /// <summary>
    /// Asks for no room of its own; Paint works with the Size that the layout gives it.
    /// </summary>
    protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

    /// <summary>
    /// Fish and rod move without a change to any property of this element, so it has to ask for a
    /// new picture itself.
    /// </summary>
    protected override void Attached() => EveryFrame("follow", _ => { Invalidate(Change.Paint); return true; });

    protected override void Paint(SKCanvas canvas)
    {
        // Puts the origin at the middle of the fight. The points from onScreen are drawn as
        // offsets from here, so that function and this line must agree on the same centre.
        canvas.Translate(Size.Width / 2, Size.Height * FightStage.MiddleOfFight);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeWidth = 7 };
        paint.Color = rod.InsideArea ? Theme.Green : Theme.Amber;
        var (fish, hand) = (onScreen(grid.Place), onScreen(rod.RodIndicator));
        var area = SKRect.Create(fish.X - rod.Size.X / 2, fish.Y - rod.Size.Y / 2, rod.Size.X, rod.Size.Y);
        // Each pair of signs picks a corner, and the strokes run against those signs, towards the
        // inside. (-1, -1) is the upper left corner, with one stroke 30 to the right and one 30
        // down.
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (-1, 1), (1, 1)])
        {
            var corner = new SKPoint(area.MidX + x * area.Width / 2, area.MidY + y * area.Height / 2);
            canvas.DrawLine(corner, new(corner.X - x * 30, corner.Y), paint);
            canvas.DrawLine(corner, new(corner.X, corner.Y - y * 30), paint);
        }
        var mark = new SKPoint(hand.X, hand.Y);
        (paint.StrokeWidth, paint.Color) = (5, Theme.White);
        canvas.DrawCircle(mark, 22, paint);
        (paint.Style, paint.Color) = (SKPaintStyle.Fill, rod.InsideArea ? Theme.Green : Theme.Coral);
        canvas.DrawCircle(mark, 13, paint);
    }
}
