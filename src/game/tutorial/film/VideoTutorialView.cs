/*
 * Shows a film in a frame, with a title, a description, a button for its size and one to close.
 * Build makes the tree, and Settle places its parts by whether the window is wide and whether the
 * film is enlarged; Resize flips the latter and settles again. Updated keeps the close button away
 * for the first seconds. Screen reads the film's state in each frame and hands the finger and the
 * tension to HoldPad, which paints them. Without a film an icon stands in and the size button is
 * hidden.
 */
using Kestro.Engine;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

public sealed record VideoTutorialViewData
{
    /// <summary>
    /// Internal because Film is: a public constructor could not take it as a parameter.
    /// </summary>
    internal VideoTutorialViewData(Film? film, string title, string description) => (Film, Title, Description) = (film, title, description);

    /// <summary>Null if it can't be shown.</summary>
    internal Film? Film { get; }
    /// <summary>A term, as the description is.</summary>
    public string Title { get; }
    public string Description { get; }
    public Action? CloseButton { get; init; }
}

/// <summary>A film in its frame, with what the hand does in it. It can be made as large as the stage, and closed as soon as it has been seen for a moment.</summary>
public sealed class VideoTutorialView : UIPrefabView<VideoTutorialViewData>, IHidesWorld
{
    const float SecondsUntilClose = 3, RoomForClose = 100;

    Panel room = null!, frame = null!;
    Element plate = null!, words = null!, close = null!;
    RoundButton size = null!;
    /// <summary>
    /// Stays null without a film, so Resize reaches it with a null check.
    /// </summary>
    Screen? screen;
    bool isLarge, isWaiting;

    public VideoTutorialView() => Transition = Transition.Fade;

    public override bool FillsWindow => true;
    public override bool HoldsBackKey => true;
    /// <summary>
    /// Only tells the player that the key does nothing here; leaving goes through the close button.
    /// </summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    /// <summary>
    /// The children are made before Bind is called, so Settle finds frame, plate and words already
    /// set.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Blocks = true, Skin = new Skin { Fill = (Theme.Deep, Theme.Night) },
        Child = new SafeArea
        {
            Child = room = new Panel
            {
                Children =
                [
                    frame = new Panel
                    {
                        Clip = true, Skin = Theme.Feature,
                        Children =
                        [
                            Data.Film is { } film ? screen = new Screen(film) : new Image("tackle-film-spool", 120) { Tint = Theme.Mist, Align = Align.Center },
                            size = new RoundButton("arrows-out-bold", Resize, 52) { Id = "size", Align = Align.TopRight, Margin = 12, Visible = Data.Film != null },
                        ],
                    },
                    plate = new TitlePlate(new Term(Data.Title)) { Align = Align.Top },
                    words = new Panel
                    {
                        Align = Align.TopBar, Padding = new(24, 16), Skin = Theme.Sheet,
                        Child = new Label(new Term(Data.Description), Theme.Body.Sized(20)) { Wrap = true, Align = new(Place.Center, Place.Center) },
                    },
                    close = new PrimaryButton("UI_GENERIC_OK_TEXT", () => Data.CloseButton?.Invoke()) { Id = "close", Align = Align.Bottom, Margin = new(0, 0, 0, 34) },
                ],
            }.Bind(Settle),
        },
    };

    /// <summary>Whether or not there is anything to see: nobody waits for a film that doesn't come.</summary>
    protected override void Updated()
    {
        // The flag is never taken back, so later updates neither hide the button again nor restart
        // the wait.
        if (isWaiting) return;
        isWaiting = true;
        (close.Alpha, close.Touchable) = (0, false);
        // The animation changes nothing and serves as a timer; the button appears at its end.
        close.Animate("wait", SecondsUntilClose, _ => { }).Then(() => close.Appear());
    }

    /// <summary>A wide window has a wide screen, as high as the words below it and the button allow.</summary>
    void Settle(Panel room)
    {
        // Upright, the words begin at 104 + 585 + 16 = 705, just below the frame. In a wide window
        // the frame leaves 224 free at its foot, and the words stand 224 - 84 = 140 above the
        // lower edge.
        const float top = 104, height = 585, wideTop = 76, wideFoot = 224;
        bool isWide = Stage!.IsWide;
        (room.Align, room.Width) = isLarge ? (Align.Fill, float.NaN) : (new(Place.Center, Place.Fill), isWide ? 1240 : Stage.Width);
        (frame.Align, frame.Height, frame.Margin) = (isLarge, isWide) switch
        {
            (true, _) => (Align.Fill, float.NaN, new Edges(0)),
            (_, true) => (Align.Fill, float.NaN, new Edges(24, wideTop, 24, wideFoot)),
            _ => (Align.TopBar, height, new Edges(24, top, 24, 0)),
        };
        // The title sits 46 above the frame's upper edge: at 30 in a wide window, at 58 in an
        // upright one.
        plate.Margin = new(0, (isWide ? wideTop : top) - 46, 0, 0);
        (words.Align, words.Margin) = isWide ? (Align.BottomBar, new Edges(24, 0, 24, wideFoot - 84)) : (Align.TopBar, new Edges(24, top + height + 16, 24, 0));
    }

    void Resize()
    {
        // Flipped first, since Settle and the lines after it read the new value.
        isLarge = !isLarge;
        Settle(room);
        words.Visible = !isLarge;
        // Enlarged, the film reaches under the close button, so the pad moves up from 22 to 122
        // and the word from 132 to 232.
        screen?.Below = isLarge ? RoomForClose : 0;
        size.Sign = isLarge ? "minus-bold" : "arrows-out-bold";
    }

    /// <summary>The film as large as its frame, and the hand that plays it.</summary>
    sealed class Screen : Panel
    {
        readonly HoldPad pad = new() { Align = Align.Bottom };
        readonly Label word = new(Theme.OnPicture.Sized(30)) { Align = Align.Bottom };

        public Screen(Film film)
        {
            var picture = new PictureOf(film) { Align = Align.Center };
            (Children, Below) = ([picture, pad, word], 0);
            // The word shown last. Term, colour and pop are touched only when the film's word
            // differs from it; otherwise the pop would start anew in each frame.
            string said = "";
            EveryFrame("play", _ =>
            {
                // The larger ratio makes the picture cover the whole area, and the frame clips
                // what sticks out. A film of 540 by 700 in an area of 600 by 585 is scaled by 1.11
                // to about 600 by 778.
                float scale = Math.Max(Size.Width / film.Width, Size.Height / film.Height);
                (picture.Width, picture.Height, picture.Alpha) = (film.Width * scale, film.Height * scale, film.Brightness);
                pad.IsHeld = film.Holds;
                pad.Tension = film.Tension;
                pad.Alpha = film.Brightness;
                word.Alpha = film.Brightness;
                if (said == film.Word) return true;
                said = film.Word;
                (word.Term, word.Color, word.Visible) = (said, film.Holds ? Theme.White : Theme.Amber, said != "");
                word.PopIn();
                return true;
            });
        }

        /// <summary>Room at the lower edge for something else.</summary>
        public float Below { set => (pad.Margin, word.Margin) = (new(0, 0, 0, 22 + value), new(0, 0, 0, 132 + value)); }
    }

    /// <summary>The reel under a finger: its ring fills and turns red as the line tightens.</summary>
    sealed class HoldPad : Element
    {
        const float Side = 150, Radius = 38;

        float pressed;

        public HoldPad()
        {
            (Width, Height, Touchable) = (Side, Side * 0.75f, false);
            EveryFrame("press", seconds =>
            {
                // Goes a share of the remaining way in each frame: a fifth of it at 60 frames a
                // second. The limit of 1 keeps a slow frame, longer than a twelfth of a second,
                // from overshooting.
                pressed += ((IsHeld ? 1 : 0) - pressed) * Math.Min(1, seconds * 12);
                // The setters of IsHeld and Tension ask for no repaint themselves; this one brings
                // their new values to the screen.
                Invalidate(Change.Paint);
                return true;
            });
        }

        public bool IsHeld { get; set; }
        public float Tension { get; set; }

        protected override SKSize MeasureContent(SKSize room) => new(Side, Side * 0.75f);

        protected override void Paint(SKCanvas canvas)
        {
            // Left of the centre, at (57, 48), which leaves room for the hand at the lower right.
            var middle = new SKPoint(Side / 2 - 18, Radius + 10);
            canvas.DrawCircle(middle, Radius - 3 * pressed, Brush.Of(Theme.Night.WithAlpha(190)));
            canvas.DrawCircle(middle, Radius - 3 * pressed, Brush.Line(Theme.White.WithAlpha(90), 6));
            // The limits themselves belong to the calmer colour: exactly 0.6 is still green, 0.7
            // amber and 0.98 red.
            var ring = Brush.Line(Tension > 0.85f ? Theme.Red : Tension > 0.6f ? Theme.Amber : Theme.Green, 6);
            ring.StrokeCap = SKStrokeCap.Round;
            // Starts at the top and runs clockwise, so a tension of 0.7 fills 252 degrees. The
            // square around it shrinks with pressed, to stay on the circle drawn before.
            canvas.DrawArc(SKRect.Create(middle.X - Radius + 3 * pressed, middle.Y - Radius + 3 * pressed, 2 * (Radius - 3 * pressed), 2 * (Radius - 3 * pressed)), -90,
                360 * Math.Clamp(Tension, 0, 1), false, ring);
            // Asked for in real pixels, 60 at a stage scale of 1.5, but drawn 40 units wide, so
            // that it stays sharp. Without a stage the scale counts as 1.
            var reel = Assets.Icon("tackle-film-spool", (int)MathF.Ceiling(40 * (Stage?.Scale ?? 1)), Theme.White);
            canvas.DrawImage(reel, SKRect.Create(middle.X - 20, middle.Y - 20, 40, 40), new SKSamplingOptions(SKFilterMode.Linear), Brush.Faded(0.8f));
            // As pressed goes from 0 to 1, the hand moves 16 units in both directions onto the
            // middle and shrinks from 74 to 66.
            GuidingHand.Paint(canvas, new(middle.X + 16 * (1 - pressed), middle.Y + 16 * (1 - pressed)), 74 - 8 * pressed, Stage?.Scale ?? 1);
        }
    }
}
