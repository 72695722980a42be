/*
 * Shows the fight with a hooked fish: distance, line tension, a headline and the pads for the
 * thumbs. It works as a loop with the caller: the pads report touches through OnReel and OnRod,
 * and what they show, such as the green border, the turning spool and the place of the stick,
 * comes back through ReelData. No touch changes the picture by itself, so a caller that does not
 * feed the values back gets pads that look dead. The callbacks are looked up at the touch and may
 * be set after Build.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>
/// Sets the colour of the tension bar; Danger also takes over the headline.
/// </summary>
public enum Tension { Low, Good, High, Danger }

/// <param name="Fish">the fish on the line</param>
/// <param name="Distance">1 far out, 0 landed</param>
/// <param name="Line">how tight the line is, 0 to 1</param>
/// <param name="State">what that means</param>
public sealed record ReelData(FishCardData Fish, float Distance, float Line, Tension State)
{
    /// <summary>
    /// Shown from 2 upwards, and only when there is neither danger nor an escape to tell of.
    /// </summary>
    public int Combo { get; init; }
    public bool IsReeling { get; init; }
    public bool IsEscaping { get; init; }
    /// <summary>Experts steer the rod too.</summary>
    public bool HasRodPad { get; init; }
    /// <summary>
    /// Each axis is meant to be -1 to 1, with 0 in the middle; StickAt cuts off what lies beyond.
    /// </summary>
    public SKPoint Rod { get; init; }
}

/// <summary>The fight: distance at the top, tension in the middle, both thumbs at the bottom. Fed every frame.</summary>
public sealed class ReelHud : View<ReelData>
{
    /// <summary>
    /// MeterWidth also sets the fish's run in DistanceMeter: 360 - 148 = 212, so it goes from 46
    /// when landed to 258 far out. Its picture is 88 wide and then ends at 346, still inside the
    /// meter.
    /// </summary>
    const float MeterWidth = 360, TensionWidth = 430, PadSize = 196;

    Image handle = null!;

    public Action<bool>? OnReel { get; set; }
    public Action<SKPoint>? OnRod { get; set; }

    /// <summary>
    /// The headline takes the first case that fits, so their order is their rank: with Danger and a
    /// Combo of 5 it reads "Let go!", and the combo shows again once the danger is over.
    /// </summary>
    protected override Element Build() => new SafeArea
    {
        Children =
        [
            DistanceMeter(),
            new FishPanel { Align = Align.TopRight, Margin = 14 }.Bind(panel => panel.Fish = Data.Fish),
            new Column
            {
                Align = Align.BottomBar, Margin = new(20, 0, 20, 28), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                Children =
                [
                    new Label(Theme.Display.Sized(44)).Bind(label => (label.Text, label.Color) = Data switch
                    {
                        { State: Tension.Danger } => ("Let go!", new SKColor(255, 122, 106)),
                        { IsEscaping: true } => ("It gets away!", Theme.Amber),
                        { Combo: > 1 } => ($"Perfect <size=80%>×</size>{Data.Combo}", new SKColor(255, 225, 105)),
                        _ => (" ", Theme.White),
                    }),
                    TensionBar(),
                    new Row { Width = 500, Children = [RodPad(), new Spacer(), ReelPad()] },
                ],
            },
        ],
    };

    /// <summary>The line from the rod to the fish: the shorter, the better.</summary>
    Panel DistanceMeter() => new()
    {
        Id = "distance", Width = MeterWidth, Height = 76, Align = Align.TopLeft, Margin = 14, Skin = Theme.Glass,
        Children =
        [
            new ProgressBar { Height = 22, Margin = new(64, 0, 20, 0), Align = Align.MiddleBar }
                .Bind(bar => (bar.Value, bar.Color) = (Data.Distance, Data.IsEscaping ? Theme.Ember : Theme.Leaf)),
            new IconPlate("tackle-fishing-pole", 58, Theme.DarkButton with { Radius = 18, Lip = 0 })
            {
                Align = Align.Left, Margin = new(8, 0, 0, 0),
            },
            new Image { Width = 88, Height = 58, Align = Align.Left }
                .Bind(fish => (fish.Source, fish.Offset) = (Data.Fish.Picture, new SKPoint(46 + Data.Distance * (MeterWidth - 148), 0))),
        ],
    };

    /// <summary>
    /// The fill is centred and grows to both sides. The panel is 20 wider than TensionWidth, which
    /// leaves 10 free at each end when Line is 1.
    /// </summary>
    Panel TensionBar() => new()
    {
        Id = "tension", Width = TensionWidth + 20, Height = 44,
        Skin = Theme.Track with { Border = Theme.White, BorderWidth = 4, Shadow = Theme.Plate.Shadow },
        Children =
        [
            new Panel { Height = 28, Align = Align.Center }.Bind(fill =>
            {
                // The last arm stands for Danger, and would also catch any state added later.
                var color = Data.State switch { Tension.Low => Theme.Wave, Tension.Good => Theme.Leaf, Tension.High => Theme.Gold,
                    _ => Theme.Ember };
                // Never narrower than its height of 28, so that with a radius of 14 a slack line
                // still shows as a round dot. A Line of 0.5 gives 215; below about 0.065 the
                // minimum holds.
                fill.Width = Math.Max(28, Data.Line * TensionWidth);
                fill.Skin = new Skin { Fill = color, Radius = 14, BorderWidth = 0, Gloss = Theme.White.WithAlpha(110) };
            }),
            new Label("Tension", Theme.OnPicture.Sized(19)) { Align = Align.Center },
        ],
    };

    static readonly Skin RestingPad = Theme.Glass with { Radius = PadSize, Border = Theme.White.WithAlpha(150), BorderWidth = 6 };
    /// <summary>
    /// Must stay below RestingPad: static fields are set in the order they are written, and this
    /// one copies from it.
    /// </summary>
    static readonly Skin ActivePad = RestingPad with { Border = Theme.Green };

    /// <summary>
    /// Touching sends true and letting go sends false. ReelPad also sets handle, which Updated
    /// needs.
    /// </summary>
    DragArea ReelPad() => new DragArea
    {
        Id = "reel", Width = PadSize, Height = PadSize,
        OnStart = () => OnReel?.Invoke(true), OnEnd = () => OnReel?.Invoke(false),
        Children =
        [
            handle = new Image("tackle-film-spool", 104) { Align = Align.Center, Tint = Theme.White },
            new Label("Hold to reel", Theme.OnPicture.Sized(18)) { Align = Align.Bottom, Margin = new(0, 0, 0, 14) },
        ],
    }.Bind(pad => pad.Skin = Data.IsReeling ? ActivePad : RestingPad);

    /// <summary>
    /// OnRod gets the movement, not a position, so the receiver has to add it up and return the sum
    /// as Rod.
    /// </summary>
    DragArea RodPad() => new DragArea
    {
        Id = "rod", Width = PadSize, Height = PadSize, OnMove = by => OnRod?.Invoke(by), Skin = RestingPad,
        Children =
        [
            new Image("arrows-out-bold", 120) { Align = Align.Center, Tint = Theme.White.WithAlpha(60) },
            new IconPlate("tackle-fishing-pole", 84, Theme.Knob) { Tint = Theme.Deep, Align = Align.Center }
                .Bind(stick => stick.Offset = new(StickAt(Data.Rod.X), StickAt(Data.Rod.Y))),
        ],
    }.Bind(pad => pad.Visible = Data.HasRodPad);

    /// <summary>
    /// Keeps the stick within a third of the pad, about 65 to each side: 0.5 moves it by 33, and 3
    /// no further than 1 does.
    /// </summary>
    static float StickAt(float axis) => Math.Clamp(axis, -1, 1) * PadSize / 3;

    protected override void Updated()
    {
        // Reads Data anew on each frame, and its result tells whether to go on, so the spool stops
        // by itself once the data says that reeling is over. The speed is per second and doesn't
        // hang on the frame rate: at 60 frames a second it is 7 degrees a frame.
        if (Data.IsReeling) handle.EveryFrame("turn", seconds => { handle.Rotation -= 420 * seconds; return Data.IsReeling; });
    }
}
